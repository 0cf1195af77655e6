/*
 * Turns a crime into a length of time, and that into words. months and isLife weigh the case
 * before the trial, and afterTrial takes their results and bends them by a roll. Lengths are whole
 * months here; weeksText converts first.
 */
#include "justice/prison/sentence.h"

#include "justice/prison/strings.h"

#include <algorithm>
#include <cmath>

namespace game::prison::sentence {

constexpr int LEAST_MONTHS = 6;

int months(int crime, int risk, int priors) {
    bool grave = crime == ROBBERY || crime == ORGANIZED || crime == SECURITIES;
    // Robbery at risk 50 with 3 priors: 12 + 25 = 37, times 16 tenths, is 59 months. From 8 priors
    // on the factor stays at 2.6.
    int base = grave ? 12 + risk / 2 : 6 + risk / 4;
    int tenths = std::min(26, 10 + 2 * priors);
    return std::clamp(base * tenths / 10, LEAST_MONTHS, MOST_MONTHS);
}

bool isLife(int crime, int risk, int priors) {
    return (crime == MURDER && risk >= 98) || (priors >= 5 && risk >= 70);
}

Verdict afterTrial(int months, bool life, int roll) {
    // Comes before life, so even a life case goes free on 8 or less.
    if (roll <= 8) return {Verdict::FREE};
    if (life) return {Verdict::LIFE};
    if (roll <= 40) return {Verdict::TIME, std::max(LEAST_MONTHS, months / 2)};
    if (roll <= 75) return {Verdict::TIME, months};
    return {Verdict::TIME, std::min(MOST_MONTHS, months * 3 / 2)};
}

std::string text(int months) {
    if (months == 1) return strings::MONTH(1);
    if (months < 12) return strings::MONTHS(months);
    double years = std::nearbyint(months / 12.0 * 10) / 10; // halves to the even digit
    return months == 12 ? strings::YEAR(1) : strings::YEARS(years);
}

// Rounds to the nearest month, but at least one: 6 weeks are 2 months, 5 are 1.
std::string weeksText(int weeks) { return text(std::max(1, (weeks + 2) / 4)); }

} // namespace game::prison::sentence
