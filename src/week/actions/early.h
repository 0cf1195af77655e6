// The same offers before the internet: what was streamed, posted or shared then happened on the air, on tape or in
// the street. Numbers and chances stay.
#pragma once

#include <map>

namespace game::actions {

struct EarlyWords {
    const char *name, *text;
};
inline const std::map<int, EarlyWords> BEFORE_THE_INTERNET = {
    {10,
     {"PRANK CALLS",
      "Ring up a radio show with a silly voice until somebody loses his temper. All it costs is your evening."}},
    {12, {"FAN MEETING", "An afternoon of autographs, hugs and homemade presents."}},
    {15, {"ARCADE CHALLENGE", "Play badly for four hours while half the arcade tells you how."}},
    {16, {"CALL-IN SHOW", "Sit down at a local station's telephone and see who rings."}},
    {17,
     {"HOME VIDEO",
      "A camera follows you for a day. The fan club gets the twelve minutes in which something happens."}},
    {25, {"TALK RADIO GUEST", "Two hours on late-night talk radio: your story, your music, a few laughs."}},
    {29, {"FAN CLUB EVENING", "Answer your fans' letters for an evening. They love you a little more."}},
    {32, {"TELETHON", "On the air for 24 hours straight, for a good cause. Exhausting, but everybody watches."}},
    {33, {"DANCE CRAZE", "Join the dance that everybody tries this week. Now and then one catches on."}},
    {35,
     {"LEAKED TAPE STUNT",
      "\"Accidentally\" leave a tape of your next song with a DJ. The label may not find it funny."}},
    {39, {"VACATION", "A week on an island without a telephone. You come back rested."}},
};

} // namespace game::actions
