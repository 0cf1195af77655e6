// Once a week: what the ads have brought, whom people search for, and who is told about it.
#include "career/genres.h"
#include "career/news.h"
#include "career/record.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "core/scattered.h"
#include "music/artist/store.h"
#include "music/era/store.h"
#include "music/listeners/history.h"
#include "music/scene/schema.h"
#include "phone/goggle/schema.h"
#include "phone/goggle/store.h"
#include "phone/goggle/strings.h"
#include "phone/reputation/store.h"

#include <algorithm>
#include <map>

namespace game::goggle::store {

namespace {

constexpr size_t ARTISTS = 20, SEARCHED = 12; // whose interest is counted; names that the trends list

void runAds(db::Connection& db, int who, int abs, Random& random) {
    for (auto [id, tier] :
         db.rows<int64_t, int>("SELECT id, tier FROM goggle_ad WHERE who = ?1 AND startAbs <= ?2 AND "
                               "startAbs + weeks > ?2 ORDER BY id",
                               who, abs)) {
        model::AdNumbers numbers = model::adNumbers(tier, random.fraction());
        db.exec("UPDATE goggle_ad SET impressions = impressions + ?, clicks = clicks + ? WHERE id = ?",
                numbers.impressions, numbers.clicks, id);
    }
}

std::optional<std::string> breakout(db::Connection& db, int who, const career::Record& me) {
    const char* interest = "SELECT value FROM goggle_interest WHERE who = ? AND abs = ? AND kind = 'me'";
    auto last = db.row<int>(interest, who, me.abs() - 1);
    int rise = db.value<int>(interest, who, me.abs()) - last.value_or(0);
    if (!last || rise < model::BREAKOUT) return {};
    std::string text =
        strings::BREAKOUT[size_t(me.abs()) % strings::BREAKOUT.size()](me.name.empty() ? "You" : me.name, rise);
    career::report(db, who, me.year, me.week, "trend", text);
    return text;
}

void digest(db::Connection& db, int who, std::vector<std::string>& told) {
    for (auto [id, name, seen] : db.rows<int64_t, std::string, int64_t>(
             "SELECT id, name, lastNews FROM goggle_alert WHERE who = ? ORDER BY id", who)) {
        if (name.empty()) continue;
        int stories = 0;
        int64_t newest = seen;
        for (auto [story, headline] : db.rows<int64_t, std::string>(
                 "SELECT id, headline FROM news WHERE who = ? AND id > ? ORDER BY id", who, seen)) {
            newest = story;
            stories += reputation::model::mentions(headline, name);
        }
        if (newest != seen) db.exec("UPDATE goggle_alert SET lastNews = ? WHERE id = ?", newest, id);
        if (stories == 1) told.push_back(strings::ALERT_ONE(name));
        if (stories > 1) told.push_back(strings::ALERT(stories, name));
    }
}

void update(db::Connection& db, int who) {
    if (era::store::isAnalog(db, who)) return;
    ChartRandom random = scattered(int64_t(who) * 7349 + int64_t(now(db, who)) * 211);
    for (const std::string& text : week(db, who, random)) game::week::notify(db, who, text);
}

const game::week::pipeline::Part part("week.goggle.update", update);

} // namespace

void writeInterest(db::Connection& db, int who, int abs) {
    career::Record me = career::record(db, who);
    int64_t own = db.has("stream_past") ? listeners::history::total(db, who, abs - 1) : 0;
    // The player posts and is written about before the calendar turns, so the week that has just ended counts, too.
    int stories = int(reputation::store::coverage(db, who, abs - 1).size());
    int posts = db.has("social2_post")
                    ? db.value<int>("SELECT COUNT(*) FROM social2_post WHERE who = ? AND (year, week) >= (?, ?) "
                                    "AND (year, week) <= (?, ?)",
                                    who, time::calendar::yearOf(abs - 1), time::calendar::weekOf(abs - 1),
                                    time::calendar::yearOf(abs), time::calendar::weekOf(abs))
                    : 0;
    std::vector<Name> names{{"me", 0, me.name}};
    std::vector<double> raw{model::playerInterest(me.popularity, own, stories, posts)};
    if (db.has("npc_artist")) {
        std::vector<artist::store::Artist> scene = artist::store::active(db, who);
        if (scene.size() > ARTISTS) scene.resize(ARTISTS);
        std::map<int64_t, int64_t> streams;
        auto heard = scene::schema::heard(db, who, scene::catalog::Kind::SONGS);
        for (const scene::schema::Heard& song : *heard) streams[song.artist] += song.score;
        for (const auto& artist : scene) {
            names.push_back({"artist", artist.id, artist.name});
            raw.push_back(model::artistInterest(artist.power, streams[artist.id]));
        }
    }
    auto write = [&](const std::vector<Name>& all, const std::vector<double>& values) {
        std::vector<int> scaled = model::normalize(values);
        for (size_t i = 0; i < all.size(); i++)
            db.exec("INSERT INTO goggle_interest (who, abs, kind, ref, name, value) "
                    "VALUES (?, ?, ?, ?, ?, ?)",
                    who, abs, all[i].kind, all[i].ref, all[i].name, scaled[i]);
    };
    db.exec("DELETE FROM goggle_interest WHERE who = ? AND abs = ?", who, abs);
    write(names, raw);
    if (auto shares = era::store::shares(db, who)) {
        std::vector<Name> genres;
        for (std::string_view genre : genres::LIST) genres.push_back({"genre", 0, std::string(genre)});
        write(genres, {shares->begin(), shares->end()});
    }
}

std::vector<double> series(db::Connection& db, int who, const Name& name, int weeks) {
    int abs = now(db, who);
    std::vector<double> values(size_t(weeks), 0);
    const char* rows =
        name.kind == "genre"
            ? "SELECT abs, value FROM goggle_interest WHERE who = ? AND abs > ? AND kind = ? AND name = ?"
            : "SELECT abs, value FROM goggle_interest WHERE who = ? AND abs > ? AND kind = ? AND ref = ?";
    auto put = [&](const std::vector<std::tuple<int, int>>& found) {
        for (auto [at, value] : found)
            if (at <= abs) values[size_t(at - (abs - weeks) - 1)] = value;
    };
    if (name.kind == "genre")
        put(db.rows<int, int>(rows, who, abs - weeks, name.kind, name.name));
    else
        put(db.rows<int, int>(rows, who, abs - weeks, name.kind, name.ref));
    return values;
}

Trends trends(db::Connection& db, int who) {
    constexpr int BEFORE = 4; // weeks
    Trends result{.abs = db.value<int>("SELECT MAX(abs) FROM goggle_interest WHERE who = ?", who)};
    if (!result.abs) return result;
    for (auto [kind, ref, name, value] :
         db.rows<std::string, int64_t, std::string, int>("SELECT kind, ref, name, value FROM goggle_interest WHERE "
                                                         "who = ? AND abs = ? AND kind != 'genre' ORDER BY "
                                                         "value DESC, rowid LIMIT ?",
                                                         who, result.abs, SEARCHED))
        result.names.push_back({{kind, ref, name}, value});
    result.genres = db.rows<Trends::Genre>("SELECT name, value, value - COALESCE((SELECT value FROM "
                                           "goggle_interest b WHERE b.who = a.who AND b.abs <= "
                                           "a.abs - ?3 AND b.kind = 'genre' AND b.name = a.name ORDER BY b.abs "
                                           "DESC LIMIT 1), value) FROM goggle_interest a "
                                           "WHERE who = ?1 AND abs = ?2 AND kind = 'genre' ORDER BY 3 DESC, 2 DESC",
                                           who, result.abs, BEFORE);
    return result;
}

std::vector<std::string> week(db::Connection& db, int who, Random& random) {
    career::Record me = career::record(db, who);
    runAds(db, who, me.abs(), random);
    writeInterest(db, who, me.abs());
    std::vector<std::string> told;
    if (auto news = breakout(db, who, me)) told.push_back(*news);
    digest(db, who, told);
    return told;
}

} // namespace game::goggle::store
