#include "ui/difficulty_bar.h"

#include "core/difficulty/profiles.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/even.h"
#include "ui/kit.h"
#include "ui/page.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace game::difficulty::bar {

std::function<double(int position)> draw(Group& group, double centerX, double centerY, double width,
                                         double height) {
    namespace color = ui::theme::color;
    constexpr std::array COLORS{color::good, color::gold, color::bad, ui::page::accent::purple};
    constexpr size_t COUNT = profiles::LEVELS.size();
    double left = centerX - width / 2, top = centerY - height / 2, segment = width / COUNT;
    double radius = 0.3 * height;
    auto lighter = [](Color c) {
        auto up = [](double part) { return part + (1 - part) * 0.3; };
        return Color{up(c.r), up(c.g), up(c.b), c.a};
    };
    for (size_t i = 0; i < COUNT; i++) {
        // Round only at the bar's own ends.
        double first = i == 0 ? radius : 0, last = i + 1 == COUNT ? radius : 0;
        Ref<engine::Rect> ground =
            ui::kit::rect(group, left + double(i) * segment, top, segment, height, COLORS[i]);
        ground->corners = {first, last, last, first};
        Ref<engine::Rect> light =
            ui::kit::rect(group, left + double(i) * segment, top, segment, height / 2, lighter(COLORS[i]));
        light->corners = {first, last, 0, 0};
    }
    auto positionOf = [=](int position) { return left + (position - 0.5) * segment; };
    std::vector<Ref<engine::Label>> names;
    for (size_t i = 0; i < COUNT; i++) {
        std::string name = engine::utf8::upper(profiles::get(profiles::LEVELS[i]).name);
        Ref<engine::Label> label = ui::kit::label(
            group, name, positionOf(int(i) + 1), top + 1.2 * height + 9,
            {.font = ui::theme::font::black, .size = 11, .color = color::textDim, .anchorX = 0.5, .anchorY = 0.5});
        if (label->width() > segment - 6)
            label->size = std::max(7.0, std::floor(11 * (segment - 6) / label->width()));
        names.push_back(label);
    }
    ui::even(names);
    return positionOf;
}

} // namespace game::difficulty::bar
