// The texts of the offers board, of the contract page and of the running contract.
#pragma once

#include "core/i18n/i18n.h"

namespace game::labels::strings {

namespace labels {
using Text = i18n::TextOf<"labels">;

inline constexpr Text WEEKS = "weeks";
inline constexpr Text NO_OFFERS = "NO OFFERS";
inline constexpr Text WANTED = "# record {label wants|labels want} to sign you";
inline constexpr Text OWED = "You owe your label # {record|records} in # {week|weeks}, or $#";
inline constexpr Text DELIVERED = "You owe your label nothing more and can leave it";
inline constexpr Text UNHEARD = "Labels sign artists whose songs are out";
inline constexpr Text HEARD = "The more people know you, the more labels write";
inline constexpr Text SOON = "Labels pay less soon after your last contract, and more with every week.";
} // namespace labels

namespace labelsign {
using Text = i18n::TextOf<"labelsign">;

inline constexpr Text FEE = "Contract fee";
inline constexpr Text ABOUT = "What is the contract about?";
inline constexpr Text HOW_LONG = "How much time do you have?";
inline constexpr Text OR_ELSE = "After that you pay a fine of #.";
inline constexpr Text SHARE = "Labels take % from your revenue";
inline constexpr Text OF_VIEWS = "from views (label songs)";
inline constexpr Text OF_RECORDS = "from records (label songs)"; // before the internet
inline constexpr Text OF_CONCERTS = "from concerts & shows";
inline constexpr Text MORE_CONCERTS = "more concerts & shows";
inline constexpr Text MEANWHILE = "During the contract:";
inline constexpr Text FREE_STUDIO = "our studio for free";
inline constexpr Text FREE_PROMOTION = "# promotion for free";
inline constexpr Text DISCOUNT = "off on features, video directors,";
inline constexpr Text DISCOUNT_TOO = "producers, ghostwriters and studio";
} // namespace labelsign

namespace labelcontract {
using Text = i18n::TextOf<"labelcontract">;

inline constexpr Text CONTRACT = "CONTRACT";
inline constexpr Text WEEKS = "weeks";
inline constexpr Text MUST_FULFILL = "You have to fulfill your contract";
inline constexpr Text BEFORE = "before";
inline constexpr Text WEEK = "week";
inline constexpr Text FINE = "You will pay a fine of";
inline constexpr Text FINE_IF_LATE = "if you don't do it on time";
inline constexpr Text FULFILLED = "You've fulfilled your contract";
inline constexpr Text CAN_TERMINATE = "You can terminate it now";
inline constexpr Text TRACKS = "tracks";
inline constexpr Text BREAK = "BREAK THE DEAL";
inline constexpr Text CANT_AFFORD = "YOU CAN'T AFFORD THIS";
inline constexpr Text SURE = "ARE YOU SURE?";
} // namespace labelcontract

} // namespace game::labels::strings
