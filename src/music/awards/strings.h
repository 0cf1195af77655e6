// What the award season says.
#pragma once

#include "core/i18n/i18n.h"
#include "music/awards/catalog.h"

#include <array>

namespace game::awards::strings {

using Text = i18n::TextOf<"awards">;

// ---- notices and headlines
inline constexpr Text NOMINATED_NOTE = "Nominations for # are out: you have #!",
                      NOMINATED_NONE = "You were not nominated for # this time.",
                      HEAD_NOMINEES = "Nominations are out for #",
                      NIGHT_NOTE = "#: you won # of your # {nomination|nominations}.",
                      NIGHT_NOTHING = "#: no trophy this time, # {nomination|nominations}.",
                      HEAD_WIN = "# won # at #";
// In turns: a season has eight ceremonies.
inline constexpr std::array<Text, 4> HEAD_LEADS{
    "Nobody was named more often than # for #: # nominations", "All eyes on # at #: # nominations",
    "A long letter for # from #: # nominations", "It could be an evening for # at #: # nominations"};
inline constexpr std::array<Text, 3> HEAD_SWEEP{"# swept # with # trophies", "Nobody could stop # at #: # trophies",
                                                "Somebody please help # to the car after #: # trophies"};
inline constexpr std::array<Text, 3> HEAD_NIGHT{"#: the big winner is #", "#: a good night for #",
                                                "#: most of the applause went to #"};

// ---- the season
inline constexpr Text HUB_TITLE = "Awards", HUB_TROPHIES = "Trophy Cabinet", HUB_NOMS = "Nominations",
                      HUB_IN_WEEKS = "in # weeks", HUB_NEXT_WEEK = "next week",
                      HUB_NOMINATIONS_OUT = "Nominations out", HUB_NOMINATIONS_IN = "Nominations in # weeks",
                      HUB_NOMINATIONS_NEXT = "Nominations next week", HUB_HELD = "Held", HUB_REPLAY = "Watch Again",
                      HUB_YOUR = "# for you",
                      HUB_NONE_YET = "No nominations yet. Release music and climb the charts: every ceremony looks "
                                     "at the year before it.",
                      HUB_FYC = "For Your Consideration",
                      HUB_FYC_NOTE =
                          "Voting is open for #. A campaign raises your buzz with the voters until the night.",
                      HUB_FYC_BOOKED = "Campaign booked: #", HUB_VOTE_JURY = "Academy vote",
                      HUB_VOTE_FANS = "Fan vote", HUB_VOTE_NUMBERS = "By the charts", NEXT_UP = "Next up",
                      THE_SEASON = "The season", NOW = "Now", TONIGHT = "Tonight", WIN_RATE = "Win rate",
                      ALL_SHOWS = "All shows", VOTING_OPEN = "Voting open", BOOK = "Book for #", WEEK = "Week #";
inline constexpr std::array<Text, 3> TIERS{"Screenings", "Ad Campaign", "Full Season"};
inline constexpr std::array<Text, 12> MONTHS{"Jan", "Feb", "Mar", "Apr", "May", "Jun",
                                             "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};

// ---- nominations
inline constexpr Text NOM_TITLE = "Nominees", NOM_FAVOURITE = "FAVOURITE", NOM_YOU = "YOU", NOM_WON = "WINNER",
                      NOM_NONE = "The nominations are not out yet.", NOMS_LINE = "# nominations · # wins",
                      NOMS_ONE_WIN = "# nominations · 1 win", ONE_NOM = "1 nomination · no win",
                      ONE_NOM_WON = "1 nomination · 1 win", NOT_NOMINATED_SHORT = "Not nominated this year",
                      NIGHT_IN = "The night in # weeks", NIGHT_NEXT = "The night is next week";

// ---- the night
// In turns, as most careers begin with years of them.
inline constexpr std::array<Text, 4> SHOW_NOT_NOMINATED{
    "You weren't nominated tonight. Every show looks at the year before it: release music and climb the charts.",
    "You weren't nominated tonight. You clapped for the others, and in time.",
    "You weren't nominated tonight. The speech that you have ready will keep.",
    "You weren't nominated tonight. There will be a list next year, too."};
inline constexpr Text SHOW_TONIGHT = "LIVE TONIGHT", SHOW_WINNER_IS = "And the winner is…",
                      SHOW_TAP = "Tap to continue", SHOW_SKIP = "Skip", SHOW_FAVOURITE = "The favourite takes it",
                      SHOW_UPSET = "An upset!", SHOW_RESULTS = "Tonight's Results",
                      SHOW_BIG_WINNERS = "BIG WINNERS", SHOW_OTHER_WINNERS = "OTHER WINNERS",
                      SHOW_WINS_OF = "# of #", SHOW_EFFECT = "+# popularity, +#% fans",
                      SHOW_OTHER_MUSIC = "You weren't nominated tonight. This show is for another kind of music.",
                      SHOW_DONE = "Done", SHOW_CATEGORY_OF = "Category # of #",
                      OPEN_CATEGORIES = "# categories tonight", MORE = "+# more";

// ---- the cabinet
inline constexpr Text CAB_TITLE = "Trophy Cabinet", CAB_EMPTY = "No trophies yet.",
                      CAB_CLASSIC = "Music Awards (classic)", CAB_REELS = "Golden Reel Awards", CAB_FOR = "for #",
                      CAB_WON_BY = "won by #", TROPHY = "Trophy", TROPHIES = "Trophies",
                      CAB_TOTAL = "across # shows", CLOSE = "Close";

// ---- the classic yearly awards
inline constexpr Text CLASSIC_AWARD = "Award", CLASSIC_NOMINATION = "Nomination", CLASSIC_WIN = "Win";

// How long it is still to go, also when that is a single week.
std::string inWeeks(int weeks);
std::string nominationsIn(int weeks);
std::string nightIn(int weeks);
std::string record(int nominations, int wins); // of one edition

std::string month(int week); // of the year
std::string vote(catalog::Vote);

std::string category(const catalog::AwardCategory&, int year); // as it is called in that year

} // namespace game::awards::strings
