// What the shops offer a new career. Each career takes the whole list into its own rows and keeps those prices. Ids
// count from 1 in the order of the lists; money in whole dollars, costs a week.
#pragma once

#include <cstdint>
#include <span>

namespace game::shop::economy {

struct Good {
    int64_t price, cost, prestige;
};
struct Merch {
    int64_t price, cost, gain;
    int since = 0; // the year in which people begin to buy such things
};

// What a factory of such a gain brings in a week. `fameTier`: 1 for the most famous.
int64_t merchIncome(double gain, double popularity, int fameTier, double level);

std::span<const Good> vehicles();
std::span<const Good> houses();
std::span<const Merch> merch();
std::span<const int64_t> clothes(); // prices
std::span<const int64_t> jewelry();

constexpr int64_t PRICE_OF_PRESTIGE = 10'000; // what a garment or a jewel costs for each point

// Each sex has clothes of its own.
struct Wardrobe {
    int first, last; // ids
    int outfit;      // worn at the start
    int base;        // always there, under everything else
};
constexpr Wardrobe wardrobe(int sex) { return sex == 2 ? Wardrobe{57, 109, 60, 110} : Wardrobe{1, 56, 54, 0}; }

} // namespace game::shop::economy
