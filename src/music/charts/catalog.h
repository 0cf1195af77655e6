// The life of a simulated release: how strong it is, how it fades, how often one comes out and what it is called.
#pragma once

#include "core/random.h"

#include <cstdint>
#include <string>

namespace game::charts::catalog {

inline constexpr int SONG_LIFE = 40;   // weeks in which a simulated song scores
inline constexpr int ALBUM_LIFE = 100; // the same for an album
inline constexpr double SONG_CHANCE = 0.07;
inline constexpr double ALBUM_CHANCE = 0.02;

// The part of its strength that a release still has at its age in weeks.
double songCurve(int age);
double albumCurve(int age);

// Weekly streams and album units of a release by an artist of this power (0 to 1000).
int64_t songStrength(double power);
int64_t albumStrength(double power);

// Now and then a big artist's album sells far above the rest; `r` is the draw that also sets its strength.
double albumBlockbuster(double power, double r);

std::string title(Random&);

} // namespace game::charts::catalog
