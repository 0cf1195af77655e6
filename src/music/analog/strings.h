// The texts of radio, music television and the record store. "#" is a number.
#pragma once

#include "core/i18n/i18n.h"

namespace game::analog::strings {

inline const i18n::Table TEXTS(
    "analog",
    {{"INTERNET_IN", "The internet arrives in 2001 - in # years"},
     {"INTERNET_NEXT", "The internet arrives next year"},
     {"RADIO", "RADIO"},
     {"RADIO_SUB", "spins this week"},
     {"TV_SOON", "MuzikTV launches in 1981"},
     {"RECORDS", "RECORD STORE"},
     {"RECORDS_SUB", "units sold this week"},
     {"GENRES", "GENRE MARKET"},
     {"GENRES_SUB", "what the world listens to"},
     {"SPINS", "spins"},
     {"REACH", "listeners reached"},
     {"FIT", "fits"},
     {"NO_SPINS", "No station plays your music yet. Release a song that fits a station, or go on a radio tour."},
     {"TOUR", "RADIO TOUR"},
     {"TOUR_INFO", "Visit the stations with your newest song: more spins on every station for 4 weeks"},
     {"TOUR_ON", "ON TOUR WITH"},
     {"GO", "GO"},
     {"ROTATION", "ROTATION"},
     {"VIEWERS", "viewers"},
     {"NO_VIDEOS", "No music video yet. Make one: it is how the world sees you."},
     {"LIVE", "LIVE PERFORMANCE"},
     {"LIVE_INFO", "Play on MuzikTV Live: new fans and popularity"},
     {"INTERVIEW", "INTERVIEW"},
     {"INTERVIEW_INFO", "Talk about your music: your fans grow more loyal"},
     {"BOOK", "BOOK"},
     {"THIS_WEEK", "THIS WEEK"},
     {"ALL_TIME", "ALL TIME"},
     {"MIX", "FORMATS OF #"},
     {"MARKET", "record market"},
     {"YOUR_RELEASES", "YOUR RECORDS"},
     {"PRESS", "FORMATS FOR YOUR NEXT RELEASES"},
     {"PRESS_INFO",
      "Choose what each unreleased record is pressed on. The first pressing is paid in the release week. "
      "Buyers of a missing format: half of them buy another one."},
     {"UNITS", "units"},
     {"vinyl", "VINYL"},
     {"cassette", "CASSETTE"},
     {"cd", "CD"},
     {"NOTHING", "Nothing released yet"},
     {"NO_UNRELEASED", "No unreleased albums"},
     {"NEED_CASH", "NOT ENOUGH CASH"},
     {"NEED_ENERGY", "NOT ENOUGH ENERGY"},
     {"NEED_RELEASE", "RELEASE A SONG FIRST"},
     {"NEED_POP", "NEEDS POPULARITY #"},
     {"COOLDOWN", "AGAIN IN # WEEKS"},
     {"NO_TV", "MUZIKTV STARTS IN 1981"},
     {"IN_JAIL", "NOT POSSIBLE FROM PRISON"},
     {"DONE", "DONE"},
     {"PRESSED", "First pressing paid for"}});

inline std::string text(const std::string& key, double number) { return i18n::fill(TEXTS(key), {number}); }

} // namespace game::analog::strings
