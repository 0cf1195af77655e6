// The encyclopedia's article on a star of another country, the same for the same star every time.
#pragma once

#include "music/artist/profile_data.h"

namespace game::artist::abroad {

struct Star {
    int64_t id = 0;
    int who = 0;
    std::string_view name, genre;
    size_t country = 0;
    int power = 500, year = 2024; // the year now
};
profile_data::ArtistProfile generate(const Star&);

} // namespace game::artist::abroad
