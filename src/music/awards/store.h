// Award ceremonies aren't built yet.
#pragma once

#include <optional>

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

} // namespace store
} // namespace game::awards
