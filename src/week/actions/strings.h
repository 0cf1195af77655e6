// What the classic offers say. Their titles stand beside them, and the catalogue's offers bring their own texts.
#pragma once

#include "core/i18n/i18n.h"

namespace game::actions::strings {

using Name = i18n::TextOf<"ava_actions">; // in the list of offers
using Text = i18n::TextOf<"action">;      // on the offer's page

inline constexpr Text PAID_AT_ONCE = "Paid at once, in cash";
inline constexpr Text MORE_FAME = "More people will know your name";
inline constexpr Text TRAINING = "Training takes 12 weeks";
inline constexpr Text WEEK = "week";
inline constexpr Text BAIL_PAID = "Bail is paid. You are free next week";
inline constexpr Text BAIL_REFUSED = "The judge has refused your bail";

} // namespace game::actions::strings
