// The texts of the week's summary.
#pragma once

#include "core/i18n/i18n.h"

namespace game::info::strings {

using Text = i18n::TextOf<"info">;

inline constexpr Text SUMMARY = "SUMMARY";
inline constexpr Text REVENUE = "REVENUE";
inline constexpr Text SPENDING = "SPENDING";
inline constexpr Text ALL_WEEKS = "ALL WEEKS TOGETHER"; // of a month that was played in one go
inline constexpr Text MONTH_OF_WORK = "A month counts as one week of your job or training";
inline constexpr Text INTEREST = "INTEREST ADDED TO YOUR LOAN";
inline constexpr Text JOB = "JOB";
inline constexpr Text FIGHT_TRAINING_WEEKS = "Weeks to fight: #";
inline constexpr Text JOB_FINISHED = "Your side job is over";
inline constexpr Text TOUR_WEEK_DONE = "You are on the tour";
inline constexpr Text TOUR_IN = "On tour in # - # {week|weeks} to go";
inline constexpr Text TOUR_FINISHED = "The tour is finished";

} // namespace game::info::strings
