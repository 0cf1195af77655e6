// TATTOO: where it goes, how large, how strong; then the needle.
#include "character/look/editor.h"
#include "character/tattoos/look.h"
#include "engine/touch.h"

#include <cstdlib>

namespace game::tattoos {

namespace {

using namespace ui;
namespace editor = game::look::editor;

class Maker : public Scene {
    avatar::Tattoo tattoo;

    void create(const Params& params) override {
        constexpr double PITCH = 50;
        constexpr Color TINT{0.85, 0.85, 0.87};
        int number = params["tat"].whole(1); // the player's own pictures are below 0
        tattoo = {.type = number < 0 ? avatar::Tattoo::OWN_PICTURE : avatar::Tattoo::DESIGN,
                  .id = std::abs(number),
                  .image = std::abs(number)};
        editor::EditorFrame frame = editor::open(view(), {.title = "TATTOO",
                                                          .onBack = [this] { leaveTo("look_tat"); },
                                                          .reserve = look::PRICE_ROOM,
                                                          .draft = tattoo});
        look::priceButton(view(), store::price(tattoo),
                          [this] { look::leave(*this, store::buy(db(), who(), tattoo)); });
        editor::list(view(), frame, params, [&](Group& content, double width) {
            double y = 0;
            auto slider = [&](const char* label, double avatar::Tattoo::*value) {
                editor::slider(content, 0, y, width,
                               {.label = label,
                                .tint = TINT,
                                .value = tattoo.*value,
                                .suffix = "",
                                .onChange = [this, value, figure = frame.figure](double now) {
                                    tattoo.*value = now;
                                    if (figure && figure->draft)
                                        avatar::placeTattoo(figure->draft, tattoo, figure->x, figure->baseY,
                                                            figure->scale);
                                }});
                y += PITCH;
            };
            slider("SIZE", &avatar::Tattoo::size);
            slider("X", &avatar::Tattoo::x);
            slider("Y", &avatar::Tattoo::y);
            slider("ROTATION", &avatar::Tattoo::rotation);
            slider("OPACITY", &avatar::Tattoo::opacity);
            return y;
        });
        functions::mask(view());
    }
};

const scenes::Entry<Maker> maker("look_tat_make");

} // namespace
} // namespace game::tattoos
