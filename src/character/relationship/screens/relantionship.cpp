// LOVE: the private life under four tabs.
#include "character/relationship/tabs.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "ui/chrome.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "week/frame/tabscene.h"

#include <algorithm>

namespace game::relationship {

using namespace ui;
namespace palette = look::palette;

namespace {

class Love : public Scene {
    std::string tab = "love";
    size_t card = 0;
    std::string people;
    bool slide = false;
    double deck = 0, matches = 0;
    Ref<Rect> ground;
    Ref<Group> body;
    Ref<ScrollView> list;
    std::optional<store::LoveView> view_;

    void create(const Params& params) override {
        tab = params["tab"].text("love");
        if (std::ranges::none_of(look::APPS, [this](const look::App& app) { return tab == app.key; })) tab = "love";
        card = size_t(params["card"].whole());
        people = params["people"].text();
        bool waiting = params["id"].whole() != 0; // HOME leads to somebody who wants to meet
        if (waiting) tab = "dating";
        theme::ScreenRect screen = theme::screen();
        ground =
            kit::rect(view(), screen.left, screen.fullTop, screen.width, screen.fullHeight, look::APPS[0].ground);
        body = view().add<Group>();
        chrome::dock(view(), name(), [this](const std::string& tab) { leaveTo(tab); });
        draw(0);
        if (waiting) list->scrollTo(matches);
        functions::mask(view());
    }

    void draw(double position) {
        body->clear();
        view_ = store::load(db(), who());
        if (!view_) {
            kit::toast(view(), "No active save found.", kit::Kind::BAD);
            return;
        }
        const look::App& app =
            *std::ranges::find_if(look::APPS, [this](const look::App& each) { return tab == each.key; });
        ground->fill = app.ground;
        double top = tabBar(frame::topBar(body, career::record(db(), who())).contentTop + 4);
        double reserve = theme::screen().bottom - chrome::dockTop() + page::GAP;
        double end = 0;
        auto build = [this](Group& content, double width) {
            tabs::Page page{*this,
                            *view_,
                            [this](const Outcome& outcome) {
                                answer(outcome, {{"tab", tab}, {"card", int(card)}, {"people", people}});
                            },
                            [this](const std::string& why) { kit::toast(view(), why, kit::Kind::BAD); },
                            [this] { draw(list->position()); },
                            card,
                            people,
                            slide,
                            deck,
                            matches,
                            [this](const Outcome& outcome) { browsed(outcome); }};
            if (!view_->adult && tab != "artists")
                return tabs::paragraph(content, 0, 40, width, "Nothing to see here yet.", palette::muted,
                                       Align::CENTER);
            if (tab == "dating") return tabs::dating(page, content, 4, width);
            if (tab == "health") return tabs::health(page, content, 4, width);
            if (tab == "artists") return tabs::artists(page, content, 4, width);
            return tabs::love(page, content, 4, width);
        };
        list = page::scroll(
            body, top, [&](Group& content, double width) { return end = build(content, width); }, reserve);
        if (tab == "love") page::ornament(body, top + end, "images/loveletter.png", app.accent, reserve);
        list->scrollTo(position);
    }

    void browsed(const Outcome& outcome) {
        if (!outcome) return answer(outcome);
        card = 0;
        draw(0);
        list->scrollTo(deck);
        if (!outcome.message.empty()) kit::toast(view(), outcome.message, kit::Kind::GOOD);
        kit::holdForAnswer();
    }

    double tabBar(double y) {
        constexpr double SIZE = 44, HEIGHT = 70;
        theme::ScreenRect screen = theme::screen();
        double column = (screen.width - 2 * page::MARGIN) / double(look::APPS.size()),
               x = screen.left + page::MARGIN + column / 2;
        for (const look::App& app : look::APPS) {
            bool chosen = tab == app.key;
            Ref<Group> tile = body->add<Group>();
            tile->x = x;
            tile->y = y + SIZE / 2;
            Ref<Rect> square = tile->add<Rect>(SIZE, SIZE, 14);
            square->fill = chosen ? Paint(Gradient{app.accent2, app.accent}) : Paint(palette::raised);
            look::glyph(tile, app.glyph, 0, 0, 20, chosen ? palette::text : palette::muted);
            kit::label(tile, app.name, 0, SIZE / 2 + 10,
                       {.font = chosen ? theme::font::bold : theme::font::medium,
                        .size = 11,
                        .color = chosen ? palette::text : palette::muted,
                        .anchorX = 0.5,
                        .anchorY = 0.5});
            kit::tapArea(
                body, x - column / 2, y, column, HEIGHT,
                [this, key = std::string(app.key)] {
                    if (tab == key) return;
                    tab = key;
                    card = 0;
                    draw(0);
                },
                tile)
                ->name = std::string("tab ") + app.key;
            x += column;
        }
        return y + HEIGHT;
    }
};

const scenes::Entry<Love> entry("relantionship");

} // namespace
} // namespace game::relationship
