// The label market in numbers: the labels that compete for artists, and what it costs to run one.
#pragma once

#include "business/contracts/catalog.h"
#include "career/genres.h"

#include <cstdint>

namespace game::labelco::catalog {

inline constexpr int PLAYER_ID = 100; // the label of the player's own; the others count from 1

struct Label {
    int rank; // 1 the biggest
    std::string_view genre;
};
// In the order of the labels that sign the player.
inline constexpr std::array<Label, contracts::catalog::LABELS.size()> LABELS{{{13, "Hip-Hop"},
                                                                              {12, "Hip-Hop"},
                                                                              {11, "Pop"},
                                                                              {10, "Hip-Hop"},
                                                                              {9, "Rock"},
                                                                              {8, "Pop"},
                                                                              {7, "Hip-Hop"},
                                                                              {6, "Rock"},
                                                                              {5, "Pop"},
                                                                              {4, "Hip-Hop"},
                                                                              {3, "Country"},
                                                                              {1, "Pop"},
                                                                              {2, "Metal"},
                                                                              {3, "Pop"}}};
constexpr int prestige(int rank) { return int(100 - (rank - 1) * 6.5); } // that a label of this rank begins with

inline constexpr struct {
    int64_t cost = 500'000;
    int popularity = 40;
} FOUND;
inline constexpr struct { int64_t base = 10'000, perArtist = 5000; } OVERHEAD; // a week

struct Marketing {
    std::string_view name;
    int64_t cost; // of a release
    double lift;  // of its strength
};
inline constexpr std::array<Marketing, 4> MARKETING{
    {{"NONE", 0, 1}, {"SMALL", 20'000, 1.15}, {"BIG", 60'000, 1.35}, {"MASSIVE", 150'000, 1.6}}};
constexpr const Marketing& marketing(int tier) { // 1 to 4; the first one for anything else
    return MARKETING[tier >= 1 && tier <= int(MARKETING.size()) ? size_t(tier - 1) : 0];
}

// What the player's label can offer to an artist, measured by what the artist asks for.
struct Offer {
    std::string_view key;
    double advance, royalty;
    int needsLegal = 0; // level of the legal department
};
inline constexpr std::array<Offer, 4> OFFERS{
    {{"low", 0.7, -0.03}, {"fair", 1, 0}, {"star", 1.4, 0.05}, {"deal360", 1.3, 0, 2}}};

inline constexpr double UNIT_PAY = 2; // dollars
inline constexpr struct { int shortest = 96, longest = 192; } CONTRACT_WEEKS;
inline constexpr int BOOKS = 104; // weeks that the player's label keeps them

inline constexpr std::array NAMES{"# Records", "# Music Group", "# Sound", "House of #", "# Entertainment"};

} // namespace game::labelco::catalog
