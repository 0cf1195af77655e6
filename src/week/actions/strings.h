// What the classic offers are called and what they say. The catalogue's offers bring their own texts.
#pragma once

#include "core/i18n/i18n.h"

namespace game::actions::strings {

// By the number of the text.
inline const i18n::Table
    TEXTS("action",
          {{"3", "DRUG DEALING"},
           {"4", "Selling drugs. Don't get caught by the police."},
           {"5", "ROBBERY"},
           {"6", "In, out, gone. If the alarm doesn't go off first."},
           {"7", "SELLING BEATS"},
           {"8", "A rapper from around the corner wants your beats."},
           {"9", "WRITING LYRICS"},
           {"10", "Somebody needs words for a song and doesn't have any."},
           {"11", "CONCERT"},
           {"12", "A club has a free evening and wants you on its stage. You would play in"},
           {"13", "TV SHOW"},
           {"14", "A morning show wants you on its sofa: one song, three questions, much make-up."},
           {"16", "Two people, one cage and a sold-out hall. You train for twelve weeks first."},
           {"17", "BAIL"},
           {"18", "Your lawyer has asked the judge. With enough money on the table you could be out next week."},
           {"20", "Paid at once, in cash"},
           {"21", "More people will know your name"},
           {"22", "Training takes 12 weeks"},
           {"23", "week"},
           {"25", "Bail is paid. You are free next week"},
           {"26", "Pick a fight with strangers on the internet. It costs nothing but your evening."},
           {"27", "Your face, ten metres high, above the busiest crossing in town."},
           {"28", "FAN MEETING"},
           {"29", "An afternoon of selfies, hugs and homemade presents."},
           {"30", "CHARITY EVENT"},
           {"31", "Give generously, and let a few cameras see it."},
           {"32", "INTERVIEW"},
           {"33", "A journalist has prepared well. Some of the questions are even about your music."},
           {"34", "Play badly for four hours while thousands of people tell you how."},
           {"35", "Go live from your kitchen and see who drops by."},
           {"36", "One day of your life, cut down to the twelve minutes in which something happens."},
           {"37", "The judge has refused your bail"}});

// Names in the list of offers, by type.
inline const i18n::Table NAMES("ava_actions", {{"2", "DRUG DEALING"},
                                               {"3", "ROBBERY"},
                                               {"4", "SELLING BEATS"},
                                               {"5", "WRITING LYRICS"},
                                               {"6", "CONCERT"},
                                               {"7", "TV SHOW"},
                                               {"8", "FREAK FIGHT"},
                                               {"9", "BAIL"},
                                               {"10", "TROLLING"},
                                               {"11", "BILLBOARD"},
                                               {"12", "FAN MEETING"},
                                               {"13", "CHARITY EVENT"},
                                               {"14", "INTERVIEW"},
                                               {"15", "GAMING STREAM"},
                                               {"16", "IG LIVE"},
                                               {"17", "VLOG"},
                                               {"19", "HITMAN"}});

} // namespace game::actions::strings
