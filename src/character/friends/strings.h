// The texts of friendship that the languages keep apart from all others.
#pragma once

#include "core/i18n/i18n.h"

namespace game::friends::strings {

using Text = i18n::TextOf<"friend">;

inline constexpr Text MEET = "MEET";
inline constexpr Text GIFT = "GIFT";
inline constexpr Text COMPLIMENT = "COMPLIMENT";
inline constexpr Text FACETIME = "FACETIME";
inline constexpr Text MESSAGE = "MESSAGE";
inline constexpr Text BADMOUTH = "BADMOUTH";
inline constexpr Text INSULT = "INSULT";
inline constexpr Text PEACE = "PEACE";
inline constexpr Text DISSTRACK = "DISSTRACK";
inline constexpr Text ATTACK = "ATTACK";

// After the artist's name.
namespace event {
using Text = i18n::TextOf<"friend_action1">;

inline constexpr Text MEET = "wants to meet you";
inline constexpr Text CALL = "is calling you";
inline constexpr Text MESSAGE = "wants to send you a message";
inline constexpr Text HELP = "is asking you for help";
} // namespace event

} // namespace game::friends::strings
