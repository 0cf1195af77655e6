/*
 * Gives a colour to each kind of offer and tone of summary, and draws an offer's picture either as
 * a small emblem or as the ground of a card.
 */
#include "week/actions/look.h"

#include "engine/shapes.h"
#include "ui/kit.h"

namespace game::actions::look {

namespace color = ui::theme::color;

Color colorOf(catalog::Group group) {
    const catalog::GroupStyle& style = catalog::GROUPS[size_t(group)];
    return {style.red, style.green, style.blue};
}

Color colorOf(catalog::Summary::Tone tone) {
    using Tone = catalog::Summary::Tone;
    return tone == Tone::GOOD ? color::good : tone == Tone::BAD ? color::bad : color::hot;
}

void emblem(Group& parent, const Description& offer, double x, double y, double size) {
    if (Ref<Image> image = engine::addImage(parent, std::string("images/") + offer.thing, size, size)) {
        image->x = x;
        image->y = y;
        image->takesTouches = false;
    }
}

// Lays three sheets of the card's full size, and their order matters: the picture, then a colour
// multiplied into it, then a dark gradient over both. With tint.r at 1 the red is scaled by 0.87,
// with 0 by 0.62. None of them takes touches.
void place(Group& parent, const Description& offer, double width, double height, double radius, Color tint) {
    auto sheet = [&](const Paint& paint) {
        Ref<Rect> rect = ui::kit::rect(parent, 0, 0, width, height, engine::WHITE, radius);
        rect->fill = paint;
        rect->takesTouches = false;
        return rect;
    };
    sheet(engine::PictureFill{.file = std::string("images/") + offer.place});
    // At night, in the light of its kind of offer.
    sheet(Color{0.62 + 0.25 * tint.r, 0.56 + 0.25 * tint.g, 0.68 + 0.25 * tint.b})->blend = engine::Blend::MULTIPLY;
    sheet(engine::Gradient{Color{0.05, 0.03, 0.09, 0.12}, Color{0.05, 0.03, 0.09, 0.94}});
}

} // namespace game::actions::look
