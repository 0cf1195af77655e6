// TATTOO: where it goes, how large, how strong; then the needle. The finger moves it on the skin itself.
#include "character/look/editor.h"
#include "character/tattoos/look.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

namespace game::tattoos {

namespace {

using namespace ui;
namespace editor = game::look::editor;

class Maker : public Scene {
    avatar::Tattoo tattoo;
    editor::EditorFrame frame;
    Ref<engine::ScrollView> sliders;
    double room = 0; // their width

    void create(const Params& params) override {
        int number = params["tat"].whole(1); // the player's own pictures are below 0
        tattoo = {.type = number < 0 ? avatar::Tattoo::OWN_PICTURE : avatar::Tattoo::DESIGN,
                  .id = std::abs(number),
                  .image = std::abs(number),
                  .y = 28}; // below the hair
        frame = editor::open(view(), {.title = "TATTOO",
                                      .onBack = [this] { leaveTo("look_tat"); },
                                      .reserve = look::PRICE_ROOM,
                                      .draft = tattoo});
        look::priceButton(view(), store::price(tattoo),
                          [this] { look::leave(*this, store::buy(db(), who(), tattoo)); });
        sliders = editor::list(view(), frame, params,
                               [this](Group& content, double width) { return draw(content, room = width); });
        if (frame.figure && frame.figure->draft) takeFinger();
        functions::mask(view());
    }

    void place() const {
        if (frame.figure && frame.figure->draft)
            avatar::placeTattoo(frame.figure->draft, tattoo, frame.figure->x, frame.figure->baseY,
                                frame.figure->scale);
    }

    double draw(Group& content, double width) {
        constexpr double PITCH = 50;
        constexpr Color TINT{0.85, 0.85, 0.87};
        double y = 0;
        auto slider = [&](const char* label, double avatar::Tattoo::*value) {
            editor::slider(content, 0, y, width,
                           {.label = label,
                            .tint = TINT,
                            .value = tattoo.*value,
                            .suffix = "",
                            .onChange = [=, this](double now) {
                                tattoo.*value = now;
                                place();
                            }});
            y += PITCH;
        };
        slider("SIZE", &avatar::Tattoo::size);
        slider("X", &avatar::Tattoo::x);
        slider("Y", &avatar::Tattoo::y);
        slider("ROTATION", &avatar::Tattoo::rotation);
        slider("OPACITY", &avatar::Tattoo::opacity);
        return y;
    }

    void takeFinger() {
        theme::ScreenRect screen = theme::screen();
        Ref<Rect> skin = kit::rect(view(), screen.left, screen.bottom - frame.previewHeight, screen.width,
                                   frame.previewHeight, engine::WHITE.withAlpha(0.01));
        // How far the picture moves for one step of each slider.
        avatar::Tattoo start = tattoo, next = tattoo;
        next.x++, next.y++;
        tattoo = next;
        place();
        double right = frame.figure->draft->x, down = frame.figure->draft->y;
        tattoo = start;
        place();
        right -= frame.figure->draft->x, down -= frame.figure->draft->y;
        skin->onTouch([this, skin, right, down, start](const engine::Touch& touch) mutable {
            if (touch.phase == engine::Touch::BEGAN) {
                skin->capture();
                start = tattoo;
            }
            tattoo.x = std::clamp(std::round(start.x + (touch.x - touch.startX) / right), 0.0, 100.0);
            tattoo.y = std::clamp(std::round(start.y + (touch.y - touch.startY) / down), 0.0, 100.0);
            place();
            sliders->content().clear();
            draw(sliders->content(), room);
            return true;
        });
    }
};

const scenes::Entry<Maker> maker("look_tat_make");

} // namespace
} // namespace game::tattoos
