// The texts of tours.
#pragma once

#include "core/i18n/i18n.h"

namespace game::tours::strings {

using Text = i18n::TextOf<"tours">;

inline constexpr Text LOCKED = "LOCKED";
inline constexpr Text DEPOSIT = "BOOKING DEPOSIT";
inline constexpr Text REST_AFTER = "REST AFTER THE TOUR";
inline constexpr Text WEEKS = "weeks";
inline constexpr Text OFFERS = "PROMOTER OFFERS";
inline constexpr Text ACCEPT = "ACCEPT";
inline constexpr Text GUARANTEED = "PAYS 15% MORE, NO DEPOSIT";
inline constexpr Text CREDIT = "TOUR CREDIBILITY";
inline constexpr Text NEED_CASH = "NOT ENOUGH CASH FOR THE DEPOSIT";
inline constexpr Text WITHDRAWN = "The promoter withdrew the offer";
inline constexpr Text REGIONAL = "REGIONAL";
inline constexpr Text NATIONAL = "NATIONAL";
inline constexpr Text CONTINENTAL = "CONTINENTAL";
inline constexpr Text WORLD = "WORLD";
inline constexpr Text AREAS[] = {REGIONAL, NATIONAL, CONTINENTAL, WORLD};
inline constexpr Text OFFER_NEWS = "A promoter wants you for a # tour";
inline constexpr Text EXPIRED = "A tour offer ran out";
inline constexpr Text ANNOUNCED = "# announced a tour: \"#\""; // the artist, its name
inline constexpr Text CALLED_OFF = "No more concerts by #: \"#\" was called off";
inline constexpr Text CAME_HOME = "# came home from \"#\": # people were there"; // and the tickets sold

// what an area asks for
inline constexpr Text TIER = "FAME";
inline constexpr Text SONGS = "RELEASED SONGS";
inline constexpr Text ALBUMS = "ALBUMS";
inline constexpr Text RANK = "BEST HOT 100 PLACE";
inline constexpr Text RANK_ABROAD = "BEST CHART PLACE"; // there or at home
inline constexpr Text FANS = "FANS";
inline constexpr Text FOLLOWERS = "X + INSTAGRAPH";
inline constexpr Text MANAGER = "MANAGER LEVEL";
inline constexpr Text BEEF = "NO BEEF ABOVE 60 HEAT";
inline constexpr Text SCANDAL = "NO OPEN SCANDAL";
inline constexpr Text STRESS = "STRESS BELOW 60";

// booking
inline constexpr Text TOUR_AREA = "TOUR AREA";
inline constexpr Text FEE = "FEE";
inline constexpr Text COSTS = "COSTS";
inline constexpr Text A_SHOW = "show";
inline constexpr Text REST_FIRST = "YOU NEED TO REST AFTER LAST TOUR";
inline constexpr Text AGAIN_IN = "YOU WILL BE ABLE TO GO ON TOUR AGAIN IN";
inline constexpr Text REST_WEEKS = "WEEKS";
inline constexpr Text SELECT_VARIANT = "SELECT A VARIANT";
inline constexpr Text CONCERTS = "CONCERTS";
inline constexpr Text FROM_TICKETS = "from tickets";
inline constexpr Text TOUR_COSTS = "TOUR COSTS";
inline constexpr Text UNPROFITABLE = "UNPROFITABLE";
inline constexpr Text FREQUENCY = "FREQUENCY OF CONCERTS";
inline constexpr Text PER_WEEK = "PER WEEK";
inline constexpr Text A_WEEK = "week";
inline constexpr Text DURATION = "DURATION";
inline constexpr Text SUMMARY = "SUMMARY";
inline constexpr Text TOUR_WEEKS = "TOUR DURATION (WEEKS)";
inline constexpr Text SHOWS_WEEKLY = "SHOWS WEEKLY";
inline constexpr Text ENERGY_WEEKLY = "ENERGY WEEKLY";
inline constexpr Text PROFIT = "PROFIT (FEE - COSTS)";
inline constexpr Text SHOW = "SHOW";
inline constexpr Text WEEK = "WEEK";
inline constexpr Text TOUR = "TOUR";
inline constexpr Text NAME_IT = "name the tour...";
inline constexpr Text VISAS_NEEDED = "VISAS: $# NEEDED";
inline constexpr Text VISAS = "VISAS AND WORK PERMITS: $#";
inline constexpr Text ON_TOUR = "ON TOUR";
inline constexpr Text TICKETS_SOLD = "TICKETS SOLD";
inline constexpr Text CANCELLED = "CANCELLED";
inline constexpr Text EARNED = "EARNED SO FAR";
inline constexpr Text FATIGUE = "FATIGUE";
inline constexpr Text RESTED = "Fresh enough for every show.";
inline constexpr Text TIRED = "Too tired to be sure of every show. Cancelled ones cost fans and credibility.";
inline constexpr Text TIRING = "You will be worn out from week # on: concerts may be cancelled.";
inline constexpr Text TOO_TIRED = "You were too tired for # {concert|concerts} this week";
inline constexpr Text BUSY = "You have other work at the moment";

} // namespace game::tours::strings
