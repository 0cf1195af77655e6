// Seasons of the year, and the challenges of a month and of a real day: which one comes when, and how far it is.
#pragma once

#include "career/genres.h"
#include "progress/goals/metrics.h"

#include <cstdint>
#include <functional>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

namespace game::liveops::model {

using goals::metrics::CareerFigures;

// ---- seasons

struct Season {
    const char *key, *name;
    int first, last; // weeks of the year
    const char* line;
    struct Boost {
        std::string_view genre; // "*" for all
        double mult;
    };
    std::vector<Boost> boosts;
    const char* analogLine = nullptr; // before the internet, where it says something else
};
const Season& seasonOf(int week);
const Season* startsIn(int week);
int weeksLeft(int week);
std::vector<genres::Trend> trends(int week, std::span<const std::string_view> genres);

// ---- challenges

struct Challenge {
    const char* key;
    double CareerFigures::*metric; // none: counts the songs for which `songs` holds, released or not
    enum { ADD, GROW } kind;       // by so many, or by such a part of what was there
    double amount;
    const char* text;
    const char* songs = nullptr;
    bool online = false; // nobody follows anybody before the internet
};

std::string text(const Challenge&, bool analog); // nobody streams before the internet

inline constexpr int WEEKS = 4; // from one challenge to the next
inline constexpr int REWARD_POPULARITY = 1;
inline constexpr int STREAK_EVERY = 7; // days
inline constexpr int REWARD_CASH = 500, REWARD_STREAK = 3500;

const Challenge* weekly(std::string_view key);
const Challenge* daily(std::string_view key);

bool opens(int week);
// Each may be asked whether it can be done now: if not, the next one comes in its place, or none.
using Possible = std::function<bool(const Challenge&)>;
const Challenge* pick(int abs, const Possible& = {});
const Challenge* pickDaily(int64_t day, const Possible& = {});

double progress(const Challenge&, double start, double now); // 0 to 1

int64_t today(); // days since 1970
struct Day {
    int64_t day = 0;
    int streak = 1;
    bool done = false;
};
int nextStreak(const std::optional<Day>& before, int64_t today);

} // namespace game::liveops::model
