// The texts of a band's career.
#pragma once

#include "core/i18n/i18n.h"

namespace game::band::strings {

using Text = i18n::TextOf<"band">;

inline constexpr Text SOLO = "SOLO";
inline constexpr Text BAND = "BAND";

// founding it
inline constexpr Text BAND_SETUP = "YOUR BAND";
inline constexpr Text BAND_NAME = "BAND NAME";
inline constexpr Text MEMBERS = "MEMBERS";
// The marks are filled in order, as in MEMBER 2 OF 4.
inline constexpr Text MEMBER_OF = "MEMBER # OF #";
inline constexpr Text YOU = "YOU";
inline constexpr Text NAME = "NAME";
inline constexpr Text TRAIT = "TRAIT";
inline constexpr Text POINTS_LEFT = "POINTS LEFT";
inline constexpr Text NEXT = "NEXT";
inline constexpr Text PREVIOUS = "BACK";
inline constexpr Text START_BAND = "START THE BAND";
inline constexpr Text REROLL = "REROLL";
inline constexpr Text TOGETHER = "Meet your band: #";
// The 14 is part of the text and not filled in, here as in BAND_HELP, so both have to follow a
// change of the allowance.
inline constexpr Text SPEND_ALL = "Spend all 14 points first.";
inline constexpr Text NAME_BAND = "Name your band first.";
inline constexpr Text NAME_MEMBER = "NAME MEMBER #";
// Also the refusal of createBand() when the members do not include exactly one player.
inline constexpr Text WHO_YOU_ARE = "You are the first member. Your skills come from the points you spend here.";
// Also the refusal of createBand() for a band that is too small or too large.
inline constexpr Text BAND_HELP =
    "Your band has 2 to 5 members. Everyone starts with 14 points, at most 8 in one skill.";

// the band and its members
inline constexpr Text CHEMISTRY = "CHEMISTRY";
inline constexpr Text SESSIONS = "SHARED SESSIONS THIS WEEK";
inline constexpr Text MORALE = "MORALE";
inline constexpr Text WAGE = "WAGE";
inline constexpr Text PER_WEEK = "/WEEK";
inline constexpr Text ON_SHARE = "ON A SHARE";
inline constexpr Text ON_WAGE = "ON A WAGE";
inline constexpr Text NO_PAY = "THE LEADER";
inline constexpr Text PRACTICE = "PRACTICE";
inline constexpr Text COACH = "COACH";
inline constexpr Text HIRE = "HIRE";
// The braces hold the singular and the plural, for 1 WEEK LEFT and 3 WEEKS LEFT.
inline constexpr Text WEEKS_LEFT = "# {WEEK|WEEKS} LEFT";
inline constexpr Text NO_SESSIONS = "No shared sessions left this week.";
// A text to show, not the marker of the same spelling that store.cpp writes into the log of the
// weeks.
inline constexpr Text TALK = "TALK";
inline constexpr Text RELEASE = "LET GO";

inline constexpr Text CREDITS = "MADE BY";

// new faces
inline constexpr Text HIRE_MUSICIAN = "HIRE A MUSICIAN";
inline constexpr Text HIRE_COST = "HIRING COSTS";
inline constexpr Text ASKS = "ASKS #% OF THE INCOME";
inline constexpr Text NO_POOL = "Nobody is looking right now.";
inline constexpr Text BAND_FULL = "The band is full (5 members).";

// answers
inline constexpr Text ALREADY_TALKED = "You already talked this week.";
inline constexpr Text THE_LEADER_STAYS = "The leader stays.";
inline constexpr Text NEEDS_TWO = "A band needs two members.";
// The 3 repeats GOOD_TALK in store.cpp and has to change with it.
inline constexpr Text TALKED = "A good talk: morale +3.";
inline constexpr Text HIRED = "Welcome to the band!";
inline constexpr Text RELEASED = "They are gone.";

// what happens in it
inline constexpr Text OPEN_EVENT = "SOMETHING HAPPENED - ANSWER";
inline constexpr Text EVENT = "BAND EVENT";
inline constexpr Text CHOOSE = "WHAT DO YOU DO?";
// resolve() gives this answer also for a choice other than 1 or 2.
inline constexpr Text NO_EVENT = "Nothing needs you right now.";
inline constexpr Text DONE = "Done.";
// For members who walk out during the weekly update; release() answers with RELEASED.
inline constexpr Text LEFT_THE_BAND = "# LEFT THE BAND";
inline constexpr Text WITHOUT = "From now on # will play without #"; // the band, the member
inline constexpr Text NEWS = "BAND NEWS: #";
// Sent when an event has expired and its second choice was taken; the mark is the event's title.
inline constexpr Text NOBODY_ANSWERED = "BAND NEWS: NOBODY ANSWERED - #";

} // namespace game::band::strings
