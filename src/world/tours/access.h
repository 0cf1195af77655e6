// Which tours an artist can book, what booking takes, and when promoters call.
#pragma once

#include "core/random.h"

#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

namespace game::difficulty::profiles {
struct DifficultyProfile;
}

namespace game::tours::access {

using difficulty::profiles::DifficultyProfile;

inline constexpr double CREDIT_START = 60, STRESS_LIMIT = 60, BEEF_HEAT = 60;
inline constexpr int OFFER_WEEKS = 4;
inline constexpr double OFFER_BONUS = 1.15; // of the revenue

struct TourFacts {
    int tier = 13; // of fame: 13 is none
    int songs = 0, albums = 0;
    std::optional<int> rank; // best place in the Hot 100
    double fans = 0;
    std::optional<int64_t> followers; // nothing before the internet
    int manager = 0;                  // level
    double credit = CREDIT_START;
    double beef = 0; // heat of the hottest
    int scandals = 0;
    std::optional<double> stress;
};

struct AreaNeeds {
    int tier, songs, albums;
    std::optional<int> rank;
    int fans, followers, manager, credit;
};
AreaNeeds needs(int area, const DifficultyProfile&);

struct AccessItem {
    std::string_view key; // "tier", "songs", ...
    std::optional<int64_t> have;
    int64_t need = 0;
    bool ok = false;
};
struct AccessCheck {
    bool open = true;
    std::vector<AccessItem> items;
};
AccessCheck check(int area, const TourFacts&, const DifficultyProfile&);
std::vector<int> openAreas(const TourFacts&, const DifficultyProfile&);

int64_t deposit(int area, const DifficultyProfile&);
// How reliable promoters think the artist is, after a week on tour. `all` shows of the tour were cancelled so far.
double creditAfter(double credit, int cancelled, bool last, int all);

struct NewOffer {
    int area, shows;
};
double offerChance(const TourFacts&, const DifficultyProfile&); // a week
std::optional<NewOffer> rollOffer(Random&, const TourFacts&, const std::vector<int>& openAreas,
                                  const DifficultyProfile&);

} // namespace game::tours::access
