#include "week/state.h"

#include "core/db/connection.h"
#include "world/band/store.h"

#include <stdexcept>

namespace game::week::state {

WeekState load(db::Connection& db, int who) {
    // In the order of the record's fields; contract and fame lie in other tables.
    std::optional<WeekState> found = db.row<WeekState>(
        "SELECT buzzMax, level, sex, popularity, weekpoints, cash, name, prod, lyrics, birth, week, year, "
        "crimeLimit, "
        "crimePoints, out, jail, deathWeek, deathyear, jobID, jobWP, jobCash, jobWeeks, subs, tw_followers, "
        "ig_followers, 0, 0, 13 FROM data WHERE who = ?",
        who);
    if (!found) throw std::runtime_error("there is no career in slot " + std::to_string(who));
    WeekState state = *found;

    if (auto best = band::store::best(db, who, "prod")) state.prod = *best;
    if (auto best = band::store::best(db, who, "lyrics")) state.lyrics = *best;

    if (auto label = db.row<int64_t, int>("SELECT id, weeks FROM labels WHERE who = ? AND now = 1", who))
        std::tie(state.labelId, state.labelWeeks) = *label;

    if (auto streams = db.row<int64_t>("SELECT streams FROM stats WHERE who = ? ORDER BY id DESC LIMIT 1", who))
        state.fameTier = fameTierForStreams(*streams);
    return state;
}

StoredWeek stored(db::Connection& db, int who) {
    return db.row<StoredWeek>("SELECT week, year FROM data WHERE who = ?", who).value_or(StoredWeek{});
}

int fameTierForStreams(int64_t streams) {
    constexpr int64_t THRESHOLDS[] = {1'000'000'000, 100'000'000, 20'000'000, 15'000'000, 7'500'000, 5'000'000,
                                      3'500'000,     2'000'000,   1'250'000,  700'000,    300'000,   100'000};
    int tier = 1;
    for (int64_t threshold : THRESHOLDS) {
        if (streams > threshold) return tier;
        tier++;
    }
    return NO_FAME_TIER;
}

} // namespace game::week::state
