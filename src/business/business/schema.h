// What a career keeps of its business: so far the terms of its label contracts.
#pragma once

namespace game::db {
class Connection;
}

namespace game::business::schema {

inline bool enabled = false;

void ensure(db::Connection& db, int who);

} // namespace game::business::schema
