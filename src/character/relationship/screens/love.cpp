// US: the couple, what they can do together, the family, and what it costs.
#include "career/era.h"
#include "career/record.h"
#include "character/relationship/tabs.h"
#include "core/i18n/i18n.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/motion.h"
#include "ui/words.h"

#include <algorithm>

namespace game::relationship::tabs {

using namespace ui;
using namespace rules;
using engine::utf8::upper;
namespace palette = look::palette;
namespace font = theme::font;

namespace {

constexpr const look::App& APP = look::APPS[0];
constexpr double INSET = 16;
const Gradient GROUND{APP.deep, {0.16, 0.08, 0.2}};

std::string glyphOf(std::string_view action) {
    if (action == "time") return "chat";
    if (action == "gift") return "gift";
    if (action == "getaway") return "moon";
    if (action == "celebrate" || action == "propose") return "star";
    if (action == "child") return "plus";
    return action == "resolve" ? "book" : "heart";
}

void couple(const Page& page, Group& card, double width, const std::string& other, int age = 0) {
    constexpr double SIZE = 76;
    look::me(card, page.db(), page.who(), width / 2 - 52, 56, SIZE);
    if (!other.empty())
        look::person(card, width / 2 + 52, 56, SIZE, other, age);
    else {
        Ref<Circle> ring = card.add<Circle>(SIZE / 2);
        ring->x = width / 2 + 52;
        ring->y = 56;
        ring->fill = engine::WHITE.withAlpha(0.08);
        kit::label(card, "?", width / 2 + 52, 56,
                   {.font = font::black, .size = 30, .color = palette::muted, .anchorX = 0.5, .anchorY = 0.5});
    }
    Ref<Circle> ground = card.add<Circle>(17);
    ground->x = width / 2;
    ground->y = 56;
    ground->fill = APP.deep;
    Ref<Group> heart = look::glyph(card, "heart", width / 2, 56, 24, APP.accent);
    motion::pop(heart, 1.35, 420);
}

double partnerCard(const Page& page, Group& content, double y, double width) {
    const store::LoveView::Partner& partner = *page.love.partner;
    Ref<Group> card = content.add<Group>();
    card->y = y;
    couple(page, card, width, partner.name, partner.age);
    auto centred = [&](const std::string& text, double at, const char* weight, double size, Color color) {
        kit::shrink(kit::label(card, text, width / 2, at,
                               {.font = weight, .size = size, .color = color, .anchorX = 0.5, .anchorY = 0.5}),
                    width - 2 * INSET, 9);
    };
    strangers::Gender gender = strangers::genderOf(partner.name);
    centred(partner.name, 118, font::black, 22, palette::text);
    centred(std::to_string(partner.age) + "  ·  " + std::string(strangers::pronouns(gender)) + "  ·  " +
                partner.job,
            141, font::medium, 13, palette::muted);
    centred(partner.trait, 160, font::regular, 13, palette::muted);
    int weeks = partner.state.metAbs > 0 ? std::max(0, page.love.now - partner.state.metAbs) : 0;
    centred("Together " + std::to_string(weeks) + (weeks == 1 ? " week" : " weeks"), 179, font::regular, 12,
            palette::muted);

    // Until the first baby is born they are a couple.
    std::string stage = partner.stage == "family" && partner.childCount == 0 ? "married" : partner.stage;
    std::vector<look::Pill> pills{
        {upper(statusLabel(partner.state.affinity, partner.state.dates, stage)), APP.accent},
        {upper(strangers::orientation(partner.name, page.love.gender))}};
    if (partner.state.upset) pills.push_back({"UPSET", palette::bad});
    if (partner.celebrity) pills.push_back({"CELEBRITY", palette::gold, palette::ink});
    if (partner.taste != COMFORTABLE)
        pills.push_back({upper(TASTES[size_t(partner.taste - 1)].label) + " TASTE",
                         partner.taste == 3 ? palette::gold : palette::raised,
                         partner.taste == 3 ? palette::ink : palette::text});
    if (partner.childCount > 0)
        pills.push_back(
            {std::to_string(partner.childCount) + (partner.childCount > 1 ? " CHILDREN" : " CHILD"), APP.deep});
    double bottom = look::pills(card, INSET, 196, width - 2 * INSET, pills, true);

    constexpr double RADIUS = 48;
    double middle = bottom + 20 + RADIUS + 6;
    int cap = affinityCap(partner.state.dates);
    look::ring(card, width / 2, middle, RADIUS, partner.state.affinity, cap, APP.accent);
    kit::label(card, std::to_string(partner.state.affinity), width / 2, middle - 5,
               {.font = font::black, .size = 30, .anchorX = 0.5, .anchorY = 0.5});
    kit::label(card, "AFFINITY", width / 2, middle + 18,
               {.font = font::semi, .size = 9, .color = palette::muted, .anchorX = 0.5, .anchorY = 0.5});
    bottom = middle + RADIUS + 22;
    bool alive = career::record(page.db(), page.who()).alive();
    if (alive && cap < 100) {
        centred("Current limit " + std::to_string(cap) + " — more dates raise it.", bottom, font::regular, 12,
                palette::gold);
        bottom += 18;
    }
    if (std::string hint = nextStepHint(partner.state); alive && !hint.empty()) {
        centred(hint, bottom, font::regular, 12, palette::muted);
        bottom += 18;
    }
    return tabs::card(card, width, bottom, GROUND);
}

struct Tile {
    const LoveActionDef* action;
    std::string text, cost; // why it can't be done, or what it is
    bool open;
};

Tile tileOf(const Page& page, const LoveActionDef& action) {
    const store::LoveView& love = page.love;
    const store::LoveView::Partner& partner = *love.partner;
    int64_t cash = cashCost(action, love.tier, partner.taste);
    auto cooldown = love.cooldowns.find(action.key);
    std::optional<std::string> no =
        refusal(action, partner.state, love.now, cooldown == love.cooldowns.end() ? 0 : cooldown->second,
                love.energy, love.cash, partner.stage, cash);
    if (action.outside && !love.free) no = NOT_FROM_PRISON;
    if (!no && action.pregnancy) {
        if (std::ranges::any_of(love.children, [](const Child& child) { return !child.born(); }))
            no = "A baby is already on the way.";
        else if (love.children.size() >= MAX_CHILDREN)
            no = "The family is complete.";
    }
    std::string text(action.blurb), cost;
    if (action.pregnancy && !strangers::canConceive(love.gender, strangers::genderOf(partner.name)))
        text = "Grow the family by adoption or a surrogate. The baby comes in about " +
               std::to_string(PREGNANCY_WEEKS) + " weeks.";
    if (action.energy > 0) cost = std::to_string(action.energy) + " energy";
    if (cash > 0) cost += (cost.empty() ? "" : "  ·  ") + money(cash);
    if (cost.empty()) cost = "Free";
    return {&action, no ? *no : text, cost + "\n+" + std::to_string(action.gain) + " affinity", !no};
}

double draw(Ref<Group> tile, double width, const Tile& what) {
    constexpr double PAD = 12;
    Ref<Circle> disc = tile->add<Circle>(17);
    disc->x = PAD + 17;
    disc->y = PAD + 17;
    disc->fill = what.open ? APP.accent.withAlpha(0.28) : palette::raised;
    look::glyph(tile, glyphOf(what.action->key), PAD + 17, PAD + 17, 17, what.open ? APP.accent : palette::faint);
    kit::label(tile, "+" + std::to_string(what.action->gain), width - PAD, PAD + 17,
               {.font = font::black,
                .size = 15,
                .color = what.open ? palette::good : palette::faint,
                .anchorX = 1,
                .anchorY = 0.5});
    Ref<Label> title = kit::label(tile, std::string(what.action->title), PAD, 56,
                                  {.font = font::black,
                                   .size = 14,
                                   .color = what.open ? palette::text : palette::muted,
                                   .width = width - 2 * PAD});
    double y = 56 + title->height() + 4;
    Ref<Label> text =
        kit::label(tile, what.text, PAD, y,
                   {.size = 12, .color = what.open ? palette::muted : palette::gold, .width = width - 2 * PAD});
    y += text->height() + 8;
    Ref<Label> cost =
        kit::label(tile, what.cost, PAD, y,
                   {.font = font::medium, .size = 11, .color = palette::faint, .width = width - 2 * PAD});
    return y + cost->height() + 10;
}

double actions(const Page& page, Group& content, double y, double width) {
    constexpr double GAP = 8;
    y = look::section(content, 4, y, "ACTIONS");
    std::vector<Tile> tiles;
    for (const LoveActionDef& action : ACTIONS)
        if (action.once && stageReached(page.love.partner->stage, action.stage))
            continue; // nobody proposes to whom they are married
        else if (!action.onlyWhenUpset || page.love.partner->state.upset)
            tiles.insert(action.onlyWhenUpset ? tiles.begin() : tiles.end(),
                         tileOf(page, action)); // all wait for it
    double half = (width - GAP) / 2;
    for (size_t i = 0; i < tiles.size(); i += 2) {
        std::array<Ref<Group>, 2> pair;
        double height = 0;
        for (size_t j = 0; j < 2 && i + j < tiles.size(); j++) {
            pair[j] = content.add<Group>();
            pair[j]->x = double(j) * (half + GAP);
            pair[j]->y = y;
            height = std::max(height, draw(pair[j], half, tiles[i + j]));
        }
        for (size_t j = 0; j < 2 && i + j < tiles.size(); j++) {
            const Tile& tile = tiles[i + j];
            Ref<Rect> ground =
                kit::surface(*pair[j], 0, 0, half, height,
                             {.radius = 18, .paint = tile.open ? palette::panel : engine::BLACK.withAlpha(0.35)});
            if (tile.open) ground->stroke = engine::Stroke{APP.accent.withAlpha(0.35), 1};
            ground->toBack();
            ground->name = tile.action->title;
            kit::onTap(ground, [page, tile] {
                if (tile.open)
                    page.answer(store::perform(page.db(), page.who(), tile.action->key));
                else
                    page.refuse(tile.text);
            });
        }
        y += height + GAP;
    }
    return y;
}

double family(const Page& page, Group& content, double y, double width) {
    if (page.love.children.empty()) return y;
    constexpr int COLUMNS = 3;
    constexpr double HEIGHT = 146;
    y = look::section(content, 4, y, "CHILDREN");
    double column = width / COLUMNS;
    for (size_t i = 0; i < page.love.children.size(); i++) {
        const Child& child = page.love.children[i];
        double x = column * (double(i % COLUMNS) + 0.5), top = y + HEIGHT * double(i / COLUMNS);
        std::string name = child.name.empty() ? "Baby" : child.name, age = describeChild(child, page.love.now);
        if (child.born()) {
            look::child(content, page.db(), page.who(), x, top + 36, 64, child, page.love.now);
            if (childStage(child, page.love.now) == "adult") age += "  ·  grown up";
        } else {
            Ref<Circle> ring = content.add<Circle>(31);
            ring->x = x;
            ring->y = top + 36;
            ring->fill = Paint{};
            ring->stroke = engine::Stroke{APP.accent, 1.5};
            look::glyph(content, "heart", x, top + 36, 26, APP.accent);
            name = "A baby is on the way";
        }
        auto line = [&](const std::string& text, double at, const char* weight, double size, Color color) {
            kit::shrink(kit::label(content, text, x, top + at,
                                   {.font = weight, .size = size, .color = color, .anchorX = 0.5, .anchorY = 0.5}),
                        column - 10, 7, 0.5);
        };
        line(name, 80, font::black, 14, palette::text);
        line(age, 97, font::regular, 11, palette::muted);
        if (!child.born()) continue;
        bool newborn = child.bornAbs > page.love.now - NEWBORN;
        look::pills(
            content, x - column / 2, top + 108, column,
            {child.named || !newborn ? look::Pill{"EDIT"} : look::Pill{"NAME IT", palette::gold, palette::ink}},
            true);
        kit::tapArea(content, x - column / 2, top, column, HEIGHT - 12, [page, id = child.id] {
            page.scene.leaveTo("child_name", {{"id", id}});
        })->name = "child " + std::to_string(i + 1);
    }
    return y + HEIGHT * double((page.love.children.size() + COLUMNS - 1) / COLUMNS);
}

double bill(const Page& page, Group& content, double y, double width) {
    constexpr double ROW = 34;
    static constexpr std::array<std::pair<Item, const char*>, ITEMS> ROWS{{{PARTNER, "Your partner"},
                                                                           {CELEBRITY, "Celebrity lifestyle"},
                                                                           {CHILDREN, "Children"},
                                                                           {SUPPORT, "Child support"},
                                                                           {ARTISTS, "Artist romances"},
                                                                           {MENTEES, "Mentees"},
                                                                           {CONNECTIONS, "Casual connections"},
                                                                           {PLUS, "Dating app PLUS"}}};
    int64_t total = page.love.costs.total();
    if (total <= 0 && page.love.spentAll <= 0) return y;
    y = section(page, content, y, width, "WEEKLY COSTS", "The bill grows with your fame and your partner's taste.");
    Ref<Group> card = content.add<Group>();
    card->y = y;
    double line = 8;
    auto row = [&](const std::string& text, int64_t amount, bool sum) {
        Color color = sum ? (page.love.cash < amount ? palette::bad : palette::text) : palette::muted;
        kit::label(card, text, INSET, line + ROW / 2,
                   {.font = sum ? font::black : font::medium, .size = 14, .anchorY = 0.5});
        kit::label(
            card, money(amount), width - INSET, line + ROW / 2,
            {.font = sum ? font::black : font::medium, .size = 14, .color = color, .anchorX = 1, .anchorY = 0.5});
        line += ROW;
        if (!sum) kit::rect(card, INSET, line, width - 2 * INSET, 0.5, palette::line);
    };
    for (auto [item, text] : ROWS)
        if (int64_t amount = page.love.costs.items[item]; amount > 0) row(text, amount, false);
    if (total > 0) row("EVERY WEEK", total, true);
    line = paragraph(card, INSET, line + 4, width - 2 * INSET,
                     "Weekly costs paid: " + money(page.love.spentYear) + " this year  ·  " +
                         money(page.love.spentAll) + " in all");
    return tabs::card(card, width, line + 14);
}

double nights(const Page& page, Group& content, double y, double width) {
    const auto& hookups = page.love.hookups;
    int64_t cost = price(HOOKUP_CASH, page.love.tier);
    y = section(page, content, y, width, "NIGHTS TOGETHER",
                "A night costs " + std::to_string(HOOKUP_ENERGY) + " energy and " + money(cost) +
                    " and can pass an infection both ways. A clean panel lowers the risk.");
    Ref<Group> card = content.add<Group>();
    card->y = y;
    look::glyph(card, "moon", INSET + 9, 24, 18, APP.accent);
    kit::label(card, "THE YEARLY LIMIT", INSET + 28, 24, {.font = font::black, .size = 13, .anchorY = 0.5});
    double line =
        paragraph(card, INSET, 42, width - 2 * INSET,
                  std::to_string(hookups.used) + " of " + std::to_string(HOOKUP_CAP) + " nights used this year") +
        14;
    double step = (width - 2 * INSET) / HOOKUP_CAP;
    for (int i = 0; i < HOOKUP_CAP; i++) {
        Ref<Circle> dot = card->add<Circle>(4);
        dot->x = INSET + step * (i + 0.5);
        dot->y = line;
        dot->fill = i < hookups.used ? APP.accent : engine::WHITE.withAlpha(0.14);
    }
    bool open = page.love.free && hookups.left > 0 && hookups.cooldown <= 0 && page.love.cash >= cost;
    line =
        look::wideButton(card, {.label = words::forEnergy("SPEND THE NIGHT", HOOKUP_ENERGY) + " · " + money(cost),
                                .left = INSET,
                                .top = line + 16,
                                .width = width - 2 * INSET,
                                .fill = APP.deep,
                                .disabled = !open,
                                .onTap = [page] { page.answer(store::hookup(page.db(), page.who())); }});
    if (hookups.left <= 0)
        line = paragraph(card, INSET, line + 8, width - 2 * INSET, "The limit resets with the new year.",
                         palette::gold);
    return tabs::card(card, width, line + 14);
}

double recent(const Page& page, Group& content, double y, double width) {
    y = look::section(content, 4, y, "RECENT");
    if (page.love.events.empty()) return paragraph(content, 4, y, width, "Nothing yet.") + 10;
    for (const auto& event : page.love.events) {
        Color color = event.delta > 0 ? palette::good : event.delta < 0 ? palette::bad : palette::muted;
        Ref<Circle> dot = content.add<Circle>(4);
        dot->x = 10;
        dot->y = y + 12;
        dot->fill = color;
        kit::label(content, describeWeek(event.atWeek), 26, y + 4,
                   {.font = font::semi, .size = 11, .color = palette::muted});
        double bottom = paragraph(content, 26, y + 20, width - 76, event.note, palette::text);
        if (event.delta != 0)
            kit::label(content, (event.delta > 0 ? "+" : "") + std::to_string(event.delta), width - 4, y + 20,
                       {.font = font::black, .size = 14, .color = color, .anchorX = 1});
        kit::rect(content, 9.5, y + 20, 1, bottom - y - 10, palette::line);
        y = bottom + 12;
    }
    return y;
}

void breakUp(const Page& page) {
    const store::LoveView::Partner& partner = *page.love.partner;
    bool divorce = partner.stage == "married" || partner.stage == "family";
    kit::dialog(page.scene.view(),
                {.title = divorce ? "GET A DIVORCE?" : "BREAK UP?",
                 .text = i18n::format(divorce ? "The divorce from # is public and costs you 10 popularity."
                                              : "You could try again with # in eight weeks.",
                                      partner.name),
                 .answers = {{"BREAK UP", kit::ButtonStyle::DESTRUCTIVE,
                              [page] { page.answer(store::breakUp(page.db(), page.who())); }},
                             {"STAY TOGETHER"}}});
}

double alone(const Page& page, Group& content, double y, double width) {
    Ref<Group> card = content.add<Group>();
    card->y = y;
    couple(page, card, width, "");
    std::optional<store::Former> former = store::lastPartner(page.db(), page.who());
    kit::label(card, former ? "NO ONE SPECIAL NOW" : "NO ONE SPECIAL YET", width / 2, 120,
               {.font = font::black, .size = 18, .anchorX = 0.5, .anchorY = 0.5});
    if (!career::record(page.db(), page.who()).alive())
        return tabs::card(
            card, width,
            paragraph(card, INSET, 138, width - 2 * INSET, "Too late for that.", palette::muted, Align::CENTER) +
                16,
            GROUND);
    double line = paragraph(card, INSET, 138, width - 2 * INSET,
                            era::store::isAnalog(page.db(), page.who())
                                ? "Step out of the studio and meet someone, or read the personal ads."
                                : "Step out of the studio and meet someone, or see who is on SPARK.",
                            palette::muted, Align::CENTER) +
                  14;
    if (former) {
        int left = former->breakupAbs + RECONCILE_WEEKS - page.love.now;
        line = paragraph(card, INSET, line, width - 2 * INSET,
                         former->name + " is out there." +
                             (left > 0 ? i18n::english(" Wait # {week|weeks}.", left) : ""),
                         palette::text, Align::CENTER) +
               8;
        line = look::wideButton(card, {.label = "TRY AGAIN",
                                       .left = INSET,
                                       .top = line,
                                       .width = width - 2 * INSET,
                                       .disabled = left > 0,
                                       .onTap = [page] { page.answer(store::reconcile(page.db(), page.who())); }}) +
               8;
    }
    line = look::wideButton(card, {.label = words::forEnergy("MEET SOMEONE", MEET_ENERGY_COST),
                                   .left = INSET,
                                   .top = line,
                                   .width = width - 2 * INSET,
                                   .height = 48,
                                   .fill = Gradient{APP.accent, {0.86, 0.29, 0.55}, engine::Toward::RIGHT},
                                   .disabled = !page.love.free || page.love.energy < MEET_ENERGY_COST,
                                   .onTap = [page] { page.answer(store::meet(page.db(), page.who())); }});
    return tabs::card(card, width, line + 16, GROUND);
}

} // namespace

double love(const Page& page, Group& content, double y, double width) {
    if (!page.love.partner) {
        y = alone(page, content, y, width);
        y = bill(page, content, y, width);
        return family(page, content, y, width);
    }
    y = partnerCard(page, content, y, width);
    if (!career::record(page.db(), page.who()).alive()) // who stays behind, and what they remember
        return recent(page, content, bill(page, content, family(page, content, y, width), width), width);
    y = actions(page, content, y, width);
    y = family(page, content, y, width);
    y = bill(page, content, y, width);
    y = nights(page, content, y, width);
    y = section(
        page, content, y, width, "IF IT'S OVER",
        "Breaking up is public when you're married (-10 popularity) or seeing a celebrity (-5). You can try "
        "again with a former partner eight weeks later.");
    y = look::wideButton(content, {.label = "BREAK UP",
                                   .top = y,
                                   .width = width,
                                   .fill = Color{0.28, 0.07, 0.1},
                                   .ink = palette::bad,
                                   .onTap = [page] { breakUp(page); }}) +
        10;
    return recent(page, content, y, width);
}

} // namespace game::relationship::tabs
