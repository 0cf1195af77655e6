// The texts of HOME and of the notices that a week leaves there.
#pragma once

#include "core/i18n/i18n.h"
#include "core/time/calendar.h"

namespace game::home::strings {

// What follows a notice is written behind it: a name, or the weeks that are left.
inline const i18n::Table TEXTS("home", {{"FEAT_REQUESTS", "FEAT REQUESTS"},
                                        {"ACTIONS", "ACTIONS"},
                                        {"ARTISTS", "ARTISTS"},
                                        {"STATS", "STATS"},
                                        {"LOADING", "LOADING"},
                                        {"CALCULATING", "Playing the week"},
                                        {"DONT_TURN_OFF", "Please don't switch your phone off"},
                                        {"CONTRACT_ENDED", "Your label contract is terminated"},
                                        {"CONTRACT_FINE", "*unfulfilled contract* Fine of"},
                                        {"CONTRACT_WEEKS_LEFT", "Weeks left on your label contract:"},
                                        {"FEAT_REQUEST_FROM", "New feature request from"},
                                        {"PREMIERE", "premiere"},
                                        {"JAIL_WEEKS_LEFT", "You are in prison (weeks left:"},
                                        {"FREE_AGAIN", "You are free again"},
                                        {"MONTH_1", "January"},
                                        {"MONTH_2", "February"},
                                        {"MONTH_3", "March"},
                                        {"MONTH_4", "April"},
                                        {"MONTH_5", "May"},
                                        {"MONTH_6", "June"},
                                        {"MONTH_7", "July"},
                                        {"MONTH_8", "August"},
                                        {"MONTH_9", "September"},
                                        {"MONTH_10", "October"},
                                        {"MONTH_11", "November"},
                                        {"MONTH_12", "December"}});

inline std::string month(int week, int language = 0) {
    return TEXTS("MONTH_" + std::to_string(time::calendar::monthOf(week)), language);
}

} // namespace game::home::strings
