// What a verse on another artist's song is like: the dearer the artist, the better the song.
#pragma once

#include <cstdint>

namespace game::requests::model {

struct Bases {
    double quality, production;
};
Bases bases(double tier); // of the price tier of the song

// The most that an artist's label pays, and a part of it to those whom fewer people know. `offer` is 8 to 12.
double canPay(double price, int64_t offer, int fameTier);

inline constexpr int ENERGY = 10;

} // namespace game::requests::model
