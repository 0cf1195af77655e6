// What the bank and the press say about debts.
#pragma once

#include "core/i18n/i18n.h"

namespace game::solvency::strings {

using Text = i18n::TextOf<"solvency">;

// amount, weeks left
inline constexpr Text WARN =
                          "IN THE RED: $# OF DEBT. PAY IT BACK WITHIN # {WEEK|WEEKS} OR THE BANK SELLS YOUR THINGS",
                      WARN_LAST = "LAST WARNING: $# OF DEBT. NEXT WEEK THE BANK SELLS YOUR THINGS",
                      RECOVERED = "BACK IN THE BLACK: THE BANK IS SATISFIED", SOLD = "THE BANK SOLD: ",
                      BANKRUPT = "BANKRUPT: YOUR DEBTS ARE GONE, AND THE BANK LENDS YOU NOTHING FOR THREE YEARS";
inline constexpr Text LABEL_AT_RISK = "Your label costs what you don't have: if you go bankrupt, it closes",
                      LABEL_CLOSED = "The bank has closed #"; // the label's name
// the artist's name
inline constexpr Text SOLD_HEADLINE = "Bank seizes the belongings of #",
                      BANKRUPT_HEADLINE = "# filed for bankruptcy";

inline constexpr Text INVESTMENT = "#", FACTORY = "A FACTORY", VEHICLE = "A VEHICLE", HOUSE = "A HOUSE",
                      WEARABLE = "CLOTHES AND JEWELRY", HOME = "YOUR HOME";

inline constexpr Text BANK_RED = "In debt: your things are sold in # {week|weeks}",
                      BANK_SELLING = "In debt: your things are sold next week",
                      BANK_END = "In debt: you are bankrupt in # weeks",
                      BANK_LAST = "In debt: you are bankrupt next week",
                      BANK_LIMIT = "# of debt: beyond # you are bankrupt",
                      BANK_BANNED = "After your bankruptcy no bank lends to you until #.";

} // namespace game::solvency::strings
