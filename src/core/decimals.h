// Numbers are stored with the decimals that mean something, so that the same week leaves the same save.
#pragma once

#include <cmath>

namespace game {

inline double decimals(double value, int places) {
    double unit = 1;
    while (places-- > 0) unit *= 10;
    return std::nearbyint(value * unit) / unit;
}

} // namespace game
