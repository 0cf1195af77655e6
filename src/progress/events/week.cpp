#include "progress/events/week.h"
#include "music/era/model.h"

#include "career/genres.h"
#include "career/news.h"
#include "career/record.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "core/db/connection.h"
#include "core/decimals.h"
#include "core/releases.h"
#include "music/era/store.h"
#include "music/industry/store.h"
#include "music/scene/schema.h"
#include "music/songs/record.h"
#include "music/streams/influence.h"
#include "music/superbowl/store.h"
#include "progress/events/engine.h"
#include "progress/events/schema.h"
#include "progress/events/store.h"
#include "progress/events/strings.h"
#include "progress/liveops/store.h"
#include "progress/year/review.h"

#include <algorithm>

namespace game::events {

std::vector<genres::Trend> trends(db::Connection& db, int who) {
    auto trends = game::era::store::trends(db, who);
    if (!schema::enabled) return trends;
    auto append = [&](const std::vector<genres::Trend>& more) {
        trends.insert(trends.end(), more.begin(), more.end());
    };
    append(db.rows<genres::Trend>("SELECT genre, mult, '' FROM trend WHERE who = ? ORDER BY id", who));
    append(game::industry::store::eras(db, who));
    append(game::liveops::store::trends(db, who));
    append(game::superbowl::store::trends(db, who));
    return trends;
}

static void lead(db::Connection& db, int who, const WeekState&,
                 game::listeners::audience::AudienceContext& streams) {
    for (const genres::Trend& trend : trends(db, who))
        streams.trends.try_emplace(trend.genre, 1).first->second *= trend.mult;
}
static const game::streams::Influence influence("week.events.trends", lead);

static void turnTrends(db::Connection& db, int who, const WeekState& state) {
    db.exec("UPDATE trend SET weeksLeft = weeksLeft - 1 WHERE who = ?", who);
    int running = 0;
    for (auto [id, genre, mult, left] : db.rows<int64_t, std::string, double, int>(
             "SELECT id, genre, mult, weeksLeft FROM trend WHERE who = ? ORDER BY id", who)) {
        if (left > 0) {
            running++;
            continue;
        }
        db.exec("DELETE FROM trend WHERE id = ?", id);
        career::report(db, who, state, "trend",
                       career::variant(mult > 1 ? strings::BOOM_OVER_V : strings::SLUMP_OVER_V, state, {genre}));
    }
    auto rolled = engine::rollTrend(chance(), game::genres::LIST, running);
    if (!rolled) return;
    std::string genre(rolled->genre);
    db.exec("INSERT INTO trend (who, id, genre, mult, weeksLeft, startedYear, startedWeek) "
            "VALUES (?, NULL, ?, ?, ?, ?, ?)",
            who, genre, decimals(rolled->mult, 3), rolled->weeks, state.year, state.week);
    strings::Wordings slump = strings::SLUMP_V;
    if (era::model::isAnalog(state.year)) slump[0] = slump[2]; // nobody streams yet
    career::report(db, who, state, "trend",
                   career::variant(rolled->mult > 1 ? strings::BOOM_V : slump, state, {genre, genre}));
}

static void rewardGoals(db::Connection& db, int who, const WeekState& state) {
    int reward = 0;
    std::string player = career::record(db, who).name;
    auto songs = game::songs::all(db, who);
    bool heard = std::ranges::any_of(*songs, &game::songs::Song::out); // before that nobody writes about it
    for (const goals::catalog::Goal* goal : store::reachGoals(db, who, state.year, state.week)) {
        std::string words = goal->words(db, who, era::model::isAnalog(state.year));
        week::notify(db, who, strings::GOAL(words), week::Weight::TRIUMPH, "goals");
        if (state.alive() && heard && !goal->personal())
            career::report(db, who, state, "goal", career::variant(strings::GOAL_V, state, {player, words}),
                           goal->tier);
        reward += goals::catalog::REWARD[goal->tier - 1];
    }
    if (reward > 0) career::addPopularity(db, who, reward);
}

// Last week's number one was the player's, and this week's is somebody else's.
static void tellLostNumberOne(db::Connection& db, int who) {
    auto led = [&](const char* table) {
        return db.row<int>(std::string("SELECT 1 FROM ") + table + " WHERE who = ? AND last = 1", who).has_value();
    };
    if (!led("chartsHistory") || led("heard_songs")) return; // a song that fell off the chart keeps its last place
    int64_t id = db.value<int64_t>("SELECT id FROM hot WHERE who = ? ORDER BY score DESC, rowid LIMIT 1", who);
    if (auto song =
            db.row<std::string, std::string>("SELECT name, title FROM npc_songs s JOIN npc_artist a ON a.id = "
                                             "artist WHERE s.id = ? AND s.who = ?",
                                             id - game::scene::schema::NPC_OFFSET, who))
        week::notify(db, who, strings::TAKES_ONE_V[0](std::get<0>(*song), std::get<1>(*song)), week::Weight::NEWS,
                     "billboard");
}

static void tellNumberOne(db::Connection& db, int who, const WeekState& state) {
    constexpr int QUIET_WEEKS = 12; // in which the same song isn't news again
    int64_t id = db.value<int64_t>("SELECT id FROM hot WHERE who = ? ORDER BY score DESC, rowid LIMIT 1", who);
    if (id <= 0 ||
        db.value<bool>(
            "SELECT EXISTS (SELECT 1 FROM news WHERE who = ? AND kind = 'chart' AND ref = ? AND year * 48 "
            "+ week >= ?)",
            who, id, state.abs() - QUIET_WEEKS))
        return;
    if (id >= game::scene::schema::NPC_OFFSET) {
        if (auto song = db.row<std::string, std::string>(
                "SELECT name, title FROM npc_songs s JOIN npc_artist a ON a.id = artist "
                "WHERE s.id = ? AND s.who = ?",
                id - game::scene::schema::NPC_OFFSET, who))
            career::report(
                db, who, state, "chart",
                career::inTurn(strings::TAKES_ONE_V, state.abs(), {std::get<0>(*song), std::get<1>(*song)}), id);
    } else if (auto song = game::songs::record(db, who, id)) {
        career::report(
            db, who, state, "chart",
            career::inTurn(strings::TAKES_ONE_V, state.abs(), {career::record(db, who).name, song->title}), id);
        week::notify(db, who, strings::YOU_ONE(song->title), week::Weight::TRIUMPH, "billboard");
    }
}

static void tellOwnAlbum(db::Connection& db, int who, const WeekState& state) {
    auto album = db.row<int64_t, std::string>(
        "SELECT a.id, a.name FROM (SELECT id FROM hot200 WHERE who = ?1 ORDER BY score DESC, rowid LIMIT 1) first "
        "JOIN albums a ON a.who = ?1 AND a.id = first.id",
        who);
    if (!album) return;
    auto& [id, name] = *album;
    std::string player = career::record(db, who).name;
    // The chart's stories keep the songs' ids: this one is known by its title.
    if (!db.value<bool>("SELECT EXISTS (SELECT 1 FROM news WHERE who = ? AND kind = 'chart' AND ref = 0 AND "
                        "instr(headline, ?) > 0)",
                        who, '"' + name + '"')) {
        career::report(db, who, state, "chart", career::variant(strings::TAKES_ONE_ALBUM_V, state, {player, name}));
        week::notify(db, who, strings::YOU_ONE_ALBUM(name), week::Weight::TRIUMPH, "billboard");
    }
}

// What the player has put out this week: singles, and albums as a whole. One made with a partner is news already.
static void tellOwnReleases(db::Connection& db, int who, const WeekState& state) {
    std::string player = career::record(db, who).name;
    auto songs = game::songs::all(db, who);
    int64_t turn = state.abs(); // from there on: others release something this week, too
    for (const game::songs::Song& song : *songs)
        if (song.released == releases::OUT && song.album == releases::SINGLES && song.year == state.year &&
            song.week == state.week)
            career::report(db, who, state, "release",
                           career::inTurn(strings::NEW_SONG_V, ++turn, {player, song.title}), song.id);
    auto albums = db.rows<int64_t, std::string>(
        "SELECT id, name FROM albums WHERE who = ?1 AND released = 1 AND id > ?2 AND year = ?3 AND month = ?4 "
        "AND NOT EXISTS (SELECT 1 FROM news n WHERE n.who = ?1 AND kind = 'collab' AND n.year = ?3 AND week = ?4 "
        "AND instr(headline, albums.name) > 0)",
        who, releases::SINGLES, state.year, state.week);
    for (auto& [id, name] : albums)
        career::report(db, who, state, "release", career::variant(strings::NEW_ALBUM_V, state, {player, name}), id);
}

static void tellBigRelease(db::Connection& db, int who, const WeekState& state) {
    constexpr int BIG = 500; // power
    if (!db.has("npc_songs")) return;
    auto song = db.row<std::string, std::string, int64_t>(
        "SELECT name, title, s.id FROM npc_songs s JOIN npc_artist a ON a.id = artist WHERE "
        "s.who = ? AND t0 = ? AND power >= ? ORDER BY power DESC, s.id",
        who, state.abs(), BIG);
    if (!song) return;
    auto& [name, title, id] = *song;
    int64_t ref = game::scene::schema::NPC_OFFSET + id;
    // One that went straight to number one has been told.
    if (!db.value<bool>("SELECT EXISTS (SELECT 1 FROM news WHERE who = ? AND kind = 'chart' AND ref = ?)", who,
                        ref))
        career::report(db, who, state, "release", career::inTurn(strings::NEW_SONG_V, state.abs(), {name, title}),
                       ref);
}

static void update(db::Connection& db, int who, const WeekState& state) {
    constexpr int STORIES = 150, YEARS = 1; // kept: so many, and whole years before this one
    if (!schema::enabled) return;
    turnTrends(db, who, state);
    rewardGoals(db, who, state);
    tellNumberOne(db, who, state);
    if (db.has("heard_songs")) tellLostNumberOne(db, who);
    tellOwnAlbum(db, who, state);
    tellOwnReleases(db, who, state);
    tellBigRelease(db, who, state);
    if (state.week == 48) year::review::remember(db, who, state.year, state.week);
    auto oldest = db.row<int>("SELECT year FROM news WHERE +who = ? ORDER BY id LIMIT 1", who);
    if (oldest && *oldest < state.year - YEARS)
        db.exec("DELETE FROM news WHERE who = ?1 AND year < ?2 "
                "AND id <= (SELECT id FROM news WHERE who = ?1 ORDER BY id DESC LIMIT 1 OFFSET ?3)",
                who, state.year - YEARS, STORIES);
}

static const week::pipeline::Part entry("week.events.update", update);

} // namespace game::events
