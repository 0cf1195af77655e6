// Music videos aren't built yet: there are no extras, no premieres and no clips that go around.
#pragma once

#include "career/state.h"
#include "music/streams/audience.h"

#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::video::store {

inline constexpr int64_t EXTRA_OFFSET = 4'000'000; // live sessions and lyric videos stream under this plus their id

// A released live session or lyric video with its song.
struct Extra {
    int64_t id = 0, song = 0;
    std::string kind; // "live" or "lyric"
    std::optional<double> quality;
    std::optional<int> abs; // week of the release
};

// A place in the week's chart of music videos.
struct ChartEntry {
    int rank = 0;
    std::string ref; // "p" and the id of one of the player's videos, "n" and the song's id of another's
    std::string title, artist;
    int64_t views = 0; // this week's
    int last = 0;      // last week's rank, 0 when it is new
    bool player = false;
};
inline std::vector<ChartEntry> chart(db::Connection&, int) { return {}; }

inline std::vector<Extra> extraItems(db::Connection&, int) { return {}; }
inline std::map<int64_t, double> hypeOf(db::Connection&, int) { return {}; } // premiere hype by video
inline streams::audience::ItemBoosts boosts(db::Connection&, int) { return {}; }
inline void promoted(db::Connection&, int, int64_t) {} // a video was, this week
inline void weekly(db::Connection&, int, const WeekState&, WeekTotals&) {}

} // namespace game::video::store
