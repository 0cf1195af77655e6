#include "character/relationship/tabs.h"

#include "engine/shapes.h"
#include "engine/text.h"

namespace game::relationship::tabs {

using namespace ui;

double section(const Page& page, Group& content, double y, double width, const std::string& heading,
               const std::string& rules) {
    constexpr double SIZE = 22, FINGER = 44;
    double bottom = look::section(content, 4, y, heading), x = width - SIZE / 2 - 4, middle = y + 6;
    Ref<Group> sign = content.add<Group>();
    sign->x = x;
    sign->y = middle;
    sign->add<Circle>(SIZE / 2)->fill = engine::WHITE.withAlpha(0.14);
    kit::label(sign, "i", 0, 0, {.font = theme::font::bold, .size = 13, .anchorX = 0.5, .anchorY = 0.5});
    kit::tapArea(
        content, x - FINGER / 2, middle - FINGER / 2, FINGER, FINGER,
        [page, heading, rules] {
            kit::dialog(page.scene.view(), {.title = heading, .text = rules, .answers = {{"OK"}}});
        },
        sign)
        ->name = "rules";
    return bottom;
}

double card(Ref<Group> inside, double width, double height, const Paint& ground) {
    Ref<Rect> rect = kit::surface(*inside, 0, 0, width, height, {.radius = 18, .paint = ground});
    rect->toBack();
    return inside->y + height + 10;
}

double paragraph(Group& parent, double x, double y, double width, const std::string& text, Color color,
                 Align align) {
    Ref<Label> label = kit::label(
        parent, text, align == Align::CENTER ? x + width / 2 : x, y,
        {.size = 13, .color = color, .width = width, .align = align, .anchorX = align == Align::CENTER ? 0.5 : 0});
    return y + label->height();
}

} // namespace game::relationship::tabs
