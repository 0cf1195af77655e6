// INBOX: what friends and gossips know about the market, and what the Securities Watch Bureau wants to know.
#include "business/stocks/career.h"
#include "business/stocks/look.h"
#include "business/stocks/schema.h"
#include "business/stocks/strings.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/page.h"
#include "ui/scene.h"

#include <algorithm>

namespace game::stocks {

namespace {

using namespace ui;
namespace color = look::color;
namespace font = look::font;

// Shows the market inbox as one scrolling column of cards, the bureau's probes first and the tips
// after them. create builds the frame and the scroll area, draw reads the inbox and marks it as
// seen, and probe and tip lay out one card apiece. A card method takes the y where it starts and
// returns the y where the next one may start, so the order of the calls is the order on the page.
// No state is kept in fields; both kinds of card look up their paper by ticker.
class StockInbox : public Scene {
    static constexpr double INSET = 16, RADIUS = 16;

    void create(const Params&) override {
        double top = look::frame(view(), strings::INBOX, [this] {
            // The tab is filled in only when the record lacks one, so a tab that came along with
            // "back" is kept.
            Params there = params()["back"].record();
            if (!there.has("tab")) there.set("tab", "home");
            leaveTo("vevedizir", there);
        });
        if (schema::enabled)
            page::scroll(view(), top, [this](Group& content, double width) { return draw(content, width); });
        functions::mask(view());
    }

    double draw(Group& content, double width) {
        // Read into a local before markSeen runs, so the cards show the inbox as it stood before
        // this visit marked it.
        career::MarketInbox inbox = career::inbox(db(), who());
        career::markSeen(db(), who());
        if (inbox.tips.empty() && inbox.probes.empty())
            return look::waiting(content, width, strings::NO_INBOX, color::faint);
        double y = 4;
        for (const career::Probe& each : inbox.probes) y = probe(content, y, width, each);
        int now = week::state::stored(db(), who()).abs();
        for (const career::Tip& each : inbox.tips) y = tip(content, y, width, each, each.live(now));
        return y;
    }

    double probe(Group& content, double y, double width, const career::Probe& probe) {
        std::string name = store::instrument(db(), who(), probe.ticker).name;
        // The order of the tests matters: an open probe is reported as running whatever its
        // outcome says. An outcome other than "fine" or "case" reads as cleared, and only a fine
        // uses the amount.
        std::string text = probe.open ? strings::PROBE_RUNNING(name, time::calendar::weekOf(probe.end))
                           : probe.outcome == "fine"
                               ? strings::PROBE_RESULT_FINE(functions::dollars(probe.amount), name)
                           : probe.outcome == "case" ? strings::PROBE_RESULT_CASE(name)
                                                     : strings::PROBE_RESULT_CLEARED(name);
        // The card is added before its text so that it lies behind it; 84 is only a first height,
        // corrected once the wrapped text has been measured.
        Ref<Rect> ground = kit::rect(content, 0, y, width, 84, {0.2, 0.07, 0.07}, RADIUS);
        ground->stroke = engine::Stroke{.paint = color::down.withAlpha(0.5), .width = 1};
        look::text(content, strings::PROBE_TITLE, INSET, y + 24,
                   {.font = font::bold, .size = 13, .color = color::down, .fit = width - 2 * INSET});
        Ref<Label> what = kit::label(content, text, INSET, y + 40,
                                     {.font = font::display, .size = 14, .width = width - 2 * INSET});
        // A text 20 high needs 40 + 20 + 16 = 76 and leaves the card at 84; one 60 high makes it
        // 116.
        ground->h = std::max(84.0, 40 + what->height() + 16);
        return y + ground->h + 10;
    }

    double tip(Group& content, double y, double width, const career::Tip& tip, bool live) {
        Instrument inst = store::instrument(db(), who(), tip.ticker);
        // Height 0 is a placeholder: the card must exist before its contents, but how tall it gets
        // is known only at the end.
        Ref<Rect> ground = kit::rect(content, 0, y, width, 0, color::card, RADIUS);
        if (tip.insider)
            ground->stroke = engine::Stroke{.paint = color::ember.withAlpha(live ? 0.7 : 0.2), .width = 1};
        look::chip(content, tip.insider ? strings::TIP_INSIDER : strings::TIP_RUMOR, INSET, y + 26,
                   {.fill = tip.insider ? color::ember.withAlpha(0.18) : engine::WHITE.withAlpha(0.08),
                    .ink = tip.insider ? color::ember : color::dim,
                    .height = 24,
                    .anchorX = 0});
        look::text(content, tip.ticker, width - INSET, y + 26,
                   {.font = font::bold, .size = 15, .color = look::trend(tip.direction), .anchorX = 1});
        std::string source = tip.source.empty() ? "?" : tip.source;
        // Any direction that is not above zero, zero included, gets the wording for a fall.
        Ref<Label> said = kit::label(
            content, tip.direction > 0 ? strings::TIP_UP(source, inst.name) : strings::TIP_DOWN(source, inst.name),
            INSET, y + 46, {.font = font::display, .size = 15, .width = width - 2 * INSET});
        // Offset from the top of the card, not from the page: everything added so far ends here.
        double below = 46 + said->height() + 6;
        // First match wins: an expired tip says so even if it was traded, and a traded insider tip
        // no longer carries the warning. A live rumor that was not traded gets no status line.
        std::string status = !live                   ? std::string(strings::TIP_EXPIRED)
                             : tip.state == "traded" ? std::string(strings::TIP_TRADED)
                             : tip.insider           ? std::string(strings::TIP_WARNING)
                                                     : "";
        if (!status.empty()) {
            look::text(content, status, INSET, y + below + 8,
                       {.font = font::bold,
                        .size = 11,
                        .color = live && tip.insider ? color::down : color::faint,
                        .fit = width - 2 * INSET});
            below += 16;
        }
        // With a text 20 high and a status line, below is 46 + 20 + 6 + 16 = 88. A rumor's card
        // then becomes 102 high, while an insider's stays at its minimum of 112.
        ground->h = std::max(tip.insider ? 112.0 : 88.0, below + 14);
        // Expired tips and tips on papers that are not listed stay readable but do not open a
        // stock page.
        if (live && store::listed(db(), who()).contains(tip.ticker))
            kit::onTap(ground, [this, ticker = tip.ticker] { visit("stock", {{"ticker", ticker}}); });
        return y + ground->h + 10;
    }
};

const scenes::Entry<StockInbox> entry("stock_inbox");

} // namespace
} // namespace game::stocks
