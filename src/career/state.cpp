#include "career/state.h"

#include "core/db/connection.h"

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
    if (auto streams = db.row<int64_t>("SELECT streams FROM stats WHERE who = ? ORDER BY id DESC LIMIT 1", who))
        state.fameTier = fameTierForStreams(*streams);
    for (Adjust::Change change : adjustments()) change(db, who, state);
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
