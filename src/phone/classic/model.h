// What a post brought before there was a plan behind it: by how many follow, how popular the player is, and how
// often something was posted in the week.
#pragma once

#include "core/random.h"

#include <cstdint>
#include <string_view>

namespace game::classic::model {

inline constexpr int ENERGY = 5; // of any post

struct Standing {
    int64_t followers = 0;
    double popularity = 0;
    double buzz = 1; // grows with each post of the week, which then bring less and less
    double level = 1;
};

struct Reach {
    int64_t views = 0, likes = 0, comments = 0, shares = 0;
    int64_t followers = 0;
};
Reach photo(const Standing&, Random&);
Reach tweet(const Standing&, Random&);
Reach video(const Standing&, Random&);

double popularity(double most, double buzz); // won by a post, `most` with the first of a week

} // namespace game::classic::model
