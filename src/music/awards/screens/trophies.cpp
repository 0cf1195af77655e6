// TROPHY CABINET: every trophy the player has won, show by show, on boards of three.
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "music/awards/look.h"
#include "music/awards/store.h"
#include "music/awards/strings.h"
#include "ui/fit.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <cmath>
#include <utility>

namespace game::awards {

namespace {

using namespace ui;
using store::TrophyItem;
using store::TrophyShelf;
namespace color = theme::color;
namespace font = theme::font;

constexpr size_t ACROSS = 3;

class Trophies : public Scene {
    std::vector<TrophyShelf> shelves;
    Ref<Group> sheet;

    void create(const Params& params) override {
        shelves = store::trophies(db(), who());
        page::backdrop(view());
        double top =
            page::header(view(), engine::utf8::upper(std::string(strings::CAB_TITLE)), {.onBack = [this, params] {
                             leaveTo(params["back"].text("awards_hub"), {{"back", params["hubBack"]}});
                         }});
        double bottom = 0;
        Ref<ScrollView> list = page::scroll(
            view(), top, [&](Group& content, double width) { return bottom = banner(content, width); });
        if (shelves.empty())
            page::ornament(view(), top + bottom, "images/gold.png", color::gold);
        else
            fill(list, bottom);
        functions::mask(view());
    }

    double banner(Group& content, double width) {
        constexpr double HEIGHT = 148, FIGURE = 124;
        size_t total = 0;
        for (const TrophyShelf& shelf : shelves) total += shelf.items.size();
        Ref<Group> card = content.add<Group>();
        Ref<Rect> ground = kit::surface(card, 0, 0, width, HEIGHT);
        ground->fill = Gradient{{0.26, 0.2, 0.07}, {0.08, 0.065, 0.05}};
        ground->stroke = engine::Stroke{.paint = color::gold.withAlpha(0.35), .width = 1};
        double x = width - 74;
        look::breathe(look::glow(card, x, HEIGHT / 2, 86, color::gold, total ? 0.42 : 0.14));
        look::statuette(card, total ? shelves[0].key : "classic", x, HEIGHT - 10, FIGURE, total == 0);
        double room = width - 20 - 140;
        Ref<Label> figure = kit::label(card, std::to_string(total), 20, 50,
                                       {.style = theme::type::hero, .color = color::gold, .anchorY = 0.5});
        motion::countTo(figure, motion::remember("awards:cabinet", double(total)), double(total));
        kit::label(card, look::caps(strings::TROPHIES), 20, 86,
                   {.font = font::bold, .size = 13, .anchorY = 0.5, .fit = room});
        std::string line = total == 0            ? strings::CAB_EMPTY
                           : shelves.size() == 1 ? shelves[0].name
                                                 : strings::CAB_TOTAL(shelves.size());
        kit::label(card, line, 20, 108, {.style = theme::type::footnote, .anchorY = 0.5, .fit = room});
        if (total > 0 || db().row<int>("SELECT 1 FROM awards WHERE who = ?", who())) return HEIGHT + 14;
        Ref<Label> hint = kit::label(content, strings::HUB_NONE_YET, 4, HEIGHT + 14,
                                     {.style = theme::type::footnote, .width = width - 8});
        return HEIGHT + 14 + hint->height();
    }

    // A career of fifty years has a thousand of them, so boards are hung when they come into sight.
    void fill(ScrollView& list, double y) {
        constexpr double HEAD = 40, BOARD = 158, BETWEEN = 16;
        struct Band {
            size_t shelf;
            std::optional<size_t> first; // item on a board; none: the shelf's heading
        };
        std::vector<Band> bands;
        std::vector<double> places;
        auto add = [&](const Band& band, double height) {
            bands.push_back(band);
            places.push_back(y);
            y += height;
        };
        for (size_t shelf = 0; shelf < shelves.size(); shelf++) {
            add({shelf, {}}, HEAD);
            for (size_t first = 0; first < shelves[shelf].items.size(); first += ACROSS) add({shelf, first}, BOARD);
            y += BETWEEN;
        }
        places.push_back(y);
        double width = list.width() - 2 * page::MARGIN;
        size_t before = list.content().count();
        list.rows(places, [this, bands, width](Group& row, size_t index) {
            const Band& band = bands[index];
            band.first ? board(row, width, BOARD, shelves[band.shelf], *band.first)
                       : heading(row, width, HEAD, shelves[band.shelf]);
        });
        motion::cascade(list.content(), {.top = places[0], .rowHeight = BOARD, .from = before});
    }

    static void heading(Group& row, double width, double height, const TrophyShelf& shelf) {
        look::emblem(row, shelf.key, 14, height / 2 - 2, 28);
        Color tint = look::palette(shelf.color).light;
        kit::label(row, std::to_string(shelf.items.size()), width - 4, height / 2 - 2,
                   {.font = font::black, .size = 16, .color = tint, .anchorX = 1, .anchorY = 0.5});
        kit::label(row, look::caps(shelf.name), 36, height / 2 - 2,
                   {.font = font::bold, .size = 13, .color = tint, .anchorY = 0.5, .fit = width - 90});
    }

    void board(Group& row, double width, double height, const TrophyShelf& shelf, size_t first) {
        constexpr double FIGURE = 92, TOP = 106, RADIUS = theme::radius::card;
        bool last = first + ACROSS >= shelf.items.size();
        Ref<Rect> panel = kit::rect(row, 0, 0, width, height, look::mix(shelf.color, color::background, 0.84));
        panel->corners =
            std::array<double, 4>{first ? 0 : RADIUS, first ? 0 : RADIUS, last ? RADIUS : 0, last ? RADIUS : 0};
        look::glow(row, width / 2, TOP - FIGURE / 2, width * 0.42, shelf.color, 0.16, 0.42);
        look::board(row, 8, TOP, width - 16);
        double cell = (width - 16) / ACROSS, room = cell - 10;
        for (size_t i = first; i < std::min(first + ACROSS, shelf.items.size()); i++) {
            const TrophyItem& item = shelf.items[i];
            double x = 8 + cell * (double(i - first) + 0.5);
            Ref<Rect> area = kit::rect(row, x - cell / 2, 0, cell, height, engine::WHITE);
            area->visible = false;
            area->takesWhenHidden = true;
            Ref<Image> figure = look::statuette(row, shelf.key, x, TOP + 2, FIGURE);
            Ref<Label> plate =
                kit::label(row, item.category ? strings::category(*item.category, item.year) : item.title, x,
                           TOP + 25, {.font = font::semi, .size = 11, .centred = true});
            fit::inTwoLines(plate, room, 25, 7.5);
            double below = plate->wrap > 0 ? 45 : 40;
            if (item.year)
                kit::label(row, std::to_string(item.year), x, TOP + below,
                           {.font = font::medium, .size = 11, .color = color::textDim, .centred = true});
            area->onTap([this, figure, &shelf, &item](const engine::Tap&) {
                if (figure) motion::pop(figure, 1.12, 220);
                open(shelf, item);
                return true;
            });
        }
    }

    // ---- one of them, large

    void open(const TrophyShelf& shelf, const TrophyItem& item) {
        constexpr double HEIGHT = 396, FIGURE = 176, BUTTON = 48, INSET = 20;
        if (sheet) return;
        theme::ScreenRect screen = theme::screen();
        look::AwardPalette palette = look::palette(shelf.color);
        sheet = view().add<Group>();
        Ref<Rect> dark = kit::rect(sheet, screen.left, screen.fullTop, screen.width, screen.fullHeight,
                                   engine::BLACK.withAlpha(0.62));
        dark->onTouch([](const engine::Touch&) { return true; });
        double width = std::min(screen.width, 460.0), left = screen.centerX - width / 2, room = width - 2 * INSET;
        Ref<Group> card = sheet->add<Group>();
        card->x = left;
        card->y = screen.bottom - HEIGHT;
        Ref<Rect> ground =
            kit::rect(card, 0, 0, width, HEIGHT + screen.fullBottom - screen.bottom + 30, palette.deep, 28);
        ground->fill = Gradient{look::mix(shelf.color, color::background, 0.62),
                                look::mix(shelf.color, color::background, 0.9)};
        ground->stroke = engine::Stroke{.paint = shelf.color.withAlpha(0.5), .width = 1};
        ground->onTouch([](const engine::Touch&) { return true; });

        Ref<Image> light = look::glow(card, width / 2, 24 + FIGURE / 2, 130, shelf.color, 0.5);
        look::breathe(light, 1.08, 1600);
        Ref<Image> figure = look::statuette(card, shelf.key, width / 2, 24 + FIGURE, FIGURE);
        if (figure && motion::enabled())
            engine::move(
                figure, {.y = 18 + FIGURE},
                {.time = 1600, .delay = 400, .easing = engine::ease::inOutSine, .times = 0, .thereAndBack = true});
        double y = 24 + FIGURE + 24;
        kit::label(card, look::caps(shelf.name), width / 2, y,
                   {.font = font::bold, .size = 12, .color = palette.light, .centred = true, .fit = room});
        kit::label(card, item.category ? strings::category(*item.category, item.year) : item.title, width / 2,
                   y + 25, {.font = font::black, .size = 21, .centred = true, .fit = room});
        if (item.category)
            kit::label(
                card,
                (item.category->forArtists() ? strings::CAB_WON_BY : strings::CAB_FOR)(i18n::named(item.title)),
                width / 2, y + 49,
                {.size = 15, .color = color::text.withAlpha(0.75), .centred = true, .fit = room});
        if (item.year)
            look::chip(card, std::to_string(item.year), width / 2, y + 76,
                       {.size = 12, .ink = palette.ink, .fill = look::metal(shelf.color)});
        auto shut = [this, card, dark] { close(card, dark); };
        look::button(card, strings::CLOSE, {INSET, HEIGHT - BUTTON - 16, room, BUTTON}, palette, shut);
        dark->name = "back";
        dark->onTap([shut](const engine::Tap&) {
            shut();
            return true;
        });
        look::sound("shutter", 0.5);
        if (!motion::enabled()) return;
        motion::fadeIn(dark, 240);
        motion::slideIn(card, 0, HEIGHT, 380);
    }

    void close(Ref<Group> card, Ref<Rect> dark) {
        if (!sheet) return;
        Ref<Group> leaving = std::exchange(sheet, {});
        if (!motion::enabled()) return leaving->remove();
        engine::cancelMotions(card);
        engine::cancelMotions(dark);
        engine::move(dark, {.alpha = 0}, {.time = 220});
        engine::move(card, {.y = theme::screen().fullBottom + 20},
                     {.time = 220, .easing = engine::ease::inQuad, .done = [leaving] { leaving->remove(); }});
    }
};

const scenes::Entry<Trophies> trophies("trophies");

} // namespace
} // namespace game::awards
