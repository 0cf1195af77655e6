// How many people come to a show, what they pay, and how a week on the road goes.
#pragma once

#include "core/random.h"

#include <cstdint>
#include <string>

namespace game::tours::model {

double demand(double fans, double casual, double loyalty, double reach); // tickets for a show
int64_t tickets(int area, double demand);                                // as many as the venue holds
int64_t showRevenue(int area, int price, int64_t tickets);               // in its two leading digits
std::string fillWord(int area, int64_t tickets);                         // "SOLD OUT" or "87% FULL"

inline constexpr int ENERGY = 25; // for each show of a week
double fatigueAfter(double fatigue, int showsAWeek);
double cancelChance(double fatigue, double risk); // of each show
// The first week of a tour in which shows may be cancelled, or 0.
int firstTiredWeek(int showsAWeek, int weeks);

struct TourWeekResult {
    double multiplier = 1; // of the planned revenue
    int cancelled = 0;
    int64_t sold = 0;
    double fatigue = 0; // after the week
};
// `planned` is what was expected of a show at booking.
TourWeekResult week(Random&, int showsAWeek, int64_t planned, int64_t tickets, double fatigue, double risk);

} // namespace game::tours::model
