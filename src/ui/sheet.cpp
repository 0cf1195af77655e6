/*
 * Puts a panel over a veil that darkens the whole screen, both in one group that stands and falls
 * with the sheet. open slides the panel up and makes the veil close the sheet; onLeave gives the
 * veil another handler, and then wraps a handler so that closing comes first. close removes the
 * group, after the way down if motion is enabled. Handlers keep copies of the Sheet, which refer
 * to the same objects.
 */
#include "ui/sheet.h"

#include "engine/app.h"
#include "engine/shapes.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "ui/motion.h"

namespace game::ui::sheet {

Sheet open(Group& parent, double height, Color ground) {
    constexpr double RADIUS = 18;
    theme::ScreenRect screen = theme::screen();
    engine::Box edge = engine::app::screen();
    Sheet sheet{.group = parent.add<Group>()};
    sheet.veil = kit::rect(sheet.group, edge.x, edge.y, edge.width, edge.height, engine::BLACK.withAlpha(0.6));
    sheet.veil->onTouch([](const engine::Touch&) { return true; });
    sheet.panel = sheet.group->add<Group>();
    double top = screen.bottom - height;
    // The lower corners lie outside the screen.
    Ref<Rect> panel =
        kit::rect(sheet.panel, screen.left, 0, screen.width, screen.fullBottom - top + 2 * RADIUS, ground, RADIUS);
    panel->onTouch([](const engine::Touch&) { return true; });
    panel->onTap([](const engine::Tap&) { return true; });
    kit::rect(sheet.panel, screen.centerX - 18, 8, 36, 4, engine::WHITE.withAlpha(0.25), 2);
    // The final place, which stands if motion is off; otherwise the panel is put below the screen
    // next and moves back here.
    sheet.panel->y = top;
    sheet.onLeave([sheet] { sheet.close(); });
    if (motion::enabled()) {
        motion::fadeIn(sheet.veil, 200);
        sheet.panel->y = screen.fullBottom;
        engine::move(sheet.panel, {.y = top}, {.time = 260, .easing = engine::ease::outCubic});
    }
    return sheet;
}

void Sheet::onLeave(kit::Handler handler) const {
    // This also drops the touch handler, so it has to be set again.
    veil->clearHandlers();
    veil->onTouch([](const engine::Touch&) { return true; });
    veil->onTap([handler = std::move(handler)](const engine::Tap&) {
        handler();
        return true;
    });
    veil->name = "back";
}

void Sheet::close() const {
    if (!group) return;
    if (!motion::enabled()) return group->remove();
    // Without handlers a second tap can't start another closing during the way down.
    veil->clearHandlers();
    engine::move(veil, {.alpha = 0}, {.time = 180});
    engine::move(panel, {.y = theme::screen().fullBottom},
                 {.time = 200, .easing = engine::ease::inQuad, .done = [group = group] {
                      // The screen may have been left meanwhile, and the group with it.
                      if (group) group->remove();
                  }});
}

kit::Handler Sheet::then(kit::Handler handler) const {
    return [sheet = *this, handler = std::move(handler)] {
        sheet.close();
        if (handler) handler();
    };
}

} // namespace game::ui::sheet
