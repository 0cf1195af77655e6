// The four sizes of tour: what each asks for, where it plays, and what it costs.
#pragma once

#include <array>
#include <optional>

namespace game::tours::catalog {

struct Variant {
    int shows;
    int price; // 30 sells the tickets at the area's usual price
    int bonus; // more from tickets, in percent
};

struct Area {
    const char* name;

    // asked for
    int tier; // of fame, or better
    int songs, albums;
    std::optional<int> rank; // best place in the Hot 100
    int fans, followers, manager, credit;

    // booking
    int deposit;
    int rest;             // weeks, afterwards
    double revx;          // known to players as the fee
    int costs;            // of a show
    int capacity, ticket; // of its venues; dollars
    std::array<Variant, 3> variants;
    Variant offered; // by promoters
};

enum { REGIONAL = 1, NATIONAL, CONTINENTAL, WORLD };

inline constexpr std::array<Area, 4> AREAS{{
    {"REGIONAL",
     8,
     3,
     0,
     {},
     1'000,
     2'000,
     0,
     0,
     1'000,
     12,
     1,
     5'000,
     1'500,
     30,
     {{{4, 25, 3}, {8, 30, 4}, {16, 35, 5}}},
     {8, 30, 4}},
    {"NATIONAL",
     6,
     8,
     1,
     80,
     15'000,
     30'000,
     0,
     30,
     8'000,
     24,
     1.25,
     14'000,
     8'000,
     55,
     {{{12, 28, 3}, {20, 33, 4}, {28, 38, 5}}},
     {20, 33, 4}},
    {"CONTINENTAL",
     4,
     16,
     2,
     30,
     80'000,
     150'000,
     1,
     40,
     40'000,
     36,
     1.7,
     35'000,
     25'000,
     85,
     {{{24, 32, 3}, {32, 37, 4}, {40, 42, 5}}},
     {32, 37, 4}},
    {"WORLD",
     2,
     28,
     3,
     10,
     300'000,
     600'000,
     2,
     50,
     200'000,
     48,
     2.9,
     160'000,
     70'000,
     120,
     {{{36, 35, 3}, {44, 40, 4}, {52, 46, 5}}},
     {44, 40, 4}},
}};
constexpr const Area& area(int number) { return AREAS[size_t(number - 1)]; } // 1 to 4

} // namespace game::tours::catalog
