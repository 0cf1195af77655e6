// REMOVE: which tattoo the laser takes; it blinks on the character.
#include "character/look/editor.h"
#include "character/tattoos/look.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"

#include <algorithm>

namespace game::tattoos {

namespace {

using namespace ui;
namespace editor = game::look::editor;

class Removal : public Scene {
    std::vector<avatar::Tattoo> tattoos;
    std::vector<Ref<Image>> worn; // on the character, in the same order
    size_t current = 0;
    Ref<Group> picture;
    Ref<Label> place;
    double side = 0; // of the picture

    void create(const Params&) override {
        constexpr double GAP = 8, BELOW = 40, PLACE = 24, PART = 0.7;
        tattoos = store::all(db(), who());
        editor::EditorFrame frame = editor::open(
            view(), {.title = "REMOVE", .onBack = [this] { leaveTo("look_tat"); }, .reserve = look::PRICE_ROOM});
        if (tattoos.empty()) return;
        if (frame.figure) worn = frame.figure->tattoos;
        look::priceButton(view(), store::LASER_PRICE,
                          [this] { look::leave(*this, store::remove(db(), who(), tattoos[current].id)); });

        theme::ScreenRect screen = theme::screen();
        double left = screen.left + page::MARGIN, width = screen.width - 2 * page::MARGIN, top = frame.top + GAP,
               height = screen.bottom - frame.top - frame.previewHeight - BELOW;
        kit::surface(view(), left, top, width, height, {.paint = theme::color::surfaceRaised});
        side = PART * std::min(width, height - PLACE);
        double middle = top + (height - PLACE) / 2;
        picture = view().add<Group>();
        picture->x = screen.centerX;
        picture->y = middle;
        place = kit::label(view(), "", screen.centerX, top + height - 30,
                           {.style = theme::type::headline, .centred = true});
        look::arrows(view(), left, left + width, top + height,
                     [this](int step) { show((current + tattoos.size() + size_t(step)) % tattoos.size()); });
        show(0);
        functions::mask(view());
    }

    void show(size_t index) {
        current = index;
        picture->clear();
        double ground = 1.15 * side;
        kit::surface(picture, -ground / 2, -ground / 2, ground, ground, {.paint = look::skin(db(), who())});
        if (Ref<Image> image = engine::addImage(picture, avatar::pictureOf(tattoos[index]))) {
            double scale = std::min(1.0, side / std::max(image->width(), image->height()));
            image->setSize(image->width() * scale, image->height() * scale);
        } else {
            kit::label(picture, "The picture is gone", 0, 0, {.style = theme::type::subhead, .centred = true});
        }
        place->text = std::to_string(index + 1) + " / " + std::to_string(tattoos.size());
        for (size_t i = 0; i < worn.size(); i++) {
            engine::cancelMotions(worn[i]);
            worn[i]->alpha = tattoos[i].opacity / 100;
        }
        if (index < worn.size())
            engine::move(worn[index], {.alpha = 0}, {.time = 500, .times = 0, .thereAndBack = true});
    }
};

const scenes::Entry<Removal> removal("look_tat_rem");

} // namespace
} // namespace game::tattoos
