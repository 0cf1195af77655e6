// How far music travels: what each country takes of a week's streams, and how well an artist is known there.
#pragma once

#include "world/world/catalog.h"

#include <optional>
#include <set>
#include <vector>

namespace game::world::model {

using catalog::PerCountry;
using Reach = PerCountry<double>; // 0 to 1: the part of a country that knows the artist

inline constexpr double LOCAL_BOOST = 1.4; // of a release on its own country's chart

double floor(size_t home, size_t country); // below which reach never falls
PerCountry<double> weights(const Reach&, int genre, std::optional<size_t> home);
PerCountry<int64_t> split(int64_t amount, const PerCountry<double>& weights); // sums up to the amount
double exportAppeal(double power);                                            // of an artist abroad
Reach seedReach(size_t home, double popularity);

struct ReachContext {            // the week's events
    PerCountry<int> positions{}; // best places of the player's songs, 0 for none
    bool number1 = false;
    int tourArea = 0; // 3 continental, 4 world
    std::optional<std::set<size_t>> tourCountries;
    std::set<size_t> collabs; // homes of the artists who sing along
    double popularity = 0;
};
Reach stepReach(const Reach&, size_t home, const ReachContext&);

struct CityShare {
    const catalog::City* city = nullptr;
    int64_t listeners = 0;
};
std::vector<CityShare> cities(const Reach&, size_t home, int64_t total); // most listeners first

struct PlaceHit {
    const catalog::Country* country = nullptr;
    const catalog::City* city = nullptr; // or nothing for the country itself
};
std::vector<PlaceHit> search(std::string_view query, int language);

} // namespace game::world::model
