#include "week/actions/look.h"

#include "engine/shapes.h"
#include "ui/kit.h"

#include <map>

namespace game::actions::look {

namespace color = ui::theme::color;

namespace {

struct Scenery {
    const char *thing, *place; // painted pictures
};
const std::map<int, Scenery> SCENERY{{2, {"a4.png", "shoot/streets.jpg"}},
                                     {3, {"safe.png", "shoot/streets.jpg"}},
                                     {4, {"cassette.png", "houses/7.jpg"}},
                                     {5, {"notebook.png", "houses/14.jpg"}},
                                     {6, {"a6.png", "shoot/club.jpg"}},
                                     {7, {"a3.png", "shoot/studio.jpg"}},
                                     {8, {"a5.png", "shoot/stadium.jpg"}},
                                     {9, {"a7.png", "courtroom.jpg"}},
                                     {10, {"flame.png", "shoot/streets.jpg"}},
                                     {11, {"a8.png", "shoot/streets.jpg"}},
                                     {12, {"loveletter.png", "shoot/club.jpg"}},
                                     {13, {"piggy.png", "shoot/mansion.jpg"}},
                                     {14, {"a2.png", "shoot/studio.jpg"}},
                                     {15, {"awards/mvmas.png", "houses/2.jpg"}},
                                     {16, {"a2.png", "houses/10.jpg"}},
                                     {17, {"clapper.png", "shoot/abroad.jpg"}},
                                     {18, {"gavel.png", "courtroom.jpg"}},
                                     {19, {"a4.png", "shoot/streets.jpg"}},
                                     {20, {"escape/chain.png", "shoot/streets.jpg"}},
                                     {21, {"tour1.png", "shoot/stadium.jpg"}},
                                     {22, {"headphones.png", "shoot/club.jpg"}},
                                     {23, {"a2.png", "shoot/stadium.jpg"}},
                                     {24, {"snapshot.png", "shoot/beach.jpg"}},
                                     {25, {"awards/culture.png", "houses/9.jpg"}},
                                     {26, {"awards/classic.png", "shoot/studio.jpg"}},
                                     {27, {"notebook.png", "houses/3.jpg"}},
                                     {28, {"a6.png", "shoot/streets.jpg"}},
                                     {29, {"loveletter.png", "shoot/studio.jpg"}},
                                     {30, {"lp.png", "houses/7.jpg"}},
                                     {31, {"tea.png", "houses/6.jpg"}},
                                     {32, {"awards/mvmas.png", "houses/14.jpg"}},
                                     {33, {"flame.png", "shoot/beach.jpg"}},
                                     {34, {"snapshot.png", "veh/19.jpg"}},
                                     {35, {"cassette.png", "houses/9.jpg"}},
                                     {36, {"flame.png", "shoot/club.jpg"}},
                                     {37, {"piggy.png", "veh/19.jpg"}},
                                     {38, {"a4.png", "shoot/mansion.jpg"}},
                                     {39, {"tour3.png", "shoot/beach.jpg"}},
                                     {40, {"tea.png", "houses/11.jpg"}},
                                     {41, {"a2.png", "houses/9.jpg"}},
                                     {42, {"awards/pmas.png", "shoot/beach.jpg"}},
                                     {43, {"headphones.png", "houses/3.jpg"}}};

Scenery sceneryOf(int type) {
    auto found = SCENERY.find(type);
    return found == SCENERY.end() ? Scenery{"clapper.png", "shoot/streets.jpg"} : found->second;
}

} // namespace

Color colorOf(catalog::Group group) {
    const catalog::GroupStyle& style = catalog::GROUPS[size_t(group)];
    return {style.red, style.green, style.blue};
}

Color colorOf(extra::Summary::Tone tone) {
    using Tone = extra::Summary::Tone;
    return tone == Tone::GOOD ? color::good : tone == Tone::BAD ? color::bad : color::hot;
}

void emblem(Group& parent, int type, double x, double y, double size) {
    if (Ref<Image> image = engine::addImage(parent, std::string("images/") + sceneryOf(type).thing, size, size)) {
        image->x = x;
        image->y = y;
        image->takesTouches = false;
    }
}

void place(Group& parent, int type, double width, double height, double radius, Color tint) {
    auto sheet = [&](const Paint& paint) {
        Ref<Rect> rect = ui::kit::rect(parent, 0, 0, width, height, engine::WHITE, radius);
        rect->fill = paint;
        rect->takesTouches = false;
        return rect;
    };
    sheet(engine::PictureFill{.file = std::string("images/") + sceneryOf(type).place});
    // At night, in the light of its kind of offer.
    sheet(Color{0.62 + 0.25 * tint.r, 0.56 + 0.25 * tint.g, 0.68 + 0.25 * tint.b})->blend = engine::Blend::MULTIPLY;
    sheet(engine::Gradient{Color{0.05, 0.03, 0.09, 0.12}, Color{0.05, 0.03, 0.09, 0.94}});
}

} // namespace game::actions::look
