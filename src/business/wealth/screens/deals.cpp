// BRAND DEALS: brands that look for a face, and those that pay for it already.
#include "business/business/look.h"
#include "business/stocks/career.h"
#include "business/stocks/strings.h"
#include "business/wealth/model.h"
#include "business/wealth/store.h"
#include "business/wealth/strings.h"
#include "career/week/state.h"
#include "core/numbers.h"
#include "engine/text.h"
#include "ui/icons.h"
#include "ui/listscene.h"

#include <cmath>

namespace game::wealth {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;
using Deal = store::BrandDeals::Deal;

class Deals : public ListScene {
    static constexpr double INSET = 16;
    store::BrandDeals deals;

    Header header() override {
        deals = store::deals(db(), who());
        return {
            strings::DEALS,
            {.onBack = [this] { goBack("business"); }, .subtitle = deals.full() ? std::string(strings::FULL) : ""}};
    }

    double draw(Group& content, double width) override {
        double y = 0;
        if (!deals.offers.empty()) y = page::sectionHeader(content, y, strings::OFFERS);
        for (const Deal& offer : deals.offers) y = card(content, y, width, offer, true);
        if (!deals.active.empty()) y = page::sectionHeader(content, y, strings::RUNNING);
        for (const Deal& deal : deals.active) y = card(content, y, width, deal, false);
        bool known = week::state::tierScore(db(), who()) >= model::MIN_TIER_SCORE;
        if (deals.active.empty() && deals.offers.empty())
            return page::blank(content, width, y, strings::NONE, icons::get("deals"), color::purple,
                               known ? "" : "For faces that everybody knows");
        return y;
    }

    double card(Group& content, double y, double width, const Deal& deal, bool open) {
        auto stock = open ? stocks::career::offerStock(db(), who(), deal.id, deal.brand)
                          : stocks::career::runningStock(db(), who(), deal.brand);
        // A running deal keeps only its cash: what was signed stands here, as in the offer.
        int64_t whole = !open && stock ? std::llround(double(deal.pay) / (1 - stock->share)) : deal.pay;
        double height = 66 + (deal.morals ? 20 : 0) + (stock ? 20 : 0) + (open ? business::look::BUTTON + 12 : 0);
        kit::surface(content, 0, y, width, height, {.paint = color::surfaceRaised});
        Ref<Label> pay = kit::label(
            content, functions::dollars(store::payout(db(), who(), whole)) + " " + strings::A_WEEK, width - INSET,
            y + 23, {.font = font::black, .size = 14, .color = color::good, .anchorX = 1, .anchorY = 0.5});
        kit::label(content, deal.brand, INSET, y + 23,
                   {.font = font::black, .size = 16, .anchorY = 0.5, .fit = width - 2 * INSET - pay->width() - 10});
        std::string weeks = i18n::english("# {week|weeks}", deal.weeks);
        if (open) weeks += "  -  " + std::string(strings::TO_ANSWER(deal.weeksLeft));
        kit::label(
            content, weeks, INSET, y + 46,
            {.font = font::semi, .size = 12, .color = color::textDim, .anchorY = 0.5, .fit = width - 2 * INSET});
        double below = y + 66;
        auto line = [&](const std::string& text, Color ink) {
            kit::label(content, text, INSET, below,
                       {.font = font::semi, .size = 11, .color = ink, .anchorY = 0.5, .fit = width - 2 * INSET});
            below += 20;
        };
        if (deal.morals) line(strings::MORALS, color::bad);
        if (stock)
            line(stocks::strings::STOCK_OFFER(std::floor(stock->share * 100 + 0.5), stock->ticker,
                                              functions::dollars(std::floor(stock->worth(whole)))),
                 color::gold);
        if (open)
            business::look::answers(
                content, y + height - business::look::BUTTON - 12, width, strings::ACCEPT,
                [this, id = deal.id] { answer(store::sign(db(), who(), id)); }, strings::DECLINE,
                [this, id = deal.id] { answer(store::decline(db(), who(), id)); }, !deals.full());
        return y + height + page::GAP;
    }
};

const scenes::Entry<Deals> entry("deals");

} // namespace
} // namespace game::wealth
