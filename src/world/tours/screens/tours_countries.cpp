// Where a continental or a world tour goes: countries open once the artist is known there.
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "world/tours/catalog.h"
#include "world/tours/store.h"
#include "world/tours/strings.h"
#include "world/world/look.h"
#include "world/world/rules.h"
#include "world/world/store.h"

#include <algorithm>
#include <cmath>

namespace game::tours {

using functions::percent;

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;
namespace countries = world::catalog;

class Countries : public Scene {
    struct Candidate {
        size_t country = 0;
        double reach = 0;
        bool open = false, home = false;
        std::function<void(bool chosen)> show;
    };
    std::vector<Candidate> candidates;
    std::vector<size_t> chosen; // in the order of the tour
    world::model::Reach reach{};
    size_t home = 0, fewest = 0, most = 0;
    Ref<Group> bar;

    void create(const Params& params) override {
        int area = params["area"].whole(catalog::WORLD);
        home = world::store::home(db(), who());
        reach = world::store::reach(db(), who());
        find(area);

        constexpr double BAR = 122;
        page::backdrop(view());
        double top = page::header(view(), area == catalog::CONTINENTAL ? "CONTINENTAL TOUR" : "WORLD TOUR",
                                  {.onBack = [this] { leaveTo("tours1"); }, .subtitle = "1/4"});
        page::scroll(
            view(), top,
            [this](Group& content, double width) {
                double y = 8 + kit::label(content,
                                          i18n::format("Pick # to # countries. A country opens once you are known "
                                                       "enough there.",
                                                       int(fewest), int(most)),
                                          4, 0, {.size = 13, .color = color::textDim, .width = width - 8})
                                   ->height();
                for (Candidate& candidate : candidates) y = row(content, y, width, candidate);
                return y;
            },
            BAR);
        bar = view().add<Group>();
        bar->x = theme::screen().left + page::MARGIN;
        bar->y = theme::screen().bottom - BAR;
        update();
        functions::mask(view());
    }

    void find(int area) {
        struct {
            size_t fewest, most;
        } limits = area == catalog::CONTINENTAL ? decltype(limits){2, 5} : decltype(limits){4, 12};
        for (size_t c = 0; c < countries::COUNT; c++) {
            if (area == catalog::CONTINENTAL && countries::LIST[c].continent != countries::LIST[home].continent)
                continue;
            candidates.push_back(
                {c, reach[c], c == home || reach[c] >= world::rules::get(c).minReach, c == home, {}});
        }
        std::ranges::stable_sort(candidates, [](const Candidate& a, const Candidate& b) {
            return std::tuple(b.open, b.home, b.reach, countries::LIST[a.country].code) <
                   std::tuple(a.open, a.home, a.reach, countries::LIST[b.country].code);
        });
        most = std::min(limits.most, candidates.size());
        fewest = std::min(limits.fewest, most);
        for (const Candidate& candidate : candidates)
            if (candidate.open && chosen.size() < fewest) chosen.push_back(candidate.country);
    }

    double row(Group& content, double y, double width, Candidate& candidate) {
        constexpr double HEIGHT = 66, LEFT = 66, BOX = 26;
        size_t country = candidate.country;
        const world::rules::Country& rules = world::rules::get(country);
        Ref<Rect> ground = kit::surface(content, 0, y, width, HEIGHT,
                                        {.paint = candidate.open ? color::surfaceRaised : color::surface});
        Ref<Group> flag = content.add<Group>();
        world::look::flag(flag, country, 34, y + HEIGHT / 2, 36);
        flag->alpha = candidate.open ? 1 : 0.4;
        flag->takesTouches = false;
        double room = width - LEFT - 14 - (candidate.open ? BOX + 12 : 0);
        auto line = [&](const std::string& text, double at, const char* face, double size, Color tint) {
            kit::label(content, text, LEFT, y + at,
                       {.font = face, .size = size, .color = tint, .anchorY = 0.5, .fit = room});
        };
        line(countries::name(std::string(countries::LIST[country].code)), 16, font::black, 15,
             candidate.open ? color::text : color::textDim);
        int visa = world::rules::visa(country, home);
        line((visa > 0 ? "Visa $" + functions::comma(visa) : std::string("No visa")) + "  ·  Ticket tax " +
                 percent(rules.ticketTax),
             34, font::medium, 11, color::textDim);
        if (!candidate.open) {
            line("Needs " + percent(rules.minReach) + " reach (you have " +
                     percent(std::floor(candidate.reach * 100) / 100) + ")",
                 51, font::semi, 11, color::bad);
            return y + HEIGHT + page::GAP;
        }
        line("Reach " + percent(candidate.reach), 51, font::semi, 11, page::accent::teal);
        double x = width - 14 - BOX;
        Ref<Rect> box = kit::rect(content, x, y + (HEIGHT - BOX) / 2, BOX, BOX, color::fill, 8);
        Ref<Image> tick = engine::addImage(content, "images/accept.png", 15, 15);
        if (tick) {
            tick->x = x + BOX / 2;
            tick->y = y + HEIGHT / 2;
        }
        box->takesTouches = false;
        if (tick) tick->takesTouches = false;
        candidate.show = [ground, box, tick](bool chosen) {
            box->fill = chosen ? color::accent : color::fill;
            if (tick) tick->visible = chosen;
            ground->stroke =
                engine::Stroke{.paint = chosen ? color::accent : color::accent.withAlpha(0), .width = 1.5};
        };
        candidate.show(std::ranges::find(chosen, country) != chosen.end());
        kit::onTap(ground, [this, country] { toggle(country); });
        return y + HEIGHT + page::GAP;
    }

    void toggle(size_t country) {
        if (std::erase(chosen, country) == 0) {
            if (chosen.size() >= most)
                return void(kit::toast(view(), i18n::format("# countries at most", int(most)), kit::Kind::BAD));
            chosen.push_back(country);
        }
        update();
    }

    void update() {
        for (const Candidate& candidate : candidates)
            if (candidate.show) candidate.show(std::ranges::find(chosen, candidate.country) != chosen.end());
        double width = theme::screen().width - 2 * page::MARGIN;
        int64_t visas = 0;
        for (size_t country : chosen) visas += world::rules::visa(country, home);
        bar->clear();
        kit::label(bar, i18n::format("# / # countries", int(chosen.size()), int(most)), width / 2, 14,
                   {.font = font::black, .size = 15, .centred = true});
        kit::label(bar,
                   "Visas $" + functions::comma(visas) + "  ·  Tickets " +
                       percent(world::rules::tourFactor(chosen, reach)) + " of a home tour",
                   width / 2, 35,
                   {.font = font::semi, .size = 12, .color = color::textDim, .centred = true, .fit = width});
        kit::button(bar, {.label = "CONTINUE",
                          .left = 0,
                          .top = 54,
                          .width = width,
                          .height = 50,
                          .disabled = chosen.size() < fewest || chosen.empty(),
                          .onTap = [this] { go(); }});
    }

    void go() {
        engine::Value::List codes;
        for (size_t country : chosen) codes.emplace_back(std::string(countries::LIST[country].code));
        leaveTo("tours2", {{"area", params()["area"].whole(catalog::WORLD)}, {"countries", codes}});
    }
};

const scenes::Entry<Countries> entry("tours_countries", "SELECT 4 AS area");

} // namespace
} // namespace game::tours
