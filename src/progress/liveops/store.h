// The daily challenges aren't built yet: no day has one.
#pragma once

#include <optional>
#include <string>

namespace game::db {
class Connection;
}

namespace game::liveops::store {

struct DailyChallenge {
    int64_t id = 0;
    std::string key, text;
    double progress = 0; // 0 to 1
    int streak = 1;
    std::string state; // "open", "done" or "missed"
};

inline std::optional<DailyChallenge> daily(db::Connection&, int) { return std::nullopt; }

} // namespace game::liveops::store
