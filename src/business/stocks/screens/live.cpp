// The tab Live: the market on which players trade in each other's companies.
#include "business/stocks/app.h"
#include "business/stocks/online.h"
#include "business/stocks/strings.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "progress/sandbox/schema.h"
#include "ui/motion.h"

#include <algorithm>

namespace game::stocks {

using namespace ui;
namespace color = look::color;
namespace font = look::font;

namespace {

std::string orUnknown(const std::string& text) { return text.empty() ? "?" : text; }

std::string told(const online::market::FeedItem& entry) {
    const strings::Text& text = entry.kind == "list"  ? strings::FEED_LIST
                                : entry.kind == "div" ? strings::FEED_DIV
                                : entry.side == "buy" ? strings::FEED_BUY
                                                      : strings::FEED_SELL;
    return text("@" + orUnknown(entry.nick), orUnknown(entry.ticker), look::short_(entry.amount));
}

} // namespace

double Vevedizir::live(Group& content, double width) {
    Ref<Group> page = content.add<Group>();
    // Money that anybody can set buys nothing from others.
    if (sandbox::schema::isSandbox(db(), who())) return look::waiting(page, width, strings::LIVE_SANDBOX);
    double height = look::waiting(page, width, strings::LIVE_CONNECTING, color::ember);
    online::load(db(), who(), [=, this](const online::Error& error, const online::LiveSnapshot& market) {
        if (!page) return; // the player has gone on
        page->clear();
        if (error.empty())
            liveMarket(page, width, market);
        else
            noMarket(page, width, error);
        motion::cascade(page);
    });
    return height;
}

void Vevedizir::noMarket(Group& page, double width, const std::string& why) {
    constexpr double BUTTON = 220;
    bool signIn = why == "LIVE_SIGN_IN", known = why == strings::answer(why); // a sentence: there is nothing to try
    double y = look::waiting(page, width, signIn || known ? strings::answer(why) : strings::LIVE_OFFLINE);
    if (known) return;
    look::mainButton(page, signIn ? strings::LIVE_OPEN_RIZIDI : strings::LIVE_RETRY, (width - BUTTON) / 2, y + 26,
                     BUTTON, true, [this, signIn] {
                         kit::haptic();
                         if (signIn)
                             leaveTo("rizidi");
                         else
                             reload();
                     });
}

double Vevedizir::companyRow(Group& page, double y, double width, const online::market::LiveCompany& company,
                             const std::string& value, const std::string& more) {
    constexpr double ROW = 56, TEXT = 74;
    Color tint = company.studio() ? color::up : color::ember;
    look::chip(page, company.ticker, 0, y + ROW / 2,
               {.fill = tint.withAlpha(0.18), .ink = tint, .height = 24, .anchorX = 0});
    Ref<Label> figure = look::text(page, value, width, y + ROW / 2, {.font = font::bold, .anchorX = 1});
    double room = width - TEXT - figure->width() - 10;
    look::text(page, company.name, TEXT, y + 19, {.font = font::bold, .fit = room});
    look::text(page, more, TEXT, y + 37, {.size = 12, .color = color::dim, .fit = room});
    kit::tapArea(page, -8, y + 3, width + 16, ROW - 6, [this, id = company.id] {
        kit::haptic();
        enter("online_company", {{"id", id}});
    });
    return y + ROW;
}

void Vevedizir::liveMarket(Group& page, double width, const online::LiveSnapshot& market) {
    constexpr size_t COMPANIES = 30, FEED = 12;
    auto title = [&](const std::string& text, double y) {
        look::text(page, text, 0, y + 22, {.font = font::bold, .size = 17, .fit = width});
        return y + 40;
    };
    double y = look::paragraph(page, strings::LIVE_SUB, 4, width, {.size = 13, .color = color::dim}) + 14;
    if (market.claimed >= 1)
        y = card(page, y, width, strings::LIVE_CLAIMED(look::money(double(market.claimed))),
                 strings::LIVE_CLAIMED_SUB, color::up);
    if (market.paid >= 1)
        y = card(page, y, width, strings::LIVE_PAID(look::money(double(market.paid))), strings::LIVE_PAID_SUB,
                 color::down);
    if (market.tooNew)
        y = look::paragraph(page, strings::LIVE_TOO_NEW, y, width, {.size = 12, .color = color::ember}) + 10;

    y = title(strings::LIVE_YOUR_COMPANIES, y);
    for (const online::market::LiveCompany& mine : market.mine)
        y = companyRow(page, y, width, mine, look::price(mine.price), strings::LIVE_CAP(look::short_(mine.cap)));
    if (market.mine.size() < 2) // a label and a studio are all that can go there
        y = card(page, y, width, strings::LIVE_GO_PUBLIC, strings::LIVE_GO_PUBLIC_SUB, color::ember, [this] {
            enter("stock_ipo", {{"market", "live"}});
        });

    bool invested = false;
    for (const online::market::LivePosition& stake : market.portfolio) {
        if (std::ranges::count(market.mine, stake.company.id, &online::market::LiveCompany::id)) continue;
        if (!invested) y = title(strings::LIVE_INVESTMENTS, y);
        invested = true;
        bool left = stake.company.status == "delisted";
        y = companyRow(page, y, width, stake.company,
                       left ? std::string(strings::LIVE_CASH_OUT) : look::money(stake.value),
                       strings::LIVE_SHARES(functions::comma(functions::fixed(stake.holding.shares, 2))));
    }

    y = title(strings::LIVE_MARKET, y);
    if (market.companies.empty())
        y = look::paragraph(page, strings::LIVE_EMPTY, y, width, {.size = 13, .color = color::dim}) + 12;
    for (size_t i = 0; i < std::min(COMPANIES, market.companies.size()); i++) {
        const online::market::LiveCompany& each = market.companies[i];
        std::string more = "@" + orUnknown(each.nick) + " · " + look::short_(each.cap);
        if (each.status == "halted") more += " · " + strings::LIVE_HALTED_TAG;
        y = companyRow(page, y, width, each, look::price(each.price), more);
    }
    y = card(page, y + 6, width, strings::LIVE_BOARDS, strings::LIVE_BOARDS_SUB, color::up,
             [this] { enter("online_board"); });

    if (!market.feed.empty()) y = title(strings::LIVE_FEED, y);
    for (size_t i = 0; i < std::min(FEED, market.feed.size()); i++)
        y = look::paragraph(page, told(market.feed[i]), y, width, {.size = 13, .color = color::dim}) + 8;
    kit::rect(page, 0, y, 1, 24, engine::BLACK.withAlpha(0));
}

} // namespace game::stocks
