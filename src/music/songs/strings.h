// The texts of PROJECTS, of writing a song and of its page.
#pragma once

#include "core/i18n/i18n.h"

namespace game::songs::strings {

inline constexpr const char* NOT_FROM_PRISON = "You're in prison now. You can't create new songs.";

namespace third {
using Text = i18n::TextOf<"third">;

inline constexpr Text UNRELEASED = "UNRELEASED";
inline constexpr Text SONGS = "SONGS";
inline constexpr Text ALBUMS = "ALBUMS";
inline constexpr Text VIDEOS = "VIDEOS";
inline constexpr Text COLLAB_ALBUMS = "COLLAB ALBUMS";
inline constexpr Text MY_STUDIO = "MY STUDIO";
inline constexpr Text SKILLS = "SKILLS";
inline constexpr Text LYRICS = "LYRICS";
inline constexpr Text VOICE = "VOICE";
inline constexpr Text FLOW = "FLOW";
inline constexpr Text PROD = "PROD.";
inline constexpr Text PRE_PROMOTION = "PRE-PROMOTION";
inline constexpr Text SINGLES = "SINGLES";
} // namespace third

namespace newsong {
using Text = i18n::TextOf<"newsong">;

inline constexpr Text TITLE = "TITLE";
inline constexpr Text LYRICS = "LYRICS";
inline constexpr Text PRODUCER = "PRODUCER";
inline constexpr Text FEATS = "FEATS";
inline constexpr Text ADD_FEATS = "ADD FEATS";
inline constexpr Text NEXT = "NEXT";
inline constexpr Text ME = "ME";
inline constexpr Text MY_STUDIO = "MY STUDIO";
inline constexpr Text LEGENDS_STUDIO = "LEGENDS STUDIO";
inline constexpr Text TITLE_PLACEHOLDER = "enter a title...";
inline constexpr Text SUMMARY = "SUMMARY";
inline constexpr Text TOTAL = "TOTAL";
} // namespace newsong

namespace song {
using Text = i18n::TextOf<"song">;

inline constexpr Text LYRICS = "LYRICS";
inline constexpr Text VOICE = "VOICE";
inline constexpr Text RELEASE = "RELEASE";
inline constexpr Text RELEASE_SINGLES = "RELEASE (SINGLES ONLY)";
inline constexpr Text ADD_FEATURES = "ADD FEATURES";
inline constexpr Text CHANGE_ALBUM = "CHANGE ALBUM";
inline constexpr Text CHANGE_TITLE = "CHANGE TITLE";
inline constexpr Text DELETE = "DELETE THIS SONG";
} // namespace song

} // namespace game::songs::strings
