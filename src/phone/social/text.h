// Fans who don't exist: their handles, and what they write under the player's posts.
#pragma once

#include "career/platform.h"
#include "core/random.h"
#include "phone/social/talk.h"

#include <set>
#include <string>
#include <string_view>

namespace game::db {
class Connection;
}

namespace game::social::text {

std::string author(Random&); // "@lil_comet42"
// The more popular the artist, the kinder. What was said already makes place for another line.
std::string comment(Random&, double popularity, const std::set<std::string>& said = {},
                    talk::Standing = talk::Standing::KNOWN);

// So many comments under a post of the older feeds.
void insert(db::Connection&, int who, Platform, int64_t post, int count, Random&, double popularity);

} // namespace game::social::text
