/*
 * Plays an opening in which a signature is written in white on black, then tells the caller that
 * it is over. play() builds the layers and starts a frame callback and a closing timer; on each
 * frame writeOn() draws as much ink as the elapsed time calls for. With motion switched off, the
 * finished signature just fades in and out. Closing and skipping both end in finish(), which
 * clears up and calls back at most once. Everything shares the single object `now`, so there is
 * one run at a time.
 */
#include "ui/intro.h"

#include "engine/shapes.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "ui/intro_sign.h"
#include "ui/motion.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace game::ui::intro {

namespace ease = engine::ease;
using engine::Polyline;

namespace {

constexpr const char* TAG = "sign";
constexpr double SKIP_GUARD = 1000;

double scaled(double milliseconds) { return std::round(milliseconds * TIME_SCALE); }

// When a line is written, and how long its ink takes to show. Seconds, before SPEED.
struct Schedule {
    double delay, duration, fade;
};
// The second line begins at 1.25, just before the first ends at 1.3. Further lines would share the
// last entry.
constexpr Schedule SCHEDULE[] = {{0, 1.3, 0.5}, {1.25, 2.6, 0.6}};

struct InkLine {
    Ref<Group> group;
    std::vector<Ref<Polyline>> strokes;
    double start = 0, duration = 0, fade = 0;
};

struct Intro {
    Ref<Group> overlay, signature;
    Ref<Rect> black;
    std::vector<InkLine> lines;
    std::vector<engine::Timer> timers;
    engine::Timer frames = 0;
    double start = 0;
    // True until play() starts a run, so that cancel() before it does nothing.
    bool finished = true;
    std::function<void()> onDone;
} now;

void finish(bool tell) {
    if (now.finished) return;
    now.finished = true;
    for (engine::Timer timer : now.timers) engine::cancel(timer);
    engine::cancel(now.frames);
    engine::cancelMotions(TAG);
    if (now.overlay) now.overlay->remove();
    // The callback is taken out of `now` before it runs, and it is dropped unheard when tell is
    // false.
    if (std::function<void()> done = std::exchange(now.onDone, {}); tell && done) done();
}

void addInk() {
    theme::ScreenRect screen = theme::screen();
    double scale = std::min(0.78 * screen.width, 420.0) / intro_sign::width;
    now.signature = now.overlay->add<Group>();
    now.signature->x = screen.centerX;
    now.signature->y = screen.centerY - 14;
    now.lines.clear();
    for (size_t i = 0; i < intro_sign::lines().size(); i++) {
        const Schedule& schedule = SCHEDULE[std::min(i, std::size(SCHEDULE) - 1)];
        auto time = [](double seconds) { return scaled(std::round(seconds * SPEED * 1000)); };
        InkLine line{.group = now.signature->add<Group>(),
                     .start = time(schedule.delay),
                     .duration = time(schedule.duration),
                     .fade = time(schedule.fade)};
        line.group->xScale = line.group->yScale = scale;
        line.group->alpha = 0;
        for (size_t k = 0; k < intro_sign::lines()[i].strokes.size(); k++) {
            engine::Stroke pen{.paint = engine::WHITE, .width = intro_sign::stroke};
            line.strokes.push_back(line.group->add<Polyline>(std::vector<engine::Point>{}, pen));
        }
        now.lines.push_back(std::move(line));
    }
}

// Shows the line as far as the pen has come; ink never goes back.
void write(InkLine& line, const intro_sign::Line& sign, double length) {
    for (size_t i = 0; i < sign.strokes.size(); i++) {
        const intro_sign::Stroke& stroke = sign.strokes[i];
        // Relies on the strokes being sorted by start: the first one not yet reached ends the
        // search.
        if (stroke.start >= length) return;
        // The points lie one STEP apart and the first shows at once: 2.5 steps into a stroke, 2 +
        // 1 = 3 points are visible.
        size_t reached = size_t((length - stroke.start) / intro_sign::STEP) + 1;
        size_t shown = std::min(stroke.points.size(), reached);
        if (shown + (shown == 1) <= line.strokes[i]->points->size()) continue;
        std::vector<engine::Point> points(stroke.points.begin(), stroke.points.begin() + long(shown));
        if (shown == 1) points.push_back(points.front()); // a dot is a line without length
        line.strokes[i]->points = std::move(points);
    }
}

bool writeOn(double time) {
    double elapsed = time - now.start;
    for (size_t i = 0; i < now.lines.size(); i++) {
        InkLine& line = now.lines[i];
        double part = (elapsed - line.start) / line.duration;
        if (part <= 0) continue;
        line.group->alpha = std::min(1.0, (elapsed - line.start) / line.fade);
        const intro_sign::Line& sign = intro_sign::lines()[i];
        // The extra STEP carries the pen past the end, so that rounding can't hold back the last
        // point, nor the test in write() a stroke that starts at the very end.
        write(line, sign, ease::inOutCubic(std::min(1.0, part)) * (sign.length + intro_sign::STEP));
    }
    return true;
}

void fadeAway(Ref<Object> object, double time, engine::Easing easing, double delay = 0) {
    engine::move(
        object, {.alpha = 0},
        {.time = scaled(time), .delay = scaled(delay), .easing = easing, .tag = TAG, .done = [] { finish(true); }});
}

// Before scaling, the signature is gone after 360 ms, while the black waits 240 and fades for 440.
// It is therefore the last to end, at 680, and its fade is the one that calls finish().
void close() {
    engine::cancel(now.frames);
    engine::move(now.signature, {.xScale = 1.03, .yScale = 1.03, .alpha = 0},
                 {.time = scaled(360), .easing = ease::outQuad, .tag = TAG});
    fadeAway(now.black, 440, ease::inOutQuad, 240);
}

void skip() {
    if (now.finished || engine::clock::running() - now.start < scaled(SKIP_GUARD)) return;
    // Stops a closing that is already under way, so that the overlay fades as a whole from
    // whatever it shows. The frame callback runs on until finish().
    engine::cancelMotions(TAG);
    fadeAway(now.overlay, 220, ease::outQuad);
}

void later(double delay, std::function<void()> work) {
    // Kept so that finish() can cancel whatever is still waiting.
    now.timers.push_back(engine::after(scaled(delay), std::move(work)));
}

} // namespace

void play(Group& parent, std::function<void()> onDone) {
    // A later call shows nothing and reports back at once, so the caller can go on in the same
    // way.
    if (played) {
        if (onDone) onDone();
        return;
    }
    played = true;
    now = Intro{.start = engine::clock::running(), .finished = false, .onDone = std::move(onDone)};

    theme::ScreenRect screen = theme::screen();
    now.overlay = parent.add<Group>();
    now.black = now.overlay->add<Rect>(screen.width + 8, screen.fullHeight + 8);
    now.black->x = screen.centerX;
    now.black->y = (screen.fullTop + screen.fullBottom) / 2;
    now.black->fill = engine::BLACK;
    now.black->onTouch([](const engine::Touch& touch) {
        if (touch.phase == engine::Touch::ENDED) skip();
        return true;
    });
    // Added after the black, so that the signature lies on top of it.
    addInk();

    if (motion::enabled()) {
        now.frames = engine::eachFrame(writeOn);
        later(DURATION - 550, close);
        return;
    }
    for (size_t i = 0; i < now.lines.size(); i++) {
        now.lines[i].group->alpha = 1;
        write(now.lines[i], intro_sign::lines()[i], intro_sign::lines()[i].length + intro_sign::STEP);
    }
    now.signature->alpha = 0;
    engine::move(now.signature, {.alpha = 1}, {.time = scaled(400), .easing = ease::outQuad, .tag = TAG});
    // The fade of 400 starts 400 early, so the calm version lasts CALM_DURATION in all, before
    // scaling.
    later(CALM_DURATION - 400, [] { fadeAway(now.overlay, 400, ease::outQuad); });
}

void cancel() { finish(false); }

} // namespace game::ui::intro
