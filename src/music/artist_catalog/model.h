// What an artist's price says about whom they work with.
#pragma once

#include <cstdint>

namespace game::artist_catalog::model {

// The fame tier that an artist of this price asks for: 2 for the dearest, 13 for everybody.
int priceBracket(int64_t price);

} // namespace game::artist_catalog::model
