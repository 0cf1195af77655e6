// A save as a whole.
#pragma once

#include <string>

namespace game::db {

bool isWhole(const std::string& bytes); // the storage finds all in order, down to its indexes
// The file as it is at one moment, into another one, while the game goes on writing to it. False when that fails.
bool copy(const std::string& from, const std::string& to);

} // namespace game::db
