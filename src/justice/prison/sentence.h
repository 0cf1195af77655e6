// How long somebody sits: by the crime, by how certain it was to go wrong, and by what was done before.
#pragma once

#include "career/offer.h"

#include <string>

namespace game::prison::sentence {

// Crimes. The first three are types of offers; any other number is a crime without a name.
inline constexpr int DRUGS = career::offer::DEALING, ROBBERY = career::offer::ROBBERY,
                     MURDER = career::offer::KILLING, ORGANIZED = 30, SECURITIES = 40;

inline constexpr int LIFE_WEEKS = 5200; // stands for ever: nobody counts them down
inline constexpr int MOST_MONTHS = 360;

int months(int crime, int risk, int priors); // that the prosecution asks for
bool isLife(int crime, int risk, int priors);

struct Verdict {
    enum Kind { FREE, TIME, LIFE };
    Kind kind = FREE;
    int months = 0; // of TIME
};
Verdict afterTrial(int months, bool life, int roll); // of the jury, 1 to 100

std::string text(int months); // "6 MONTHS", "1.5 YEARS"
std::string weeksText(int weeks);

} // namespace game::prison::sentence
