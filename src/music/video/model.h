// What a planned video will cost and be worth, what its views bring, and how a short clip fares. Whoever calls
// draws the chances.
#pragma once

#include "music/video/catalog.h"

#include <optional>
#include <string>

namespace game::video::model {

inline constexpr double TOP_DIRECTOR = 15; // earns all of a director's points
inline constexpr double REACH_TOP = 12;    // of the videos that are made here
inline constexpr double AD_RATE = 0.0008;  // dollars for a view

struct VideoPlan {
    std::string genre = "Pop"; // of the charts
    std::string concept_ = "performance", theme = "love", location = "studio", cast = "none";
    std::string director;
    int64_t price = 0; // the director's
    double dir = 1;    // and reach
    double budget = 1;
    int split = 50;
    int events = 0;       // points of quality that the shoot has won or lost so far
    double marketing = 0; // the same for the talk about it
};

// The catalog's entries, or the plainest ones for keys that it doesn't know.
const catalog::Concept& concept_(std::string_view key);
const catalog::Location& location(std::string_view key);
const catalog::Cast& cast(std::string_view key);
const catalog::Hook& hook(std::string_view key);

struct Stars {
    int concept_ = 2, theme = 2;
};
Stars stars(std::string_view genre, std::string_view concept_, std::string_view theme);

int quality(const VideoPlan&); // 1 to 100
int64_t cost(const VideoPlan&, double prices = 1);
int weeks(const VideoPlan&);
int64_t discounted(int64_t price, int off); // a director's price, by the per cent that a label saves
int hype(const VideoPlan&);                 // 0 to 6

// How far a video of that quality reaches, and back for those that were made before there was a quality.
double dirFromQuality(double quality);
int qualityFromDir(double dir);

// ---- live sessions and lyric videos

int extraQuality(std::string_view kind, double skill = 5);
double extraReach(std::string_view kind, double quality); // the part of a song's casual listeners
double directorForReach(double ratio);                    // whose videos reach that part

// ---- views

int64_t adRevenue(double views, double scale = 1);
int64_t subscribers(double views, double quality = 50);
struct Engagement {
    int64_t likes = 0, comments = 0;
};
Engagement engagement(double views, double quality = 50);
int plaque(int64_t views);    // 1 to 3 in catalog::PLAQUES, or 0
int milestone(int64_t views); // 1 to 3 in catalog::MILESTONES, or 0

// ---- short clips

double songFactor(double luck, double quality); // what the song itself does for them
double shortChance(std::string_view hook, double song, double followers, double viral);
struct Boost {
    double lift = 1;
    int weeks = 0;
};
Boost shortBoost(std::string_view hook, double roll = 0.5);

// ---- on the set

// What happens in a week of shooting, or nullptr.
const catalog::Event* event(const VideoPlan&, double roll = 1, double pick = 0);
struct ChoiceEffect {
    int64_t cost = 0; // before the difficulty's prices
    int quality = 0, weeks = 0;
    double marketing = 0, scandal = 0;
};
ChoiceEffect applyChoice(const VideoPlan&, const catalog::Event*, int choice = 1);

} // namespace game::video::model
