// The fourteen record labels that sign artists.
#pragma once

#include <array>
#include <cstddef>

namespace game::contracts::catalog {

struct Label {
    const char* name;
    int rank;      // the weakest fame tier that it signs
    double price;  // what an album is worth to it, before the artist's fame
    double studio; // level of its studio, free for its artists
    int promo;     // tier of the promotion that it pays
    int off;       // per cent off the artist's bills
};

inline constexpr std::array<Label, 14> LABELS{{{"Backyard Tapes", 13, 100, 1.9, 1, 3},
                                               {"Loose Brick Records", 12, 180, 2.7, 1, 5},
                                               {"Copper Kettle Music", 11, 290, 3.6, 2, 6},
                                               {"Ninth Stair Records", 10, 350, 4.1, 2, 8},
                                               {"Velvet Anchor", 9, 450, 4.9, 2, 9},
                                               {"Tin Lantern Records", 8, 620, 5.9, 3, 11},
                                               {"Low Comet Music", 7, 710, 7.3, 3, 14},
                                               {"Marble Fox Records", 6, 850, 8, 3, 17},
                                               {"Amber Parade", 5, 980, 9.6, 4, 20},
                                               {"Guap Music", 4, 1020, 10, 4, 25},
                                               {"Tour Music", 3, 1150, 10, 5, 35},
                                               {"XXX Music", 1, 2280, 14, 5, 50},
                                               {"Rock House", 2, 1500, 11, 5, 30},
                                               {"Pop Label", 3, 1100, 15, 3, 18}}};

// Labels count from 1.
constexpr const Label& label(int id) { return LABELS.at(size_t(id - 1)); }

inline constexpr std::array PROMOTIONS{"BRONZE", "SILVER", "GOLD", "DIAMOND", "DOUBLE DIAMOND"};

// By fame tier, from 1, the most famous.
inline constexpr std::array<double, 13> FAME{75000, 30000, 15000, 9000, 5000, 3200, 2500,
                                             1900,  1500,  1100,  650,  400,  100};

} // namespace game::contracts::catalog
