// The day of the week on which each career stands. The weekly run ends on day 1; single days are stepped in
// between.
#pragma once

namespace game::db {
class Connection;
}

namespace game::time {

namespace schema {
inline bool enabled = false;
void ensure(db::Connection& db, int who);
} // namespace schema

namespace store {
int day(db::Connection& db, int who); // 1 to 7
void setDay(db::Connection& db, int who, int day);
} // namespace store

} // namespace game::time
