// The lines of the briefing.
#pragma once

#include "core/i18n/i18n.h"

namespace game::briefing::strings {

using Text = i18n::TextOf<"briefing">;

inline constexpr Text SCANDAL = "A scandal is waiting for your answer";
inline constexpr Text BAND_EVENT = "Your band needs a decision";
inline constexpr Text BURNOUT = "Stress is # - burnout is near";
inline constexpr Text DEBT = "Your debt is too high - repay some of it";
inline constexpr Text TOUR_OFFER = "A promoter offered you a tour - # {week|weeks} left";
inline constexpr Text STORY = "A decision is waiting in your story";
inline constexpr Text SYNC_OFFER = "# licensing {offer|offers} waiting";
inline constexpr Text BEEF = "Your beef is at # heat";
inline constexpr Text LABEL = "Your label contract ends in # {week|weeks}";
inline constexpr Text TAX = "Tax is due at the end of the year (# {week|weeks})";
inline constexpr Text TAX_NOW = "Tax is due at the end of this week";
inline constexpr Text STALE = "# unreleased {song is|songs are} going stale in the vault";
inline constexpr Text WORLD = "Around the world: #";
inline constexpr Text TOP_ABROAD = "#1 in #", ENTRY_ABROAD = "first chart entry in #", PLAQUE_ABROAD = "# in #";
inline constexpr Text CHALLENGE = "Challenge: # (#%, # {week|weeks} left)";
inline constexpr Text DAILY_CHALLENGE = "Daily challenge: # (#%, # day streak)";
inline constexpr Text GOAL = "Almost there: # (#%)";
// The way to the first place on the charts.
inline constexpr Text FIRST_SONG = "It all starts with a song - write your first one";
inline constexpr Text FIRST_RELEASE = "Release your first song: \"#\"";
inline constexpr Text PROMOTE = "Promote \"#\" - hardly anybody knows it";
inline constexpr Text WORK = "Music doesn't pay yet - take a side job";
inline constexpr Text RELEASE = "# quiet weeks - release \"#\"";
inline constexpr Text WRITE = "# quiet weeks - write your next song";
inline constexpr Text ALBUM = "# singles are out - put them on an album";
inline constexpr Text FINISH = "Finish \"#\" - albums chart first";
inline constexpr Text RADIO = "Radio makes stars - visit the stations";
inline constexpr Text POST = "Nobody follows the silent - post something";
inline constexpr Text PRACTISE = "Better skills, better songs - practise this week";
inline constexpr Text LEGACY = "Your legacy belongs in the Hall of Fame"; // of who has died

inline constexpr Text TITLE = "THIS WEEK";
inline constexpr Text WEEKS_LEFT = "# {WEEK|WEEKS} LEFT";
inline constexpr Text NOTHING = "Nothing needs you right now.";
inline constexpr Text ALL_NOTIFICATIONS = "ALL NOTIFICATIONS";

inline constexpr Text TIMELINE = "TIMELINE";
inline constexpr Text TIMELINE_EMPTY = "Nothing yet. Play a few weeks.";
inline constexpr Text WEEK = "WEEK #";
inline constexpr Text KIND_NEWS = "NEWS";
inline constexpr Text KIND_GOAL = "GOAL";
inline constexpr Text KIND_TREND = "TREND";
inline constexpr Text KIND_CHART = "CHART";
inline constexpr Text KIND_RELEASE = "RELEASE";
inline constexpr Text KIND_TOUR = "TOUR";
inline constexpr Text KIND_AWARD = "AWARD";
inline constexpr Text KIND_SCANDAL = "SCANDAL";
inline constexpr Text KIND_YEAR = "YEAR";

} // namespace game::briefing::strings
