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
    int songs, albums = 0;
    std::optional<int> rank = {}; // best place in the Hot 100
    int fans, followers, manager = 0, credit = 0;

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
    {.name = "REGIONAL",
     .tier = 8,
     .songs = 3,
     .fans = 1'000,
     .followers = 2'000,
     .deposit = 1'000,
     .rest = 12,
     .revx = 1,
     .costs = 5'000,
     .capacity = 1'500,
     .ticket = 30,
     .variants = {{{4, 25, 3}, {8, 30, 4}, {16, 35, 5}}},
     .offered = {8, 30, 4}},
    {.name = "NATIONAL",
     .tier = 6,
     .songs = 8,
     .albums = 1,
     .rank = 80,
     .fans = 15'000,
     .followers = 30'000,
     .credit = 30,
     .deposit = 8'000,
     .rest = 24,
     .revx = 1.25,
     .costs = 14'000,
     .capacity = 8'000,
     .ticket = 55,
     .variants = {{{12, 28, 3}, {20, 33, 4}, {28, 38, 5}}},
     .offered = {20, 33, 4}},
    {.name = "CONTINENTAL",
     .tier = 4,
     .songs = 16,
     .albums = 2,
     .rank = 30,
     .fans = 80'000,
     .followers = 150'000,
     .manager = 1,
     .credit = 40,
     .deposit = 40'000,
     .rest = 36,
     .revx = 1.7,
     .costs = 35'000,
     .capacity = 25'000,
     .ticket = 85,
     .variants = {{{24, 32, 3}, {32, 37, 4}, {40, 42, 5}}},
     .offered = {32, 37, 4}},
    {.name = "WORLD",
     .tier = 2,
     .songs = 28,
     .albums = 3,
     .rank = 10,
     .fans = 300'000,
     .followers = 600'000,
     .manager = 2,
     .credit = 50,
     .deposit = 200'000,
     .rest = 48,
     .revx = 2.9,
     .costs = 160'000,
     .capacity = 70'000,
     .ticket = 120,
     .variants = {{{36, 35, 3}, {44, 40, 4}, {52, 46, 5}}},
     .offered = {44, 40, 4}},
}};
constexpr const Area& area(int number) { return AREAS[size_t(number - 1)]; } // 1 to 4

} // namespace game::tours::catalog
