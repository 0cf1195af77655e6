#pragma once

#include "core/db/connection.h"

namespace game::career {

// Empties a slot: every row that belongs to it, in every table with a column `who`, or none of them. Who has
// retired stays in the hall of fame. Answers the number of tables.
size_t purge(db::Connection& db, int64_t slot);

} // namespace game::career
