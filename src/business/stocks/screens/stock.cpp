// One instrument: its price through the years, what the player holds of it, and the way to trade.
#include "business/stocks/look.h"
#include "business/stocks/schema.h"
#include "business/stocks/strings.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "ui/sheet.h"

#include <algorithm>

namespace game::stocks {

namespace {

using namespace ui;
namespace color = look::color;
namespace font = look::font;

class Stock : public Scene {
    static constexpr double BAR = 76;
    std::string ticker;
    Instrument inst;
    store::Portfolio mine;
    StoredWeek now;

    void create(const Params& params) override {
        ticker = params["ticker"].text("STAR");
        double top = look::frame(view(), ticker, [this] { goBack("vevedizir"); });
        if (schema::enabled) inst = store::instrument(db(), who(), ticker);
        if (inst.price > 0 || inst.mine) {
            now = week::state::stored(db(), who());
            mine = store::held(db(), who());
            page::scroll(
                view(), top,
                [&](Group& content, double width) {
                    double y = inst.kind == Kind::BOND ? bond(content, width) : paper(content, width);
                    std::vector<store::News> news = store::news(db(), who(), ticker, 5);
                    if (news.empty()) return y + 16;
                    y = look::heading(content, strings::NEWS, y + 24, width);
                    for (store::News& each : news) each.ticker.clear();
                    return look::news(content, y, width, news) + 16;
                },
                BAR);
            bar();
        }
        functions::mask(view());
    }

    double head(Group& content, double width) {
        look::text(content, ticker, 0, 8, {.font = font::bold, .size = 13, .color = color::dim});
        look::text(content, inst.name, 0, 34, {.size = 28, .fit = width});
        return 54;
    }

    // ---- bonds

    double bond(Group& content, double width) {
        std::string rate = functions::fixed(catalog::rate(now.year) * 100, 2) + "%";
        double y = head(content, width);
        look::text(content, rate, 0, y + 26, {.size = 44, .color = color::ember});
        y = look::paragraph(content, std::string(inst.about), y + 60, width, {.size = 15, .color = color::dim}) +
            14;
        y = look::row(content, strings::RATE, rate, y, width);
        y = look::row(content, strings::TERM, strings::YEARS(inst.years), y, width);
        std::erase_if(mine.bonds, [&](const store::Bond& each) { return each.ticker != ticker; });
        if (!mine.bonds.empty()) y = look::heading(content, strings::YOUR_BONDS, y + 24, width);
        for (const store::Bond& each : mine.bonds)
            y = paperHeld(content, y, width,
                          look::money(each.face) + " · " + functions::fixed(each.rate * 100, 2) + "%",
                          strings::MATURES(time::calendar::weekOf(each.maturity),
                                           std::to_string(time::calendar::yearOf(each.maturity))),
                          each.value, [this, id = each.id] { return store::sellBond(db(), who(), id); });
        return y;
    }

    // A bond or an option, which is sold where it stands.
    double paperHeld(Group& content, double y, double width, const std::string& name, const std::string& more,
                     double value, std::function<Outcome()> sell) {
        constexpr double ROW = 64;
        look::Chip pill = look::chip(content, strings::SELL + " " + look::short_(value), width, y + ROW / 2,
                                     {.size = 13, .height = 34, .pad = 28, .anchorX = 1});
        double room = width - pill.width - 12;
        look::text(content, name, 0, y + 23, {.font = font::bold, .size = 15, .fit = room});
        look::text(content, more, 0, y + 43, {.size = 12, .color = color::dim, .fit = room});
        kit::onTap(pill.pill, [this, sell] {
            Outcome sold = sell();
            if (sold) look::sound("shutter", 0.5);
            answer(sold);
        });
        look::hairline(content, y + ROW, width);
        return y + ROW;
    }

    // ---- everything else

    double paper(Group& content, double width) {
        std::string range = params()["range"].text("3M");
        std::vector<store::Point> closes = store::history(db(), who(), ticker, look::range(range).weeks);
        double price = store::price(db(), who(), ticker).value_or(store::Price{}).now;
        double y = look::course(content, head(content, width), width,
                                {.points = closes,
                                 .now = price,
                                 .size = 36,
                                 .format = look::price,
                                 .range = range,
                                 .onRange = [this](const std::string& range) {
                                     reload({{"range", range}});
                                 }});

        auto holding = std::ranges::find(mine.holdings, ticker, [](const auto& each) { return each.inst.ticker; });
        if (holding != mine.holdings.end()) {
            double gain = holding->gain(), part = holding->cost > 0 ? gain / holding->cost * 100 : 0;
            y = look::heading(content, strings::POSITION, y + 24, width);
            y = look::row(content, strings::SHARES, look::shares(holding->shares), y, width);
            y = look::row(content, strings::AVG_COST, look::price(holding->cost / std::max(holding->shares, 1e-9)),
                          y, width);
            y = look::row(content, strings::MARKET_VALUE, look::money(holding->value()), y, width);
            y = look::row(content, strings::TOTAL_RETURN,
                          (gain >= 0 ? "+" : "") + look::money(gain) + " (" + look::percent(part) + ")", y, width,
                          look::trend(gain));
        }

        std::erase_if(mine.options, [&](const store::OptionHeld& each) { return each.ticker != ticker; });
        if (!mine.options.empty()) y = look::heading(content, strings::YOUR_OPTIONS, y + 24, width);
        for (const store::OptionHeld& each : mine.options)
            y = paperHeld(content, y, width,
                          look::price(each.strike) + " " +
                              (each.kind == model::Option::CALL ? strings::CALL : strings::PUT) + " · " +
                              std::to_string(each.contracts) + "×",
                          strings::WEEKS_LEFT(std::max(0, each.weeksLeft)), each.value * (1 - model::OPTION_SPREAD),
                          [this, id = each.id] { return store::sellOption(db(), who(), id); });

        y = look::heading(content, strings::STATS, y + 24, width);
        std::vector<store::Point> year = store::history(db(), who(), ticker, 48);
        if (!year.empty()) {
            auto [low, high] = std::ranges::minmax(year, {}, &store::Point::value);
            y = look::row(content, strings::RANGE52, look::price(low.value) + " – " + look::price(high.value), y,
                          width);
        }
        double vol = model::weeklyVol(inst);
        y = look::row(content, strings::VOLATILITY,
                      strings::VOLATILITIES[vol < 0.02   ? 0
                                            : vol < 0.04 ? 1
                                            : vol < 0.08 ? 2
                                                         : 3],
                      y, width);
        y = look::row(content, strings::SECTOR, look::sector(inst.sector), y, width);
        if (inst.yield > 0)
            y = look::row(content, strings::YIELD, functions::fixed(inst.yield * 100, 1) + "%", y, width,
                          color::up);
        if (inst.about.empty()) return y;
        y = look::heading(content, strings::ABOUT, y + 24, width);
        return look::paragraph(content, std::string(inst.about), y, width, {.size = 15, .color = color::dim});
    }

    // ---- trading

    struct Action {
        std::string label;
        kit::Handler run;
    };
    std::vector<Action> actions() {
        auto ticket = [this](const char* side) {
            return [this, side] {
                scenes::overlay("trade", {{"ticker", ticker}, {"side", side}, {"back", params()}});
            };
        };
        std::vector<Action> all;
        if (!inst.mine) all.push_back({strings::BUY, ticket("buy")});
        if (inst.kind == Kind::BOND) return all;
        if (store::position(db(), who(), ticker)) all.push_back({strings::SELL, ticket("sell")});
        if (inst.kind != Kind::CRYPTO)
            all.push_back({strings::OPTIONS, [this] {
                               leaveTo("stock_options", {{"ticker", ticker}, {"back", params()}});
                           }});
        return all;
    }

    void bar() {
        theme::ScreenRect screen = theme::screen();
        double top = screen.bottom - BAR, left = screen.left + page::MARGIN;
        kit::rect(view(), screen.left, top, screen.width, screen.fullBottom - top, color::ground);
        kit::rect(view(), screen.left, top, screen.width, 0.5, engine::WHITE.withAlpha(0.12));
        double cash = double(game::career::record(db(), who()).cash), button = std::min(180.0, screen.width * 0.45);
        double room = screen.width - 2 * page::MARGIN - button - 12;
        look::text(view(), strings::BUYING_POWER, left, top + 25, {.size = 12, .color = color::dim, .fit = room});
        look::text(view(), look::money(cash), left, top + 45, {.font = font::bold, .size = 16, .fit = room});
        look::mainButton(view(), "Trade", screen.right - page::MARGIN - button, top + 12, button, true, [this] {
            kit::haptic();
            trade();
        });
    }

    void trade() {
        std::vector<Action> all = actions();
        if (all.size() == 1) return all[0].run();
        constexpr double PITCH = 60;
        theme::ScreenRect screen = theme::screen();
        double left = screen.left + page::MARGIN, width = screen.width - 2 * page::MARGIN;
        sheet::Sheet sheet = sheet::open(view(), 34 + PITCH * double(all.size() + 1), color::raised);
        all.push_back({"Cancel", {}});
        for (size_t i = 0; i < all.size(); i++) {
            double top = 26 + PITCH * double(i), middle = top + 25;
            auto run = [then = sheet.then(all[i].run)] {
                kit::haptic();
                then();
            };
            if (i == 0) {
                look::mainButton(sheet.panel, all[i].label, left, top, width, true, run);
                continue;
            }
            bool cancel = i + 1 == all.size();
            kit::onTap(
                kit::rect(sheet.panel, left, top, width, 50, engine::WHITE.withAlpha(cancel ? 0.01 : 0.1), 25),
                run);
            look::text(
                sheet.panel, all[i].label, screen.centerX, middle,
                {.font = font::bold, .size = 16, .color = cancel ? color::dim : color::text, .anchorX = 0.5});
        }
    }
};

const scenes::Entry<Stock> entry("stock", "SELECT 'STAR' AS ticker");

} // namespace
} // namespace game::stocks
