#include "shell/title/look.h"

#include "core/i18n/i18n.h"
#include "core/settings.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/widgets.h"
#include "shell/title/catalog.h"
#include "ui/motion.h"

#include <algorithm>
#include <utility>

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

static bool SEEN = false; // the name, in this run
static constexpr double SPEED = 0.5;

Name name(Group& view) {
    using ui::glowmontlogo::TitleLogo;
    ui::theme::ScreenRect screen = ui::theme::screen();
    bool moves = ui::motion::enabled();
    Name name{.written = std::exchange(SEEN, true) || !moves};
    ui::glowmontlogo::Options options{.width = std::min(0.84 * screen.width, 320.0),
                                      .x = screen.centerX,
                                      .y = screen.top + 0.12 * screen.height,
                                      .speed = name.written ? 0 : SPEED,
                                      .idle = moves,
                                      .spin = moves ? 40.0 : 0};
    ui::glowmontlogo::Options dark = options;
    *dark.x += 1;
    *dark.y += 2.5;
    dark.color = dark.starColor = dark.fretColor = engine::BLACK;
    name.shadow = view.add<TitleLogo>(dark);
    name.shadow->alpha = 0.5;
    options.onComplete = [shadow = name.shadow] { shadow->finish(); };
    name.word = view.add<TitleLogo>(options);

    double y = *options.y + name.word->viewHeight() / 2 + 20;
    name.line = view.add<Group>();
    std::string text = spaced(catalog::SUBTITLE);
    for (double drop : {1.5, 0.0}) {
        Ref<engine::Label> line = ui::kit::label(name.line, text, screen.centerX + drop / 2, y + drop,
                                                 {.font = ui::theme::font::semi,
                                                  .size = 12,
                                                  .color = drop > 0 ? engine::BLACK : ui::glowmontlogo::GOLD,
                                                  .anchorX = 0.5,
                                                  .anchorY = 0.5});
        ui::kit::shrink(line, screen.width - 40, 8, 0.5);
    }
    if (!name.written) {
        name.line->alpha = 0;
        name.line->y = 8;
    }
    name.bottom = y + 10;
    return name;
}

void Name::write() {
    shadow->start();
    word->start();
    if (!written)
        engine::move(line, {.y = 0, .alpha = 1},
                     {.time = 350, .delay = 3600 * SPEED, .easing = engine::ease::outQuad});
}

void Name::destroy() {
    for (Ref<ui::glowmontlogo::TitleLogo> logo : {shadow, word})
        if (logo) logo->destroy();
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
