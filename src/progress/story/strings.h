// The texts about legacies, retired careers and the chapters of a story career.
#pragma once

#include "core/i18n/i18n.h"

namespace game::story::strings {

using Text = i18n::TextOf<"story">;

inline constexpr Text RETIRED_UPLOADED = "RETIRED · ON THE GLOBAL LEADERBOARD";
inline constexpr Text RETIRED_SANDBOX = "RETIRED · SANDBOX"; // never goes there
inline constexpr Text RETIRED_PENDING = "RETIRED · NOT ON THE LEADERBOARD YET";
inline constexpr Text DELETE = "DELETE";
inline constexpr Text DELETE_SURE = "SURE?";
inline constexpr Text DELETE_HINT = "The save goes. The career stays in the Hall of Fame and on the board.";
inline constexpr Text DELETE_SENDING = "SENDING…";
inline constexpr Text DELETE_OFFLINE = "DELETE ANYWAY";
inline constexpr Text DELETE_OFFLINE_HINT = "No connection. The career is kept on this phone and sent later.";
inline constexpr Text DELETE_FAILED = "COULD NOT DELETE";

// Other languages have two words for an hour on the radio and one on a festival's stage.
inline constexpr i18n::TextOf<"festival"> FESTIVAL_SLOT = "TAKE THE SLOT";

inline constexpr Text LEGACY = "LEGACY";
inline constexpr Text HALL = "HALL OF FAME";
inline constexpr Text GLOBAL_LEADERBOARD = "GLOBAL LEADERBOARD";
inline constexpr Text TOP_CAREERS = "TOP RETIRED CAREERS";
inline constexpr Text NO_GLOBAL_CAREERS = "No retired careers on the global board yet.";
inline constexpr Text LEADERBOARD_LOAD_FAILED = "Could not load the global leaderboard.";
inline constexpr Text LEADERBOARD_SYNC_FAILED = "Your local best could not be uploaded.";
inline constexpr Text YOUR_ENTRY = "YOU";
inline constexpr Text SCORE = "LEGACY SCORE";
inline constexpr Text RETIRE = "RETIRE FROM MUSIC";
inline constexpr Text END = "END THIS CAREER"; // of who has died, or has lived without music
inline constexpr Text SURE = "FOR SURE? TAP AGAIN";
inline constexpr Text RETIRED = "# retired and entered the Hall of Fame (#)";
inline constexpr Text EMPTY_HALL = "Nobody yet. Retire a career to enter the Hall of Fame.";
inline constexpr Text BOW = "TAKE A BOW";
inline constexpr Text CLOSE = "CLOSE";
inline constexpr Text FAILED = "THE HALL IS CLOSED TODAY. TRY AGAIN";

inline constexpr Text STORY = "THE STORY";
inline constexpr Text NO_ARC = "No chapter is open. The next one finds you when your career gives it a reason.";
inline constexpr Text BEAT = "DECISION";
inline constexpr Text PAST = "YOUR ANSWERS";
inline constexpr Text WAITS = "A decision waits in THE STORY";
inline constexpr Text LATE = "You let it slide: # (#)";
inline constexpr Text CHAPTER_END = "The chapter is over: #";

// What is told about a career when it is over.
namespace epilogue {
inline constexpr Text SHORT = "# made music in #. It was over before the posters were dry.";
inline constexpr std::array<Text, 6> YEARS = {
    "# made music from # to #, mostly for the neighbours.",
    "# made music from # to #, and a few streets still hum it.",
    "# made music from # to #, and stopped just as people had learned to spell the name.",
    "# made music from # to #, and the queue at the back door grew longer every year.",
    "# made music from # to #. Haircuts are named after those years.",
    "# made music from # to #. There is a before, and there is an after."};
inline constexpr Text SHORT_LIFE = "# was busy in #, and left the singing to others.";
inline constexpr Text LIFE = "# was busy from # to #, and left the singing to others.";
inline constexpr Text NO_SONGS =
    "Not one song ever came out. Those who heard the silence call it ahead of its time.";
inline constexpr Text ONE_SONG = "One song came out, and it has never had to share the attention.";
inline constexpr Text SONGS = "# songs came out. The Hot 100 missed all of them, which is its loss.";
inline constexpr Text CHARTED = "Of # songs, the best one climbed to number # of the charts.";
inline constexpr Text NUMBER_ONE = "Of # songs, one went to number one, and wedding bands still have to know it.";
inline constexpr Text NUMBER_ONES = "Of # songs, # went to number one. The view from there had become a habit.";
inline constexpr Text NO_AWARDS = "On the shelf for the awards stands a plant. It is doing well.";
inline constexpr Text AWARD = "One award stands on the shelf, and it is dusted daily.";
inline constexpr Text AWARDS = "# awards needed a second shelf.";
inline constexpr Text TOURS = "After # tours, the van has earned its rest, too.";
// Of the life besides music.
inline constexpr Text ROLES = "# {role is|roles are} on film, and the family knows every line.";
inline constexpr Text REELS = "# {Golden Reel keeps|Golden Reels keep} the kitchen door open.";
inline constexpr Text PRODUCTIONS =
    "# {production carries|productions carry} the name in small print, which musicians read.";
inline constexpr Text SIGNINGS = "# {artist|artists} found a label there, and a key under the mat.";
inline constexpr Text CRIMES =
    "# {job was|jobs were} done at night, and nobody at the table knows anything about it.";
inline constexpr Text ARRESTS = "The police came along # {time|times}.";
inline constexpr Text CHILDREN = "# {child|children} at home heard all of it first.";
inline constexpr Text DIED = "The last page was turned at the age of #.";
inline constexpr Text LEFT = "What is left: $#, and a good story.";
inline constexpr Text DEBT = "Only the bank is sorry to see it end: $# are still to be paid back.";
inline constexpr Text ENOUGH = "What is left: $#, and the songs.";
inline constexpr Text RICH = "What is left: $#, the songs, and nobody to ask for permission.";
} // namespace epilogue

} // namespace game::story::strings
