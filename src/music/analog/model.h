// How a song gets on the air, who hears it, and what records that sells.
#pragma once

#include <array>
#include <cstdint>
#include <optional>

namespace game::analog::model {

inline constexpr double REFERENCE_APPEAL = 1.8; // of an ordinary song

// Spins of a song on a station in a week; `fit` is that of its genre, `lift` that of a radio tour.
int spins(double appeal, int age, double popularity, double fit, double lift = 1);
int64_t radioReach(int spins, double audience, double popularity);

int tvLevel(double skill, double popularity, int age, int year); // 1 (none) to 4
int plays(int level);
int64_t tvViewers(int level, double popularity);

double lift(int spins, int plays); // of the streams, 1 to 2

// Records. Formats stand in the order of era::history::FORMAT_NAMES.
using Units = std::array<int64_t, 3>;
using Formats = std::array<bool, 3>;

int64_t singleUnits(int64_t plays);
struct Split {
    Units units{};
    int64_t total = 0;
};
// Half of the buyers of a format that isn't pressed take another.
Split splitFormats(int64_t units, const std::array<double, 3>& shares, const std::optional<Formats>& pressed = {});
int64_t pay(const Units& units, bool single);
int64_t pressingCost(const Formats& formats, double priceFactor = 1, bool single = false);

} // namespace game::analog::model
