// What moves on the streaming services at the end of a week: editors decide, offers come and go, songs spread,
// albums sell, and the year is summed up.
#include "career/audience.h"
#include "career/era.h"
#include "career/fee.h"
#include "career/record.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "core/db/batch.h"
#include "core/decimals.h"
#include "core/difficulty/profiles.h"
#include "core/numbers.h"
#include "core/random.h"
#include "core/releases.h"
#include "music/distribution/store.h"
#include "music/platforms/heard.h"
#include "music/platforms/schema.h"
#include "music/platforms/store.h"
#include "music/platforms/strings.h"
#include "music/platforms/week.h"
#include "music/songs/record.h"
#include "music/streams/state.h"
#include "progress/year/review.h"
#include "world/world/week.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>

namespace game::platforms {

namespace {

std::string brief(double n) {
    auto cut = [&](double unit, const char* letter) { return functions::fixed(n / unit, 1) + letter; };
    return n >= 1e9   ? cut(1e9, "B")
           : n >= 1e6 ? cut(1e6, "M")
           : n >= 1e3 ? cut(1e3, "K")
                      : functions::plain(std::floor(n));
}

class End {
public:
    End(db::Connection& db, int who, const WeekState& state, WeekTotals& totals)
        : db(db), who(who), state(state), totals(totals), me(career::record(db, who)), now(me.abs()),
          profile(difficulty::profiles::get(me.level)), listeners(game::streams::state::listeners(db, who)),
          songs(game::songs::all(db, who)) {}

    void run() {
        db.exec("DELETE FROM platform_playlist WHERE who = ? AND endAbs < ?", who, now);
        double editors = decidePitches();
        moveDeals();
        offerExclusive();
        offerUpNext();
        spread();
        sellAlbums();
        db.exec("UPDATE platform_profile SET editorRel = ROUND(MAX(0, MIN(100, editorRel + (20 - editorRel) * 0.03 "
                "+ ?)), 2) WHERE who = ? AND platform = 'pear'",
                editors, who);
        if (state.week == time::calendar::WEEKS_IN_YEAR) sumUpYear();
    }

private:
    using Song = game::songs::Song;

    void tell(const std::string& text, week::Weight weight = week::Weight::NEWS, const char* scene = "platforms") {
        constexpr int MOST = 3;
        if (told++ < MOST) week::notify(db, who, text, weight, scene);
    }
    const Song* find(int64_t id) const {
        auto song = std::ranges::lower_bound(*songs, id, {}, &Song::id);
        return song == songs->end() || song->id != id ? nullptr : &*song;
    }

    void place(std::string_view service, std::string_view playlist, const char* kind, int64_t song, int weeks,
               double lift, double followers) {
        db.exec("INSERT INTO platform_playlist (who, id, platform, name, kind, songId, followers, startAbs, "
                "endAbs) "
                "VALUES (?, NULL, ?, ?, ?, ?, ?, ?, ?)",
                who, service, playlist, kind, song, int64_t(std::floor(followers)), now, now + weeks - 1);
        db.exec("UPDATE song_state SET plWeeks = MAX(plWeeks, ?), plMult = MAX(plMult, ?) WHERE who = ? AND kind = "
                "'song' AND id = ?",
                weeks, decimals(lift, 4), who, song);
        placed.insert(song);
    }

    // Answers what it did to the relation with Pear's editors.
    double decidePitches() {
        static constexpr PerFollowers FOLLOWERS{900'000, 250'000, 400'000};
        double relation =
            db.value<double>("SELECT editorRel FROM platform_profile WHERE who = ? AND platform = 'pear'", who);
        double won = 0;
        for (auto [key, id] : db.rows<std::string, int64_t>(
                 "SELECT platform, songId FROM platform_pitch WHERE who = ? AND result = 'pending' ORDER BY rowid",
                 who)) {
            const Song* song = find(id);
            const catalog::Service* service = catalog::get(key);
            if (!song || !service) {
                db.exec("DELETE FROM platform_pitch WHERE who = ? AND songId = ? AND result = 'pending'", who, id);
                continue;
            }
            if (song->released != releases::OUT) continue;
            double odds = model::pitchChance(
                {.appeal = std::max(song->luck.value_or(0), 0.05) * std::max(song->quality.value_or(0), 0.05),
                 .popularity = me.popularity,
                 .label = song->label > 0,
                 .editors = key == "pear" ? relation : 0,
                 .playlist = profile.playlist});
            if (song->label <= 0) odds = std::min(odds + distribution::store::pitchHelp(db, who), 0.85);
            bool picked = chance().fraction() < odds;
            db.exec(
                "UPDATE platform_pitch SET result = ? WHERE who = ? AND platform = ? AND songId = ? AND result = "
                "'pending'",
                picked ? "won" : "lost", who, key, id);
            std::string name(service->name);
            if (!picked) {
                tell(strings::PITCH_LOST(song->title, name));
                continue;
            }
            std::string_view playlist = chance().pick(service->editorial);
            int weeks = 4 + int(chance().integer(0, 6));
            double lift = 1 + (1 + 1.5 * chance().fraction()) * service->share * 1.8;
            double followers = FOLLOWERS[size_t(catalog::indexOf(key))] * (0.4 + chance().fraction() * 1.2) *
                               (0.5 + me.popularity / 100);
            place(key, playlist, "editorial", id, weeks, lift, followers);
            tell(strings::PITCH_WON(song->title, std::string(playlist), name));
            if (key == "pear") won += 4;
        }
        return won;
    }
    using PerFollowers = catalog::PerService<double>;

    void moveDeals() {
        struct Deal {
            int64_t id;
            std::string platform, kind;
            int64_t song;
            int weeks, start, end;
            int64_t advance;
            std::string state;
        };
        for (const Deal& deal :
             db.rows<Deal>("SELECT id, platform, kind, songId, weeks, startAbs, endAbs, advance, state FROM "
                           "platform_deal WHERE who = ? AND state IN ('offer', 'active') ORDER BY id",
                           who)) {
            auto set = [&](const char* state) {
                db.exec("UPDATE platform_deal SET state = ? WHERE id = ?", state, deal.id);
            };
            const Song* song = find(deal.song);
            bool exclusive = deal.kind == "exclusive";
            if (deal.state == "offer") {
                deal.end < now ? set("declined") : void(openOffer = true);
            } else if (exclusive && !song) {
                set("done");
            } else if (exclusive && deal.start == 0) {
                runningExclusive = true;
                if (song->released != releases::OUT) continue;
                int begin = time::calendar::absWeek(song->year.value_or(0), song->week.value_or(0));
                db.exec("UPDATE platform_deal SET startAbs = ?, endAbs = ? WHERE id = ?", begin,
                        begin + deal.weeks - 1, deal.id);
                totals.earn("EXCLUSIVE", deal.advance);
                game::audience::change(db, who, {.loyalty = -0.03});
                tell(strings::EXCL_START(song->title, std::string(catalog::get(deal.platform)->name)));
            } else if (deal.end < now) {
                set("done");
                if (exclusive) tell(strings::EXCL_END(song->title));
            } else if (exclusive) {
                runningExclusive = true;
            }
        }
    }

    void offerExclusive() {
        if (openOffer || runningExclusive || !listeners || listeners->fans < 1500 || chance().fraction() >= 0.08)
            return;
        auto song = std::find_if(songs->rbegin(), songs->rend(),
                                 [](const Song& each) { return each.released == releases::WRITTEN; });
        if (song == songs->rend()) return;
        const catalog::Service& service =
            catalog::DATA[chance().fraction() < 0.5 ? catalog::AMAZONE : catalog::PEAR];
        int weeks = int(chance().integer(2, 8));
        offer(service.key, "exclusive", song->id,
              career::fairFee(db, who,
                              double(model::exclusiveAdvance(listeners->fans, me.popularity, weeks, profile.pay))),
              weeks);
        tell(strings::OFFER(std::string(service.name), song->title));
    }

    void offerUpNext() {
        if (db.value<bool>("SELECT upNextOffered FROM platform_meta WHERE who = ?", who)) return;
        auto pear = db.row<int64_t, int64_t, int64_t>(
            "SELECT monthly, u0, u3 FROM platform_profile WHERE who = ? AND platform = 'pear'", who);
        if (!pear) return;
        auto [monthly, newest, oldest] = *pear;
        if (monthly < 2000 || monthly > 3'000'000 || oldest <= 0 || double(newest) < 1.3 * double(oldest)) return;
        offer("pear", "upnext", 0, 0, catalog::UP_NEXT_WEEKS);
        db.exec("UPDATE platform_meta SET upNextOffered = 1 WHERE who = ?", who);
        tell(strings::UP_NEXT_OFFER);
    }

    void offer(std::string_view service, const char* kind, int64_t song, int64_t advance, int weeks) {
        db.exec("INSERT INTO platform_deal (who, id, platform, kind, songId, advance, weeks, startAbs, endAbs, "
                "state) "
                "VALUES (?, NULL, ?, ?, ?, ?, ?, 0, ?, 'offer')",
                who, service, kind, song, advance, weeks, now + catalog::OFFER_WEEKS);
    }

    // Songs that people ask for find their way onto listeners' playlists.
    void spread() {
        for (int64_t song : db.rows<int64_t>("SELECT songId FROM platform_playlist WHERE who = ?", who))
            placed.insert(song);
        double odds = 0.12 * std::sqrt(profile.playlist / 0.02);
        std::vector<Riser> risers = shazoom(db, who, 3);
        std::vector<std::string> spreading;
        for (size_t i = 0; i < risers.size(); i++) {
            const Song* song = find(risers[i].song);
            if (!song || placed.contains(song->id) || chance().fraction() >= odds) continue;
            int weeks = 3 + int(chance().integer(0, 3));
            double lift = 1.2 + 0.4 * chance().fraction();
            place("soundify", i == 0 ? "Shazoom Rising" : "Late Night Finds", "listener", song->id, weeks, lift,
                  20'000 + chance().fraction() * 180'000);
            spreading.push_back(song->title);
        }
        if (spreading.size() == 1) tell(strings::LISTENER_PL(spreading[0]), week::Weight::ROUTINE);
        if (spreading.size() > 1) tell(strings::LISTENER_PLS(spreading.size()), week::Weight::ROUTINE);
    }

    void sellAlbums() {
        bool prime = state.week == catalog::PRIME_DAY_WEEK;
        int64_t units = 0;
        if (listeners) {
            double help = 1 + distribution::store::physical(db, who);
            std::vector<std::pair<int64_t, double>> wanted;
            double all = 0;
            for (auto [id, weeks] :
                 db.rows<int64_t, int>("SELECT id, time FROM albums WHERE who = ? AND id > 1 AND "
                                       "released = 1 AND type != ? ORDER BY id",
                                       who, releases::MIXTAPE)) {
                // After a year, more and more of those who want the album have it.
                double fresh = weeks < 8 ? 1 : 0.3 * std::min(1.0, 48.0 / weeks);
                wanted.emplace_back(id, fresh);
                all += fresh;
            }
            constexpr double MOST = 4; // new albums' worth that the same people buy, however many there are
            std::vector<std::tuple<int64_t, int64_t, int64_t>> sold;
            for (auto [id, fresh] : wanted) {
                auto bought =
                    int64_t(std::floor(listeners->fans * 0.002 * listeners->loyalty * fresh * (prime ? 3 : 1) *
                                       profile.albums * help * std::min(1.0, MOST / all)));
                if (bought > 0) sold.emplace_back(id, bought, bought);
                units += bought;
            }
            using db::batch::ADD;
            db::batch::updateMost(db, who, "albums", sold, {{"sales", ADD}, {"newSales", ADD}});
            world::countLateSales(db, who);
        }
        constexpr int64_t INCOME = 2; // dollars for an album
        db.exec("UPDATE platform_meta SET storeUnits = ?, storeCash = ? WHERE who = ?", units, units * INCOME, who);
        totals.earn("RECORD SALES", units * INCOME);
        if (prime) tell(strings::PRIME_DAY);
    }

    void sumUpYear() {
        auto streams = db.value<int64_t>("SELECT yearStreams FROM platform_meta WHERE who = ?", who);
        auto minutes = int64_t(std::floor(double(streams) * 3.2));
        std::vector<year::review::Song> songs = year::review::biggest(db, who, state.year);
        db.exec("UPDATE platform_meta SET wrappedYear = ?1, wrappedMinutes = ?2, wrappedTopFans = ?3, "
                "wrappedListeners = COALESCE((SELECT monthly FROM platform_profile WHERE who = ?4 AND platform = "
                "'soundify'), 0), wrappedSong = ?5, yearStreams = 0 WHERE who = ?4",
                state.year, minutes, int64_t(std::floor((listeners ? listeners->fans : 0) * 0.01)), who,
                songs.empty() ? "" : songs[0].title);
        if (streams > 0) tell(strings::WRAPPED(brief(double(minutes))), week::Weight::NEWS, "soundify_home");
    }

    db::Connection& db;
    const int who;
    const WeekState& state;
    WeekTotals& totals;
    const career::Record me;
    const int now; // the week that begins
    const difficulty::profiles::DifficultyProfile& profile;
    const std::optional<game::listeners::audience::ListenerBase> listeners;
    const std::shared_ptr<const std::vector<Song>> songs; // by id
    std::set<int64_t> placed;                             // on a playlist
    bool openOffer = false, runningExclusive = false;
    int told = 0;
};

void update(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    if (!schema::enabled || era::store::isAnalog(db, who) ||
        !db.row<int>("SELECT 1 FROM platform_meta WHERE who = ?", who))
        return;
    End(db, who, state, totals).run();
}

const week::pipeline::Part part("week.platforms.update", update);

} // namespace

std::vector<Riser> shazoom(db::Connection& db, int who, size_t most) {
    if (!schema::enabled) return {};
    std::vector<Riser> risers;
    std::unordered_map<int64_t, double> heats = game::streams::state::heats(db, who);
    auto known = heard::songs(db, who);
    for (const heard::Song& song : *known) {
        auto [w0, w1, w2, w3] = song.on[catalog::SOUNDIFY].weeks;
        if (w0 <= 50) continue;
        auto hot = heats.find(song.id);
        double heat = hot == heats.end() ? 0 : hot->second, rise = w1 > 0 ? double(w0) / double(w1) : 0,
               score = heat * 2 + std::max(rise - 1, 0.0) * 3;
        if (score > 0.15) risers.push_back({song.id, score, rise, heat});
    }
    std::ranges::stable_sort(risers, std::greater(), &Riser::score);
    if (risers.size() > most) risers.resize(most);
    return risers;
}

} // namespace game::platforms
