#include "music/artist_catalog/model.h"

namespace game::artist_catalog::model {

int priceBracket(int64_t price) {
    static constexpr int64_t FROM[] = {500'000, 300'000, 200'000, 120'000, 90'000, 60'000,
                                       35'000,  25'000,  16'000,  9'000,   5'000};
    int tier = 2;
    for (int64_t from : FROM) {
        if (price >= from) return tier;
        tier++;
    }
    return tier;
}

} // namespace game::artist_catalog::model
