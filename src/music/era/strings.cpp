#include "music/era/strings.h"

namespace game::era::strings {

const i18n::Table
    TEXTS("era", {{"NEW_LEADER", "is now the biggest genre in music"},
                  {"INTERNET", "THE INTERNET HAS ARRIVED: streaming services and social media are open to you!"},
                  {"TITLE", "GENRE MARKET"},
                  {"SUB_ANALOG", "Analog era"},
                  {"SUB_DIGITAL", "Digital era"},
                  {"NOW", "SHARE OF ALL LISTENING NOW"},
                  {"SINCE", "SINCE YOUR CAREER STARTED"},
                  {"DECADES", "THE DECADES"},
                  {"YOUR_GENRE", "YOUR GENRE"},
                  {"YOUR_GENRE_INFO",
                   "A genre bigger than it is today lifts your releases in it; a smaller one holds them back."},
                  {"BOOST", "effect on your releases"},
                  {"LEADS", "leads"},
                  {"NO_HISTORY", "The history starts filling after a few weeks."}});

} // namespace game::era::strings
