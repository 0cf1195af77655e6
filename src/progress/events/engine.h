// What the trends of a week do to a genre.
#pragma once

#include <span>
#include <string>
#include <string_view>

namespace game::events::engine {

struct GenreTrend {
    std::string genre;  // a chart genre
    double mult = 1;    // on its streams and on the strength of its releases
    std::string source; // "era" for those of the genre market itself
};

inline double multiplier(std::span<const GenreTrend> trends, std::string_view genre) {
    double product = 1;
    for (const GenreTrend& trend : trends)
        if (trend.genre == genre) product *= trend.mult;
    return product;
}

} // namespace game::events::engine
