/*
 * Works out the numbers of a tour from plain arguments: demand feeds tickets, tickets feed
 * showRevenue and fillWord, and week rolls cancellations and takings. Fatigue links the weeks:
 * week returns the value to pass in for the following one.
 */
#include "world/tours/model.h"

#include "world/tours/catalog.h"

#include <algorithm>
#include <cmath>

namespace game::tours::model {

double demand(double fans, double casual, double loyalty, double reach) {
    return (fans * (0.012 + 0.03 * loyalty) + casual * 0.0008) * reach;
}

int64_t tickets(int area, double demand) {
    return std::clamp(int64_t(std::floor(demand)), int64_t(0), int64_t(catalog::area(area).capacity));
}

int64_t showRevenue(int area, int price, int64_t tickets) {
    auto revenue = int64_t(std::floor(double(tickets) * catalog::area(area).ticket * price / 30));
    int64_t unit = 1;
    while (revenue / unit >= 100) unit *= 10;
    // Integer division drops all but the two leading digits: 1,234 tickets at price 30 in area 1
    // make 37,020, and with unit 1,000 that becomes 37,000.
    return revenue / unit * unit;
}

std::string fillWord(int area, int64_t tickets) {
    double filled = double(tickets) / catalog::area(area).capacity;
    return filled >= 0.98 ? "SOLD OUT" : std::to_string(int(std::floor(filled * 100))) + "% FULL";
}

double fatigueAfter(double fatigue, int showsAWeek) {
    return std::clamp(fatigue + 7 * showsAWeek - 12, 0.0, 100.0);
}

double cancelChance(double fatigue, double risk) { return std::clamp((fatigue - 70) / 60 * risk, 0.0, 0.5); }

int firstTiredWeek(int showsAWeek, int weeks) {
    double fatigue = 0;
    for (int week = 1; week <= weeks; week++) {
        // Tested before the week's shows are added: four a week go 0, 16, 32, 48, 64, 80, so week
        // 6 is the answer.
        if (cancelChance(fatigue, 1) > 0) return week;
        fatigue = fatigueAfter(fatigue, showsAWeek);
    }
    return 0;
}

TourWeekResult week(Random& random, int showsAWeek, int64_t planned, int64_t tickets, double fatigue, double risk) {
    TourWeekResult result;
    for (int show = 0; show < showsAWeek; show++)
        result.cancelled += random.fraction() < cancelChance(fatigue, risk);
    int played = showsAWeek - result.cancelled;
    double ratio = planned > 0 ? std::clamp(double(tickets) / double(planned), 0.5, 1.5) : 1;
    result.multiplier = ratio * (0.92 + 0.16 * random.fraction()) * played / showsAWeek;
    result.sold = tickets * played;
    // Counts the planned shows, cancelled ones too.
    result.fatigue = fatigueAfter(fatigue, showsAWeek);
    return result;
}

} // namespace game::tours::model
