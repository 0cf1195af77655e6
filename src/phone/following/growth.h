// How many people begin to follow the player in a week, without a single post: by how many follow already, how
// popular the player is, and how many listeners the streaming services bring.
#pragma once

#include "career/platform.h"
#include "core/random.h"

#include <cstdint>
#include <optional>

namespace game::db {
class Connection;
}

namespace game::following::growth {

// The weekly mood of a platform.
struct Profile {
    double fit = 1, spread = 0; // the gain's scale, and the width of the noise around it
    double spike = 0, spikeMul = 1;
    double dip = 0, dipMul = 1;
    double conversion = 0; // the part of all monthly listeners that the following tends to
};
const Profile& profile(std::optional<Platform>); // a neutral one where the platform isn't known

int64_t reach(db::Connection&, int who); // monthly listeners on all streaming services

// The platform and the listeners may be unknown.
int64_t gained(double current, double popularity, double level, Random&, std::optional<Platform> = {},
               std::optional<int64_t> reach = {});

} // namespace game::following::growth
