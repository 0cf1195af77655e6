// A company of the live market: what its shares cost, how it does, and what the player can do about it.
#include "business/stocks/look.h"
#include "business/stocks/screens/live_ticket.h"
#include "business/stocks/strings.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "online/market_rules.h"
#include "online/moderation.h"
#include "online/net.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <cmath>

namespace game::stocks {

namespace {

using namespace ui;
using functions::fixed;
using online::Error, online::market::Side;
namespace admin = game::online::admin;
namespace market = game::online::market;
namespace color = look::color;
namespace font = look::font;

class OnlineCompany : public Scene {
    static constexpr double BAR = 76;
    static constexpr const char* NONE = "—";
    Ref<Group> page, bar;
    Ref<Label> title;
    double width = 0;
    std::string id;

    // What was read, one after the other.
    market::LivePage there;
    std::vector<market::PricePoint> history;
    int holders = 0;

    void create(const Params& params) override {
        id = params["id"].text();
        theme::ScreenRect screen = theme::screen();
        double top = look::frame(view(), "", [this] {
            Params back = this->params()["back"].record();
            if (!back.has("tab")) back.set("tab", "live");
            leaveTo("vevedizir", back);
        });
        title = look::text(view(), "", screen.centerX, screen.top + 24,
                           {.font = font::bold, .size = 16, .anchorX = 0.5, .fit = screen.width - 110});
        page::scroll(
            view(), top,
            [&](Group& content, double width) {
                this->width = width;
                page = content.add<Group>();
                return look::waiting(page, width, id.empty() ? strings::LIVE_NONE : strings::LIVE_CONNECTING,
                                     id.empty() ? color::faint : color::ember);
            },
            BAR);
        bar = view().add<Group>();
        functions::mask(view());
        if (!id.empty()) read();
    }

    // An answer that comes when this page is gone goes nowhere.
    template <class Type, class Then>
    game::online::Got<Type> here(Then then) {
        return [page = page, then](const Error& error, const Type& value) {
            if (page) then(error, value);
        };
    }

    void read() {
        market::company(id, here<market::LivePage>([this](const Error& error, const market::LivePage& found) {
                            if (!error.empty()) {
                                page->clear();
                                look::waiting(page, width,
                                              error == "LIVE_OFFLINE" ? strings::LIVE_OFFLINE : strings::LIVE_NONE);
                                return;
                            }
                            there = found;
                            market::history(
                                id, here<std::vector<market::PricePoint>>([this](const Error&, const auto& points) {
                                    history = points;
                                    market::holders(id, here<int>([this](const Error&, int count) {
                                                        holders = count;
                                                        admin::load([this, page = page](const Error&) {
                                                            if (page) draw();
                                                        });
                                                    }));
                                }));
                        }));
    }

    // ---- the page

    bool mine() const { return game::online::net::user && there.company.owner == game::online::net::user->uid; }
    double shares() const { return there.holding ? there.holding->shares : 0; }

    void draw() {
        const market::LiveCompany& company = there.company;
        title->text = company.ticker;
        page->clear();
        look::text(page, company.name, 0, 20, {.size = 28, .fit = width});
        look::text(page,
                   "@" + (company.nick.empty() ? "?" : company.nick) + " · " +
                       (company.studio() ? strings::LIVE_KIND_STUDIO : strings::LIVE_KIND_LABEL),
                   0, 46, {.size = 13, .color = color::dim, .fit = width});
        double y = course(62);
        if (company.status != "listed")
            y = note(y, company.status == "halted" ? strings::LIVE_HALTED_NOTE : strings::LIVE_DELISTED_NOTE);
        y = stats(y);
        if (shares() > 0) y = stake(y);
        if (double worth = online::factor(); worth >= 1.005) // else a share costs as much in the career
            y = look::paragraph(page, strings::LIVE_RATE(look::money(worth)), y + 16, width,
                                {.size = 12, .color = color::dim});
        if (admin::amI()) y = moderation(y);
        kit::rect(page, 0, y, 1, 24, engine::BLACK.withAlpha(0));
        motion::cascade(page);
        actions();
    }

    double course(double y) {
        constexpr double CHART = 160;
        const double price = there.company.price, base = history.empty() ? price : history.front().price;
        const double change = base > 0 ? (price / base - 1) * 100 : 0;
        look::text(page, look::price(price), 0, y + 24, {.size = 38, .fit = width});
        look::text(page, look::percent(change) + "  " + strings::LIVE_WEEK, 0, y + 56,
                   {.font = font::bold, .color = look::trend(change), .fit = width});
        y += 78;
        if (history.size() < 2) {
            kit::rect(page, 0, y + 34, width, 2, color::ember.withAlpha(0.6), 1);
            look::text(page, strings::LIVE_NO_HISTORY, width / 2, y + 56,
                       {.size = 12, .color = color::dim, .anchorX = 0.5, .fit = width});
            return y + 84;
        }
        std::vector<double> prices;
        for (const market::PricePoint& point : history) prices.push_back(point.price);
        statkit::line(page, 0, y, width, CHART, prices,
                      {.color = look::trend(change),
                       .ground = color::ground,
                       .format = look::price,
                       .baseline = true,
                       .width = 1.8});
        return y + CHART + 16;
    }

    double note(double y, const std::string& text) {
        constexpr double INSET = 14;
        Ref<Rect> ground = kit::rect(page, 0, y, width, 0, color::down.withAlpha(0.16), 14);
        Ref<Label> label = kit::label(page, text, INSET, y + 12,
                                      {.font = font::bold, .size = 13, .color = color::down, .width = width - 28});
        ground->h = label->height() + 24;
        return y + ground->h + 16;
    }

    double stats(double y) {
        const market::LiveCompany& company = there.company;
        const double yearly = company.profit * 12;
        const bool told = company.reportAt > 0, earns = yearly > 0 && company.cap > 0;
        y = look::heading(page, strings::STATS, y + 8, width);
        y = look::row(page, strings::MARKET_VALUE, look::short_(company.cap), y, width);
        y = look::row(page, strings::LIVE_HOLDERS, functions::comma(std::to_string(holders)), y, width);
        y = look::row(page, strings::LIVE_LAST_PROFIT, told ? look::money(company.profit) : NONE, y, width,
                      told && company.profit < 0 ? color::down : color::text);
        y = look::row(page, strings::LIVE_PE, earns ? fixed(company.cap / yearly, 1) : NONE, y, width);
        y = look::row(page, strings::YIELD,
                      earns ? fixed(yearly * online::PAYOUT / company.cap * 100, 1) + "%" : NONE, y, width);
        return look::row(page, strings::LIVE_DIVIDENDS_PAID, look::money(company.index * game::online::amm::SHARES),
                         y, width);
    }

    double stake(double y) {
        const market::LiveCompany& company = there.company;
        const double value = shares() * company.price, owed = market::owed(company, there.holding);
        std::string held = functions::comma(fixed(shares(), 2));
        if (mine()) held += "  (" + fixed(shares() / game::online::amm::SHARES * 100, 1) + "%)";
        y = look::heading(page, mine() ? strings::LIVE_YOUR_STAKE : strings::POSITION, y + 24, width);
        y = look::row(page, strings::SHARES, held, y, width);
        y = look::row(page, strings::MARKET_VALUE, look::money(value), y, width);
        if (double gain = value - there.holding->cost; !mine() && there.holding->cost > 0)
            y = look::row(page, strings::TOTAL_RETURN, (gain >= 0 ? "+" : "") + look::money(gain), y, width,
                          look::trend(gain));
        if (owed >= 0.01) y = look::row(page, strings::LIVE_OWED, look::money(owed), y, width, color::up);
        if (!mine()) return y;
        using namespace game::online::market_rules;
        double left = std::min(LOCKUP, company.createdAt + LOCKUP - market::serverNow()),
               days = std::ceil(left / DAY);
        return look::row(page, strings::LIVE_LOCKUP,
                         days > 0 ? strings::LIVE_DAYS(days) : std::string(strings::LIVE_UNLOCKED), y, width);
    }

    double moderation(double y) {
        const std::string& status = there.company.status;
        auto button = [&](const std::string& text, std::function<void(game::online::net::Done)> act,
                          bool twice = false) {
            Ref<Rect> pill = kit::rect(page, 0, y, width, 46, color::down.withAlpha(0.18), 23);
            Ref<Label> caption = look::text(
                page, text, width / 2, y + 23,
                {.font = font::bold, .size = 15, .color = color::down, .anchorX = 0.5, .fit = width - 24});
            kit::Handler run = [this, act] {
                kit::haptic();
                act([this, page = page](const Error&) {
                    if (page) reload();
                });
            };
            kit::onTap(pill, twice ? kit::twice(caption, run) : run);
            y += 56;
        };
        y = look::heading(page, strings::LIVE_ADMIN, y + 24, width);
        if (status == "listed")
            button(strings::LIVE_HALT, [id = id](const auto& done) { market::halt(id, true, done); });
        if (status == "halted")
            button(strings::LIVE_RESUME, [id = id](const auto& done) { market::halt(id, false, done); });
        if (status != "delisted")
            button(
                strings::LIVE_DELIST, [id = id](const auto& done) { market::delist(id, done); }, true);
        return y;
    }

    // ---- what the player can do

    struct Action {
        std::string text;
        bool primary;
        kit::Handler run;
    };

    void actions() {
        const std::string& status = there.company.status;
        auto ticket = [this](const char* side) {
            return [this, side] {
                scenes::overlay("trade", {{"online", ticketFor(there)},
                                          {"side", side},
                                          {"back", Params{{"id", id}, {"back", params()["back"]}}}});
            };
        };
        std::vector<Action> all;
        if (status == "listed" && !mine()) all.push_back({strings::BUY, true, ticket("buy")});
        if (status == "listed" && shares() > 0) all.push_back({strings::SELL, false, ticket("sell")});
        if (status == "delisted" && shares() > 0)
            all.push_back({strings::LIVE_CASH_OUT, true, [this] { settle(Side::CASHOUT, atOnce()); }});
        if (market::owed(there.company, there.holding) >= 1)
            all.push_back({strings::LIVE_CLAIM, false, [this] { settle(Side::CLAIM, 0); }});

        constexpr double GAP = 12;
        theme::ScreenRect screen = theme::screen();
        double top = screen.bottom - BAR + 12, left = screen.left + page::MARGIN;
        double each = (screen.width - 2 * page::MARGIN + GAP) / double(std::max<size_t>(1, all.size()));
        for (size_t i = 0; i < all.size(); i++) {
            auto run = [this, run = all[i].run] {
                if (sending) return;
                kit::haptic();
                run();
            };
            double x = left + each * double(i);
            if (all[i].primary) {
                look::mainButton(bar, all[i].text, x, top, each - GAP, true, run);
                continue;
            }
            kit::onTap(kit::rect(bar, x, top, each - GAP, 50, engine::WHITE.withAlpha(0.12), 25), run);
            look::text(bar, all[i].text, x + (each - GAP) / 2, top + 25,
                       {.font = font::bold, .size = 16, .anchorX = 0.5, .fit = each - GAP - 20});
        }
    }

    // The market takes no larger order; the button stays for the rest.
    double atOnce() const {
        using namespace game::online;
        const amm::AmmPool& pool = there.company.pool;
        double worth = amm::cashOut(pool, shares(), amm::SHARES - pool.shares).dollars;
        return worth > market_rules::MAX_TRADE ? shares() * market_rules::MAX_TRADE / worth : shares();
    }

    bool sending = false;
    void settle(Side side, double amount) {
        sending = true;
        kit::toast(view(), strings::LIVE_SENDING);
        online::trade(db(), who(), id, side, amount,
                      here<online::LiveTrade>([this](const Error& error, const online::LiveTrade&) {
                          sending = false;
                          if (error.empty()) return reload();
                          kit::toast(view(), strings::answer(error), kit::Kind::BAD);
                      }));
    }
};

const scenes::Entry<OnlineCompany> entry("online_company", "SELECT 'nobody_label' AS id");

} // namespace
} // namespace game::stocks
