// Money and shares as texts, wherever the whole figure is wanted; ui/numbers.h has short ones.
#pragma once

#include "core/functions.h"

#include <cmath>

namespace game::functions {

// "$1,234" or "-$1,234"
inline std::string dollars(double amount) {
    return (amount < 0 ? "-$" : "$") + comma(int64_t(std::floor(std::abs(amount))));
}

inline std::string percent(double part) { return std::to_string(int(std::floor(part * 100 + 0.5))) + "%"; } // "41%"

} // namespace game::functions
