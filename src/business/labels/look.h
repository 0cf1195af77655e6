// What the pages of the labels share: the emblem of a label, and cards of text.
#pragma once

#include "ui/kit.h"

#include <string>
#include <vector>

namespace game::labels::look {

Color tint(const std::string& label);
// A record with the label's colour in its middle.
void emblem(Group& parent, const std::string& label, double centerX, double centerY, double size);

struct Line {
    std::string text;
    Color color = ui::theme::color::text;
    double size = 15;
};
// A card with a caption and lines below it. Answers the y of what follows.
double card(Group& content, double y, double width, const std::string& caption, const std::vector<Line>& lines);

} // namespace game::labels::look
