// The texts of the week's summary.
#pragma once

#include "core/i18n/i18n.h"

namespace game::info::strings {

inline const i18n::Table TEXTS("info", {{"SUMMARY", "SUMMARY"},
                                        {"REVENUE", "REVENUE"},
                                        {"SPENDING", "SPENDING"},
                                        {"VIEWS", "VIEWS"},
                                        {"JOB", "JOB"},
                                        {"VEHICLES", "VEHICLES"},
                                        {"REAL_ESTATE", "REAL ESTATE"},
                                        {"FIGHT_TRAINING_WEEKS", "Weeks to fight"},
                                        {"TOUR_WEEK_DONE", "You are on the tour"},
                                        {"TOUR_FINISHED", "The tour is finished"}});

} // namespace game::info::strings
