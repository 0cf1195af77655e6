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
std::vector<genres::Trend> trends(db::Connection&, int who); // what the season does to the genres

// Whether it can be done as things stand: not all can before the internet, in prison or after death.
bool possible(db::Connection&, int who, const model::Challenge&);

// What the challenge counts, as it is now. Here and below, whoever has read the career's figures hands them on.
double figure(db::Connection&, int who, const model::Challenge&, const model::CareerFigures* known = nullptr);

struct WeeklyChallenge {
    int64_t id = 0;
    std::string key, text;
    double progress = 0; // 0 to 1
    int weeksLeft = 0;
};
std::optional<WeeklyChallenge> current(db::Connection&, int who, const model::CareerFigures* known = nullptr);

struct DailyChallenge {
    int64_t id = 0;
    std::string key, text;
    double progress = 0; // 0 to 1
    int streak = 1;
    std::string state; // "open", "done" or "missed"
};
// Today's.
std::optional<DailyChallenge> daily(db::Connection&, int who, const model::CareerFigures* known = nullptr);

} // namespace game::liveops::store
