// A member of the band: mood and pay, practice of every move, and coaches.
#include "career/record.h"
#include "career/week/state.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/fit.h"
#include "ui/icons.h"
#include "ui/listscene.h"
#include "world/band/look.h"
#include "world/band/store.h"
#include "world/band/strings.h"

#include <cmath>

namespace game::band {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

constexpr double INSET = 14;
// Read with the same index as skills::model::SKILLS in draw(), so a further skill needs a further
// tint here.
constexpr Color TINTS[] = {page::accent::pink, page::accent::teal, page::accent::blue, page::accent::gold};

// header() loads the member, the player's record and the sessions left, and everything below draws
// from these copies. The helpers use `member` without a test, because draw() returns before
// calling them when it is empty.
class Member : public ListScene {
    // Empty when the id in the parameters finds nobody.
    std::optional<model::BandMember> member;
    career::Record me;
    int left = 0; // sessions

    Header header() override {
        member = store::member(db(), who(), params()["id"].whole());
        me = career::record(db(), who());
        left = skills::store::sessionsLeft(db(), who(), me.abs());
        // Made before the test for a missing member, so that the \"?\" page has a way back too.
        auto back = [this] { leaveTo("band"); };
        if (!member) return {"?", {.onBack = back}};
        return {member->name,
                {.onBack = back,
                 .subtitle = look::part(member->role, member->trait),
                 .cash = me.cash,
                 .energy = me.energy}};
    }

    // Each part takes the y where it starts and returns the y for the next, so parts can be added
    // or left out without moving the others by hand.
    double draw(Group& content, double width) override {
        if (!member) return 0;
        double y = mood(content, width);
        // The player cannot be paid, talked to or released here, so the row of three buttons is
        // for the others; the practice and coach parts are for both.
        if (!member->isPlayer) y = leading(content, y, width);
        skills::store::MoveLevels moves = store::moves(db(), who(), *member);
        for (size_t i = 0; i < skills::model::SKILLS.size(); i++)
            y = skill(content, y, width, skills::model::SKILLS[i], moves[skills::model::SKILLS[i].key], TINTS[i]);
        return coaches(content, page::sectionHeader(content, y + 8, strings::COACH), width);
    }

    // The top card starts at y 0 and needs no y passed in. Morale is on a scale of 100: 72.6 reads
    // as 73% while the bar gets 0.726.
    double mood(Group& content, double width) {
        int sessions = skills::store::week(db(), who(), me.abs()).sessions;
        constexpr double HEIGHT = 112, FACE = 84, LEFT = INSET + FACE + 14;
        kit::surface(content, 0, 0, width, HEIGHT, {.paint = color::surfaceRaised});
        look::face(content, db(), who(), member->name, member->sex, member->isPlayer, INSET + FACE / 2, HEIGHT / 2,
                   FACE);
        // The 52 taken off the fit is kept free for the percentage, which grows leftwards from the
        // right edge on the same line.
        kit::label(content, strings::MORALE, LEFT, 26,
                   {.font = font::semi,
                    .size = 12,
                    .color = color::secondaryLabel,
                    .anchorY = 0.5,
                    .fit = width - LEFT - INSET - 52});
        kit::label(content, std::to_string(std::lround(member->morale)) + "%", width - INSET, 26,
                   {.font = font::black, .size = 20, .anchorX = 1, .anchorY = 0.5});
        kit::progressBar(content, LEFT, 44, width - LEFT - INSET, 8, member->morale / 100,
                         look::mood(member->morale));
        kit::label(
            content, strings::WAGE + ": " + look::pay(*member), LEFT, 70,
            {.font = font::semi, .size = 12, .color = color::gold, .anchorY = 0.5, .fit = width - LEFT - INSET});
        kit::shrink(kit::label(content, strings::SESSIONS + ": " + std::to_string(sessions), LEFT, 90,
                               {.font = font::semi,
                                .size = 11,
                                .color = sessions > 0 ? page::accent::teal : color::textDim,
                                .anchorY = 0.5}),
                    width - LEFT - INSET, 7);
        return HEIGHT + page::GAP;
    }

    double leading(Group& content, double y, double width) {
        constexpr double HEIGHT = 44;
        // Three buttons have two gaps between them. Were GAP 10, a width of 320 would give (320 -
        // 20) / 3 = 100 for each.
        double third = (width - 2 * page::GAP) / 3, x = 0;
        // Every call draws at `x` and then moves it on, so the order of the calls is the order
        // from left to right. With `twice` set, the handler goes through kit::twice together with
        // the caption.
        auto button = [&](const std::string& text, Color tint, kit::Handler onTap, bool twice = false) {
            Ref<Rect> ground =
                kit::surface(content, x, y, third, HEIGHT, {.radius = 22, .paint = tint.withAlpha(0.22)});
            Ref<Label> caption = kit::label(content, text, x + third / 2, y + HEIGHT / 2,
                                            {.font = font::bold, .size = 12, .color = tint, .centred = true});
            kit::shrink(caption, third - 14, 7, 0.5);
            kit::onTap(ground, twice ? kit::twice(caption, onTap) : onTap);
            x += third + page::GAP;
        };
        int share = member->share;
        std::string wage =
            "$" + functions::comma(model::wage(week::state::tierScore(db(), who()))) + strings::PER_WEEK;
        // A share of 0 stands for being on a wage, so the caption shows the percentage above 0 and
        // the weekly wage otherwise.
        button(share > 0 ? std::to_string(share) + "% " + strings::ON_SHARE : strings::ON_WAGE + " · " + wage,
               page::accent::purple, [this, share] {
                   constexpr int STEP = 5;
                   // One button walks through all the terms. If MAX_SHARE were 20, a tap at 15
                   // would ask for 20, and a tap at 20 would ask for the wage, since 25 is over
                   // the limit.
                   bool wage = share + STEP > model::MAX_SHARE;
                   answer(wage ? store::setWage(db(), who(), member->id)
                               : store::setShare(db(), who(), member->id, share + STEP));
               });
        button(strings::TALK, page::accent::teal,
               [this] { answer(store::talk(db(), who(), member->id, me.abs())); });
        button(
            strings::RELEASE, color::bad,
            [this] {
                Outcome gone = store::release(db(), who(), member->id);
                // A refused release stays on this page. After a real one the page has no member to
                // show, so it goes to the band and takes the message along.
                if (!gone) return answer(gone);
                leaveTo("band", {{"toast", gone.message}});
            },
            true);
        return y + HEIGHT + page::GAP;
    }

    // One card for a skill: its total at the top right, then a row for each move with level, bar
    // and practice button.
    double skill(Group& content, double y, double width, const skills::model::SkillDef& skill,
                 const skills::model::Levels& levels, Color tint) {
        constexpr double TOP = 40, ROW = 44;
        bool narrow = width < fit::NARROW; // the level alone then, not of how many
        const double BUTTON = narrow ? 104 : 126;
        // Room for three moves: 40 + 3 * 44 + 6 = 178. The rows below follow levels.size(), so a
        // different number of moves needs a change here too.
        double height = TOP + 3 * ROW + 6;
        kit::surface(content, 0, y, width, height, {.paint = color::surfaceRaised});
        kit::label(content, std::string(skill.name), INSET, y + 22,
                   {.font = font::black, .size = 14, .color = tint, .anchorY = 0.5});
        kit::label(content, std::to_string(skills::model::total(levels)), width - INSET, y + 22,
                   {.font = font::black, .size = 20, .anchorX = 1, .anchorY = 0.5});
        for (size_t i = 0; i < levels.size(); i++) {
            // The half puts `middle` in the centre of the row: 40 + 22 = 62 below the top of the
            // card for the first move, 106 for the second.
            double middle = y + TOP + ROW * (double(i) + 0.5);
            // What the button and three insets leave. With the button of 126 and a width of 400
            // that is 400 - 42 - 126 = 232, shared by the name, the level and the bar under them.
            double room = width - 3 * INSET - BUTTON;
            // The name gives up 44, or 18 when narrow, because the level is set against the right
            // end of the same line. The narrow form drops the maximum and so needs less.
            kit::shrink(
                kit::label(content, std::string(skill.moves[i]), INSET, middle - 7,
                           {.font = font::semi, .size = 11, .color = color::secondaryLabel, .anchorY = 0.5}),
                room - (narrow ? 18 : 44), 7, 0.5);
            kit::label(content,
                       std::to_string(levels[i]) + (narrow ? "" : " / " + std::to_string(skills::model::MAX_MOVE)),
                       INSET + room, middle - 7, {.font = font::bold, .size = 11, .anchorX = 1, .anchorY = 0.5});
            // The cast avoids a division of whole numbers, which would leave the bar empty below
            // the highest level.
            kit::progressBar(content, INSET, middle + 5, room, 4, double(levels[i]) / skills::model::MAX_MOVE,
                             tint);
            practice(content, width - INSET - BUTTON, middle, BUTTON, skill, i, levels[i]);
        }
        return y + height + page::GAP;
    }

    // The price in energy comes from the level the move has now, so it is worked out again with
    // every drawing. Whether the practice takes place is for store::practice to say, and answer()
    // passes that on.
    void practice(Group& content, double x, double middle, double width, const skills::model::SkillDef& skill,
                  size_t move, int level) {
        constexpr double HEIGHT = 34;
        int cost = skills::model::cost(level);
        kit::Button button =
            kit::button(content, {.label = strings::PRACTICE,
                                  .left = x,
                                  .top = middle - HEIGHT / 2,
                                  .width = width,
                                  .height = HEIGHT,
                                  .size = 12,
                                  .style = kit::ButtonStyle::FILLED,
                                  .onTap = [this, key = skill.key, name = skill.moves[move]] {
                                      answer(store::practice(db(), who(), member->id, key, name, me.abs()));
                                  }});
        // All these buttons have the same caption, so the move in the name is what tells them
        // apart.
        button.background->name = "practice " + std::string(skill.moves[move]);
        kit::shrink(button.caption, width - 58, 8);
        // Moves the centred caption left to free the right side for the cost and its icon.
        button.caption->x = button.caption->x - 16;
        Ref<Label> price = kit::label(button.group, std::to_string(cost), width - 12, HEIGHT / 2,
                                      {.font = font::black, .size = 13, .anchorX = 1, .anchorY = 0.5});
        // Placed by the measured width of the number, so the icon keeps its distance whether the
        // cost has one digit or two. It must not take touches, or a tap on it would miss the
        // button beneath.
        if (Ref<Image> icon = icons::draw(button.group, "energy", width - 12 - price->width() - 8, HEIGHT / 2, 12))
            icon->takesTouches = false;
        // Full strength needs a session left, energy for the cost and a level below the maximum.
        // Energy equal to the cost is enough.
        bool useful = left > 0 && me.energy >= cost && level < skills::model::MAX_MOVE;
        if (!useful) button.group->alpha = 0.4;
    }

    // One coach is offered for each skill, while a member has one hired at a time, so at most one
    // card shows the weeks left instead of a button.
    double coaches(Group& content, double y, double width) {
        constexpr double HEIGHT = 60;
        const double BUTTON = width < fit::NARROW ? 84 : 112;
        skills::store::SkillCoach hired = store::coach(db(), who(), *member);
        for (size_t i = 0; i < skills::model::SKILLS.size(); i++) {
            // The result is dereferenced at once, so every key in SKILLS needs a coach of its own.
            const skills::model::CoachDef& coach = *skills::model::coach(skills::model::SKILLS[i].key);
            // The id alone is not enough: with 0 weeks left the same coach is for hire again and
            // shows the salary.
            bool working = hired.id == coach.id && hired.weeks > 0;
            kit::surface(content, 0, y, width, HEIGHT, {.paint = color::surfaceRaised});
            kit::label(content, std::string(coach.name), INSET, y + 21,
                       {.font = font::black, .size = 14, .anchorY = 0.5, .fit = width - 3 * INSET - BUTTON});
            kit::label(content,
                       working ? strings::WEEKS_LEFT(hired.weeks)
                               : functions::dollars(coach.salary) + strings::PER_WEEK,
                       INSET, y + 41,
                       {.font = font::semi,
                        .size = 11,
                        .color = working ? page::accent::teal : color::secondaryLabel,
                        .anchorY = 0.5});
            if (!working) {
                kit::Button hire = kit::button(
                    content,
                    {.label = strings::HIRE + "  $" + functions::short_yt(double(coach.fee())),
                     .left = width - INSET - BUTTON,
                     .top = y + 12,
                     .width = BUTTON,
                     .height = 36,
                     .size = 13,
                     .style = kit::ButtonStyle::SECONDARY,
                     .onTap = [this, id = coach.id] { answer(store::hireCoach(db(), who(), member->id, id)); },
                     .twice = hired.weeks > 0}); // the one who works here leaves, and nobody pays the fee back
                kit::shrink(hire.caption, BUTTON - 16, 8);
                // Measured against the fee alone; the weekly salary on the card plays no part.
                // Like the other dimmed buttons it can still be tapped, and the store answers.
                if (me.cash < coach.fee()) hire.group->alpha = 0.5;
            }
            y += HEIGHT + page::GAP;
        }
        return y;
    }
};

const scenes::Entry<Member> entry("band_member", "SELECT id FROM band_member WHERE status = 'active'");

} // namespace
} // namespace game::band
