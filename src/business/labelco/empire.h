// The player's own label isn't built yet: it manages no artists and plans no releases.
#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::labelco::empire {

struct Release {
    int64_t artist = 0, ref = 0;
    std::string title;
    int64_t strength = 0;
};

// 1 planned, 2 autopilot, by simulated artist.
inline std::map<int64_t, int> managed(db::Connection&, int) { return {}; }

// Writes the releases due by `now` into a release table. `base` is the strength of an artist's release before the
// label adds to it, `name` draws a title.
inline std::vector<Release>
releaseDue(db::Connection&, int, const std::string&, int,
           const std::function<double(int64_t id, const std::string& genre, int power)>&,
           const std::function<std::string()>&) {
    return {};
}

} // namespace game::labelco::empire
