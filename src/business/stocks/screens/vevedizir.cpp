// Vevedizir: the frame of the app, and its first tab with everything that the player holds.
#include "business/stocks/app.h"
#include "business/stocks/career.h"
#include "business/stocks/ipo.h"
#include "business/stocks/schema.h"
#include "business/stocks/strings.h"
#include "core/numbers.h"
#include "engine/app.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "ui/appkit.h"
#include "ui/icons.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/phone_apps.h"

#include <algorithm>
#include <map>

namespace game::stocks {

using namespace ui;
namespace color = look::color;
namespace font = look::font;

namespace {

constexpr double ROW = 64;

const appkit::AppSkin SKIN({.accent = color::ember,
                            .onAccent = color::ground,
                            .ink = color::ground,
                            .panel = color::card,
                            .muted = color::faint,
                            .plainBar = true,
                            .iconOnly = true});

// Before the market has kept a second value: what today's shares were worth in the weeks before.
std::vector<store::Point> rebuilt(db::Connection& db, int who, const std::vector<store::Holding>& holdings) {
    std::map<int, double> weeks;
    for (const store::Holding& each : holdings)
        for (const store::Point& close : store::history(db, who, each.inst.ticker, 48))
            weeks[close.abs] += close.value * each.shares;
    std::vector<store::Point> points;
    for (auto [abs, value] : weeks) points.push_back({abs, value});
    return points;
}

std::string signedShort(double amount) { return (amount >= 0 ? "+" : "") + look::short_(amount); }

} // namespace

void Vevedizir::create(const Params& params) {
    theme::ScreenRect screen = theme::screen();
    engine::Box all = engine::app::screen();
    kit::rect(view(), all.x, all.y, all.width, all.height, color::ground);
    look::back(
        view(), [this] { leaveTo(this->params()["back"].text("socialmedia")); }, color::text);
    double middle = screen.top + 24;
    Ref<Label> title = look::text(view(), "Vevedizir", screen.centerX + 16, middle, {.size = 20, .anchorX = 0.5});
    look::logo(view(), title->x - title->width() / 2 - 20, middle, 22);
    if (!schema::enabled) {
        look::text(view(), strings::NO_ACTIVITY, screen.centerX, screen.top + 90,
                   {.color = color::dim, .anchorX = 0.5, .fit = screen.width - 40});
        return functions::mask(view());
    }

    Ref<Group> bell = view().add<Group>();
    bell->x = screen.right - 26;
    bell->y = middle;
    icons::draw(bell, "bell", 0, 0, 22);
    if (Ref<Group> badge = appkit::badge(bell, 9, -8, career::unread(db(), who()), color::ember, 9))
        motion::pop(badge, 1.3, 260);
    kit::tapArea(
        view(), screen.right - 48, middle - 22, 44, 44,
        [this] {
            kit::haptic();
            enter("stock_inbox");
        },
        bell)
        ->name = "bell";

    std::string tab = params["tab"].text("home");
    Ref<ScrollView> list = page::scroll(
        view(), screen.top + 50,
        [&](Group& content, double width) {
            auto draw = tab == "markets"    ? &Vevedizir::markets
                        : tab == "activity" ? &Vevedizir::activity
                        : tab == "live"     ? &Vevedizir::live
                                            : &Vevedizir::home;
            return (this->*draw)(content, width) + 24;
        },
        SKIN.NAV_HEIGHT);
    if (double place = params["place"].number(); place > 0) list->scrollTo(place);

    std::vector<appkit::AppTab> tabs{{.key = "home", .label = strings::TAB_HOME, .icon = "home"},
                                     {.key = "markets", .label = strings::TAB_MARKETS, .icon = "invest"},
                                     {.key = "activity", .label = strings::TAB_ACTIVITY, .icon = "history"},
                                     {.key = "live", .label = strings::TAB_LIVE, .icon = "tv"}};
    for (appkit::AppTab& each : tabs)
        each.onTap = [this, key = each.key] {
            kit::haptic();
            turnTo({{"tab", key}, {"sector", {}}, {"place", {}}});
        };
    SKIN.nav(view(), tab, {.tabs = &tabs});
    functions::mask(view());
}

void Vevedizir::show(const std::string& ticker) {
    Params here = params();
    here.set("place", page::list(view())->position());
    leaveTo("stock", {{"ticker", ticker}, {"back", name()}, {"backParams", here}});
}

void Vevedizir::enter(const std::string& scene, Params params) {
    params.set("back", Params{{"tab", this->params()["tab"]}, {"back", this->params()["back"]}});
    leaveTo(scene, params);
}

double Vevedizir::card(Group& content, double y, double width, const std::string& title, const std::string& text,
                       Color accent, kit::Handler onTap) {
    constexpr double HEIGHT = 64, INSET = 16;
    Ref<Rect> ground = kit::rect(content, 0, y, width, HEIGHT, color::card, INSET);
    ground->fill =
        Gradient{{accent.r * 0.35, accent.g * 0.35, accent.b * 0.35}, color::card, engine::Toward::RIGHT};
    ground->stroke = engine::Stroke{.paint = accent.withAlpha(0.5), .width = 1};
    double room = width - 50;
    look::text(content, title, INSET, y + 23, {.font = font::bold, .size = 15, .fit = room});
    look::text(content, text, INSET, y + 43, {.size = 12, .color = color::dim, .fit = room});
    if (onTap) {
        kit::chevron(content, width - 22, y + HEIGHT / 2, accent);
        kit::onTap(ground, [onTap] {
            kit::haptic();
            onTap();
        });
    }
    return y + HEIGHT + 12;
}

Ref<Rect> Vevedizir::rowArea(Group& content, double y, double width, double height, const std::string& ticker) {
    return kit::tapArea(content, -8, y, width + 16, height, [this, ticker] {
        kit::haptic();
        show(ticker);
    });
}

double Vevedizir::home(Group& content, double width) {
    store::Portfolio all = store::portfolio(db(), who());
    StoredWeek now = week::state::stored(db(), who());
    double y = 4;

    int wrapped = int(store::kv(db(), who(), "wrapped").value_or(0));
    if (wrapped == now.year || (wrapped == now.year - 1 && now.week <= 8))
        y = card(content, y, width, strings::WRAPPED(std::to_string(wrapped)), strings::WRAPPED_OPEN, color::ember,
                 [this, wrapped] {
                     enter("stock_wrapped", {{"year", wrapped}});
                 });
    if (auto status = ipo::status(db(), who()))
        y = card(content, y, width, strings::YOUR_LABEL + " · " + status->name,
                 status->listing ? status->listing->ticker + " · " + look::price(status->price)
                                 : std::string(strings::IPO_TITLE),
                 status->listing ? color::up : color::ember, [this] { enter("stock_ipo"); });

    y = look::heading(content, strings::INVESTING, y, width, 30) - 10;
    std::string range = params()["range"].text("3M");
    bool kept = all.history.size() >= 2 || all.holdings.empty();
    std::vector<store::Point> points = kept ? all.history : rebuilt(db(), who(), all.holdings);
    if (auto weeks = look::range(range).weeks)
        std::erase_if(points, [&](const store::Point& point) { return point.abs <= now.abs() - *weeks; });
    y = look::course(content, y, width,
                     {.points = points,
                      .paidIn = kept ? store::paidIn(db(), who()) : std::vector<store::Point>{},
                      .now = all.value,
                      .range = range,
                      .key = "vevedizir:value",
                      .onRange = [this](const std::string& range) {
                          reload({{"range", range}});
                      }});

    look::hairline(content, y, width);
    look::text(content, look::money(double(all.cash)), width, y + 26, {.size = 16, .anchorX = 1});
    look::text(content, strings::BUYING_POWER, 0, y + 26, {.size = 16});
    y += 52;
    kit::rect(content, -page::MARGIN, y, width + 2 * page::MARGIN, 10, {0.11, 0.11, 0.12});
    y = look::heading(content, strings::HOLDINGS, y + 26, width, 24);
    if (all.empty()) y = look::paragraph(content, strings::NO_HOLDINGS, y, width, {.color = color::dim}) + 12;

    auto value = [&](double amount, double middle) {
        look::text(content, look::short_(amount), width, middle, {.font = font::bold, .size = 14, .anchorX = 1});
    };
    auto name = [&](const std::string& first, const std::string& second, double room) {
        look::text(content, first, 0, y + 23, {.font = font::bold, .size = 15, .fit = room});
        look::text(content, second, 0, y + 43, {.size = 12, .color = color::dim, .fit = room});
    };
    auto end = [&](const std::string& ticker) {
        rowArea(content, y, width, ROW, ticker);
        y += ROW;
        look::hairline(content, y, width);
    };
    for (const store::Holding& each : all.holdings) {
        double change = each.price.change();
        name(each.inst.ticker,
             functions::comma(functions::fixed(each.shares, each.shares >= 100 ? 0 : 3)) + " · " + each.inst.name,
             width * 0.4);
        std::vector<double> closes;
        for (const store::Point& close : store::history(db(), who(), each.inst.ticker, 12))
            closes.push_back(close.value);
        look::spark(content, width * 0.44, y + 19, width * 0.2, 26, closes, look::trend(change));
        value(each.value(), y + 16);
        look::badge(content, change, width, y + 42, 66);
        end(each.inst.ticker);
    }
    for (const store::Bond& bond : all.bonds) {
        name(store::instrument(db(), who(), bond.ticker).name,
             functions::fixed(bond.rate * 100, 2) + "% · " +
                 strings::MATURES(time::calendar::weekOf(bond.maturity),
                                  std::to_string(time::calendar::yearOf(bond.maturity))),
             width - 100);
        value(bond.value, y + 32);
        end(bond.ticker);
    }
    for (const store::OptionHeld& option : all.options) {
        bool call = option.kind == model::Option::CALL;
        double profit = option.value - option.premium * model::CONTRACT * double(option.contracts);
        name(option.ticker + " " + look::price(option.strike) + " " + (call ? strings::CALL : strings::PUT),
             std::to_string(option.contracts) + "× · " + strings::WEEKS_LEFT(std::max(0, option.weeksLeft)),
             width - 100);
        value(option.value, y + 23);
        look::text(content, signedShort(profit), width, y + 43,
                   {.font = font::bold, .size = 12, .color = look::trend(profit), .anchorX = 1});
        end(option.ticker);
    }

    std::vector<store::Quote> movers = store::quotes(db(), who());
    std::erase_if(movers, [](const store::Quote& each) { return each.inst.kind == Kind::BOND; });
    std::ranges::stable_sort(movers, std::ranges::greater(),
                             [](const store::Quote& each) { return std::abs(each.price.change()); });
    y = look::heading(content, strings::MOVERS, y + 24, width);
    double half = width / 2 - 5;
    size_t shown = std::min<size_t>(4, movers.size());
    for (size_t i = 0; i < shown; i++) {
        const store::Quote& each = movers[i];
        double x = i % 2 ? half + 10 : 0, top = y + double(i / 2) * 86, change = each.price.change();
        Ref<Rect> ground = kit::rect(content, x, top, half, 78, color::card, 14);
        look::text(content, each.inst.ticker, x + 14, top + 19, {.font = font::bold});
        look::text(content, each.inst.name, x + 14, top + 36, {.size = 11, .color = color::dim, .fit = half - 28});
        look::text(content, look::price(each.price.now), x + 14, top + 59, {.font = font::bold, .size = 13});
        look::text(content, look::percent(change), x + half - 14, top + 59,
                   {.font = font::bold, .size = 13, .color = look::trend(change), .anchorX = 1});
        kit::onTap(ground, [this, ticker = each.inst.ticker] {
            kit::haptic();
            show(ticker);
        });
    }
    y += double((shown + 1) / 2) * 86;

    y = look::heading(content, strings::NEWS, y + 18, width);
    return look::news(content, y, width, store::news(db(), who(), "", 6));
}

const scenes::Entry<Vevedizir> entry("vevedizir");
const phone_apps::Availability app("vevedizir", [] { return schema::enabled; });

} // namespace game::stocks
