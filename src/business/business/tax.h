// What the state takes of a year's profit, and how the bank lends.
#pragma once

#include <cstdint>
#include <optional>

namespace game::business::tax {

// Each part of the profit is taxed at the rate of its bracket. With a top rate, what lies above 25 million pays
// that.
int64_t tax(double profit, double factor = 1, std::optional<double> topRate = {});

int64_t loanLimit(int tierScore = 0, double pay = 1); // the most the bank lends
int64_t weeklyInterest(double balance, double upkeep = 1);

} // namespace game::business::tax
