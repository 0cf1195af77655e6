// EYESCOL: the colour of the eyes, for the shape that was chosen.
#include "character/look/catalog.h"
#include "character/look/editor.h"
#include "character/look/store.h"
#include "engine/shapes.h"
#include "engine/text.h"

namespace game::look {

namespace {

using namespace ui;

// Lays a small panel over a dimmed screen, with one cell per iris colour, and saves the tapped
// colour together with the eye shape handed over in the "eyes" parameter. Nothing is stored before
// that tap, so leaving by the cross keeps the old eyes. A choice is written first, then the
// overlay closes and look_face is opened again on its eye tab, where it loads the new look.
class EyeColour : public Scene {
    void create(const Params& params) override {
        constexpr double WIDEST = 320, INSET = 16, TITLE = 52, GAP = 10, CLOSE = 44;
        constexpr int COLUMNS = 4, ROWS = 3;
        theme::ScreenRect screen = theme::screen();
        Ref<Rect> shade = kit::rect(view(), screen.left, screen.fullTop, screen.width, screen.fullHeight,
                                    engine::BLACK.withAlpha(0.55));
        // These handlers do nothing but return true: a tap beside the panel neither picks a colour
        // nor closes it.
        shade->onTouch([](const engine::Touch&) { return true; });
        shade->onTap([](const engine::Tap&) { return true; });

        double width = std::min(WIDEST, screen.width - 2 * page::MARGIN);
        // At the full width of 320 a cell measures (320 - 32 - 30) / 4 = 64.5, and the height
        // below comes to 52 + 3 * 74.5 - 10 + 16 = 281.5. That holds 12 colours; more of them need
        // a higher ROWS.
        double cell = (width - 2 * INSET - GAP * (COLUMNS - 1)) / COLUMNS;
        double height = TITLE + ROWS * (cell + GAP) - GAP + INSET;
        double left = screen.centerX - width / 2, top = screen.centerY - height / 2;
        Ref<Rect> panel = kit::surface(view(), left, top, width, height, {.shadow = true});
        panel->onTap([](const engine::Tap&) { return true; });
        kit::label(view(), "EYE COLOR", left + INSET, top + TITLE / 2,
                   {.style = theme::type::headline, .anchorY = 0.5});
        kit::label(view(), "×", left + width - CLOSE / 2 - 4, top + TITLE / 2,
                   {.size = 26, .color = theme::color::textDim, .anchorX = 0.5, .anchorY = 0.5});
        kit::tapArea(view(), left + width - CLOSE - 4, top + (TITLE - CLOSE) / 2, CLOSE, CLOSE, [this] {
            scenes::overlayOpen() ? scenes::closeOverlay() : leaveTo("look_face");
        })->name = "back";

        int i = 0;
        for (const Color& iris : catalog::EYE_COLOURS) {
            // Index 5 lands in column 1 of row 1, both counted from 0.
            double x = left + INSET + i % COLUMNS * (cell + GAP), y = top + TITLE + i / COLUMNS * (cell + GAP);
            Ref<Rect> ground = editor::cell(view(), x, y, cell);
            ground->name = "colour " + std::to_string(i + 1);
            disc(x + cell / 2, y + cell / 2, 0.32 * cell, iris);
            disc(x + cell / 2, y + cell / 2, 0.12 * cell, engine::BLACK);
            kit::onTap(ground, [this, shape = params["eyes"].whole(1), iris] {
                store::setEyes(db(), who(), shape, iris);
                scenes::closeOverlay();
                scenes::leaveTo("refresh", {{"scene", "look_face"}, {"params2", Params{{"from", 1}}}});
            });
            i++;
        }
    }

    void disc(double x, double y, double radius, Color colour) {
        Ref<Circle> disc = view().add<Circle>(radius);
        disc->x = x;
        disc->y = y;
        disc->fill = colour;
        // The discs lie on the cell that carries the tap handler, so they must not take the touch
        // themselves.
        disc->takesTouches = false;
    }
};

const scenes::Entry<EyeColour> eyeColour("eyescol");

} // namespace
} // namespace game::look
