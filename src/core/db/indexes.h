// The indexes of the save, made when a career is opened, for the tables that exist by then.
#pragma once

#include "core/db/connection.h"

namespace game::db::indexes {

void ensure(Connection& db);

} // namespace game::db::indexes
