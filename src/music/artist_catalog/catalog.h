// Every artist of the game's starting world: whom a career can meet, who has gone before, and what each costs.
#pragma once

#include "music/charts/genres.h"

#include <span>
#include <string_view>

namespace game::artist_catalog::catalog {

struct Artist {
    std::string_view name;
    int price;
    std::string_view genre; // empty for the artists without one; they count as "Hip-Hop"
};
std::span<const Artist> roster(); // whom every installation knows from its first start
std::span<const Artist> base();   // reach a career only when the player picks them
std::span<const Artist> tagged(); // by genre; reach every career

// Names of the first roster that don't belong to "Hip-Hop".
struct Tag {
    std::string_view name, genre;
};
std::span<const Tag> rosterGenres();

std::span<const charts::genres::Act> extra();

// An act of the past with its active years.
struct PastAct {
    std::string_view name, genre;
    int power, debut, retire;
};
std::span<const PastAct> past();

struct Years {
    std::string_view name;
    int debut, retire;
};
std::span<const Years> debuts(); // of acts that are still around today

bool isGroup(std::string_view name, std::string_view genre); // several people

} // namespace game::artist_catalog::catalog
