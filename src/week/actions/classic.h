// What comes of the classic offers, crimes included.
#pragma once

#include "core/outcome.h"

#include <cstdint>
#include <string>

namespace game::db {
class Connection;
}

namespace game::actions::classic {

struct Taken : Outcome {
    std::string scene = "home"; // to go to
    int crime = 0, risk = 0;    // parameters of the scene "court"
    bool needsTarget = false;   // refused until an artist is chosen
};
// A contract killing needs the artist who is to be its target.
Taken take(db::Connection& db, int who, int type, int64_t target = 0);
void skip(db::Connection& db, int who, int type);

} // namespace game::actions::classic
