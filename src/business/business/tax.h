// What the state takes of a year's profit.
#pragma once

#include <cstdint>
#include <optional>

namespace game::business::tax {

// Each part of the profit is taxed at the rate of its bracket. With a top rate, what lies above 25 million pays
// that.
int64_t tax(double profit, double factor = 1, std::optional<double> topRate = {});

} // namespace game::business::tax
