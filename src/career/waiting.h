// What HOME and THIS WEEK tell for as long as it is true, and where it is dealt with: decisions that wait, dangers
// that hold on and, as `Weight::ROUTINE`, ideas for a quiet week. A feature enters itself:
//
//     static const week::Waiting entry([](db::Connection& db, int who) -> std::vector<week::Decision> { ... });
#pragma once

#include "career/notices.h"

#include <string>
#include <vector>

namespace game::week {

struct Decision {
    std::string line;  // "Your video shoot needs a decision"
    std::string scene; // where it is taken
    Weight weight = Weight::DECISION;
    int64_t id = 0; // handed to the scene, which of them it is
};

struct Waiting {
    using Decisions = std::vector<Decision> (*)(db::Connection&, int who);
    explicit Waiting(Decisions);
};

std::vector<Decision> waiting(db::Connection&, int who); // the weightiest first

} // namespace game::week
