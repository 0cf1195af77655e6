// What a verse on another artist's song is like: the dearer the artist, the better the song.
#pragma once

#include <cstdint>

namespace game::requests::model {

struct Bases {
    double quality, production;
};
Bases bases(double tier); // of the price tier of the song

inline constexpr int64_t LEAST_OFFER = 8, BEST_OFFER = 12;
double canPay(double price, int64_t offer); // the most that an artist's label pays, by what it is ready to offer

inline constexpr int ENERGY = 10;

} // namespace game::requests::model
