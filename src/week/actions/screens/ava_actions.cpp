// ACTIONS: the week's offers by kind, the next due first.
#include "career/era.h"
#include "career/record.h"
#include "core/db/connection.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/even.h"
#include "ui/icons.h"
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

constexpr std::array HEADINGS{"CAREER GIGS", "FANS", "RISKY", "REST & GROWTH"}; // by group
constexpr std::array DAYS{"", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat", "Sun"};
constexpr int HEARING = 18, ESCAPE = 20;

struct Offer {
    int type = 0;
    int64_t money = 0;
    int number = 0, energy = 0;
    int day = 0; // none once the career has been opened again
};

class Offers : public Scene {
    int energy = 0;
    bool analog = false;
    std::vector<Ref<engine::Label>> names, rewards, details; // of all rows

    void create(const Params& params) override {
        auto offers = db().rows<Offer>(
            "SELECT o.type, x1, x2, x3, COALESCE(day, 0) AS due FROM ava_actions o LEFT JOIN "
            "action_slot s ON s.who = o.who AND s.type = o.type WHERE o.who = ? ORDER BY due, o.type",
            who());
        analog = era::store::isAnalog(db(), who());
        energy = career::record(db(), who()).energy;

        page::backdrop(view());
        std::string count = offers.empty() ? "" : std::to_string(offers.size()) + " available this week";
        double top = page::header(view(), frame::strings::ACTIONS,
                                  {.onBack = [this] { leaveTo("home"); }, .subtitle = count});
        if (std::string text = params["toast"].text(); !text.empty())
            top = outcome(top, text, params["good"].truth(true));
        page::scroll(view(), top, [&](Group& content, double width) {
            if (offers.empty()) return nothing(content, width);
            double y = 0;
            for (size_t group = 0; group < HEADINGS.size(); group++) {
                bool first = true;
                for (const Offer& offer : offers) {
                    if (catalog::groupOf(offer.type) != catalog::Group(group)) continue;
                    if (first) y = heading(content, y, catalog::Group(group));
                    first = false;
                    y = row(content, y, width, offer);
                }
                if (!first) y += 10;
            }
            for (const auto& column : {names, rewards, details}) even(column);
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
        icons::draw(card.group, good ? "check" : "close", 22, HEIGHT / 2, 16, tint);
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

    double row(Group& content, double y, double width, const Offer& offer) {
        constexpr double HEIGHT = 66, EMBLEM = 42, TEXT = 60, LEAST = 9;
        Description card = describe(offer.type, offer.money, offer.number, offer.energy, analog);
        page::Row row = page::row(content, y, width, HEIGHT, {.chevron = true});
        Color tint = look::colorOf(card.group);
        Ref<Rect> light = kit::rect(content, 0, y, width, HEIGHT, engine::WHITE, theme::radius::group);
        light->fill = engine::Gradient{tint.withAlpha(0.2), tint.withAlpha(0), engine::Toward::RIGHT};
        light->takesTouches = false;
        look::emblem(content, card, 11 + EMBLEM / 2, y + HEIGHT / 2, EMBLEM);

        bool costs = !card.costs.empty();
        double right = width - 26;
        Ref<engine::Label> reward = kit::label(content, costs ? card.costs : card.reward, right, y + 23,
                                               {.font = font::bold,
                                                .size = 14,
                                                .color = costs ? color::bad : look::colorOf(card.tone),
                                                .anchorX = 1,
                                                .anchorY = 0.5});
        Ref<engine::Label> name =
            kit::label(content, card.name, TEXT, y + 23, {.font = font::black, .size = 14, .anchorY = 0.5});
        kit::shrink(name, right - TEXT - reward->width() - 6, LEAST, 0.5);
        names.push_back(name);
        rewards.push_back(reward);

        std::string detail;
        auto add = [&](const std::string& text) { detail += (detail.empty() ? "" : " · ") + text; };
        if (offer.day > 0 && offer.day < int(DAYS.size())) add(DAYS[size_t(offer.day)]);
        if (offer.energy > 0) add(std::to_string(offer.energy) + " energy");
        if (card.risk.value_or(0) > 0) add(std::to_string(*card.risk) + "% risk");
        Ref<engine::Label> line = kit::label(content, detail, TEXT, y + 43,
                                             {.font = font::medium,
                                              .size = 12,
                                              .color = energy < offer.energy ? color::bad : color::textDim,
                                              .anchorY = 0.5});
        kit::shrink(line, right - TEXT, 8);
        details.push_back(line);

        std::string scene = offer.type == HEARING ? "parole" : offer.type == ESCAPE ? "escape" : "action";
        kit::onTap(row.surface, [=, this] { open(scene, {{"type", offer.type}}); });
        return y + HEIGHT + page::GAP;
    }

    static double nothing(Group& content, double width) {
        constexpr double HEIGHT = 180;
        page::row(content, 0, width, HEIGHT);
        if (Ref<Image> icon = engine::addImage(content, "images/actions.png", 52, 52)) {
            icon->x = width / 2;
            icon->y = HEIGHT / 2 - 18;
            icon->alpha = 0.35;
        }
        kit::label(content, "No actions this week", width / 2, HEIGHT / 2 + 38,
                   {.font = font::semi, .size = 15, .color = color::textDim, .anchorX = 0.5, .anchorY = 0.5});
        return HEIGHT;
    }
};

const scenes::Entry<Offers> avaActions("ava_actions");

} // namespace
} // namespace game::actions
