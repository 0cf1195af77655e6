// Those who design the sleeves of records. Each has a time, genres to work for, and a hand of one's own.
#pragma once

#include "music/sleeve/sleeve.h"

namespace game::sleeve {

inline constexpr double SIDE = 300; // sleeves are drawn at this size, then scaled

// Draws on a square of SIDE. The same sleeve gets the same designer and the same picture, always.
void design(Group& on, const Sleeve& sleeve);
int designerOf(const Sleeve& sleeve); // who it is, by number

// They also make posters: of films by their genre ("Drama"), of series and of adverts.
inline constexpr double POSTER_WIDTH = 300, POSTER_HEIGHT = 430;
void poster(Group& on, const std::string& title, std::string_view genre);

} // namespace game::sleeve
