// The texts of HOME and of the notices that a week leaves there.
#pragma once

#include "core/i18n/i18n.h"
#include "core/time/calendar.h"

namespace game::home::strings {

using Text = i18n::TextOf<"home">;

inline constexpr Text FEAT_REQUESTS = "FEAT REQUESTS";
inline constexpr Text ACTIONS = "ACTIONS";
inline constexpr Text ARTISTS = "ARTISTS";
inline constexpr Text STATS = "STATS";
inline constexpr Text LOADING = "LOADING";
inline constexpr Text CALCULATING = "Playing the week";
inline constexpr Text DONT_TURN_OFF = "Please don't switch your phone off";
inline constexpr Text CONTRACT_ENDED = "Your label contract is terminated";
inline constexpr Text CONTRACT_FINE = "*unfulfilled contract* Fine of $#";
inline constexpr Text CONTRACT_WEEKS_LEFT = "Weeks left on your label contract: #";
inline constexpr Text FEAT_REQUEST_FROM = "New feature request from #";
inline constexpr Text PREMIERE = "# premiere!";
inline constexpr Text PREMIERE_IN = "# premiere (#)"; // weeks
inline constexpr Text JAIL_WEEKS_LEFT = "You are in prison (weeks left: #)";
inline constexpr Text FREE_AGAIN = "You are free again";
inline constexpr std::array<Text, 12> MONTHS = {"January",   "February", "March",    "April",
                                                "May",       "June",     "July",     "August",
                                                "September", "October",  "November", "December"};

inline std::string month(int week, int language = 0) {
    return MONTHS[size_t(time::calendar::monthOf(week) - 1)].in(language);
}

} // namespace game::home::strings
