// The chapters of a career, and the best of those that retired from music.
#pragma once

#include <cstdint>

namespace game::db {
class Connection;
}

namespace game::story::schema {

inline bool enabled = false;

void ensure(db::Connection&, int who);
int64_t bestLegacy(db::Connection& db); // the highest score; 0 while nobody has retired

} // namespace game::story::schema
