// Texts of several features for which other languages have more than one word. The context tells who translates
// which is meant; the plain text keeps its other sense.
#pragma once

#include "core/i18n/i18n.h"

#include <string>

namespace game::ui::words {

inline constexpr i18n::TextOf<"accounts that you follow"> FOLLOWING = "Following"; // no button
inline constexpr i18n::TextOf<"a name that is missing"> UNKNOWN = "Unknown";       // no level of fame
inline constexpr i18n::TextOf<"no people, no apps"> NOBODY = "None";

// What a button does, and then its price: "SHOOT · 40 energy".
inline std::string energy(int64_t amount) { return std::to_string(amount) + " energy"; }
inline std::string forEnergy(const std::string& verb, int64_t amount) { return verb + " · " + energy(amount); }

} // namespace game::ui::words
