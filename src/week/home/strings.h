// The texts of HOME and of the notices that a week leaves there.
#pragma once

#include "core/i18n/i18n.h"
#include "week/frame/strings.h"

namespace game::home::strings {

using Text = i18n::TextOf<"home">;
using namespace frame::strings;

inline constexpr Text LOADING = "LOADING";
inline constexpr Text CALCULATING = "Playing the week";
inline constexpr Text DONT_TURN_OFF = "Please don't switch your phone off";
inline constexpr Text CONTRACT_ENDED = "Your label contract is terminated";
inline constexpr Text CONTRACT_FINE = "*unfulfilled contract* Fine of $#";
inline constexpr Text CONTRACT_WEEKS_LEFT = "Weeks left on your label contract: #";
inline constexpr Text FEAT_REQUEST_FROM = "New feature request from #";
inline constexpr Text FEAT_REQUESTS_FROM = "2 new feature requests: from # and #";
inline constexpr Text PREMIERE = "Out now, with a verse of yours: \"#\"";
inline constexpr Text PREMIERES = "Weeks until your verses come out: #"; // Night Bus (5), Rain (1)
inline constexpr Text FREE_AGAIN = "You are free again";

} // namespace game::home::strings
