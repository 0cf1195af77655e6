#include "progress/goals/metrics.h"

#include "career/audience.h"
#include "career/week/state.h"
#include "core/db/count.h"
#include "music/songs/record.h"
#include "phone/social/schema.h"
#include "world/world/peaks.h"

#include <algorithm>
#include <string>
#include <unordered_set>

namespace game::goals::metrics {

static void music(db::Connection& db, int who, CareerFigures& figures) {
    struct {
        double released = 0, features = 0;
        int promo = 0;
    } songs;
    auto all = game::songs::all(db, who);
    std::unordered_set<int64_t> out;
    for (const game::songs::Song& song : *all) {
        if (song.out()) out.insert(song.id);
        songs.released += song.out();
        songs.features += song.out() && song.feat1 != "-";
        songs.promo = std::max(songs.promo, song.promo);
    }
    int64_t streams = 0;
    auto played = game::songs::played(db, who);
    int certs = 0, diamonds = 0;
    for (const game::songs::Played& song : *played) {
        streams += song.released > 0 ? song.counted : 0;
        certs += song.cert > 0;
        diamonds += song.cert >= 11;
    }
    struct Albums {
        double released, certs, diamonds;
    };
    Albums albums = db.row<Albums>("SELECT SUM(id > 1 AND released = 1), SUM(cert > 0), SUM(cert >= 11) "
                                   "FROM albums WHERE who = ?",
                                   who)
                        .value_or(Albums{});
    figures.streams = double(streams);
    figures.songs = songs.released;
    figures.features = songs.features;
    figures.albums = albums.released;
    // Every country can make a star: what was certified at home counts as it does on the charts.
    world::store::Certified home = world::store::certifiedAtHome(db, who);
    figures.certs = std::max(certs + albums.certs, double(home.all));
    figures.diamonds = std::max(diamonds + albums.diamonds, double(home.diamonds));
    struct Videos {
        double released, promo;
    };
    Videos videos = db.same<Videos>("SELECT SUM(released = 1), MAX(promo) FROM videos WHERE who = ?", who)->at(0);
    figures.videos = videos.released;
    figures.promoTop = std::max<double>(songs.promo, videos.promo);
    if (!db.has("item_genre")) return;
    std::unordered_set<std::string> genres;
    auto kinds =
        db.same<int64_t, std::string>("SELECT id, genre FROM item_genre WHERE who = ? AND kind = 'song'", who);
    for (const auto& [song, genre] : *kinds)
        if (out.contains(song)) genres.insert(genre);
    figures.genres = double(genres.size());
}

static void charts(db::Connection& db, int who, CareerFigures& figures) {
    world::store::Peaks songs = world::store::peaks(db, who);
    figures.hot100Best = songs.best;
    if (figures.hot100Best > 0) figures.hot100 = 101 - figures.hot100Best;
    figures.hot100n1 = songs.number1;
    figures.hot200Best = world::store::peaks(db, who, true).best;
    if (figures.hot200Best > 0) figures.hot200 = 201 - figures.hot200Best;
}

static void standing(db::Connection& db, int who, CareerFigures& figures) {
    figures.weeks = double(db::count(db, "stats", who));
    figures.bestWeek = db.value<double>("SELECT MAX(streams) FROM stats WHERE who = ?", who);
    figures.tierScore = week::state::tierScore(db, who);

    career::Record me = career::record(db, who);
    figures.cash = double(me.cash);
    // What is borrowed belongs to the bank.
    figures.cash -= db.value<double>("SELECT balance FROM loan WHERE who = ?", who);
    figures.followers = double(me.subs + me.igFollowers + me.twFollowers);
    if (social::schema::enabled)
        figures.followers += db.value<double>("SELECT followers FROM tiktok_account WHERE who = ?", who);
    figures.fans = audience::now(db, who).fans;
    for (const char* goods : {"vehicles", "houses", "merch"})
        figures.assets +=
            db.value<double>(std::string("SELECT COUNT(*) FROM ") + goods + " WHERE who = ? AND bought = 1", who);
    figures.awards = db.same<int>("SELECT COUNT(*) FROM awards WHERE who = ? AND win = 1", who)->at(0);
    figures.tours = db.value<double>("SELECT COUNT(*) FROM tours WHERE who = ? AND finished = 1", who);
}

static void love(db::Connection& db, int who, CareerFigures& figures) {
    if (db.has("partners"))
        figures.partner = db.value<double>("SELECT MAX(affinity) FROM partners WHERE who = ? AND ended = 0", who);
    if (!db.has("partner_meta")) return;
    struct Partners {
        double married, children, celebrities;
    };
    Partners partners =
        db.row<Partners>("SELECT SUM(stage IN ('married', 'family')), SUM(childCount), SUM(celebrity = 1) FROM "
                         "partner_meta m JOIN partners p ON p.who = m.who AND p.id = m.partnerId "
                         "WHERE m.who = ? AND ended = 0",
                         who)
            .value_or(Partners{});
    figures.married = partners.married;
    figures.children = partners.children;
    figures.celebrityRomance = partners.celebrities;
    if (db.has("artist_meta")) {
        constexpr int STAR = 300'000; // price of a verse
        figures.celebrityRomance +=
            db.value<double>("SELECT COUNT(*) FROM artist_meta m JOIN rappers r ON r.who = m.who AND r.id = "
                             "m.rapperId WHERE m.who = ? AND romance = 1 AND price >= ?",
                             who, STAR);
    }
}

static void sideCareers(db::Connection& db, int who, CareerFigures& figures) {
    if (db.has("producer_career"))
        figures.productions = db.value<double>("SELECT productions FROM producer_career WHERE who = ?", who);
    figures.died = db.value<double>("SELECT deathyear - birth FROM data WHERE who = ? AND jail = 2", who);
    if (db.has("actor_career")) {
        figures.roles = db.value<double>("SELECT credits FROM actor_career WHERE who = ?", who);
        figures.reels = db.value<double>("SELECT awards FROM actor_career WHERE who = ?", who);
    }
    if (db.has("criminal_career")) {
        figures.crimes = db.value<double>("SELECT crimes FROM criminal_career WHERE who = ?", who);
        figures.arrests = db.value<double>("SELECT arrests FROM criminal_career WHERE who = ?", who);
    }
    if (db.has("label_co"))
        figures.signings = db.value<double>("SELECT COUNT(DISTINCT artist) FROM label_roster r JOIN label_co c ON "
                                            "c.who = r.who AND c.id = labelId WHERE r.who = ? AND owner = 'player'",
                                            who);
    if (db.has("partner_children"))
        figures.born = db.value<double>("SELECT COUNT(*) FROM partner_children WHERE who = ? AND bornAbs > 0", who);
    if (db.has("std_tests"))
        figures.tests = db.value<double>("SELECT COUNT(*) FROM std_tests WHERE who = ? AND clean = 1", who);
    if (db.has("band_meta")) {
        figures.band = db.value<double>("SELECT COUNT(*) FROM band_meta WHERE who = ? AND mode = 'band'", who);
        figures.bandSize =
            db.value<double>("SELECT COUNT(*) FROM band_member WHERE who = ? AND status = 'active'", who);
    }
    if (db.has("platform_profile")) {
        auto soundify = [&](const char* column) {
            return db.value<double>(std::string("SELECT ") + column +
                                        " FROM platform_profile WHERE who = ? AND platform = 'soundify'",
                                    who);
        };
        figures.soundifyMonthly = soundify("monthly");
        figures.soundifyVerified = soundify("verified");
    }
    if (db.has("social2_post"))
        figures.viralTweets = db.value<double>("SELECT COUNT(*) FROM social2_post WHERE who = ? AND "
                                               "platform = 'twitter' AND outcome = 'viral'",
                                               who);
}

CareerFigures read(db::Connection& db, int who) {
    CareerFigures figures;
    music(db, who, figures);
    charts(db, who, figures);
    standing(db, who, figures);
    love(db, who, figures);
    sideCareers(db, who, figures);
    return figures;
}

} // namespace game::goals::metrics
