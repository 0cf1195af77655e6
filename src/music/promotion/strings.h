// The texts of announcing a release.
#pragma once

#include "core/i18n/i18n.h"

namespace game::promotion::strings {

using Text = i18n::TextOf<"prepromo2">;

inline constexpr Text ANNOUNCE = "ANNOUNCE";
inline constexpr Text RELEASE_DATE = "RELEASE DATE";
inline constexpr Text HINT = "Each step makes more of your fans listen in the first weeks.";

} // namespace game::promotion::strings
