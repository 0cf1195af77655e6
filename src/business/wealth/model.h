// Investments that go up and down, brands that pay for a face, and prices that rise with the years.
#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace game {
class Random;
namespace difficulty::profiles {
struct DifficultyProfile;
}
} // namespace game

namespace game::wealth::model {

using difficulty::profiles::DifficultyProfile;

inline constexpr double START_PRICE = 100;
inline constexpr int HISTORY = 52; // prices that are kept

struct AssetSpec {
    std::string_view key, label, note;
    double drift = 0, volatility = 0; // a week
    double rent = 0;                  // a week, as a part of the value
};
inline constexpr std::array<AssetSpec, 4> ASSETS{
    {{"index", "INDEX FUND", "SLOW AND STEADY", 0.0015, 0.012, 0},
     {"estate", "REAL ESTATE", "RENT EVERY WEEK", 0.0012, 0.006, 0.0006},
     {"startup", "STARTUP STAKE", "TEN-FOLD OR NOTHING", 0, 0.04, 0},
     {"coin", "COIN", "WILD RIDE", 0.001, 0.09, 0}}};
const AssetSpec* asset(std::string_view key); // nullptr for none

enum class Event { NONE, EXIT, COLLAPSE, RALLY, CRASH };
struct Step {
    double price = START_PRICE;
    Event event = Event::NONE;
};
Step step(const AssetSpec&, double price, Random&, const DifficultyProfile* = nullptr);
int64_t rent(const AssetSpec&, double value);
double change(double price, std::optional<double> previous); // per cent

// ---- brand deals

inline constexpr std::array<std::string_view, 6> BRANDS{
    // the last one needs the internet
    "STREET WEAR CO", "NITRO ENERGY", "AIRFLEX SNEAKERS", "SOUNDCORE HEADPHONES", "VELOCITY MOTORS", "STREAMBOX"};
inline constexpr std::array<int, 3> DEAL_WEEKS{12, 24, 48};
inline constexpr int OFFER_WEEKS = 4, MAX_ACTIVE = 2, MIN_TIER_SCORE = 4;

struct BrandOffer {
    std::string brand;
    int weeks = 0;
    bool morals = false; // a scandal ends the deal
    int64_t pay = 0;     // a week
};
int64_t dealPay(int tierScore, double pay, bool morals);
double offerChance(int tierScore);
struct Reputation {
    double factor = 1;  // of the chance
    bool morals = true; // good enough for a morality clause
};
std::optional<BrandOffer> rollOffer(Random&, int tierScore, double pay, int running, int open,
                                    const Reputation& = {}, bool online = true);

// ---- prices

double inflation(int years, const DifficultyProfile* = nullptr);

} // namespace game::wealth::model
