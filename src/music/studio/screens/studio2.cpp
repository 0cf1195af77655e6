// STUDIO: the player's own recording room, bought up piece by piece and painted to taste.
#include "career/record.h"
#include "core/functions.h"
#include "engine/text.h"
#include "music/studio/room.h"
#include "music/studio/strings.h"
#include "ui/icons.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "ui/sounds.h"

#include <cmath>

namespace game::studio {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

class Studio2 : public Scene {
    store::Studio studio;
    room::Room room;
    Ref<Group> body;
    double left = 0, width = 0;
    bool styling = false;

    void create(const Params&) override {
        studio = store::load(db(), who());
        theme::ScreenRect screen = theme::screen();
        left = screen.left + page::MARGIN;
        width = screen.width - 2 * page::MARGIN;
        page::backdrop(view());
        double y = page::header(view(), "STUDIO",
                                {.onBack =
                                     [this] {
                                         keepStyle();
                                         leaveTo("third");
                                     },
                                 .cash = career::record(db(), who()).cash});

        // The room takes what the equipment below it leaves free.
        constexpr double BELOW = 2 * 96 + page::GAP + 32 + 3 * 16;
        double height = std::clamp(screen.bottom - y - BELOW - 20, 120.0, width * 0.72);
        kit::surface(view(), left, y, width, height + 20);
        room = room::draw(view(), studio, left + 10, y + 10, width - 20, height);
        y += height + 20 + 16;
        kit::segmented(view(), {.items = {"EQUIPMENT", "STYLE"},
                                .left = left,
                                .top = y,
                                .width = width,
                                .onSelect = [this](size_t tab) { show(tab == 1); }});
        body = view().add<Group>();
        body->x = left;
        body->y = y + 32 + 16;
        show(false);
        functions::mask(view());
    }

    void keepStyle() {
        if (styling) store::setStyle(db(), who(), studio.walls, studio.desk);
    }

    void show(bool style) {
        if (!style) keepStyle();
        styling = style;
        body->clear();
        if (style) {
            stepper("WALLS", 0, studio.walls, catalog::WALLS);
            stepper("DESK", 60 + page::GAP, studio.desk, catalog::DESKS);
            return;
        }
        constexpr double HEIGHT = 96;
        double half = (width - page::GAP) / 2;
        for (size_t i = 0; i < catalog::PIECES.size(); i++)
            tile(catalog::PIECES[i], double(i % 2) * (half + page::GAP), double(i / 2) * (HEIGHT + page::GAP), half,
                 HEIGHT);
    }

    void tile(const catalog::Piece& piece, double x, double y, double w, double h) {
        int level = studio.level(piece.equipment);
        const catalog::Level& now = piece.levels[size_t(level - 1)];
        kit::surface(body, x, y, w, h, {.paint = color::surfaceRaised});
        icons::draw(body, piece.icon, x + 24, y + 22, 18, page::accent::teal);
        bool tape = studio.analog && piece.equipment == catalog::Equipment::LAPTOP;
        kit::shrink(kit::label(body, tape ? strings::TAPE_MACHINE : piece.name, x + 40, y + 22,
                               {.font = font::semi, .size = 12, .color = color::secondaryLabel, .anchorY = 0.5}),
                    w - 52, 9);
        const double BUTTON = std::min(70.0, w - 68);
        kit::shrink(kit::label(body, functions::plain(now.value), x + 14, y + 62,
                               {.font = font::black, .size = 24, .anchorY = 0.5}),
                    w - BUTTON - 32, 12);
        if (now.price == 0) {
            kit::label(
                body, "MAX", x + w - 14, y + 62,
                {.font = font::black, .size = 15, .color = page::accent::gold, .anchorX = 1, .anchorY = 0.5});
            return;
        }
        kit::Button buy =
            kit::button(body, {.label = "$" + functions::short3(double(now.price)),
                               .left = x + w - BUTTON - 12,
                               .top = y + 45,
                               .width = BUTTON,
                               .height = 34,
                               .size = 14,
                               .style = kit::ButtonStyle::FILLED,
                               .onTap = [this, equipment = piece.equipment, level] { upgrade(equipment, level); }});
        kit::shrink(buy.caption, BUTTON - 14, 10);
    }

    void upgrade(catalog::Equipment equipment, int level) {
        Outcome bought = store::upgrade(db(), who(), equipment, level);
        if (bought) engine::sound::play(sounds::get("audio/cash.mp3"));
        answer(bought);
    }

    void stepper(const std::string& title, double y, int& style, int count) {
        constexpr double HEIGHT = 60;
        kit::surface(body, 0, y, width, HEIGHT, {.paint = color::surfaceRaised});
        kit::label(body, title, 18, y + HEIGHT / 2, {.font = font::semi, .size = 15, .anchorY = 0.5});
        auto text = [&style, count] { return std::to_string(style) + " / " + std::to_string(count); };
        Ref<engine::Label> figure = kit::label(body, text(), width - 92, y + HEIGHT / 2,
                                               {.font = font::black, .size = 17, .anchorX = 0.5, .anchorY = 0.5});
        auto arrow = [&](double x, int step) {
            Ref<Rect> ground = kit::rect(body, x - 20, y + HEIGHT / 2 - 20, 40, 40, color::fill, 20);
            Ref<Group> sign = kit::chevron(body, x, y + HEIGHT / 2, color::text, 1.25);
            if (step < 0) sign->rotation = 180;
            sign->takesTouches = false;
            ground->name = title + (step < 0 ? " -" : " +");
            kit::onTap(ground, [this, &style, count, step, figure, text] {
                style = (style - 1 + step + count) % count + 1;
                figure->text = text();
                room.paint(studio.walls, studio.desk);
            });
        };
        arrow(width - 152, -1);
        arrow(width - 32, 1);
    }
};

const scenes::Entry<Studio2> entry("studio2");

} // namespace
} // namespace game::studio
