// Where the player's music is heard and charts, and the stars that other countries have at home.
#pragma once

#include "world/world/catalog.h"

#include <cstdint>

namespace game::db {
class Connection;
}

namespace game::world::schema {

inline bool enabled = false;
inline constexpr int64_t WORLD_OFFSET = 3'000'000; // foreign releases stand in the charts under this plus their id

void ensure(db::Connection&, int who);

// Of an artist of the simulated scene: one in five isn't from the United States.
size_t artistCountry(int64_t artist);

} // namespace game::world::schema
