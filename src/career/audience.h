// The people who hear the player: fans, casual listeners, and how loyal the fans are. Whoever wins or loses some
// says it here.
//
//     double fans = audience::now(db, who).fans;
//     audience::change(db, who, {.fans = 0.05 * tickets, .casual = 0.1 * audience::now(db, who).casual});
#pragma once

#include <cstdint>

namespace game::db {
class Connection;
}

namespace game::audience {

inline constexpr double LEAST_LOYALTY = 0.05, MOST_LOYALTY = 0.95;

struct Listeners {
    double fans = 0, casual = 0, loyalty = 0;
};
Listeners now(db::Connection&, int who); // nobody where the save doesn't count them

// Answers how many fans came or went.
double change(db::Connection&, int who, const Listeners& by);

// What a week of streams leaves of them. `streams`: how many there were.
void keep(db::Connection&, int who, const Listeners&, int64_t streams);

// Those who really come: the last hundred million are harder to find, and with `most` of them everybody is a fan who
// might be one.
inline constexpr double MOST_FANS = 200'000'000;
double newFans(double fans, double gain, double most = MOST_FANS);

} // namespace game::audience
