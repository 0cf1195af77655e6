/*
 * Works out the drawing area afresh from the visible box, the play area in globals and, unless
 * full is asked for, the safe area.
 */
#include "ui/theme.h"

#include "core/game.h"
#include "engine/app.h"

#include <algorithm>

namespace game::ui::theme {

ScreenRect screen(bool full) {
    engine::Box visible = engine::app::screen();
    double left = visible.x, top = visible.y, width = visible.width, height = visible.height;
    // Each axis is narrowed by itself; a size of 0, or one not below the content's, keeps the
    // visible box.
    if (globals.w > 0 && globals.w < engine::app::contentWidth()) {
        left = globals.oX;
        width = globals.w;
    }
    if (globals.h > 0 && globals.h < engine::app::contentHeight()) {
        top = globals.oY;
        height = globals.h;
    }
    ScreenRect screen;
    screen.fullTop = top;
    screen.fullHeight = height;
    engine::Box safe = engine::app::safeArea();
    if (!full && safe.height > 0) {
        // Bottom comes first, as it needs the old top: 0 to 800 with safe 50 to 770 gives top 50,
        // height 720.
        double bottom = std::min(top + height, safe.bottom());
        top = std::max(top, safe.y);
        height = bottom - top;
    }
    screen.left = left;
    screen.top = top;
    screen.width = width;
    screen.height = height;
    screen.right = left + width;
    screen.bottom = top + height;
    screen.centerX = left + width / 2;
    screen.centerY = top + height / 2;
    screen.fullBottom = screen.fullTop + screen.fullHeight;
    return screen;
}

} // namespace game::ui::theme
