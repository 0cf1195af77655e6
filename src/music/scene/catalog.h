// The two charts, and the life of a simulated release on them: how strong it is, how it fades, how often one comes
// out and what it is called.
#pragma once

#include "core/random.h"

#include <cstdint>
#include <set>
#include <string>

namespace game::scene::catalog {

// The part of its strength that a release still has at its age in weeks.
double songCurve(int age);
double albumCurve(int age);

// Weekly streams and album units of a release by an artist of this power (0 to 1000).
int64_t songStrength(double power);
int64_t albumStrength(double power);

// Now and then a big artist's album sells far above the rest; `r` is the draw that also sets its strength.
double albumBlockbuster(double power, double r);

std::string title(Random&);
std::string title(Random&, std::set<std::string>& taken); // a new one, which is taken from now on

enum class Kind { SONGS, ALBUMS };

// All that differs between the two charts.
struct Chart {
    Kind kind;
    std::string name;                     // "songs" or "albums", as tables and scene parameters hold it
    std::string table, history, releases; // its places, the player's best ones, what the scene has out
    std::string heard;                    // the few of those that score, with their scores
    int places;
    int life;      // weeks in which a simulated release scores
    double chance; // of a release by an artist in a week
    double (*curve)(int age);
    int64_t (*strength)(double power);
    double (*blockbuster)(double power, double r);

    int within() const { return 3 * places; } // what is as near may be on the chart next week
};
const Chart& chart(Kind);

} // namespace game::scene::catalog
