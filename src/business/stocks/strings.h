// The texts of the market: what it answers, what its papers write, and what its app says. Headlines, notices and
// posts are kept in English by the save.
#pragma once

#include "core/i18n/i18n.h"

#include <string_view>

namespace game::stocks::strings {

using Text = i18n::TextOf<"stocks">;

// ---- what a trade answers: amount and name
inline constexpr Text BOUGHT = "Bought # of #", SOLD = "Sold # of #";
inline constexpr Text TOO_LITTLE = "That's too little to trade.", NEED_CASH = "Not enough cash.",
                      NOTHING_TO_SELL = "You don't own any.", NOT_LISTED = "Not on the market.",
                      STAKE_FLOOR = "You must keep 51% of your label.",
                      LOCKED = "Your shares are locked until week #.";

// ---- headlines; most begin with the company's name
inline constexpr Text LISTED_TODAY = "# lists on the market today", DELISTED = "# is taken off the market",
                      SPLIT = "# splits its shares #-for-1",
                      MARKET_CRASH = "The market is crashing. Nobody can say where the floor is",
                      MARKET_RECOVERY = "The worst is over: the market climbs again";
inline constexpr Text SHOCK_BLACK_MONDAY = "Black Monday: the market loses a fifth of its worth in one day",
                      SHOCK_DOTCOM = "The dot-com bubble bursts: internet shares fall, and go on falling",
                      SHOCK_CRISIS = "The banks are in trouble, and the market is in free fall",
                      SHOCK_PANDEMIC = "The world stays at home: halls close, and the market drops like a stone";
struct Event {
    std::string_view key;
    Text text;
};
inline constexpr Event EVENTS[] = {{"launch", "# jumps on a product launch"},
                                   {"record", "# soars on a record quarter"},
                                   {"rumor", "# climbs on a takeover rumour"},
                                   {"breach", "# slides after a data breach"},
                                   {"ceo", "# falls as its CEO quits in a scandal"},
                                   {"lawsuit", "# dips on a lawsuit"},
                                   {"exit", "Venture Fund up: one of its startups is bought for a fortune"},
                                   {"collapse", "Venture Fund down: one of its startups goes under"},
                                   {"rally", "# rallies hard"},
                                   {"crash", "# crashes"},
                                   {"internet", "The internet changes everything: # moves"},
                                   {"awards", "# rises on its artists' awards"},
                                   {"superbowl", "# rises after the halftime show"},
                                   {"scandal", "# falls: its face is in a scandal"}};

// ---- notices
inline constexpr Text BIG_MOVE_UP = "Your # is up #% this week", BIG_MOVE_DOWN = "Your # is down #% this week",
                      BOND_MATURED = "Your # is due: # is back in your account",
                      OPTION_PAID = "Your # option paid #", OPTION_EXPIRED = "Your # option expired worthless",
                      OPTION_SOON = "Your # option expires next week";

// ---- what the market does to a star
inline constexpr Text A_FRIEND = "a friend in the business", TIP_NOTE = "# has a tip for you about #",
                      RUMOR_UP = "Hearing big things about #. You didn't get it from us",
                      RUMOR_DOWN = "Desks are being emptied at #. You didn't get it from us",
                      X_UP = "# is up #% this week", X_DOWN = "# is down #% this week";
inline constexpr Text PROBE_OPEN = "The Securities Watch Bureau looks into your trades in #",
                      PROBE_NEWS = "The Securities Watch Bureau asks who knew what about #",
                      PROBE_FINE = "Insider trading: the Securities Watch Bureau fines you #",
                      PROBE_CASE = "Insider trading: the Securities Watch Bureau takes you to court",
                      PROBE_CLEARED = "The Securities Watch Bureau closes your file. Nothing was found",
                      WRAPPED_READY = "Your year on the market is ready on Vevedizir";

} // namespace game::stocks::strings
