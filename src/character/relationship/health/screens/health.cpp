// VITALS: infections, panels, treatments, and what the partner should know.
#include "character/relationship/health/model.h"
#include "character/relationship/tabs.h"
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"

#include <algorithm>

namespace game::relationship::tabs {

using namespace ui;
using namespace rules;
namespace palette = look::palette;
namespace font = theme::font;
namespace model = health::model;

namespace vitals { // the other tabs name their own things alike

constexpr const look::App& VITALS = look::APPS[2];
constexpr double EDGE = 16;
constexpr Color GREY{0.11, 0.11, 0.12};

double summary(const Page& page, Group& content, double y, double width, const health::store::HealthView& view) {
    std::string cost = functions::comma(view.test.cost), energy = std::to_string(view.test.energy);
    y = section(page, content, y, width, "YOUR HEALTH",
                "A hookup can pass an infection both ways. A panel ($" + cost + ", " + energy +
                    " energy) finds what is incubating; with a clean panel in the last " +
                    std::to_string(2 * model::TEST_COOLDOWN) + " weeks a night is much safer.");
    Ref<Group> card = content.add<Group>();
    card->y = y;
    look::glyph(card, "heart", EDGE + 9, 26, 18, VITALS.accent);
    kit::label(card, "Sexual health", EDGE + 26, 26,
               {.font = font::semi, .size = 14, .color = VITALS.accent, .anchorY = 0.5});
    Color tint = view.word == "HEALTHY" ? palette::good : view.word == "ILL" ? palette::bad : palette::gold;
    kit::label(card, view.word, EDGE, 68, {.font = font::black, .size = 28, .color = tint, .anchorY = 0.5});
    double x = width - EDGE - 32;
    int left = view.test.left;
    look::ring(card, x, 48, 30, 100 * (1 - double(std::min(left, model::TEST_COOLDOWN)) / model::TEST_COOLDOWN), {},
               VITALS.accent2, 6);
    kit::label(card, left > 0 ? std::to_string(left) + "w" : "OK", x, 48,
               {.font = font::black, .size = 15, .anchorX = 0.5, .anchorY = 0.5});
    kit::label(card, "NEXT PANEL", x, 90,
               {.font = font::semi, .size = 9, .color = palette::muted, .anchorX = 0.5, .anchorY = 0.5});
    double line = 108;
    std::string why;
    if (left > 0)
        why = i18n::english("Wait # more {week|weeks} for the next panel.", left);
    else if (view.cash < view.test.cost)
        why = "Not enough cash for a panel.";
    else if (view.energy < view.test.energy)
        why = "Not enough energy for a panel.";
    line = look::wideButton(card, {.label = left > 0 ? i18n::english("PANEL — WAIT # {WEEK|WEEKS}", left)
                                                     : "TAKE A PANEL  ($" + cost + " · " + energy + " ENERGY)",
                                   .left = EDGE,
                                   .top = line,
                                   .width = width - 2 * EDGE,
                                   .fill = VITALS.accent2,
                                   .ink = palette::ink,
                                   .disabled = !why.empty(),
                                   .onTap = [page, why] {
                                       why.empty() ? page.answer(health::store::test(page.db(), page.who()))
                                                   : page.refuse(why);
                                   }});
    return tabs::card(card, width, line + 14, GREY);
}

double infections(const Page& page, Group& content, double y, double width, const health::store::HealthView& view) {
    if (view.infections.empty()) return y;
    y = look::section(content, 4, y, "INFECTIONS");
    for (const auto& infection : view.infections) {
        const std::string& status = infection.status;
        std::string text = status;
        Color tint = palette::muted;
        if (status == "incubating") {
            text = "Incubating — a panel would find it";
            tint = palette::gold;
        } else if (status == "active") {
            text = "Active. Get it treated.";
            tint = palette::bad;
        } else if (status == "treated") {
            text = "Treated. Gone.";
            tint = palette::good;
        } else if (status == "managed") {
            text = "Managed with medicine ($" + std::to_string(model::MANAGED_UPKEEP) + " a week)";
            tint = {0.5, 0.8, 1};
        }
        Ref<Group> card = content.add<Group>();
        card->y = y;
        Ref<Circle> dot = card->add<Circle>(5);
        dot->x = EDGE + 5;
        dot->y = 24;
        dot->fill = tint;
        kit::label(card, infection.label, EDGE + 20, 24, {.font = font::black, .size = 15, .anchorY = 0.5});
        double line =
            paragraph(card, EDGE, 40, width - 2 * EDGE, text + "  ·  week " + std::to_string(infection.weeks)) + 10;
        bool open = status == "incubating" || status == "active";
        bool payable = view.cash >= infection.cost && view.energy >= infection.energy;
        line =
            look::wideButton(card, {.label = "TREAT  ($" + functions::comma(infection.cost) + ")",
                                    .left = EDGE,
                                    .top = line,
                                    .width = width - 2 * EDGE,
                                    .height = 40,
                                    .fill = VITALS.accent,
                                    .disabled = !open || !payable,
                                    .onTap = [page, open, payable, key = infection.key] {
                                        if (open && payable)
                                            page.answer(health::store::treat(page.db(), page.who(), key));
                                        else
                                            page.refuse(open ? "Not enough cash or energy." : "Nothing to treat.");
                                    }});
        y = tabs::card(card, width, line + 14, GREY);
    }
    return y;
}

double partner(const Page& page, Group& content, double y, double width, const health::store::HealthView& view) {
    if (!view.partner) return y;
    y = section(page, content, y, width, "YOUR PARTNER",
                "Telling them costs " + std::to_string(-model::TELL_AFFINITY) +
                    " affinity but they get treated. Hiding it risks them finding out (" +
                    std::to_string(int(100 * model::DISCOVER_CHANCE)) + "% a week, -" +
                    std::to_string(-model::DISCOVER_AFFINITY) + " affinity and an argument).");
    Ref<Group> card = content.add<Group>();
    card->y = y;
    look::person(card, EDGE + 22, 36, 44, view.partner->name, page.love.partner ? page.love.partner->age : 0);
    kit::shrink(
        kit::label(card,
                   view.partner->name + (view.partner->std.empty() ? " is fine." : " may have caught something."),
                   EDGE + 56, 36, {.font = font::bold, .size = 15, .anchorY = 0.5}),
        width - 2 * EDGE - 56, 9);
    double line = 68;
    bool ill = std::ranges::any_of(view.infections, [](const auto& infection) {
        return infection.status == "active" || infection.status == "incubating";
    });
    line = look::wideButton(card, {.label = "TELL THEM",
                                   .left = EDGE,
                                   .top = line,
                                   .width = width - 2 * EDGE,
                                   .disabled = !ill,
                                   .onTap = [page, ill] {
                                       ill ? page.answer(health::store::tellPartner(page.db(), page.who()))
                                           : page.refuse("Nothing to tell right now.");
                                   }});
    return tabs::card(card, width, line + 14, GREY);
}

double nights(const Page& page, Group& content, double y, double width) {
    y = look::section(content, 4, y, "THE NIGHTS");
    std::vector<store::LoveView::Event> nights = store::nights(page.db(), page.who());
    if (nights.empty()) return paragraph(content, 4, y, width, "No nights on record.") + 10;
    for (size_t i = 0; i < nights.size(); i++) {
        if (i > 0) kit::rect(content, 4, y - 7, width - 8, 0.5, palette::line);
        kit::label(content, describeWeek(nights[i].atWeek), 4, y,
                   {.font = font::semi, .size = 12, .color = VITALS.accent});
        y = paragraph(content, 4, y + 18, width - 8, nights[i].note, palette::text) + 14;
    }
    return y;
}

} // namespace vitals

double health(const Page& page, Group& content, double y, double width) {
    std::optional<relationship::health::store::HealthView> view =
        relationship::health::store::view(page.db(), page.who());
    if (!view) return y;
    kit::label(content, "Summary", 4, y, {.font = font::black, .size = 30});
    y = vitals::summary(page, content, y + 40, width, *view);
    y = vitals::infections(page, content, y, width, *view);
    y = vitals::partner(page, content, y, width, *view);
    return vitals::nights(page, content, y, width);
}

} // namespace game::relationship::tabs
