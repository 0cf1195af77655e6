// SELECT A VARIANT: how many concerts, and what the tickets cost.
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/listscene.h"
#include "world/tours/catalog.h"
#include "world/tours/look.h"
#include "world/tours/model.h"
#include "world/tours/store.h"
#include "world/tours/strings.h"

#include <cmath>

namespace game::tours {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

class Variants : public ListScene {
    int area = 1;
    double abroad = 1; // what foreign audiences buy of the tickets that sell at home

    Header header() override {
        area = params()["area"].whole(1);
        std::vector<std::string> countries;
        for (const engine::Value& code : params()["countries"].list()) countries.push_back(code.text());
        abroad = store::ticketsAbroad(db(), who(), countries);
        return {strings::SELECT_VARIANT, {.onBack = [this] { leaveTo("tours1"); }, .subtitle = "2/4"}};
    }

    double draw(Group& content, double width) override {
        double y = 0;
        for (const catalog::Variant& variant : catalog::area(area).variants) y = card(content, y, width, variant);
        return y;
    }

    double card(Group& content, double y, double width, const catalog::Variant& variant) {
        constexpr double HEIGHT = 188, INSET = 16, BUTTON = 42;
        int64_t tickets = store::ticketsFor(db(), who(), area);
        auto revenue = int64_t(std::floor(double(model::showRevenue(area, variant.price, tickets)) * abroad));
        tickets = int64_t(std::floor(double(tickets) * abroad));
        int64_t costs = catalog::area(area).costs;
        std::string shows = std::to_string(variant.shows);
        kit::surface(content, 0, y, width, HEIGHT, {.paint = color::surfaceRaised});
        look::picture(content, area, INSET + 26, y + 36, 52);
        kit::label(content, shows + " " + strings::CONCERTS, INSET + 64, y + 27,
                   {.font = font::black, .size = 19, .anchorY = 0.5, .fit = width - 2 * INSET - 64});
        kit::label(content,
                   i18n::english("# {TICKET|TICKETS} A SHOW - ", functions::comma(tickets)) +
                       model::fillWord(area, tickets),
                   INSET + 64, y + 49,
                   {.font = font::semi,
                    .size = 11,
                    .color = color::secondaryLabel,
                    .anchorY = 0.5,
                    .fit = width - 2 * INSET - 64});
        auto column = [&](double x, double anchor, Color tint, int64_t all, const std::string& each,
                          const std::string& last) {
            double room = width / 2 - INSET - 8;
            auto line = [&](const std::string& text, double at, const char* face, double size, Color color) {
                kit::label(
                    content, text, x, y + at,
                    {.font = face, .size = size, .color = color, .anchorX = anchor, .anchorY = 0.5, .fit = room});
            };
            line(look::dollars(all), 82, font::black, 19, tint);
            line(each, 103, font::semi, 11, color::secondaryLabel);
            line(last, 120, font::semi, 11, tint);
        };
        column(INSET, 0, color::good, revenue * variant.shows, look::dollars(revenue) + " x " + shows,
               "+" + std::to_string(variant.bonus) + "% " + strings::FROM_TICKETS);
        column(width - INSET, 1, color::bad, -costs * variant.shows, look::dollars(-costs) + " x " + shows,
               strings::TOUR_COSTS);
        double top = y + HEIGHT - BUTTON - 10;
        if (revenue < costs) {
            kit::rect(content, INSET, top, width - 2 * INSET, BUTTON, color::bad.withAlpha(0.18), BUTTON / 2);
            kit::label(content, strings::UNPROFITABLE, width / 2, top + BUTTON / 2,
                       {.font = font::bold, .size = 14, .color = color::bad, .centred = true});
            return y + HEIGHT + page::GAP;
        }
        kit::button(content, {.label = "PLAN THIS ONE",
                              .left = INSET,
                              .top = top,
                              .width = width - 2 * INSET,
                              .height = BUTTON,
                              .size = 14,
                              .style = kit::ButtonStyle::FILLED,
                              .onTap =
                                  [this, variant, revenue] {
                                      engine::Params next = params();
                                      next.set("shows", variant.shows);
                                      next.set("revenue", revenue);
                                      leaveTo("tours3", next);
                                  }})
            .background->name = "take " + shows;
        return y + HEIGHT + page::GAP;
    }
};

const scenes::Entry<Variants> entry("tours2", "SELECT 1 AS area");

} // namespace
} // namespace game::tours
