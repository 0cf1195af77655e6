#include "business/labelco/tabs.h"

#include "business/labelco/catalog.h"
#include "business/labelco/deals.h"
#include "business/labelco/empire.h"
#include "business/labelco/look.h"
#include "career/era.h"
#include "character/look/somebody.h"
#include "core/numbers.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/charts/look.h"

#include <algorithm>
#include <cmath>

namespace game::labelco::tabs {

namespace {

using namespace ui;
namespace hq = strings::hq;
namespace font = theme::font;
using look::short_;
using Kind = look::ButtonOptions;

constexpr double INSET = 14, GAP = 8;

Ref<engine::Label> line(const Desk& desk, const std::string& text, double x, double y, const char* weight,
                        double size, Color color, double room) {
    return kit::label(desk.content, text, x, y,
                      {.font = weight, .size = size, .color = color, .anchorY = 0.5, .fit = room});
}

int percent(double part) { return int(std::floor(part * 100 + 0.5)); }
std::string tenths(double part) { return functions::fixed(part * 100, 1); }

constexpr double FACE = 38; // at the start of a card

// ---- A&R

double face(const Desk& desk, double y, const std::string& name, int64_t artist) { // answers where its words begin
    charts::look::avatar(desk.content, name, artist, INSET, y + 11, FACE, FACE / 2);
    return INSET + FACE + 10;
}

double prospect(const Desk& desk, double y, const empire::ProspectView& talent) {
    constexpr double HEIGHT = 158, WANTED = 0.7;
    double width = desk.width, room = width - 2 * INSET, column = 76, meter = room - column - 84;
    look::card(desk.content, 0, y, width, HEIGHT, {.accent = talent.buzz > WANTED});
    double left = face(desk, y, talent.name, talent.id), beside = width - INSET - left;
    line(desk, talent.name, left, y + 20, font::black, 16, look::color::text, beside);
    line(desk, hq::PROSPECT_SUB(i18n::tr(talent.genre), talent.age, talent.power), left, y + 40, font::medium, 12,
         look::color::dim, beside);
    auto caption = [&](const std::string& text, double middle) {
        line(desk, text, INSET, middle, font::medium, 12, look::color::faint, column - 6);
    };
    auto value = [&](const std::string& text, double middle, Color color) {
        kit::label(desk.content, text, width - INSET, middle,
                   {.font = font::bold, .size = 13, .color = color, .anchorX = 1, .anchorY = 0.5});
    };
    caption(hq::POTENTIAL, y + 64);
    look::meter(desk.content, INSET + column, y + 61, meter, talent.power, 1000,
                {.color = look::color::blue, .low = double(talent.range.low), .high = double(talent.range.high)});
    value(std::to_string(talent.range.low) + "–" + std::to_string(talent.range.high), y + 64, look::color::gold);
    caption(hq::BUZZ, y + 86);
    look::meter(desk.content, INSET + column, y + 83, meter, talent.buzz * 100, 100, {.color = look::color::good});
    value(std::to_string(percent(talent.buzz)) + "%", y + 86, look::color::good);
    look::button(desk.content, hq::SIGN_FOR(short_(talent.deal.advance)), INSET, y + 104, room,
                 {.height = 42, .kind = Kind::PRIMARY, .onTap = [=, id = talent.id] {
                      desk.answer(empire::signProspect(desk.db, desk.who, id));
                  }});
    return y + HEIGHT + GAP;
}

double candidate(const Desk& desk, double y, const store::Candidate& artist, int legal) {
    constexpr double HEIGHT = 130, BUTTON = 44;
    double width = desk.width, room = width - 2 * INSET;
    look::card(desk.content, 0, y, width, HEIGHT);
    double left = face(desk, y, artist.name, artist.artist), beside = width - INSET - left;
    line(desk, artist.name, left, y + 18, font::black, 16, look::color::text, beside);
    std::string about = hq::AGENT_SUB(i18n::tr(artist.genre), artist.power);
    if (artist.label && artist.weeksLeft > 0) about += "  ·  " + hq::ENDS_IN(artist.weeksLeft);
    line(desk, about, left, y + 37, font::medium, 12, look::color::dim, beside);
    line(desk, hq::ASKS(short_(artist.ask.advance), percent(artist.ask.royalty)), left, y + 56, font::bold, 13,
         look::color::gold, beside);

    double each = (room - 3 * 6) / double(catalog::OFFERS.size()), x = INSET;
    for (size_t i = 0; i < catalog::OFFERS.size(); i++, x += each + 6) {
        const catalog::Offer& offer = catalog::OFFERS[i];
        look::button(desk.content, strings::offer::ALL[i], x, y + 76, each,
                     {.height = BUTTON,
                      .size = 13,
                      .kind = offer.key == "fair" ? Kind::PRIMARY : Kind::PLAIN,
                      .disabled = offer.needsLegal > legal,
                      .price = short_(store::advanceOf(artist, offer)),
                      .onTap = [=, id = artist.artist, key = offer.key] {
                          desk.answer(store::offer(desk.db, desk.who, id, key));
                      }});
    }
    return y + HEIGHT + GAP;
}

} // namespace

double scout(const Desk& desk) {
    constexpr size_t MOST = 12;
    auto talents = empire::prospects(desk.db, desk.who);
    double y = look::section(desk.content, 0, hq::PROSPECTS, talents.empty() ? std::string(hq::NO_PROSPECTS) : "",
                             desk.width);
    for (const auto& talent : talents) y = prospect(desk, y, talent);

    auto artists = store::candidates(desk.db, desk.who);
    y = look::section(desk.content, y + GAP, hq::FREE_AGENTS, artists.empty() ? std::string(hq::NO_AGENTS) : "",
                      desk.width);
    int legal = empire::effects(desk.db, desk.who).legal;
    for (size_t i = 0; i < std::min(MOST, artists.size()); i++) y = candidate(desk, y, artists[i], legal);
    return y;
}

// ---- staff

double staff(const Desk& desk) {
    constexpr double BUTTON = 42, CLOSE = 92;
    double width = desk.width, room = width - 2 * INSET, y = 0;
    bool analog = era::store::isAnalog(desk.db, desk.who);
    for (const empire::DepartmentView& view : empire::staff(desk.db, desk.who)) {
        const staff::Department& department = *view.department;
        bool hired = view.level > 0, radio = department.dept == staff::Dept::PROMO && analog;
        Ref<Rect> card = look::card(desk.content, 0, y, width, 0, {.accent = hired});
        constexpr double DOTS = 14 * staff::MAX;
        double text = INSET, beside = room;
        if (hired) {
            constexpr Color LIGHT{0.96, 0.76, 0.4}, DARK{0.36, 0.22, 0.2};
            game::look::somebody::face(desk.content, view.head, staff::sexOf(view.head), INSET + FACE / 2,
                                       y + 11 + FACE / 2, FACE, Gradient{LIGHT, DARK});
            text += FACE + 10;
            beside -= FACE + 10;
        }
        line(desk, radio ? strings::dept::RADIO : department.name, text, y + 20, font::black, 16, look::color::text,
             beside - DOTS - 8);
        look::dots(desk.content, width - INSET - DOTS + 10, y + 20, view.level, staff::MAX);
        double money = 0;
        if (hired)
            money = kit::label(
                        desk.content, hq::SALARY(short_(view.salary)), width - INSET, y + 41,
                        {.font = font::bold, .size = 12, .color = look::color::gold, .anchorX = 1, .anchorY = 0.5})
                        ->width() +
                    8;
        line(desk, hired ? hq::HEAD(view.head) : std::string(hq::NOBODY), text, y + 41, font::medium, 12,
             hired ? look::color::dim : look::color::faint, beside - money);
        double inside = y + 56;
        inside += kit::label(desk.content, radio ? strings::dept::RADIO_NOTE : department.note, INSET, inside,
                             {.size = 12, .color = look::color::dim, .width = room})
                      ->height() +
                  12;
        double left = hired ? room - CLOSE - 8 : room;
        if (view.nextCost)
            look::button(desk.content, (hired ? hq::UPGRADE : hq::HIRE)(short_(*view.nextCost)), INSET, inside,
                         left, {.height = BUTTON, .kind = Kind::PRIMARY, .onTap = [=, dept = department.dept] {
                                    desk.answer(empire::hire(desk.db, desk.who, dept));
                                }});
        if (hired) // five levels are gone with one tap: better asked first
            look::button(
                desk.content, hq::CLOSE, width - INSET - CLOSE, inside, CLOSE,
                {.height = BUTTON,
                 .kind = Kind::DANGER,
                 .sure = hq::CLOSE_SURE,
                 .onTap = [=, dept = department.dept] { desk.answer(empire::fire(desk.db, desk.who, dept)); }});
        card->h = inside + BUTTON + INSET - y;
        y = inside + BUTTON + INSET + GAP;
    }
    return y;
}

// ---- deals

namespace {

struct Row {
    std::string title, subtitle, button;
    bool plain = false, disabled = false;
    std::string sure;
    std::function<Outcome()> act; // none: no button
};

double row(const Desk& desk, double y, const Row& row) {
    constexpr double HEIGHT = 62, BUTTON = 76;
    double width = desk.width, room = width - 2 * INSET - (row.act ? BUTTON + 8 : 0);
    look::card(desk.content, 0, y, width, HEIGHT);
    line(desk, row.title, INSET, y + 21, font::bold, 15, look::color::text, room);
    line(desk, row.subtitle, INSET, y + 42, font::medium, 12, look::color::dim, room);
    if (row.act)
        look::button(desk.content, row.button, width - INSET - BUTTON, y + 12, BUTTON,
                     {.height = HEIGHT - 24,
                      .size = 13,
                      .kind = row.plain ? Kind::PLAIN : Kind::PRIMARY,
                      .disabled = row.disabled,
                      .sure = row.sure,
                      .onTap = [answer = desk.answer, act = row.act] { answer(act()); }});
    return y + HEIGHT + GAP;
}

double distribution(const Desk& desk, double y) {
    db::Connection& db = desk.db;
    int who = desk.who;
    y = look::section(desk.content, y, hq::DISTRIBUTION, hq::DISTRIBUTION_NOTE, desk.width);
    if (auto major = empire::distribution(db, who)) {
        auto label = store::label(db, who, *major);
        return row(desk, y,
                   {.title = hq::DIST_WITH(label ? label->name : "?"),
                    .subtitle = hq::DIST_TERMS,
                    .button = hq::END,
                    .plain = true,
                    .act = [&db, who] { return empire::endDistribution(db, who); }});
    }
    for (const store::Label& major : empire::majors(db, who))
        y = row(desk, y,
                {.title = major.name,
                 .subtitle = hq::OF_MARKET(tenths(major.share)),
                 .button = hq::SIGN,
                 .act = [&db, who, id = major.id] { return empire::signDistribution(db, who, id); }});
    return y;
}

// The first two words of the label's name, and as much of them as fits with the genre.
std::string imprintName(const std::string& label, const std::string& genre) {
    constexpr size_t LONGEST = 32; // characters
    size_t second = label.find(' ');
    size_t end = second == std::string::npos ? second : label.find(' ', second + 1);
    std::string words = label.substr(0, end);
    size_t room = LONGEST - engine::utf8::count(genre) - 1;
    return hq::IMPRINT_NAME(engine::utf8::cut(words, room), genre);
}

double imprints(const Desk& desk, double y) {
    db::Connection& db = desk.db;
    int who = desk.who;
    auto mine = store::mine(db, who);
    auto open = empire::imprints(db, who);
    y = look::section(desk.content, y, hq::IMPRINTS,
                      hq::IMPRINTS_NOTE(short_(store::price(db, who, deals::IMPRINT.cost))), desk.width);
    for (const empire::Imprint& imprint : open)
        y = row(desk, y, {.title = imprint.name, .subtitle = i18n::tr(imprint.genre)});
    if (!mine || int(open.size()) >= deals::IMPRINT.max) return y;
    for (std::string_view each : genres::LIST) {
        std::string genre(each);
        if (genre == mine->genre || std::ranges::find(open, genre, &empire::Imprint::genre) != open.end()) continue;
        std::string name = imprintName(mine->name, genre);
        y = row(desk, y, {.title = name, .subtitle = i18n::tr(genre), .button = hq::OPEN, .act = [=, &db] {
                              return empire::foundImprint(db, who, name, genre);
                          }});
    }
    return y;
}

double catalogs(const Desk& desk, double y) {
    constexpr size_t MOST = 6;
    db::Connection& db = desk.db;
    int who = desk.who;
    auto catalogs = empire::catalogs(db, who);
    y = look::section(desk.content, y, hq::CATALOGS, catalogs.empty() ? hq::NO_CATALOGS : hq::CATALOGS_NOTE,
                      desk.width);
    for (size_t i = 0; i < std::min(MOST, catalogs.size()); i++)
        y = row(desk, y,
                {.title = catalogs[i].name,
                 .subtitle = hq::CATALOG_SUB(catalogs[i].songs, short_(catalogs[i].weekly * 48)),
                 .button = short_(catalogs[i].price),
                 .sure = hq::BUY_SURE,
                 .act = [&db, who, id = catalogs[i].artist] { return empire::buyCatalog(db, who, id); }});
    return y;
}

double labels(const Desk& desk, double y) {
    constexpr int BUYS = 3; // level of the legal department
    db::Connection& db = desk.db;
    int who = desk.who, legal = empire::effects(db, who).legal;
    auto targets = empire::targets(db, who);
    y = look::section(desk.content, y, hq::ACQUIRE,
                      legal < BUYS      ? strings::NEED_LEGAL_3
                      : targets.empty() ? hq::NO_TARGETS
                                        : hq::ACQUIRE_NOTE,
                      desk.width);
    for (const empire::Target& target : targets)
        y = row(desk, y,
                {.title = target.name,
                 .subtitle = hq::TARGET_SUB(target.artists, tenths(target.share)),
                 .button = short_(target.price),
                 .disabled = legal < BUYS,
                 .sure = hq::BUY_SURE,
                 .act = [&db, who, id = target.id] { return empire::acquire(db, who, id); }});
    return y;
}

double poaching(const Desk& desk, double y) {
    constexpr int POACHES = 4; // level of the legal department
    constexpr size_t MOST = 8;
    db::Connection& db = desk.db;
    int who = desk.who, legal = empire::effects(db, who).legal;
    y = look::section(desk.content, y, hq::POACH, legal < POACHES ? strings::NEED_LEGAL_4 : hq::POACH_NOTE,
                      desk.width);
    auto poachable = empire::poachable(db, who);
    for (size_t i = 0; i < std::min(MOST, poachable.size()); i++)
        y = row(desk, y,
                {.title = poachable[i].name,
                 .subtitle = hq::POACH_SUB(poachable[i].power, poachable[i].label),
                 .button = short_(poachable[i].price()),
                 .disabled = legal < POACHES,
                 .sure = hq::BUY_SURE,
                 .act = [&db, who, id = poachable[i].artist] { return empire::poach(db, who, id); }});
    return y;
}

} // namespace

double deals(const Desk& desk, bool labelsFirst) {
    double y = labelsFirst ? labels(desk, 0) + GAP : 0;
    y = catalogs(desk, imprints(desk, distribution(desk, y) + GAP) + GAP) + GAP;
    if (!labelsFirst) y = labels(desk, y) + GAP;
    return poaching(desk, y);
}

} // namespace game::labelco::tabs
