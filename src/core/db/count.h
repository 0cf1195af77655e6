#pragma once

#include "core/db/connection.h"

namespace game::db {

// How many rows of a table are a slot's: all but those of others. SQLite counts a whole table at once, but the rows
// of one slot one by one. The table must have an index that begins with `who`.
inline int64_t count(Connection& db, const std::string& table, int who) {
    std::string rows = "(SELECT COUNT(*) FROM " + table;
    return db.value<int64_t>("SELECT " + rows + ") - " + rows + " WHERE who < ?1) - " + rows + " WHERE who > ?1)",
                             who);
}

} // namespace game::db
