// STUDIO: the player's own recording room, bought up piece by piece and painted to taste.
#include "career/record.h"
#include "core/numbers.h"
#include "engine/text.h"
#include "music/studio/room.h"
#include "music/studio/strings.h"
#include "ui/even.h"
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
                                         goBack("third");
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

    std::vector<Ref<Label>> names; // of the equipment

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
        names.clear();
        constexpr double HEIGHT = 96;
        double half = (width - page::GAP) / 2;
        for (size_t i = 0; i < catalog::PIECES.size(); i++)
            tile(catalog::PIECES[i], double(i % 2) * (half + page::GAP), double(i / 2) * (HEIGHT + page::GAP), half,
                 HEIGHT);
        even(names);
    }

    void tile(const catalog::Piece& piece, double x, double y, double w, double h) {
        int level = studio.level(piece.equipment);
        const catalog::Level& now = piece.levels[size_t(level - 1)];
        kit::surface(body, x, y, w, h, {.paint = color::surfaceRaised});
        icons::draw(body, piece.icon, x + 20, y + 23, 16, page::accent::teal);
        bool tape = studio.analog && piece.equipment == catalog::Equipment::LAPTOP;
        Ref<Label> value = kit::label(body, functions::plain(now.value), x + w - 12, y + 23,
                                      {.font = font::black, .size = 18, .anchorX = 1, .anchorY = 0.5});
        names.push_back(
            kit::label(body, tape ? strings::TAPE_MACHINE : piece.name, x + 32, y + 23,
                       {.font = font::semi, .size = 11, .color = color::secondaryLabel, .anchorY = 0.5}));
        kit::shrink(names.back(), w - 48 - value->width(), 8, 0.5);
        if (now.price == 0) {
            kit::label(body, "MAX", x + w / 2, y + 66,
                       {.font = font::black, .size = 15, .color = page::accent::gold, .centred = true});
            return;
        }
        kit::button(body, {.label = "BUY · $" + functions::short3(double(now.price)),
                           .left = x + 10,
                           .top = y + 48,
                           .width = w - 20,
                           .height = 36,
                           .size = 14,
                           .style = kit::ButtonStyle::FILLED,
                           .onTap = [this, equipment = piece.equipment, level] { upgrade(equipment, level); }});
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
