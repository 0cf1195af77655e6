// Award ceremonies aren't built yet.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::awards {

namespace schema {
inline bool enabled = false;
}

namespace store {

struct Edition {
    int year = 0, ceremony = 0;
};

// What an absolute week has brought: a ceremony, or nominations of the player.
inline std::optional<Edition> pendingShow(db::Connection&, int, int) { return std::nullopt; }
inline std::optional<Edition> pendingNominations(db::Connection&, int, int) { return std::nullopt; }

// What one of the scene's artists has won, newest first.
struct Win {
    int year = 0;
    std::string show, category; // as shown
};
inline std::vector<Win> artistWins(db::Connection&, int, int64_t) { return {}; }

} // namespace store
} // namespace game::awards
