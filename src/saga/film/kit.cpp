/*
 * Draws the pieces of a film set and keeps them moving. Small helpers add boxes, discs and
 * additive lights to a group; larger ones build houses, rain, dust and sirens and register a
 * callback with set.onUpdate, which moves the shapes by the seconds it is given. Callbacks keep
 * their counters and random generators by value, while their Refs point at the shapes in the set.
 * What can be steered from outside returns a function that shares a shape or a shared_ptr with its
 * callback.
 */
#include "saga/film/kit.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace game::saga::film::kit {

using std::numbers::pi;

// Taking away the whole multiples of 2^31 leaves a state from 0 up to but not including 2^31, so
// the result lies in [0, 1). State 1 becomes 1103527590 and gives about 0.514. Each call moves the
// sequence on: adding, dropping or reordering calls changes what is drawn afterwards from the same
// generator.
double SetRandom::operator()() {
    constexpr double MODULUS = 2147483648;
    const double next = state_ * 1103515245 + 12345;
    state_ = next - MODULUS * std::floor(next / MODULUS);
    return state_ / MODULUS;
}
// Uses up one number: with three colours a draw of 0.7 gives 2.1, so index 2. The palette must
// hold at least one colour and outlive the returned reference.
const Color& SetRandom::pick(const std::vector<Color>& palette) {
    return palette[std::min(palette.size() - 1, size_t((*this)() * double(palette.size())))];
}

// A share of 0 gives a and 1 gives b, alpha included. The share isn't clamped.
Color mix(const Color& a, const Color& b, double share) {
    return {a.r + (b.r - a.r) * share, a.g + (b.g - a.g) * share, a.b + (b.b - a.b) * share,
            a.a + (b.a - a.a) * share};
}

Ref<Rect> rect(Group& parent, double x, double y, double w, double h, const Paint& paint, double radius,
               double turn) {
    Ref<Rect> rect = parent.add<Rect>(w, h, radius);
    // Shapes are placed by their middle, but callers name the top left: a box 40 wide at x 100 is
    // put at 120.
    rect->x = x + w / 2;
    rect->y = y + h / 2;
    rect->fill = paint;
    rect->rotation = turn;
    return rect;
}

Ref<Rect> gradient(Group& parent, double x, double y, double w, double h, const Color& top, const Color& bottom) {
    return rect(parent, x, y, w, h, Gradient{top, bottom});
}

Ref<Circle> disc(Group& parent, double x, double y, double radius, const Color& color) {
    Ref<Circle> circle = parent.add<Circle>(radius);
    circle->x = x;
    circle->y = y;
    circle->fill = color;
    return circle;
}

static Ref<Image> light(Group& parent, const char* file, double x, double y, double w, double h, const Color& color,
                        double alpha) {
    Ref<Image> image = parent.add<Image>(file, w, h);
    image->x = x;
    image->y = y;
    image->tint = color;
    image->alpha = alpha;
    image->blend = engine::Blend::ADD;
    return image;
}
Ref<Image> glow(Group& parent, double x, double y, double radius, const Color& color, double alpha) {
    return light(parent, "images/film/glow.png", x, y, 2 * radius, 2 * radius, color, alpha);
}
Ref<Image> shaft(Group& parent, double x, double y, double w, double h, const Color& color, double alpha,
                 double turn) {
    Ref<Image> beam = light(parent, "images/film/shaft.png", x, y, w, h, color, alpha);
    beam->rotation = turn;
    return beam;
}

// Lamps hang above: a pane is lighter at its top.
static Gradient lit(const Color& c) {
    return {mix(c, engine::WHITE, 0.45).withAlpha(0.8), {c.r, c.g * 0.82, c.b * 0.72, 0.8}};
}

// Each cell costs one number for the chance and, if lit, another for its colour, so a different
// chance or cell size shifts what is drawn later. A box 50 wide with cells 12 wide has 4 columns
// of panes 7 wide.
std::vector<Ref<Rect>> windows(Group& parent, double x, double y, double w, double h, SetRandom& random,
                               double chance, const std::vector<Color>& palette, Cell cell) {
    std::vector<Ref<Rect>> panes;
    // A box smaller than one cell still counts as one row and one column.
    const int columns = std::max(1, int(w / cell.width)), rows = std::max(1, int(h / cell.height));
    for (int row = 0; row < rows; row++)
        for (int column = 0; column < columns; column++)
            if (random() < chance)
                panes.push_back(rect(parent, x + 3 + column * cell.width, y + 4 + row * cell.height, cell.width - 5,
                                     cell.height - 7, lit(random.pick(palette))));
    return panes;
}

static void blinkers(FilmSet& set, std::vector<Ref<Rect>> panes, SetRandom& random) {
    std::vector<Window> all;
    for (Ref<Rect> pane : panes) all.push_back({pane, random() * 8});
    // The generator is copied here, so blinking doesn't use up the caller's numbers; only the
    // first waits above do.
    set.onUpdate([all, random](double seconds) mutable {
        for (Window& window : all)
            if ((window.wait -= seconds) <= 0) {
                window.pane->alpha = window.pane->alpha > 0.4 ? 0.05 : 1;
                window.wait = 3 + random() * 9;
            }
    });
}

void skyline(FilmSet& set, Group& parent, SetRandom& random, const Skyline& sky) {
    // What never changes is kept as one picture; windows that blink lie before it.
    Ref<Group> still = parent.add<Group>();
    still->kept = true;
    still->blur = sky.blur;
    std::vector<Ref<Rect>> blinking;
    // Houses are 26 to 70 wide with gaps of 1 to 4. The last one may reach beyond x1.
    for (double x = sky.x0; x < sky.x1;) {
        const double width = 26 + random() * 44, height = sky.lowest + random() * (sky.highest - sky.lowest);
        const Color wall = random.pick(sky.walls);
        // With a haze of 0.75 the foot is a quarter wall and three quarters air.
        gradient(still, x, sky.baseY - height, width, height, wall, mix(wall, sky.air, sky.haze));
        for (Ref<Rect> pane :
             windows(still, x, sky.baseY - height, width, height, random, sky.chance, sky.lights, sky.cell))
            if (random() < 0.12) blinking.push_back(pane);
        x += width + 1 + random() * 3;
    }
    // Left inside the kept group, these panes would change its picture with each blink.
    for (Ref<Rect> pane : blinking) pane->moveTo(parent);
    blinkers(set, blinking, random);
}

Switch rain(FilmSet& set, Group& parent, double x0, double x1, double y0, double y1, int count, double seed) {
    struct Streak {
        Ref<Rect> drop;
        double speed;
    };
    SetRandom random(seed);
    std::vector<Streak> streaks;
    Ref<Group> curtain = parent.add<Group>();
    for (int i = 0; i < count; i++) {
        const double x = x0 + random() * (x1 - x0), y = y0 + random() * (y1 - y0), length = 12 + random() * 10;
        Ref<Rect> drop = curtain->add<Rect>(1.2, length);
        drop->x = x;
        drop->y = y;
        drop->rotation = 8;
        drop->fill = Gradient{{0.78, 0.85, 1, 0.05}, {0.78, 0.85, 1, 0.5}};
        streaks.push_back({drop, 420 + random() * 260});
    }
    set.onUpdate([=](double seconds) mutable {
        for (Streak& streak : streaks) {
            Rect& drop = *streak.drop;
            double x = drop.x - 38 * seconds, y = drop.y + streak.speed * seconds;
            // Drops drift 38 to the left each second, so a new start is shifted 60 to the right to
            // make up for it: falling 400 at speed 420 takes 0.95 seconds and drifts 36.
            if (y > y1) y = y0, x = x0 + random() * (x1 - x0) + 60;
            drop.x = x < x0 ? x1 : x;
            drop.y = y;
        }
    });
    // Hiding the curtain doesn't stop the update, so the rain is in full flow when it is shown
    // again.
    return [=](bool on) { curtain->visible = on; };
}

void dust(FilmSet& set, Group& parent, double x, double y, double w, double h, int count, double seed) {
    struct Mote {
        Ref<Circle> dot;
        double vx, vy, phase;
    };
    SetRandom random(seed);
    std::vector<Mote> motes;
    for (int i = 0; i < count; i++) {
        const double px = x + random() * w, py = y + random() * h, radius = 0.9 + random() * 1.2;
        Ref<Circle> dot = disc(parent, px, py, radius * 0.8, Color{1, 0.95, 0.8, 0.35 + random() * 0.35});
        const double vx = (random() - 0.5) * 6, vy = 2 + random() * 5;
        motes.push_back({dot, vx, vy, random() * 6.28});
    }
    set.onUpdate([=, t = 0.0](double seconds) mutable {
        t += seconds;
        for (Mote& mote : motes) {
            // Up to 4 units a second of sway come on top of the mote's own drift; the phases keep
            // motes from swaying in step.
            double px = mote.dot->x + (mote.vx + 4 * std::sin(0.6 * t + mote.phase)) * seconds;
            double py = mote.dot->y + mote.vy * seconds;
            mote.dot->x = px < x ? x + w : px > x + w ? x : px;
            // vy is at least 2, so motes only sink and the top edge needs no check.
            mote.dot->y = py > y + h ? y : py;
        }
    });
}

void flicker(FilmSet& set, Ref<Object> lamp, double base, double seed) {
    SetRandom random(seed);
    double wait = random() * 3;
    // When the wait is over, a steady lamp has a one in four chance of a burst: 2 to 4 dimmed
    // levels, 0.04 to 0.12 seconds apart. After a burst the same draw is made again, and only its
    // other outcome brings base back.
    set.onUpdate([=, burst = 0](double seconds) mutable {
        if ((wait -= seconds) > 0) return;
        if (burst > 0) {
            burst--;
            lamp->alpha = base * (0.3 + random() * 0.5);
            wait = 0.04 + random() * 0.08;
        } else if (random() < 0.25) {
            burst = 2 + int(random() * 3);
            wait = 0.03;
        } else {
            lamp->alpha = base;
            wait = 1 + random() * 3;
        }
    });
}

Switch siren(FilmSet& set, Group& parent, double left, double right, double y, double radius) {
    constexpr Color RED{1, 0.1, 0.16}, BLUE{0.1, 0.3, 1};
    // Painted anew after it was gone, a light this large would cost a frame: it never goes out entirely.
    constexpr double OUT = 0.004;
    Ref<Image> red = glow(parent, left, y, radius, RED, OUT), blue = glow(parent, right, y, radius, BLUE, OUT);
    // Shared, because the update and the returned switch must see the same flag; a plain bool
    // would be copied into each.
    auto on = std::make_shared<bool>(false);
    set.onUpdate([=, &set, t = 0.0](double seconds) mutable {
        t += seconds;
        // p runs from 0 to 2 in about 0.91 seconds, red swelling in the first half and blue in the
        // second. At t = 0.25 p is 0.55, so red gets 0.75 * 0.988 = 0.74 and blue stays at OUT.
        const double p = std::fmod(2.2 * t, 2);
        const double one = *on && p < 1 ? std::sin(pi * p) : 0, other = *on && p >= 1 ? std::sin(pi * (p - 1)) : 0;
        red->alpha = std::max(OUT, 0.75 * one);
        blue->alpha = std::max(OUT, 0.75 * other);
        // Between 0 and 0.4 of the distance, so the lights near each other but don't cross.
        const double sway = 0.2 * (right - left) * (1 + std::sin(1.3 * t));
        red->x = left + sway;
        blue->x = right - sway;
        const double least = *on ? 0.011 : 0; // people's outlines, too, are only made once
        // Written at each update, even while the siren is off, so it replaces whatever edge was
        // set before.
        set.edge = one > 0 ? Edge{{1, 0.2, 0.28}, std::max(least, 0.9 * one), -1}
                           : Edge{{0.25, 0.45, 1}, std::max(least, 0.9 * other), 1};
    });
    return [=](bool active) { *on = active; };
}

// draw is kept and called a second time when the strip first moves. It has to draw the same both
// times, and what it refers to must live until then.
Speed tiles(FilmSet& set, Group& parent, double width, std::function<void(Group&)> draw) {
    Ref<Group> first = parent.add<Group>(), second = parent.add<Group>();
    second->x = width;
    draw(first);
    auto speed = std::make_shared<double>(0);
    set.onUpdate([=, drawn = false](double seconds) mutable {
        if (*speed == 0) return;
        if (!std::exchange(drawn, true)) draw(second);
        for (Ref<Group> tile : {first, second}) {
            double x = tile->x - *speed * seconds;
            // With a width of 100, a tile at -101 jumps to 99 while the other is at -1, so they
            // still join. A negative speed wraps at the right instead. One update makes one jump
            // at most.
            tile->x = x <= -width ? x + 2 * width : x > width ? x - 2 * width : x;
        }
    });
    return [=](double unitsPerSecond) { *speed = unitsPerSecond; };
}

} // namespace game::saga::film::kit
