#include "week/actions/look.h"

#include "engine/shapes.h"
#include "ui/kit.h"

namespace game::actions::look {

namespace color = ui::theme::color;

Color colorOf(catalog::Group group) {
    const catalog::GroupStyle& style = catalog::GROUPS[size_t(group)];
    return {style.red, style.green, style.blue};
}

Color colorOf(extra::Summary::Tone tone) {
    using Tone = extra::Summary::Tone;
    return tone == Tone::GOOD ? color::good : tone == Tone::BAD ? color::bad : color::hot;
}

void emblem(Group& parent, const Description& offer, double x, double y, double size) {
    Color top = colorOf(offer.group), bottom{top.r * 0.62, top.g * 0.55, top.b * 0.66};
    Ref<Rect> tile = ui::kit::rect(parent, x - size / 2, y - size / 2, size, size, engine::WHITE, 0.28 * size);
    tile->fill = engine::Gradient{top, bottom};
    double room = 0.54 * size;
    if (Ref<Image> image = engine::addImage(parent, offer.icon, room, room)) {
        image->x = x;
        image->y = y;
    }
}

} // namespace game::actions::look
