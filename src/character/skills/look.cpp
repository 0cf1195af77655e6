#include "character/skills/look.h"

#include "character/skills/strings.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/icons.h"
#include "ui/motion.h"
#include "ui/page.h"

#include <cmath>

namespace game::skills::look {

using namespace ui;
namespace color = theme::color;

void Energy::refuse() const {
    functions::shake(figure);
    if (icon) functions::shake(icon);
}

Energy energy(Scene& scene, int value) {
    theme::ScreenRect screen = theme::screen();
    double middle = screen.top + 30;
    Energy energy;
    energy.figure =
        kit::label(scene.view(), std::to_string(value), screen.right - page::MARGIN, middle,
                   {.font = theme::font::black, .size = 17, .color = color::blue, .anchorX = 1, .anchorY = 0.5});
    energy.icon = icons::draw(scene.view(), "energy", energy.figure->x - energy.figure->width() - 12, middle, 17,
                              color::blue);
    rolling(energy.figure, "energy", value);
    return energy;
}

void rolling(Ref<engine::Label> label, const std::string& key, int value) {
    std::string name = "skills." + key + "." + std::to_string(globals.Who);
    motion::countTo(label, motion::remember(name, double(value)), double(value),
                    [](double n) { return std::to_string(std::lround(n)); });
}

double hint(Group& content, double y, double width) {
    Ref<engine::Label> text = kit::label(
        content, strings::SESSION_HINT, width / 2, y + 8,
        {.size = 12, .color = color::textDim, .width = width - 24, .align = Align::CENTER, .anchorX = 0.5});
    return y + text->height() + 16;
}

} // namespace game::skills::look
