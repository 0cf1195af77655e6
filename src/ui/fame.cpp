/*
 * Turns a tier into a badge's colour and number; a tier outside 1 to 12 gets grey and "0", and
 * tier 12 reads "1".
 */
#include "ui/fame.h"

namespace game::ui::fame {

FameStyle style(int tier) {
    constexpr Color CYAN{0, 0.75, 0.91}, GREEN{0.35, 0.76, 0.05}, AMBER{0.92, 0.63, 0}, BROWN{0.65, 0.35, 0},
        RED{0.82, 0.15, 0.07}, GREY{0.64, 0.64, 0.64};
    if (tier < 1 || tier >= NO_TIER) return {GREY, "0"};
    Color color = tier == 1 ? CYAN : tier <= 4 ? GREEN : tier <= 7 ? AMBER : tier <= 10 ? BROWN : RED;
    return {color, std::to_string(NO_TIER - tier)};
}

} // namespace game::ui::fame
