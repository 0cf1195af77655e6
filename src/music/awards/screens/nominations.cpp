// NOMINEES of one edition: who may win, and after the night who has won.
#include "career/week/state.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "music/awards/look.h"
#include "music/awards/store.h"
#include "music/awards/strings.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <algorithm>
#include <cmath>

namespace game::awards {

namespace {

using namespace ui;
using model::Nominee;
namespace color = theme::color;
namespace font = theme::font;

constexpr double INSET = 16;

class Nominations : public Scene {
    std::optional<store::EditionView> edition;
    look::AwardPalette palette;
    bool overlay = false;

    void create(const Params& params) override {
        edition = store::edition(db(), who(), params["year"].whole(), params["ceremony"].whole());
        palette = edition ? look::palette(edition->ceremony->color) : look::palette();
        overlay = params["overlay"].truth();
        page::backdrop(view());
        double top =
            page::header(view(), edition ? edition->ceremony->shortName : strings::NOM_TITLE,
                         {.onBack = [this] { leave(); }, .subtitle = edition ? std::to_string(edition->year) : ""});
        if (!edition || edition->categories.empty()) {
            page::nothing(view(), top, strings::NOM_NONE, "images/ui/award.png", palette.main);
        } else {
            std::vector<double> places;
            double room = 0;
            Ref<engine::ScrollView> list = page::scroll(view(), top, [&](Group& content, double width) {
                room = width;
                places.push_back(card(content, width));
                return places.back();
            });
            for (const store::EditionCategory& one : edition->categories)
                places.push_back(places.back() + height(one));
            list->rows(places, [this, room](Group& row, size_t i) { category(row, room, edition->categories[i]); });
            if (overlay) look::sound("shutter", 0.6);
        }
        functions::mask(view());
    }

    void leave() {
        if (overlay) return scenes::closeOverlay();
        leaveTo(params()["back"].text("awards_hub"), {{"back", params()["hubBack"]}});
    }

    void watchAgain() {
        leaveTo("ceremony", {{"year", edition->year},
                             {"ceremony", edition->ceremony->id},
                             {"replay", true},
                             {"back", "nominations"},
                             {"backParams", params()}});
    }

    // ---- the show

    std::string status() const {
        if (overlay) return strings::HUB_NOMINATIONS_OUT;
        const catalog::Ceremony& show = *edition->ceremony;
        if (edition->decided()) return strings::HUB_HELD + " · " + strings::WEEK(show.week);
        int left = model::dates(show, edition->year).ceremonyAbs - week::state::stored(db(), who()).abs();
        return left > 0 ? strings::nightIn(left) : std::string(strings::TONIGHT);
    }

    double card(Group& content, double width) {
        constexpr double BUTTON = 44;
        const catalog::Ceremony& show = *edition->ceremony;
        int nominations = 0, wins = 0;
        for (const store::EditionCategory& one : edition->categories)
            for (const Nominee& nominee : one.nominees) {
                nominations += !nominee.npc;
                wins += !nominee.npc && nominee.won;
            }

        look::ShowCard shown = look::showCard(content, 0, width, show);
        Group& card = shown.group;
        double room = shown.room, y = INSET + 11;
        look::chip(card, status(), INSET, y, {.anchorX = 0, .fit = room});
        y = shown.title(show.name, y + 20) + 6;
        kit::label(card, std::to_string(edition->year) + " · " + strings::vote(show.vote), INSET, y,
                   {.style = theme::type::footnote, .color = color::text.withAlpha(0.7), .fit = room});
        y += 22;
        std::string mine = nominations == 0     ? strings::NOT_NOMINATED_SHORT
                           : edition->decided() ? strings::record(nominations, wins)
                                                : strings::HUB_YOUR(nominations);
        kit::label(card, mine, INSET, y,
                   {.font = font::semi,
                    .size = 15,
                    .color = nominations ? look::mix(color::tint, engine::WHITE, 0.35) : color::text.withAlpha(0.6),
                    .fit = room});
        y += 20;
        if (edition->decided() && !overlay) {
            y = std::max(y, INSET + look::ShowCard::EMBLEM) + INSET;
            look::button(card, strings::HUB_REPLAY, {INSET, y, width - 2 * INSET, BUTTON}, palette,
                         [this] { watchAgain(); });
            y += BUTTON;
        }
        return shown.close(y);
    }

    // ---- its categories

    static constexpr double HEAD = 44, ROW = 60, FOOT = 6, BETWEEN = 10;
    static double height(const store::EditionCategory& one) {
        return HEAD + ROW * double(one.nominees.size()) + FOOT + BETWEEN;
    }

    void category(Group& card, double width, const store::EditionCategory& one) {
        std::vector<Nominee> nominees = one.nominees;
        std::ranges::stable_sort(nominees, [](const Nominee& a, const Nominee& b) {
            if (a.won != b.won) return a.won;
            return a.odds != b.odds ? a.odds > b.odds : a.rank < b.rank;
        });
        Ref<Rect> ground = kit::surface(card, 0, 0, width, height(one) - BETWEEN);
        if (one.mine) ground->stroke = engine::Stroke{.paint = color::tint, .width = 1.5};
        kit::label(
            card, look::caps(strings::category(*one.category, edition->year)), INSET, HEAD / 2 + 2,
            {.font = font::bold, .size = 13, .color = palette.main, .anchorY = 0.5, .fit = width - 2 * INSET});
        for (size_t i = 0; i < nominees.size(); i++) {
            double top = HEAD + ROW * double(i);
            if (i > 0) kit::rect(card, INSET + 46, top, width - INSET - 46, 0.5, color::separator);
            edition->decided() ? result(card, top, width, ROW, nominees[i])
                               : chance(card, top, width, ROW, nominees[i], i);
        }
    }

    // Face and names; `right` is where the row's figures begin.
    void names(Group& card, double middle, double right, const Nominee& one, bool tellsYou, Color tone) {
        constexpr double FACE = 36;
        look::face(card, db(), who(), one, INSET + FACE / 2, middle, FACE);
        look::Names names = look::names(one);
        if (!one.npc && tellsYou)
            names.second =
                names.second.empty() ? std::string(strings::NOM_YOU) : names.second + " · " + strings::NOM_YOU;
        double x = INSET + FACE + 10, room = right - x - 8;
        kit::label(card, names.first, x, names.second.empty() ? middle : middle - 9,
                   {.font = font::semi, .size = 16, .color = tone, .anchorY = 0.5, .fit = room});
        if (!names.second.empty())
            kit::label(card, names.second, x, middle + 9,
                       {.style = theme::type::footnote, .anchorY = 0.5, .fit = room});
    }

    void chance(Group& card, double top, double width, double height, const Nominee& one, size_t place) {
        constexpr double FIGURE = 56, MOST = 96;
        bool favourite = place == 0;
        double middle = top + height / 2 - 4, right = width - INSET, figures = FIGURE;
        kit::label(card, functions::percent(one.odds), right, favourite ? middle - 10 : middle,
                   {.font = font::black,
                    .size = 17,
                    .color = favourite ? palette.main : color::secondaryLabel,
                    .anchorX = 1,
                    .anchorY = 0.5});
        if (favourite)
            figures = std::max(figures, look::chip(card, strings::NOM_FAVOURITE, right, middle + 10,
                                                   {.size = 8,
                                                    .pad = 12,
                                                    .height = 16,
                                                    .ink = palette.ink,
                                                    .fill = palette.main,
                                                    .anchorX = 1,
                                                    .fit = MOST})
                                            .width);
        names(card, middle, right - figures, one, true, one.npc ? color::text : color::tint);
        double x = INSET + 46, track = right - x, full = std::max(4.0, track * one.odds);
        kit::rect(card, x, top + height - 9, track, 3, color::fill, 1.5);
        Ref<Rect> bar = kit::rect(card, x, top + height - 9, full, 3, one.npc ? palette.main : color::tint, 1.5);
        if (!motion::enabled()) return;
        bar->w = 4;
        engine::move(bar, {.width = full},
                     {.time = 520, .delay = 200 + 50 * double(place + 1), .easing = engine::ease::outCubic});
    }

    void result(Group& card, double top, double width, double height, const Nominee& one) {
        constexpr double EMBLEM = 40;
        double middle = top + height / 2, right = width - INSET;
        if (!one.won) return names(card, middle, right, one, true, one.npc ? color::secondaryLabel : color::tint);
        Ref<Rect> band = kit::rect(card, 0, top, width, height, palette.main);
        band->fill = Gradient{palette.main.withAlpha(0.32), palette.main.withAlpha(0.02), engine::Toward::RIGHT};
        kit::rect(card, 0, top + 6, 3, height - 12, palette.main, 1.5);
        look::emblem(card, edition->ceremony->key, right - EMBLEM / 2 + 4, middle, EMBLEM);
        double chip = look::chip(card, strings::NOM_WON, right - EMBLEM, middle,
                                 {.size = 9,
                                  .pad = 14,
                                  .height = 19,
                                  .ink = palette.ink,
                                  .fill = look::metal(palette.main),
                                  .anchorX = 1})
                          .width;
        names(card, middle, right - EMBLEM - chip, one, false, one.npc ? color::text : color::tint);
    }
};

const scenes::Entry<Nominations>
    nominations("nominations", "SELECT year, ceremony FROM award_ceremony ORDER BY year DESC, ceremony");

} // namespace
} // namespace game::awards
