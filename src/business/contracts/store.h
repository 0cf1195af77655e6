// What holds for every contract that a career has signed with a label.
#pragma once

#include <cstdint>
#include <functional>
#include <string>

namespace game::db {
class Connection;
}

namespace game::contracts::store {

// The artist's part of what comes out under a contract.
std::function<double(int64_t contract)> shares(db::Connection&, int who);

void end(db::Connection&, int who); // the running one, and what the labels offered before it

} // namespace game::contracts::store
