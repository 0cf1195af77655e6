// Timers, frames, transitions and clocks. Times are milliseconds.
//
//     after(550, [=] { icon->capture(); });
//     move(card, {.y = 100, .alpha = 1}, {.time = 170, .easing = ease::outQuad});
//
// What a scene starts, also in an answer that it gets, ends with it; `Owner::NONE` lets it live on.
#pragma once

#include "engine/display.h"

#include <optional>

namespace engine {

enum class Owner { SCENE, NONE };

using Timer = uint64_t; // 0 is no timer

Timer after(double delay, std::function<void()> work, Owner owner = Owner::SCENE);
// `times` 0 = for ever. The function gets the count of its calls, from 1.
Timer every(double interval, int times, std::function<void(int)> work, Owner owner = Owner::SCENE);
void cancel(Timer timer); // also from inside itself; harmless when it has ended

// 30 times a second on any display, with the running milliseconds; answer false to end it.
Timer eachFrame(std::function<bool(double now)> work, Owner owner = Owner::SCENE);

using Easing = double (*)(double t); // 0 to 1 in, 0 to 1 out; may overshoot

namespace ease {
double linear(double t);
double inQuad(double t);
double outQuad(double t);
double inOutQuad(double t);
double outCubic(double t);
double inOutCubic(double t);
double outQuart(double t);
double inOutExpo(double t);
double inOutSine(double t);
double outBack(double t);
double continuousLoop(double t); // to the target and back within the time
} // namespace ease

// Where a transition leads; what isn't named stays as it is. Sizes and colours need an object that has them.
struct Target {
    std::optional<double> x, y, xScale, yScale, rotation, alpha, width, height, radius;
    std::optional<Color> fill;
};

struct Course {
    double time = 500, delay = 0;
    std::function<double(double)> easing = ease::inOutQuad;
    int times = 1;             // 0 = for ever
    bool thereAndBack = false; // and back again in the same time
    bool by = false;           // the target's numbers are added to the present ones
    std::string tag;
    std::function<void()> done;
    Owner owner = Owner::SCENE;
};

using Motion = uint64_t;
Motion move(Ref<Object> object, const Target& target, Course course = {});
void cancelMotion(Motion motion);
void cancelMotions(Ref<Object> object);
void cancelMotions(const std::string& tag);
void finishMotions(Ref<Object> object); // jumps to the end at once, with `done`

namespace clock {
double running();  // milliseconds since the start; virtual without a window
int64_t seconds(); // since 1970
int utcOffset();   // minutes
// Local time by a pattern of the C library's kind ("%H:%M"); names of days and months are English.
std::string text(const std::string& pattern, int64_t seconds = clock::seconds());
} // namespace clock

} // namespace engine
