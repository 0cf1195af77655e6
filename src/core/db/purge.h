// Empties a slot: every row that belongs to it, in every table with a column `who`.
#pragma once

#include "core/db/connection.h"

namespace game::db::purge {

std::vector<std::string> tables(Connection& db); // that a purge empties, by name
size_t save(Connection& db, int64_t slot);       // answers the number of tables; all of them or none
void detach(Connection& db, int64_t slot);       // keeps the slot's retired careers in the hall of fame

} // namespace game::db::purge
