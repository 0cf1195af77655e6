// What the player reads about the streams of a week.
#pragma once

#include "core/i18n/i18n.h"

namespace game::streams::strings {

using Text = i18n::TextOf<"streams">;

inline constexpr i18n::TextOf<"the most streams in a week"> PEAK = "peak #"; // no place in a chart

inline constexpr Text PLAYLIST = "was added to a playlist";
inline constexpr Text VIRAL = "is going viral";
inline constexpr Text COMEBACK = "is back on the playlists";
inline constexpr Text ROTATION = "is in heavy rotation on the radio"; // before the internet
inline constexpr Text CRAZE = "is on everybody's lips";
inline constexpr Text AIRWAVES = "is back on the air";
// The same of several songs in one week.
inline constexpr Text PLAYLISTS = "# songs were added to playlists", VIRALS = "# songs are going viral",
                      COMEBACKS = "# songs are back on the playlists",
                      ROTATIONS = "# songs are in heavy rotation on the radio",
                      CRAZES = "# songs are on everybody's lips", MORE_AIRWAVES = "# songs are back on the air";
inline constexpr Text DRIFT = "Your fans are drifting away. Release something!";
// The first week of a single by somebody whom hardly anybody knows yet.
inline constexpr Text FIRST_WEEK = "# was heard # {time|times}";

} // namespace game::streams::strings
