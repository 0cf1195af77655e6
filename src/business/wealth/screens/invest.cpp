// INVESTMENTS: four things to put money into, from the patient to the wild.
#include "business/wealth/store.h"
#include "business/wealth/strings.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/even.h"
#include "ui/fit.h"
#include "ui/listscene.h"
#include "ui/motion.h"

#include <algorithm>
#include <cmath>

namespace game::wealth {

using functions::dollars;

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

class Invest : public ListScene {
    static constexpr double INSET = 16;
    store::InvestView market;

    Header header() override {
        market = store::market(db(), who());
        return {strings::INVEST,
                {.onBack = [this] { leaveTo("business"); },
                 .subtitle = strings::PORTFOLIO + " " + dollars(market.portfolio),
                 .cash = market.cash}};
    }

    double draw(Group& content, double width) override {
        double y = 0;
        for (const store::InvestView::Asset& asset : market.assets) y = card(content, y, width, asset);
        return y;
    }

    double card(Group& content, double y, double width, const store::InvestView::Asset& asset) {
        constexpr double HEIGHT = 168, BUTTON = 38;
        const model::AssetSpec& spec = *asset.spec;
        Color tint = asset.change >= 0 ? color::good : color::bad;
        kit::surface(content, 0, y, width, HEIGHT, {.paint = color::surfaceRaised});
        kit::label(content, std::string(spec.note), INSET, y + 42,
                   {.font = font::semi,
                    .size = 11,
                    .color = color::textDim,
                    .anchorY = 0.5,
                    .fit = width - 2 * INSET - 50});
        Ref<Label> price =
            kit::label(content, "$" + functions::comma(functions::fixed(asset.price, 2)), width - INSET, y + 22,
                       {.font = font::black, .size = 16, .anchorX = 1, .anchorY = 0.5});
        kit::shrink(kit::label(content, std::string(spec.label), INSET, y + 22,
                               {.font = font::black, .size = 16, .anchorY = 0.5}),
                    width - 2 * INSET - price->width() - 8, 10, 0.5);
        kit::label(content, (asset.change >= 0 ? "+" : "") + functions::fixed(asset.change, 1) + "%", width - INSET,
                   y + 42, {.font = font::black, .size = 12, .color = tint, .anchorX = 1, .anchorY = 0.5});
        chart(content, y + 84, width, asset.history, tint);
        kit::label(content, holding(asset), INSET, y + 102,
                   {.font = font::semi,
                    .size = 13,
                    .color = asset.units > 0 ? color::text : color::textDim,
                    .anchorY = 0.5,
                    .fit = width - 2 * INSET});

        double w = (width - 2 * INSET - 3 * 6) / 4, x = INSET, top = y + HEIGHT - BUTTON - 12;
        std::vector<Ref<engine::Label>> words;
        auto button = [&](const std::string& text, Color ground, bool able, auto act) {
            Ref<Rect> area = kit::surface(content, x, top, w, BUTTON,
                                          {.radius = 14, .paint = able ? ground.withAlpha(0.3) : color::disabled});
            words.push_back(kit::label(
                content, text, x + w / 2, top + BUTTON / 2,
                {.font = font::semi, .size = 10, .color = able ? color::text : color::textDim, .centred = true}));
            fit::inTwoLines(words.back(), w - 4, BUTTON - 8, 7);
            kit::onTap(area, act);
            x += w + 6;
        };
        std::string key(spec.key);
        auto buy = [this, key](double part) {
            return [this, key, part] { answer(store::buy(db(), who(), key, part)); };
        };
        auto sell = [this, key](double part) {
            return [this, key, part] { answer(store::sell(db(), who(), key, part)); };
        };
        bool cash = market.cash >= 1000, held = asset.units > 0;
        button(strings::BUY + " 10%", color::accent, cash, buy(0.1));
        button(strings::BUY + " 50%", color::accent, market.cash >= 200, buy(0.5));
        button(strings::SELL_HALF, color::hot, held, sell(0.5));
        button(strings::SELL_ALL, color::hot, held, sell(1));
        // Where one of them needs two lines, all have two.
        if (std::ranges::any_of(words, [](const auto& word) { return word->wrap > 0; }))
            for (const Ref<engine::Label>& word : words) {
                if (word->wrap > 0 || word->text->find(' ') == std::string::npos) continue;
                word->size = 10;
                fit::inTwoLines(word, 0.75 * word->width(), BUTTON - 8, 7);
            }
        even(words);
        return y + HEIGHT + page::GAP;
    }

    // The newest prices as bars between the lowest and the highest of them.
    static void chart(Group& content, double ground, double width, const std::vector<double>& history, Color tint) {
        constexpr size_t MOST = 24;
        constexpr double LOW = 3, HIGH = 26, SPACE = 2;
        size_t count = std::min(MOST, history.size());
        if (count < 2) return;
        std::vector<double> prices(history.end() - long(count), history.end());
        auto [least, most] = std::ranges::minmax(prices);
        double w = (width - 2 * INSET + SPACE) / double(count) - SPACE;
        for (size_t i = 0; i < count; i++) {
            double part = most > least ? (prices[i] - least) / (most - least) : 0.5, h = LOW + part * (HIGH - LOW);
            Ref<Rect> bar = kit::rect(content, INSET + double(i) * (w + SPACE), ground - h, w, h,
                                      tint.withAlpha(i + 1 == count ? 1 : 0.55), 2);
            motion::grow(bar, 450, 12 * double(i));
        }
    }

    static std::string holding(const store::InvestView::Asset& asset) {
        if (asset.units <= 0) return strings::NOT_INVESTED;
        std::string text = strings::YOU_HOLD + " " + dollars(asset.value) + " (" + (asset.gain() < 0 ? "-" : "+") +
                           dollars(std::abs(asset.gain())) + ")";
        if (asset.spec->rent > 0) text += "  " + strings::RENT + " " + dollars(double(asset.rent));
        return text;
    }
};

const scenes::Entry<Invest> entry("invest");

} // namespace
} // namespace game::wealth
