// Options on one paper: the chain of strikes, and what the chosen contract earns at every price.
#include "business/stocks/look.h"
#include "business/stocks/schema.h"
#include "business/stocks/strings.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <algorithm>
#include <cmath>

namespace game::stocks {

namespace {

using namespace ui;
using model::Option;
namespace color = look::color;
namespace font = look::font;

// Sells options on one paper: the player picks an expiry, a side, a strike and a number of
// contracts, and sees the price and the payoff at once. create reads these choices from the
// parameters and fetches the chain, draw and payoff show it, and bar holds the counter and the buy
// button. A tap on a choice goes through change, which reloads the page, so the fields are set in
// create and not updated in place. The chosen row feeds the cost, the curve and the purchase
// alike.
class StockOptions : public Scene {
    static constexpr double BAR = 76;
    std::string ticker;
    int weeks = 0, contracts = 1;
    Option kind = Option::CALL;
    store::OptionChain chain;
    std::optional<double> strike; // none of them chosen: the middle one is meant
    // The row that prices are taken from. It is set together with the chain, and per and cost mean
    // nothing before that.
    store::OptionChain::Row row;

    double per() const { return row.price(kind); } // a share
    // The premium for the whole order: the price of a share, times the shares in a contract, times
    // the contracts. It is also the most the buyer can lose.
    double cost() const { return per() * model::CONTRACT * contracts; }
    Color tint() const { return kind == Option::CALL ? color::up : color::down; }
    void change(const Params& params) {
        kit::haptic();
        reload(params);
    }

    // The page and the bar are built only when the feature is on and a chain was found; otherwise
    // just the frame with its way back appears.
    void create(const Params& params) override {
        ticker = params["ticker"].text("STAR");
        weeks = params["weeks"].whole(model::EXPIRIES[1]);
        // Zero or a negative count in the parameters becomes 1.
        contracts = std::max(1, params["contracts"].whole(1));
        if (params["kind"].text() == "put") kind = Option::PUT;
        double top = look::frame(view(), ticker + " · " + strings::OPTIONS, [this] { back(); });
        if (auto found = schema::enabled ? store::chain(db(), who(), ticker, weeks) : std::nullopt) {
            chain = *found;
            // The middle row is the fallback, so a chain needs at least three rows here.
            row = chain.rows[2];
            strike = params["strike"].missing() ? row.strike : params["strike"].number();
            for (const auto& each : chain.rows)
                if (std::abs(each.strike - *strike) < 1e-6) row = each;
            page::scroll(
                view(), top, [this](Group& content, double width) { return draw(content, width); }, BAR);
            bar();
        }
        functions::mask(view());
    }

    // Used by the frame and after a purchase. The ticker is added only if the record has none, so
    // the stock page knows which paper to open.
    void back() {
        Params there = params()["back"].record();
        if (!there.has("ticker")) there.set("ticker", ticker);
        leaveTo("stock", there);
    }

    double draw(Group& content, double width) {
        Ref<Label> spot = look::text(content, look::price(chain.spot), 0, 24, {.size = 34});
        look::text(content, chain.inst.name, width, 26,
                   {.size = 13, .color = color::dim, .anchorX = 1, .fit = width - spot->width() - 16});

        constexpr double GAP = 8;
        // The layout counts on three expiries: at a width of 358 each pill is 114 wide and the
        // next one starts 122 further on.
        double y = 58, third = (width - 2 * GAP) / 3, x = 0;
        for (int each : model::EXPIRIES) {
            bool on = each == weeks;
            Ref<Rect> pill =
                kit::rect(content, x, y, third, 34, on ? color::ember : engine::WHITE.withAlpha(0.08), 17);
            look::text(content, strings::EXPIRY(each), x + third / 2, y + 17,
                       {.font = font::bold,
                        .size = 13,
                        .color = on ? color::ground : color::text,
                        .anchorX = 0.5,
                        .fit = third - 12});
            if (!on) kit::onTap(pill, [this, each] { change({{"weeks", each}}); });
            x += third + GAP;
        }

        y += 34 + 10;
        double half = (width - GAP) / 2;
        for (Option each : {Option::CALL, Option::PUT}) {
            bool on = each == kind, call = each == Option::CALL;
            Color ink = call ? color::up : color::down;
            double left = call ? 0 : half + GAP;
            Ref<Rect> pill =
                kit::rect(content, left, y, half, 42, on ? ink.withAlpha(0.16) : engine::WHITE.withAlpha(0.04), 12);
            if (on) pill->stroke = engine::Stroke{.paint = ink, .width = 1.5};
            look::text(content, call ? strings::CALL : strings::PUT, left + half / 2, y + 21,
                       {.font = font::bold, .size = 15, .color = on ? ink : color::faint, .anchorX = 0.5});
            // Only the side is passed on, as only the expiry is above.
            if (!on) kit::onTap(pill, [this, call] { change({{"kind", call ? "call" : "put"}}); });
        }

        y += 42 + 20;
        look::text(content, strings::STRIKE, 12, y, {.size = 12, .color = color::dim});
        look::text(content, strings::PREMIUM + " " + strings::PER_CONTRACT, width - 12, y,
                   {.size = 12, .color = color::dim, .anchorX = 1});
        y += 14;
        constexpr double ROW = 46;
        for (const auto& each : chain.rows) {
            bool on = strike && std::abs(each.strike - *strike) < 1e-6;
            Ref<Rect> ground =
                kit::rect(content, 0, y, width, ROW - 4, on ? color::ember.withAlpha(0.14) : color::card, 10);
            if (on) ground->stroke = engine::Stroke{.paint = color::ember, .width = 1.5};
            double middle = y + ROW / 2 - 2;
            Ref<Label> price =
                look::text(content, look::price(each.strike), 12, middle, {.font = font::bold, .size = 15});
            // Marks strikes less than 2.6 per cent away from the current price. At a price of 100,
            // a strike of 102.5 gets the chip and one of 103 does not.
            if (std::abs(each.strike - chain.spot) / chain.spot < 0.026)
                look::chip(content, "ATM", 12 + price->width() + 10, middle,
                           {.size = 10, .height = 20, .pad = 14, .anchorX = 0});
            // The price of a single contract, whatever number is set in the bar.
            look::text(content, look::money(each.price(kind) * model::CONTRACT), width - 12, middle,
                       {.font = font::bold, .size = 15, .color = on ? color::ember : color::text, .anchorX = 1});
            if (!on) kit::onTap(ground, [this, strike = each.strike] { change({{"strike", strike}}); });
            y += ROW;
        }

        y = look::heading(content, strings::PAYOFF, y + 20, width);
        y = payoff(content, y + 8, width) + 14;
        // Break-even is worked out from the price of one share, so the number of contracts does
        // not move it.
        y = look::row(content, strings::BREAKEVEN, look::price(model::breakeven(kind, row.strike, per())), y,
                      width);
        y = look::row(content, strings::MAX_LOSS, look::money(cost()), y, width, color::down);
        return look::paragraph(content, strings::OPTIONS_NOTE, y + 14, width, {.size = 12, .color = color::faint}) +
               20;
    }

    // The profit at each price from 30 per cent below today's to 30 above, in the colour of its sign.
    double payoff(Group& content, double y, double width) {
        constexpr int STEPS = 40;
        constexpr double HEIGHT = 140;
        // most starts at the cost, and at no less than 1, so the division in point cannot be by
        // zero.
        double low = chain.spot * 0.7, high = chain.spot * 1.3, middle = y + HEIGHT / 2,
               most = std::max(1.0, cost());
        std::array<double, STEPS + 1> profits{};
        for (int i = 0; i <= STEPS; i++) {
            // At a price of 100 the samples run from 70 to 130 in steps of 1.5, and sample 20
            // falls on 100. That is why the marker for today's price can stand at half the width.
            double at = low + (high - low) * i / STEPS;
            // What the contracts pay out at that price, less the premium already spent, so a
            // worthless option shows the full cost as a loss.
            profits[size_t(i)] = model::payoff(kind, row.strike, at) * model::CONTRACT * contracts - cost();
            most = std::max(most, std::abs(profits[size_t(i)]));
        }
        kit::rect(content, 0, middle, width, 1, engine::WHITE.withAlpha(0.22));
        auto point = [&](int i) {
            // y grows downwards, so a profit is subtracted from the middle. The largest amount
            // reaches 0.42 of the height, 58.8 of 140, to either side.
            return engine::Point{width * i / STEPS, middle - profits[size_t(i)] / most * HEIGHT * 0.42};
        };
        // Cuts the curve into runs of one colour. Neighbouring runs share the point at which they
        // meet, so the line has no gaps.
        for (int from = 0; from < STEPS;) {
            // The sign of a segment is that of the sum of its two ends: -30 and 50 make 20, so the
            // whole segment counts as a gain. It reads sample i + 1, so i must stay below STEPS,
            // which the loops see to.
            auto gains = [&](int i) { return profits[size_t(i)] + profits[size_t(i + 1)] >= 0; };
            int to = from + 1;
            while (to < STEPS && gains(to) == gains(from)) to++;
            Color ink = gains(from) ? color::up : color::down;
            std::vector<engine::Point> line;
            for (int i = from; i <= to; i++) line.push_back(point(i));
            content.add<engine::Area>(line, middle)->fill = ink.withAlpha(0.14);
            content.add<engine::Polyline>(line, engine::Stroke{.paint = ink, .width = 2.4});
            from = to;
        }
        kit::rect(content, width / 2, y + 8, 1.5, HEIGHT - 16, color::ember.withAlpha(0.8))->anchorX = 0.5;
        look::text(content, look::price(chain.spot), width / 2, y,
                   {.font = font::bold, .size = 11, .color = color::ember, .anchorX = 0.5});
        look::text(content, look::price(low), 0, y + HEIGHT + 4, {.size = 11, .color = color::dim});
        look::text(content, look::price(high), width, y + HEIGHT + 4,
                   {.size = 11, .color = color::dim, .anchorX = 1});
        return y + HEIGHT + 12;
    }

    // Drawn on the view and not in the content, so it stays put while the page scrolls. The ground
    // reaches down to fullBottom, past the bottom that the controls are placed by.
    void bar() {
        theme::ScreenRect screen = theme::screen();
        double top = screen.bottom - BAR, left = screen.left + page::MARGIN, middle = top + 46;
        kit::rect(view(), screen.left, top, screen.width, screen.fullBottom - top, color::ground);
        kit::rect(view(), screen.left, top, screen.width, 0.5, engine::WHITE.withAlpha(0.12));
        look::text(view(), strings::CONTRACTS, left, top + 18, {.size = 12, .color = color::dim});
        // 56 is midway between the discs, at 17 and 95.
        look::text(view(), std::to_string(contracts), left + 56, middle,
                   {.font = font::bold, .size = 18, .anchorX = 0.5});
        for (int by : {-1, 1}) {
            double x = left + (by < 0 ? 17 : 95);
            bool able = contracts + by >= 1 && contracts + by <= model::MOST_CONTRACTS;
            Ref<Circle> disc = view().add<Circle>(17);
            disc->x = x;
            disc->y = middle;
            disc->fill = engine::WHITE.withAlpha(able ? 0.12 : 0.05);
            look::text(view(), by < 0 ? "−" : "+", x, middle,
                       {.size = 20, .color = able ? color::text : color::faint, .anchorX = 0.5});
            // The strike goes along with the count, so a middle row that was only assumed becomes
            // an explicit choice on the reloaded page.
            if (able)
                kit::onTap(disc, [this, by] { change({{"contracts", contracts + by}, {"strike", row.strike}}); });
        }
        // The counter ends at 95 + 17 = 112 from the margin; keeping 130 for it leaves a gap of 18
        // before the button.
        double button = screen.width - 2 * page::MARGIN - 130;
        look::mainButton(view(), strings::BUY + " " + look::short_(cost()), screen.right - page::MARGIN - button,
                         top + 12, button, true, [this] { buy(); });
    }

    // Buys what the page shows, using row.strike because that is a strike of the chain even when
    // the parameter matched none.
    void buy() {
        if (bought) return;
        Outcome outcome = store::buyOption(db(), who(), ticker, kind, row.strike, weeks, contracts);
        kit::haptic();
        kit::toast(view(), outcome.message, outcome ? kit::Kind::GOOD : kit::Kind::BAD);
        // A refused order leaves bought false, so the player can change something and try again.
        if (!outcome) return;
        bought = true;
        look::sound("shutter", 0.8);
        // The page stays for a moment after the purchase when motion is on, and bought covers the
        // taps made in that time.
        engine::after(motion::enabled() ? 600 : 1, [this] { back(); });
    }
    bool bought = false; // a second tap on the way out buys nothing
};

const scenes::Entry<StockOptions> entry("stock_options", "SELECT 'STAR' AS ticker");

} // namespace
} // namespace game::stocks
