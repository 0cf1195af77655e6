#include "music/releases/look.h"

#include "engine/shapes.h"
#include "engine/time.h"
#include "ui/icons.h"
#include "ui/motion.h"

namespace game::releases::look {

Color ratingColor(double rating) {
    if (rating >= 8) return {0.13, 0.6, 0.13};
    if (rating >= 6) return {0.2, 0.8, 0.2};
    if (rating >= 4) return {0.93, 0.93, 0};
    if (rating >= 2) return {0.89, 0.51, 0.09};
    return {0.7, 0.13, 0.13};
}

std::string count(int tracks) { return std::to_string(tracks) + (tracks == 1 ? " track" : " tracks"); }

void promotionHint(Group& parent, double x, double y, double size) {
    Ref<Image> icon = ui::icons::draw(parent, "promo", x, y, size);
    if (icon && ui::motion::enabled())
        engine::move(icon, {.alpha = 0.25}, {.time = 2300, .easing = engine::ease::continuousLoop, .times = 0});
}

} // namespace game::releases::look
