// The player's posts on the four platforms, the standing there, its history, and the songs that short videos carry.
#pragma once

#include <string_view>

namespace game::db {
class Connection;
}

namespace game::social2::schema {

inline constexpr std::string_view PLATFORMS[] = {"utube", "ig", "twitter", "tiktok"};
inline constexpr int NEVER = -99; // `lastSponsored` before the first one

inline bool enabled = false;

void ensure(db::Connection&, int who);

} // namespace game::social2::schema
