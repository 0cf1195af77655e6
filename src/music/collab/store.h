// Albums with other artists aren't built yet: the player shares none.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace game::db {
class Connection;
}

namespace game::collab::store {

struct CollabAlbum {
    int64_t album = 0, artist = 0, rapper = 0;
    std::string name;  // of the partner
    double split = 50; // the player's share in percent
};
inline std::optional<CollabAlbum> partnerOf(db::Connection&, int, int64_t) { return std::nullopt; }
inline void release(db::Connection&, int, int64_t, int64_t) {} // an album, and its pre-sales

} // namespace game::collab::store
