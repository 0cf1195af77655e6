// OUR DESIGNS: one on the player's own skin, and all of them below it.
#include "character/tattoos/look.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "ui/motion.h"
#include "ui/page.h"

#include <algorithm>
#include <cmath>

namespace game::tattoos {

namespace {

using namespace ui;

class Designs : public Scene {

    int design = 1;
    Color skin;
    Ref<Image> shown;
    Ref<Label> place;
    Ref<ScrollView> sheet;
    int columns = 5;
    double pitch = 0;
    std::vector<Ref<Rect>> cells; // those near the window; the others are gone

    void create(const Params&) override {
        constexpr double BELOW = 140, PART = 0.78, PLACE = 32;
        skin = look::skin(db(), who());
        theme::ScreenRect screen = theme::screen();
        page::backdrop(view());
        double top =
            page::header(view(), "OUR DESIGNS", {.onBack = [this] { leaveTo("look_tat"); }, .rightReserve = 52});
        page::headerAction(view(), "images/accept.png", [this] { leaveTo("look_tat_make", {{"tat", design}}); });

        double left = screen.left + page::MARGIN, width = screen.width - 2 * page::MARGIN;
        double height = std::min(width, screen.bottom - top - BELOW), middle = top + height / 2;
        kit::surface(view(), left, top, width, height, {.paint = skin});
        double side = PART * std::min(width, height);
        shown = view().add<Image>("", side, side);
        shown->x = screen.centerX;
        shown->y = middle;
        look::arrows(view(), left, left + width, top + height,
                     [this](int step) { show((design - 1 + step + store::DESIGNS) % store::DESIGNS + 1); });
        place = kit::label(view(), "", screen.centerX, top + height + PLACE / 2,
                           {.style = theme::type::headline, .centred = true});
        cells.resize(store::DESIGNS);
        drawSheet(top + height + PLACE, width);
        show(design);
        functions::mask(view());
    }

    void drawSheet(double y, double width) {
        constexpr double LEAST = 62, GAP = 6;
        columns = std::max(5, int(width / LEAST / 1.1));
        double size = (width - GAP * (columns - 1)) / columns;
        pitch = size + GAP;
        size_t rows = size_t(std::ceil(double(store::DESIGNS) / columns));
        sheet = page::scroll(view(), y, [&](Group&, double) { return pitch * double(rows); });
        sheet->rows(rows, pitch, [this, size](Group& row, size_t index) {
            for (int i = 0; i < columns; i++)
                if (int number = int(index) * columns + i + 1; number <= store::DESIGNS)
                    cell(row, pitch * i, size, number);
        });
    }

    void cell(Group& row, double x, double size, int number) {
        Ref<Rect> ground = kit::surface(row, x, 0, size, size, {.radius = 12, .paint = skin});
        ground->name = "design " + std::to_string(number);
        if (Ref<Image> small = engine::addImage(row, "look/thumb/tattoos/" + std::to_string(number) + ".png",
                                                size - 8, size - 8)) {
            small->x = x + size / 2;
            small->y = size / 2;
            small->takesTouches = false;
        }
        cells[size_t(number - 1)] = ground;
        mark(number);
        kit::onTap(ground, [this, number] { show(number); });
    }

    void mark(int number) {
        if (Ref<Rect> cell = cells[size_t(number - 1)])
            cell->stroke =
                number == design ? engine::Stroke{.paint = theme::color::accent, .width = 3} : engine::Stroke{};
    }

    void show(int number) {
        int before = design;
        design = number;
        mark(before);
        mark(design);
        shown->file = avatar::pictureOf({.image = design});
        shown->name = "tattoo " + std::to_string(design);
        place->text = std::to_string(design) + " / " + std::to_string(store::DESIGNS);
        motion::pop(shown, 1.05, 140);
        double row = pitch * ((design - 1) / columns), at = sheet->position(), window = sheet->height() - pitch;
        if (row < at || row > at + window) sheet->scrollTo(std::max(0.0, row - window / 2), 250);
    }
};

const scenes::Entry<Designs> designs("look_tat_choose");

} // namespace
} // namespace game::tattoos
