// SKILLS: the five skills with their moves, the skill of the week, the coach, and work on songs in progress.
#include "career/record.h"
#include "character/skills/look.h"
#include "character/skills/store.h"
#include "character/skills/strings.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/page.h"

#include <cmath>

namespace game::skills {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

constexpr std::array<Color, 5> TINTS{page::accent::pink, page::accent::teal, page::accent::blue, page::accent::gold,
                                     page::accent::purple};
constexpr double INSET = 16;

class Skills : public Scene {
    int abs = 0;
    store::MoveLevels moves;
    store::SkillWeek week;

    void create(const Params&) override {
        career::Record me = career::record(db(), who());
        abs = me.abs();
        moves = store::moves(db(), who());
        week = store::week(db(), who(), abs);
        int sum = 0;
        for (const model::SkillDef& skill : model::SKILLS) sum += model::total(moves[skill.key]);

        page::backdrop(view());
        double top = page::header(view(), "SKILLS",
                                  {.onBack = [this] { goBack("third"); },
                                   .subtitle = strings::OVR + " " + std::to_string(sum / 4),
                                   .energy = me.energy});
        page::scroll(view(), top, [this](Group& content, double width) { return draw(content, width); });
        functions::mask(view());
    }

    double draw(Group& content, double width) {
        double y = weekCard(content, width);
        for (size_t i = 0; i < model::ALL.size(); i++) y = skillCard(content, y, width, model::ALL[i], TINTS[i]);
        y = coach(content, y, width);
        y = songs(content, page::sectionHeader(content, y, strings::STUDIO_BOARD), width);
        return look::hint(content, y, width);
    }

    // Chips that share a line as long as they fit.
    struct Choice {
        std::string text;
        Color tint;
        bool chosen;
        kit::Handler onTap;
    };
    static double chips(Group& content, double y, double width, const std::vector<Choice>& choices) {
        constexpr double HEIGHT = 32, GAP = 6;
        double x = INSET;
        for (const Choice& choice : choices) {
            Ref<engine::Label> text = kit::label(content, choice.text, 0, 0,
                                                 {.font = font::semi, .size = 12, .anchorX = 0.5, .anchorY = 0.5});
            double chip = text->width() + 24;
            if (x > INSET && x + chip > width - INSET) {
                x = INSET;
                y += HEIGHT + GAP;
            }
            Ref<Rect> ground =
                kit::rect(content, x, y, chip, HEIGHT, choice.chosen ? choice.tint : color::fill, HEIGHT / 2);
            text->x = x + chip / 2;
            text->y = y + HEIGHT / 2;
            text->toFront();
            kit::onTap(ground, choice.onTap);
            x += chip + GAP;
        }
        return y + HEIGHT;
    }

    double weekCard(Group& content, double width) {
        Ref<Group> card = content.add<Group>();
        kit::label(card, strings::WEEK_SESSIONS, INSET, 22,
                   {.font = font::semi, .size = 11, .color = color::secondaryLabel, .anchorY = 0.5});
        kit::label(card, std::to_string(week.sessions), width - INSET, 22,
                   {.font = font::black, .size = 15, .anchorX = 1, .anchorY = 0.5});
        kit::label(card, strings::FOCUS, INSET, 46,
                   {.font = font::semi, .size = 11, .color = color::secondaryLabel, .anchorY = 0.5});
        std::vector<Choice> choices;
        for (size_t i = 0; i < model::ALL.size(); i++) {
            std::string_view key = model::ALL[i].key;
            bool chosen = week.focus == key;
            choices.push_back({std::string(model::ALL[i].name), TINTS[i], chosen, [this, key, chosen] {
                                   store::setFocus(db(), who(), abs, chosen ? "" : key);
                                   reload();
                               }});
        }
        double height = chips(card, 60, width, choices) + 14;
        kit::surface(card, 0, 0, width, height, {.paint = color::surfaceRaised})->toBack();
        return height + page::GAP;
    }

    double skillCard(Group& content, double y, double width, const model::SkillDef& skill, Color tint) {
        constexpr double HEIGHT = 104, ROW = 26;
        const double LEFT = std::min(112.0, 0.42 * width);
        const model::Levels& levels = moves[skill.key];
        Ref<Rect> card = kit::surface(content, 0, y, width, HEIGHT, {.paint = color::surfaceRaised});
        constexpr double GLOW = 0.24; // of the skill's colour behind its figure
        Color ground = color::surfaceRaised;
        card->fill = engine::Gradient{{ground.r + (tint.r - ground.r) * GLOW, ground.g + (tint.g - ground.g) * GLOW,
                                       ground.b + (tint.b - ground.b) * GLOW},
                                      ground,
                                      engine::Toward::RIGHT};
        kit::shrink(kit::label(content, std::string(skill.name), INSET, y + 22,
                               {.font = font::black, .size = 13, .color = tint, .anchorY = 0.5}),
                    LEFT - INSET - 8, 9);
        Ref<engine::Label> total =
            kit::label(content, "", INSET, y + 64, {.font = font::black, .size = 42, .anchorY = 0.5});
        look::rolling(total, std::string(skill.key), model::total(levels));
        for (size_t i = 0; i < levels.size(); i++) {
            double middle = y + 26 + ROW * double(i);
            kit::shrink(
                kit::label(content, std::string(skill.moves[i]), LEFT, middle - 4,
                           {.font = font::semi, .size = 11, .color = color::secondaryLabel, .anchorY = 0.5}),
                width - LEFT - 66, 8, 0.5);
            kit::progressBar(content, LEFT, middle + 5, width - LEFT - 66, 4, double(levels[i]) / model::MAX_MOVE,
                             tint);
            Ref<engine::Label> level = kit::label(content, "", width - 38, middle,
                                                  {.font = font::black, .size = 13, .anchorX = 1, .anchorY = 0.5});
            look::rolling(level, std::string(skill.moves[i]), levels[i]);
        }
        kit::chevron(content, width - 16, y + HEIGHT / 2);
        kit::onTap(card, [this, key = std::string(skill.key)] { leaveTo("skills_practice", {{"skill", key}}); });
        return y + HEIGHT + page::GAP;
    }

    static std::string weekly(const model::CoachDef& coach) {
        return "$" + functions::comma(coach.salary) + " A WEEK";
    }

    double coach(Group& content, double y, double width) {
        Ref<Group> card = content.add<Group>();
        card->y = y;
        kit::label(card, strings::COACH, INSET, 22, {.font = font::black, .size = 13, .anchorY = 0.5});
        store::SkillCoach hired = store::coach(db(), who());
        double height = 0;
        if (hired.weeks > 0) {
            const model::CoachDef* known = model::coach(hired.id);
            kit::label(card, known ? std::string(known->name) : hired.id, INSET, 50,
                       {.font = font::black, .size = 17, .anchorY = 0.5});
            kit::label(
                card, strings::CONTRACT + " " + std::to_string(hired.weeks) + (known ? " · " + weekly(*known) : ""),
                INSET, 72,
                {.font = font::semi,
                 .size = 12,
                 .color = color::textDim,
                 .anchorY = 0.5,
                 .fit = width - 2 * INSET - 96 - 10});
            kit::button(card, {.label = strings::LET_GO,
                               .left = width - INSET - 96,
                               .top = 42,
                               .width = 96,
                               .height = 36,
                               .size = 13,
                               .style = kit::ButtonStyle::DESTRUCTIVE,
                               .onTap = [this] {
                                   store::letGoCoach(db(), who());
                                   reload();
                               }});
            height = 92;
        } else {
            Ref<engine::Label> text = kit::label(card, strings::NO_COACH, INSET, 38,
                                                 {.size = 13, .color = color::textDim, .width = width - 2 * INSET});
            height = 38 + text->height() + 14;
        }
        kit::surface(card, 0, 0, width, height, {.paint = color::surfaceRaised})->toBack();
        y += height + page::GAP;
        if (hired.weeks > 0) return y;
        std::vector<page::GroupRow> coaches;
        for (const model::CoachDef& each : model::COACHES)
            coaches.push_back({.title = std::string(each.name),
                               .subtitle = weekly(each),
                               .value = "$" + functions::comma(each.fee()),
                               .onTap = [this, &each] { answer(store::engage(db(), who(), each.id)); }});
        return page::group(content, y, width, coaches, page::GAP).bottom;
    }

    double songs(Group& content, double y, double width) {
        constexpr double HEIGHT = 92;
        auto spent = store::sessions(db(), who());
        auto songs = db().rows<int64_t, std::string, double>(
            "SELECT id, title, quality FROM songs WHERE who = ? AND released = 0 ORDER BY id DESC", who());
        if (songs.empty()) {
            kit::surface(content, 0, y, width, 52, {.paint = color::surface});
            kit::label(content, strings::NO_SONGS, INSET, y + 26,
                       {.size = 13, .color = color::textDim, .anchorY = 0.5});
            return y + 52 + page::GAP;
        }
        for (auto& [id, title, quality] : songs) {
            double won = 0;
            for (const model::SongSessionDef& session : model::SONG_SESSIONS)
                if (spent[id].contains(std::string(session.id))) won += session.quality;
            kit::surface(content, 0, y, width, HEIGHT, {.paint = color::surfaceRaised});
            Ref<engine::Label> figure = kit::label(
                content,
                strings::QUALITY + " " + functions::fixed(quality, 2) + "  (+" + functions::fixed(won, 2) + ")",
                width - INSET, y + 22,
                {.font = font::semi, .size = 12, .color = color::textDim, .anchorX = 1, .anchorY = 0.5});
            engine::fitText(kit::label(content, i18n::named(title), INSET, y + 22,
                                       {.font = font::black, .size = 15, .anchorY = 0.5}),
                            {.width = width - 2 * INSET - figure->width() - 10, .smallest = 10, .ending = "…"});
            double button = (width - 2 * INSET - 2 * 8) / 3, x = INSET;
            for (const model::SongSessionDef& session : model::SONG_SESSIONS) {
                bool done = spent[id].contains(std::string(session.id));
                Ref<Rect> ground = kit::rect(content, x, y + 42, button, 36,
                                             done ? color::accent.withAlpha(0.3) : color::fill, 18);
                kit::shrink(kit::label(content, done ? strings::DONE : std::string(session.id), x + button / 2,
                                       y + 60,
                                       {.font = font::semi,
                                        .size = 13,
                                        .color = done ? color::accent : color::text,
                                        .anchorX = 0.5,
                                        .anchorY = 0.5}),
                            button - 10, 9, 0.5);
                if (!done)
                    kit::onTap(ground, [this, id = id, style = session.id] {
                        answer(store::songSession(db(), who(), id, style, abs));
                    });
                x += button + 8;
            }
            y += HEIGHT + page::GAP;
        }
        return y;
    }
};

const scenes::Entry<Skills> entry("skills2");

} // namespace
} // namespace game::skills
