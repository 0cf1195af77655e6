// What a verse on another artist's song is like: the dearer the artist, the better the song.
#pragma once

#include <cstdint>

namespace game::requests::model {

struct Bases {
    double quality, production;
};
Bases bases(double tier); // of the price tier of the song

double canPay(double price, int64_t offer); // the most that an artist's label pays; `offer` is 8 to 12

inline constexpr int ENERGY = 10;

} // namespace game::requests::model
