// The texts of radio, music television and the record store. "#" is a number.
#pragma once

#include "core/i18n/i18n.h"

namespace game::analog::strings {

using Text = i18n::TextOf<"analog">;

inline constexpr Text INTERNET_IN = "The internet arrives in 2001 - in # years";
inline constexpr Text INTERNET_NEXT = "The internet arrives next year";
inline constexpr Text RADIO = "RADIO";
inline constexpr Text TV_SOON = "MuzikTV launches in 1981";
inline constexpr Text RECORDS = "RECORD STORE";
inline constexpr Text GENRES = "GENRE MARKET";
inline constexpr Text GENRES_SUB = "what the world listens to";
inline constexpr Text REACH = "listeners reached";
inline constexpr Text FIT = "fits";
inline constexpr Text NO_SPINS =
    "No station plays your music yet. Release a song that fits a station, or go on a radio tour.";
inline constexpr Text TOUR = "RADIO TOUR";
inline constexpr Text TOUR_INFO =
    "Visit the stations with your newest song: more spins on every station for 4 weeks";
inline constexpr Text TOUR_ON = "ON TOUR WITH";
inline constexpr Text GO = "GO";
inline constexpr Text ROTATION = "ROTATION";
inline constexpr Text NO_VIDEOS = "No music video yet. Make one: it is how the world sees you.";
inline constexpr Text LIVE = "LIVE PERFORMANCE";
inline constexpr Text LIVE_INFO = "Play on MuzikTV Live: new fans and popularity";
inline constexpr Text INTERVIEW = "INTERVIEW";
inline constexpr Text INTERVIEW_INFO = "Talk about your music: your fans grow more loyal";
inline constexpr Text BOOK = "BOOK";
inline constexpr Text THIS_WEEK = "THIS WEEK";
inline constexpr Text ALL_TIME = "ALL TIME";
inline constexpr Text MIX = "FORMATS OF #";
inline constexpr Text MARKET = "record market";
inline constexpr Text YOUR_RELEASES = "YOUR RECORDS";
inline constexpr Text PRESS = "FORMATS FOR YOUR NEXT RELEASES";
inline constexpr Text PRESS_INFO =
    "Choose what each unreleased record is pressed on. The first pressing is paid in the release week. "
    "Buyers of a missing format: half of them buy another one.";
inline constexpr std::array<Text, 3> FORMATS = {"VINYL", "CASSETTE",
                                                "CD"}; // in the order of era::history::FORMAT_NAMES
inline constexpr Text SINGLES = "SINGLES";
inline constexpr Text NOTHING = "Nothing released yet";
inline constexpr Text NO_UNRELEASED = "No unreleased songs";
inline constexpr Text NEED_RELEASE = "RELEASE A SONG FIRST";
inline constexpr Text NEED_POP = "NEEDS POPULARITY #";
inline constexpr Text COOLDOWN = "AGAIN IN # {WEEK|WEEKS}";
inline constexpr Text NO_TV = "MUZIKTV STARTS IN 1981";
inline constexpr Text IN_JAIL = "NOT POSSIBLE FROM PRISON";
inline constexpr Text DONE = "DONE";
inline constexpr Text PRESSED = "First pressing paid for # (-$#)";

} // namespace game::analog::strings
