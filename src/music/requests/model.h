// What a verse on another artist's song is like: the dearer the artist, the better the song.
#pragma once

namespace game::requests::model {

struct Bases {
    double quality, production;
};
Bases bases(double tier); // of the price tier of the song

inline constexpr int ENERGY = 10;

} // namespace game::requests::model
