// How a genre begins to boom or slump for a few weeks.
#pragma once

#include "core/random.h"

#include <optional>
#include <span>
#include <string_view>

namespace game::events::engine {

struct Rolled {
    std::string_view genre;
    double mult = 1;
    int weeks = 0;
};
// `active` trends run already.
std::optional<Rolled> rollTrend(Random&, std::span<const std::string_view> genres, int active);

} // namespace game::events::engine
