// One queue for all that waits: timers lie in the order in which they are due, frames on a grid of 60 places a
// second between them, of which every second one is used unless somebody wants it smooth. Transitions and frame
// handlers run with the frames.
#include "engine/time.h"

#include "engine/inside.h"
#include "engine/pace.h"
#include "engine/shapes.h"
#include "engine/text.h"

#include <chrono>
#include <cmath>
#include <ctime>
#include <limits>
#include <map>
#include <unordered_map>
#include <utility>

namespace engine {

namespace {

constexpr double FRAME = 1000.0 / 30, PLACE = FRAME / 2;
constexpr double NEVER = std::numeric_limits<double>::infinity();

// A frame handler that has run this long is taken for endless, and so is what goes on in a chain (each timer or
// transition started by the one before) that has lasted this long: scripts don't wait for them.
constexpr double ENDLESS_FRAMES = 3000, ENDLESS_CHAIN = 10000;

struct Waiting {
    double due = 0, interval = 0;
    int times = 1, calls = 0; // times 0 = for ever
    double since = 0;         // when its chain began
    bool endless = false;
    uint64_t owner = 0;    // the scene whose code it is ...
    bool outlives = false; // ... and that it doesn't end with
    std::function<void(int)> work;
};

struct FrameHandler {
    double started = 0, since = 0;
    uint64_t owner = 0;
    std::function<bool(double)> work;
};

struct Moving {
    Ref<Object> object;
    Target target, from;
    Course course;
    double asked = 0, start = 0; // `start` is after the delay
    double since = 0;
    bool seen = false, begun = false, endless = false;
    uint64_t owner = 0;
};

struct State {
    double now = 0;
    bool real = false;
    std::chrono::steady_clock::time_point zero = std::chrono::steady_clock::now();
    uint64_t nextId = 1;
    std::unordered_map<Timer, Waiting> timers;
    std::map<std::pair<double, Timer>, Timer> queue; // of the same moment, the one started first runs first
    std::map<Timer, FrameHandler> frames;
    std::map<Motion, Moving> motions;
    double chain = -1;            // start of the running callback's chain; below 0: none runs
    int64_t date = time(nullptr); // seconds since 1970 when the running clock began
    int64_t frame = 0;            // place of the last frame
    int smooth = 0;               // how many want all places
    uint64_t painted = 0;
    std::function<void()> paint;
};

State& state() {
    static State it;
    return it;
}

double sinceNow() { return state().chain >= 0 ? state().chain : clock::running(); }
bool endlessNow() { return clock::running() - sinceNow() >= ENDLESS_CHAIN; }

uint64_t ownerFor(Owner owner) { return owner == Owner::NONE ? 0 : inside::ownerNow(); }

// Runs a callback as part of its chain.
inside::Ended run(double since, uint64_t owner, const char* what, const std::function<void()>& work) {
    double before = state().chain;
    state().chain = since;
    inside::Ended ended = inside::call(owner, what, work);
    state().chain = before;
    return ended;
}

void enqueue(Timer id, Waiting& timer, double due) {
    timer.due = due;
    state().queue[{due, id}] = id;
}

// ---- transitions

std::optional<Color> fillOf(const Object& object) {
    const Paint* paint = nullptr;
    if (auto* shape = dynamic_cast<const Shape*>(&object)) paint = &shape->fill.get();
    if (auto* label = dynamic_cast<const Label*>(&object)) paint = &label->fill.get();
    if (auto* image = dynamic_cast<const Image*>(&object)) return image->tint.get();
    if (const Color* color = paint ? std::get_if<Color>(paint) : nullptr) return *color;
    return {};
}

void setFill(Object& object, const Color& color) {
    if (auto* shape = dynamic_cast<Shape*>(&object)) shape->fill = color;
    if (auto* label = dynamic_cast<Label*>(&object)) label->fill = color;
    if (auto* image = dynamic_cast<Image*>(&object)) image->tint = color;
}

Property<double>* radiusOf(Object& object) {
    if (auto* rect = dynamic_cast<Rect*>(&object)) return &rect->radius;
    if (auto* circle = dynamic_cast<Circle*>(&object)) return &circle->radius;
    return nullptr;
}

// Notes where the object stands now for all that the target names.
Target readStart(Object& object, const Target& target) {
    Target from;
    if (target.x) from.x = object.x;
    if (target.y) from.y = object.y;
    if (target.xScale) from.xScale = object.xScale;
    if (target.yScale) from.yScale = object.yScale;
    if (target.rotation) from.rotation = object.rotation;
    if (target.alpha) from.alpha = object.alpha;
    if (target.width) from.width = object.width();
    if (target.height) from.height = object.height();
    if (target.radius)
        if (Property<double>* radius = radiusOf(object)) from.radius = *radius;
    if (target.fill) from.fill = fillOf(object).value_or(*target.fill);
    return from;
}

void apply(Object& object, const Moving& moving, double part) {
    const Target &from = moving.from, &to = moving.target;
    auto between = [&](const std::optional<double>& a, const std::optional<double>& b) {
        return moving.course.by ? *a + *b * part : *a + (*b - *a) * part;
    };
    auto set = [&](Property<double>& property, const std::optional<double>& a, const std::optional<double>& b) {
        if (a && b) property = between(a, b);
    };
    set(object.x, from.x, to.x);
    set(object.y, from.y, to.y);
    set(object.xScale, from.xScale, to.xScale);
    set(object.yScale, from.yScale, to.yScale);
    set(object.rotation, from.rotation, to.rotation);
    if (from.alpha) object.alpha = std::clamp(between(from.alpha, to.alpha), 0.0, 1.0);
    if (from.width || from.height)
        object.setSize(from.width ? std::max(0.0, between(from.width, to.width)) : object.width(),
                       from.height ? std::max(0.0, between(from.height, to.height)) : object.height());
    if (from.radius) *radiusOf(object) = std::max(0.0, between(from.radius, to.radius));
    if (from.fill) {
        auto mix = [&](double a, double b) { return std::clamp(a + (b - a) * part, 0.0, 1.0); };
        const Color &a = *from.fill, &b = *to.fill;
        setFill(object, {mix(a.r, b.r), mix(a.g, b.g), mix(a.b, b.b), mix(a.a, b.a)});
    }
}

// How far along its way a transition is at the end of each round.
double endPart(const Course& course) { return course.easing(course.thereAndBack ? 0 : 1); }

bool hidden(const Object& object) {
    for (const Object* at = &object; at; at = at->parent())
        if (!at->visible) return true;
    return false;
}

void stepMotion(Motion id, double now) {
    State& s = state();
    auto found = s.motions.find(id);
    if (found == s.motions.end()) return;
    Moving& moving = found->second;
    Object* object = moving.object.get();
    if (!object) {
        s.motions.erase(found);
        return;
    }
    // What was still built or loaded after the start must not eat the motion: it counts from its first frame.
    if (!std::exchange(moving.seen, true)) moving.start += std::max(0.0, now - moving.asked - FRAME);
    if (now < moving.start) return;
    if (!moving.begun) {
        moving.begun = true;
        moving.from = readStart(*object, moving.target);
    }
    const Course& course = moving.course;
    if (course.times <= 0 && hidden(*object)) return; // as in a scene that waits behind another
    double round = course.time * (course.thereAndBack ? 2 : 1);
    double rounds = round > 0 ? (now - moving.start) / round : NEVER;
    if (course.times > 0 ? rounds >= course.times : round <= 0) {
        apply(*object, moving, endPart(course));
        std::function<void()> done = course.done;
        double since = moving.since;
        uint64_t owner = moving.owner;
        s.motions.erase(found);
        if (done) run(since, owner, "end of a transition", done);
        return;
    }
    double t = rounds - std::floor(rounds);
    if (course.thereAndBack) t = t < 0.5 ? t * 2 : 2 - t * 2;
    apply(*object, moving, course.easing(t));
}

// ---- frames

double placeTime(int64_t place) { return place * PLACE; }

int64_t nextPlace() {
    const State& s = state();
    return s.smooth > 0 ? s.frame + 1 : (s.frame / 2 + 1) * 2;
}

// The last place that has passed.
int64_t placeNow() {
    const int64_t place = int64_t(std::floor(clock::running() / PLACE + 1e-9));
    return state().smooth > 0 ? place : place / 2 * 2;
}

bool needsFrames() {
    State& s = state();
    return !s.motions.empty() || !s.frames.empty() || (s.paint && inside::revision() != s.painted);
}

double nextFrame() { return needsFrames() ? placeTime(nextPlace()) : NEVER; }

void runMotions(double now) {
    State& s = state();
    std::vector<Motion> motions;
    for (auto& [id, moving] : s.motions) motions.push_back(id);
    for (Motion id : motions)
        // An easing of the caller's own may fail: the motion ends, the others go on.
        if (run(now, 0, "transition", [&] { stepMotion(id, now); }) != inside::Ended::WELL) s.motions.erase(id);
}

void runFrameHandlers(double now) {
    State& s = state();
    std::vector<Timer> handlers;
    for (auto& [id, handler] : s.frames) handlers.push_back(id);
    for (Timer id : handlers) {
        auto found = s.frames.find(id);
        if (found == s.frames.end()) continue;
        bool goesOn = true;
        auto work = found->second.work;
        auto ended = run(found->second.since, found->second.owner, "frame handler", [&] { goesOn = work(now); });
        if (!goesOn || ended == inside::Ended::GONE) s.frames.erase(id);
    }
}

void runFrame() {
    State& s = state();
    // A program that was held up goes on with the present frame and doesn't make up for the missed ones.
    s.frame = std::max(nextPlace(), placeNow());
    double now = s.real ? clock::running() : placeTime(s.frame);

    inside::call(0, "frame", [&] {
        runMotions(now);
        runFrameHandlers(now);
    });
    if (s.paint && inside::revision() != s.painted) {
        s.painted = inside::revision();
        s.paint();
    }
}

void runTimer(Timer id) {
    State& s = state();
    Waiting& timer = s.timers.at(id);
    int call = ++timer.calls;
    bool last = timer.times > 0 && call >= timer.times;
    auto work = timer.work;
    // One that is late doesn't make up for missed calls all at once.
    if (!last) enqueue(id, timer, std::max(timer.due + timer.interval, clock::running()));
    double since = timer.since;
    uint64_t owner = timer.owner;
    if (last) s.timers.erase(id);
    if (run(since, owner, "timer", [&] { work(call); }) == inside::Ended::GONE) cancel(id);
}

} // namespace

Timer every(double interval, int times, std::function<void(int)> work, Owner owner) {
    State& s = state();
    Timer id = s.nextId++;
    Waiting& timer = s.timers[id];
    timer.interval = std::max(1.0, interval);
    timer.times = std::max(0, times);
    timer.since = sinceNow();
    timer.endless = timer.times == 0 || endlessNow();
    timer.owner = inside::ownerNow();
    timer.outlives = owner == Owner::NONE;
    timer.work = std::move(work);
    enqueue(id, timer, clock::running() + timer.interval);
    return id;
}

Timer after(double delay, std::function<void()> work, Owner owner) {
    return every(
        delay, 1, [work = std::move(work)](int) { work(); }, owner);
}

void cancel(Timer id) {
    State& s = state();
    auto found = s.timers.find(id);
    if (found != s.timers.end()) {
        s.queue.erase({found->second.due, id});
        s.timers.erase(found);
    }
    s.frames.erase(id);
}

Timer eachFrame(std::function<bool(double)> work, Owner owner) {
    State& s = state();
    // The first frame after a rest comes with the grid's next place, not with all those that nobody needed.
    if (!needsFrames()) s.frame = std::max(s.frame, placeNow());
    Timer id = s.nextId++;
    s.frames[id] = {clock::running(), sinceNow(), ownerFor(owner), std::move(work)};
    return id;
}

Motion move(Ref<Object> object, const Target& target, Course course) {
    State& s = state();
    if (!object) return 0;
    if (!needsFrames()) s.frame = std::max(s.frame, placeNow());
    if (!course.easing) course.easing = ease::linear;
    Motion id = s.nextId++;
    Moving moving{object, target, {}, std::move(course)};
    moving.asked = clock::running();
    moving.start = moving.asked + std::max(0.0, moving.course.delay);
    moving.since = sinceNow();
    moving.endless = moving.course.times <= 0 || endlessNow();
    moving.owner = ownerFor(moving.course.owner);
    s.motions.emplace(id, std::move(moving));
    return id;
}

Smooth::Smooth() { state().smooth++; }
Smooth::~Smooth() { state().smooth = std::max(0, state().smooth - 1); } // the timers may have been forgotten since

bool Smooth::wanted() { return state().smooth > 0; }

void cancelMotion(Motion motion) { state().motions.erase(motion); }

void cancelMotions(Ref<Object> object) {
    std::erase_if(state().motions, [&](auto& entry) { return entry.second.object == object; });
}

void cancelMotions(const std::string& tag) {
    std::erase_if(state().motions, [&](auto& entry) { return entry.second.course.tag == tag; });
}

void finishMotions(Ref<Object> object) {
    State& s = state();
    std::vector<Motion> motions;
    for (auto& [id, moving] : s.motions)
        if (moving.object == object) motions.push_back(id);
    for (Motion id : motions) {
        auto found = s.motions.find(id);
        if (found == s.motions.end()) continue;
        Moving moving = std::move(found->second);
        s.motions.erase(found);
        Object* live = object.get();
        if (!live) return;
        if (!moving.begun) moving.from = readStart(*live, moving.target);
        apply(*live, moving, endPart(moving.course));
        if (moving.course.done) run(moving.since, moving.owner, "end of a transition", moving.course.done);
    }
}

double ease::linear(double t) { return t; }
double ease::inQuad(double t) { return t * t; }
double ease::outQuad(double t) { return t * (2 - t); }
double ease::inOutQuad(double t) { return t < 0.5 ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t); }
double ease::outCubic(double t) { return 1 - std::pow(1 - t, 3); }
double ease::inOutCubic(double t) { return t < 0.5 ? 4 * t * t * t : 1 - 4 * std::pow(1 - t, 3); }
double ease::outQuart(double t) { return 1 - std::pow(1 - t, 4); }
double ease::inOutExpo(double t) {
    if (t <= 0 || t >= 1) return t <= 0 ? 0 : 1;
    return t < 0.5 ? std::pow(2, 20 * t - 10) / 2 : 1 - std::pow(2, 10 - 20 * t) / 2;
}
double ease::inOutSine(double t) { return (1 - std::cos(M_PI * t)) / 2; }
double ease::outBack(double t) {
    constexpr double OVER = 1.70158; // goes a tenth of the way too far
    return 1 + (OVER + 1) * std::pow(t - 1, 3) + OVER * std::pow(t - 1, 2);
}
double ease::continuousLoop(double t) { return t < 0.5 ? inOutSine(t * 2) : inOutSine(2 - t * 2); }

double clock::running() {
    State& s = state();
    if (!s.real) return s.now;
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - s.zero).count();
}

int64_t clock::seconds() { return state().date + int64_t(clock::running() / 1000); }

int clock::utcOffset() {
    time_t now = clock::seconds();
    tm local{};
    localtime_r(&now, &local);
    return int(local.tm_gmtoff / 60);
}

std::string clock::text(const std::string& pattern, int64_t seconds) {
    static const locale_t english = newlocale(LC_ALL_MASK, "C", nullptr);
    time_t moment = seconds;
    tm local{};
    localtime_r(&moment, &local);
    char text[256];
    return {text, strftime_l(text, sizeof text, pattern.c_str(), &local, english)};
}

namespace inside {

void setDate(const std::string& date) {
    tm day{};
    day.tm_isdst = -1;
    day.tm_hour = 12;
    const char* end = strptime(date.c_str(), "%Y-%m-%d", &day);
    if (end && *end) strptime(end, " %H:%M", &day);
    state().date = (end ? mktime(&day) : time(nullptr)) - int64_t(clock::running() / 1000);
}

void forgetTimers() { state() = State(); }

void followRealTime() {
    State& s = state();
    s.real = true;
    s.zero = std::chrono::steady_clock::now();
}

bool hasWindow() { return state().real; }

void setFramePainter(std::function<void()> paint) { state().paint = std::move(paint); }

double nextDue() {
    State& s = state();
    if (left()) return NEVER;
    double timer = s.queue.empty() ? NEVER : s.queue.begin()->first.first;
    return std::min(timer, nextFrame());
}

void runUntil(double until) {
    State& s = state();
    while (!left()) {
        double timer = s.queue.empty() ? NEVER : s.queue.begin()->first.first;
        double frame = nextFrame();
        double due = std::min(timer, frame);
        if (due > until) break;
        s.now = std::max(s.now, due);
        if (frame <= timer) {
            runFrame();
        } else {
            Timer id = s.queue.begin()->second;
            s.queue.erase(s.queue.begin());
            runTimer(id);
        }
    }
    s.now = std::max(s.now, until);
}

bool onlyEndless() {
    State& s = state();
    if (left()) return true;
    for (auto& [id, timer] : s.timers)
        if (!timer.endless) return false;
    for (auto& [id, moving] : s.motions)
        if (!moving.endless) return false;
    for (auto& [id, handler] : s.frames)
        if (clock::running() - handler.started < ENDLESS_FRAMES) return false;
    return true;
}

void endOwner(uint64_t owner) {
    State& s = state();
    if (owner == 0) return;
    auto ends = [&](const Waiting& timer) { return timer.owner == owner && !timer.outlives; };
    std::erase_if(s.queue, [&](auto& entry) { return ends(s.timers.at(entry.second)); });
    std::erase_if(s.timers, [&](auto& entry) { return ends(entry.second); });
    std::erase_if(s.frames, [&](auto& entry) { return entry.second.owner == owner; });
    std::erase_if(s.motions, [&](auto& entry) { return entry.second.owner == owner; });
}

} // namespace inside
} // namespace engine
