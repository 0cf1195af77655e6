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
