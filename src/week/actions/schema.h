// The days on which the week's offers fall due. They are forgotten when a career is opened again.
#pragma once

#include <optional>

namespace game::db {
class Connection;
}

namespace game::actions::schema {

inline bool enabled = false;
void ensure(db::Connection& db, int who);
std::optional<int> dueDay(db::Connection& db, int who, int type); // 1 to 7

} // namespace game::actions::schema
