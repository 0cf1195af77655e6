// What the home studio can be made of: four pieces of equipment, each in levels, and colours for the room.
#pragma once

#include "engine/value.h"
#include "music/studio/strings.h"

#include <array>
#include <cstdint>
#include <span>

namespace game::studio::catalog {

struct Level {
    double value;      // what a song gains by it, up to 10
    int64_t price = 0; // of the next level; 0 at the top
};

inline constexpr std::array<Level, 8> MICROPHONES{
    {{1, 200}, {1.7, 750}, {3.2, 1'600}, {4.6, 4'500}, {5.9, 11'000}, {6.7, 29'000}, {8.6, 58'000}, {10}}};
inline constexpr std::array<Level, 8> SPEAKERS{
    {{1, 600}, {1.9, 1'900}, {3.3, 4'400}, {4.6, 9'800}, {5.9, 18'000}, {6.8, 45'000}, {9.1, 63'000}, {10}}};
inline constexpr std::array<Level, 7> LAPTOPS{
    {{1.4, 500}, {2.7, 1'600}, {4.2, 4'300}, {6.3, 9'900}, {7.1, 19'000}, {8.4, 38'000}, {10}}};
inline constexpr std::array<Level, 10> ACOUSTICS{{{1, 500},
                                                  {1.5, 1'100},
                                                  {2.4, 3'400},
                                                  {3.5, 8'100},
                                                  {4.9, 15'000},
                                                  {6.2, 26'000},
                                                  {7.3, 40'000},
                                                  {7.9, 68'000},
                                                  {8.5, 131'000},
                                                  {10}}};

enum class Equipment { MICROPHONE, LAPTOP, SPEAKERS, ACOUSTICS };
struct Piece {
    Equipment equipment;
    strings::Equipment name;
    const char* icon;
    std::span<const Level> levels;
};
inline constexpr std::array<Piece, 4> PIECES{{{Equipment::MICROPHONE, strings::MICROPHONE, "mic", MICROPHONES},
                                              {Equipment::LAPTOP, strings::LAPTOP, "grid", LAPTOPS},
                                              {Equipment::SPEAKERS, strings::SPEAKERS, "sound-on", SPEAKERS},
                                              {Equipment::ACOUSTICS, strings::ACOUSTICS, "studio", ACOUSTICS}}};

using engine::Color;
inline constexpr std::array<Color, 12> WALL_COLORS{{{0.97, 0.97, 0.97},
                                                    {0.16, 0.17, 0.17},
                                                    {0.01, 0.46, 0.85},
                                                    {0.36, 0.72, 0.36},
                                                    {0.36, 0.75, 0.87},
                                                    {0.94, 0.68, 0.31},
                                                    {0.85, 0.33, 0.31},
                                                    {0.58, 0.75, 0.55},
                                                    {0.93, 0.38, 0.02},
                                                    {0.88, 0.68, 0.45},
                                                    {0.73, 0.62, 0.73},
                                                    {0.94, 0.99, 0.72}}};
inline constexpr std::array<Color, 15> WOODS{{{0.55, 0.35, 0.17},
                                              {1, 0.65, 0.31},
                                              {0.63, 0.32, 0.18},
                                              {0.8, 0.52, 0},
                                              {0.55, 0.27, 0.07},
                                              {0.33, 0.2, 0.07},
                                              {0.4, 0.27, 0.2},
                                              {0.2, 0.13, 0.07},
                                              {0.6, 0.4, 0.2},
                                              {0.8, 0.67, 0.4},
                                              {0.36, 0.16, 0.02},
                                              {0.51, 0.29, 0.04},
                                              {0.72, 0.44, 0.13},
                                              {0.55, 0.43, 0.17},
                                              {0.83, 0.73, 0.49}}};
inline constexpr int WALLS = WALL_COLORS.size(), DESKS = WOODS.size() + WALL_COLORS.size();

// Styles count from 1.
constexpr Color wallColor(int style) { return WALL_COLORS[size_t(style - 1)]; }
constexpr Color deskColor(int style) {
    return size_t(style) <= WOODS.size() ? WOODS[size_t(style - 1)] : wallColor(style - int(WOODS.size()));
}

} // namespace game::studio::catalog
