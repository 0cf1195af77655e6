// The same offers before the internet: what was streamed, posted or shared then happened on the air, on tape or in
// the street. Numbers and chances stay.
#pragma once

#include "week/actions/catalog.h"

#include <map>

namespace game::actions {

// Both members point to string literals, which last as long as the program, so nothing has to own
// or free them.
struct EarlyWords {
    const char *name, *text;
};
// Keyed by offer type, classic stunts and catalogue offers together, since describe() looks here
// after either kind of card is built. Each entry must give both name and text, because both are
// replaced; that is why FAN_MEETING repeats its unchanged name. Being inline, the map is one
// object shared by the files that include it.
inline const std::map<int, EarlyWords> BEFORE_THE_INTERNET = {
    {TROLLING,
     {"PRANK CALLS",
      "Ring up a radio show with a silly voice until somebody loses his temper. All it costs is your evening."}},
    {FAN_MEETING, {"FAN MEETING", "An afternoon of autographs, hugs and homemade presents."}},
    {GAMING, {"ARCADE CHALLENGE", "Play badly for four hours while half the arcade tells you how."}},
    {LIVE, {"CALL-IN SHOW", "Sit down at a local station's telephone and see who rings."}},
    {VLOG,
     {"HOME VIDEO",
      "A camera follows you for a day. The fan club gets the twelve minutes in which something happens."}},
    {PODCAST, {"TALK RADIO GUEST", "Two hours on late-night talk radio: your story, your music, a few laughs."}},
    {QUESTIONS, {"FAN CLUB EVENING", "Answer your fans' letters for an evening. They love you a little more."}},
    {MARATHON,
     {"TELETHON", "On the air for 24 hours straight, for a good cause. Exhausting, but everybody watches."}},
    {MEME, {"DANCE CRAZE", "Join the dance that everybody tries this week. Now and then one catches on."}},
    {LEAK,
     {"LEAKED TAPE STUNT",
      "\"Accidentally\" leave a tape of your next song with a DJ. The label may not find it funny."}},
    {VACATION, {"VACATION", "A week on an island without a telephone. You come back rested."}},
};

} // namespace game::actions
