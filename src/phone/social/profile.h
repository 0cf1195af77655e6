// The player's name and bio on each social app, and the files of the pictures there.
#pragma once

#include "career/platform.h"

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

namespace game::db {
class Connection;
}

namespace game::social::profile {

inline constexpr size_t NAME_MAX_ = 30; // characters; the system's headers keep the plain name for themselves
size_t bioMax(Platform);

std::string cleanName(std::string_view name);
std::string cleanBio(Platform, std::string_view bio); // at most three lines

struct SocialProfile {
    std::string name, bio; // empty while the player hasn't written any
};
SocialProfile get(db::Connection&, int who, Platform);
std::string name(db::Connection&, int who, Platform, const std::string& fallback);
std::string bio(db::Connection&, int who, Platform, const std::string& fallback);
SocialProfile set(db::Connection&, int who, Platform, std::string_view name, std::string_view bio);

std::string picture(Platform, int slot);
std::string banner(Platform, int slot); // "" where the app has none

} // namespace game::social::profile
