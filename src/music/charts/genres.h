// The six genres of the charts, and to which of them a song's style or an artist belongs.
#pragma once

#include <array>
#include <span>
#include <string>
#include <string_view>

namespace game::charts::genres {

// In this order wherever genres are listed.
inline constexpr std::array<std::string_view, 6> LIST{"Hip-Hop", "Pop", "Rock", "Country", "Metal", "Jazz"};
inline constexpr std::string_view DEFAULT = "Hip-Hop";

// A value for each chart genre, in the order of LIST.
template <class T>
using PerGenre = std::array<T, LIST.size()>;

int indexOf(std::string_view genre); // place in LIST from 0, or -1

std::string_view chartGenre(std::string_view subgenre);
std::string_view ofArtist(std::string_view name);

struct Act {
    std::string_view name, genre;
    int power; // 0 to 1000
};
std::span<const Act> extra(); // acts that every career's scene has beside its address book

} // namespace game::charts::genres
