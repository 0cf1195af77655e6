// The grounds of the phone's screen, in the order in which the player chooses among them.
#pragma once

#include "ui/theme.h"

#include <array>
#include <string>
#include <vector>

namespace game::ui::iphone {

struct Wallpaper {
    const char* key;
    Color top, bottom;
    const char* name;
    int frames = 0; // of a live one

    // Live ones are played from sheets of frames, dark enough to stand behind icons. All loop without a seam.
    static constexpr int COLUMNS = 11, ROWS = 6, PER_SECOND = 10;
    static constexpr double WIDTH = 180, HEIGHT = 300; // of a frame
    bool live() const { return frames > 0; }
    std::string kind() const { return live() ? "Live" : "Still"; }
    std::vector<std::string> sheets() const;
    std::string thumb() const; // "" of a still one
};

inline constexpr std::array WALLPAPERS{
    Wallpaper{"waves", {0.05, 0.25, 0.3}, {0.02, 0.1, 0.14}, "Waves", 198},
    Wallpaper{"marble", {0.85, 0.3, 0.4}, {0.2, 0.25, 0.6}, "Marble", 149},
    Wallpaper{"ink", {0.45, 0.2, 0.85}, {0.9, 0.55, 0.95}, "Ink", 188},
    Wallpaper{"coast", {0.1, 0.35, 0.38}, {0.3, 0.3, 0.28}, "Coast", 188},
    Wallpaper{"bubble", {0.02, 0.02, 0.04}, {0.4, 0.3, 0.6}, "Bubble", 188},
    Wallpaper{"ripples", {0.15, 0.3, 0.55}, {0.05, 0.12, 0.28}, "Ripples", 114},
    Wallpaper{"dusk", {0.16, 0.09, 0.36}, {0.78, 0.26, 0.42}, "Dusk"},
    Wallpaper{"midnight", {0.05, 0.07, 0.18}, {0, 0}, "Midnight"},
    Wallpaper{"sunrise", {0.99, 0.62, 0.3}, {0.8, 0.2, 0.45}, "Sunrise"},
    Wallpaper{"mint", {0.4, 0.85, 0.7}, {0.05, 0.35, 0.4}, "Mint"},
    Wallpaper{"ocean", {0.2, 0.55, 0.95}, {0.05, 0.12, 0.4}, "Ocean"},
};

const Wallpaper* wallpaper(const std::string& key); // or nothing, as for "photo"
std::string liveKey();                              // the chosen one if it is live, or ""

} // namespace game::ui::iphone
