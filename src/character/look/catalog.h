// What the look editors offer.
#pragma once

#include "engine/value.h"

#include <vector>

namespace game::look::catalog {

inline constexpr int EYES = 15, NOSES = 10, BROWS = 11, BEARDS = 15, CHESTS = 4;

// Red, green and blue from 0 to 1. The editor's swatches treat colours as equal when they differ
// by less than 0.005 in each part, so entries of one palette should lie further apart.
inline constexpr engine::Color EYE_COLOURS[] = {{0.18, 0.1, 0.05},  {0.24, 0.13, 0.06}, {0.28, 0.16, 0.07},
                                                {0.33, 0.19, 0.09}, {0.28, 0.38, 0.41}, {0.25, 0.38, 0.34},
                                                {0.26, 0.4, 0.5},   {0.17, 0.3, 0.39},  {0.43, 0.43, 0.5},
                                                {0.15, 0.55, 0.15}, {0.52, 0.12, 0.12}, {0.72, 0.1, 0.45}};

// From black to white, then what only a dye can do.
inline constexpr engine::Color HAIR_COLOURS[] = {
    {0.17, 0.15, 0.2},  {0.29, 0.19, 0.17}, {0.46, 0.28, 0.2}, {0.66, 0.29, 0.17}, {0.72, 0.59, 0.47},
    {0.91, 0.75, 0.48}, {0.62, 0.6, 0.62},  {0.92, 0.9, 0.9},  {0.78, 0.13, 0.18}, {0.9, 0.42, 0.14},
    {0.86, 0.34, 0.55}, {0.52, 0.3, 0.72},  {0.2, 0.4, 0.76},  {0.24, 0.6, 0.62}};

// Counts from 1 and includes `last`: 3 gives 1, 2, 3, and 0 gives an empty list.
inline std::vector<int> upTo(int last) {
    std::vector<int> numbers;
    for (int n = 1; n <= last; n++) numbers.push_back(n);
    return numbers;
}
// Leaves out 32, so there are 67 numbers, and from there on place and number part ways: index 30
// holds 31, index 31 holds 33.
inline std::vector<int> hairstyles() {
    constexpr int LAST = 68, NEVER = 32;
    std::vector<int> numbers = upTo(LAST);
    std::erase(numbers, NEVER);
    return numbers;
}
// The two lists share no number and together cover 1 to 20; any value other than 1 gets the
// second.
inline std::vector<int> mouths(int sex) {
    if (sex == 1) return {1, 2, 3, 4, 5, 6, 7, 8, 11, 16};
    return {9, 10, 12, 13, 14, 15, 17, 18, 19, 20};
}

} // namespace game::look::catalog
