#include "career/week/state.h"

#include "core/db/connection.h"

#include <algorithm>
#include <stdexcept>

namespace game::week::state {

static std::vector<Adjust::Change>& adjustments() {
    static std::vector<Adjust::Change> all;
    return all;
}
Adjust::Adjust(Change change) { adjustments().push_back(change); }

WeekState load(db::Connection& db, int who) {
    WeekState state{career::record(db, who)};
    auto more = db.row<double, double, double, int, int>(
        "SELECT buzzMax, crimeLimit, crimePoints, deathWeek, deathyear FROM data WHERE who = ?", who);
    if (!more) throw std::runtime_error("there is no career in slot " + std::to_string(who));
    std::tie(state.buzzMax, state.crimeLimit, state.crimePoints, state.deathWeek, state.deathYear) = *more;
    state.job = career::job(db, who);
    if (auto label = db.row<int64_t, int>("SELECT id, weeks FROM labels WHERE who = ? AND now = 1", who))
        std::tie(state.labelId, state.labelWeeks) = *label;
    state.fameTier = NO_FAME_TIER - tierScore(db, who);
    for (Adjust::Change change : adjustments()) change(db, who, state);
    return state;
}

StoredWeek stored(db::Connection& db, int who) {
    return db.row<StoredWeek>("SELECT week, year FROM data WHERE who = ?", who).value_or(StoredWeek{});
}

int fameTierForStreams(int64_t streams) {
    auto passed = std::ranges::find_if(FAME_STREAMS, [=](int64_t asked) { return streams > asked; });
    return int(passed - FAME_STREAMS.begin()) + 1; // after the last one: none
}

int tierScore(db::Connection& db, int who) {
    return NO_FAME_TIER - fameTierForStreams(db.value<int64_t>(
                              "SELECT streams FROM stats WHERE who = ? ORDER BY id DESC LIMIT 1", who));
}

} // namespace game::week::state
