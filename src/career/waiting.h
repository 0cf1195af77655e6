// What waits for the player's decision, for as long as it waits: HOME and THIS WEEK tell of it, and lead to where
// it is dealt with. A feature enters itself:
//
//     static const week::Waiting entry([](db::Connection& db, int who) -> std::vector<week::Decision> { ... });
#pragma once

#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::week {

struct Decision {
    std::string line;  // "Your video shoot needs a decision"
    std::string scene; // where it is taken
};

struct Waiting {
    using Decisions = std::vector<Decision> (*)(db::Connection&, int who);
    explicit Waiting(Decisions);
};

std::vector<Decision> waiting(db::Connection&, int who);

} // namespace game::week
