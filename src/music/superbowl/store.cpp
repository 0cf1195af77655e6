#include "music/superbowl/store.h"

#include "career/audience.h"
#include "career/genres.h"
#include "career/news.h"
#include "career/record.h"
#include "career/week/notices.h"
#include "career/week/state.h"
#include "core/db/connection.h"
#include "music/era/store.h"
#include "music/listeners/audience.h"
#include "music/superbowl/model.h"
#include "music/superbowl/schema.h"
#include "music/superbowl/strings.h"

#include <algorithm>
#include <set>

namespace game::superbowl::store {

namespace {

std::optional<HalftimeShow> read(db::Connection& db, int who, int year) {
    auto show =
        db.row<HalftimeShow>("SELECT headliner, '', payday, viewers, cashDone FROM superbowl_year WHERE who = "
                             "? AND year = ? ORDER BY id DESC LIMIT 1",
                             who, year);
    if (show && show->mine()) show->name = career::record(db, who).name;
    if (show && !show->mine() && db.has("npc_artist"))
        show->name = db.value<std::string>("SELECT name FROM npc_artist WHERE id = ?", show->headliner);
    return show;
}

// Nothing where nobody could headline it.
std::optional<HalftimeShow> plan(db::Connection& db, int who, const WeekState& state) {
    int fame = week::state::NO_FAME_TIER - state.fameTier;
    HalftimeShow show;
    if (state.free() && model::headlines(fame)) {
        show.payday = model::payday(fame);
        show.viewers = model::viewers(fame);
    } else {
        if (!db.has("npc_artist")) return {};
        auto stars =
            db.rows<int64_t, double>("SELECT id, power FROM npc_artist WHERE who = ? ORDER BY power DESC, id", who);
        std::set<int64_t> inactive = era::store::inactive(db, who, state.year);
        auto star = std::ranges::find_if(
            stars, [&](const auto& each) { return !inactive.contains(std::get<int64_t>(each)); });
        if (star == stars.end()) return {};
        show.headliner = std::get<int64_t>(*star);
        show.viewers = model::viewersOf(std::get<double>(*star));
    }
    db.exec("INSERT INTO superbowl_year (who, id, year, headliner, payday, viewers, cashDone) "
            "VALUES (?, NULL, ?, ?, ?, ?, 0)",
            who, state.year, show.headliner, show.payday, show.viewers);
    return read(db, who, state.year);
}

} // namespace

std::optional<HalftimeShow> show(db::Connection& db, int who) {
    if (!schema::enabled) return {};
    return read(db, who, career::record(db, who).year);
}

void announce(db::Connection& db, int who, const WeekState& state) {
    if (read(db, who, state.year)) return;
    std::optional<HalftimeShow> show = plan(db, who, state);
    if (!show) return;
    std::string text = strings::SUNDAY(show->mine() ? career::record(db, who).name : show->name);
    career::report(db, who, state.year, state.week, "trend", text);
    if (show->mine())
        week::notify(db, who, strings::YOUR_SUNDAY, week::Weight::TRIUMPH);
    else
        week::notify(db, who, text, week::Weight::RECEIPT);
}

// This year's show. Who was to play it and has been arrested or has died since is replaced.
static std::optional<HalftimeShow> tonight(db::Connection& db, int who, const WeekState& state) {
    std::optional<HalftimeShow> show = read(db, who, state.year);
    if (!show) return plan(db, who, state);
    if (!show->mine() || show->cashDone || state.free()) return show;
    db.exec("DELETE FROM superbowl_year WHERE who = ? AND year = ?", who, state.year);
    return plan(db, who, state);
}

void settle(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    std::optional<HalftimeShow> show = tonight(db, who, state);
    if (!show || show->cashDone) return;
    db.exec("UPDATE superbowl_year SET cashDone = 1 WHERE who = ? AND year = ?", who, state.year);
    auto tell = [&](const std::string& story, const std::string& notice, week::Weight weight) {
        career::report(db, who, state.year, state.week, "trend", story);
        week::notify(db, who, notice, weight);
    };
    if (!show->mine()) {
        std::string story =
            strings::AFTER(show->viewers, show->name.empty() ? std::string(strings::ACTNOTE) : show->name);
        return tell(story, state.free() ? strings::YOU_WATCHED(show->viewers) : story, week::Weight::RECEIPT);
    }
    totals.earn("HALFTIME SHOW", show->payday);
    career::addPopularity(db, who, model::REWARD_POPULARITY);
    auto listeners = audience::now(db, who);
    audience::change(
        db, who, {.fans = listeners.fans * model::FANS_BONUS, .casual = listeners.casual * model::CASUAL_BONUS});
    tell(strings::AFTER(show->viewers, career::record(db, who).name), strings::YOU_OWNED_IT(show->viewers),
         week::Weight::TRIUMPH);
}

std::vector<genres::Trend> trends(db::Connection& db, int who) {
    std::vector<genres::Trend> trends;
    if (!schema::enabled || career::record(db, who).week != model::SHOW_WEEK) return trends;
    for (std::string_view genre : genres::LIST) trends.push_back({std::string(genre), model::HYPE, ""});
    return trends;
}

} // namespace game::superbowl::store
