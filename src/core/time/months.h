// The months of a career's year, in the player's language.
#pragma once

#include "core/i18n/i18n.h"
#include "core/time/calendar.h"

namespace game::time {

inline constexpr std::array<i18n::TextOf<"home">, 12> MONTHS = {"January",   "February", "March",    "April",
                                                                "May",       "June",     "July",     "August",
                                                                "September", "October",  "November", "December"};

inline std::string month(int week, int language = 0) {
    return MONTHS[size_t(calendar::monthOf(week) - 1)].in(language);
}

} // namespace game::time
