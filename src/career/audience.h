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

// Those who really come: from a hundred million fans on new ones are harder to find, and with twice as many
// everybody knows the artist.
double newFans(double fans, double gain);

} // namespace game::audience
