// What hiring a PR team says.
#pragma once

#include "core/i18n/i18n.h"

namespace game::reputation::strings {

using Text = i18n::TextOf<"goggle">; // where they are said

inline constexpr Text NOT_ENOUGH = "Not enough cash.";
inline constexpr Text PR_RUNS = "Your PR team is already on it.", PR_RESTS = "Your PR team needs a break first.",
                      PR_HIRED = "PR hired: the bad stories sink for # weeks.";

} // namespace game::reputation::strings
