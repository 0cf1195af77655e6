// The six genres of the charts, to which of them a song's style belongs, and what lifts or lowers them for a while.
#pragma once

#include <array>
#include <span>
#include <string>
#include <string_view>

namespace game::genres {

// In this order wherever genres are listed.
inline constexpr std::array<std::string_view, 6> LIST{"Hip-Hop", "Pop", "Rock", "Country", "Metal", "Jazz"};
inline constexpr std::string_view DEFAULT = "Hip-Hop";

// A value for each chart genre, in the order of LIST.
template <class T>
using PerGenre = std::array<T, LIST.size()>;

int indexOf(std::string_view genre); // place in LIST from 0, or -1

std::string_view chartGenre(std::string_view subgenre);

struct Trend {
    std::string genre;
    double mult = 1;    // on its streams and on the strength of its releases
    std::string source; // "era" for those of the genre market itself
};
double multiplier(std::span<const Trend>, std::string_view genre);

} // namespace game::genres
