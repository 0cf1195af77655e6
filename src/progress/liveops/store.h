// What season it is, and which challenges are open.
#pragma once

#include "progress/liveops/model.h"

#include <optional>
#include <string>

namespace game::db {
class Connection;
}

namespace game::liveops::store {

struct SeasonView {
    std::string name, line;
    int weeksLeft = 0;
};
SeasonView season(db::Connection&, int who);
std::vector<model::GenreTrend> trends(db::Connection&, int who); // what the season does to the genres

// What the challenge counts, as it is now.
double figure(db::Connection&, int who, const model::Challenge&);

struct WeeklyChallenge {
    int64_t id = 0;
    std::string key, text;
    double progress = 0; // 0 to 1
    int weeksLeft = 0;
};
std::optional<WeeklyChallenge> current(db::Connection&, int who);

struct DailyChallenge {
    int64_t id = 0;
    std::string key, text;
    double progress = 0; // 0 to 1
    int streak = 1;
    std::string state; // "open", "done" or "missed"
};
std::optional<DailyChallenge> daily(db::Connection&, int who); // today's

} // namespace game::liveops::store
