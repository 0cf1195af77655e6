// The simulated scene: its artists and their releases, against which the player's music is ranked.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace game::db {
class Connection;
}

namespace game::charts::schema {

// A simulated release stands in the charts under this plus its id; the player's items keep their own, smaller ids.
inline constexpr int64_t NPC_OFFSET = 1'000'000;

inline bool enabled = false;

void ensure(db::Connection&, int who);

// The career's absolute week, year * 48 + week; nothing without a career.
std::optional<int> now(db::Connection&, int who);

struct Artist {
    int64_t id = 0;
    std::string genre;
    int power = 0;
};
void seedArtist(db::Connection&, int who, const Artist&, int now); // writes the back catalogue

// Both charts from the scene as it stands, for a career that has no charts yet.
void fillCharts(db::Connection&, int who, int now);

} // namespace game::charts::schema
