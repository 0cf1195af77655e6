#include "shell/title/look.h"

#include "core/i18n/i18n.h"
#include "core/settings.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/widgets.h"

#include <algorithm>

namespace game::title::look {

Ref<Group> studio(Group& view) {
    constexpr double ASPECT = 2160.0 / 1770;
    ui::theme::ScreenRect screen = ui::theme::screen();
    double width = 2 * screen.width, height = screen.fullHeight * 0.82;
    Ref<Group> place = view.add<Group>();
    place->x = screen.left;
    place->y = screen.fullBottom - height;
    place->clip = engine::Box{0, 0, width, height};
    double wide = std::max(width, height * ASPECT);
    if (Ref<Image> picture = engine::addImage(place, "studio.jpg", wide, wide / ASPECT)) {
        picture->x = width / 2;
        picture->y = height / 2;
    }
    return place;
}

Ref<Image> beam(Group& view) {
    Ref<Image> light = engine::addImage(view, "images/film/shaft.png", 150, ui::theme::screen().fullHeight * 0.56);
    if (light) light->anchorY = 0.03;
    return light;
}

Size playSize() { return {std::min(210.0, ui::theme::screen().width - 90), 64}; }

Ref<Image> glow(Group& view) {
    Size button = playSize();
    return engine::addImage(view, "images/glow.png", button.width * 1.7, button.height * 3.1);
}

ui::kit::Glass card(Group& view) {
    constexpr double HEIGHT = 122;
    ui::theme::ScreenRect screen = ui::theme::screen();
    return ui::kit::glass(view, screen.left + 16, screen.bottom - 58 - HEIGHT, screen.width - 32, HEIGHT);
}

void prepare(Group& view) {
    Ref<Group> hidden = view.add<Group>();
    studio(hidden);
    beam(hidden);
    glow(hidden);
    card(hidden);
    hidden->toBack();
}

std::string spaced(const std::string& text) {
    std::string translated = i18n::tr(text), out;
    if (i18n::isRTL()) return translated; // its letters hold on to each other
    for (size_t at = 0; at < translated.size();) {
        size_t next = engine::utf8::next(translated, at);
        out += (out.empty() ? "" : "\u2009") + translated.substr(at, next - at);
        at = next;
    }
    return out;
}

void visit(Group& view, const std::string& setting) {
    if (!engine::device::openLink(settings::get(setting))) ui::kit::toast(view, "NOT AVAILABLE YET");
}

} // namespace game::title::look
