// The world isn't built yet.
#pragma once

#include <cstdint>

namespace game::world::schema {

inline bool enabled = false;
inline constexpr int64_t WORLD_OFFSET = 3'000'000; // foreign releases stand in the charts under this plus their id

} // namespace game::world::schema
