// The names of the first world records, and what is told of them.
#pragma once

#include "core/i18n/i18n.h"

namespace game::achievments::strings {

using Text = i18n::TextOf<"achievments">;

inline constexpr Text VIDEO_VIEWS = "VIEWS (MUSIC VIDEO)";
inline constexpr Text SONG_STREAMS = "VIEWS/STREAMS (AUDIO)";
inline constexpr Text VIDEO_VIEWERS = "VIEWERS (MUSIC VIDEO)"; // before the internet
inline constexpr Text SONG_PLAYS = "PLAYS (AUDIO)";
inline constexpr Text ALBUM_SALES = "ALBUM SALES (OF ALL TIME)";
inline constexpr Text FIRST_WEEK = "ALBUM SALES (FIRST WEEK)";
inline constexpr Text HITS_AT_ONCE = "HOT 100: HITS AT ONCE";

inline constexpr Text BROKEN = "You broke a world record: #";

} // namespace game::achievments::strings
