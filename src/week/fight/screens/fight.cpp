// FREAK FIGHT: the bout at the end of the training. The fight clock runs, blows land, and the purse is paid either
// way.
#include "career/job.h"
#include "career/record.h"
#include "core/amounts.h"
#include "core/db/transaction.h"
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
constexpr Color VIOLET{0.66, 0.36, 1};

class Fight : public Scene {
    model::Bout bout;
    model::Clock clock;
    int64_t purse = 0;
    int sex = 1;
    double left = 0, width = 0, top = 0, height = 0; // of the cage
    double face = 0;                                 // its middle, from the cage's top
    Ref<Group> cage, fighter, clockPill;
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

        // As high as the cage has room above the head, and no wider than the cage at the shoulders.
        constexpr double HEAD_TOP = 698, SHOULDERS = 560, FACE = 515; // on the portrait's canvas, from its foot
        double scale = std::min(0.86 * height / HEAD_TOP, width / SHOULDERS);
        face = height - FACE * scale;
        Ref<Group> inside = cage->add<Group>();
        inside->clip = engine::Box{0, 0, width, height};
        fighter = inside->add<Group>();
        fighter->x = width / 2;
        fighter->y = height;
        if (std::optional<avatar::AvatarLook> look = avatar::load(db(), who())) {
            look->clothesId = "mma" + std::to_string(sex);
            look->jewelry.clear();
            Ref<Group> layers = fighter->add<Group>();
            layers->kept = true;
            avatar::draw(layers, *look, {.scale = scale, .sex = sex, .shadow = false});
        }
        // The figure ends in the dark, where the clock stands.
        double dark = std::min(170.0, 0.6 * height);
        Ref<Rect> shade = kit::rect(cage, 0, height - dark, width, dark, engine::WHITE);
        shade->corners = {0, 0, RADIUS, RADIUS};
        shade->fill = engine::Gradient{engine::BLACK.withAlpha(0), engine::BLACK.withAlpha(0.85)};
        Ref<Rect> rim = kit::rect(cage, 0.75, 0.75, width - 1.5, height - 1.5, engine::WHITE, RADIUS);
        rim->fill = Paint{};
        rim->stroke =
            engine::Stroke{.paint = engine::Gradient{VIOLET.withAlpha(0.8), VIOLET.withAlpha(0.2)}, .width = 1.5};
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
        constexpr Color YELLOW{1, 0.8, 0.2}, INK{0.13, 0.05, 0.16};
        double side = blows.fraction() < 0.5 ? -1 : 1;
        engine::finishMotions(fighter);
        engine::move(fighter, {.x = width / 2 - side * 14, .rotation = -side * 3.5},
                     {.time = 240, .easing = ease::continuousLoop});
        engine::finishMotions(cage);
        engine::move(cage, {.x = left - side * 5, .y = top + 4}, {.time = 180, .easing = ease::continuousLoop});

        constexpr int SPIKES = 9;
        double radius = 0.11 * width * (0.8 + 0.6 * blows.fraction());
        std::vector<engine::Point> star;
        for (int i = 0; i < 2 * SPIKES; i++) {
            double angle = std::numbers::pi * i / SPIKES, r = i % 2 ? 0.52 * radius : radius;
            star.push_back({r * std::sin(angle), -r * std::cos(angle)});
        }
        Ref<engine::Polygon> burst = cage->add<engine::Polygon>(star);
        burst->x = width / 2 + side * width * (0.12 + 0.16 * blows.fraction());
        burst->y = face + height * 0.3 * (blows.fraction() - 0.4);
        burst->fill = engine::Gradient{engine::WHITE, YELLOW};
        burst->stroke = engine::Stroke{.paint = INK, .width = 2.5};
        burst->rotation = 40 * blows.fraction();
        burst->xScale = burst->yScale = 0.3;
        engine::move(burst, {.xScale = 1, .yScale = 1}, {.time = 130, .easing = ease::outBack});
        engine::move(burst, {.alpha = 0}, {.time = 160, .delay = 260, .done = [=] { burst->remove(); }});
    }

    void stop() {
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
