#include "justice/rivals/week.h"

#include "career/audience.h"
#include "career/news.h"
#include "career/ties.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "core/db/transaction.h"
#include "core/decimals.h"
#include "core/random.h"
#include "justice/rivals/model.h"
#include "justice/rivals/schema.h"
#include "justice/rivals/store.h"
#include "justice/rivals/strings.h"
#include "music/era/store.h"
#include "music/songs/record.h"
#include "music/streams/influence.h"
#include "music/streams/state.h"

#include <algorithm>
#include <cmath>

namespace game::rivals {

using store::Rival;

double heat(db::Connection& db, int who) { return store::current(db, who).value_or(Rival{}).heat; }
double attention(db::Connection& db, int who) { return model::attention(heat(db, who)); }

std::map<int64_t, double> strengths(db::Connection& db, int who) {
    std::optional<Rival> rival = store::current(db, who);
    if (!rival) return {};
    return {{rival->artist, model::rivalStrength(rival->heat)}};
}

namespace {

void start(db::Connection& db, int who, const WeekState& state) {
    int fame = week::state::NO_FAME_TIER - state.fameTier;
    if (fame < 1) return;
    int last = db.value<int>("SELECT MAX(endAbs) FROM rival WHERE who = ?", who);
    if (last > 0 && state.abs() - last < model::PEACE_WEEKS) return;
    if (chance().fraction() >= model::START_CHANCE) return;

    struct Candidate {
        int64_t id = 0, rapper = 0;
        std::string name;
    };
    auto candidates = db.rows<Candidate>(
        "SELECT id, rapper, name FROM npc_artist WHERE who = ? AND rapper > 0 ORDER BY ABS(power - ?), id", who,
        80 * fame);
    auto inactive = game::era::store::inactive(db, who, state.year);
    std::erase_if(candidates, [&](const Candidate& each) { return inactive.contains(each.id); });
    if (candidates.empty()) return;
    constexpr size_t NEAREST = 5;
    candidates.resize(std::min(NEAREST, candidates.size()));
    const Candidate& target = chance().pick(candidates);
    db.exec("INSERT INTO rival (who, id, artist, rapper, name, state, heat, startedAbs, endAbs, dissSong, "
            "dissOut, wins, losses, lastBattle, lastMoveAbs) "
            "VALUES (?, NULL, ?, ?, ?, 'beef', ?, ?, 0, 0, 0, 0, 0, 0, 0)",
            who, target.id, target.rapper, target.name, model::START_HEAT, state.abs());
    std::string name = store::current(db, who)->name;
    career::report(db, who, state.year, state.week, "rival",
                   strings::STARTS[size_t(target.id) % strings::STARTS.size()](career::record(db, who).name, name),
                   target.id);
    week::notify(db, who, strings::RIVAL(name), week::Weight::TRIUMPH, "rivals");
}

// The tracks that came out since last week. Whose title names the rival stays one of them when the rival is
// renamed.
void dissTracks(db::Connection& db, int who, const WeekState& state, Rival& rival) {
    auto stored = db.value<std::string>("SELECT name FROM rival WHERE id = ?", rival.id);
    auto songs = game::songs::all(db, who);
    std::vector<std::pair<int64_t, std::string>> titles;
    for (const game::songs::Song& song : *songs)
        if (song.title.ends_with(')')) // few do
            titles.emplace_back(song.id, db.value<std::string>("SELECT LOWER(?)", song.title));
    for (const std::string& name : {rival.name, stored}) {
        std::string ending = " (" + name + " Diss)";
        auto lower = db.value<std::string>("SELECT LOWER(?)", ending);
        for (const auto& [song, title] : titles)
            if (title.ends_with(lower))
                db.exec("INSERT OR IGNORE INTO rival_diss (who, rival, song, counted) "
                        "VALUES (?, ?, ?, 0)",
                        who, rival.id, song);
    }
    for (auto [id, title] : db.rows<int64_t, std::string>(
             "SELECT id, title FROM songs WHERE who = ?1 AND released IN (1, 2) AND id IN (SELECT song FROM "
             "rival_diss WHERE who = ?1 AND rival = ?2 AND counted = 0) ORDER BY id",
             who, rival.id)) {
        db.exec("UPDATE rival_diss SET counted = 1 WHERE who = ? AND rival = ? AND song = ?", who, rival.id, id);
        rival.heat = model::addHeat(rival.heat, model::DISS);
        rival.dissOut++;
        rival.dissSong = id;
        ties::change(db, who, rival.rapper, -15);
        audience::change(db, who, {.loyalty = 0.03});
        career::report(db, who, state.year, state.week, "rival",
                       strings::DISS(career::record(db, who).name, rival.name, title), id);
    }
}

void battle(db::Connection& db, int who, const WeekState& state, Rival& rival) {
    constexpr int64_t SIMULATED = 1'000'000; // and above: songs of the others
    int mine = 0, theirs = 0, position = 0;
    for (auto [id, artist] : db.rows<int64_t, int64_t>("SELECT id, (SELECT artist FROM npc_songs WHERE who = ?1 "
                                                       "AND id = chart.id - ?2) FROM (SELECT id, score, "
                                                       "rowid AS row FROM hot WHERE who = ?1 ORDER BY score DESC, "
                                                       "rowid LIMIT 100) AS chart ORDER BY score DESC, "
                                                       "row",
                                                       who, SIMULATED)) {
        position++;
        if (mine == 0 && id > 0 && id < SIMULATED) mine = position;
        if (theirs == 0 && id >= SIMULATED && artist == rival.artist) theirs = position;
    }
    if (mine == 0 || theirs == 0) return;
    bool won = mine < theirs;
    (won ? rival.wins : rival.losses)++;
    if (won) career::addPopularity(db, who, 0.3);
    rival.heat = model::addHeat(rival.heat, won ? model::WIN : model::LOSS);
    int result = won ? 1 : -1;
    if (result != rival.lastBattle) { // the same again is no news
        std::string first = career::record(db, who).name, second = rival.name;
        if (!won) std::swap(first, second);
        career::report(db, who, state.year, state.week, "rival",
                       strings::BATTLE[size_t(rival.wins + rival.losses - 1) % strings::BATTLE.size()](
                           first, second, "#" + std::to_string(std::min(mine, theirs)),
                           "#" + std::to_string(std::max(mine, theirs))),
                       rival.artist);
    }
    rival.lastBattle = result;
}

void update(db::Connection& db, int who, const WeekState& state) {
    if (!schema::enabled || !game::streams::state::listeners(db, who)) return;
    std::optional<Rival> rival = store::current(db, who);
    if (!rival) return state.alive() ? start(db, who, state) : void();
    if (!state.alive()) return store::end(db, *rival, state.abs()); // nobody sings against the dead
    rival->heat = model::decay(rival->heat);
    dissTracks(db, who, state, *rival);
    battle(db, who, state, *rival);
    db.exec(
        "UPDATE rival SET heat = ?, dissOut = ?, dissSong = ?, wins = ?, losses = ?, lastBattle = ? WHERE id = ?",
        decimals(rival->heat, 3), rival->dissOut, rival->dissSong, rival->wins, rival->losses, rival->lastBattle,
        rival->id);
    // Nobody feuds with whoever has left the stage.
    bool left = game::era::store::inactive(db, who, state.year).contains(rival->artist);
    if (!model::cooled(rival->heat) && !left) return;
    store::end(db, *rival, state.abs());
    std::string cooled =
        strings::COOLED[size_t(rival->id) % strings::COOLED.size()](career::record(db, who).name, rival->name);
    career::report(db, who, state.year, state.week, "rival", cooled, rival->artist);
    week::notify(db, who, cooled, week::Weight::NEWS, "rivals");
}

void listen(db::Connection& db, int who, const WeekState&, game::listeners::audience::AudienceContext& context) {
    context.attention = attention(db, who);
}

const week::pipeline::Part part("week.rivals.update", update);
const game::streams::Influence influence("week.rivals.attention", listen);

} // namespace
} // namespace game::rivals
