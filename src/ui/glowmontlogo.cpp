/*
 * Draws a lettered logo that writes itself, with a guitar, a string and a star. `showAt` sets the
 * picture from a time in seconds; `start` feeds it from the frame clock, and `finish` jumps to the
 * end, whether the schedule ran out or a tap cut it short. The string leaves the schedule with the
 * first pluck: from then on the vibration alone draws it. `finish` also starts the idle plucks and
 * the star's spin, and `destroy` stops timers and motions before it removes the logo. `new_` both
 * builds and starts it.
 */
#include "ui/glowmontlogo.h"

#include "engine/app.h"
#include "engine/touch.h"

#include <algorithm>
#include <cmath>

namespace game::ui::glowmontlogo {

namespace ease = engine::ease;
using engine::Point;
using engine::Polygon;
using engine::Polyline;
using Points = std::vector<Point>;

namespace {

// All is drawn on a sheet of these units.
constexpr double LEFT = 36, TOP = 420, WIDTH = 930, HEIGHT = 200;
// The full width of a stroke, 11 to each side of its way.
constexpr double PEN = 22;
constexpr double BAND_TOP = 435, BAND_HEIGHT = 130; // cuts the letters flat above and below
// Top and length add up to 590, the lowest edge of the neck's shape; the frets appear by this sum.
constexpr double NECK_X = 133, NECK_TOP = 392, NECK_LENGTH = 198;
constexpr double STRING_LEFT = 541, STRING_RIGHT = 953, STRING_Y = 597;
constexpr int STRING_SEGMENTS = 48;
// The moment the star comes to rest: it starts at 3.15 and takes 0.7.
constexpr double END = 3.85; // seconds of the schedule
// Stands in for a scale of 0, which would flatten the shape to nothing and can't be inverted.
constexpr double SMALLEST = 0.001;

double clamp(double x) { return std::clamp(x, 0.0, 1.0); }

// ---- timing curves

// A curve from (0, 0) to (1, 1) with two handles.
double bezier(double x, double x1, double y1, double x2, double y2) {
    if (x <= 0) return 0;
    if (x >= 1) return 1;
    auto at = [](double t, double a, double b) {
        double u = 1 - t;
        return 3 * u * u * t * a + 3 * u * t * t * b + t * t * t;
    };
    // x grows with t as long as both handles lie between 0 and 1 across, so halving finds the t
    // for this x. Twenty halvings bring it to about a millionth; the same t then gives y.
    double low = 0, high = 1, middle = 0.5;
    for (int i = 0; i < 20; i++) {
        middle = (low + high) / 2;
        (at(middle, x1, x2) < x ? low : high) = middle;
    }
    return at(middle, y1, y2);
}
double even(double x) { return bezier(x, 0.42, 0, 0.58, 1); }
double quick(double x) { return bezier(x, 0.16, 1, 0.3, 1); }
double drawn(double x) { return bezier(x, 0.65, 0, 0.35, 1); }
// Grows a little too far and settles.
double pop(double p) { return p < 0.75 ? 1.12 * quick(p / 0.75) : 1.12 - 0.12 * even((p - 0.75) / 0.25); }

// ---- the pen

// The way of a pen, made of lines and arcs.
class Way {
public:
    // A way has a point from the start, which `curve` relies on when it reads the last one.
    Way(double x, double y) : points{{x, y}} {}
    Way& line(double x, double y) {
        points.push_back({x, y});
        return *this;
    }
    // Degrees run clockwise from the right, since y points down: -90 is the top. The arc leaves
    // out its own first point, so the way must already stand there, as `Way(218, 446)` does for a
    // centre at (218, 500) and radius 54.
    Way& arc(double x, double y, double radius, double from, double to) {
        double first = from * M_PI / 180, turn = (to - from) * M_PI / 180;
        // About one point for every 3 units: the O's 361 degrees at radius 54 give 114. The extra
        // degree makes its ends overlap.
        int count = std::max(2, int(std::ceil(std::abs(turn) * radius / 3)));
        for (int i = 1; i <= count; i++) {
            double a = first + turn * i / count;
            points.push_back({x + radius * std::cos(a), y + radius * std::sin(a)});
        }
        return *this;
    }
    Way& curve(Point a, Point b, Point to) { // with two handles
        // A copy, because `push_back` may move the vector's contents and leave a reference
        // dangling.
        const Point from = points.back();
        constexpr int COUNT = 16;
        for (int i = 1; i <= COUNT; i++) {
            double t = double(i) / COUNT, u = 1 - t;
            auto mix = [&](double p, double q, double r, double s) {
                return u * u * u * p + 3 * u * u * t * q + 3 * u * t * t * r + t * t * t * s;
            };
            points.push_back({mix(from.x, a.x, b.x, to.x), mix(from.y, a.y, b.y, to.y)});
        }
        return *this;
    }
    operator Points() const { return points; }

private:
    Points points;
};

double distance(Point a, Point b) { return std::hypot(a.x - b.x, a.y - b.y); }

double length(const Points& way) {
    double sum = 0;
    for (size_t i = 1; i < way.size(); i++) sum += distance(way[i - 1], way[i]);
    return sum;
}

// Keeps whole pieces while `reach` lasts and cuts the last one: of two pieces of 10, a reach of 15
// keeps the first and half of the second. The way must have a point; a reach of 0 leaves just that
// point.
Points firstPart(const Points& way, double reach) {
    Points part{way.front()};
    for (size_t i = 1; i < way.size() && reach > 0; i++) {
        double piece = distance(way[i - 1], way[i]), cut = std::min(1.0, reach / piece);
        part.push_back(
            {way[i - 1].x + (way[i].x - way[i - 1].x) * cut, way[i - 1].y + (way[i].y - way[i - 1].y) * cut});
        reach -= piece;
    }
    return part;
}

// The area that a broad pen covers, with flat ends and sharp corners.
Points inked(const Points& way) {
    // A single point has no direction, so a stroke that has hardly begun shows no ink.
    if (way.size() < 2) return {};
    Points left, right;
    for (size_t i = 0; i < way.size(); i++) {
        Point a = way[i ? i - 1 : 0], b = way[i], c = way[std::min(i + 1, way.size() - 1)];
        auto across = [](Point from, Point to) {
            double l = std::max(1e-9, distance(from, to));
            return Point{-(to.y - from.y) / l, (to.x - from.x) / l};
        };
        // The directions across the pieces before and after this point. An end has only one piece
        // and uses it twice, which makes it flat.
        Point n1 = i ? across(a, b) : across(b, c), n2 = i + 1 < way.size() ? across(b, c) : n1;
        Point middle{n1.x + n2.x, n1.y + n2.y};
        // Keeps the width around corners. On a straight way the sum has length 2, so the shift is
        // 2 * 22 / 4 = 11; at a right angle it is about 15.6, the distance to the sharp corner.
        // The lower limit of 0.2 keeps very sharp turns from growing long spikes.
        double reach = PEN / std::max(0.2, middle.x * middle.x + middle.y * middle.y);
        left.push_back({b.x + middle.x * reach, b.y + middle.y * reach});
        right.push_back({b.x - middle.x * reach, b.y - middle.y * reach});
    }
    // Down one side and back along the other; without the reversal the outline would cross itself.
    left.insert(left.end(), right.rbegin(), right.rend());
    return left;
}

// The delay counts from the start of the schedule; both times are in its seconds.
struct Plan {
    Points way;
    double delay, duration;
};

// From the second letter on: the first O, then W, M, O, N and T. What sticks out above and below is cut off.
const std::vector<Plan>& plans() {
    // Built at the first call and shared by later logos, which copy the ways out of it.
    static const std::vector<Plan> all = {
        {Way(218, 446).arc(218, 500, 54, -90, 271), 0.55, 0.5},
        {Way(291, 420).line(333, 562).line(370, 438).line(407, 562).line(449, 420), 0.85, 0.4},
        {Way(478, 580).line(478, 432), 1.1, 0.2},
        {Way(472, 421).line(534, 540), 1.25, 0.18},
        {Way(512.6, 499).line(534, 540).line(590, 436).line(590, 580), 1.35, 0.18}, // starts on the last one's ink
        {Way(676, 446).arc(676, 500, 54, -90, 271), 1.45, 0.45},
        {Way(763, 580).line(763, 420), 1.8, 0.18},
        {Way(757, 411).line(849, 589), 1.9, 0.2},
        {Way(843, 580).line(843, 420), 2.0, 0.35},
        {Way(862, 446).line(904, 446), 2.3, 0.12},
        {Way(903, 446).line(966, 446), 2.35, 0.2},
        {Way(914, 440).line(914, 526), 2.45, 0.3},
        {Way(914, 525).line(914, 580), 2.7, 0.18}};
    return all;
}

Points starPoints() {
    Points points;
    for (int i = 0; i < 10; i++) {
        // Corners 36 degrees apart, by turns far out and near in, the first one straight up. The
        // centre is at 0, so the star turns about its middle.
        double a = i * M_PI / 5, radius = i % 2 ? 13.5 : 28;
        points.push_back({radius * std::sin(a), -radius * std::cos(a)});
    }
    return points;
}

// A group whose origin is the point that it turns and grows about.
Ref<Group> pivot(Group& parent, double x, double y) {
    Ref<Group> group = parent.add<Group>();
    group->x = x;
    group->y = y;
    return group;
}

void shape(Group& parent, Points points, Color color) {
    // The tables hold places on the sheet; this makes them relative to the parent. For the bowl at
    // (123, 509), the point (72, 498) becomes (-51, -11). Only the parent's own position is taken
    // off, so it must be a direct child of the sheet.
    for (Point& p : points) p = {p.x - parent.x, p.y - parent.y};
    parent.add<Polygon>(std::move(points))->fill = color;
}

} // namespace

TitleLogo::TitleLogo(const Options& options) : options_(options), scale_(options.width / WIDTH) {
    x = options.x.value_or(engine::app::contentWidth() / 2);
    y = options.y.value_or(engine::app::contentHeight() / 2);
    Ref<Group> design = add<Group>();
    design->xScale = design->yScale = scale_;
    // Puts the sheet's middle, (501, 520), on the logo's own origin. A width of 465 gives a scale
    // of 0.5 and a shift of -250.5 and -260.
    design->x = -(LEFT + WIDTH / 2) * scale_;
    design->y = -(TOP + HEIGHT / 2) * scale_;
    // Later parts lie on top: the string over the letters, the star over the string.
    buildWord(design);
    buildGuitar(design);
    string_ = design->add<Polyline>(Points{}, engine::Stroke{.paint = options.starColor, .width = 4.5});
    star_ = design->add<Polygon>(starPoints());
    star_->fill = options.starColor;
    // The centre of the first O.
    star_->x = 218;
    star_->y = 500;
    Ref<Rect> area = design->add<Rect>(WIDTH, HEIGHT);
    area->x = LEFT + WIDTH / 2;
    area->y = TOP + HEIGHT / 2;
    // Unseen, yet it hears a tap anywhere on the sheet, also between the letters.
    area->alpha = 0;
    area->takesWhenHidden = true;
    area->onTap([self = Ref<TitleLogo>(*this)](const engine::Tap&) {
        self->finish();
        return true;
    });
    // Sets the parts to their state at time 0, so that the finished shapes don't show before the
    // first frame.
    showAt(0);
}

void TitleLogo::buildWord(Group& design) {
    Ref<Group> band = design.add<Group>();
    band->clip = engine::Box{0, BAND_TOP, 1000, BAND_HEIGHT};
    for (const Plan& plan : plans()) {
        // Starts without points; `showStrokes` gives it a new outline at every step.
        Ref<Polygon> ink = band->add<Polygon>(Points{});
        ink->fill = options_.color;
        strokes_.push_back({plan.way, plan.delay, plan.duration, ink});
    }
}

// The guitar is a G and an L: the G hangs on its neck, and the neck's foot runs on under the O.
void TitleLogo::buildGuitar(Group& design) {
    const Color color = options_.color;
    // The pivot lies on the neck, so that the bowl widens out of it to the left.
    bowl_ = pivot(design, 123, 509);
    shape(bowl_,
          inked(Way(104, 474)
                    .curve({99, 456}, {90, 446}, {76, 446})
                    .curve({56, 446}, {46, 466}, {46, 500})
                    .curve({46, 534}, {56, 554}, {76, 554})
                    .curve({92, 554}, {102, 546}, {102, 530})
                    .line(102, 509)),
          color);
    shape(bowl_, {{72, 498}, {123, 498}, {123, 520}, {72, 520}}, color);
    foot_ = pivot(design, NECK_X, 581);
    shape(foot_, {{122, 573}, {292, 573}, {286, 590}, {122, 590}}, color);

    // Hung at its top, so that the growing height pushes the neck downwards.
    neck_ = pivot(design, NECK_X, NECK_TOP);
    shape(neck_,
          {{121.8, 442},
           {118, 430},
           {112.5, 405},
           {114, 396},
           {122, 392},
           {133, 395},
           {144, 392},
           {152, 396},
           {153.5, 405},
           {148, 430},
           {144.2, 442},
           {144.2, 590},
           {121.8, 590}},
          color);
    tip_ = pivot(design, NECK_X, 399);
    // Repeats the neck's points from 405 upwards in the star's colour; change both tables
    // together.
    shape(tip_,
          {{112.5, 405}, {114, 396}, {122, 392}, {133, 395}, {144, 392}, {152, 396}, {153.5, 405}, {133, 401}},
          options_.starColor);
    for (double y : {442.0, 467.0, 479.0, 523.0, 538.0, 552.0}) {
        // The first bar is the nut. `showGuitar` and `flourish` also know it by its place at the
        // front, so it must stay first.
        bool nut = frets_.empty();
        Ref<Rect> bar = design.add<Rect>(nut ? 22 : 22.5, nut ? 4 : 3.5);
        bar->x = NECK_X;
        bar->y = y;
        bar->fill = nut ? options_.starColor : options_.fretColor;
        frets_.push_back({bar, y});
    }
    for (int side : {-1, 1})
        for (int i = 0; i < 3; i++) {
            Ref<Rect> bar = design.add<Rect>(9, 4.2, 0.45 * 4.2);
            double y = 428 - i * 9.0;
            // The peg turns and grows about a point 2 units from the inner end of its 9.
            bar->anchorX = 2 / 9.0;
            bar->x = NECK_X + side * (15.4 + i * 1.9);
            bar->y = y;
            bar->fill = color;
            double rest = side < 0 ? 180 - 12 : 12; // upright to the headstock's edges
            // The left pegs start at 0.27, 0.32 and 0.37, the right ones 0.03 later each.
            pegs_.push_back({bar, rest, (side < 0 ? 0.27 : 0.30) + 0.05 * i});
            bar->rotation = rest;
        }
}

// ---- the schedule

void TitleLogo::showStrokes(double time) {
    for (Stroke& stroke : strokes_) {
        double part = clamp((time - stroke.delay) / stroke.duration);
        // Opaque by the middle of the stroke's time.
        stroke.ink->alpha = clamp((time - stroke.delay) / (stroke.duration / 2));
        // The ink is made anew from the part of the way drawn so far. The first O at 0.8 seconds
        // is half through its time, and so half a ring.
        stroke.ink->points = part > 0 ? inked(firstPart(stroke.way, even(part) * length(stroke.way))) : Points{};
    }
}

void TitleLogo::showGuitar(double time) {
    auto size = [](Ref<Object> object, double x, double y) {
        object->xScale = std::max(SMALLEST, x);
        object->yScale = std::max(SMALLEST, y);
    };
    // `edge` is how far down the neck has come. Halfway, at 0.125 seconds, it is at 491: the bars
    // at 442, 467 and 479 show, the one at 523 doesn't yet.
    double grown = even(clamp(time / 0.25)), edge = NECK_TOP + NECK_LENGTH * grown;
    size(neck_, 1, grown);
    neck_->alpha = clamp(time / 0.1);
    for (const Fret& fret : frets_) fret.bar->alpha = edge < fret.y ? 0 : &fret == &frets_.front() ? 1 : 0.9;

    double part = clamp((time - 0.15) / 0.35);
    // Only the width grows; the foot and the tip below grow both ways and overshoot.
    size(bowl_, even(part), 1);
    bowl_->alpha = clamp(3 * part);
    part = clamp((time - 0.45) / 0.2);
    size(foot_, pop(part), pop(part));
    foot_->alpha = clamp(3 * part);
    part = clamp((time - 0.3) / 0.18);
    size(tip_, pop(part), pop(part));
    tip_->alpha = part;
    for (const Peg& peg : pegs_) {
        part = clamp((time - peg.start) / 0.15);
        size(peg.bar, pop(part), 1);
        peg.bar->alpha = part;
    }
}

void TitleLogo::showStar(double time) {
    double part = clamp((time - 3.15) / 0.7), grown = quick(part);
    // Grows to 1.06 at 45% of its time, then settles to 1. Both branches give 1.06 where they
    // meet, so there is no jump.
    double size = part < 0.45 ? grown / quick(0.45) * 1.06 : 1.06 - 0.06 * even((part - 0.45) / 0.55);
    star_->xScale = star_->yScale = std::clamp(size, SMALLEST, 1.06);
    // A fifth of a turn, after which a star of five points looks the same.
    star_->rotation = -72 * (1 - grown);
    star_->alpha = clamp(3 * part);
    // The string sounds as the star reaches its largest, about 3.47 seconds in. During `finish`
    // this is skipped, because `finish` decides about the pluck itself.
    if (part >= 0.45 && !plucked_ && !finished_) pluck(9);
}

void TitleLogo::showAt(double time) {
    showStrokes(time);
    showGuitar(time);
    // Once plucked, the string belongs to the vibration; drawing it here as well would flatten it
    // in between.
    if (!plucked_) drawString(drawn(clamp((time - 2.85) / 0.4)));
    showStar(time);
}

void TitleLogo::start() {
    Ref<TitleLogo> self(*this);
    if (options_.speed <= 0) {
        // Without an animation the end still comes by a timer, so that `new_` has returned the
        // logo before `onComplete` is heard.
        clock_ = engine::after(1, [self] { self->finish(); });
        return;
    }
    started_ = 0;
    clock_ = engine::eachFrame([self](double now) {
        // Zero means that no frame has come yet; the schedule counts from the first one.
        if (!self->started_) self->started_ = now;
        // `speed` stretches the schedule: at 2 it lasts 7.7 seconds instead of 3.85.
        double time = (now - self->started_) / 1000 / self->options_.speed;
        if (time >= END) {
            self->finish();
            return false;
        }
        self->showAt(time);
        return true;
    });
}

void TitleLogo::finish() {
    // The clock, a tap and the timer in `start` all lead here, and only the first has an effect.
    if (finished_) return;
    // Set before `showAt`, whose star would otherwise pluck the string by itself.
    finished_ = true;
    engine::cancel(clock_);
    showAt(END);
    // Exact values, since (3.85 - 3.15) / 0.7 may miss 1 by a rounding error; the spin starts from
    // this 0.
    star_->xScale = star_->yScale = 1;
    star_->rotation = 0;
    // True when a tap came before the star had landed. The string is then drawn whole and plucked,
    // or left still if there is no animation.
    if (!plucked_) {
        drawString(1);
        if (options_.speed > 0) pluck(9);
        plucked_ = true;
    }
    if (options_.idle)
        idle_ = engine::every(7000, 0, [self = Ref<TitleLogo>(*this)](int) {
            if (!self->vibration_) self->pluck(4.5);
        });
    if (options_.spin > 0)
        engine::move(star_, {.rotation = 360}, {.time = options_.spin * 1000, .easing = ease::linear, .times = 0});
    // Comes last, so that a handler that calls `destroy` finds the idle timer and the spin already
    // there to be stopped.
    if (options_.onComplete) options_.onComplete();
}

void TitleLogo::destroy() {
    if (destroyed_) return;
    // Marking it finished as well keeps a late tap from starting the idle timer and the spin
    // again.
    finished_ = destroyed_ = true;
    // The clock, vibration and idle handlers each hold a reference to the logo, so they are
    // stopped before it is removed.
    for (engine::Timer timer : {clock_, vibration_, idle_}) engine::cancel(timer);
    for (engine::Timer timer : flashes_) engine::cancel(timer);
    engine::cancelMotions(star_);
    for (const Peg& peg : pegs_) engine::cancelMotions(peg.bar);
    remove();
}

double TitleLogo::viewHeight() const { return HEIGHT * scale_; }

// ---- the string

// Up to `part` of its length, moved down by `offset` of the place along it.
void TitleLogo::drawString(double part, const std::function<double(double)>& offset) {
    Points points;
    for (int i = 0; i <= STRING_SEGMENTS && part > 0; i++) {
        // The last point falls exactly on `part`: for 0.51 the points go up to 24/48 and then to
        // 0.51 instead of 25/48. A part of 0 leaves no points.
        double u = std::min(double(i) / STRING_SEGMENTS, part);
        points.push_back(
            {STRING_LEFT + (STRING_RIGHT - STRING_LEFT) * u, STRING_Y + (i && offset ? offset(u) : 0)});
        if (u >= part) break;
    }
    string_->points = std::move(points);
}

void TitleLogo::flourish() {
    Ref<TitleLogo> self(*this);
    for (size_t i = 0; i < pegs_.size(); i++) {
        auto [bar, rest, start] = pegs_[i];
        engine::cancelMotions(bar);
        // Back to rest first, so that a twist cut off by the next pluck doesn't add to it.
        bar->rotation = rest;
        auto back = [bar = bar, rest = rest] {
            engine::move(bar, {.rotation = rest}, {.time = 220, .easing = ease::outBack});
        };
        // The pegs follow one another by 25, the first after 25 and the sixth after 150; each
        // springs back when its twist is done.
        engine::move(bar, {.rotation = rest + 14},
                     {.time = 110, .delay = 25.0 * double(i + 1), .easing = ease::outQuad, .done = back});
    }
    // A pluck adds ten timers, two for each of five frets, so the list is emptied at the eighth.
    // The earlier ones have run by then: they end within 495, and idle plucks are 7000 apart.
    if (flashes_.size() > 60) flashes_.clear();
    // Starts behind the nut, which keeps its colour. The light runs down the neck: the first fret
    // has it from 55 to 275, the second from 110 to 330.
    for (size_t i = 1; i < frets_.size(); i++) {
        Ref<Rect> bar = frets_[i].bar;
        auto paint = [&](double delay, Color color) {
            flashes_.push_back(engine::after(delay, [bar, color] { bar->fill = color; }));
        };
        paint(55.0 * double(i), options_.starColor);
        paint(55.0 * double(i) + 220, options_.fretColor);
    }
}

void TitleLogo::pluck(double amplitude) {
    plucked_ = true;
    flourish();
    // One vibration at a time; two would draw the same string in turns.
    engine::cancel(vibration_);
    struck_ = 0;
    vibration_ = engine::eachFrame([self = Ref<TitleLogo>(*this), amplitude](double now) {
        if (!self->struck_) self->struck_ = now;
        double t = (now - self->struck_) / 1000;
        // By now the swing has faded to about half a percent, so straightening the string doesn't
        // show. The 0 tells the idle timer that the string is at rest.
        if (t > 2.2) {
            self->drawString(1);
            self->vibration_ = 0;
            return false;
        }
        // Swells within 0.03 seconds, so that the string doesn't jump, then dies away.
        double a = amplitude * std::exp(-t / 0.42) * std::min(1.0, t / 0.03);
        // The whole string swings 4.6 times a second, and its halves swing against each other at
        // twice that, more weakly. Both sines are 0 at the ends, which therefore stay in place.
        self->drawString(1, [=](double u) {
            return a * (std::sin(M_PI * u) * std::cos(2 * M_PI * 4.6 * t) +
                        0.28 * std::sin(2 * M_PI * u) * std::cos(2 * M_PI * 9.2 * t + 0.6));
        });
        return true;
    });
}

Ref<TitleLogo> new_(Group& parent, const Options& options) {
    Ref<TitleLogo> logo = parent.add<TitleLogo>(options);
    // Without this call the logo would stay at time 0 until a tap finishes it.
    logo->start();
    return logo;
}

} // namespace game::ui::glowmontlogo
