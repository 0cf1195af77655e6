// Every artist of the game's starting world: whom a career can meet, who has gone before, and what each costs.
#pragma once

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

struct Act {
    std::string_view name, genre;
    int power; // 0 to 1000
};
std::span<const Act> extra(); // acts that every career's scene has beside its address book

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

std::string_view genreOf(std::string_view name);             // of the charts
bool isGroup(std::string_view name, std::string_view genre); // several people

} // namespace game::artist_catalog::catalog
