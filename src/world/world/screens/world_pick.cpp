// WHERE DO YOU START?: the home country of a new career. The only way on is START.
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/even.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "world/world/look.h"

#include <algorithm>

namespace game::world {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

// Lets the player choose a home country from a grid of flags. create() selects a default, and
// draw() builds the whole page from that selection. A tap on another tile changes the selection
// and builds the page again. The choice is stored only when START is pressed, which then leaves
// for the home scene.
class WorldPick : public Scene {
    // Index into catalog::LIST. It lives only in this scene until START.
    size_t chosen = 0;

    void create(const Params&) override {
        chosen = size_t(catalog::indexOf(catalog::defaultHome(globals.L)));
        draw();
    }

    // Runs again after every new choice, so it clears the view first; otherwise each tap would add
    // another page on top of the last.
    void draw() {
        view().clear();
        page::backdrop(view());
        double top = page::header(view(), "WHERE DO YOU START?");
        page::scroll(view(), top, [this, top](Group& content, double width) {
            Ref<Label> note =
                kit::label(content,
                           "Your home country: your first fans and your first charts. The rest of the world is "
                           "yours to win.",
                           0, 0, {.font = font::medium, .size = 14, .color = color::textDim, .width = width});
            constexpr double BUTTON = 52;
            // Division rounded up, so a partly filled last row still counts: 12 countries give 14
            // / 3 = 4 rows, 13 give 5.
            constexpr size_t ROWS = (catalog::COUNT + COLUMNS - 1) / COLUMNS;
            double grids = note->height() + 16;
            // The height left for the tiles once the header, note, button, its gap of 8 and the
            // bottom margin are taken off.
            double room = theme::screen().bottom - page::MARGIN - top - grids - 8 - BUTTON;
            // Shares the room among the rows so that START fits on the screen where possible.
            // Tiles stay between 70 and 94 high; when 70 is still too much, the page scrolls.
            double y = grid(content, grids, width, std::clamp(room / double(ROWS) - page::GAP, 70.0, 94.0));
            kit::button(content, {.label = "START",
                                  .top = y + 8,
                                  .width = width,
                                  .height = BUTTON,
                                  .style = kit::ButtonStyle::FILLED,
                                  .onTap = [this] {
                                      // Stored before leaving, so the next scene already finds the
                                      // home country.
                                      store::setHome(db(), who(), catalog::LIST[chosen].code);
                                      leaveTo("home");
                                  }});
            return y + 8 + BUTTON;
        });
        functions::mask(view());
    }

    static constexpr size_t COLUMNS = 3;

    // Lays the countries out row by row and returns the y below the last row, with one gap
    // included.
    double grid(Group& content, double y, double width, double height) {
        double tile = (width - (COLUMNS - 1) * page::GAP) / COLUMNS;
        std::vector<Ref<Label>> names;
        for (size_t c = 0; c < catalog::COUNT; c++) {
            // The remainder gives the column and the quotient the row: index 4 is in column 1 of
            // row 1, both counted from 0.
            double x = double(c % COLUMNS) * (tile + page::GAP),
                   top = y + double(c / COLUMNS) * (height + page::GAP);
            bool selected = c == chosen;
            Ref<Rect> ground = kit::surface(content, x, top, tile, height,
                                            {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
            if (selected) ground->stroke = engine::Stroke{.paint = color::accent, .width = 2.5};
            look::flag(content, c, x + tile / 2, top + 0.4 * height, 0.57 * height);
            Ref<Label> name = kit::label(content, catalog::name(std::string(catalog::LIST[c].code)), x + tile / 2,
                                         top + height - 20,
                                         {.font = selected ? font::bold : font::medium,
                                          .size = 13,
                                          .color = selected ? color::text : color::secondaryLabel,
                                          .centred = true});
            kit::shrink(name, tile - 12, 8);
            names.push_back(name);
            // The selected tile gets no handler, since choosing it again would only rebuild the
            // same page.
            if (!selected)
                kit::onTap(ground, [=, this] {
                    // c is captured by value, so each tile keeps its own index after the loop has
                    // moved on.
                    chosen = c;
                    draw();
                });
        }
        even(names);
        return y + double((catalog::COUNT + COLUMNS - 1) / COLUMNS) * (height + page::GAP);
    }
};

const scenes::Entry<WorldPick> entry("world_pick");

} // namespace
} // namespace game::world
