// The order ticket: an amount on a keypad, what it would cost now, and a slider that a nervous finger can't
// double-tap.
#include "business/stocks/look.h"
#include "business/stocks/screens/live_ticket.h"
#include "business/stocks/strings.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "online/market_rules.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "ui/sheet.h"

#include <algorithm>
#include <cmath>

namespace game::stocks {

namespace {

using namespace ui;
using functions::fixed;
using store::Side, store::Unit;
namespace color = look::color;
namespace font = look::font;

constexpr const char* NOTHING = "—";

// Without the zeros, and the point, at its end.
std::string trimmed(std::string number) {
    if (number.find('.') == std::string::npos) return number;
    number.erase(number.find_last_not_of('0') + 1);
    if (number.back() == '.') number.pop_back();
    return number;
}

class Trade : public Scene {
    // ---- the order

    Instrument inst;
    Side side = Side::BUY;
    double cash = 0, held = 0;
    int year = 0;
    Unit unit = Unit::DOLLARS;
    std::string entry; // as typed
    bool ready = false, placed = false;
    bool sending = false; // to the live market, which may take its time

    std::optional<online::market::LivePage> company; // of another player, in place of an instrument

    bool bond() const { return inst.kind == Kind::BOND; }
    bool live() const { return company.has_value(); }
    online::market::Side liveSide() const {
        return side == Side::BUY ? online::market::Side::BUY : online::market::Side::SELL;
    }
    double amount() const {
        double number = 0;
        functions::number(entry, number);
        // What is more than the holding only by its rounded last decimal means all of it.
        return unit == Unit::SHARES && side == Side::SELL && std::abs(number - held) < 0.00005 ? held : number;
    }

    void press(char key) {
        size_t point = entry.find('.');
        if (key == '<') {
            if (!entry.empty()) entry.pop_back();
        } else if (key == '.') {
            if (bond() || point != std::string::npos) return;
            entry += entry.empty() ? "0." : ".";
        } else {
            constexpr size_t MOST = 12;
            size_t decimals = unit == Unit::DOLLARS ? 2 : 4;
            if (entry.size() >= MOST || (point != std::string::npos && entry.size() - point > decimals)) return;
            if (entry == "0") entry.clear();
            entry += key;
        }
        refresh();
    }

    void take(double part) {
        if (side == Side::BUY) {
            unit = Unit::DOLLARS;
            Commission terms = catalog::commission(year); // of a bond it is paid on top
            double spent = (bond() ? std::max(0.0, cash - terms.fixed) / (1 + terms.rate) : cash) * part;
            if (live()) spent = std::min(spent, game::online::market_rules::MAX_TRADE * online::factor());
            entry = fixed(std::floor(spent * 100) / 100, 2);
            if (entry.ends_with(".00")) entry.resize(entry.size() - 3);
        } else if (held > 0) {
            unit = Unit::SHARES;
            double given = held * part;
            if (live()) given = std::min(given, game::online::market::mostSold(*company));
            entry = trimmed(given == held ? fixed(held, 4) : fixed(std::floor(given * 10000) / 10000, 4));
        }
        switchUnit(unit);
    }

    Outcome order() {
        if (bond()) return store::buyBond(db(), who(), inst.ticker, amount());
        return side == Side::BUY ? store::buy(db(), who(), inst.ticker, amount(), unit)
                                 : store::sell(db(), who(), inst.ticker, amount(), unit);
    }

    // ---- the sheet

    sheet::Sheet sheet;
    double left = 0, width = 0, scale = 1;
    Ref<Label> shown, caption;
    Ref<Rect> halves[2];
    Ref<Label> units[2], figures[5];
    Ref<Group> knob;
    double track = 0;                  // how far the knob can go
    static constexpr double KNOB = 22; // about its radius

    void create(const Params& params) override {
        if (params["side"].text() == "sell") side = Side::SELL;
        cash = double(game::career::record(db(), who()).cash);
        company = ticketOf(params["online"].record());
        if (live()) {
            inst.ticker = company->company.ticker;
            held = company->holding ? company->holding->shares : 0;
            if (side == Side::SELL) unit = Unit::SHARES;
        } else {
            inst = store::instrument(db(), who(), params["ticker"].text("STAR"));
            held = store::position(db(), who(), inst.ticker).value_or(store::Position{}).shares;
        }
        year = week::state::stored(db(), who()).year;

        theme::ScreenRect screen = theme::screen();
        double height = std::min(screen.height - 30, 600.0);
        scale = height / 600;
        left = screen.left + page::MARGIN;
        width = screen.width - 2 * page::MARGIN;
        sheet = sheet::open(view(), height, color::raised);
        sheet.onLeave([this] {
            if (!placed || sending) close({});
        });

        head();
        shown = look::text(sheet.panel, "", screen.centerX, at(104), {.size = 44, .anchorX = 0.5});
        chips();
        figuresOf({strings::MARKET_PRICE,
                   live()   ? strings::LIVE_IMPACT
                   : bond() ? strings::RATE
                            : strings::FILL_PRICE,
                   side == Side::BUY ? strings::EST_SHARES : strings::EST_CREDIT, strings::FEE, strings::TOTAL});
        keypad();
        slider();
        refresh();
        functions::mask(view());
    }

    double at(double y) const { return y * scale; }

    void head() {
        constexpr double SWITCH = 148;
        bool units = !bond() && !live();
        double room = width - (units ? SWITCH + 12 : 0);
        std::string title = (side == Side::BUY ? strings::BUY_SHARE : strings::SELL_SHARE)(inst.ticker);
        kit::shrink(look::text(sheet.panel, title, left, at(38), {.font = font::bold, .size = 21}), room, 13);
        look::text(sheet.panel,
                   side == Side::BUY ? strings::AVAILABLE(look::money(cash))
                                     : strings::OWNED(held > 0 ? functions::comma(fixed(held, 4)) : "0"),
                   left, at(38) + 22, {.size = 13, .color = color::dim, .fit = room});
        if (!units) return;
        double x = left + width - SWITCH, middle = at(44), half = SWITCH / 2;
        kit::rect(sheet.panel, x, middle - 16, SWITCH, 32, engine::WHITE.withAlpha(0.08), 16);
        for (size_t i = 0; i < 2; i++) {
            halves[i] =
                kit::rect(sheet.panel, x + half * double(i) + 2, middle - 14, half - 4, 28, color::ember, 14);
            this->units[i] = look::text(sheet.panel, i == 0 ? strings::IN_DOLLARS : strings::IN_SHARES,
                                        x + half * (double(i) + 0.5), middle,
                                        {.font = font::bold, .size = 12, .anchorX = 0.5, .fit = half - 10});
            kit::tapArea(sheet.panel, x + half * double(i), middle - 20, half, 40, [this, i] {
                if (unit == Unit(i)) return;
                kit::haptic();
                entry.clear();
                switchUnit(Unit(i));
            });
        }
    }

    void switchUnit(Unit to) {
        unit = to;
        refresh();
    }

    void chips() {
        constexpr double GAP = 8;
        double w = (width - 2 * GAP) / 3, middle = at(148);
        const std::pair<std::string, double> PARTS[] = {{"25%", 0.25}, {"50%", 0.5}, {strings::MAX, 1}};
        for (size_t i = 0; i < 3; i++) {
            auto& [label, part] = PARTS[i];
            double x = left + (w + GAP) * double(i), h = at(32);
            Ref<Rect> pill = kit::rect(sheet.panel, x, middle - h / 2, w, h, engine::WHITE.withAlpha(0.08), h / 2);
            look::text(sheet.panel, label, x + w / 2, middle,
                       {.font = font::bold, .size = 13, .anchorX = 0.5, .fit = w - 12});
            kit::onTap(pill, [this, part = part] {
                kit::haptic();
                take(part);
            });
        }
    }

    void figuresOf(const std::array<std::string, 5>& names) {
        for (size_t i = 0; i < names.size(); i++) {
            double middle = at(184 + 23 * double(i));
            figures[i] = look::text(sheet.panel, NOTHING, left + width, middle,
                                    {.font = font::bold, .size = 13, .color = color::dim, .anchorX = 1});
            look::text(sheet.panel, names[i], left, middle, {.size = 13, .color = color::dim, .fit = width * 0.55});
        }
    }

    void keypad() {
        constexpr std::string_view KEYS = "123456789.0<";
        double w = width / 3, h = at(50);
        for (size_t i = 0; i < KEYS.size(); i++) {
            double x = left + w * double(i % 3), y = at(298) + h * double(i / 3);
            Ref<Rect> glow = kit::rect(sheet.panel, x + 4, y + 2, w - 8, h - 4, engine::WHITE.withAlpha(0.14), 12);
            glow->alpha = 0;
            glow->takesTouches = false;
            Ref<Rect> area = kit::rect(sheet.panel, x, y, w, h, engine::BLACK.withAlpha(0.01));
            if (KEYS[i] == '<') {
                Ref<engine::Polyline> erase = sheet.panel->add<engine::Polyline>(
                    std::vector<engine::Point>{{-4, -8}, {11, -8}, {11, 8}, {-4, 8}, {-12, 0}, {-4, -8}, {-2, -8}},
                    engine::Stroke{.paint = color::text, .width = 1.8});
                erase->x = x + w / 2;
                erase->y = y + h / 2;
                erase->takesTouches = false;
                area->name = "erase";
            } else {
                look::text(sheet.panel, std::string(1, KEYS[i]), x + w / 2, y + h / 2, {.size = 25, .anchorX = 0.5})
                    ->takesTouches = false;
            }
            // A key counts as it goes down, as fast as fingers type.
            area->onTouch([this, glow, key = KEYS[i]](const engine::Touch& touch) {
                if (touch.phase != engine::Touch::BEGAN || placed) return true;
                engine::cancelMotions(glow);
                glow->alpha = 1;
                engine::move(glow, {.alpha = 0}, {.time = 160});
                kit::haptic();
                press(key);
                return true;
            });
        }
    }

    // ---- what it would cost now

    void refresh() {
        for (size_t i = 0; i < 2 && halves[0]; i++) {
            bool on = unit == Unit(i);
            halves[i]->visible = on;
            units[i]->fill = on ? color::ground : color::dim;
        }
        show();

        std::string price = NOTHING, fill = NOTHING, shares = NOTHING, fee, total = NOTHING, why;
        Commission terms = catalog::commission(year);
        if (auto quote = live() ? std::nullopt : store::price(db(), who(), inst.ticker))
            price = look::price(quote->now);
        double a = amount();
        ready = false;
        if (live()) {
            double factor = online::factor();
            auto there = [&](const std::string& dollars) { // what the page of the company says
                return factor > 1.0001 ? "  (" + strings::LIVE_ONLINE_DOLLARS(dollars) + ")" : "";
            };
            price = look::price(company->company.price * factor) + there(look::price(company->company.price));
            fee = NOTHING;
            bool buys = side == Side::BUY;
            online::market::LiveQuote quote =
                online::market::quote(company->company, company->holding, liveSide(), buys ? a / factor : a);
            if (a > 0 && quote) {
                fill = look::percent(quote.impact * 100);
                shares = buys ? functions::comma(fixed(quote.shares, 4)) : look::money(quote.dollars * factor);
                fee = look::money(quote.fee * factor);
                total = look::money(buys ? a : quote.dollars * factor) + there(look::money(quote.dollars));
                bool isShort = buys && a > cash;
                if (isShort) why = strings::NEED_CASH;
                ready = quote.shares > 0 && !isShort;
            } else if (a > 0) {
                why = strings::answer(quote.why);
            }
        } else if (bond()) {
            fill = fixed(catalog::rate(year) * 100, 2) + "%";
            fee = look::money(model::fee(a, terms));
            total = look::money(a + model::fee(a, terms));
            ready = a >= 100 && a + model::fee(a, terms) <= cash + 0.5;
            if (a >= 100 && !ready) why = strings::NEED_CASH;
        } else if (auto order = a > 0 ? store::preview(db(), who(), inst.ticker, side, a, unit) : std::nullopt) {
            fill = look::price(order->price);
            shares = side == Side::BUY ? functions::comma(fixed(order->shares, 4)) : look::money(order->total);
            fee = look::money(order->fee);
            total = look::money(order->total);
            bool isShort = side == Side::BUY ? order->total > cash + 0.5 : held <= 0 || order->shares > held + 1e-6;
            if (isShort) why = side == Side::BUY ? strings::NEED_CASH : strings::NOTHING_TO_SELL;
            ready = order->shares > 0 && order->total >= 1 && !isShort;
        } else {
            fee = look::money(terms.fixed);
        }
        const std::string* texts[] = {&price, &fill, &shares, &fee, &total};
        for (size_t i = 0; i < 5; i++) figures[i]->text = *texts[i];
        figures[4]->fill = why.empty() ? color::text : color::down;
        say(why.empty() ? slideText() : why);
        knob->alpha = ready ? 1 : 0.4;
    }

    void say(const std::string& text, bool atEnd = false) { // on the slider, beside its knob
        caption->text = i18n::tr(text);
        caption->x = left + width / 2 + (atEnd ? -KNOB : KNOB) / 2;
        for (double size = 15; size >= 9; size--) {
            caption->size = size;
            if (caption->width() <= width - 84) break;
        }
    }
    std::string slideText() const { return side == Side::BUY ? strings::SLIDE_BUY : strings::SLIDE_SELL; }

    void show() {
        size_t point = std::min(entry.find('.'), entry.size());
        std::string whole = entry.substr(0, point), text = whole.empty() ? "0" : functions::comma(whole);
        text += entry.substr(point);
        shown->text =
            unit == Unit::DOLLARS ? "$" + text : text + " " + engine::utf8::lower(std::string(strings::IN_SHARES));
        for (double size = 44 * scale; size >= 20; size -= 2) {
            shown->size = size;
            if (shown->width() <= width) break;
        }
    }

    // ---- the slider

    void slider() {
        double h = std::max(46.0, at(56)), top = at(512), middle = top + h / 2, radius = h / 2 - 5;
        Ref<Rect> ground = kit::rect(sheet.panel, left, top, width, h, engine::WHITE.withAlpha(0.08), h / 2);
        ground->onTouch([](const engine::Touch&) { return true; });
        caption = look::text(sheet.panel, "", 0, middle,
                             {.font = font::bold, .size = 15, .color = color::dim, .anchorX = 0.5});
        caption->takesTouches = false;
        knob = sheet.panel->add<Group>();
        double start = left + 5 + radius;
        knob->x = start;
        knob->y = middle;
        track = width - 2 * (radius + 5);
        Ref<Circle> ball = knob->add<Circle>(radius);
        ball->fill = Gradient{color::ember, color::emberDark};
        ball->name = "slider";
        knob->add<engine::Polyline>(std::vector<engine::Point>{{-4, -8}, {4, 0}, {-4, 8}},
                                    engine::Stroke{.paint = color::ground, .width = 3})
            ->takesTouches = false;
        ball->onTouch([this, start](const engine::Touch& touch) {
            if (!ready || placed) return true;
            if (touch.phase == engine::Touch::BEGAN) touch.target->capture();
            double moved = std::clamp(touch.x - touch.startX, 0.0, track);
            knob->x = start + moved;
            caption->alpha = 1 - moved / track;
            if (touch.phase != engine::Touch::ENDED && touch.phase != engine::Touch::CANCELLED) return true;
            constexpr double END = 6;
            if (touch.phase == engine::Touch::ENDED && moved >= track - END)
                place(start);
            else
                springBack(start);
            return true;
        });
    }

    void springBack(double start) {
        engine::move(knob, {.x = start}, {.time = 220, .easing = engine::ease::outCubic});
        engine::move(caption, {.alpha = 1}, {.time = 220});
    }

    void place(double start) {
        placed = true;
        kit::haptic();
        if (!live()) return finish(order(), start);
        caption->alpha = 1;
        say(strings::LIVE_SENDING, true);
        sending = true;
        online::trade(db(), who(), company->company.id, liveSide(), amount(),
                      [this, start, view = Ref<Group>(view())](const online::Error& error, const auto&) {
                          if (!view || !sending) return; // the player has gone on; it is booked all the same
                          sending = false;
                          finish(error.empty() ? done() : refuse(strings::answer(error)), start);
                      });
    }

    void finish(const Outcome& outcome, double start) {
        if (!outcome) {
            placed = false;
            kit::toast(view(), outcome.message, kit::Kind::BAD);
            say(slideText());
            springBack(start);
            return;
        }
        look::sound("shutter", 0.8);
        knob->x = start + track;
        caption->text = "";
        knob->child(1).visible = false;
        knob->add<engine::Polyline>(std::vector<engine::Point>{{-8, 0}, {-2, 6}, {8, -6}},
                                    engine::Stroke{.paint = color::ground, .width = 3.4});
        motion::pop(knob, 1.15, 240);
        engine::after(motion::enabled() ? 650 : 1, [this] { close(params()["back"]); });
    }

    // With `back` the page below is drawn anew, with what has changed.
    void close(const Value& back) {
        placed = true;
        sending = false;
        sheet.close();
        bool over = scenes::overlayOpen(), stays = over && back.missing();
        Params below = back.record();
        std::string scene = live() ? "online_company" : "stock", key = live() ? "id" : "ticker";
        if (!below.has(key)) below.set(key, live() ? company->company.id : inst.ticker);
        auto leave = [over, stays, below, scene] { // this ticket ends on the way
            if (over) scenes::closeOverlay();
            if (stays) return;
            Ref<Group> page = scenes::view(scene);
            engine::ScrollView* list = page ? page::list(page) : nullptr;
            scenes::leaveTo("refresh",
                            {{"scene", scene}, {"params2", below}, {"place", list ? list->position() : 0.0}});
        };
        if (motion::enabled())
            engine::after(200, leave);
        else
            leave();
    }
};

const scenes::Entry<Trade> entry("trade", "SELECT 'STAR' AS ticker, 'buy' AS side");

} // namespace
} // namespace game::stocks
