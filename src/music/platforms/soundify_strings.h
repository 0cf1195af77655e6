// What the Soundify app says to its listeners.
#pragma once

#include "core/i18n/i18n.h"

namespace game::platforms::soundify_strings {

using Text = i18n::TextOf<"soundify">;

inline constexpr Text HOME = "Home", SEARCH = "Search", LIBRARY = "Your Library", SHOW_ALL = "Show all",
                      SOUNDIFY = "Soundify", MORNING = "Good morning", AFTERNOON = "Good afternoon",
                      EVENING = "Good evening";

// ---- shelves and shortcuts
inline constexpr Text RECENT = "Recently released", PLAYLISTS = "Playlists for you", CHARTS = "Charts this week",
                      FANS = "Fans also like", FOLLOWED = "Artists you follow", FIND_ARTISTS = "Find artists",
                      YOUR_WEEK = "Your week on Soundify", LISTENERS = "Listeners", FOLLOWERS = "Followers",
                      WORLD_RANK = "World rank", THIS_WEEK = "this week", PLAYLISTS_SHORT = "Playlists",
                      SAVED_SONGS = "Saved songs", YOUR_ALBUMS = "Your albums", FOLLOWING_SHORT = "Following",
                      PROMOTE = "Promote", WRAPPED = "Your # Wrapped · Most played: #", MINUTES = "Minutes",
                      TOP_FANS = "Top fans";

// ---- pages of artists and albums
inline constexpr Text POPULAR = "Popular", DISCOGRAPHY = "Discography", ABOUT = "About", FOLLOW = "FOLLOW",
                      FOLLOWING = "FOLLOWING", MONTHLY = "monthly listeners", VERIFIED = "Verified artist",
                      PROFILE = "Profile", FULL_PROFILE = "FULL PROFILE", CITY = "City", LABEL = "Label",
                      DEBUT = "Debut", ALBUM = "Album", SINGLE = "Single", SAVE = "SAVE", SAVED = "SAVED",
                      NOT_FOUND = "Not found", FOLLOW_GAIN = "Each week, followed artists bring you followers.";

// ---- search and library
inline constexpr Text NO_RESULTS = "No results.", TYPE_TO_SEARCH = "Type an artist, a song or an album",
                      BROWSE = "Browse all", BROWSE_ACTION = "Browse music", ARTISTS = "Artists", SONGS = "Songs",
                      ALBUMS = "Albums", NOTHING_SAVED = "Nothing saved yet.",
                      NOTHING_FOLLOWED = "You follow no artists yet.",
                      NO_PLAYLISTS = "You are on no playlists yet.";

} // namespace game::platforms::soundify_strings
