// The Daily Ticker: the market as a career reads it before the internet, over breakfast.
#include "business/stocks/look.h"
#include "business/stocks/schema.h"
#include "business/stocks/strings.h"
#include "core/numbers.h"
#include "engine/app.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <algorithm>

namespace game::stocks {

namespace {

using namespace ui;
using engine::utf8::upper;
namespace color = look::color;
namespace font = look::font;

class Broker : public Scene {
    static constexpr Color RISE{0.1, 0.45, 0.2}, FALL{0.7, 0.12, 0.1};

    void create(const Params&) override {
        engine::Box all = engine::app::screen();
        kit::rect(view(), all.x, all.y, all.width, all.height, color::paper);
        if (schema::enabled)
            page::scroll(view(), theme::screen().top + 46,
                         [this](Group& content, double width) { return draw(content, width); });
        look::back(
            view(), [this] { leaveTo(params()["back"].text("business")); }, color::ink);
        functions::mask(view());
    }

    static double rule(Group& content, double y, double width, double thick) {
        kit::rect(content, 0, y, width, thick, color::rule);
        return y + thick;
    }
    static Ref<Label> ink(Group& content, const std::string& text, double x, double middle, double size,
                          const char* face = font::display, double anchorX = 0, Color tint = color::ink) {
        return look::text(content, text, x, middle,
                          {.font = face, .size = size, .color = tint, .anchorX = anchorX});
    }

    double draw(Group& content, double width) {
        StoredWeek now = week::state::stored(db(), who());
        std::vector<store::News> news = store::news(db(), who(), "", 3);

        double y = rule(content, 0, width, 3);
        kit::shrink(ink(content, strings::DAILY_TICKER, width / 2, y + 28, 34, "fonts/serif.ttf", 0.5), width, 18);
        y = rule(content, y + 56, width, 1);
        constexpr const char* MONTHS[] = {"JANUARY", "FEBRUARY", "MARCH",     "APRIL",   "MAY",      "JUNE",
                                          "JULY",    "AUGUST",   "SEPTEMBER", "OCTOBER", "NOVEMBER", "DECEMBER"};
        Ref<Label> date = ink(content, std::string(MONTHS[(now.week - 1) / 4]) + " " + std::to_string(now.year), 0,
                              y + 13, 11, font::bold);
        kit::shrink(ink(content, strings::BROKER, width, y + 13, 11, font::display, 1), width - date->width() - 12,
                    8);
        y = rule(content, y + 26, width, 2);

        bool fresh = news.empty() || news[0].abs >= now.abs();
        ink(content, upper(fresh ? std::string(strings::MARKET_STORY) : look::weekText(news[0].abs)), 0, y + 18, 11,
            font::bold, 0, color::rule);
        y = look::paragraph(content, news.empty() ? std::string(strings::NO_NEWS) : news[0].headline, y + 30, width,
                            {.font = "fonts/serif.ttf", .size = 25, .color = color::ink}) +
            12;
        if (auto star = store::price(db(), who(), "STAR")) {
            Ref<Label> index = ink(content, "STAR 500  " + look::price(star->now), 0, y + 10, 14, font::bold);
            ink(content, look::percent(star->change()), index->width() + 12, y + 10, 14, font::bold, 0,
                star->change() >= 0 ? RISE : FALL);
            y += 28;
        }
        for (size_t i = 1; i < news.size(); i++)
            y = look::paragraph(content, "· " + news[i].headline + " · " + look::weekText(news[i].abs), y, width,
                                {.size = 13, .color = color::ink}) +
                5;
        y = look::paragraph(content, strings::BROKER_NOTE, y + 6, width, {.size = 11, .color = color::rule}) + 10;
        y = holdings(content, rule(content, y, width, 2), width);

        std::vector<store::Quote> quotes = store::quotes(db(), who());
        for (Kind kind : {Kind::STOCK, Kind::ETF, Kind::REIT, Kind::BOND})
            y = table(content, y, width, quotes, kind, now.year);
        return y + 20;
    }

    // A line of the tables, which leads to the paper's own page.
    void way(Group& content, double y, double width, double height, const std::string& ticker) {
        look::area(content, -8, y, width + 16, height, [this, ticker] {
            look::sound("phone_buzz", 0.5);
            visit("stock", {{"ticker", ticker}});
        });
    }

    double holdings(Group& content, double y, double width) {
        constexpr double ROW = 30;
        store::Portfolio mine = store::held(db(), who());
        if (mine.holdings.empty() && mine.bonds.empty()) return y + 12;
        kit::shrink(ink(content, upper(std::string(strings::HOLDINGS)) + "  ·  " + look::money(mine.value), 0,
                        y + 20, 13, font::bold),
                    width, 9);
        y += 34;
        for (const store::Holding& each : mine.holdings) {
            ink(content, each.inst.ticker, 0, y + ROW / 2, 13, font::bold);
            ink(content, functions::comma(functions::fixed(each.shares, 2)), width * 0.45, y + ROW / 2, 13,
                font::display, 0.5);
            ink(content, look::money(each.value()), width, y + ROW / 2, 13, font::bold, 1);
            way(content, y, width, ROW, each.inst.ticker);
            y += ROW;
        }
        return rule(content, y + 8, width, 1) + 12;
    }

    double table(Group& content, double y, double width, const std::vector<store::Quote>& quotes, Kind kind,
                 int year) {
        constexpr double ROW = 30;
        bool any = false;
        for (const store::Quote& each : quotes) {
            if (each.inst.kind != kind) continue;
            if (!any) {
                ink(content, upper(std::string(strings::KINDS[size_t(kind)])), 0, y + 12, 12, font::bold);
                y = rule(content, y + 24, width, 1);
            }
            any = true;
            double middle = y + ROW / 2;
            ink(content, each.inst.ticker, 0, middle, 13, font::bold);
            Ref<Label> figure;
            if (kind == Kind::BOND) {
                figure = ink(content, functions::fixed(catalog::rate(year) * 100, 2) + "%", width, middle, 13,
                             font::bold, 1);
            } else {
                double change = each.price.change();
                figure = ink(content, look::price(each.price.now), width - 54, middle, 13, font::display, 1);
                ink(content, (change >= 0 ? "+" : "") + functions::fixed(change, 1), width, middle, 13, font::bold,
                    1, change >= 0 ? RISE : FALL);
            }
            constexpr double NAME = 58;
            kit::shrink(ink(content, each.inst.name, NAME, middle, 13),
                        std::min(width * 0.4, figure->x - figure->width() - NAME - 8), 8);
            way(content, y, width, ROW, each.inst.ticker);
            y += ROW;
            kit::rect(content, 0, y, width, 0.5, color::rule.withAlpha(0.3));
        }
        return any ? y + 20 : y;
    }
};

const scenes::Entry<Broker> entry("broker");

} // namespace
} // namespace game::stocks
