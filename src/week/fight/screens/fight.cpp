// FREAK FIGHT: the bout at the end of the training. The fight clock runs, blows land, and the purse is paid either
// way.
#include "career/job.h"
#include "career/record.h"
#include "character/look/somebody.h"
#include "core/db/transaction.h"
#include "core/numbers.h"
#include "core/random.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "ui/avatar.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/scene.h"
#include "week/fight/model.h"
#include "week/fight/strings.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace game::fight {

namespace {

using namespace ui;
using model::Method;
namespace color = theme::color;
namespace font = theme::font;
namespace ease = engine::ease;

constexpr double TITLE = 84, BUTTON = 50, PILL = 50, INSET = 16, RADIUS = 24;
constexpr Color VIOLET{0.66, 0.36, 1}, INK{0.13, 0.05, 0.16};
const std::array<std::string, 6> OPPONENTS{"THE LIBRARIAN", "IRON GNOME",        "THE PLUMBER",
                                           "SOUP",          "THE TAX INSPECTOR", "NICE UNTIL NINE"};

class Fight : public Scene {
    model::Bout bout;
    model::Clock clock;
    int64_t purse = 0;
    int sex = 1;
    double left = 0, width = 0, top = 0, height = 0; // of the cage
    Ref<Group> cage, clockPill;
    struct Boxer {
        double x = 0;     // of the feet
        double ahead = 1; // 1 looks to the right
        Ref<Group> group; // moved by blows; what is in it never stands still
        Ref<Group> gloves[2];
        double reach = 0, guard = 0; // to the side and up, of a glove that waits
    };
    Boxer me, other;
    double scale = 1; // of both portraits
    Ref<engine::Label> time, round;
    Ref<Group> startButton;
    ChartRandom blows{1}; // where they land; the bout itself is drawn before

    void create(const Params&) override {
        career::Job job = career::job(db(), who());
        if (job.id != career::Job::TRAINING) return leaveTo("home");
        purse = job.cash;
        sex = career::record(db(), who()).sex;
        bout = model::draw();

        page::backdrop(view());
        theme::ScreenRect screen = theme::screen();
        left = screen.left + page::MARGIN;
        width = screen.width - 2 * page::MARGIN;
        title(screen.top + 12);
        top = screen.top + 12 + TITLE + 10;
        height = screen.bottom - page::MARGIN - BUTTON - 12 - top;
        drawCage();
        drawClock();
        startButton = button("START", [this] { start(); });
        functions::mask(view());
    }

    Ref<Group> button(const std::string& label, kit::Handler onTap) {
        return kit::button(view(), {.label = label,
                                    .left = left,
                                    .top = theme::screen().bottom - page::MARGIN - BUTTON,
                                    .width = width,
                                    .height = BUTTON,
                                    .radius = BUTTON / 2,
                                    .size = 18,
                                    .onTap = std::move(onTap)})
            .group;
    }

    void title(double y) {
        kit::Glass card =
            kit::glass(view(), left, y, width, TITLE, {.radius = RADIUS, .tint = VIOLET, .tintAlpha = 0.12});
        // The gloves fade away to all sides.
        constexpr double GLOVES = 160, LIGHT = 1.7 * GLOVES, LIGHT_PICTURE = 256;
        Ref<Group> inside = card.group->add<Group>();
        inside->x = width - GLOVES / 2;
        inside->y = TITLE / 2;
        inside->alpha = 0.55;
        inside->clip = engine::Box{-GLOVES / 2, 1 - TITLE / 2, GLOVES - 2, TITLE - 2};
        inside->mask =
            Group::Mask{"images/glow.png", -LIGHT / 2, -LIGHT / 2, LIGHT / LIGHT_PICTURE, LIGHT / LIGHT_PICTURE};
        engine::addImage(inside, "images/mma.png", GLOVES, GLOVES * 300 / 480);
        kit::label(card.group, "One night in the cage", 20, 23,
                   {.font = "fonts/semiitalic.ttf", .size = 14, .color = color::text, .anchorY = 0.5});
        kit::label(card.group, "MMA", 19, 54, {.font = font::black, .size = 42, .color = VIOLET, .anchorY = 0.5});
    }

    // ---- the cage

    void drawCage() {
        cage = view().add<Group>();
        cage->x = left;
        cage->y = top;
        Ref<Rect> ground = kit::rect(cage, 0, 0, width, height, engine::WHITE, RADIUS);
        ground->fill = engine::Gradient{{0.1, 0.05, 0.2}, {0.25, 0.09, 0.4}};
        net();
        for (double side : {-1.0, 1.0}) light(side);

        // As high as the cage has room above the heads, and both beside each other.
        constexpr double HEAD_TOP = 698, SHOULDERS = 560; // on the portrait's canvas, from its foot
        scale = std::min(0.8 * height / HEAD_TOP, 0.82 * width / SHOULDERS);
        Ref<Group> inside = cage->add<Group>();
        inside->clip = engine::Box{0, 0, width, foot()}; // who lies on the floor doesn't show in its corners
        const std::string& name = OPPONENTS[size_t(career::record(db(), who()).abs()) % OPPONENTS.size()];
        avatar::AvatarLook rival = game::look::somebody::portrait(name, sex, 30);
        rival.look.eyes = 4; // which look to the left
        other = enter(*inside, rival, 0.74 * width, -1, {0.2, 0.42, 0.95});
        if (std::optional<avatar::AvatarLook> own = avatar::load(db(), who()))
            me = enter(*inside, *own, 0.27 * width, 1, {0.88, 0.2, 0.24});
        corner(INSET, 0, career::record(db(), who()).name, "Your corner");
        corner(width - INSET, 1, name, "The other corner");
        // The figure ends in the dark, where the clock stands.
        double dark = std::min(170.0, 0.6 * height);
        kit::rect(cage, 0, foot() - dark, width, dark, engine::WHITE)->fill =
            engine::Gradient{engine::BLACK.withAlpha(0), engine::BLACK.withAlpha(0.97)};
        Ref<Rect> floor = kit::rect(cage, 0, foot(), width, height - foot(), engine::BLACK.withAlpha(0.97));
        floor->corners = {0, 0, RADIUS, RADIUS};
        Ref<Rect> rim = kit::rect(cage, 0.75, 0.75, width - 1.5, height - 1.5, engine::WHITE, RADIUS);
        rim->fill = Paint{};
        rim->stroke =
            engine::Stroke{.paint = engine::Gradient{VIOLET.withAlpha(0.8), VIOLET.withAlpha(0.2)}, .width = 1.5};
    }

    void corner(double x, double anchor, const std::string& name, const std::string& text) {
        double room = 0.46 * width - INSET;
        kit::label(cage, name, x, INSET + 10,
                   {.font = font::black, .size = 16, .anchorX = anchor, .anchorY = 0.5, .fit = room});
        kit::label(cage, text, x, INSET + 29,
                   {.font = font::semi,
                    .size = 11,
                    .color = color::text.withAlpha(0.7),
                    .anchorX = anchor,
                    .anchorY = 0.5,
                    .fit = room});
    }

    Boxer enter(Group& parent, avatar::AvatarLook look, double x, double ahead, Color gloves) {
        constexpr double GLOVE = 150, APART = 118, GUARD = 262; // on the canvas
        Boxer boxer{
            .x = x, .ahead = ahead, .group = parent.add<Group>(), .reach = APART * scale, .guard = GUARD * scale};
        boxer.group->x = x;
        boxer.group->y = foot();
        Ref<Group> body = boxer.group->add<Group>(), figure = body->add<Group>();
        figure->kept = true;
        look.clothesId = "mma" + std::to_string(sex);
        look.jewelry.clear();
        avatar::draw(*figure, look, {.scale = scale, .sex = sex, .shadow = false});
        for (int hand : {0, 1}) {
            boxer.gloves[hand] = glove(*body, GLOVE * scale, gloves);
            boxer.gloves[hand]->x = (hand ? 1 : -1) * boxer.reach;
            boxer.gloves[hand]->y = -boxer.guard;
        }
        if (motion::enabled()) { // on their toes
            body->y = 4;
            engine::move(body, {.x = 5 * ahead, .y = -3},
                         {.time = 380 + 45 * ahead, .easing = ease::inOutSine, .times = 0, .thereAndBack = true});
        }
        return boxer;
    }

    double foot() const { return 0.92 * height; } // the dark hides where the portraits end

    static Ref<Group> glove(Group& parent, double size, Color tint) {
        Ref<Group> glove = parent.add<Group>();
        auto oval = [&](double x, double y, double wide, double high, const Paint& paint) {
            Ref<Circle> oval = glove->add<Circle>(size / 2);
            oval->x = x * size;
            oval->y = y * size;
            oval->xScale = wide;
            oval->yScale = high;
            oval->fill = paint;
        };
        constexpr Color LIGHT{1, 0.92, 0.86, 0.55};
        Color dark{0.55 * tint.r, 0.42 * tint.g, 0.6 * tint.b};
        kit::rect(*glove, -0.34 * size, 0.2 * size, 0.7 * size, 0.42 * size, INK, 0.1 * size);
        kit::rect(*glove, -0.3 * size, 0.25 * size, 0.6 * size, 0.32 * size, {0.95, 0.9, 0.85}, 0.07 * size);
        oval(0.015, 0.02, 1.06, 0.98, INK);
        oval(0, 0, 0.98, 0.9, engine::Gradient{tint, dark});
        oval(-0.36, 0.12, 0.38, 0.5, INK);
        oval(-0.355, 0.11, 0.3, 0.42, engine::Gradient{tint, dark});
        oval(-0.14, -0.2, 0.36, 0.2, LIGHT);
        return glove;
    }

    // A layer of the cage, cut to its round corners once and kept as a picture: the cage never rests.
    Ref<Group> layer() {
        Ref<Group> picture = cage->add<Group>();
        picture->kept = true;
        Ref<Group> inside = picture->add<Group>();
        inside->clip = engine::Box{0, 0, width, height};
        inside->clipRadius = RADIUS;
        return inside;
    }

    void net() {
        constexpr double MESH = 24;
        Ref<Group> wires = layer();
        engine::Stroke wire{.paint = engine::WHITE.withAlpha(0.13), .width = 1.2};
        for (double x = -height; x < width + height; x += MESH) {
            wires->add<engine::Polyline>(std::vector<engine::Point>{{x, 0}, {x + height, height}}, wire);
            wires->add<engine::Polyline>(std::vector<engine::Point>{{x, 0}, {x - height, height}}, wire);
        }
    }

    void light(double side) {
        double x = width / 2 + side * 0.42 * width, foot = width / 2 - side * 0.1 * width;
        Ref<Group> inside = layer();
        inside
            ->add<engine::Polygon>(
                std::vector<engine::Point>{{x - 8, -20}, {x + 8, -20}, {foot + 90, height}, {foot - 90, height}})
            ->fill = engine::Gradient{engine::WHITE.withAlpha(0.32), VIOLET.withAlpha(0)};
        if (!motion::enabled()) return;
        Ref<Group> beam = *inside->parent();
        beam->alpha = 0.55;
        engine::move(beam, {.alpha = 1},
                     {.time = 1300 + 300 * side, .easing = ease::inOutSine, .times = 0, .thereAndBack = true});
    }

    void drawClock() {
        double w = std::min(width - 2 * INSET, 270.0);
        kit::Glass pill = kit::glass(view(), left + (width - w) / 2, top + height - INSET - PILL, w, PILL,
                                     {.radius = PILL / 2, .tint = engine::BLACK, .tintAlpha = 0.5});
        clockPill = pill.group;
        time = kit::label(clockPill, model::clockText(clock.left), 24, PILL / 2,
                          {.font = font::black, .size = 24, .anchorY = 0.5});
        round = kit::label(clockPill, roundText(), w - 24, PILL / 2,
                           {.font = font::bold, .size = 15, .color = VIOLET, .anchorX = 1, .anchorY = 0.5});
    }
    std::string roundText() const { return i18n::tr("ROUND " + std::to_string(clock.round)); }

    // ---- the bout

    void start() {
        constexpr double TICK = 100, RESULT = 3000;
        startButton->remove();
        engine::every(TICK, bout.seconds * 10, [this](int count) {
            clock.tick();
            time->text = model::clockText(clock.left);
            round->text = roundText();
            if (count % 7 == 4) blow();
        });
        engine::after(bout.seconds * 1000, [this] { stop(); });
        engine::after(bout.seconds * 1000 + RESULT, [this] { result(); });
    }

    // Somebody is hit: the cage trembles, and a burst shows where.
    void blow() {
        if (!motion::enabled()) return;
        constexpr Color YELLOW{1, 0.8, 0.2};
        constexpr double FACE = 500; // on the canvas, from the foot
        bool mine = blows.fraction() < 0.5;
        Boxer &from = mine ? me : other, &to = mine ? other : me;
        if (!from.group || !to.group) return;
        double ahead = from.ahead;
        for (Boxer* boxer : {&from, &to}) engine::finishMotions(boxer->group);
        from.group->toFront();
        engine::move(from.group, {.x = from.x + ahead * 0.13 * width, .rotation = 4 * ahead},
                     {.time = 260, .easing = ease::continuousLoop});
        engine::move(to.group, {.x = to.x + ahead * 16, .rotation = 7 * ahead},
                     {.time = 300, .delay = 70, .easing = ease::continuousLoop});
        Ref<Group> hand = from.gloves[blows.fraction() < 0.5];
        double rest = hand->x, guard = hand->y;
        engine::finishMotions(hand);
        hand->toFront();
        engine::move(hand, {.x = rest + ahead * 0.3 * width, .y = guard - 0.4 * (FACE * scale + guard)},
                     {.time = 260, .easing = ease::continuousLoop});
        engine::finishMotions(cage);
        engine::move(cage, {.x = left + ahead * 5, .y = top + 4}, {.time = 180, .easing = ease::continuousLoop});

        constexpr int SPIKES = 9;
        double radius = 0.09 * width * (0.8 + 0.6 * blows.fraction());
        std::vector<engine::Point> star;
        for (int i = 0; i < 2 * SPIKES; i++) {
            double angle = std::numbers::pi * i / SPIKES, r = i % 2 ? 0.52 * radius : radius;
            star.push_back({r * std::sin(angle), -r * std::cos(angle)});
        }
        Ref<engine::Polygon> burst = cage->add<engine::Polygon>(star);
        burst->x = to.x - ahead * width * (0.02 + 0.1 * blows.fraction());
        burst->y = foot() - FACE * scale + 0.2 * height * (blows.fraction() - 0.4);
        burst->fill = engine::Gradient{engine::WHITE, YELLOW};
        burst->stroke = engine::Stroke{.paint = INK, .width = 2.5};
        burst->rotation = 40 * blows.fraction();
        burst->xScale = burst->yScale = 0.3;
        engine::move(burst, {.xScale = 1, .yScale = 1}, {.time = 130, .easing = ease::outBack});
        engine::move(burst, {.alpha = 0}, {.time = 160, .delay = 260, .done = [=] { burst->remove(); }});
    }

    void stop() {
        const Boxer &winner = bout.won ? me : other, &loser = bout.won ? other : me;
        for (const Boxer* boxer : {&winner, &loser})
            if (boxer->group) engine::finishMotions(boxer->group);
        if (winner.group)
            for (const Ref<Group>& hand : winner.gloves) // arms up
                engine::move(hand, {.y = -2.6 * winner.guard},
                             {.time = 420, .delay = 300, .easing = ease::outBack});
        if (loser.group && bout.method != Method::DECISION) // the canvas is near
            engine::move(loser.group, {.y = height * 1.22, .rotation = -16 * loser.ahead},
                         {.time = 700, .easing = ease::inQuad});
        theme::ScreenRect screen = theme::screen();
        Ref<Rect> flash =
            kit::rect(view(), screen.left, screen.fullTop, screen.width, screen.fullHeight, engine::WHITE);
        flash->takesTouches = false;
        flash->alpha = 0.3;
        engine::move(flash, {.alpha = 0}, {.time = 1500, .easing = ease::linear, .done = [=] { flash->remove(); }});
    }

    void result() {
        constexpr Color WON{0.2, 0.8, 0.2}, LOST{0.7, 0.13, 0.13};
        constexpr double BELOW = 58; // the line and the purse under the pill
        bool paid = false;
        try {
            paid = model::pay(db(), who());
        } catch (const db::Error& error) { // the training stays, and the next week ends in another fight
            db::transaction::report("the purse", error);
            kit::toast(view(), error.message(), kit::Kind::BAD);
        }
        clockPill->remove();
        double w = width - 2 * INSET, y = top + height - INSET - BELOW - PILL;
        kit::rect(view(), left + INSET, y, w, PILL + BELOW, engine::BLACK.withAlpha(0.72), PILL / 2);
        Ref<Group> pill = view().add<Group>();
        pill->x = left + width / 2;
        pill->y = y + PILL / 2;
        kit::rect(pill, -w / 2, -PILL / 2, w, PILL, bout.won ? WON : LOST, PILL / 2);
        kit::shrink(kit::label(pill, bout.won ? strings::WON : strings::LOST, 0, 0,
                               {.font = font::black, .size = 19, .anchorX = 0.5, .anchorY = 0.5}),
                    w - 30, 10);
        motion::pop(pill, 1.12, 300);

        std::string method = bout.method == Method::DECISION     ? strings::DECISION
                             : bout.method == Method::SUBMISSION ? strings::SUBMISSION
                             : bout.method == Method::KO         ? "KO"
                                                                 : "TKO";
        double x = left + width / 2;
        kit::shrink(kit::label(view(), method + " · " + roundText() + ", " + model::endText(bout, clock), x,
                               y + PILL + 16, {.font = font::semi, .size = 14, .anchorX = 0.5, .anchorY = 0.5}),
                    w, 9);
        if (paid)
            kit::label(view(), functions::dollars(purse), x, y + PILL + 42,
                       {.font = font::black, .size = 24, .color = color::good, .anchorX = 0.5, .anchorY = 0.5});
        button(strings::PAYOUT, [this] { leaveTo("friend_action1"); });
    }
};

const scenes::Entry<Fight> fight("fight");

} // namespace
} // namespace game::fight
