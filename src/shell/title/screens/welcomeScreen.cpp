// WELCOME: the living title, and the work that each return to it does anew: save, signature, soundtrack, language.
#include "core/db/connection.h"
#include "core/random.h"
#include "engine/app.h"
#include "engine/shapes.h"
#include "engine/sound.h"
#include "engine/text.h"
#include "engine/time.h"
#include "shell/rescue.h"
#include "shell/slots/look.h"
#include "shell/start.h"
#include "shell/title/catalog.h"
#include "shell/title/look.h"
#include "ui/kit.h"
#include "ui/motion.h"
#include "ui/music.h"
#include "ui/scene.h"

#include <array>
#include <cmath>
#include <utility>

namespace game::title {

namespace ease = engine::ease;
namespace kit = ui::kit;
namespace motion = ui::motion;
namespace theme = ui::theme;
using ui::glowmontlogo::GOLD;

namespace {

// At one pace from the first second on; only the turns at both ends are soft.
double evenly(double t) {
    constexpr double SOFT = 0.02;
    // The second half mirrors the first, so this calls itself once at most. Both halves meet at
    // 0.5, where the line below gives 0.49 / 0.98 = 0.5.
    if (t > 0.5) return 1 - evenly(1 - t);
    // A parabola up to SOFT, then a straight line. At t = 0.02 both give 0.01 before the division
    // and have the same slope, so there is no jerk where they join. Dividing by 1 - SOFT makes the
    // whole run end at 1.
    return (t < SOFT ? t * t / (2 * SOFT) : t - SOFT / 2) / (1 - SOFT);
}

// Moves for ever, there and back, unless the player has switched motion off.
void sway(Ref<Object> object, const engine::Target& target, double there, engine::Easing easing = ease::inOutSine) {
    // Without motion the object simply stays where the caller put it, so callers must give it a
    // presentable resting state first.
    if (motion::enabled())
        engine::move(object, target, {.time = there, .easing = easing, .times = 0, .thereAndBack = true});
}

// A speck of gold dust: it appears, rises, fades, and begins again somewhere else.
struct Speck {
    // x and y are where the speck starts; drift and rise are the whole way it covers in one life.
    // begun and life are in the milliseconds of the engine's clock.
    Ref<Circle> dot;
    double begun = 0, life = 1, x = 0, y = 0, drift = 0, rise = 0, brightness = 0;
};

// Things are added from back to front: studio, beams and dust first, then what is read and tapped.
// The helpers place themselves by the member screen, so it is set before they are called.
class WelcomeScreen : public Scene {
    void create(const Params&) override {
        // First of all, so that the stored language is set before the labels are made.
        wake();
        screen = theme::screen();
        studio();
        beams();
        dust();
        title = look::name(view());
        title.write();
        // The card comes before the play button, which needs its top edge: with the title ending
        // at 300 and the card starting at 500, the button's middle is at 416.
        double card = news();
        play((title.bottom + card) / 2 + 16);
        settings();
        // The same words twice: a black copy, 1 to the right and 1 down, is the shadow of the pale
        // one drawn over it.
        kit::label(view(), "@kelmogames", screen.right - 16 + 1, screen.bottom - 25 + 1,
                   {.font = theme::font::brand, .size = 12, .color = engine::BLACK, .anchorX = 1, .anchorY = 0.5});
        kit::label(view(), "@kelmogames", screen.right - 16, screen.bottom - 25,
                   {.font = theme::font::brand,
                    .size = 12,
                    .color = engine::WHITE.withAlpha(0.4),
                    .anchorX = 1,
                    .anchorY = 0.5});
        functions::mask(view());
    }

    void destroy() override { title.destroy(); }

    // Opens the save again and applies its language and music setting. If the save can't be
    // opened, the rest is skipped, so neither the rescue watch nor the music is started here.
    void wake() {
        try {
            shell::reopenSave();
        } catch (const db::Error& error) {
            // Put off for a moment, so that create() can finish building the scene first. Only the
            // kind of the error is copied, as the error itself ends with the catch block.
            engine::after(1, [why = error.kind] { shell::lose(why); });
            return;
        }
        engine::after(500, shell::rescue::watch); // the first pictures have it eased in by then
        ui::music::start();
        struct Settings {
            int language, soundtrack;
        };
        // The columns fill the struct by position, so the column tutorial lands in soundtrack.
        auto stored = db().row<Settings>("SELECT language, tutorial FROM game");
        if (!stored) return;
        globals.L = stored->language;
        // Comes after music::start(), so that there is something to pause. Without a stored row
        // the music plays on and the language stays as it was.
        if (stored->soundtrack == 0) engine::sound::pause(ui::music::CHANNEL);
    }

    // ---- what lies behind

    void studio() {
        const Color ground = theme::color::surface;
        kit::rect(view(), screen.left, screen.fullTop, screen.width, screen.fullHeight, ground);
        // With a full height of 800, height is 656 and top is 144. The fade then starts at 143 and
        // runs 262 down, from solid ground to clear, so the picture has no hard upper edge.
        double height = screen.fullHeight * 0.82, top = screen.fullBottom - height;
        Ref<Group> picture = look::studio(view());
        picture->alpha = 0.45;
        // One screen's width to the left in 125 seconds, then back. evenly() keeps this slow drift
        // at a steady pace.
        sway(picture, {.x = screen.left - screen.width}, 125000, evenly);
        Ref<Rect> fade = kit::rect(view(), screen.left, top - 1, screen.width, height * 0.4, ground);
        fade->fill = Gradient{ground, ground.withAlpha(0)};
        Ref<Rect> dark = kit::rect(view(), screen.left, screen.fullBottom - 240, screen.width, 240, {});
        dark->fill = Gradient{engine::BLACK.withAlpha(0), engine::BLACK.withAlpha(0.55)};
    }

    void beams() {
        struct Beam {
            double at, tilt, time;
        };
        for (Beam beam : {Beam{0.3, 14, 5200}, Beam{0.7, -14, 6400}}) {
            Ref<Image> light = look::beam(view());
            if (!light) return;
            light->x = screen.left + screen.width * beam.at;
            light->y = screen.fullTop - 12;
            light->alpha = 0.16;
            light->rotation = beam.tilt;
            // sway() takes the time for one way, hence the half: 5200 means 2600 there and 2600
            // back. A beam tilted by 14 swings to -5.6.
            sway(light, {.rotation = -0.4 * beam.tilt}, beam.time / 2);
        }
    }

    // Gives a speck new random values. The first ones start anywhere in the upper 60 % of the
    // screen; later ones start at 45 to 65 % and, with their rise taken off, end at 10 to 50 %
    // from the top.
    void begin(Speck& speck, double now, bool first) {
        auto between = [this](double a, double b) { return a + (b - a) * random.fraction(); };
        speck.begun = now;
        speck.life = between(7000, 12000);
        speck.x = screen.left + between(0, screen.width);
        speck.y = screen.fullTop + screen.fullHeight * (first ? between(0, 0.6) : between(0.45, 0.65));
        speck.drift = between(-20, 20);
        speck.rise = screen.fullHeight * between(0.15, 0.35);
        speck.brightness = between(0.25, 0.6);
    }

    void dust() {
        // Without motion no dots are made and no frame callback is set, so the specks keep their
        // empty references and nothing touches them.
        if (!motion::enabled()) return;
        double now = engine::clock::running();
        for (size_t i = 0; i < specks.size(); i++) {
            // Indexes 0, 3, 6 and 9 get the larger dot.
            specks[i].dot = view().add<Circle>(i % 3 ? 1.1 : 1.7);
            specks[i].dot->fill = GOLD;
            specks[i].dot->alpha = 0;
            begin(specks[i], now, true);
        }
        engine::eachFrame([this](double now) {
            for (Speck& speck : specks) {
                double part = (now - speck.begun) / speck.life;
                // part goes back to 0 along with the new values; with the old one, the speck would
                // be drawn for a frame at the far end of its new path with an alpha below 0.
                if (part >= 1) begin(speck, now, false), part = 0;
                speck.dot->x = speck.x + speck.drift * part;
                speck.dot->y = speck.y - speck.rise * part;
                // Fades in over the first 30 % of its life and out over the last 40 %: at 0.15 and
                // at 0.8 it has half its brightness, between 0.3 and 0.6 the full one.
                speck.dot->alpha = speck.brightness * std::min({part / 0.3, (1 - part) / 0.4, 1.0});
            }
            return true;
        });
    }

    // ---- what can be tapped

    void play(double y) {
        auto [width, height] = look::playSize();
        // Added before the pill, so that it shines from behind it.
        if (Ref<Image> glow = look::glow(view())) {
            glow->x = screen.centerX;
            glow->y = y;
            glow->alpha = 0.6;
            sway(glow, {.xScale = 1.06, .yScale = 1.06, .alpha = 0.25}, 800);
        }
        Ref<Group> pill = view().add<Group>();
        pill->x = screen.centerX;
        pill->y = y;
        Ref<Rect> ground = pill->add<Rect>(width, height, height / 2);
        ground->stroke = engine::Stroke{.paint = GOLD, .width = 1.5};
        if (Ref<Image> icon = engine::addImage(pill, "images/play.png", 30, 30)) icon->tint = engine::BLACK;
        kit::onTap(ground, [this, pill, y] {
            // As long as the wait before leaveTo(), so that a second tap can't start a second
            // departure.
            scenes::holdTaps(1000);
            // Holds pill and y by value, since it runs long after play() has returned.
            auto back = [pill, y] { engine::move(pill, {.y = y}, {.time = 140, .easing = ease::outQuad}); };
            engine::move(pill, {.y = y + 2}, {.time = 70, .easing = ease::outQuad, .done = back});
            engine::after(1000, [this] { leaveTo("modes"); });
            Ref<Group> hidden = view().add<Group>(); // its picture is made meanwhile
            slots::look::studio(hidden, 1);
            hidden->toBack();
        });
    }

    double news() {
        kit::Glass glass = look::card(view());
        const double width = glass.ground->w, height = glass.ground->h;
        Group& card = glass.group;
        // Two equal circles in one place: the ring grows and fades again and again, while the dot
        // stays. Without motion they look like one dot.
        Ref<Circle> ring = card.add<Circle>(3.5);
        Ref<Circle> dot = card.add<Circle>(3.5);
        for (Ref<Circle> circle : {ring, dot}) {
            circle->x = 20;
            circle->y = 22;
            circle->fill = GOLD;
        }
        ring->alpha = 0.7;
        if (motion::enabled())
            engine::move(ring, {.xScale = 3, .yScale = 3, .alpha = 0},
                         {.time = 2200, .easing = ease::outCubic, .times = 0});
        kit::label(card, std::string("WHAT'S NEW  ·  ") + catalog::VERSION, 32, 22,
                   {.font = theme::font::bold, .size = 11, .color = GOLD, .anchorY = 0.5});
        Ref<Label> headline =
            kit::label(card, catalog::NEWS, 16, 38, {.font = theme::font::semi, .size = 14, .width = width - 32});
        engine::fitText(headline, {.height = 36, .smallest = 9});
        struct Page {
            const char *name, *setting;
        };
        // Two pills with a gap of 8 between margins of 16: a card 300 wide gives pills of 130, at
        // 16 and 154.
        double half = (width - 32 - 8) / 2, left = 16;
        for (Page page : {Page{"Instagram", look::INSTAGRAM}, Page{"X", look::X}}) {
            Ref<Rect> pill = kit::rect(card, left, height - 40, half, 28, engine::WHITE.withAlpha(0.14), 14);
            kit::label(card, page.name, left + half / 2, height - 26,
                       {.font = theme::font::semi, .size = 12, .anchorX = 0.5, .anchorY = 0.5});
            kit::onTap(pill, [this, page] { look::visit(view(), page.setting); });
            left += half + 8;
        }
        // The card's top edge, from which create() works out the place of the play button.
        return card.y;
    }

    void settings() {
        constexpr double SIZE = 38;
        double x = screen.left + 16, y = screen.bottom - 6 - SIZE;
        kit::Glass button = kit::glass(view(), x, y, SIZE, SIZE, {.radius = SIZE / 2, .soft = true});
        Ref<Circle> ring = button.group->add<Circle>(SIZE / 2);
        ring->x = ring->y = SIZE / 2;
        ring->fill = Paint{};
        ring->stroke = engine::Stroke{.paint = GOLD.withAlpha(0.45), .width = 1};
        // The ring lies over the glass, so it must let touches through to button.ground.
        ring->takesTouches = false;
        if (Ref<Image> icon = engine::addImage(button.group, "images/options.png", 20, 20)) {
            icon->x = icon->y = SIZE / 2;
            if (motion::enabled())
                engine::move(icon, {.rotation = 360}, {.time = 24000, .easing = ease::linear, .times = 0});
        }
        kit::onTap(
            button.ground, [this] { leaveTo("options2"); }, button.group);
    }

    theme::ScreenRect screen;
    look::Name title;
    std::array<Speck, 12> specks;
    ChartRandom random{1970}; // its own, so that a career's luck doesn't hang on the dust
};

scenes::Entry<WelcomeScreen> welcomeScreen("welcomeScreen");

} // namespace

} // namespace game::title
