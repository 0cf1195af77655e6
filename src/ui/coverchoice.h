// The screen on which a release or a video gets its picture: a plain one, or one of the player's own.
#pragma once

#include "ui/theme.h"

#include <functional>
#include <string>

namespace game::ui::coverchoice {

struct Options {
    std::string title, subtitle;
    std::function<void()> onBack;
    std::string plainFile;                                         // among the resources
    std::function<void(Group& parent, double size)> plain = {};    // or drawn, its top left at (0, 0)
    bool wide = false;                                             // 16:9, for videos
    std::function<double(Group& parent, double width)> terms = {}; // above the picture; answers its height
    std::string orText;                                            // between the two choices
    std::function<void()> onPlain, onUpload;
};
void build(Group& view, const Options& options);

} // namespace game::ui::coverchoice
