// The twelve countries in which music is sold, and the stars that each of them has at home.
#pragma once

#include "career/genres.h"
#include "core/i18n/i18n.h"

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

namespace game::world::catalog {

enum class Continent { AMERICAS, EUROPE, ASIA }; // Australia belongs to Asia

using genres::PerGenre;

struct Country {
    std::string_view code;
    double lat, lon;
    std::string_view flag; // a picture
    double market;         // the United States are 1
    Continent continent;
    PerGenre<double> taste;       // Hip-Hop, Pop, Rock, Country, Metal, Jazz
    i18n::TextOf<"country"> name; // sentences with a country in them find its translation there
};
inline constexpr size_t COUNT = 12;
extern const std::array<Country, COUNT> LIST; // in the order of every loop over the world
template <class T>
using PerCountry = std::array<T, COUNT>; // in the order of LIST
inline constexpr size_t US = 0;

int indexOf(std::string_view code); // or -1
const Country* get(std::string_view code);
std::string name(const std::string& code, int language = 0); // what isn't a country keeps its name
std::string within(const std::string& code);                 // in a sentence: "the United Kingdom"
std::string_view defaultHome(int language);

struct Star {
    std::string_view name;
    int genre; // place in the charts' list
    int power; // 0 to 1000
};
extern const PerCountry<std::array<Star, 8>> LOCAL_STARS; // none in the United States, whose artists are the scene

struct City {
    std::string_view name, country;
    double lat, lon, weight; // among the cities of its country
};
extern const std::array<City, 46> CITIES;

} // namespace game::world::catalog
