#include "justice/prison/yard.h"

#include "core/random.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "justice/prison/look.h"
#include "ui/kit.h"
#include "ui/motion.h"

#include <algorithm>
#include <cmath>

namespace game::prison::yard {

using namespace ui;
using engine::Point;
using nightrun::Patrol, nightrun::Tile, nightrun::VisionMap;
namespace ease = engine::ease;

namespace {

constexpr Color NIGHT{0.035, 0.045, 0.13}, HORIZON{0.16, 0.13, 0.32}, MOON{0.95, 0.93, 0.83};
constexpr Color GROUND{0.247, 0.267, 0.463}, GROUND_DARK{0.22, 0.235, 0.42}, OUTSIDE{0.1, 0.11, 0.235},
    ROOF{0.45, 0.45, 0.66}, ROOF_LIGHT{0.62, 0.63, 0.82}, FRONT{0.2, 0.17, 0.36}, WINDOW{1, 0.78, 0.45},
    STEEL{0.62, 0.66, 0.8};

Ref<Image> sprite(Group& on, const std::string& name, double size, double x = 0, double y = 0) {
    Ref<Image> image = engine::addImage(on, "images/escape/" + name + ".png", size, size);
    if (!image) return image;
    image->x = x;
    image->y = y;
    image->takesTouches = false;
    return image;
}

Ref<Circle> oval(Group& on, double x, double y, double w, double h, Color color) {
    Ref<Circle> oval = on.add<Circle>(w / 2);
    oval->x = x;
    oval->y = y;
    oval->yScale = h / w;
    oval->fill = color;
    oval->takesTouches = false;
    return oval;
}

// As a ready picture, once it stands: to make it takes as long as to draw it.
void keep(Ref<Group> group) {
    engine::after(400, [group] { group->kept = true; });
}

// A pool of light on the ground, in two crisp steps, within a soft glow.
void pool(Group& on, double tile) {
    if (Ref<Image> glow = engine::addImage(on, "images/glow.png", 3.4 * tile, 1.9 * tile)) {
        glow->tint = LIGHT;
        glow->alpha = 0.55;
        glow->takesTouches = false;
    }
    oval(on, 0, 0, 2.9 * tile, 0.94 * tile, LIGHT.withAlpha(0.12));
    oval(on, 0, 0, 2.1 * tile, 0.66 * tile, LIGHT.withAlpha(0.16));
}

} // namespace

void sky(Group& parent) {
    theme::ScreenRect screen = theme::screen();
    Ref<Group> sky = parent.add<Group>();
    keep(sky);
    kit::rect(sky, screen.left, screen.fullTop, screen.width, screen.fullHeight, NIGHT)->fill =
        Gradient{NIGHT, HORIZON};
    ChartRandom random(1969);
    for (int star = 0; star < 60; star++) {
        double x = screen.left + random.fraction() * screen.width,
               y = screen.fullTop + std::pow(random.fraction(), 1.6) * 0.5 * screen.fullHeight,
               size = 0.5 + 0.9 * random.fraction();
        oval(sky, x, y, 2 * size, 2 * size, MOON.withAlpha(0.2 + 0.5 * random.fraction()));
    }
}

void sample(Group& parent, Sample what, double x, double y, double size) {
    Ref<Group> group = parent.add<Group>();
    group->x = x;
    group->y = y;
    group->clip = engine::Box{-size / 2, -size / 2, size, size};
    group->clipRadius = size * 0.2;
    kit::rect(group, -size / 2, -size / 2, size, size, what == Sample::GAP ? OUTSIDE : GROUND);
    switch (what) {
    case Sample::GUARD: sprite(group, "guard_down", size); break;
    case Sample::LIGHT: pool(group, size * 0.42); break;
    case Sample::BUSH: sprite(group, "bush", size * 0.94); break;
    case Sample::CUTTERS: sprite(group, "cutters", size * 0.9); break;
    case Sample::GAP: sprite(group, "chain", size * 0.96); break;
    }
}

// ---- what stands there

Yard::Yard(Group& parent, const NightRunBoard& board, engine::Box room, Color skin) : board(board) {
    tile = std::floor(std::min(room.width / length(board.width), room.height / length(board.height)));
    group = parent.add<Group>();
    group->x = room.x + std::floor((room.width - width()) / 2);
    group->y = room.y + std::floor((room.height - height()) / 2);
    ground();
    lit = group->add<Group>();
    lamps = group->add<Group>();
    lamps->clip =
        engine::Box{x(2) - tile / 2, y(2) - tile / 2, (board.width - 2) * tile, (board.height - 2) * tile};
    steps = group->add<Group>();
    gap = group->add<Group>();
    drawGap(!board.key);
    cones = group->add<Group>();
    if (board.key) {
        cutters = group->add<Group>();
        cutters->x = x(board.key->x);
        cutters->y = y(board.key->y);
        if (Ref<Image> glow = engine::addImage(cutters, "images/glow.png", 1.7 * tile, 1.7 * tile)) {
            glow->tint = CUTTERS;
            glow->alpha = 0.6;
        }
        Ref<Image> tool = sprite(cutters, "cutters", 0.86 * tile);
        if (tool && motion::enabled())
            engine::move(tool, {.y = -0.07 * tile},
                         {.time = 700, .easing = ease::inOutSine, .times = 0, .thereAndBack = true});
    }
    people = group->add<Group>();
    for (const Patrol& light : board.lights) {
        Ref<Group> lamp = lamps->add<Group>();
        lamp->x = x(light.at(0).x);
        lamp->y = y(light.at(0).y);
        pool(lamp, tile);
        lights.push_back(lamp);
    }
    for (const Patrol& guard : board.guards) guards.push_back(actor("guard", guard.at(0), {}));
    me = actor("me", board.start, skin);
    face(me, {0, -1});
    dots = group->add<Group>(); // also on whom a guard will walk into
    for (int row = 1; row <= board.height; row++)
        for (int column = 1; column <= board.width; column++)
            if (board.tile({column, row}) == nightrun::BUSH)
                bushes.push_back(
                    {sprite(people, "bush", 1.06 * tile, x(column), y(row) - 0.03 * tile), {column, row}});
    morning = kit::rect(group, 0, 0, width(), height(), engine::WHITE, 0.3 * tile);
    morning->fill = Gradient{DAWN.withAlpha(0), DAWN.withAlpha(0.5)};
    morning->alpha = 0;
    morning->takesTouches = false;
    watch(0);
}

void Yard::ground() {
    floor = group->add<Group>();
    keep(floor);
    double w = width(), h = height();
    kit::rect(floor, -3, -2, w + 8, h + 8, look::INK, 0.3 * tile + 3);
    kit::rect(floor, 0, 0, w, h, OUTSIDE, 0.3 * tile);
    ChartRandom random(board.seed);
    for (int row = 2; row < board.height; row++)
        for (int column = 2; column < board.width; column++) {
            double left = x(column) - tile / 2, top = y(row) - tile / 2;
            kit::rect(floor, left, top, tile, tile, (row + column) % 2 == 0 ? GROUND : GROUND_DARK);
            for (int stone = 0; stone < 2; stone++) { // gravel
                double dx = random.fraction(), dy = random.fraction();
                kit::rect(floor, left + (0.06 + 0.8 * dx) * tile, top + (0.08 + 0.8 * dy) * tile, 0.09 * tile,
                          0.06 * tile, (stone == 0 ? ROOF_LIGHT : look::INK).withAlpha(0.22), 0.03 * tile);
            }
        }
    // The moon stands in the upper left.
    Ref<Rect> moonlight = kit::rect(floor, x(2) - tile / 2, y(2) - tile / 2, (board.width - 2) * tile,
                                    (board.height - 2) * 0.6 * tile, engine::WHITE);
    moonlight->fill = Gradient{MOON.withAlpha(0.1), MOON.withAlpha(0)};
    blocks();
    fence();
}

void Yard::blocks() {
    auto each = [&](auto&& draw) {
        for (int row = 2; row < board.height; row++)
            for (int column = 2; column < board.width; column++)
                if (board.tile({column, row}) == nightrun::WALL)
                    draw(column, row, x(column) - tile / 2, y(row) - tile / 2);
    };
    constexpr double HIGH = 0.36; // part of a cell that is a front
    auto open = [&](int column, int row) { return board.tile({column, row}) != nightrun::WALL; };
    // Shadows first, then one outline of ink round all that touches.
    each([&](int, int, double left, double top) {
        kit::rect(floor, left + 0.12 * tile, top + 0.16 * tile, tile, tile, look::INK.withAlpha(0.4), 0.12 * tile);
    });
    each([&](int, int, double left, double top) {
        double thin = 0.03 * tile, thick = 0.075 * tile;
        kit::rect(floor, left - thin, top - thin, tile + thin + thick, tile + thin + thick, look::INK, 0.1 * tile);
    });
    each([&](int column, int row, double left, double top) {
        bool front = open(column, row + 1) || row + 1 == board.height;
        kit::rect(floor, left, top, tile + 0.5, tile + 0.5, ROOF);
        if (open(column, row - 1)) kit::rect(floor, left, top, tile + 0.5, 0.1 * tile, ROOF_LIGHT);
        if (open(column - 1, row)) kit::rect(floor, left, top, 0.07 * tile, tile + 0.5, ROOF_LIGHT);
        if (!front) return;
        double wall = top + (1 - HIGH) * tile;
        kit::rect(floor, left, wall, tile + 0.5, HIGH * tile + 0.5, FRONT);
        kit::rect(floor, left, wall - 0.035 * tile, tile + 0.5, 0.035 * tile, look::INK);
        bool awake = (column * 7 + row * 3 + board.seed) % 3 == 0;
        double x = left + 0.36 * tile, y = wall + 0.08 * tile, w = 0.28 * tile, h = 0.2 * tile;
        kit::rect(floor, x, y, w, h, awake ? WINDOW : OUTSIDE);
        for (double bar : {0.3, 0.65}) kit::rect(floor, x + bar * w - 0.5, y, 0.035 * tile, h, look::INK);
    });
}

void Yard::fence() {
    double w = width(), h = height(), middle = x(1);
    engine::Stroke wire{.paint = STEEL.withAlpha(0.5), .width = std::max(1.0, 0.035 * tile)};
    auto line = [&](std::vector<Point> points) { floor->add<engine::Polyline>(std::move(points), wire); };
    double gapLeft = x(board.exit.x) - tile / 2, gapRight = gapLeft + tile;
    for (double dy : {-0.12, 0.03, 0.18}) {
        double top = middle + dy * tile, bottom = h - middle + dy * tile;
        line({{middle, top}, {gapLeft, top}});
        line({{gapRight, top}, {w - middle, top}});
        line({{middle, bottom}, {w - middle, bottom}});
    }
    for (double side : {middle, w - middle})
        for (double dx : {-0.1, 0.1}) line({{side + dx * tile, middle}, {side + dx * tile, h - middle}});
    auto post = [&](double x, double y) {
        double half = 0.07 * tile, tall = 0.5 * tile;
        kit::rect(floor, x - half - 1, y - tall / 2 - 1, 2 * half + 3, tall + 3, look::INK, half);
        kit::rect(floor, x - half, y - tall / 2, 2 * half, tall, STEEL, half);
        kit::rect(floor, x - half, y - tall / 2, half, tall, ROOF_LIGHT.withAlpha(0.8), half / 2);
    };
    for (int column = 1; column <= board.width; column++) {
        if (column != board.exit.x) post(x(column), y(1));
        post(x(column), y(board.height));
    }
    for (int row = 2; row < board.height; row++) {
        post(x(1), y(row));
        post(x(board.width), y(row));
    }
}

void Yard::drawGap(bool open) {
    gap->clear();
    gap->x = x(board.exit.x);
    gap->y = y(1);
    kit::rect(gap, -tile / 2, -FENCE * tile / 2, tile, FENCE * tile,
              open ? OPEN.withAlpha(0.35) : CHAIN.withAlpha(0.25));
    if (!open) {
        sprite(gap, "chain", 1.1 * tile, 0, -0.04 * tile);
        return;
    }
    if (Ref<Image> glow = engine::addImage(gap, "images/glow.png", 2.4 * tile, 2.4 * tile)) {
        glow->tint = OPEN;
        glow->alpha = 0.9;
        if (motion::enabled())
            engine::move(glow, {.alpha = 0.45},
                         {.time = 600, .easing = ease::inOutSine, .times = 0, .thereAndBack = true});
    }
    // An arrow out.
    double s = 0.24 * tile;
    Ref<engine::Polygon> arrow = gap->add<engine::Polygon>(std::vector<Point>{
        {0, -1.2 * s}, {s, 0}, {0.4 * s, 0}, {0.4 * s, s}, {-0.4 * s, s}, {-0.4 * s, 0}, {-s, 0}});
    arrow->fill = engine::WHITE;
    arrow->stroke = engine::Stroke{.paint = look::INK, .width = 0.05 * tile};
    if (motion::enabled())
        engine::move(arrow, {.y = -0.1 * tile},
                     {.time = 450, .easing = ease::inOutSine, .times = 0, .thereAndBack = true});
}

// ---- who walks there

Yard::Actor Yard::actor(const char* kind, Cell cell, Color skin) {
    Actor actor{.group = people->add<Group>(), .kind = kind, .cell = cell};
    actor.group->x = x(cell.x);
    actor.group->y = y(cell.y);
    oval(actor.group, 0.04 * tile, 0.36 * tile, 0.7 * tile, 0.24 * tile, look::INK.withAlpha(0.5));
    double size = 1.16 * tile, lift = -0.14 * tile;
    actor.figure = sprite(actor.group, std::string(kind) + "_down", size, 0, lift);
    if (std::string_view(kind) == "me") {
        actor.skin = sprite(actor.group, "skin_down", size, 0, lift);
        if (actor.skin) actor.skin->tint = skin;
    }
    return actor;
}

void Yard::face(Actor& actor, Cell heading) {
    if (!actor.figure || heading == Cell{}) return;
    const char* side = heading.x != 0 ? "_side" : heading.y < 0 ? "_up" : "_down";
    actor.figure->file = std::string("images/escape/") + actor.kind + side + ".png";
    actor.figure->xScale = heading.x < 0 ? -1 : 1;
    if (!actor.skin) return;
    actor.skin->file = std::string("images/escape/skin") + side + ".png";
    actor.skin->xScale = heading.x < 0 ? -1 : 1;
}

void Yard::go(Actor& actor, Cell to, double aside) {
    actor.cell = to;
    engine::cancelMotions(actor.group);
    if (!motion::enabled()) {
        actor.group->x = x(to.x) + aside;
        actor.group->y = y(to.y);
        return;
    }
    engine::move(actor.group, {.x = x(to.x) + aside, .y = y(to.y)}, {.time = STEP, .easing = ease::inOutQuad});
    if (!actor.figure) return;
    for (Ref<Image> part : {actor.figure, actor.skin}) { // a little hop
        if (!part) continue;
        engine::finishMotions(part);
        engine::move(part, {.y = -0.24 * tile}, {.time = STEP, .easing = ease::continuousLoop});
    }
}

void Yard::walk(Cell from, Cell to) {
    if (from == to) return;
    face(me, {to.x - from.x, to.y - from.y});
    Ref<Group> print = steps->add<Group>();
    for (double side : {-1.0, 1.0})
        oval(print, x(from.x) + side * 0.1 * tile, y(from.y) + 0.24 * tile + side * 0.04 * tile, 0.1 * tile,
             0.15 * tile, look::INK.withAlpha(0.5));
    if (motion::enabled()) engine::move(print, {.alpha = 0}, {.time = 2600, .done = [print] { print->remove(); }});
    go(me, to);
    // Leaves part for who hides behind them.
    for (const Bush& bush : bushes) {
        if (!bush.leaves) continue;
        bush.leaves->alpha = bush.cell == to ? 0.72 : 1;
        if (bush.cell == to && motion::enabled())
            engine::move(bush.leaves, {.xScale = 1.12, .yScale = 0.92},
                         {.time = 220, .easing = ease::continuousLoop});
    }
}

void Yard::watch(int time) {
    bool moves = motion::enabled() && time > 0;
    VisionMap seen = nightrun::vision(board, time);
    lit->clear();
    cones->clear();
    dots->clear();
    for (int row = 1; row <= board.height; row++)
        for (int column = 1; column <= board.width; column++) {
            VisionMap::Watch watch = seen.at({column, row});
            if (watch == VisionMap::NOBODY) continue;
            Color tint = watch == VisionMap::LIGHT ? LIGHT.withAlpha(0.22) : BEAM.withAlpha(0.16);
            kit::rect(lit, x(column) - tile / 2 + 1, y(row) - tile / 2 + 1, tile - 2, tile - 2, tint, 0.14 * tile);
        }
    for (size_t i = 0; i < lights.size(); i++) {
        Cell now = board.lights[i].at(time), ahead = board.lights[i].heading(time);
        engine::cancelMotions(lights[i]);
        if (moves)
            engine::move(lights[i], {.x = x(now.x), .y = y(now.y)}, {.time = STEP, .easing = ease::inOutQuad});
        else
            lights[i]->x = x(now.x), lights[i]->y = y(now.y);
        // Where it sweeps.
        double tip = x(now.x) + ahead.x * 1.34 * tile, s = 0.11 * tile;
        Ref<engine::Polygon> arrow = dots->add<engine::Polygon>(
            std::vector<Point>{{tip + ahead.x * s, y(now.y)}, {tip, y(now.y) - s}, {tip, y(now.y) + s}});
        arrow->fill = LIGHT.withAlpha(0.85);
    }
    for (size_t i = 0; i < guards.size(); i++) {
        const Patrol& patrol = board.guards[i];
        Cell now = patrol.at(time), next = patrol.at(time + 1);
        face(guards[i], patrol.heading(time));
        // Who meets on a cell stands side by side.
        int before = 0, behind = 0;
        for (size_t other = 0; other < guards.size(); other++)
            if (other != i && board.guards[other].at(time) == now) (other < i ? before : behind)++;
        double aside = (before - behind) * 0.19 * tile;
        if (time > 0)
            go(guards[i], now, aside);
        else
            guards[i].group->x = x(now.x) + aside;
        cone(patrol, time);
        if (next == now) continue;
        oval(dots, x(next.x), y(next.y), 0.26 * tile, 0.26 * tile, look::INK.withAlpha(0.7));
        oval(dots, x(next.x), y(next.y), 0.17 * tile, 0.17 * tile, engine::WHITE);
    }
    if (moves)
        for (Ref<Group> fresh : {lit, cones, dots}) {
            engine::cancelMotions(fresh);
            fresh->alpha = 0.15;
            engine::move(fresh, {.alpha = 1}, {.time = STEP, .easing = ease::outQuad});
        }
    sortPeople();
}

// As long as what the guard sees, strongest near the lamp.
void Yard::cone(const Patrol& patrol, int time) {
    size_t cells = nightrun::sight(board, patrol, time).size();
    if (cells == 0) return;
    Cell at = patrol.at(time), ahead = patrol.heading(time);
    double length = (double(cells) + 0.45) * tile, near = 0.12 * tile, far = 0.48 * tile;
    auto point = [&](double along, double across) {
        return Point{x(at.x) + ahead.x * along - ahead.y * across, y(at.y) + ahead.y * along + ahead.x * across};
    };
    std::vector<Point> shape{point(0.1 * tile, -near)};
    for (int i = -3; i <= 3; i++) // its end is round
        shape.push_back(point(length - 0.012 * i * i * tile, far * i / 3.0));
    shape.push_back(point(0.1 * tile, near));
    Ref<engine::Polygon> cone = cones->add<engine::Polygon>(shape);
    Color strong = BEAM.withAlpha(0.5), weak = BEAM.withAlpha(0.12);
    if (ahead.x != 0)
        cone->fill = ahead.x > 0 ? Gradient{strong, weak, engine::Toward::RIGHT}
                                 : Gradient{weak, strong, engine::Toward::RIGHT};
    else
        cone->fill = ahead.y > 0 ? Gradient{strong, weak} : Gradient{weak, strong};
    cone->stroke = engine::Stroke{.paint = BEAM.withAlpha(0.45), .width = 1};
    cone->takesTouches = false;
}

// Who stands further down stands in front.
void Yard::sortPeople() {
    std::vector<std::pair<int, Ref<Object>>> all{{2 * me.cell.y, me.group}};
    for (const Actor& guard : guards) all.push_back({2 * guard.cell.y, guard.group});
    for (const Bush& bush : bushes) // before who sits in it
        if (bush.leaves) all.push_back({2 * bush.cell.y + 1, bush.leaves});
    std::ranges::stable_sort(all, {}, &std::pair<int, Ref<Object>>::first);
    for (auto& [row, object] : all) object->toFront();
}

// ---- what happens

void Yard::take() {
    if (cutters) {
        Ref<Group> taken = cutters;
        if (motion::enabled())
            engine::move(taken, {.y = taken->y - 0.8 * tile, .xScale = 1.4, .yScale = 1.4, .alpha = 0},
                         {.time = 420, .easing = ease::outQuad, .done = [taken] { taken->remove(); }});
        else
            taken->remove();
    }
    sprite(me.group, "cutters", 0.5 * tile, 0.34 * tile, 0.12 * tile);
    drawGap(true);
}

void Yard::startle() {
    if (!motion::enabled()) return;
    engine::move(me.group, {.xScale = 1.3, .yScale = 1.3}, {.time = 90, .done = [figure = me.group] {
                                                                engine::move(figure, {.xScale = 1, .yScale = 1},
                                                                             {.time = 140});
                                                            }});
}

void Yard::away() {
    if (!motion::enabled()) {
        me.group->visible = false;
        return;
    }
    engine::move(me.group, {.y = y(1) - 1.2 * tile, .alpha = 0}, {.time = 420, .delay = STEP});
}

void Yard::caught(int time) {
    for (Ref<Image> part : {me.figure, me.skin})
        if (part) part->tint = BAD;
    for (size_t i = 0; i < guards.size(); i++) { // who saw it, before or after the step
        bool saw = false;
        for (int when : {time - 1, time}) {
            std::vector<Cell> seen = nightrun::sight(board, board.guards[i], when);
            seen.push_back(board.guards[i].at(when));
            saw = saw || std::ranges::find(seen, me.cell) != seen.end();
        }
        if (!saw) continue;
        Ref<Group> alarm = guards[i].group->add<Group>();
        alarm->y = -0.88 * tile;
        oval(alarm, 0, 0, 0.5 * tile, 0.5 * tile, look::INK);
        oval(alarm, 0, 0, 0.42 * tile, 0.42 * tile, BAD);
        kit::label(alarm, "!", 0, 0, {.font = theme::font::black, .size = 0.34 * tile, .centred = true});
        motion::pop(alarm, 1.8);
    }
    if (!motion::enabled()) return;
    double x = group->x;
    engine::every(50, 6, [group = group, x](int count) {
        group->x = count == 6 ? x : x + (count % 2 ? 6 : -6) * (1 - count / 7.0);
    });
}

void Yard::grow(double light) { morning->alpha = light; }

Cell Yard::cellAt(Point screen) const {
    Point own = group->fromScreen(screen);
    auto cell = [&](double at, int last) { return std::clamp(int(std::floor(at / tile - FENCE)) + 2, 1, last); };
    return {cell(own.x, board.width), cell(own.y, board.height)};
}

engine::Box Yard::box() const { return {group->x, group->y, width(), height()}; }

} // namespace game::prison::yard
