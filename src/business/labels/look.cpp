#include "business/labels/look.h"

#include "business/contracts/catalog.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/page.h"

#include <algorithm>

namespace game::labels::look {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

Color tint(const std::string& label) {
    static constexpr std::array TINTS{color::warning, color::hot,  color::accent, color::blue,
                                      color::purple,  color::gold, color::good};
    auto known = std::ranges::find(contracts::catalog::LABELS, label, &contracts::catalog::Label::name);
    return TINTS[size_t(known - contracts::catalog::LABELS.begin()) % TINTS.size()];
}

void emblem(Group& parent, const std::string& label, double centerX, double centerY, double size) {
    auto disc = [&](double part, Color fill) {
        Ref<Circle> circle = parent.add<Circle>(size / 2 * part);
        circle->x = centerX;
        circle->y = centerY;
        circle->fill = fill;
        circle->takesTouches = false;
    };
    constexpr Color VINYL{0.04, 0.04, 0.05}, GROOVE{0.2, 0.2, 0.22};
    disc(1, GROOVE);
    disc(0.95, VINYL);
    disc(0.78, GROOVE);
    disc(0.75, VINYL);
    disc(0.6, GROOVE);
    disc(0.57, VINYL);
    disc(0.46, tint(label));
    disc(0.09, VINYL);
}

double card(Group& content, double y, double width, const std::string& caption, const std::vector<Line>& lines) {
    constexpr double INSET = 16, PADDING = 14;
    double height = 2 * PADDING + 16;
    for (const Line& line : lines) height += line.size + 9;
    kit::card(content, 0, y, width, height, color::surfaceRaised);
    auto add = [&](const std::string& text, double middle, const char* weight, double size, Color tint) {
        Ref<Label> label =
            kit::label(content, text, INSET, middle, {.font = weight, .size = size, .color = tint, .anchorY = 0.5});
        kit::shrink(label, width - 2 * INSET, 8, 0.5);
        return label;
    };
    add(caption, y + PADDING + 8, font::semi, 13, color::secondaryLabel);
    std::vector<Ref<Label>> labels;
    double bottom = y + PADDING + 16, smallest = 100;
    for (const Line& line : lines) {
        bottom += line.size + 9;
        labels.push_back(add(line.text, bottom - line.size / 2, line.size > 20 ? font::black : font::medium,
                             line.size, line.color));
        smallest = std::min(smallest, labels.back()->size.get());
    }
    for (auto& label : labels) label->size = smallest; // all alike
    return y + height + page::GAP;
}

} // namespace game::labels::look
