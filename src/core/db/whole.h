// Whether the storage finds all in order in a save's bytes, down to its indexes.
#pragma once

#include <string>

namespace game::db {

bool isWhole(const std::string& bytes);

} // namespace game::db
