/*
 * Resets the shared palette to its dark defaults and, if the preference is exactly "light",
 * overwrites the colours that differ by day. Anything already drawn needs drawing anew to follow.
 */
#include "ui/ios/palette.h"

#include "ui/phone_prefs.h"

namespace game::ui::ios {

bool applyAppearance() {
    light = phone_prefs::get("appearance") == "light";
    C = {};
    if (!light) return false;
    C.ground = {0.949, 0.949, 0.969};
    C.cell = {1, 1, 1};
    C.cellPressed = {0.82, 0.82, 0.85};
    C.separator = {0.78, 0.78, 0.8, 0.9};
    C.text = {0, 0, 0};
    C.secondary = {0.47, 0.47, 0.5};
    C.tertiary = {0.75, 0.75, 0.78};
    C.blue = {0, 0.48, 1};
    C.green = {0.2, 0.78, 0.35};
    C.switchOff = {0.89, 0.89, 0.91};
    C.field = {0.46, 0.46, 0.5, 0.12};
    C.bar = {0.97, 0.97, 0.98, 0.94};
    return true;
}

} // namespace game::ui::ios
