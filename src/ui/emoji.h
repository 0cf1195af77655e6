// A small set of emoji that are shown as pictures, in front of a label or within a line.
#pragma once

#include "ui/kit.h"

namespace game::ui::emoji {

std::string file(const std::string& emoji); // its picture, or "" for one that has none

struct Part {
    bool emoji = false;
    std::string text;
};
std::vector<Part> parts(const std::string& text);

Ref<Image> draw(Group& parent, const std::string& emoji, double x, double y, double size); // centred

struct InlineOptions {
    double size = 14;
    std::string font;
    std::optional<Color> color;
    double anchorX = 0;
    double maxWidth = 0, minSize = 7; // the text gets smaller to fit
};
struct Line {
    Ref<Group> group;
    double width = 0;
};
Line inline_(Group& parent, const std::string& text, double x, double y, const InlineOptions& options = {});

} // namespace game::ui::emoji
