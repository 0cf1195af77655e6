// The texts of the MONEY tab. Side jobs bring their own titles.
#pragma once

#include "core/i18n/i18n.h"

namespace game::studio::strings {

using Text = i18n::TextOf<"studio">;

inline constexpr Text VEHICLES = "VEHICLES";
inline constexpr Text REAL_ESTATE = "REAL ESTATE";
inline constexpr Text CLOTHES = "CLOTHES";
inline constexpr Text JEWELRY = "JEWELRY";
inline constexpr Text FACTORIES = "FACTORIES";
inline constexpr Text SPENDING = "Spending";
inline constexpr Text WEEK = "week";
inline constexpr Text RECORD_LABEL = "RECORD LABEL";
inline constexpr Text INDEPENDENT = "INDEPENDENT";
inline constexpr Text SEE_CONTRACTS = "Click here to see all contracts!";
inline constexpr Text SEE_OTHERS = "See what other labels offer";
inline constexpr Text WEEKS = "weeks";
inline constexpr Text JOB = "JOB";
inline constexpr Text WEEKS_TO_FIGHT = "Weeks to fight: #";
inline constexpr Text TOURS = "TOURS";
inline constexpr Text TOUR = "TOUR";

} // namespace game::studio::strings
