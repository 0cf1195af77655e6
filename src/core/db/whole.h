// A save as a whole.
#pragma once

#include <optional>
#include <string>

namespace game::db {

bool isWhole(const std::string& bytes); // the storage finds all in order, down to its indexes
// The file as it is at one moment, into another one, while the game goes on writing to it. False when that fails.
bool copy(const std::string& from, const std::string& to);
bool isFound(const std::string& damaged, const std::string& select); // a row, in what can still be read of a file
// What can still be read of a damaged file, into a new one with indexes of its own. Whether that is every row, or
// nothing when the new one can't be written.
std::optional<bool> salvage(const std::string& from, const std::string& to);

} // namespace game::db
