// The rooms of the films.
#include "engine/text.h"
#include "saga/film/kit.h"

#include <cmath>

namespace game::saga::film::sets {

using namespace kit;

namespace {

// The colours of lit windows, handed to the skyline behind the apartment and to the houses across
// from the laundromat.
const std::vector<Color> LIGHTS{{1, 0.85, 0.5}, {0.6, 0.8, 1}, {1, 0.6, 0.7}};

// True for the JSON value false alone. Null, 0, an empty string and a missing object do not count,
// so a lamp or a sign that gets null stays on.
bool isOff(const nlohmann::json& value) { return value == false; }
// Falls back on null, strings and booleans alike; "2" in quotes is not a number here. The value is
// not limited to a range.
double number(const nlohmann::json& value, double otherwise) {
    return value.is_number() ? value.get<double>() : otherwise;
}

// The screen's measures, with x0 and x1 pushed outwards on both sides by a share of the screen's
// width: 0.4 makes width 1.8 W, 0.5 makes it 2 W. Walls and floors use x0 and width, so that they
// go on past the screen's edges; furniture is placed by left, top, W and H. The width is computed
// from x0 and x1, so it must stay declared after them.
struct Frame {
    double x0, x1, width, W, H, left, top, right, bottom, centerX;
    Frame(const ScreenRect& s, double beyond)
        : x0(s.left - beyond * s.width), x1(s.right + beyond * s.width), width(x1 - x0), W(s.width), H(s.height),
          left(s.left), top(s.top), right(s.right), bottom(s.bottom), centerX(s.centerX) {}
};

// Darkens the foot of the picture in front of the people, from nothing at y to black at 1.6 times
// alpha: 0.45 ends at 0.72. Above 0.625 the product would pass full opacity.
void band(FilmSet& set, const Frame& f, double y, double height, double alpha) {
    gradient(set.foreLayer(1.25), f.x0, y, f.width, height, {0, 0, 0, 0}, {0, 0, 0, alpha * 1.6});
}

// The light of one lamp on whoever stands before it.
Edge lamp(const Color& color, double alpha, double side) { return {color, alpha, side}; }

} // namespace

// Builds the room from back to front: the view outside, the wall with its hole for the window, the
// furniture, and the shade in front of the people. Day or night is settled here once and picks the
// colours; what changes later are the states "notice" and "lamp". Their handlers run after this
// function has returned, so what they touch is kept in Refs and shared pointers.
void apartment(FilmSet& set, bool day) {
    const Frame f(set.screen, 0.5);
    const double W = f.W, H = f.H, top = f.top;
    const double wx = f.centerX + 0.12 * W, wy = top + 0.12 * H, ww = 0.52 * W, wh = 0.34 * H;
    // The painted height goes 60 past the screen above and below; the wall's shading and the floor
    // are measured from these two, not from the screen.
    const double y0 = top - 60, y1 = f.bottom + 60;
    set.people = day ? Color{1, 0.96, 0.92} : Color{0.9, 0.78, 0.78};
    // One sequence serves the stars, the skyline and the cars in this order. A draw added or taken
    // away changes everything after it, and since only the night draws stars, its skyline differs
    // from the day's.
    SetRandom random(21);

    // The view.
    Group& view = set.layer(0.55);
    constexpr double MARGIN = 40; // it glides behind the window
    const Color air = day ? Color{0.8, 0.86, 0.92} : Color{0.36, 0.2, 0.4};
    gradient(view, wx - MARGIN, wy - MARGIN, ww + 2 * MARGIN, wh + 2 * MARGIN,
             day ? Color{0.55, 0.74, 0.92} : Color{0.05, 0.06, 0.18},
             day ? Color{0.92, 0.94, 0.96} : Color{0.34, 0.2, 0.38});
    if (!day) {
        for (int i = 0; i < 26; i++) {
            // Stars keep to the upper 55 percent of the window, above most of the roofs.
            const double x = wx + random() * ww, y = wy + random() * 0.55 * wh;
            disc(view, x, y, 0.7, {1, 1, 1, 0.3 + random() * 0.5});
        }
        const double mx = wx + 0.8 * ww, my = wy + 0.22 * wh;
        glow(view, mx, my, 36, {0.9, 0.92, 1}, 0.4);
        disc(view, mx, my, 9, {0.96, 0.97, 1});
    }
    skyline(set, view, random,
            {.x0 = wx - MARGIN,
             .x1 = wx + ww + MARGIN,
             .baseY = wy + wh + 4,
             .walls = day ? std::vector<Color>{{0.55, 0.62, 0.72}, {0.48, 0.55, 0.66}}
                          : std::vector<Color>{{0.1, 0.09, 0.22}, {0.14, 0.11, 0.28}},
             .lowest = 30,
             .highest = 110,
             .chance = 0.4,
             .lights = LIGHTS,
             .air = air,
             .haze = 0.6});
    // A pair of lights in the street. The front one holds the position, the rear one is set from
    // it.
    struct Car {
        Ref<Image> front, rear;
        double speed;
    };
    std::vector<Car> cars;
    for (int i = 1; i <= 3; i++) {
        const double x = wx + random() * ww, y = wy + wh - 8;
        Ref<Image> front = glow(view, x, y, 9, {1, 0.95, 0.8}, day ? 0 : 0.8);
        // The first and third drive to the left, the second to the right, at 14 to 28 units a
        // second. By day the lights have no alpha but move all the same.
        cars.push_back({front, glow(view, x + 9, y, 9, {1, 0.3, 0.3}, day ? 0 : 0.6),
                        (i % 2 ? -1 : 1) * (14 + random() * 14)});
    }
    // The closure takes its own copy of the list, as the local one is gone when the updates run;
    // the Refs in it still name the same images.
    set.onUpdate([=](double seconds) {
        for (const Car& car : cars) {
            double x = car.front->x + car.speed * seconds;
            // Whoever leaves the window on one side comes back in on the other. The rear light may
            // stand 9 past the right edge, which the margin of 40 around the view allows for.
            car.front->x = x > wx + ww ? wx : x < wx ? wx + ww : x;
            car.rear->x = car.front->x + 9;
        }
    });

    // The wall leaves the window open; its pieces overlap, or hairlines show when the camera turns.
    Group& room = set.layer(0.8);
    const double wallHeight = 0.78 * (y1 - y0), floorY = y0 + wallHeight;
    const Color high = day ? Color{0.62, 0.52, 0.45} : Color{0.235, 0.15, 0.17};
    const Color low = day ? Color{0.46, 0.38, 0.33} : Color{0.13, 0.085, 0.115};
    // The colour the whole wall would have at height y, as if painted in one piece: high at y0, an
    // even mix halfway down, low at floorY. Each of the four pieces takes its two colours from
    // here, so their shading meets without a step.
    auto wallAt = [&](double y) { return mix(high, low, (y - y0) / wallHeight); };
    auto wall = [&](double x, double y, double w, double h) {
        gradient(room, x, y, w, h, wallAt(y), wallAt(y + h));
    };
    // Above, left, right and below the window, in this order. The pieces reach 2 into its opening,
    // and the lowest goes 2 past floorY, where the floor is painted over it.
    wall(f.x0, y0, f.width, wy - y0 + 2);
    wall(f.x0, wy, wx - f.x0 + 2, wh);
    wall(wx + ww - 2, wy, f.x1 - wx - ww + 2, wh);
    wall(f.x0, wy + wh - 2, f.width, floorY - wy - wh + 4);
    gradient(room, f.x0, floorY, f.width, y1 - floorY, day ? Color{0.34, 0.24, 0.2} : Color{0.1, 0.07, 0.07},
             day ? Color{0.22, 0.15, 0.13} : Color{0.05, 0.04, 0.04});
    rect(room, f.x0, floorY - 7, f.width, 7, day ? Color{0.36, 0.28, 0.24} : Color{0.09, 0.06, 0.075});

    const Color frame{0.06, 0.05, 0.06};
    // The frame is 7 wide or more and starts outside the opening, so it covers the 2 by which the
    // wall's pieces reach in: on the left it runs from wx - 5 to wx + 2. Drawn before the wall, it
    // would lose those strips.
    rect(room, wx - 5, wy - 5, ww + 10, 7, frame);
    rect(room, wx - 5, wy + wh - 2, ww + 10, 9, frame);
    for (double x : {wx - 5, wx + ww - 2}) rect(room, x, wy - 5, 7, wh + 12, frame);
    rect(room, wx + ww / 2 - 2, wy, 4, wh, frame);
    rect(room, wx, wy + wh / 2 - 2, ww, 4, frame);
    shaft(room, wx + 0.4 * ww, wy + wh + 70, 0.9 * ww, 220, day ? Color{1, 0.95, 0.8} : Color{0.45, 0.45, 0.85},
          day ? 0.22 : 0.16, -14);

    const double dx = f.left - 6;
    const Color door = day ? Color{0.4, 0.28, 0.22} : Color{0.22, 0.135, 0.115};
    rect(room, dx - 5, top + 0.1 * H - 5, 88, 0.66 * H + 5, mix(door, engine::BLACK, 0.4));
    gradient(room, dx, top + 0.1 * H, 78, 0.66 * H, mix(door, engine::WHITE, 0.05), mix(door, engine::BLACK, 0.3));
    for (double y : {0.14, 0.44}) rect(room, dx + 8, top + y * H, 62, 0.26 * H, Color{0, 0, 0, 0.18}, 2);
    disc(room, dx + 66, top + 0.46 * H, 3.5, {0.85, 0.66, 0.3});
    // The sheet and its lines are drawn around the group's origin, so placing, tilting and hiding
    // the group moves them as one.
    Ref<Group> note = room.add<Group>();
    note->x = dx + 38;
    note->y = top + 0.26 * H + 18;
    note->rotation = -4;
    rect(note, -14, -18, 28, 36, day ? Color{0.96, 0.62, 0.72} : Color{0.9, 0.56, 0.64});
    for (int i = 0; i < 4; i++) rect(note, -10, -11 + 7 * i, 20, 1.4, Color{0.35, 0.1, 0.18, 0.8});

    const Color metal = day ? Color{0.8, 0.78, 0.74} : Color{0.27, 0.23, 0.27};
    for (int i = 0; i < 9; i++)
        gradient(room, wx + 14 + 12 * i, wy + wh + 22, 7, 38, metal, mix(metal, engine::BLACK, 0.45));
    rect(room, wx + 8, wy + wh + 22, 112, 5, metal, 2);
    Ref<Image> draught = glow(room, wx + 70, wy + wh + 14, 22, {0.9, 0.9, 1}, 0);
    set.onUpdate([=, t = 0.0](double seconds) mutable {
        t += seconds;
        // The cube keeps the sine's sign and flattens its small values, and max cuts off the
        // negative half. So the haze swells briefly to 0.18 and is gone for at least half of each
        // round of about 9 seconds.
        draught->alpha = std::max(0.0, 0.18 * std::pow(std::sin(0.7 * t), 3));
    });

    Group& furniture = set.layer(0.95);
    const Color sofa = day ? Color{0.58, 0.36, 0.34} : Color{0.27, 0.14, 0.22};
    rect(furniture, f.centerX + 0.08 * W, top + 0.66 * H, 0.58 * W, 0.1 * H,
         Gradient{mix(sofa, engine::WHITE, 0.07), sofa}, 14);
    rect(furniture, f.centerX + 0.08 * W, top + 0.74 * H, 0.58 * W, 0.12 * H,
         Gradient{sofa, mix(sofa, engine::BLACK, 0.4)}, 12);
    const double tx = f.left + 40, ty = top + 0.78 * H;
    const Color wood = day ? Color{0.45, 0.3, 0.2} : Color{0.24, 0.14, 0.11};
    // Both legs stand 8 in from the ends of the top: the right one starts 13 before the end and is
    // 5 wide.
    for (double x : {tx + 8, tx + 0.34 * W - 13}) rect(furniture, x, ty + 5, 5, 0.08 * H, wood);
    rect(furniture, tx, ty, 0.34 * W, 7, wood, 2);
    for (int i = 0; i < 4; i++)
        rect(furniture, tx + 8 + 22 * i, ty - 3 - i % 2, 26, 3, Color{0.86, 0.8, 0.74, 0.9}, 0, -3 + 3 * i);

    // Somebody speaks to it: it looks over people's heads, and stands between two of them.
    const double lx = f.left + 0.44 * W, ly = top + 0.31 * H;
    rect(furniture, lx - 1.5, ly, 3, 0.55 * H, Color{0.12, 0.09, 0.1});
    Ref<Image> light = glow(furniture, lx, ly - 8, 120, {1, 0.78, 0.45}, 0);
    Ref<Rect> shade =
        rect(furniture, lx - 20, ly - 28, 40, 28,
             day ? Gradient{{0.8, 0.7, 0.5}, {0.7, 0.58, 0.4}} : Gradient{{1, 0.9, 0.62}, {0.96, 0.74, 0.4}}, 6);
    // Shared by the handler, which only notes the wish, and the update, which turns it into light.
    // A plain local would be copied into each of them, and the switch would have no effect.
    auto on = std::make_shared<bool>(true);
    // The set is taken by reference because its edge has to change in the set itself.
    set.onUpdate([=, &set, t = 0.0](double seconds) mutable {
        t += seconds;
        // Breathes slowly around its middle, from 0.46 to 0.54 at night and from 0.06 to 0.14 by
        // day, so it does not drop below zero.
        light->alpha = *on ? (day ? 0.1 : 0.5) + 0.04 * std::sin(1.3 * t) : 0;
        shade->alpha = *on ? 0.95 : 0.35;
        // By day the window lights the people whether the lamp burns or not. At night the burning
        // lamp gives its own place lx instead of a fixed side; switched off, it leaves them the
        // blue of the window from side 1.
        set.edge = day   ? lamp({1, 0.95, 0.85}, 0.35, 1)
                   : *on ? Edge{{1, 0.74, 0.42}, 0.6, 0, lx}
                         : lamp({0.5, 0.5, 0.95}, 0.35, 1);
    });
    set.onState("notice", [note](const nlohmann::json& value) { note->visible = !isOff(value); });
    set.onState("lamp", [on](const nlohmann::json& value) { *on = !isOff(value); });
    dust(set, furniture, wx + 10, wy + 20, ww, wh + 140, 22, 8);

    Group& fore = set.foreLayer(1.25);
    gradient(fore, f.x0, y1 - 130, f.width, 130, {0, 0, 0, 0}, {0, 0, 0, 0.5});
    // Blades in the corner, each taller, higher up and turned further than the one before: the
    // first is 78 tall with a rotation of -9, the last 110 with 27.
    for (int i = 1; i <= 5; i++)
        rect(fore, f.right - 30 + 4 * i, y1 - 50 - 18 * i, 8, 70 + 8 * i, Color{0.05, 0.13, 0.09, 0.9}, 4,
             -18 + 9 * i);
}

// The phone is the light of this room. Its mode sets the brightness of screen and glow in each
// update, and the light along people's outlines is derived from that glow.
void bedroom(FilmSet& set) {
    const Frame f(set.screen, 0.4);
    const double W = f.W, H = f.H, top = f.top;
    set.people = {0.66, 0.68, 0.92};

    Group& wall = set.layer(0.6);
    // Ends a little below the line where the floor begins, so no gap opens between the two layers:
    // at a height of 640 the wall reaches 484 below the top and the floor starts at about 461.
    gradient(wall, f.x0, top - 60, f.width, 0.85 * H, {0.1, 0.11, 0.24}, {0.16, 0.13, 0.27});
    const double wx = f.left + 0.58 * W, wy = top + 0.12 * H, ww = 0.34 * W, wh = 0.28 * H;
    rect(wall, wx - 5, wy - 5, ww + 10, wh + 10, Color{0.05, 0.05, 0.11}, 2);
    gradient(wall, wx, wy, ww, wh, {0.07, 0.1, 0.28}, {0.3, 0.24, 0.48});
    SetRandom random(9);
    for (int i = 0; i < 16; i++) {
        const double x = wx + random() * ww, y = wy + random() * wh * 0.7;
        disc(wall, x, y, 0.8, {1, 1, 1, 0.3 + 0.5 * random()});
    }
    glow(wall, wx + 0.7 * ww, wy + 0.3 * wh, 40, {0.8, 0.85, 1}, 0.5);
    disc(wall, wx + 0.7 * ww, wy + 0.3 * wh, 10, {0.95, 0.96, 1});
    rect(wall, wx + ww / 2 - 2, wy, 4, wh, Color{0.05, 0.05, 0.11});
    rect(wall, wx, wy + wh / 2 - 2, ww, 4, Color{0.05, 0.05, 0.11});
    shaft(wall, wx + 0.2 * ww, wy + wh + 120, ww, 330, {0.55, 0.6, 1}, 0.13, -12);
    const Color posters[] = {{0.62, 0.26, 0.42}, {0.2, 0.46, 0.55}, {0.66, 0.46, 0.24}};
    // The pictures are 40 wide and 52 apart, hang 10 lower each time and tilt by -2, 0 and 2. Each
    // is drawn around its own middle.
    for (int i = 0; i < 3; i++) {
        Ref<Group> poster = wall.add<Group>();
        poster->x = f.left + 32 + 52 * i;
        poster->y = top + 0.16 * H + 28 + 10 * i;
        poster->rotation = -2 + 2 * i;
        rect(poster, -20, -28, 40, 56, Gradient{posters[i].withAlpha(0.8), mix(posters[i], {0.1, 0.08, 0.2}, 0.6)});
        disc(poster, 0, -8, 9, mix(posters[i], engine::WHITE, 0.35).withAlpha(0.7));
        for (int line = 0; line < 2; line++)
            rect(poster, -13, 10 + 6 * line, 26 - 9 * line, 2.4, Color{1, 1, 1, 0.4});
    }

    Group& room = set.layer(0.92);
    gradient(room, f.x0, top + 0.72 * H, f.width, 0.45 * H, {0.08, 0.075, 0.16}, {0.03, 0.03, 0.07});
    const double bx = f.left - 20;
    rect(room, bx, top + 0.46 * H, 14, 0.36 * H, Color{0.13, 0.09, 0.15}, 6);
    rect(room, bx, top + 0.6 * H, 0.9 * W, 0.22 * H, Gradient{{0.17, 0.13, 0.24}, {0.07, 0.06, 0.13}}, 14);
    rect(room, bx + 14, top + 0.535 * H, 76, 34, Gradient{{0.56, 0.56, 0.76}, {0.36, 0.35, 0.56}}, 14);
    rect(room, bx, top + 0.56 * H, 0.9 * W, 0.12 * H, Gradient{{0.3, 0.28, 0.52}, {0.18, 0.16, 0.36}}, 16);
    for (int i = 0; i < 4; i++)
        rect(room, f.left + 20 + 60 * i, top + 0.63 * H, 50, 8, Color{0.15, 0.13, 0.3, 0.8}, 4, -7 + 5 * i);
    const double px = f.left + 0.84 * W;
    rect(room, px - 34, top + 0.66 * H, 68, 0.2 * H, Gradient{{0.25, 0.17, 0.23}, {0.1, 0.07, 0.12}}, 3);
    rect(room, px - 28, top + 0.69 * H, 56, 0.06 * H, Color{0, 0, 0, 0.2}, 2);
    disc(room, px, top + 0.72 * H, 2.5, {0.7, 0.6, 0.5});
    // A group of its own, so that shaking it moves body and screen together. The glow belongs to
    // the room and stays in place.
    Ref<Group> phone = room.add<Group>();
    phone->x = px;
    phone->y = top + 0.655 * H - 24;
    rect(phone, -16, -29, 32, 58, Color{0.04, 0.04, 0.06}, 5);
    Ref<Rect> screen = rect(phone, -13, -26, 26, 52, Gradient{{0.6, 0.86, 1}, {0.35, 0.62, 0.98}}, 3);
    Ref<Image> shine = glow(room, px, top + 0.62 * H, 170, {0.4, 0.75, 1}, 0.35);
    dust(set, room, f.left, top + 0.2 * H, W, 0.5 * H, 16, 33);
    // Holds "glow", "buzz" or anything else, which counts as dark. The handler writes it and the
    // update reads it.
    auto mode = std::make_shared<std::string>("glow");
    set.onUpdate([=, &set, t = 0.0](double seconds) mutable {
        t += seconds;
        // The beat is on for half of each round, nearly three times a second.
        const bool buzz = *mode == "buzz", beat = std::sin(18 * t) > 0, glows = *mode == "glow";
        // Buzzing jumps between 0.65 and 0.44, glowing swings from 0.25 to 0.35, and any other
        // mode gives no light. The screen below makes the same choices but keeps a faint 0.05 when
        // dark.
        shine->alpha = buzz ? beat ? 0.65 : 0.44 : glows ? 0.3 + 0.05 * std::sin(2 * t) : 0;
        screen->alpha = buzz ? beat ? 1 : 0.7 : glows ? 0.95 : 0.05;
        // Computed from px and not from the present place, so the phone cannot drift and is back
        // at px as soon as the buzzing ends.
        phone->x = px + (buzz ? 1.5 * std::sin(70 * t) : 0);
        // Reads the glow set above, so it has to come after it. The strength runs from 0.25 with a
        // dark phone to 0.9 at the height of a buzz.
        set.edge = lamp({0.4, 0.72, 1}, 0.25 + shine->alpha, 1);
    });
    // Null and false bring back the quiet glow, they do not darken the phone. A string is taken as
    // the mode unchecked; true, numbers and the rest make it dark.
    set.onState("phone", [mode](const nlohmann::json& value) {
        *mode = value.is_null() || isOff(value) ? "glow" : value.is_string() ? value.get<std::string>() : "dark";
    });
    band(set, f, f.bottom - 50, 120, 0.45);
}

// Two things change here, each with its own update: "lights" fades the cell into darkness, "door"
// slides the bars in before the people. Both ease towards a target that their handlers set.
void cell(FilmSet& set) {
    const Frame f(set.screen, 0.4);
    const double W = f.W, H = f.H, top = f.top;
    set.people = {0.82, 0.84, 0.86};

    Group& wall = set.layer(0.6);
    gradient(wall, f.x0, top - 60, f.width, 1.2 * H, {0.3, 0.33, 0.36}, {0.16, 0.17, 0.2});
    for (int i = 0; i < 8; i++) {
        rect(wall, f.x0, top - 60 + 90 * i, f.width, 1.6, Color{0, 0, 0, 0.16});
        // Odd rows are shifted by half a block, as masonry is. With 6.5 blocks to the width, the
        // last joint of a shifted row falls on the right end of the wall.
        for (int k = 0; k < 7; k++)
            rect(wall, f.x0 + (k + (i % 2) * 0.5) * f.width / 6.5, top - 60 + 90 * i, 1.6, 90, Color{0, 0, 0, 0.1});
    }
    const double wx = f.left + 0.55 * W, wy = top + 0.08 * H, ww = 0.36 * W, wh = 0.22 * H;
    rect(wall, wx - 9, wy - 9, ww + 18, wh + 18, Color{0.13, 0.14, 0.16}, 3);
    gradient(wall, wx, wy, ww, wh, {0.05, 0.07, 0.2}, {0.16, 0.17, 0.34});
    glow(wall, wx + 0.62 * ww, wy + 0.36 * wh, 46, {0.8, 0.85, 1}, 0.5);
    disc(wall, wx + 0.62 * ww, wy + 0.36 * wh, 10, {0.95, 0.96, 1});
    // Five bars at the quarters of the window, the outer two centred on its edges; 2.5 is half a
    // bar.
    for (int i = 0; i < 5; i++) rect(wall, wx + i * ww / 4 - 2.5, wy - 6, 5, wh + 12, Color{0.1, 0.1, 0.12}, 2);
    shaft(wall, wx + 0.3 * ww, wy + wh + 110, 1.1 * ww, 330, {0.6, 0.68, 1}, 0.14, -10);
    dust(set, wall, wx, wy + wh, ww, 220, 20, 3);
    SetRandom random(4);
    // In rows of six: five upright strokes 7 apart, then one across them. For i = 5 the place is
    // 35 along, so the slanting stroke starts at 1 and covers the uprights at 0 to 28. The 17
    // marks make two full rows and five strokes of a third. Only the uprights draw a random
    // number, for their uneven height.
    for (int i = 0; i < 17; i++) { // somebody has counted the days
        const double x = f.left + 0.1 * W + 7 * (i % 6) + 5 * (i / 6), y = top + 0.27 * H + 22 * (i / 6);
        i % 6 == 5 ? rect(wall, x - 34, y + 6, 32, 1.3, Color{0.8, 0.82, 0.84, 0.35}, 0, -18)
                   : rect(wall, x, y + 2 * random(), 1.3, 13, Color{0.8, 0.82, 0.84, 0.35});
    }

    Group& room = set.layer(0.9);
    gradient(room, f.x0, top + 0.74 * H, f.width, 0.45 * H, {0.2, 0.2, 0.23}, {0.06, 0.06, 0.08});
    const Color steel{0.36, 0.39, 0.44};
    const double bx = f.left + 6;
    for (double x : {bx, bx + 0.46 * W - 6})
        rect(room, x, top + 0.38 * H, 6, 0.4 * H, mix(steel, engine::BLACK, 0.3));
    for (double y : {0.4, 0.52})
        rect(room, bx, top + y * H, 0.46 * W, 12, Gradient{steel, mix(steel, engine::BLACK, 0.5)}, 3);
    rect(room, bx + 4, top + 0.505 * H - 4, 0.46 * W - 8, 11, Gradient{{0.42, 0.5, 0.62}, {0.28, 0.34, 0.45}}, 5);
    rect(room, bx + 8, top + 0.505 * H - 12, 42, 13, Color{0.6, 0.64, 0.7}, 6);
    rect(room, f.left + 0.7 * W, top + 0.62 * H, 36, 22, Gradient{{0.7, 0.74, 0.78}, {0.4, 0.43, 0.48}}, 6);
    rect(room, f.left + 0.7 * W + 15, top + 0.62 * H - 12, 5, 14, steel, 2);

    Ref<Rect> tube = rect(set.layer(1), f.left + 0.2 * W, top + 0.03 * H, 0.6 * W, 6, Color{0.95, 0.97, 1}, 3);
    Ref<Image> light = glow(set.layer(1), f.centerX, top + 0.05 * H, 190, {0.8, 0.9, 1}, 0);
    // The colour already carries the deepest darkness, 0.62, so the alpha set in the update can
    // run from 0 to 1.
    Ref<Rect> dark = rect(set.layer(1), f.x0, top - 60, f.width, H + 140, Color{0.01, 0.015, 0.05, 0.62});
    auto on = std::make_shared<bool>(true);
    // Apart from the sequence of the marks on the wall, and copied into the update, where it goes
    // on from one draw to the next.
    SetRandom chance(6);
    set.onUpdate([=, &set, wait = 2.0, night = 0.0](double seconds) mutable {
        // Covers a share of the remaining way: at 60 updates a second a fifth, so 0, 0.2, 0.36 and
        // on towards 1. The limit of 1 keeps a long pause between updates from overshooting.
        night += ((*on ? 0 : 1) - night) * std::min(1.0, 12 * seconds);
        // The easing only comes ever closer to 0, so below 0.01 the cover is taken away
        // altogether.
        dark->visible = night > 0.01;
        dark->alpha = night;
        set.tone = 1 - 0.5 * night;
        // Draws anew after 0.05 to 2.55 seconds, and with a chance of 15 percent the tube stays
        // dim until the next draw. The first comes after 2 seconds.
        if ((wait -= seconds) <= 0) {
            wait = 0.05 + chance() * 2.5;
            tube->alpha = chance() < 0.15 ? 0.4 : 1;
        }
        // Has to follow the flicker, which also runs with the lights off and would set the tube
        // bright again. The glow and the edge below use the final value.
        if (!*on) tube->alpha = 0.2;
        light->alpha = *on ? 0.35 * tube->alpha : 0;
        set.edge = lamp({0.75, 0.88, 1}, 0.45 * tube->alpha, 1);
    });
    set.onState("lights", [on](const nlohmann::json& value) { *on = !isOff(value); });

    Ref<Group> bars = set.foreLayer(1.3).add<Group>();
    const Color iron{0.12, 0.13, 0.15};
    for (double y : {0.3, 0.72}) rect(bars, f.x0, top + y * H, f.width, 10, iron);
    for (int i = 0; i < 10; i++) {           // in pairs, between the faces of two people and beside them
        Ref<Group> bar = bars->add<Group>(); // all share one small picture
        bar->kept = true;
        // The division i / 2 must stay one of integers: it gives both bars of a pair the same
        // middle, at -0.94, -0.47, 0, 0.47 and 0.94 W from the centre. Odd and even i then step
        // 0.035 W to either side, and 4 is half a bar's width.
        bar->x = f.centerX + ((i / 2 - 2) * 0.47 + (i % 2 ? 0.035 : -0.035)) * W - 4;
        rect(bar, 0, top - 60, 8, H + 140, iron, 3);
        rect(bar, 2, top - 60, 2, H + 140, Color{0.6, 0.64, 0.7, 0.35});
    }
    auto closed = std::make_shared<bool>(false);
    // Far enough to clear the screen: the rightmost bar stands 0.975 W right of the centre, and
    // moved by 1.8 W it is 0.825 W left of it, while the screen ends at 0.5 W.
    const double away = f.width;
    set.onUpdate([=, place = 0.0](double seconds) mutable {
        // Eases from 0, open and out of sight to the left, to 1, shut and in place. The cell
        // starts open.
        place += ((*closed ? 1 : 0) - place) * std::min(1.0, 9 * seconds);
        bars->x = -away * (1 - place);
        bars->visible = place > 0.001;
    });
    // Only the string "closed" shuts the door; null, true and any other word open it.
    set.onState("door", [closed](const nlohmann::json& value) { *closed = value == "closed"; });
}

// Everything that moves here hangs on the pendant lamp. The state "lamp_swing" sets how far it
// swings, and the light on the people sways in time with it.
void interrogation(FilmSet& set) {
    const Frame f(set.screen, 0.4);
    const double W = f.W, H = f.H, top = f.top;
    set.people = {0.86, 0.8, 0.8};

    Group& wall = set.layer(0.6);
    gradient(wall, f.x0, top - 60, f.width, 0.72 * H + 62, {0.12, 0.13, 0.2}, {0.33, 0.27, 0.32});
    const double mx = f.left + 0.08 * W, my = top + 0.12 * H, mw = 0.52 * W, mh = 0.3 * H;
    rect(wall, mx - 5, my - 5, mw + 10, mh + 10, Color{0.05, 0.05, 0.08}, 2);
    gradient(wall, mx, my, mw, mh, {0.2, 0.26, 0.34}, {0.04, 0.05, 0.09});
    Ref<Group> glass = wall.add<Group>();
    // The slanting reflections are longer than the glass is high; the clip cuts them off at its
    // border.
    glass->clip = engine::Box{mx, my, mw, mh};
    shaft(glass, mx + 0.3 * mw, my + 0.5 * mh, 0.5 * mw, 1.1 * mh, {0.8, 0.9, 1}, 0.16, 20);
    shaft(glass, mx + 0.55 * mw, my + 0.5 * mh, 0.2 * mw, 1.1 * mh, {0.8, 0.9, 1}, 0.12, 20);

    Group& blinds = set.layer(0.8);
    for (int i = 0; i < 10; i++)
        rect(blinds, f.left + 0.66 * W, top + (0.1 + 0.05 * i) * H, 0.34 * W, 0.018 * H, Color{1, 0.95, 0.8, 0.07});

    Group& table = set.layer(0.92);
    gradient(table, f.x0, top + 0.72 * H, f.width, 0.45 * H, {0.36, 0.31, 0.35}, {0.1, 0.08, 0.13});
    rect(table, f.x0, top + 0.72 * H, f.width, 5, Color{0.62, 0.55, 0.56, 0.7});
    rect(table, f.centerX - 60, top + 0.745 * H, 70, 12, Color{0.8, 0.64, 0.4}, 2, -3);
    rect(table, f.centerX - 56, top + 0.742 * H, 58, 3, Color{0.95, 0.92, 0.85}, 0, -3);
    rect(table, f.centerX + 50, top + 0.7 * H, 18, 24, Gradient{{1, 1, 1, 0.9}, {0.7, 0.68, 0.72, 0.9}}, 4);

    Group& hanging = set.layer(1);
    // The origin is the point of suspension, 40 above the screen, and the cord starts there.
    // Rotating the group therefore swings cord, shade and light together like a pendulum.
    Ref<Group> pendant = hanging.add<Group>();
    pendant->x = f.centerX;
    pendant->y = top - 40;
    // Adds the 40 back, so the cord ends 0.42 H below the top of the screen. Shade, bulb and glow
    // are placed from its end and follow if it changes.
    const double cord = 0.42 * H + 40;
    rect(pendant, -1.5, 0, 3, cord, Color{0.04, 0.04, 0.06});
    shaft(pendant, 0, cord + 160, 190, 320, {1, 0.95, 0.8}, 0.28);
    glow(pendant, 0, cord + 24, 150, {1, 0.93, 0.75}, 0.6);
    rect(pendant, -26, cord - 4, 52, 18, Gradient{{0.2, 0.19, 0.23}, {0.09, 0.08, 0.11}}, 6);
    rect(pendant, -15, cord + 12, 30, 4, Color{1, 0.96, 0.84}, 2);
    dust(set, hanging, f.centerX - 90, top + 0.25 * H, 180, 0.4 * H, 18, 14);
    auto amount = std::make_shared<double>(0.3);
    set.onUpdate([=, &set, t = 0.0](double seconds) mutable {
        t += seconds;
        // The amount is multiplied by 4: the usual 0.3 swings by 1.2 to each side, 1 by 4. One
        // swing there and back takes about 4.5 seconds.
        pendant->rotation = *amount * 4 * std::sin(1.4 * t);
        // Uses the same sine as the rotation, so that the light changes sides in step with the
        // lamp.
        set.edge = lamp({1, 0.9, 0.72}, 0.6, 0.4 * std::sin(1.4 * t));
    });
    // Zero stops the lamp; null or anything else that is no number brings back the usual 0.3.
    set.onState("lamp_swing", [amount](const nlohmann::json& value) { *amount = number(value, 0.3); });
    band(set, f, f.bottom - 50, 120, 0.4);
}

// Draws one machine around x, y and returns only its drum, the part the caller turns. The body
// must stay a separate group, or it would turn as well. Number 0 leaves out the label.
Ref<Group> washer(Group& parent, double x, double y, int number) {
    auto part = [&] { // what never changes is one small picture for all machines
        Ref<Group> part = parent.add<Group>();
        part->kept = true;
        part->x = x;
        part->y = y;
        return part;
    };
    Ref<Group> body = part();
    rect(body, -42, -62, 84, 124, Gradient{{0.86, 0.9, 0.92}, {0.56, 0.63, 0.68}}, 8);
    rect(body, -42, -62, 84, 16, Color{0.42, 0.5, 0.56}, 6);
    disc(body, 30, -54, 3, {0.3, 1, 0.6});
    disc(body, 0, 4, 31, {0.2, 0.25, 0.3});
    disc(body, 0, 4, 27, {0.25, 0.45, 0.6, 0.8});
    if (number) {
        Ref<Label> label = parent.add<Label>(std::to_string(number),
                                             engine::TextStyle{.font = ui::theme::font::black, .size = 13});
        label->x = x - 29;
        label->y = y - 36;
        label->fill = Color{0.2, 0.26, 0.32};
    }
    Ref<Group> drum = part();
    // The glass is centred 4 below the machine's middle, and the drum's origin has to lie there
    // too, or the laundry would circle off centre.
    drum->y = y + 4;
    const Color laundry[] = {{0.9, 0.3, 0.4}, {0.3, 0.7, 0.9}, {0.95, 0.85, 0.3}, {0.9, 0.9, 0.95}};
    // The outer pieces reach about 22 from the middle, so they stay within the glass of radius 27
    // at every angle. Drawn after the body, they show on top of it.
    for (int k = 0; k < 4; k++) disc(drum, -12 + 8 * k, k % 2 ? 7 : -7, 8, laundry[k]);
    return drum;
}

// The neon sign and the machines are the moving parts, run by the states "sign" and "drums". The
// sign's alpha is the source for its glow and for the pink light on the people, so all three
// flicker together.
void laundromat(FilmSet& set) {
    const Frame f(set.screen, 0.4);
    const double W = f.W, H = f.H, top = f.top;
    constexpr Color PINK{0.95, 0.3, 0.55};
    set.people = {0.86, 0.92, 0.92};

    Group& wall = set.layer(0.6);
    gradient(wall, f.x0, top - 60, f.width, 0.9 * H, {0.12, 0.27, 0.3}, {0.2, 0.4, 0.42});
    const double wx = f.left + 0.04 * W, wy = top + 0.08 * H, ww = 0.46 * W, wh = 0.28 * H;
    const Color frame{0.07, 0.13, 0.15};
    rect(wall, wx - 4, wy - 4, ww + 8, wh + 9, frame, 2);
    gradient(wall, wx, wy, ww, wh, {0.09, 0.06, 0.2}, {0.36, 0.15, 0.36});
    SetRandom random(12);
    // Five houses side by side, each 24 to 70 high and standing on the lower edge of the window,
    // with a gap of 1 between them.
    for (int i = 0; i < 5; i++) {
        const double h = 24 + random() * 46, x = wx + i * ww / 5;
        gradient(wall, x, wy + wh - h, ww / 5 - 1, h, {0.1, 0.07, 0.2}, {0.25, 0.12, 0.3});
        windows(wall, x, wy + wh - h, ww / 5 - 1, h, random, 0.3, LIGHTS);
    }
    glow(wall, wx + 0.3 * ww, wy + 0.7 * wh, 60, PINK, 0.4);
    rect(wall, wx + ww / 2 - 2, wy, 4, wh, frame);
    const double sx = wx + 0.15 * ww, sy = wy + 0.3 * wh, sw = 0.7 * ww;
    Ref<Image> shine = glow(wall, sx + sw / 2, sy + 13, 110, PINK, 0.45);
    Ref<Rect> sign = rect(wall, sx, sy, sw, 26, PINK, 8);
    sign->alpha = 0.9;
    Ref<Label> open = wall.add<Label>(" ", engine::TextStyle{.font = ui::theme::font::bold, .size = 20});
    open->text = "OPEN"; // not translated: on buttons the word asks for something
    open->x = sx + sw / 2;
    open->y = sy + 13;
    flicker(set, sign, 0.9, 17);
    auto on = std::make_shared<bool>(true);
    // Takes the brightness from the sign itself: at 0.9 the glow is 0.43 and the edge 0.63. With
    // the sign off the glow is 0 and the edge keeps 0.2. The light comes from side -1, where the
    // window is.
    set.onUpdate([=, &set](double) {
        if (!*on) sign->alpha = 0.15;
        shine->alpha = *on ? 0.25 + 0.2 * sign->alpha : 0;
        set.edge = lamp({1, 0.5, 0.72}, 0.2 + shine->alpha, -1);
    });
    set.onState("sign", [on, sign](const nlohmann::json& value) {
        *on = !isOff(value);
        // While off, the update holds the sign at 0.15 and nothing in it raises that again, so
        // switching on restores the brightness here.
        if (*on) sign->alpha = 0.9;
    });

    // What Gus thinks of drummers.
    Ref<Group> notice = wall.add<Group>();
    notice->x = f.left + 0.78 * W;
    notice->y = top + 0.22 * H;
    notice->rotation = 3;
    rect(notice, -34, -42, 68, 84, Gradient{{0.98, 0.95, 0.86}, {0.86, 0.82, 0.72}});
    rect(notice, -9, -50, 18, 12, Color{0.9, 0.85, 0.6, 0.7}, 0, -4);
    const Color pencil{0.2, 0.16, 0.24};
    rect(notice, -17, -12, 34, 24, Gradient{{0.86, 0.3, 0.36}, {0.66, 0.18, 0.27}}, 4);
    for (double y : {-14, 9}) rect(notice, -19, y, 38, 4, pencil, 2);
    // One number both shifts and tilts a stick: -32 moves it 8 to the left and turns it by -32, 32
    // does the opposite.
    for (double turn : {-32, 32}) rect(notice, turn / 4 - 1.5, -32, 3, 24, pencil, 1, turn);
    // The fill is transparent, so only the stroke shows and the drum stays visible inside the
    // ring. The bar across it is 56 long, the ring's diameter, and centred on it.
    Ref<Circle> ban = disc(notice, 0, -4, 28, {0, 0, 0, 0});
    ban->stroke = engine::Stroke{.paint = Color{0.85, 0.1, 0.16}, .width = 4.5};
    rect(notice, -28, -6.2, 56, 4.5, Color{0.85, 0.1, 0.16}, 0, 45);
    for (int i = 0; i < 2; i++) rect(notice, -22 + 4 * i, 30 + 5 * i, 44 - 8 * i, 2, pencil.withAlpha(0.6));

    Group& ceiling = set.layer(0.85);
    for (int i = 0; i < 3; i++) {
        const double x = f.left + 20 + 0.34 * W * i, y = top + 0.02 * H;
        Ref<Rect> tube = rect(ceiling, x, y, 0.24 * W, 5, Color{0.96, 1, 0.98}, 2);
        glow(ceiling, x + 0.12 * W, y + 3, 90, {0.8, 1, 0.95}, 0.3);
        // Only the middle one of the three tubes flickers.
        if (i == 1) flicker(set, tube, 1, 23);
    }

    Group& machines = set.layer(0.92);
    gradient(machines, f.x0, top + 0.56 * H, f.width, 0.5 * H, {0.16, 0.31, 0.33}, {0.08, 0.16, 0.18});
    rect(machines, f.x0, top + 0.56 * H, f.width, 3, Color{0.6, 0.85, 0.82, 0.4});
    auto factor = std::make_shared<double>(1);
    for (int i = 0; i < 6; i++) {
        // Six columns share the widened frame evenly, 0.3 W each. Neighbours turn in opposite
        // directions, and each is faster than the last: 140, -165, 190 and so on to -265 a second.
        const double x = f.x0 + (i + 0.5) * f.width / 6, speed = (i % 2 ? -1 : 1) * (140 + 25 * i);
        // People hide the machines on the floor, so a second row stands on them, with their numbers.
        Ref<Group> low = washer(machines, x, top + 0.74 * H), high = washer(machines, x, top + 0.445 * H, i + 1);
        set.onUpdate([=](double seconds) {
            // Adds to the present rotation, so a new factor changes the speed without a jump: 0
            // stops the drums where they are, a negative one turns them back. The upper drum
            // copies the lower and stays in step.
            low->rotation += speed * *factor * seconds;
            high->rotation = low->rotation;
        });
    }
    // Anything that is no number, null included, returns the drums to their normal speed.
    set.onState("drums", [factor](const nlohmann::json& value) { *factor = number(value, 1); });

    Group& counter = set.layer(1);
    gradient(counter, f.x0, top + 0.9 * H, f.width, 0.3 * H, {0.74, 0.78, 0.78}, {0.4, 0.46, 0.48});
    rect(counter, f.x0, top + 0.9 * H, f.width, 4, Color{0.93, 0.96, 0.96, 0.8});
    dust(set, counter, f.left, top + 0.1 * H, W, 0.6 * H, 14, 27);
    band(set, f, f.bottom - 50, 120, 0.4);
}

} // namespace game::saga::film::sets
