// The texts of the MUSIC tab and of the pages of a release.
#pragma once

#include "core/i18n/i18n.h"

namespace game::discography::strings {

namespace settings {
using Text = i18n::TextOf<"settings">;

inline constexpr Text POPULAR = "POPULAR";
inline constexpr Text LATEST_ALBUM = "LAST ALBUM";
inline constexpr Text ALL_ALBUMS = "ALBUMS";
inline constexpr Text LATEST_SINGLE = "LAST SINGLE";
inline constexpr Text ALL_SINGLES = "SINGLES";
inline constexpr Text ALL_SONGS = "ALL YOUR SONGS";
inline constexpr Text FEATURES = "YOUR FEATURES";
inline constexpr Text CERTIFICATIONS = "CERTIFICATIONS";
} // namespace settings

namespace single {
using Text = i18n::TextOf<"single">;

inline constexpr Text STREAMS = "STREAMS";
inline constexpr Text PLAYS = "PLAYS"; // before the internet
inline constexpr Text TURN_INTO_SINGLE = "TURN INTO SINGLE";
inline constexpr Text SURE = "ARE U SURE?";
} // namespace single

namespace album {
using Text = i18n::TextOf<"album">;

inline constexpr Text SALES = "Sales";
inline constexpr Text DEBUT = "Debut";
inline constexpr Text LAST_WEEK = "Last week";
inline constexpr Text TOTAL_VIEWS = "TOTAL VIEWS";
inline constexpr Text TOTAL_PLAYS = "TOTAL PLAYS"; // before the internet
inline constexpr Text MAKE_DELUXE = "MAKE DELUXE EDITION";
inline constexpr Text DELUXE_EXISTS = "DELUXE EDITION EXISTS";
inline constexpr Text CONTINUE_DELUXE = "CONTINUE DELUXE DRAFT";
} // namespace album

} // namespace game::discography::strings
