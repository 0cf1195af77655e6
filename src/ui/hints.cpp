/*
 * Remembers which cards were dismissed and builds the card for a key that is not among them. The
 * keys are read from disk at first use and kept in one static map, which seen() searches and
 * mark() extends and writes back. card() asks seen() before it draws anything, and its button
 * calls mark(), then takes the card away.
 */
#include "ui/hints.h"

#include "core/preferences.h"
#include "engine/app.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "ui/kit.h"

#include <algorithm>

namespace game::ui::hints {

namespace {

constexpr const char* FILE_NAME = "hints.txt"; // a line "key=1" for each card that was dismissed

preferences::Values& dismissed() {
    static preferences::Values keys = preferences::read(FILE_NAME);
    return keys;
}

} // namespace

// Only the value "1" counts as dismissed. It uses find() because [] would add an empty entry for
// the key, and the next mark() would write that to the file too.
bool seen(const std::string& key) {
    auto found = dismissed().find(key);
    return found != dismissed().end() && found->second == "1";
}

void mark(const std::string& key) {
    dismissed()[key] = std::string("1");
    preferences::write(FILE_NAME, {dismissed().begin(), dismissed().end()});
}

Ref<Group> card(Group& parent, const std::string& key, const std::string& title,
                const std::vector<std::string>& lines) {
    constexpr double INSET = 20, BUTTON = 46;
    constexpr Color DOT{0, 0.8, 0.66};
    if (seen(key)) return {};
    theme::ScreenRect screen = theme::screen();
    double width = std::min(screen.width - 2 * INSET, 340.0), left = screen.centerX - width / 2;
    Ref<Group> hint = parent.add<Group>();

    engine::Box all = engine::app::screen();
    Ref<Rect> veil = kit::rect(hint, screen.centerX - all.width / 2, screen.centerY - all.height / 2, all.width,
                               all.height, engine::BLACK.withAlpha(0.62));
    veil->onTouch([](const engine::Touch&) { return true; });
    veil->onTap([](const engine::Tap&) { return true; });

    Ref<Group> content = hint->add<Group>();
    content->x = left;
    Ref<Label> heading =
        kit::label(content, title, INSET, 22, {.font = theme::font::black, .size = 19, .width = width - 2 * INSET});
    double y = 22 + heading->height() + 12;
    for (const std::string& line : lines) {
        Ref<Circle> dot = content->add<Circle>(3.5);
        dot->x = INSET + 6;
        dot->y = y + 8;
        dot->fill = DOT;
        // The text starts at 20 + 18 = 38 and leaves 20 free at the right, hence 58. Its height is
        // measured because a long line wraps.
        y += kit::label(content, line, INSET + 18, y,
                        {.size = 13.5, .color = theme::color::secondaryLabel, .width = width - 58})
                 ->height() +
             10;
    }
    y += 6;
    kit::button(content, {.label = "GOT IT",
                          .left = INSET,
                          .top = y,
                          .width = width - 2 * INSET,
                          .height = BUTTON,
                          .style = kit::ButtonStyle::FILLED,
                          .onTap =
                              [=] {
                                  mark(key);
                                  hint->remove();
                              }})
        .background->name = "back";
    double height = y + BUTTON + INSET;
    content->y = screen.centerY - height / 2;
    // Drawn last because its height follows from the measured text, then moved behind it.
    kit::surface(content, 0, 0, width, height, {.radius = 22, .paint = theme::color::secondaryGroupedBackground})
        ->toBack();
    return hint;
}

} // namespace game::ui::hints
