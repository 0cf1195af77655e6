// The four difficulty levels of a career and the factors by which each bends the game.
#pragma once

#include <array>
#include <optional>
#include <string_view>

namespace game::difficulty::profiles {

// Most factors multiply what a feature gives, 1 leaving it as it is; the others are chances, rates, time scales in
// weeks, exponents or thresholds.
struct DifficultyProfile {
    std::string_view name;
    double scReach, scBreakthrough, scPay; // the upload platform
    double reach, conversion;              // listeners an artist can have, and how many of them become fans
    double fanDecay, casualDecay, tail;    // how long a release stays fresh, and the part that never fades
    double churn;                          // share of the fans that leave in a week
    double playlist, viral, noise;
    double albums;
    double pay, upkeep, fines, risk, prices, rivals, bars;
    double gate, tourSlack;
    double minStreams; // yearly streams below which the largest service doesn't pay for a song
    double promoCurve; // power to which the lift of a paid promotion is raised
    // Soft weekly ceilings; an artist ceiling of 0 is none. That of a release lies above what the rivals' hits
    // reach, or no song of the player could ever lead a chart.
    double releaseCeiling, artistCeiling;
    double fatigue; // discovery of a song for each other song released shortly before it
    double videoPop, releasePop;
    double streamPay, incomeScale, investReturn;
    double lifestyle, wealthTax;
    std::optional<double> topTax; // none: the ordinary brackets
    double followerCurve;
};

// The level keys as `data.level` holds them: Easy, Medium, Hard, Legend.
inline constexpr std::array<double, 4> LEVELS{1, 0.6, 0.25, 0.1};

const DifficultyProfile& get(double level); // that of the nearest key; on a tie the easier one
int position(double level);                 // 1 to 4

} // namespace game::difficulty::profiles
