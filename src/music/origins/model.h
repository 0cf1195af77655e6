// What a cover or a remix gains and owes by the song it is made from.
#pragma once

#include "core/random.h"

#include <string_view>

namespace game::origins::model {

// What is made, as the tables and scenes hold it ...
inline constexpr std::string_view COVER = "cover", REMIX = "remix", OFFICIAL = "official";
// ... and what from: a song of the player, of the charts, or a classic.
inline constexpr std::string_view OWN = "own", NPC = "npc", CLASSIC = "classic";

inline constexpr double ROYALTY = 0.09;          // of a cover's pay
inline constexpr int OFFICIAL_RELATIONSHIP = 70; // with the artist who joins in
inline constexpr double REVIVE_HEAT = 1.8;       // for the song of a released remix

double nostalgia(int age);                                   // of a song in years: most at 25
double factor(std::string_view kind, int age, double power); // of its streams; `power` is the first artist's
double royalty(std::string_view kind);
double lyrics(double power);                   // of another artist's song, 5 to 10
double remixLuck(double luck, Random& random); // of a remix
bool canOfficial(int relationship);

} // namespace game::origins::model
