// The browser's rules: what ads cost and bring, how often a name is searched for, and which suggestion comes first.
#pragma once

#include "core/i18n/i18n.h"

#include <array>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace game::goggle::model {

enum class Era { PLAIN, CLASSIC, MODERN };
Era era(int year); // how the web looks; MODERN without a year

// ---- song ads

struct AdTier {
    std::string_view key;
    i18n::TextOf<"size of an ad"> name;
    int64_t weekly = 0; // dollars
    double lift = 0;    // of the song's streams
    int64_t reach = 0;  // people a week
};
inline constexpr std::array<AdTier, 3> AD_TIERS{{{"starter", "Starter", 1'000, 0.08, 40'000},
                                                 {"boost", "Boost", 5'000, 0.16, 160'000},
                                                 {"max", "Max", 25'000, 0.25, 520'000}}};
inline constexpr std::array<int, 3> AD_WEEKS{2, 4, 8};
inline constexpr int AD_MAX_AGE = 30; // weeks of the song

const AdTier* tier(int position); // 1 to 3, as the save holds it; nullptr for none
int64_t adCost(int tier, int weeks, double prices);
struct AdNumbers {
    int64_t impressions = 0, clicks = 0;
};
AdNumbers adNumbers(int tier, double luck); // of a week

// ---- interest, from 0 to 100

// Both count the plays of a week, so that whoever is heard most is searched for most.
double playerInterest(double popularity, int64_t streams, int stories, int posts);
double artistInterest(double power, int64_t streams);    // a power of 1000 is a popularity of 100
std::vector<int> normalize(std::span<const double> raw); // the largest becomes 100

inline constexpr int BREAKOUT = 20; // a rise that is news; a good career sees one every few years

// ---- suggestions

struct Suggestion {
    std::string text, kind;
    double weight = 0;
};
// What begins with the typed text, then what holds it, the heaviest first; no text twice.
std::vector<Suggestion> rank(std::string_view typed, std::span<const Suggestion>, size_t limit = 6);

// Whether a text holds what was typed, large or small; "%" and "_" stand for anything.
bool holds(std::string_view text, std::string_view typed);

std::string certName(int64_t count); // "3x Platinum"; "" for none

} // namespace game::goggle::model
