// ACTIONS: the week's offers by kind, the next due first.
#include "career/era.h"
#include "career/record.h"
#include "core/db/connection.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/icons.h"
#include "ui/numbers.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "week/actions/look.h"
#include "week/frame/strings.h"

#include <algorithm>

namespace game::actions {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

// Indexed by the number of the group, so the order must match that of catalog::Group. The list
// draws its sections in this order too.
constexpr std::array HEADINGS{"CAREER GIGS", "FANS", "RISKY", "REST & GROWTH"}; // by group
// Day 1 is Monday. The empty first entry stands for day 0, an offer without a day, so that the
// others need no shifting.
constexpr std::array DAYS{"", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat", "Sun"};

// Lists the offers under a heading for their group and opens the chosen one. Create reads the
// offers, the era and the player's energy once, then row draws an offer from them. Another scene
// can pass a toast, which outcome shows above the list.
class Offers : public Scene {
    int energy = 0;
    bool analog = false;

    void create(const Params& params) override {
        // The left join keeps offers that have no day in action_slot; they get 0 and so come
        // before the dated ones. The columns must follow WeeklyOffer's field order, and the type
        // settles ties.
        auto offers = db().rows<WeeklyOffer>(
            "SELECT o.type, x1, x2, x3, COALESCE(day, 0) AS due FROM ava_actions o LEFT JOIN "
            "action_slot s ON s.who = o.who AND s.type = o.type WHERE o.who = ? ORDER BY due, o.type",
            who());
        analog = era::store::isAnalog(db(), who());
        energy = career::record(db(), who()).energy;

        page::backdrop(view());
        std::string count = offers.empty() ? "" : std::to_string(offers.size()) + " available this week";
        double top = page::header(view(), frame::strings::ACTIONS,
                                  {.onBack = [this] { leaveTo("home"); }, .subtitle = count});
        // When a message is shown, the list starts below it. Without a "good" parameter the
        // message counts as good news.
        if (std::string text = params["toast"].text(); !text.empty())
            top = outcome(top, text, params["good"].truth(true));
        page::scroll(view(), top, [&](Group& content, double width) {
            if (offers.empty())
                return page::blank(content, width, 0, "No actions this week", icons::get("offers"), color::hot,
                                   "Each new week brings some");
            double y = 0;
            // The offers are gone through once for each heading, which keeps their order by day
            // within a group. The heading is drawn at the first match, so a group without offers
            // takes up no space.
            for (size_t group = 0; group < HEADINGS.size(); group++) {
                bool first = true;
                for (const WeeklyOffer& offer : offers) {
                    if (catalog::groupOf(offer.type) != catalog::Group(group)) continue;
                    if (first) y = heading(content, y, catalog::Group(group));
                    first = false;
                    y = row(content, y, width, offer);
                }
                if (!first) y += 10;
            }
            page::ornament(view(), top + y, "images/a4.png", color::hot);
            return y;
        });
        functions::mask(view());
    }

    // What came of the offer that the player has just taken.
    double outcome(double y, const std::string& text, bool good) {
        constexpr double HEIGHT = 44;
        theme::ScreenRect screen = theme::screen();
        double width = screen.width - 2 * page::MARGIN;
        Color tint = good ? color::good : color::bad;
        kit::Glass card = kit::glass(view(), screen.left + page::MARGIN, y, width, HEIGHT,
                                     {.radius = HEIGHT / 2, .soft = true, .tint = tint, .tintAlpha = 0.16});
        icons::draw(card.group, good ? icons::Name("check") : "close", 22, HEIGHT / 2, 16, tint);
        Ref<engine::Label> label = kit::label(card.group, text, 38, HEIGHT / 2,
                                              {.font = font::semi, .size = 13, .color = tint, .anchorY = 0.5});
        kit::shrink(label, width - 54, 9);
        return y + HEIGHT + 12;
    }

    static double heading(Group& content, double y, catalog::Group group) {
        kit::rect(content, 4, y + 5, 8, 8, look::colorOf(group), 2.5);
        kit::label(content, HEADINGS[size_t(group)], 20, y + 9,
                   {.font = font::bold, .size = 12, .color = color::textDim, .anchorY = 0.5});
        return y + 24;
    }

    // Labels are first made at y 0 and moved at the end, because their heights are needed to
    // centre them. The reward comes before the name, since its width decides how much room the
    // name has.
    double row(Group& content, double y, double width, const WeeklyOffer& offer) {
        constexpr double HEIGHT = 74, EMBLEM = 54, TEXT = EMBLEM + 22, FULL = 1'000'000;
        // A long amount would leave the name no room.
        bool millions = offer.cash >= FULL;
        Description card = describe(offer.type, offer.cash, offer.risk, offer.energy, analog);
        page::Row row = page::row(content, y, width, HEIGHT, {.chevron = true});
        Color tint = look::colorOf(card.group);
        Ref<Rect> light = kit::rect(content, 0, y, width, HEIGHT, engine::WHITE, theme::radius::group);
        // The tint fades out towards the right. This sheet lies over the row's surface, so it must
        // not take touches or the row could not be tapped.
        light->fill = engine::Gradient{tint.withAlpha(0.26), tint.withAlpha(0), engine::Toward::RIGHT};
        light->takesTouches = false;
        look::emblem(content, card, 12 + EMBLEM / 2, y + HEIGHT / 2, EMBLEM);

        double right = width - 28;
        // From a million on, what stands before the dollar sign is kept, such as a plus or minus,
        // and the rest is replaced by the shorter form of the cash. Text without a dollar sign
        // stays as it is.
        auto amount = [&](std::string text) {
            size_t sign = text.find('$');
            return millions && sign != std::string::npos ? text.substr(0, sign) + numbers::money(double(offer.cash))
                                                         : text;
        };
        // A cost takes the place of the reward when the offer has one.
        bool costs = !card.costs.empty();
        Ref<engine::Label> reward = kit::label(content, amount(costs ? card.costs : card.reward), right, 0,
                                               {.font = font::black,
                                                .size = 16,
                                                .color = costs ? color::bad : look::colorOf(card.tone),
                                                .anchorX = 1,
                                                .anchorY = 0.5,
                                                .fit = 0.36 * width});
        // In a row 340 wide, right is 312; with a reward 80 wide the name gets 312 - 76 - 80 - 10
        // = 146.
        double room = right - TEXT - reward->width() - 10;

        std::string detail;
        // Puts a dot between the parts and leaves it out before the first, as in "Fri · 20 energy
        // · 30% risk". Parts that are zero or absent are skipped, so the detail can be empty.
        auto add = [&](const std::string& text) { detail += (detail.empty() ? "" : " · ") + text; };
        if (offer.day > 0 && offer.day < int(DAYS.size())) add(DAYS[size_t(offer.day)]);
        if (offer.energy > 0) add(std::to_string(offer.energy) + " energy");
        if (card.risk.value_or(0) > 0) add(std::to_string(*card.risk) + "% risk");
        // A name too long for one line takes two.
        Ref<engine::Label> name = kit::label(content, card.name, TEXT, 0, {.font = font::black, .size = 15});
        // The wrap is set only when needed. The name then drops to 13 and, if it is still higher
        // than 34, shrinks by halves down to 10.
        if (name->width() > room) {
            name->wrap = room;
            name->size = 13;
            engine::fitText(name, {.height = 34, .smallest = 10, .step = 0.5});
        }
        Ref<engine::Label> line = kit::label(content, detail, TEXT, 0,
                                             {.font = font::medium,
                                              .size = 12.5,
                                              .color = energy < offer.energy ? color::bad : color::textDim,
                                              .fit = right - TEXT});
        // Name and detail are centred as one block: 18 and 15 high with 3 between them make 36, so
        // the name begins 19 below the row's top. An empty detail adds nothing, and the name
        // stands alone in the middle.
        double high = name->height() + (detail.empty() ? 0 : 3 + line->height());
        name->y = y + (HEIGHT - high) / 2;
        line->y = name->y + name->height() + 3;
        // Level with the middle of the name, not of the row.
        reward->y = name->y + name->height() / 2;

        // A hearing and an escape have scenes of their own; the rest open the common one. All
        // three are given the type.
        std::string scene = offer.type == HEARING ? "parole" : offer.type == ESCAPE ? "escape" : "action";
        // Captures by value, so the callback keeps its own copy of the offer after create's list
        // is gone.
        kit::onTap(row.surface, [=, this] { leaveTo(scene, {{"type", offer.type}}); });
        return y + HEIGHT + page::GAP;
    }
};

const scenes::Entry<Offers> avaActions("ava_actions");

} // namespace
} // namespace game::actions
