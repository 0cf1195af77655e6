// What people write on the photo network, each line by one draw, and what their pictures show.
#pragma once

#include "core/random.h"
#include "phone/social/shots.h"
#include "phone/social/talk.h"

#include <set>
#include <string>
#include <string_view>

namespace game::insta::model {

inline constexpr size_t LOOKS = 8; // grounds of people::TONES and icons; in saves both count from 1
std::string icon(int number);

using Said = std::set<std::string_view>; // what makes place for another line

std::string caption(Random&, std::string_view kind, Said& said); // of an "artist", "creator", "brand" or fan
social::shots::Shot shot(std::string_view caption, int icon);    // what is seen above it
// The more popular the artist, the kinder.
std::string comment(Random&, double popularity, const std::set<std::string>& said = {},
                    social::talk::Standing = social::talk::Standing::KNOWN);

std::string handle(std::string_view name); // in small letters, without what no handle may hold

} // namespace game::insta::model
