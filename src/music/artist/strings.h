// The article on an artist in words.
#pragma once

#include "core/i18n/i18n.h"

namespace game::artist::strings {

using Text = i18n::TextOf<"artist_profile">;

inline constexpr Text PROFILE = "Background information";
inline constexpr Text ORIGIN = "Origin";
inline constexpr Text GENRES = "Genres";
inline constexpr Text OCCUPATION = "Occupations";
inline constexpr Text LABEL = "Labels";
inline constexpr Text DEBUT = "Years active";
inline constexpr Text TAG = "Known for";
inline constexpr Text ACTS = "Associated acts";
inline constexpr Text CAREER = "Career";
inline constexpr Text STATS = "Career statistics";
inline constexpr Text SONGS = "Songs released";
inline constexpr Text BEST = "Peak chart position";
inline constexpr Text WEEKS = "Weeks on chart";
inline constexpr Text SCORE = "Total score";
inline constexpr Text WITH_YOU = "Songs with you";
inline constexpr Text POWER = "Power";
inline constexpr Text CAREER_NOTE = "Career figures count from the weeks this save runs the charts.";
inline constexpr Text DISCOGRAPHY = "Discography";
inline constexpr Text TOP_SONGS = "Singles";
inline constexpr Text ALBUMS = "Albums";
inline constexpr Text NEWEST = "Latest release";
inline constexpr Text SEE_ALSO = "See also";
inline constexpr Text NO_CHARTS = "No chart entries yet.";
inline constexpr Text NOT_FOUND = "Article not found";
inline constexpr Text NO_PROFILE = "This artist has no profile in this save.";
inline constexpr Text PRESENT = "present";
inline constexpr Text NEWCOMER = "Newcomer";
inline constexpr Text NOT_ON_CHART = "-";
inline constexpr Text EDIT = "Edit this article";

} // namespace game::artist::strings
