/*
 * Paints a flat place into one group and tells how its light falls on people. A name picks a
 * painter, which lays its shapes from back to front, so that later ones cover earlier ones, in
 * coordinates counted from the middle of the screen. Through one Stage the painter also fills in
 * the backdrop that is returned: the light on people, the edge light and the list of moving
 * objects. stop() finds what to rest by that list alone, so a motion that is not noted there would
 * go on. At the end a film set takes such a picture as a layer and copies its light.
 */
#include "saga/film/scenery.h"

#include "engine/time.h"
#include "saga/film/kit.h"

namespace game::saga::film {

namespace scenery {

using namespace kit;

namespace {

// The canvas and measures of one painter. right, bottom and centerX are worked out from left, top,
// W and H, so these must stay declared before them: left = -200 and W = 400 give right = 200 and
// centerX = 0. The backdrop and the group are held by reference and must outlive it.
struct Stage {
    Backdrop& drawn;
    Group& group;
    double left, top, W, H, right = left + W, bottom = top + H, centerX = left + W / 2;

    // Places a shape by its middle, where rect() takes the upper left corner: box(0, 0, 10, 4)
    // becomes a rect at (-5, -2). Rows of evenly spaced things thus need no half widths in their
    // sums.
    Ref<Rect> box(double x, double y, double w, double h, const Paint& paint, double radius = 0, double turn = 0) {
        return rect(group, x - w / 2, y - h / 2, w, h, paint, radius, turn);
    }
    void halo(double x, double y, double radius, const Color& color, double alpha) {
        glow(group, x, y, radius * 1.3, color, alpha);
    }
    // One way takes half the given time, so milliseconds is the length of a full swing there and
    // back: 900 means 450 out and 450 home. With times at 0 it repeats without end, which is why
    // the object is noted for stop().
    void swing(Ref<Object> object, const engine::Target& target, double milliseconds) {
        engine::move(
            object, target,
            {.time = milliseconds / 2, .easing = engine::ease::inOutSine, .times = 0, .thereAndBack = true});
        drawn.animated.push_back(object);
    }
    // The alpha that the object has at the call is one end of the swing and the given alpha is the
    // other.
    void pulse(Ref<Object> object, double alpha, double milliseconds) {
        swing(object, {.alpha = alpha}, milliseconds);
    }
    // Two rows of buildings with their feet at base, the far row first so that the near one covers
    // it. With random() between 0 and 1, far ones are 90 to 240 high and near ones 60 to 160. Far
    // walls take more of the air's colour, 0.6 against 0.3. The last building of a row begins
    // before x1 but may reach up to 66 past it, so a caller with a frame has to clip.
    void skyline(double x0, double x1, double base, const Color& back, const Color& front, const Color& air,
                 const std::vector<Color>& lights, double chance, SetRandom& random) {
        for (int row = 0; row < 2; row++)
            for (double x = x0; x < x1;) {
                // Two declarators in a row are worked out from left to right, so the width takes
                // its number before the height. The generator is shared by the whole row, so one
                // more or one less call here changes the buildings that follow.
                const double w = 26 + random() * 40, h = (row ? 60 : 90) + random() * (row ? 100 : 150);
                const Color wall = row ? front : back;
                gradient(group, x, base - h, w, h, wall, mix(wall, air, row ? 0.3 : 0.6));
                windows(group, x, base - h, w, h, random, chance, lights);
                x += w + 2;
            }
    }
};

void studio(Stage& s) {
    const double W = s.W, H = s.H;
    s.drawn.people = {0.92, 0.82, 0.84};
    s.drawn.edge = {{1, 0.7, 0.42}, 0.5, -1};
    gradient(s.group, s.left, s.top, W, H, {0.13, 0.1, 0.15}, {0.05, 0.04, 0.07});
    for (int row = 0; row < 8; row++)
        for (int column = 0; column < 7; column++) {
            // The parity of row plus column makes a chessboard: tile (0, 0) gets 0.1 and tile (0,
            // 1) gets 0.15. Tiles of 46 by 36 stand on a grid of 52 by 40, so the dark ground
            // shows through as seams 6 and 4 wide.
            const double grey = (row + column) % 2 ? 0.15 : 0.1, x = s.left + 24 + 52 * column,
                         y = s.top + 40 + 40 * row;
            s.box(x, y, 46, 36, Gradient{{grey + 0.05, grey + 0.02, grey + 0.06}, {grey, grey - 0.02, grey + 0.03}},
                  3);
            for (int k = -1; k <= 1; k++) s.box(x, y + 10 * k, 46, 1.4, Color{0, 0, 0, 0.25});
        }
    const double bx = s.left + 0.52 * W, by = s.top + 0.18 * H, bw = 0.42 * W, bh = 0.4 * H;
    rect(s.group, bx - 6, by - 6, bw + 12, bh + 12, Color{0.07, 0.05, 0.08}, 5);
    gradient(s.group, bx, by, bw, bh, {0.3, 0.36, 0.5}, {0.13, 0.13, 0.22});
    rect(s.group, bx, by + bh / 2, bw, 1.5, Color{0.8, 0.9, 1, 0.3});
    rect(s.group, bx + bw / 2 - 1, by + 0.4 * bh, 2, 0.6 * bh, Color{0.05, 0.05, 0.08});
    disc(s.group, bx + bw / 2, by + 0.4 * bh, 10, {0.1, 0.1, 0.13});
    disc(s.group, bx + bw / 2 - 3, by + 0.4 * bh - 3, 3, {0.5, 0.52, 0.6});
    shaft(s.group, bx + 0.3 * bw, by + bh / 2, 0.4 * bw, bh, {0.8, 0.9, 1}, 0.12, 16);
    s.box(s.left + 0.35 * W, s.top + 0.74 * H, 0.72 * W, 0.12 * H, Gradient{{0.26, 0.2, 0.25}, {0.1, 0.07, 0.11}},
          6);
    // The generator starts from a constant, so the lamps come out alike at each drawing. A lamp
    // takes one number for its colour and one for whether it blinks, and a third for its pace if
    // it does, so a change to one lamp shifts those after it.
    SetRandom random(31);
    for (int i = 1; i <= 16; i++) {
        const bool green = random() < 0.5;
        const Color lamp = green ? Color{0.2, 1, 0.5} : Color{1, 0.4, 0.4};
        Ref<Circle> light = disc(s.group, s.left + 0.05 * W + 14 * i, s.top + 0.72 * H, 2.5, lamp);
        if (random() < 0.4) s.pulse(light, 0.2, 500 + random() * 900);
    }
    // 5 and 12 share no divisor, so (i * 5) % 12 runs through 0, 5, 10, 3, 8 and on to 7: twelve
    // different heights without a random number.
    for (int i = 0; i < 12; i++)
        rect(s.group, s.left + 0.05 * W + 18 * i, s.top + 0.745 * H + (i * 5) % 12, 5, 9,
             Color{0.8, 0.76, 0.8, 0.6}, 2);
    s.halo(s.left + 0.25 * W, s.top + 0.15 * H, 90, {1, 0.7, 0.4}, 0.45);
}

void yard(Stage& s) {
    const double W = s.W, H = s.H;
    s.drawn.people = {0.98, 0.8, 0.74};
    s.drawn.edge = {{1, 0.7, 0.4}, 0.7, -1};
    // One unit taller than its share, so that rounding opens no gap above the ground, which starts
    // at 0.7 H.
    gradient(s.group, s.left, s.top, W, 0.7 * H + 1, {0.28, 0.2, 0.35}, {0.95, 0.62, 0.38});
    s.halo(s.left + 0.3 * W, s.top + 0.5 * H, 110, {1, 0.75, 0.45}, 0.6);
    disc(s.group, s.left + 0.3 * W, s.top + 0.5 * H, 22, {1, 0.9, 0.68});
    // Comes after the disc in order to hide its lower rim: with H at 800 this band starts 16 below
    // the disc's middle, and the radius is 22.
    gradient(s.group, s.left, s.top + 0.52 * H, W, 0.19 * H, {0.36, 0.2, 0.28}, {0.5, 0.28, 0.3});
    for (int i = 0; i < 4; i++)
        s.box(s.left + (0.1 + 0.27 * i) * W, s.top + 0.46 * H, 10, 90, Color{0.2, 0.12, 0.19});
    gradient(s.group, s.left, s.top + 0.7 * H, W, 0.3 * H, {0.46, 0.31, 0.32}, {0.16, 0.11, 0.15});
    const Color wire{0.13, 0.09, 0.14, 0.9};
    // Nineteen posts make eighteen gaps, so the first stands on the left edge and the last on the
    // right one.
    for (int i = 0; i < 19; i++) s.box(s.left + i * W / 18, s.top + 0.6 * H, 1.5, 0.22 * H, wire);
    for (int i = 0; i < 5; i++) s.box(s.centerX, s.top + (0.5 + 0.055 * i) * H, W, 1.5, wire);
    s.box(s.centerX, s.top + 0.5 * H, W, 6, wire);
    s.box(s.left + 0.82 * W, s.top + 0.62 * H, 4, 0.26 * H, wire);
    s.halo(s.left + 0.82 * W, s.top + 0.49 * H, 40, {1, 0.85, 0.55}, 0.5);
}

void office(Stage& s) {
    const double W = s.W, H = s.H;
    s.drawn.people = {0.98, 0.95, 0.94};
    s.drawn.edge = {{0.9, 0.95, 1}, 0.5, 1};
    gradient(s.group, s.left, s.top, W, H, {0.24, 0.2, 0.23}, {0.12, 0.09, 0.11});
    const double x = s.left + 12, y = s.top + 30, w = W - 24, h = 0.5 * H;
    gradient(s.group, x, y, w, h, {0.5, 0.7, 0.9}, {0.92, 0.94, 0.94});
    SetRandom random(51);
    // The city gets a group of its own with a clip, because skyline() may build past the right end
    // of the pane. The group is not moved within its parent, so the pane's coordinates serve for
    // the clip as they are.
    Ref<Group> view = s.group.add<Group>();
    view->clip = engine::Box{x, y, w, h};
    // The same measures with another group: what this stage draws lands in the clipped view. It
    // shares the backdrop, so a motion started through it would still be noted in the one list.
    Stage inside{s.drawn, view, s.left, s.top, W, H};
    inside.skyline(x, x + w, y + h, {0.45, 0.52, 0.65}, {0.38, 0.45, 0.58}, {0.85, 0.9, 0.94}, {{1, 1, 0.8}}, 0.15,
                   random);
    for (int i = 0; i < 6; i++) s.box(x + i * w / 5, y + h / 2, 3, h, Color{0.14, 0.12, 0.14});
    rect(s.group, x - 2, y + h - 2, w + 4, 7, Color{0.18, 0.14, 0.15});
    for (int i = 1; i <= 6; i++) s.box(s.centerX, s.top + 40 + 34 * i, w, 2, Color{1, 1, 1, 0.08});
    // The strips fan out about their common middle: i from 0 to 5 gives offsets from -10 to 10 and
    // turns from -25 to 25. The box after them is drawn later and so stands in front.
    for (int i = 0; i < 6; i++)
        s.box(s.left + 0.1 * W + 4 * (i - 2.5), s.top + 0.59 * H + 3 * (i % 2), 7, 44, Color{0.16, 0.4, 0.26}, 4,
              -25 + 10 * i);
    s.box(s.left + 0.1 * W, s.top + 0.63 * H, 24, 24, Color{0.72, 0.4, 0.28}, 3);
    s.box(s.centerX, s.top + 0.72 * H, 0.8 * W, 0.1 * H, Gradient{{0.5, 0.32, 0.21}, {0.27, 0.16, 0.11}}, 6);
    s.box(s.centerX, s.top + 0.675 * H, 0.8 * W, 4, Color{0.72, 0.5, 0.34}, 2);
}

void concert(Stage& s) {
    const double W = s.W, H = s.H;
    s.drawn.people = {0.84, 0.76, 0.98};
    s.drawn.edge = {{0.85, 0.5, 1}, 0.8, 1};
    rect(s.group, s.left, s.top, W, H, Gradient{{0.04, 0.025, 0.08}, {0.015, 0.01, 0.03}});
    gradient(s.group, s.left + 20, s.top + 30, W - 40, 0.28 * H, {0.6, 0.25, 0.85}, {0.18, 0.25, 0.85});
    for (int i = 0; i < 14; i++) {
        // What (i * 37) % 50 takes from the top it adds to the height, so the lower ends stay
        // level with the lower edge of the panel behind. Bar 1 is 37 taller than bar 0, bar 2 is
        // 24 taller.
        Ref<Rect> bar = rect(s.group, s.left + 30 + i * (W - 60) / 14, s.top + 30 + 0.2 * H - (i * 37) % 50,
                             (W - 60) / 14 - 4, 0.08 * H + (i * 37) % 50, Color{1, 0.7, 0.95, 0.5}, 2);
        s.pulse(bar, 0.25, 500 + (i * 171) % 400);
    }
    for (int i = 0; i < 4; i++) {
        // Beams lean to either side in turn, and each swings over to the opposite lean. Their
        // periods of 2600, 2900, 3200 and 3500 differ, so they drift out of step.
        const double turn = i % 2 ? -14 : 14;
        Ref<Image> beam = shaft(s.group, s.left + (0.15 + 0.23 * i) * W, s.top + 0.35 * H, 70, 0.8 * H,
                                i % 2 ? Color{1, 0.8, 0.95} : Color{0.8, 0.85, 1}, 0.4, turn);
        s.swing(beam, {.rotation = -turn}, 2600.0 + 300 * i);
    }
    s.box(s.centerX, s.top + 0.68 * H, W, 0.12 * H, Gradient{{0.16, 0.1, 0.24}, {0.03, 0.02, 0.05}});
    rect(s.group, s.left, s.top + 0.62 * H, W, 2, Color{0.8, 0.6, 1, 0.6});
    SetRandom random(61);
    // The crowd comes last and in black, so it stands before the lights. Heads lie between 0.85 H
    // and 0.9 H, while the bodies reach from 0.91 H to 1.07 H, beyond the lower edge.
    for (int i = 0; i < 25; i++) {
        const double x = s.left + (i + 0.5) * W / 24, y = s.top + (0.9 - random() * 0.05) * H;
        disc(s.group, x, y, 9 + random() * 4, engine::BLACK);
        s.box(x, s.top + 0.99 * H, 22, 0.16 * H, engine::BLACK, 8);
    }
}

// Drops that begin anew at their places again and again.
void rain(Stage& s) {
    SetRandom random(99);
    for (int i = 0; i < 36; i++) {
        const double x = s.left + random() * s.W, y = s.top + random() * s.H;
        Ref<Rect> drop = s.box(x, y, 1.2, 14, Color{0.75, 0.82, 1, 0.35}, 0, 8);
        const double time = 600 + random() * 500, delay = random() * 600;
        // The target is the drop's own place plus a way, so it does not matter which point of the
        // drop its x and y stand for. With bottom at 400 and y at 100 it falls 320, until its
        // middle is 20 below the edge.
        engine::move(drop, {.x = drop->x - 18, .y = drop->y + s.bottom + 20 - y},
                     {.time = time, .delay = delay, .easing = engine::ease::linear, .times = 0});
        s.drawn.animated.push_back(drop);
    }
}

// A time other than "day" and "dusk" is drawn as night. The stars and the moon belong to night
// alone, the lit lamps and the sign to dusk and night. Rain is drawn last in order to fall in
// front of the rest.
void street(Stage& s, const Options& options) {
    const double W = s.W, H = s.H;
    const bool day = options.time == "day", dusk = options.time == "dusk";
    s.drawn.people = day ? engine::WHITE : dusk ? Color{0.96, 0.78, 0.74} : Color{0.74, 0.66, 0.88};
    s.drawn.edge = {day ? Color{1, 1, 0.95} : Color{1, 0.72, 0.5}, day ? 0.2 : 0.6, 1};
    const Color high = day    ? Color{0.45, 0.65, 0.9}
                       : dusk ? Color{0.3, 0.16, 0.3}
                              : Color{0.05, 0.06, 0.16},
                low = day    ? Color{0.85, 0.9, 0.95}
                      : dusk ? Color{0.95, 0.55, 0.35}
                             : Color{0.2, 0.12, 0.32};
    gradient(s.group, s.left, s.top, W, 0.75 * H, high, low);
    // Stars and buildings share this generator. By night the forty stars take three numbers each
    // before the skyline starts, so its buildings differ from those of day and dusk.
    SetRandom random(11);
    if (!day && !dusk) {
        for (int i = 0; i < 40; i++) {
            // Alpha and x get their numbers ahead of the call, which leaves a single random()
            // among its arguments. C++ does not fix the order in which arguments are worked out,
            // so with two of them there the stars could differ between compilers.
            const double alpha = 0.3 + random() * 0.5, x = s.left + random() * W;
            disc(s.group, x, s.top + random() * 0.4 * H, 0.8, engine::WHITE.withAlpha(alpha));
        }
        s.halo(s.right - 70, s.top + 90, 60, {0.9, 0.92, 1}, 0.35);
        disc(s.group, s.right - 70, s.top + 90, 22, {0.9, 0.92, 1});
    }
    // The low colour of the sky serves as air, so the far buildings melt into the horizon. The
    // ground drawn next starts at the same 0.72 H as their feet.
    s.skyline(s.left - 10, s.right + 10, s.top + 0.72 * H, day ? Color{0.55, 0.62, 0.72} : Color{0.08, 0.08, 0.17},
              day ? Color{0.45, 0.52, 0.64} : Color{0.11, 0.1, 0.22}, low,
              {{1, 0.85, 0.5}, {0.6, 0.8, 1}, {1, 0.6, 0.7}}, 0.35, random);
    gradient(s.group, s.left, s.top + 0.72 * H, W, 0.28 * H + 1,
             day ? Color{0.5, 0.5, 0.53} : Color{0.29, 0.14, 0.31},
             day ? Color{0.3, 0.3, 0.33} : Color{0.045, 0.03, 0.085});
    for (int i = 0; i < 3; i++) {
        const double x = s.left + (0.15 + 0.35 * i) * W;
        s.box(x, s.top + 0.62 * H, 3, 0.22 * H, Color{0.07, 0.06, 0.1});
        if (!day) s.halo(x, s.top + 0.51 * H, 38, {1, 0.85, 0.5}, 0.45);
    }
    if (!day) {
        const double x = s.left + 0.75 * W, y = s.top + 0.55 * H;
        s.halo(x, y, 40, {0.95, 0.3, 0.55}, 0.35);
        s.pulse(s.box(x, y, 56, 18, Color{0.95, 0.3, 0.55, 0.9}, 4), 0.55, 900);
    }
    if (options.weather == "rain") rain(s);
}

// Only "day" is told apart here, so dusk looks like night. The time changes the light on people
// and the view through the window, while the room keeps its colours.
void apartment(Stage& s, const Options& options) {
    const double W = s.W, H = s.H;
    const bool day = options.time == "day";
    s.drawn.people = day ? Color{1, 0.96, 0.92} : Color{0.9, 0.78, 0.78};
    s.drawn.edge = {{1, 0.78, 0.45}, 0.6, -1};
    gradient(s.group, s.left, s.top, W, 0.78 * H + 1, {0.18, 0.13, 0.15}, {0.26, 0.19, 0.18});
    gradient(s.group, s.left, s.top + 0.78 * H, W, 0.22 * H + 1, {0.2, 0.13, 0.12}, {0.09, 0.06, 0.07});
    const double x = s.left + 0.62 * W, y = s.top + 0.18 * H, w = 0.3 * W, h = 0.3 * H;
    rect(s.group, x - 4, y - 4, w + 8, h + 8, Color{0.07, 0.05, 0.07}, 3);
    Ref<Group> view = s.group.add<Group>();
    view->clip = engine::Box{x, y, w, h};
    gradient(view, x, y, w, h, day ? Color{0.55, 0.72, 0.9} : Color{0.08, 0.09, 0.22},
             day ? Color{0.9, 0.93, 0.95} : Color{0.3, 0.18, 0.35});
    SetRandom random(21);
    for (int i = 0; i < 7; i++) {
        // A middle may lie anywhere along the pane, so a shape can stick out by up to 8 sideways
        // and 14 below; the clip of the view cuts that off.
        const double middle = x + random() * w, height = y + h - 6 - random() * 24;
        const double wide = 6 + random() * 10, high = 10 + random() * 30;
        rect(view, middle - wide / 2, height - high / 2, wide, high,
             day ? Color{0.45, 0.52, 0.64} : Color{0.06, 0.06, 0.14});
    }
    s.box(x + w / 2, y + h / 2, 3, h, Color{0.07, 0.05, 0.07});
    s.box(x + w / 2, y + h / 2, w, 3, Color{0.07, 0.05, 0.07});
    const double lamp = s.left + 0.14 * W;
    s.halo(lamp, s.top + 0.4 * H, 70, {1, 0.78, 0.45}, 0.4);
    s.box(lamp, s.top + 0.5 * H, 4, 0.28 * H, Color{0.12, 0.08, 0.09});
    s.box(lamp, s.top + 0.38 * H, 34, 22, Gradient{{1, 0.9, 0.66}, {0.95, 0.72, 0.4}}, 4);
    s.box(s.left + 0.34 * W, s.top + 0.3 * H, 26, 34, Color{0.95, 0.5, 0.65}, 0, -4);
    s.box(s.left + 0.7 * W, s.top + 0.74 * H, 0.5 * W, 0.1 * H, Gradient{{0.42, 0.2, 0.36}, {0.24, 0.1, 0.22}}, 10);
    s.box(s.left + 0.16 * W, s.top + 0.78 * H, 0.26 * W, 0.035 * H, Gradient{{0.4, 0.26, 0.2}, {0.2, 0.12, 0.1}},
          4);
}

void cell(Stage& s) {
    const double W = s.W, H = s.H;
    s.drawn.people = {0.84, 0.86, 0.94};
    s.drawn.edge = {{0.8, 0.9, 1}, 0.4, 1};
    gradient(s.group, s.left, s.top, W, H, {0.3, 0.31, 0.36}, {0.15, 0.15, 0.19});
    const double x = s.left + 0.55 * W, y = s.top + 0.12 * H, w = 0.34 * W, h = 0.26 * H;
    rect(s.group, x - 5, y - 5, w + 10, h + 10, Color{0.11, 0.11, 0.14}, 2);
    gradient(s.group, x, y, w, h, {0.62, 0.76, 0.92}, {0.9, 0.94, 0.97});
    for (int i = 0; i < 5; i++) s.box(x + i * w / 4, y + h / 2, 4, h + 8, Color{0.1, 0.1, 0.13});
    s.box(x + w / 2, s.top + 0.6 * H, 0.9 * w, 0.6 * H, Color{0.9, 0.95, 1, 0.06}, 0, -12);
    const Color plank{0.26, 0.2, 0.18}, post{0.13, 0.12, 0.15};
    // Posts first, then the planks over them: these span 0.04 W to 0.46 W and so cover both posts,
    // at 0.05 W and 0.45 W.
    for (double part : {0.05, 0.45}) s.box(s.left + part * W, s.top + 0.6 * H, 6, 0.32 * H, post);
    for (double part : {0.5, 0.66}) s.box(s.left + 0.25 * W, s.top + part * H, 0.42 * W, 12, plank, 2);
    rect(s.group, s.left, s.bottom - 0.14 * H, W, 0.14 * H + 1, Gradient{{0.1, 0.1, 0.13}, {0.05, 0.05, 0.07}});
}

} // namespace

// The group sits on the middle of the screen and the painters count from there, so a later scale
// grows the picture evenly to all sides. A name without a painter, "black" among them, gets a
// black plane twice as wide and high as the screen and keeps the defaults: white light on people
// and an edge light of alpha 0.
Backdrop draw(std::string_view name, Group& parent, const Options& options) {
    const ScreenRect screen = ui::theme::screen(true);
    Backdrop drawn{.group = parent.add<Group>()};
    drawn.group->x = screen.centerX;
    drawn.group->y = screen.centerY;
    const double W = screen.width, H = screen.height;
    Stage stage{drawn, drawn.group, -W / 2, -H / 2, W, H};
    if (name == "street")
        street(stage, options);
    else if (name == "apartment")
        apartment(stage, options);
    else if (name == "cell")
        cell(stage);
    else if (name == "studio")
        studio(stage);
    else if (name == "yard")
        yard(stage);
    else if (name == "office")
        office(stage);
    else if (name == "stage")
        concert(stage);
    else
        rect(drawn.group, -W, -H, 2 * W, 2 * H, engine::BLACK);
    return drawn;
}

// Reaches just the objects that swing() and rain() have noted; the picture itself stays where it
// is.
void stop(const Backdrop& backdrop) {
    for (const Ref<Object>& object : backdrop.animated) engine::cancelMotions(object);
}

} // namespace scenery

// Draws with the default options, thus by night and without rain. It registers no update, so the
// moving parts run on the engine's motions and not on the film's seconds.
void sets::flat(FilmSet& set, const std::string& name) {
    // The camera sways and turns, so the picture is a little larger than the screen.
    constexpr double LARGER = 1.14;
    const scenery::Backdrop drawn = scenery::draw(name, set.layer(0.9));
    // The group's origin is the middle of the screen, so the surplus is shared by both sides: a
    // screen 400 wide gets a picture of 456, with 28 to spare at either edge.
    drawn.group->xScale = drawn.group->yScale = LARGER;
    set.people = drawn.people;
    set.edge = drawn.edge;
}

} // namespace game::saga::film
