// Ends a career: it goes to the archive, its rows and pictures go for good, and its slot is free again.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace game::db {
class Connection;
}

namespace game::options::retire {

struct Character {
    std::string name;
    int64_t cash = 0;
    int year = 0;      // the career's current one
    int deathYear = 0; // of the death, planned or past
};

std::optional<Character> characterOf(db::Connection& db, int who); // nothing for an empty slot
void run(db::Connection& db, int who, const Character& character); // throws when the career couldn't be ended

} // namespace game::options::retire
