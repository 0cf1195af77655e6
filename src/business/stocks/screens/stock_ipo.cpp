// YOUR LABEL on the market: what it takes to get there, its first day, and what became of it.
#include "business/stocks/ipo.h"
#include "business/stocks/look.h"
#include "business/stocks/online.h"
#include "business/stocks/strings.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "progress/sandbox/schema.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <algorithm>
#include <cmath>

namespace game::stocks {

namespace {

using namespace ui;
namespace color = look::color;
namespace font = look::font;

// Takes a label, or another of the player's companies, to the stock market and shows what came of
// it. create picks one of five views from the parameters and the label's status: the live market,
// a waiting note, the first day, the listed label or the wizard. Choices such as market, kind and
// float live in the page parameters, so a tap reloads or turns the page and the view is built
// again from them. Content methods pass a running y down the page, while button draws the main
// action on the view itself, outside the scrolled content.
class StockIpo : public Scene {
    static constexpr double BAR = 76, FLOAT = 0.25;

    void create(const Params& params) override {
        double top = look::frame(view(), strings::YOUR_LABEL, [this] {
            // this-> is needed because the parameter of create has the same name as the method and
            // is not captured here.
            Params there = this->params()["back"].record();
            if (!there.has("tab")) there.set("tab", "home");
            leaveTo("vevedizir", there);
        });
        // Read once per visit; the views below work from this one status.
        auto label = ipo::status(db(), who());
        page::scroll(
            view(), top,
            [&](Group& content, double width) {
                // The order decides the view. The live market comes first because it also works
                // without a label. The check for a label must precede the views that dereference
                // it, and the first day must precede the listing, or a label that already has one
                // would never show its opening.
                if (params["market"].text() == "live") return live(content, width, label);
                if (!label) return look::waiting(content, width, strings::IPO_NO_LABEL, color::faint);
                if (!params["day"].missing()) return firstDay(content, width, params["day"].record());
                if (label->listing) return listed(content, width, *label);
                return wizard(content, width, *label);
            },
            BAR);
        functions::mask(view());
    }

    // Placed by the screen, not by the content: it starts 10 below the top of the strip of height
    // BAR and spans the width between the margins.
    void button(const std::string& text, bool enabled, kit::Handler onTap) {
        theme::ScreenRect screen = theme::screen();
        look::mainButton(view(), text, screen.left + page::MARGIN, screen.bottom - BAR + 10,
                         screen.width - 2 * page::MARGIN, enabled, std::move(onTap));
    }

    // ---- before

    // Two halves, one of which is the current one.
    double choice(Group& content, double y, double width, const std::string& first, const std::string& second,
                  bool onSecond, const Params& toFirst, const Params& toSecond) {
        constexpr double GAP = 8, HEIGHT = 34;
        // A width of 358 gives halves of 175, the second starting at 183.
        double half = (width - GAP) / 2;
        for (bool right : {false, true}) {
            // Exactly one half is lit, and only the other one reacts to a tap, so choosing the
            // current half does not rebuild the page.
            bool on = right == onSecond;
            double x = right ? half + GAP : 0;
            Ref<Rect> pill = kit::rect(content, x, y, half, HEIGHT,
                                       on ? color::ember : engine::WHITE.withAlpha(0.08), HEIGHT / 2);
            look::text(content, right ? second : first, x + half / 2, y + HEIGHT / 2,
                       {.font = font::bold,
                        .size = 13,
                        .color = on ? color::ground : color::dim,
                        .anchorX = 0.5,
                        .fit = half - 16});
            if (!on)
                kit::onTap(pill, [this, to = right ? toSecond : toFirst] {
                    kit::haptic();
                    turnTo(to);
                });
        }
        return y + HEIGHT + 14;
    }
    // Returns the y below the switch, 4 + 34 + 14 = 52, or 0 when there is no connection or the
    // game is a sandbox, so the content then starts at the top.
    double markets(Group& content, double width, bool live) {
        if (!online::connected() || sandbox::schema::isSandbox(db(), who())) return 0;
        // Both targets pass an empty day, as the DONE button does, because create shows the first
        // day for as long as one is present.
        return choice(content, 4, width, strings::LIVE_MARKET_LOCAL, strings::LIVE_MARKET_LIVE, live,
                      {{"market", "local"}, {"day", {}}}, {{"market", "live"}, {"day", {}}});
    }

    // Draws one row of 36 for each requirement, with a filled, ticked circle when it is met and an
    // empty ring when it is not. The caller supplies the list, so the wizard and the live market
    // share this layout.
    double needs(Group& content, double y, double width, const std::vector<ipo::Need>& needs,
                 const std::optional<ipo::IpoStatus>& label) {
        y = look::heading(content, strings::REQUIREMENTS, y, width);
        for (const ipo::Need& need : needs) {
            Ref<Circle> mark = content.add<Circle>(11);
            mark->x = 11;
            mark->y = y + 18;
            mark->fill = need.ok ? color::up : engine::WHITE.withAlpha(0);
            if (need.ok)
                content.add<engine::Polyline>(
                    std::vector<engine::Point>{{6, y + 18}, {10, y + 22}, {16.5, y + 14.5}},
                    engine::Stroke{.paint = color::ground, .width = 2.4});
            else
                mark->stroke = engine::Stroke{.paint = engine::WHITE.withAlpha(0.25), .width = 1.5};
            // The standing row is recognised by its English text, compared by content through
            // string_view. Its wording takes two figures of its own, the label's share and its
            // prestige, in place of have and want. Without a label it falls back to the ordinary
            // form.
            bool standing = label && need.text.english == std::string_view(strings::IPO_NEED_STANDING.english);
            std::string text =
                standing ? need.text(functions::fixed(label->share * 100, 1), std::floor(label->prestige + 0.5))
                         : need.text(std::min(need.have, need.want), need.want);
            look::text(content, text, 34, y + 18, {.color = need.ok ? color::text : color::dim, .fit = width - 34});
            y += 36;
        }
        return y + 14;
    }

    // Draws the share to be sold with a minus and a plus button. A tap stores the new value in the
    // "float" parameter and reloads, which brings the quote and the other rows up to date with it.
    double floatRow(Group& content, double y, double width, double part) {
        look::text(content, strings::FLOAT, 0, y + 22, {.size = 16, .fit = width - 150});
        // 61 from the right edge is midway between the two discs, at 104 and 18.
        look::text(content, functions::percent(part), width - 61, y + 22,
                   {.font = font::bold, .size = 20, .color = color::ember, .anchorX = 0.5});
        for (int by : {-1, 1}) {
            // Rounding to whole per cents keeps binary fractions from upsetting the limits. 0.15
            // less 0.05 comes out slightly below 0.1 and would be refused; rounded it is 0.1 and
            // passes.
            double next = std::round((part + 0.05 * by) * 100) / 100;
            // The float runs from 10 to 45 per cent. At either end the disc is drawn faint and
            // gets no tap handler.
            bool able = next >= 0.1 && next <= 0.45;
            Ref<Circle> disc = content.add<Circle>(18);
            disc->x = by < 0 ? width - 104 : width - 18;
            disc->y = y + 22;
            disc->fill = engine::WHITE.withAlpha(able ? 0.12 : 0.05);
            look::text(content, by < 0 ? "−" : "+", disc->x, y + 22,
                       {.size = 20, .color = able ? color::text : color::faint, .anchorX = 0.5});
            if (able)
                kit::onTap(disc, [this, next] {
                    kit::haptic();
                    reload({{"float", next}});
                });
        }
        return y + 52;
    }

    // The float in force: the parameter if one was set, otherwise a quarter. Drawing and the
    // GO_PUBLIC handlers both read it here, so the terms shown and the order sent use the same
    // share.
    double part() const { return params()["float"].number(FLOAT); }

    double wizard(Group& content, double width, const ipo::IpoStatus& label) {
        // The quote is made for the current float, and the valuation, price, fee and proceeds
        // below are taken from it.
        ipo::IpoQuote quote = ipo::quote(db(), who(), label, part());
        double y = markets(content, width, false);
        look::text(content, label.name, 0, y + 22, {.size = 26, .fit = width});
        y = look::paragraph(content, strings::IPO_SUB(label.name), y + 46, width, {.color = color::dim}) + 20;
        // needs runs first, as the argument that tells floatRow where to start, so the
        // requirements stand above the float.
        y = floatRow(content, needs(content, y, width, label.needs, label), width, part());
        y = look::row(content, strings::VALUATION, look::short_(quote.valuation), y, width);
        y = look::row(content, "", strings::MULTIPLE(functions::fixed(quote.multiple, 1)), y, width, color::faint);
        y = look::row(content, strings::IPO_PRICE, look::price(quote.price), y, width);
        y = look::row(content, strings::UNDERWRITER, "−" + look::money(quote.fee), y, width, color::down);
        y = look::row(content, strings::PROCEEDS, look::money(quote.proceeds), y, width, color::up);
        y = look::paragraph(content, strings::LOCKUP, y + 14, width, {.size = 12, .color = color::faint}) + 16;

        button(strings::GO_PUBLIC, label.eligible(), [this] {
            ipo::IpoDay day = ipo::launch(db(), who(), part());
            // launch can still refuse after the button was enabled, and its message is then shown
            // while the wizard stays open. The comma with void() lets the handler toast and return
            // in one statement.
            if (!day) return kit::toast(view(), day.message, kit::Kind::BAD), void();
            kit::haptic();
            // The result travels in the "day" parameter, which makes create choose firstDay;
            // firstDay draws from this record alone.
            turnTo({{"day", Params{{"ticker", day.ticker}, {"pop", day.pop}, {"proceeds", day.proceeds}}}});
        });
        return y;
    }

    // ---- the market of players' companies

    void showCompany(const std::string& id) { leaveTo("online_company", {{"id", id}, {"back", params()["back"]}}); }

    // Lists one of the player's companies on the online market, or points to it if it is already
    // there. Unlike the wizard it works on a candidate, not on the label, which may be missing and
    // serves only the standing row.
    double live(Group& content, double width, const std::optional<ipo::IpoStatus>& label) {
        std::vector<online::LiveCandidate> all = online::candidates(db(), who());
        double y = markets(content, width, true);
        auto found = std::ranges::find(all, params()["kind"].text("label"), &online::LiveCandidate::kind);
        // Without a "kind" the label is preferred, then whatever candidate comes first. A kind
        // that was asked for but is not among the candidates is not replaced; it ends in the note
        // below.
        if (found == all.end() && params()["kind"].missing()) found = all.begin();
        if (found == all.end())
            return look::paragraph(content, strings::LIVE_NOTHING_TO_LIST, y + 12, width,
                                   {.size = 15, .color = color::dim});
        // Refers into the local vector, so the handlers below copy the id or the kind they need
        // instead of keeping this reference.
        const online::LiveCandidate& mine = *found;
        // A listed company keeps the ticker it has; for the others one is worked out from the
        // name.
        std::string ticker = mine.listed ? mine.listed->ticker : online::tickerFor(mine.name);
        if (all.size() > 1)
            y = choice(content, y, width, strings::LIVE_KIND_LABEL, strings::LIVE_KIND_STUDIO,
                       mine.kind == "studio", {{"kind", "label"}}, {{"kind", "studio"}});
        look::text(content, mine.name, 0, y + 22, {.size = 26, .fit = width});
        if (mine.listed) {
            look::chip(content, ticker, 0, y + 58,
                       {.fill = color::ember.withAlpha(0.18), .ink = color::ember, .size = 13, .anchorX = 0});
            button(strings::LIVE_SEE_IT, true, [this, id = mine.listed->co] { showCompany(id); });
            // The note has a group of its own so that the later answer can replace it without
            // touching the rest of the page.
            Ref<Group> note = content.add<Group>();
            double end = look::paragraph(note, strings::LIVE_LISTED_NOTE, y + 86, width, {.color = color::dim});
            online::market::company(
                mine.listed->co, [=](const online::Error&, const online::market::LivePage& page) {
                    // The answer may come when the page is gone, hence the test of the reference
                    // before anything is drawn. Unless the status is "delisted", the first note
                    // simply stays.
                    if (!note || page.company.status != "delisted") return;
                    note->clear();
                    look::paragraph(note, strings::LIVE_DELISTED_NOTE, y + 86, width, {.color = color::dim});
                });
            return end;
        }
        y = look::paragraph(content, strings::LIVE_IPO_SUB(mine.name), y + 46, width, {.color = color::dim}) + 20;
        y = floatRow(content, needs(content, y, width, mine.needs, label), width, part());
        y = look::row(content, strings::VALUATION, look::short_(mine.valuation), y, width);
        // The float has no part in this price: it is the whole valuation spread over the fixed
        // number of shares.
        y = look::row(content, strings::IPO_PRICE, look::price(mine.valuation / game::online::amm::SHARES), y,
                      width);
        // What is not floated stays with the player: a float of 25 per cent leaves 75.
        y = look::row(content, strings::YOUR_STAKE, functions::percent(1 - part()), y, width);
        y = look::row(content, strings::LIVE_TICKER, ticker, y, width);
        y = look::paragraph(content, strings::LIVE_IPO_NOTE, y + 14, width, {.size = 12, .color = color::faint}) +
            16;
        button(strings::GO_PUBLIC, mine.eligible(), [this, kind = mine.kind] {
            // The request is answered later and the button stays on the page meanwhile, so a
            // second tap must not send a second listing.
            if (sending) return;
            sending = true;
            kit::haptic();
            kit::toast(view(), strings::LIVE_SENDING, kit::Kind::GOOD);
            online::list(db(), who(), kind, part(), "",
                         [this, view = Ref<Group>(view())](const online::Error& error,
                                                           const online::market::Listed& listed) {
                             // This test has to come before sending is touched, because that field
                             // belongs to the page, which may no longer exist.
                             if (!view) return; // the player has gone on
                             // Cleared before the error is looked at, so the player can try again
                             // after a refusal.
                             sending = false;
                             if (!error.empty()) {
                                 kit::toast(view, strings::answer(error), kit::Kind::BAD);
                                 return;
                             }
                             look::sound("shutter", 0.8);
                             showCompany(listed.id);
                         });
        });
        return y;
    }
    // True from the tap on GO_PUBLIC until the answer arrives.
    bool sending = false;

    // ---- the first day

    double firstDay(Group& content, double width, const Params& day) {
        constexpr int STEPS = 24;
        // pop arrives as a fraction: 0.18 is shown as 18 per cent.
        double pop = day["pop"].number() * 100, middle = width / 2;
        look::logo(content, middle, 70, 44);
        look::text(content, day["ticker"].text(), middle, 150, {.size = 46, .anchorX = 0.5});
        look::text(content, strings::FIRST_DAY, middle, 190, {.size = 15, .color = color::dim, .anchorX = 0.5});
        // The colour is taken from the final figure, so it does not change while the number runs.
        Ref<Label> figure = look::text(content, look::percent(pop), middle, 250,
                                       {.font = font::bold, .size = 54, .color = look::trend(pop), .anchorX = 0.5});
        if (motion::enabled()) {
            figure->text = look::percent(0);
            engine::every(45, STEPS, [figure, pop](int step) {
                // pop is a double and is multiplied first, so nothing is lost to whole-number
                // division: 18 at step 12 of 24 gives 9, and the last step gives exactly 18.
                figure->text = look::percent(pop * step / STEPS);
                // The sound, the haptic and the bounce belong to the last step only.
                if (step < STEPS) return;
                look::sound("shutter", 0.8);
                kit::haptic();
                motion::pop(figure, 1.15, 240);
            });
        }
        look::text(content, strings::PROCEEDS + "  " + look::money(day["proceeds"].number()), middle, 310,
                   {.size = 15, .anchorX = 0.5, .fit = width});
        // Emptying the day lets create move on to the view that suits the label now.
        button(strings::DONE, true, [this] { turnTo({{"day", {}}}); });
        return 340;
    }

    // ---- afterwards

    double listed(Group& content, double width, const ipo::IpoStatus& label) {
        // Relies on create having checked that there is a listing.
        const ipo::Listing& listing = *label.listing;
        look::text(content, label.name, 0, 22, {.size = 26, .fit = width});
        look::chip(content, listing.ticker, 0, 58,
                   {.fill = color::ember.withAlpha(0.18), .ink = color::ember, .size = 13, .anchorX = 0});
        look::text(content, look::price(label.price), 0, 106, {.size = 34});
        double y = 136;
        // The lower bound of 1 keeps a listing with zero shares from dividing by zero.
        y = look::row(content, strings::YOUR_STAKE, functions::percent(label.held / std::max(1.0, listing.shares)),
                      y, width);
        y = look::row(content, strings::MARKET_VALUE, look::money(label.held * label.price), y, width);
        // The lock-up note is shown only while the current week is before the one stored in the
        // listing; in that week itself it is gone.
        if (week::state::stored(db(), who()).abs() < listing.lockup)
            y = look::paragraph(content, strings::LOCKUP, y + 14, width, {.size = 12, .color = color::faint});
        y += 22;
        Ref<Rect> pill = kit::rect(content, 0, y, width, 50, engine::WHITE.withAlpha(0.1), 25);
        Ref<Label> caption = look::text(content, strings::BUYBACK(look::short_(label.buyback())), width / 2, y + 25,
                                        {.font = font::bold, .size = 15, .anchorX = 0.5, .fit = width - 24});
        kit::onTap(pill, kit::twice(caption, [this] { answer(ipo::buyback(db(), who())); }));
        button(strings::VIEW_STOCK, true, [this, ticker = listing.ticker] {
            visit("stock", {{"ticker", ticker}});
        });
        return y + 70;
    }
};

const scenes::Entry<StockIpo> entry("stock_ipo");

} // namespace
} // namespace game::stocks
