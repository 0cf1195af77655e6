// Short booms and slumps of a genre, and what all trends together do to it.
#pragma once

#include "core/random.h"

#include <optional>
#include <span>
#include <string>
#include <string_view>

namespace game::events::engine {

struct GenreTrend {
    std::string genre;  // a chart genre
    double mult = 1;    // on its streams and on the strength of its releases
    std::string source; // "era" for those of the genre market itself
};

double multiplier(std::span<const GenreTrend>, std::string_view genre);

struct Rolled {
    std::string_view genre;
    double mult = 1;
    int weeks = 0;
};
// `active` trends run already.
std::optional<Rolled> rollTrend(Random&, std::span<const std::string_view> genres, int active);

} // namespace game::events::engine
