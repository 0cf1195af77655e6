// Fans who don't exist: their handles, and what they write under the player's posts.
#pragma once

#include "core/random.h"

#include <string>
#include <string_view>

namespace game::db {
class Connection;
}

namespace game::social::text {

std::string author(Random&);                     // "@lil_comet42"
std::string comment(Random&, double popularity); // the more popular, the kinder

// So many comments under a post of the older feeds.
void insert(db::Connection&, int who, std::string_view platform, int64_t post, int count, Random&,
            double popularity);

} // namespace game::social::text
