// The simulated scene: its artists and their releases, against which the player's music is ranked.
#pragma once

#include "music/scene/catalog.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <unordered_map>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::scene::schema {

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

// What the scene has out and is still played, with the scores of a week, which the save keeps.
struct Release {
    int64_t id = 0, artist = 0, strength = 0;
    int t0 = 0;
    int64_t score = 0;
};
std::vector<Release> alive(db::Connection&, int who, const catalog::Chart&, int now);
void addNewest(db::Connection&, int who, const catalog::Chart&, int now, std::vector<Release>& alive);
using Places = std::unordered_map<int64_t, int>; // on the chart of the week before, by release
void score(db::Connection&, int who, const catalog::Chart&, int now, std::vector<Release>&, Random&,
           const Places& last = {});

void forgetScores(db::Connection&); // of releases that are gone

// What scored in the last week, for all who ask about the whole scene.
struct Heard {
    int64_t id = 0, artist = 0;
    std::string genre;
    int t0 = 0;
    int64_t score = 0;
    std::string title;
};
std::shared_ptr<const std::vector<Heard>> heard(db::Connection&, int who, catalog::Kind);
std::vector<const Heard*> strongest(const std::vector<Heard>&, size_t most);   // of equals the newest id first
std::set<std::string> titles(db::Connection&, int who, const catalog::Chart&); // that are or may soon be on it

// Both charts from the scene as it stands, for a career that has no charts yet.
void fillCharts(db::Connection&, int who, int now);

} // namespace game::scene::schema
