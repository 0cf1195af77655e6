// The texts of investments and brand deals.
#pragma once

#include "core/i18n/i18n.h"

namespace game::wealth::strings {

using Text = i18n::TextOf<"wealth">;

inline constexpr Text INVEST = "INVESTMENTS", DEALS = "BRAND DEALS", CASH = "CASH", PORTFOLIO = "PORTFOLIO",
                      BUY = "BUY", SELL_HALF = "SELL HALF", SELL_ALL = "SELL ALL", NOT_INVESTED = "NOT INVESTED",
                      YOU_HOLD = "YOU HOLD", RENT = "RENT", TOO_LITTLE = "TOO LITTLE CASH",
                      NOTHING_TO_SELL = "NOTHING TO SELL", BOUGHT = "BOUGHT", SOLD = "SOLD";
inline constexpr Text EXIT = "STARTUP EXIT: your stake is worth much more",
                      COLLAPSE = "STARTUP COLLAPSE: your stake lost almost everything",
                      RALLY = "COIN RALLY: the price jumps", CRASH = "COIN CRASH: the price halves";
inline constexpr Text OFFERS = "OFFERS", RUNNING = "RUNNING DEALS", NONE = "NOTHING HERE", ACCEPT = "SIGN",
                      DECLINE = "NO", TO_ANSWER = "# {week|weeks} left to answer", A_WEEK = "a week",
                      MORALS = "MORALITY CLAUSE: A SCANDAL ENDS IT", FULL = "TWO DEALS ARE RUNNING";
// by the brand's name
inline constexpr Text ENDED_NEWS = "# deal is over", DROPPED_NEWS = "# dropped you after the scandal",
                      DROPPED = "# dropped # after the scandal", // and the artist's
    OFFERED = "# wants # as the face of its brand", ENDED = "# and # part as friends";
inline constexpr Text EXPIRED = "A brand offer ran out";
// What the brand pays, and its name; HOME may have no room for the end.
inline constexpr Text WAITS = "# {week|weeks} to answer: $# a week from #";

// What NET WORTH is made of.
namespace networth {

using Text = i18n::TextOf<"networth">;

inline constexpr Text CASH = "CASH", INVESTMENTS = "INVESTMENTS", VEHICLES = "VEHICLES", HOUSES = "REAL ESTATE",
                      MERCH = "FACTORIES", CLOTHES = "CLOTHES", JEWELRY = "JEWELRY";

} // namespace networth
} // namespace game::wealth::strings
