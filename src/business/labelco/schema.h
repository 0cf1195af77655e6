// The tables of the label market, and its first contracts.
#pragma once

namespace game::db {
class Connection;
}

namespace game::labelco::schema {

inline bool enabled = false; // a save is open

void ensure(db::Connection& db, int who);

} // namespace game::labelco::schema
