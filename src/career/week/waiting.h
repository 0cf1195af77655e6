// Decisions that wait and dangers that hold on: HOME and THIS WEEK tell them for as long as they are true, and
// where they are dealt with. A feature enters itself:
//
//     static const week::Waiting entry([](db::Connection& db, int who) -> std::vector<week::Decision> { ... });
#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::week {

struct Decision {
    // Priorities in THIS WEEK; HOME leaves out what only may be done.
    static constexpr int DANGER = 95, WAITS = 77, OWED = 66, MAY = 48;

    std::string line;  // "Your video shoot needs a decision"
    std::string scene; // where it is taken
    int priority = WAITS;
    int64_t id = 0; // handed to the scene, which of them it is
};

struct Waiting {
    using Decisions = std::vector<Decision> (*)(db::Connection&, int who);
    explicit Waiting(Decisions);
};

std::vector<Decision> waiting(db::Connection&, int who);

} // namespace game::week
