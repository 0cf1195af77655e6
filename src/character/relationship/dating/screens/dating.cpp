// SPARK: the people of the week as a deck of cards, the matches, and the plan.
#include "career/era.h"
#include "character/relationship/tabs.h"
#include "core/i18n/i18n.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/motion.h"

#include <algorithm>
#include <cmath>

namespace game::relationship::tabs {

using namespace ui;
using namespace rules;
using engine::utf8::upper;
namespace palette = look::palette;
namespace font = theme::font;

namespace {

constexpr const char* CLOSED = "That chat is closed.";
constexpr const look::App& APP = look::APPS[1];
constexpr double INSET = 16;
constexpr std::array<Color, 5> CARD_COLORS{
    {{0.85, 0.32, 0.45}, {0.3, 0.45, 0.85}, {0.55, 0.35, 0.85}, {0.1, 0.58, 0.55}, {0.88, 0.5, 0.2}}};
const Gradient SPARK{APP.accent2, APP.accent, engine::Toward::RIGHT},
    GOLD{{1, 0.87, 0.45}, palette::gold, engine::Toward::RIGHT};

struct Chip {
    std::string text;
    bool chosen;
    std::function<void()> onTap;
};

double chips(Group& parent, double y, double width, const std::string& title, const std::vector<Chip>& chips) {
    constexpr double HEIGHT = 34, GAP = 7;
    kit::label(parent, title, INSET, y, {.font = font::semi, .size = 12, .color = palette::muted});
    y += 22;
    double x = INSET;
    for (const Chip& chip : chips) {
        Ref<Label> label = kit::label(parent, chip.text, 0, 0,
                                      {.font = font::semi,
                                       .size = 13,
                                       .color = chip.chosen ? palette::text : palette::muted,
                                       .anchorX = 0.5,
                                       .anchorY = 0.5});
        double wide = label->width() + 24;
        if (x > INSET && x + wide > width - INSET) {
            x = INSET;
            y += HEIGHT + GAP;
        }
        Ref<Rect> ground =
            kit::surface(parent, x, y, wide, HEIGHT,
                         {.radius = HEIGHT / 2, .paint = chip.chosen ? APP.accent : palette::raised});
        ground->name = chip.text;
        if (!chip.chosen) kit::onTap(ground, chip.onTap);
        label->x = x + wide / 2;
        label->y = y + HEIGHT / 2;
        label->toFront();
        x += wide + GAP;
    }
    return y + HEIGHT;
}

double preferences(const Page& page, Group& content, double y, double width, const dating::DatingView& view) {
    y = look::section(content, 4, y, era::store::isAnalog(page.db(), page.who()) ? "PERSONAL ADS" : "THE APP");
    y = look::pills(
            content, 0, y, width,
            {{i18n::english("# {browse|browses}", view.browsesLeft)},
             {i18n::english("# match {attempt|attempts} left this week", view.matchesLeft)},
             {std::to_string(view.connections) + "/" + std::to_string(dating::MAX_CONNECTIONS) + " connections"}}) +
        8;
    store::DatingPrefs prefs = store::datingPrefs(page.db(), page.who());
    Ref<Group> card = content.add<Group>();
    card->y = y;
    std::vector<Chip> who, ages;
    for (const strangers::InterestDef& interest : strangers::INTERESTS)
        who.push_back({std::string(interest.label), interest.key == prefs.interest.key, [page, key = interest.key] {
                           page.answer(store::setDatingPrefs(page.db(), page.who(), key, 0));
                       }});
    for (int i = 1; i <= int(strangers::AGE_RANGES.size()); i++)
        ages.push_back({std::string(strangers::rangeOf(i).label), i == prefs.rangeIndex,
                        [page, i] { page.answer(store::setDatingPrefs(page.db(), page.who(), "", i)); }});
    double line = chips(card, 12, width, "Show me", who);
    line = chips(card, line + 12, width, "Ages", ages);
    return tabs::card(card, width, line + 14);
}

double explain(const Page& page, Group& content, double y, double width, const dating::DatingView& view) {
    y = section(page, content, y, width, "MEET SOMEBODY",
                "BROWSE shows new people (celebrities need fame level " + std::to_string(CELEBRITY_FAME_LEVEL) +
                    "). FIT is how well you two go together. A MESSAGE (a drink, " + money(view.message) +
                    ") raises the odds of a match. MEET is a first date (" + money(view.firstDate) +
                    " and up) and turns a match into a partner — or into a casual connection when you already "
                    "have one. A match nobody meets goes cold after " +
                    std::to_string(dating::MATCH_EXPIRY_WEEKS) + " weeks.");
    return look::wideButton(content, {.label = "BROWSE  (" + std::to_string(dating::BROWSE_ENERGY) + " energy)",
                                      .top = y,
                                      .width = width,
                                      .height = 48,
                                      .fill = SPARK,
                                      .disabled = view.browsesLeft <= 0 || page.love.energy < dating::BROWSE_ENERGY,
                                      .onTap = [page] { page.browsed(dating::browse(page.db(), page.who())); }}) +
           10;
}

Ref<Group> personCard(const Page& page, Group& content, double y, double width, const dating::Profile& person,
                      double chance) {
    double height = std::round(width * 0.92);
    int sum = 0;
    for (char c : person.name) sum += uint8_t(c);
    Color color = CARD_COLORS[size_t(sum % 5)];
    Ref<Group> card = content.add<Group>();
    card->y = y;
    kit::surface(card, 0, 0, width, height,
                 {.radius = 24, .paint = Gradient{color, {color.r * 0.35, color.g * 0.35, color.b * 0.35}}});
    double portrait = 0.42 * height;
    look::person(card, width - INSET - portrait / 2, portrait / 2 + 16, portrait, person.name,
                 person.age); // beside the facts
    double shade = height * 0.45;
    kit::surface(card, 0, shade, width, height - shade,
                 {.radius = 24, .paint = Gradient{engine::BLACK.withAlpha(0), engine::BLACK.withAlpha(0.6)}});

    double inner = width - 2 * INSET, line = height - 18;
    auto text = [&](const std::string& words, const char* weight, double size, Color ink) {
        Ref<Label> label =
            kit::label(card, words, INSET, line, {.font = weight, .size = size, .color = ink, .anchorY = 1});
        kit::shrink(label, inner, 8);
        line -= size * 1.45;
    };
    if (person.closed)
        text(CLOSED, font::bold, 14, palette::muted);
    else
        text("Match chance " + std::to_string(int(std::floor(100 * chance + 0.5))) + "%", font::bold, 14,
             palette::gold);
    text("Looking for: " + std::string(strangers::lookingFor(person.name)), font::regular, 13, palette::text);
    text(person.job + "  ·  " + person.trait, font::medium, 13, palette::text);
    text(person.name + ", " + std::to_string(person.age), font::black, 26, palette::text);
    std::vector<look::Pill> facts;
    if (person.celebrity) facts.push_back({"CELEBRITY", palette::gold, palette::ink});
    facts.push_back({"FIT " + std::to_string(person.compat) + "%",
                     person.compat >= 75 ? Color{0.1, 0.55, 0.3} : engine::BLACK.withAlpha(0.45)});
    if (person.taste != COMFORTABLE)
        facts.push_back({upper(TASTES[size_t(person.taste - 1)].label),
                         person.taste == 3 ? palette::gold : palette::raised,
                         person.taste == 3 ? palette::ink : palette::text});
    look::pills(card, INSET, line - 30, inner, facts);
    Color glass = engine::BLACK.withAlpha(0.45);
    look::pills(card, INSET, line - 60, inner,
                {{std::string(strangers::pronouns(strangers::genderOf(person.name))), glass},
                 {std::string(strangers::orientation(person.name, page.love.gender)), glass}});
    return card;
}

double deck(const Page& page, Group& content, double y, double width, const dating::DatingView& view) {
    page.deck = y;
    y = look::section(content, 4, y, "PEOPLE THIS WEEK");
    size_t count = view.profiles.size(), at = std::min(page.card, count - 1);
    const dating::Profile& person = view.profiles[at];
    auto pending = std::ranges::find_if(view.matches, [&](const dating::Match& match) {
        return match.key == person.key && match.status == "pending";
    });
    bool messaged = pending != view.matches.end() && pending->messaged;
    Ref<Group> card = personCard(page, content, y, width, person, person.chance);
    if (page.slide) {
        page.slide = false;
        motion::slideIn(card, 40, 0, 240);
    }
    y += std::round(width * 0.92) + 14;
    for (size_t i = 0; i < count; i++) {
        Ref<Circle> dot = content.add<Circle>(3.5);
        dot->x = width / 2 + (double(i) - double(count - 1) / 2) * 14;
        dot->y = y;
        dot->fill = i == at ? palette::text : engine::WHITE.withAlpha(0.25);
    }
    y += 46;
    look::iconButton(content, width * 0.18, y,
                     {.glyph = "x",
                      .label = "PASS",
                      .size = 56,
                      .ink = palette::bad,
                      .room = width / 3,
                      .onTap = [page, at, count] {
                          page.card = (at + 1) % count;
                          page.slide = true;
                          page.redraw();
                      }});
    std::string why;
    if (person.closed)
        why = CLOSED;
    else if (messaged)
        why = "Already messaged.";
    else if (page.love.cash < view.message)
        why = "Not enough cash for a drink.";
    else if (page.love.energy < dating::MESSAGE_ENERGY)
        why = "Not enough energy.";
    look::iconButton(content, width * 0.5, y,
                     {.glyph = "chat",
                      .label = messaged ? "MESSAGED"
                                        : "MESSAGE  (" + std::to_string(dating::MESSAGE_ENERGY) + " ENERGY · " +
                                              money(view.message) + ")",
                      .size = 56,
                      .ink = {0.35, 0.65, 1},
                      .room = width / 3,
                      .disabled = !why.empty(),
                      .onTap = [page, why, key = person.key] {
                          why.empty() ? page.answer(dating::message(page.db(), page.who(), key)) : page.refuse(why);
                      }});
    std::string over = person.closed ? CLOSED : view.matchesLeft <= 0 ? "No more match attempts this week." : "";
    look::iconButton(content, width * 0.82, y,
                     {.glyph = "heart",
                      .label = "MATCH",
                      .size = 68,
                      .fill = Gradient{APP.accent2, APP.accent},
                      .room = width / 3,
                      .disabled = !over.empty(),
                      .onTap = [page, over, key = person.key] {
                          over.empty() ? page.answer(dating::attempt(page.db(), page.who(), key))
                                       : page.refuse(over);
                      }});
    return y + 72;
}

void pair(Group& card, double y, double width, look::WideButton left, look::WideButton right) {
    double half = (width - 2 * INSET - 8) / 2;
    left.left = INSET;
    right.left = INSET + half + 8;
    left.top = right.top = y;
    left.width = right.width = half;
    look::wideButton(card, left);
    look::wideButton(card, right);
}

double matches(const Page& page, Group& content, double y, double width, const dating::DatingView& view) {
    page.matches = y;
    if (view.matches.empty()) return y;
    y = look::section(content, 4, y, "MATCHES & CONNECTIONS");
    std::vector<const dating::Match*> fresh;
    for (const dating::Match& match : view.matches)
        if (match.status == "matched" && fresh.size() < 4) fresh.push_back(&match);
    double column = width / 4;
    for (size_t i = 0; i < fresh.size(); i++) {
        double x = column * (double(i) + 0.5);
        Ref<Circle> ring = content.add<Circle>(33);
        ring->x = x;
        ring->y = y + 36;
        ring->fill = Gradient{APP.accent2, APP.accent};
        look::person(content, x, y + 36, 60, fresh[i]->name, fresh[i]->age);
        kit::shrink(kit::label(content, fresh[i]->name, x, y + 82,
                               {.font = font::semi, .size = 12, .anchorX = 0.5, .anchorY = 0.5}),
                    column - 8, 7, 0.5);
    }
    if (!fresh.empty()) y += 100;
    for (const dating::Match& match : view.matches) {
        Ref<Group> card = content.add<Group>();
        card->y = y;
        look::person(card, INSET + 22, 34, 44, match.name, match.age);
        kit::shrink(kit::label(card, match.name + (match.celebrity ? "  ·  CELEBRITY" : ""), INSET + 56, 25,
                               {.font = font::bold, .size = 15, .anchorY = 0.5}),
                    width - 2 * INSET - 56, 9);
        std::string status = "Waiting for an answer";
        double bottom = 68;
        const std::string& key = match.key;
        if (match.status == "matched") {
            status = "A match!  ·  " + (match.expiresIn <= 0 ? "goes cold this week"
                                                             : "meet within " + std::to_string(match.expiresIn) +
                                                                   (match.expiresIn == 1 ? " week" : " weeks"));
            int64_t cost = price(FIRST_DATE_CASH, view.tier, match.taste);
            pair(card, bottom, width,
                 {.label = "MEET THEM  (" + money(cost) + ")",
                  .fill = SPARK,
                  .disabled = !page.love.partner && page.love.cash < cost,
                  .onTap = [page, key] { page.answer(dating::convert(page.db(), page.who(), key)); }},
                 {.label = "KEEP AS CONNECTION",
                  .onTap = [page, key] { page.answer(dating::makeCasual(page.db(), page.who(), key)); }});
            bottom += 58;
        } else if (match.status == "casual") {
            status = "A casual connection  ·  " + money(int64_t(CASUAL_WEEKLY * lifestyle(view.tier))) + " a week";
            pair(card, bottom, width,
                 {.label = "HOOK UP  (" + money(price(HOOKUP_CASH, view.tier)) + ")",
                  .fill = APP.deep,
                  .disabled = !page.love.free,
                  .onTap = [page, key] { page.answer(store::hookup(page.db(), page.who(), {.match = key})); }},
                 {.label = "END IT", .ink = palette::bad, .onTap = [page, key] {
                      page.answer(dating::breakOff(page.db(), page.who(), key));
                  }});
            bottom += 58;
        }
        kit::shrink(kit::label(card, status, INSET + 56, 45,
                               {.font = font::medium,
                                .size = 12,
                                .color = match.status == "matched" ? palette::good : palette::muted,
                                .anchorY = 0.5}),
                    width - 2 * INSET - 56, 8);
        y = tabs::card(card, width, bottom);
    }
    return y;
}

double plan(const Page& page, Group& content, double y, double width, const dating::DatingView& view) {
    y = look::section(content, 4, y, "YOUR PLAN");
    Ref<Group> card = content.add<Group>();
    card->y = y;
    look::glyph(card, "star", INSET + 10, 26, 20, palette::gold);
    kit::label(
        card, view.plus ? "PLUS" : "FREE", INSET + 30, 26,
        {.font = font::black, .size = 16, .color = view.plus ? palette::gold : palette::text, .anchorY = 0.5});
    std::string browses = std::to_string(dating::PLUS.browses), attempts = std::to_string(dating::PLUS.matches),
                cost = money(PLUS_WEEKLY);
    double line =
        paragraph(card, INSET, 46, width - 2 * INSET,
                  view.plus ? "PLUS: " + browses + " browses and " + attempts +
                                  " match attempts a week, better odds, celebrities less out of reach. " + cost +
                                  " a week."
                            : "PLUS gives " + browses + " browses and " + attempts +
                                  " match attempts a week (now " + std::to_string(dating::WEEKLY_BROWSES) +
                                  " and " + std::to_string(dating::WEEKLY_MATCHES) +
                                  "), better odds and celebrities less out of reach, for " + cost +
                                  " a week. If you cannot pay, it is cancelled.") +
        12;
    look::WideButton button{.label = "BACK TO FREE", .left = INSET, .top = line, .width = width - 2 * INSET};
    if (!view.plus) {
        button.label = "GET PLUS  (" + cost + " / week)";
        button.fill = GOLD;
        button.ink = palette::ink;
    }
    button.onTap = [page, plus = view.plus] { page.answer(dating::setPlan(page.db(), page.who(), !plus)); };
    return tabs::card(card, width, look::wideButton(card, button) + 14);
}

} // namespace

double dating(const Page& page, Group& content, double y, double width) {
    std::optional<dating::DatingView> view = dating::view(page.db(), page.who());
    if (!view) return y;
    std::string people;
    bool fresh = false;
    for (const dating::Profile& person : view->profiles) {
        fresh = fresh || page.people.find(person.key + ",") == std::string::npos;
        people += person.key + ",";
    }
    if (fresh) page.card = 0; // after a match the next card takes its place
    page.people = people;
    kit::label(content, APP.name, 4, y, {.font = font::black, .size = 30, .color = APP.accent});
    y = preferences(page, content, y + 40, width, *view);
    if (!view->profiles.empty()) y = deck(page, content, y, width, *view);
    y = explain(page, content, y, width, *view);
    y = matches(page, content, y, width, *view);
    return plan(page, content, y, width, *view);
}

} // namespace game::relationship::tabs
