// DISTRIBUTION: who brings the music to the streaming services, the money that is on its way, and the others that
// would like to do it.
#include "business/business/hub.h"
#include "career/record.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/distribution/store.h"
#include "music/platforms/view.h"
#include "ui/listscene.h"

#include <algorithm>
#include <cmath>

namespace game::distribution {

namespace {

using namespace ui;
using catalog::Distributor;
namespace color = theme::color;
namespace font = theme::font;
namespace view = platforms::view;

constexpr double INSET = 18;

class Distribution : public ListScene {
    career::Record me;
    std::optional<store::Current> current;

    Header header() override {
        me = career::record(db(), who());
        current = store::current(db(), who());
        return {"DISTRIBUTION",
                {.onBack = [this] { goBack("business"); },
                 .subtitle = current && store::active(db(), who()) ? std::string(current->entry->name) : "",
                 .cash = me.cash},
                store::active(db(), who()) ? "images/cd.png" : "images/lp.png",
                page::accent::blue};
    }

    double draw(Group& content, double width) override {
        constexpr int INTERNET = 2001;
        bool online = me.year >= INTERNET;
        double y = 0;
        if (!online)
            y = note(content, y, width,
                     "There is no internet before 2001: independent artists press and sell their own records.");
        if (store::signed_(db(), who()))
            y = note(content, y, width,
                     "You are signed to a label: your label distributes your music. These terms apply to songs "
                     "released without a label.");
        if (current && online) y = mine(content, y, width);
        y = advance(content, y, width);

        y = page::sectionHeader(content, y, "SERVICES IN " + std::to_string(me.year));
        std::vector<const Distributor*> open = catalog::available(me.year);
        if (open.empty()) return note(content, y, width, "None yet - the first one opens in 1998.", color::textDim);
        for (const Distributor* each : open) y = card(content, y, width, *each, online);
        return y;
    }

    static double note(Group& content, double y, double width, const std::string& text, Color tint = color::gold) {
        Ref<Label> label =
            kit::label(content, text, 4, y, {.font = font::semi, .size = 13, .color = tint, .width = width - 8});
        return y + label->height() + 14;
    }

    static void line(Group& content, const std::string& text, double y, double width, const char* font, double size,
                     Color tint) {
        kit::label(content, text, INSET, y,
                   {.font = font, .size = size, .color = tint, .anchorY = 0.5, .fit = width - 2 * INSET});
    }

    // A card with a stripe in the distributor's colour.
    static void ground(Group& content, double y, double width, double height, Color accent) {
        constexpr double STRIPE = 4;
        kit::surface(content, 0, y, width, height, {.paint = color::surfaceRaised});
        Ref<Rect> light = kit::rect(content, 0, y, width, height, engine::WHITE, theme::radius::card);
        light->fill = engine::Gradient{accent.withAlpha(0.2), accent.withAlpha(0), engine::Toward::RIGHT};
        kit::rect(content, 6, y + 16, STRIPE, height - 32, accent, STRIPE / 2);
    }

    double mine(Group& content, double y, double width) {
        constexpr double HEIGHT = 146;
        const Distributor& entry = *current->entry;
        ground(content, y, width, HEIGHT, entry.accent);
        line(content, "YOUR DISTRIBUTOR", y + 20, width, font::black, 11, color::textDim);
        line(content, std::string(entry.name), y + 42, width, font::black, 20, entry.accent);
        line(content, terms(entry), y + 66, width, font::semi, 12, color::textDim);
        auto figure = [&](double x, const char* caption, int64_t amount, Color tint) {
            double room = width / 2 - INSET;
            kit::label(content, view::money(amount), x, y + 101,
                       {.font = font::black, .size = 20, .color = tint, .anchorY = 0.5, .fit = room});
            kit::label(content, caption, x, y + 123,
                       {.font = font::semi, .size = 11, .color = color::textDim, .anchorY = 0.5, .fit = room});
        };
        figure(INSET, "LAST WEEK", current->lastNet, color::good);
        figure(width / 2 + 4, "ON ITS WAY", store::pending(db(), who()), color::blue);
        return y + HEIGHT + page::GAP;
    }

    double advance(Group& content, double y, double width) {
        auto open = store::advance(db(), who());
        if (!open) return y;
        if (!open->offer) {
            constexpr double HEIGHT = 86;
            ground(content, y, width, HEIGHT, color::gold);
            line(content, "ADVANCE BEING RECOUPED", y + 22, width, font::black, 14, color::gold);
            line(content, view::money(open->left) + " of " + view::money(open->amount) + " left", y + 44, width,
                 font::semi, 13, color::textDim);
            kit::progressBar(content, INSET, y + 62, width - 2 * INSET, 6,
                             1 - double(open->left) / double(std::max<int64_t>(open->amount, 1)), color::gold);
            return y + HEIGHT + page::GAP;
        }
        constexpr double HEIGHT = 118, BUTTON = 40;
        ground(content, y, width, HEIGHT, color::gold);
        line(content, "ADVANCE OFFER: " + view::money(open->amount), y + 22, width, font::black, 16, color::gold);
        line(content, "Cash now, paid back from your next payouts.", y + 45, width, font::semi, 13, color::textDim);
        double each = (width - 2 * INSET - page::GAP) / 2;
        for (bool accept : {true, false})
            kit::button(content, {.label = accept ? "ACCEPT" : "DECLINE",
                                  .left = accept ? INSET : INSET + each + page::GAP,
                                  .top = y + HEIGHT - BUTTON - 12,
                                  .width = each,
                                  .height = BUTTON,
                                  .size = 15,
                                  .style = accept ? kit::ButtonStyle::FILLED : kit::ButtonStyle::SECONDARY,
                                  .onTap = [this, accept] { answer(store::answer(db(), who(), accept)); }});
        return y + HEIGHT + page::GAP;
    }

    double card(Group& content, double y, double width, const Distributor& entry, bool online) {
        std::string extras = perks(entry);
        bool chosen = current && current->entry == &entry;
        double height = 12;
        double pill = 100, room = width - 2 * INSET;
        // The ground comes first and gets its height at the end.
        Ref<Group> card = content.add<Group>();
        line(content, std::string(entry.name), y + 24, width - pill, font::black, 17, entry.accent);
        Ref<Label> about = kit::label(content, std::string(entry.about), INSET, y + 45,
                                      {.size = 13, .color = color::textDim, .width = room});
        double at = y + 45 + about->height() + 14;
        line(content, terms(entry), at, width, font::semi, 12, color::text);
        if (!extras.empty()) line(content, extras, at += 20, width, font::semi, 12, color::good);
        height = at + 20 - y;
        ground(*card, y, width, height, entry.accent);
        view::Pill button{.label = !online ? "FROM 2001" : chosen ? "CURRENT" : "SWITCH", .color = entry.accent};
        if (online && !chosen) button.onTap = [this, key = entry.key] { answer(store::change(db(), who(), key)); };
        view::pill(content, width - 12, y + 26, button, view::plain());
        return y + height + page::GAP;
    }

    std::string terms(const Distributor& entry) {
        std::string fees;
        auto fee = [&](int amount, const char* unit) {
            if (amount > 0) fees += view::money(store::price(db(), who(), amount)) + unit + " · ";
        };
        fee(entry.yearlyFee, " A YEAR");
        fee(entry.releaseFee, " A RELEASE");
        return fees + "KEEPS " + view::percent(entry.cut) + " · PAYS IN " + std::to_string(entry.delay) + " WK";
    }

    static std::string perks(const Distributor& entry) {
        std::string perks;
        auto add = [&](const std::string& perk) { perks += (perks.empty() ? "" : " · ") + perk; };
        if (entry.pitch > 0) add("+" + view::percent(entry.pitch) + " EDITORIAL PICKS");
        if (entry.physical > 0) add("+" + view::percent(entry.physical) + " CDS SOLD ONLINE");
        if (entry.advance) add("ADVANCES");
        return perks;
    }
};

const scenes::Entry<Distribution> entry("distribution");

const business::hub::Tile tile("distribution", [](db::Connection& db, int who) -> std::string {
    auto current = store::current(db, who);
    return current && store::active(db, who) ? engine::utf8::upper(current->entry->name) : "NOTHING RIGHT NOW";
});

} // namespace
} // namespace game::distribution
