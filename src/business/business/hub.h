// BUSINESS, the way to everything about money. Each feature has its place there, a line in `PLACES` of
// screens/business.cpp with title and icon, and enters what its tile says now:
//
//     static const business::hub::Tile tile("distribution", [](db::Connection& db, int who) { return name(db, who);
//     });
#pragma once

#include <string>

namespace game::db {
class Connection;
}

namespace game::business::hub {

struct Tile {
    using Subtitle = std::string (*)(db::Connection& db, int who);
    Tile(const char* scene, Subtitle subtitle); // the scene that it leads to
};

} // namespace game::business::hub
