// MENU: the slots of one mode. A career is opened or begun here, a retired one can only be deleted.
#include "career/era.h"
#include "career/week/state.h"
#include "core/db/transaction.h"
#include "core/i18n/i18n.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "music/artist_catalog/store.h"
#include "online/firebase_packs.h"
#include "online/look.h"
#include "progress/story/ending.h"
#include "progress/story/leaderboard.h"
#include "progress/story/strings.h"
#include "shell/rescue.h"
#include "shell/slots/look.h"
#include "shell/slots/store.h"
#include "ui/avatar.h"
#include "ui/fame.h"
#include "ui/kit.h"
#include "ui/page.h"
#include "ui/phone_prefs.h"
#include "ui/scene.h"
#include "world/band/schema.h"
#include "world/world/store.h"

#include <algorithm>
#include <utility>

namespace game::slots {

using namespace ui;
using store::SlotSummary;
namespace strings = story::strings;
namespace color = theme::color;
namespace font = theme::font;

namespace {

constexpr const char* MODE = "SaveMenuMode"; // the mode that was shown last
constexpr double CARD = 64, INVITATION = 96, GAP = 10, RADIUS = 18, FACE = 46;
constexpr Color SANDBOX{1, 0.72, 0.22}, CAREER{0.35, 0.35, 0.42};

// The chip of a card and the lines that end where it begins.
struct Card {
    Ref<Group> group;
    double width = 0, left = 0;
    std::string title;
    Ref<Label> name, line;
    kit::Chip chip;

    void setChip(const std::string& text, Color color) {
        if (chip.pill) chip.pill->remove(), chip.label->remove();
        chip = kit::chip(group, text, 0, CARD / 2 - 11, color);
        chip.pill->x = width - 12 - chip.width;
        chip.label->x = chip.pill->x + 8;
        fit();
    }
    void setLine(const std::string& text) {
        line->text = i18n::tr(text);
        fit();
    }
    void fit() {
        double room = width - left - chip.width - 20;
        name->text = title;
        name->size = 16;
        engine::fitText(name, {.width = room, .smallest = 11, .ending = "…"});
        line->size = 12;
        if (!wraps) engine::fitText(line, {.width = room, .smallest = 10, .step = 0.5});
        if (!wraps && line->width() <= room) return;
        line->wrap = room;
        engine::fitText(line, {.height = CARD - 28, .smallest = 7, .step = 0.5});
    }
    void wrap() { // the line has more to say than fits beside the chip
        wraps = true;
        name->y = 17;
        line->y = 27;
        line->anchorY = 0;
    }
    bool wraps = false;
};

class Menu : public Scene {
    bool sandbox = false;

    void create(const Params& params) override {
        artist_catalog::store::ensure(db());
        std::any& last = scenes::variables()[MODE];
        std::string mode = params["mode"].text(last.has_value() ? std::any_cast<std::string>(last) : "career");
        sandbox = mode == "sandbox";
        last = std::string(sandbox ? "sandbox" : "career");

        page::backdrop(view());
        look::studio(view(), 0.25);
        double top =
            page::header(view(), sandbox ? "SANDBOX" : "SELECT SAVE", {.onBack = [this] { leaveTo("modes"); }});
        std::map<int, SlotSummary> careers = store::careers(db());
        story::leaderboard::sync(db());
        page::scroll(view(), top, [&](Group& content, double width) {
            double y = 4;
            std::vector<int> free;
            for (int who = 1; who <= store::COUNT; who++) {
                auto career = careers.find(who);
                if (career == careers.end()) {
                    free.push_back(who);
                    continue;
                }
                Ref<Group> group = content.add<Group>();
                group->y = y;
                if (career->second.sandbox != sandbox)
                    locked(group, width, career->second);
                else
                    save(group, width, who, career->second);
                y += CARD + GAP;
            }
            return freeSlots(content, y, width, free, careers.empty());
        });
        functions::mask(view());
        if (std::string problem = params["problem"].text(); !problem.empty()) complain(problem);
    }

    void complain(const std::string& problem) {
        kit::toast(view(), problem, kit::Kind::BAD);
        shell::rescue::examine(); // perhaps the save can't be played on
    }

    // ---- the cards

    Card card(Ref<Group> group, double width, Color stripe, const std::string& name, const std::string& line,
              double left) {
        kit::rect(group, 0, 12, 4, CARD - 24, stripe, 2);
        bool blank = engine::utf8::trim(name).empty();
        Card card{.group = group,
                  .width = width,
                  .left = left,
                  .title = blank ? "-" : engine::utf8::upper(engine::utf8::cut(name, 60))};
        card.name =
            kit::label(group, card.title, left, CARD / 2 - 10, {.font = font::black, .size = 16, .anchorY = 0.5});
        card.line = kit::label(group, line, left, CARD / 2 + 11,
                               {.font = font::medium, .size = 12, .color = color::secondaryLabel, .anchorY = 0.5});
        return card;
    }

    // The next career invites the player; the room for others below it is a shelf of records that nobody has made.
    double freeSlots(Group& content, double y, double width, const std::vector<int>& free, bool first) {
        constexpr size_t COLUMNS = 4;
        if (free.empty()) return y - GAP;
        Ref<Group> group = content.add<Group>();
        group->y = y;
        invite(group, width, free[0], first);
        y += INVITATION + 2 * GAP;
        double side = (width - (COLUMNS - 1) * GAP) / COLUMNS;
        for (size_t i = 1; i < free.size(); i++) {
            size_t column = (i - 1) % COLUMNS;
            record(content, double(column) * (side + GAP), y, side, free[i]);
            if (column + 1 == COLUMNS || i + 1 == free.size()) y += side + GAP;
        }
        return y - GAP;
    }

    void invite(Ref<Group> group, double width, int who, bool first) {
        constexpr double DISC = 24, TEXT = 84;
        kit::Glass card =
            kit::glass(group, 0, 0, width, INVITATION,
                       {.radius = 24, .tint = Gradient{color::hot, {0.55, 0.16, 0.5}}, .tintAlpha = 0.85});
        Ref<engine::Circle> disc = card.group->add<engine::Circle>(DISC);
        disc->x = 20 + DISC;
        disc->y = INVITATION / 2;
        disc->fill = engine::WHITE;
        disc->takesTouches = false;
        kit::label(card.group, "+", disc->x, disc->y - 1,
                   {.font = font::medium, .size = 34, .color = color::hot, .anchorX = 0.5, .anchorY = 0.5});
        kit::shrink(kit::label(card.group, "NEW GAME", TEXT, INVITATION / 2 - 11,
                               {.font = font::black, .size = 21, .anchorY = 0.5}),
                    width - TEXT - 16, 14);
        kit::shrink(
            kit::label(card.group, first ? "Nobody knows your name yet." : "Another name, another life.", TEXT,
                       INVITATION / 2 + 14,
                       {.font = font::medium, .size = 14, .color = engine::WHITE.withAlpha(0.85), .anchorY = 0.5}),
            width - TEXT - 16, 10);
        kit::onTap(card.ground, [this, who] { begin(who); });
    }

    // A sleeve without a picture, with its record looking out.
    void record(Group& content, double x, double y, double side, int who) {
        constexpr Color SLEEVES[] = {page::accent::purple, page::accent::pink, page::accent::gold,
                                     page::accent::teal, page::accent::blue};
        constexpr Color VINYL{0.2, 0.17, 0.26}, GROOVE{0.34, 0.3, 0.42};
        const Color tint = SLEEVES[size_t(who) % std::size(SLEEVES)];
        Ref<Group> group = content.add<Group>();
        group->x = x + side / 2;
        group->y = y + side / 2;
        double sleeve = 0.82 * side, left = -side / 2;
        for (auto [radius, color] : {std::pair(0.37, GROOVE), {0.355, VINYL}, {0.31, GROOVE}, {0.3, VINYL}}) {
            Ref<engine::Circle> disc = group->add<engine::Circle>(radius * side);
            disc->x = 0.13 * side;
            disc->fill = color;
            disc->takesTouches = false;
        }
        auto dark = [&](double part) { return Color{tint.r * part, tint.g * part, tint.b * part}; };
        Ref<Rect> ground = kit::rect(group, left, -sleeve / 2, sleeve, sleeve, tint, 7);
        ground->fill = Gradient{dark(0.5), dark(0.26)};
        ground->stroke = engine::Stroke{.paint = engine::WHITE.withAlpha(0.12), .width = 1};
        ground->name = "NEW GAME";
        kit::label(
            group, "+", left + sleeve / 2, -1,
            {.font = font::medium, .size = 0.36 * side, .color = engine::WHITE.withAlpha(0.75), .centred = true});
        kit::onTap(
            ground, [this, who] { begin(who); }, group);
    }

    void locked(Ref<Group> group, double width, const SlotSummary& career) {
        kit::surface(group, 0, 0, width, CARD, {.radius = RADIUS, .alpha = 0.4});
        Card card = this->card(group, width, career.sandbox ? SANDBOX : color::tertiaryLabel, career.name,
                               career.sandbox ? "In Sandbox" : "In Career", 18);
        card.setChip(career.sandbox ? "SANDBOX" : "CAREER", career.sandbox ? SANDBOX : CAREER);
        card.name->alpha = card.line->alpha = 0.5;
        card.chip.pill->alpha = card.chip.label->alpha = 0.6;
    }

    void save(Ref<Group> group, double width, int who, const SlotSummary& career) {
        fame::FameStyle level = fame::style(week::state::fameTierForStreams(career.streams));
        Ref<Rect> ground = kit::surface(group, 0, 0, width, CARD, {.radius = RADIUS, .alpha = 0.92});
        if (career.retired) return retired(group, ground, width, who, career, level.color);
        Ref<Group> face = group->add<Group>();
        avatar::face(face, db(), who, 12 + FACE / 2, CARD / 2, FACE, level.color.withAlpha(0.2));
        constexpr double LEFT = 12 + FACE + 8;
        const char* played = era::model::isAnalog(career.year) ? "Year # · Week #\n# {play|plays} in a week"
                                                               : "Year # · Week #\n# {stream|streams} in a week";
        std::string line = i18n::format(played, career.year, career.week, store::streamText(career.streams));
        if (career.died) { // what the year is now is nothing to them
            line.replace(0, line.find('\n'), std::to_string(career.born) + " – " + std::to_string(career.died));
            face->alpha = 0.4;
        }
        Card card =
            this->card(group, width, career.died ? color::tertiaryLabel : level.color, career.name, line, LEFT);
        card.wrap();
        card.setChip("LVL " + level.label, level.color);
        kit::onTap(ground, [this, who] { play(who); });
    }

    // ---- a retired career

    enum class Deletion { IDLE, SURE, SENDING, OFFLINE };

    void retired(Ref<Group> group, Ref<Rect> ground, double width, int who, const SlotSummary& career,
                 Color stripe) {
        strings::Text line = career.sandbox    ? strings::RETIRED_SANDBOX
                             : career.uploaded ? strings::RETIRED_UPLOADED
                                               : strings::RETIRED_PENDING;
        auto card = std::make_shared<Card>(this->card(group, width, stripe, career.name, line, 18));
        card->wrap();
        kit::onTap(ground, [this, who] {
            globals.Who = who;
            leaveTo("halloffame");
        });
        show(card, who, career.uploaded, Deletion::IDLE, strings::DELETE);
    }

    void show(std::shared_ptr<Card> card, int who, bool uploaded, Deletion state, const strings::Text& chip) {
        card->setChip(chip, color::hot);
        kit::onTap(card->chip.pill, [=, this] { deletion(card, who, uploaded, state); });
    }

    void deletion(std::shared_ptr<Card> card, int who, bool uploaded, Deletion state) {
        kit::holdForAnswer();
        switch (state) {
        case Deletion::IDLE:
            card->setLine(strings::DELETE_HINT);
            return show(card, who, uploaded, Deletion::SURE, strings::DELETE_SURE);
        case Deletion::SURE:
            if (uploaded) return remove(card, who, uploaded);
            show(card, who, uploaded, Deletion::SENDING, strings::DELETE_SENDING);
            // The screen may be gone when the answer comes.
            return story::leaderboard::sync(db(), [=, this, here = view().id()](const std::string& error, bool) {
                if (!engine::lookUp(here)) return;
                std::optional<story::ending::Entry> entry = story::ending::of(db(), who);
                if (entry && entry->submitted) return remove(card, who, uploaded);
                card->setLine(error == "signin-needed" ? online::look::errorText(error)
                                                       : std::string(strings::DELETE_OFFLINE_HINT));
                show(card, who, uploaded, Deletion::OFFLINE, strings::DELETE_OFFLINE);
            });
        case Deletion::SENDING: return;
        case Deletion::OFFLINE: return remove(card, who, uploaded);
        }
    }

    void remove(std::shared_ptr<Card> card, int who, bool uploaded) {
        if (story::ending::deleteSave(db(), who)) return reload({{"mode", sandbox ? "sandbox" : "career"}});
        card->setLine(strings::DELETE_HINT);
        show(card, who, uploaded, Deletion::IDLE, strings::DELETE_FAILED);
    }

    // ---- into a career

    void play(int who) {
        constexpr const char* PROBLEM = "THE CAREER CAN'T BE OPENED";
        guarded(who, PROBLEM, [this, who] {
            if (store::unfinished(db(), who))
                return leaveTo(band::schema::isPlanned(db(), who) ? "bandsetup" : "chrap");
            phone_prefs::applyAudio();
            store::open(db(), who);
            engine::scenes::holdTaps(50);
            // With a picture in between: a long career takes both of them a while.
            engine::after(34, [this, who] {
                guarded(who, PROBLEM,
                        [=, this] { leaveTo(world::store::asksForHome(db(), who) ? "world_pick" : "home"); });
            });
        });
    }

    void begin(int who) {
        guarded(who, "THE SLOT CAN'T BE USED", [this, who] {
            store::clear(db(), who, sandbox);
            phone_prefs::newCareer(who);
            leaveTo("newgame");
        });
    }

    // What fails says so, and the slot stays as it was.
    void guarded(int who, const char* problem, const std::function<void()>& work) {
        int before = std::exchange(globals.Who, who);
        try {
            work();
        } catch (const std::exception& error) {
            globals.Who = before;
            db::transaction::report("slot " + std::to_string(who), error);
            std::string text = i18n::tr(problem);
            if (auto* refusal = dynamic_cast<const db::Error*>(&error)) text += ": " + i18n::tr(refusal->message());
            complain(text);
        }
    }
};

const scenes::Entry<Menu> menu("menu");

} // namespace
} // namespace game::slots
