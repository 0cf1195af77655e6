// Where a finger goes: to the objects under it, to the one that captured it, or to the list that it scrolls.
#include "engine/touch.h"

#include "engine/inside.h"
#include "engine/paint/canvas.h"
#include "engine/shapes.h"
#include "engine/time.h"

#include <algorithm>
#include <cmath>
#include <deque>
#include <map>
#include <optional>
#include <utility>

namespace engine {

namespace {

constexpr double SCROLL_FROM = 8;     // units along a list's direction that make a touch a scroll
constexpr double STILL = 12;          // a tap may wander so far
constexpr double LONGEST_TAP = 1000;  // milliseconds
constexpr double STOPS_A_TAP = 0.08;  // units a millisecond: a finger on a faster list only stops it
constexpr double SLOWING = 0.998;     // part of the speed that is left a millisecond later
constexpr double SPRING = 0.012;      // of the edge; larger is stiffer
constexpr double FASTEST = 6;         // units a millisecond
constexpr double MEASURED_OVER = 100; // milliseconds before the finger leaves that give its speed
constexpr double WHEEL_LAG = 50;      // milliseconds in which a list comes most of the way after the wheel
constexpr double RESTED = 60;         // a finger that stood still so long throws nothing
constexpr double TURNS_A_PAGE = 0.2;  // units a millisecond; a slower finger leaves it at the nearest
constexpr double PAGE_TURN = 240;     // milliseconds

} // namespace

// ---- scroll views

struct ScrollView::State {
    double width = 0, height = 0;
    bool horizontal = false;
    double position = 0;
    double length = 0; // 0 = the content's

    enum { RESTS, DRAGGED, GLIDES, GOES, FOLLOWS } mode = RESTS;
    double speed = 0, last = 0; // units a millisecond; time of the last step
    Timer frames = 0;

    double grip = 0; // where the finger holds: its place plus the position, without the edge's give
    struct Sample {
        double time, at;
    };
    std::deque<Sample> samples;

    double from = 0, to = 0, began = 0, takes = 0; // GOES; FOLLOWS the wheel to `to`
    std::function<void()> done;

    std::vector<double> places; // of the rows, and the end of the last one
    std::function<void(Group&, size_t)> build;
    std::map<size_t, Ref<Group>> built;

    double window() const { return horizontal ? width : height; }
};

ScrollView::ScrollView(double width, double height, bool horizontal) : state_(std::make_unique<State>()) {
    state_->horizontal = horizontal;
    content_ = &*add<Group>();
    content_->snaps = true;
    setWindow(width, height);
}

ScrollView::~ScrollView() = default;

Box ScrollView::bounds() const { return {0, 0, state_->width, state_->height}; }
bool ScrollView::hit(Point own) const { return bounds().contains(own); }

void ScrollView::setWindow(double width, double height) {
    state_->width = width;
    state_->height = height;
    clip = Box{0, 0, width, height};
    setPosition(state_->position);
}

bool ScrollView::horizontal() const { return state_->horizontal; }
double ScrollView::position() const { return state_->position; }

void ScrollView::setLength(double length) { state_->length = length; }

double ScrollView::length() const {
    if (state_->length > 0) return state_->length;
    Box box = content_->bounds();
    return std::max(0.0, state_->horizontal ? box.right() : box.bottom());
}

double ScrollView::furthest() const {
    double length = this->length();
    return std::max(0.0, length + (length > 0 ? endReserve : 0) - state_->window());
}

// Puts the content where it belongs and builds the rows that have come near.
void ScrollView::setPosition(double position) {
    State& s = *state_;
    bool moved = position != s.position;
    s.position = position;
    (s.horizontal ? content_->x : content_->y) = -position;
    if (!s.places.empty()) buildRows();
    if (moved && onScroll) {
        auto listener = onScroll;
        inside::call(inside::ownerOf(*this), "scroll", [&] { listener(position); });
    }
}

void ScrollView::rows(size_t count, double pitch, std::function<void(Group&, size_t)> build, double top) {
    std::vector<double> places(count + 1);
    for (size_t i = 0; i <= count; i++) places[i] = top + std::max(1.0, pitch) * double(i);
    rows(std::move(places), std::move(build));
}

void ScrollView::rows(std::vector<double> places, std::function<void(Group&, size_t)> build) {
    State& s = *state_;
    for (auto& [index, row] : s.built)
        if (row) row->remove();
    s.built.clear();
    s.places = std::move(places);
    s.build = std::move(build);
    s.length = s.places.back();
    buildRows();
}

void ScrollView::buildRows() {
    State& s = *state_;
    size_t count = s.places.size() - 1;
    auto rowAt = [&](double place) {
        auto next = std::ranges::upper_bound(s.places, place);
        return std::min(count, size_t(std::max<ptrdiff_t>(1, next - s.places.begin()) - 1));
    };
    // Built half a window ahead, removed when more than a whole one away.
    double window = s.window();
    size_t first = rowAt(s.position - window / 2), end = std::min(count, rowAt(s.position + window * 1.5) + 1);
    size_t keepFrom = rowAt(s.position - window), keepTo = rowAt(s.position + window * 2);
    std::erase_if(s.built, [&](auto& entry) {
        if (entry.first >= keepFrom && entry.first <= keepTo) return false;
        if (entry.second) entry.second->remove();
        return true;
    });
    for (size_t index = first; index < end; ++index) {
        if (s.built.contains(index)) continue;
        Ref<Group> row = content_->add<Group>();
        (s.horizontal ? row->x : row->y) = s.places[index];
        s.built[index] = row;
        auto build = s.build;
        inside::call(inside::ownerOf(*this), "row of a list", [&] { build(*row, index); });
    }
}

void ScrollView::rest() {
    State& s = *state_;
    s.mode = State::RESTS;
    s.speed = 0;
    cancel(s.frames);
    s.frames = 0;
    if (auto done = std::exchange(s.done, nullptr)) inside::call(inside::ownerOf(*this), "end of scrolling", done);
}

void ScrollView::animate() {
    State& s = *state_;
    if (s.frames) return;
    s.last = clock::running();
    s.frames = eachFrame([self = Ref<ScrollView>(*this)](double now) { return self->step(now); }, Owner::NONE);
}

void ScrollView::scrollTo(double position, double milliseconds, std::function<void()> done) {
    State& s = *state_;
    rest();
    if (length() > 0) position = std::min(position, furthest());
    position = std::max(0.0, position);
    s.done = std::move(done);
    if (milliseconds <= 0) {
        setPosition(position);
        if (s.done) rest();
        // Rows that are drawn afterwards may be fewer than they were.
        after(1, [self = Ref<ScrollView>(*this)] {
            if (self->state_->mode == State::RESTS) self->setPosition(std::min(self->position(), self->furthest()));
        });
        return;
    }
    s.mode = State::GOES;
    s.from = s.position;
    s.to = position;
    s.began = clock::running();
    s.takes = milliseconds;
    animate();
}

// One frame of gliding, springing back or going somewhere; false when it has come to rest.
bool ScrollView::step(double now) {
    State& s = *state_;
    double time = std::max(0.0, now - s.last);
    s.last = now;
    if (s.mode == State::GOES) {
        double t = std::min(1.0, (now - s.began) / s.takes);
        setPosition(s.from + (s.to - s.from) * ease::inOutCubic(t));
        if (t < 1) return true;
    } else if (s.mode == State::FOLLOWS) {
        s.to = std::clamp(s.to, 0.0, furthest());
        double left = (s.to - s.position) * std::exp(-time / WHEEL_LAG);
        setPosition(std::abs(left) < 0.25 ? s.to : s.to - left);
        if (s.position != s.to) return true;
    } else if (s.mode == State::GLIDES) {
        double edge = std::clamp(s.position, 0.0, furthest());
        double over = s.position - edge;
        if (over != 0) {
            // A critically damped spring: back without swinging.
            double pull = s.speed + SPRING * over, fade = std::exp(-SPRING * time);
            double next = (over + pull * time) * fade;
            s.speed = (s.speed - SPRING * pull * time) * fade;
            if (std::abs(next) >= 0.25 || std::abs(s.speed) >= 0.02) {
                setPosition(edge + next);
                return true;
            }
            setPosition(edge);
        } else if (std::abs(s.speed) >= 0.01) {
            double left = std::pow(SLOWING, time);
            setPosition(s.position + s.speed * (left - 1) / std::log(SLOWING));
            s.speed *= left;
            return true;
        }
    }
    s.frames = 0;
    rest();
    return false;
}

void ScrollView::turn(double by) {
    State& s = *state_;
    double from = s.mode == State::FOLLOWS ? s.to : s.position;
    if (s.mode != State::FOLLOWS) rest();
    s.mode = State::FOLLOWS;
    s.to = from + by;
    animate();
}

bool ScrollView::canScroll() const { return !locked && furthest() > 0; }
bool ScrollView::runs() const { return state_->mode == State::GLIDES && std::abs(state_->speed) > STOPS_A_TAP; }

void ScrollView::grip(Point screen) {
    State& s = *state_;
    rest();
    s.mode = State::DRAGGED;
    Point own = fromScreen(screen);
    s.grip = (s.horizontal ? own.x : own.y) + s.position;
    s.samples = {{clock::running(), s.position}};
}

void ScrollView::drag(Point screen) {
    State& s = *state_;
    Point own = fromScreen(screen);
    double wanted = s.grip - (s.horizontal ? own.x : own.y);
    double edge = std::clamp(wanted, 0.0, furthest()), over = wanted - edge, window = std::max(1.0, s.window());
    // Past its end a list follows ever less.
    double give = (1 - 1 / (std::abs(over) * 0.55 / window + 1)) * window;
    setPosition(edge + std::copysign(give, over));
    double now = clock::running();
    s.samples.push_back({now, s.position});
    while (s.samples.size() > 2 && now - s.samples[1].time > MEASURED_OVER) s.samples.pop_front();
}

void ScrollView::letGo(bool thrown) {
    State& s = *state_;
    s.speed = 0;
    double now = clock::running();
    if (thrown && s.samples.size() > 1 && now - s.samples.back().time < RESTED) {
        while (s.samples.size() > 2 && now - s.samples.front().time > MEASURED_OVER) s.samples.pop_front();
        // After a slow frame many moves arrive at once: they took longer than it seems.
        double time = std::max(s.samples.back().time - s.samples.front().time, 30.0);
        s.speed = (s.samples.back().at - s.samples.front().at) / time;
        s.speed = std::clamp(s.speed, -FASTEST, FASTEST);
    }
    if (page > 0) {
        double at = s.position / page;
        double to = s.speed > TURNS_A_PAGE    ? std::ceil(at)
                    : s.speed < -TURNS_A_PAGE ? std::floor(at)
                                              : std::round(at);
        return scrollTo(to * page, PAGE_TURN);
    }
    s.mode = State::GLIDES;
    animate();
}

// ---- fingers

class Input {
public:
    void finger(Touch::Phase phase, int id, Point at);
    void capture(Object& object);
    void handOver(Object& object);
    void wheel(Point at, double dx, double dy);
    static Ref<Object> takerAt(Point at);
    static bool reaches(const Object& object, Point at);
    static std::optional<Point> placeOf(const std::string& name, const Group& group);
    void drop() { end(true); }
    void forget() {
        finger_.reset();
        thrown_ = {};
    }
    bool busy() const { return finger_ || (thrown_ && thrown_->runs()); }

private:
    struct Finger {
        int id = 0;
        Point start, last;
        double began = 0;
        double strayed = 0;                 // furthest from the start
        std::vector<Ref<Object>> under;     // all that were under it when it began, topmost first
        std::vector<Ref<Object>> heard;     // those that know of it
        std::vector<Ref<ScrollView>> lists; // that may take it, innermost first
        Ref<Object> captured;
        Ref<ScrollView> scrolled;
        bool noTap = false;
        bool dead = false; // whoever had it is gone
    };
    static bool collect(const Group& group, Point own, std::vector<Ref<Object>>& under);
    static bool reachable(const Object& object);
    static bool tell(Ref<Object> object, const Finger& finger, Touch::Phase phase);
    void cancelHeard(Ref<Object> except = nullptr);
    void begin(int id, Point at);
    void moved();
    void end(bool cancelled);
    static void tap(const Finger& finger);
    void giveTo(ScrollView& list);

    std::optional<Finger> finger_;
    Ref<ScrollView> thrown_; // the last list that a finger has left
};

namespace {
Input& input() {
    static Input it;
    return it;
}
} // namespace

// Topmost first: a group comes after all that lies in it.
bool Input::collect(const Group& group, Point own, std::vector<Ref<Object>>& under) {
    bool any = false;
    for (auto child = group.children_.rbegin(); child != group.children_.rend(); ++child) {
        Object& object = **child;
        if (!object.takesTouches || object.xScale == 0 || object.yScale == 0) continue;
        if ((!object.visible || object.alpha <= 0) && !object.takesWhenHidden) continue;
        Point inner = object.place().inverse().apply(own);
        bool hit;
        if (auto* within = dynamic_cast<Group*>(&object)) {
            const Box& clip = within->clip;
            if (clip.width > 0 && !clip.contains(inner)) continue;
            hit = collect(*within, inner, under) || dynamic_cast<ScrollView*>(within);
        } else {
            hit = object.hit(inner);
        }
        if (!hit) continue;
        any = true;
        if (object.handlers_ || dynamic_cast<ScrollView*>(&object)) under.push_back(object);
    }
    return any;
}

bool Input::reachable(const Object& object) {
    for (const Object* at = &object; at; at = at->parent())
        if (!at->takesTouches || ((!at->visible || at->alpha <= 0) && !at->takesWhenHidden)) return false;
    return object.onDisplay();
}

// A handler that fails has consumed the event: what lies beneath must not act in its place.
bool Input::tell(Ref<Object> object, const Finger& finger, Touch::Phase phase) {
    Touch touch{phase,          finger.id,      finger.last.x,    finger.last.y,
                finger.start.x, finger.start.y, clock::running(), object};
    bool consumed = false;
    for (size_t i = 0; object && object->handlers_ && i < object->handlers_->touch.size(); ++i) {
        auto handler = object->handlers_->touch[i];
        bool own = false;
        auto ended = inside::call(inside::ownerOf(*object), "touch", [&] { own = handler(touch); });
        if (own || ended != inside::Ended::WELL) consumed = true;
    }
    return consumed;
}

// The last that they hear of this finger, whatever their handlers do meanwhile.
void Input::cancelHeard(Ref<Object> except) {
    auto heard = std::exchange(finger_->heard, {});
    Finger finger = *finger_;
    for (Ref<Object> object : heard)
        if (!(object == except)) tell(object, finger, Touch::CANCELLED);
}

void Input::begin(int id, Point at) {
    finger_ = Finger{};
    finger_->id = id;
    finger_->start = finger_->last = at;
    finger_->began = clock::running();
    collect(stage(), at, finger_->under);
    auto under = finger_->under;

    // A finger on a running list stops it and does nothing else.
    for (Ref<Object> object : under) {
        auto* list = dynamic_cast<ScrollView*>(object.get());
        if (!list || !list->runs() || list->locked) continue;
        for (const Object* around = under.front().get(); around; around = around->parent())
            if (around == list) {
                finger_->noTap = true;
                giveTo(*list);
                return;
            }
    }
    for (Ref<Object> object : under) {
        if (!object) continue;
        if (auto* list = dynamic_cast<ScrollView*>(object.get())) finger_->lists.push_back(*list);
        if (!object->handlers_ || object->handlers_->touch.empty()) continue;
        finger_->heard.push_back(object);
        bool consumed = tell(object, *finger_, Touch::BEGAN);
        if (!finger_ || consumed || finger_->captured || finger_->scrolled) return;
    }
}

void Input::giveTo(ScrollView& list) {
    finger_->scrolled = list;
    finger_->captured = nullptr;
    finger_->noTap = true;
    list.grip(finger_->last);
}

void Input::moved() {
    Finger& f = *finger_;
    double dx = f.last.x - f.start.x, dy = f.last.y - f.start.y;
    f.strayed = std::max(f.strayed, std::hypot(dx, dy));
    if (f.dead) return;
    if (f.scrolled) return f.scrolled->drag(f.last);
    if (f.captured) {
        tell(f.captured, f, Touch::MOVED);
        return;
    }
    auto heard = f.heard;
    for (Ref<Object> object : heard) {
        tell(object, f, Touch::MOVED);
        if (!finger_ || f.captured || f.scrolled || f.dead) return;
    }

    // The first clear direction decides. A list that lies across it doesn't lose the finger: the touch may still
    // turn. Of two lists along it the outer one gets the finger when the inner one is at its end already.
    bool sideways = std::abs(dx) > std::abs(dy);
    double along = sideways ? dx : dy;
    if (std::abs(along) < SCROLL_FROM) return;
    ScrollView* taker = nullptr;
    for (Ref<ScrollView> list : f.lists) {
        if (!list || list->state_->horizontal != sideways || !list->canScroll()) continue;
        if (!taker) taker = list.get();
        if (along > 0 ? list->position() > 0 : list->position() < list->furthest()) {
            taker = list.get();
            break;
        }
    }
    if (!taker) return;
    Ref<ScrollView> list = *taker;
    cancelHeard();
    if (finger_ && list) giveTo(*list);
}

void Input::tap(const Finger& finger) {
    if (finger.noTap || finger.strayed > STILL || clock::running() - finger.began > LONGEST_TAP) return;
    if (inside::tapsHeld()) return;
    for (Ref<Object> object : finger.under) {
        if (!object || !reachable(*object)) continue;
        if (finger.captured && !(finger.captured == object)) continue;
        bool consumed = false;
        for (size_t i = 0; object && object->handlers_ && i < object->handlers_->tap.size(); ++i) {
            auto handler = object->handlers_->tap[i];
            bool own = false;
            auto ended = inside::call(inside::ownerOf(*object), "tap", [&] {
                own = handler({finger.start.x, finger.start.y, object});
            });
            if (own || ended != inside::Ended::WELL) consumed = true;
        }
        if (consumed) return;
    }
    inside::dropFocus(true); // a tap beside everything puts the keyboard away
}

// The finger is forgotten first, so that a handler that fails or leaves the scene can't leave it behind.
void Input::end(bool cancelled) {
    if (!finger_) return;
    Finger finger = std::move(*finger_);
    finger_.reset();
    if (finger.dead) return;
    if (finger.scrolled) {
        thrown_ = finger.scrolled;
        return finger.scrolled->letGo(!cancelled);
    }
    Touch::Phase phase = cancelled ? Touch::CANCELLED : Touch::ENDED;
    if (finger.captured) {
        tell(finger.captured, finger, phase);
    } else {
        for (Ref<Object> object : finger.heard) tell(object, finger, phase);
    }
    if (!cancelled) tap(finger);
}

void Input::finger(Touch::Phase phase, int id, Point at) {
    if (phase == Touch::BEGAN) {
        if (finger_ && finger_->id != id) return; // a second finger doesn't break what the first one does
        end(true);
        if (!inside::tapsHeld()) begin(id, at);
        return;
    }
    if (!finger_ || finger_->id != id) return;
    finger_->last = at;
    if (phase == Touch::MOVED) moved();
    if (phase == Touch::ENDED) end(false);
    if (phase == Touch::CANCELLED) end(true);
}

void Input::capture(Object& object) {
    if (!finger_ || finger_->scrolled) return;
    Ref<Object> taker = object;
    if (finger_->captured == taker) return;
    // Taken while the finger was down already, as after a long press: its end is no tap.
    if (finger_->last != finger_->start || clock::running() > finger_->began) finger_->noTap = true;
    finger_->captured = taker;
    finger_->lists.clear();
    cancelHeard(taker);
}

void Input::handOver(Object& object) {
    if (!finger_ || finger_->scrolled) return;
    Ref<Object> giver = object;
    cancelHeard(giver);
    if (!finger_) return;
    finger_->captured = nullptr;
    finger_->noTap = finger_->dead = true;
    if (!giver) return;
    for (Group* around = giver->parent(); around; around = around->parent())
        if (auto* list = dynamic_cast<ScrollView*>(around); list && list->canScroll()) {
            finger_->dead = false;
            return giveTo(*list);
        }
}

void Input::wheel(Point at, double dx, double dy) {
    std::vector<Ref<Object>> under;
    collect(stage(), at, under);
    for (Ref<Object> object : under) {
        auto* list = dynamic_cast<ScrollView*>(object.get());
        double by = list && list->state_->horizontal ? dx : dy;
        if (list && by != 0 && list->canScroll()) return list->turn(by);
    }
}

Ref<Object> Input::takerAt(Point at) {
    std::vector<Ref<Object>> under;
    collect(stage(), at, under);
    for (Ref<Object> object : under)
        if (object->handlers_) return object;
    return {};
}

// The object that acts on a tap may be a group around the one that is asked for, a ground below it, or an unseen
// area above it. Something that can be seen above it, or that belongs to another scene, keeps the finger off.
bool Input::reaches(const Object& object, Point at) {
    std::vector<Ref<Object>> under;
    collect(stage(), at, under);
    auto path = [](const Object* object) {
        std::vector<size_t> places;
        for (; object->parent(); object = object->parent()) places.push_back(object->parent()->indexOf(*object));
        std::reverse(places.begin(), places.end());
        return places;
    };
    std::vector<size_t> own = path(&object);
    for (Ref<Object> taker : under) {
        if (!taker->handlers_) continue;
        std::vector<size_t> other = path(taker.get());
        bool around = other.size() <= own.size() && std::equal(other.begin(), other.end(), own.begin());
        if (around || other < own) return true;
        if (inside::ownerOf(*taker) != inside::ownerOf(object)) return false;
        double alpha = 1;
        for (const Object* at = taker.get(); at; at = at->parent()) alpha *= at->visible ? at->alpha : 0;
        if (auto* shape = dynamic_cast<const Shape*>(taker.get()))
            if (auto* color = std::get_if<Color>(&shape->fill.get())) alpha *= color->a;
        return alpha <= 0.02;
    }
    return false;
}

// Where a finger finds it: in its middle or, when something stands there, beside that.
std::optional<Point> Input::placeOf(const std::string& name, const Group& group) {
    constexpr double EDGE = 2;
    auto reached = [](const Object& object, Point at) {
        Ref<Object> taker = takerAt(at);
        const Object* around = taker.get();
        while (around && around != &object) around = around->parent();
        return around != nullptr;
    };
    for (size_t i = group.count(); i-- > 0;) {
        const Object& object = group.child(i);
        if (!object.visible || object.alpha <= 0) continue;
        if (object.name == name) {
            Box box = object.screenBounds(), screen = app::screen();
            double left = std::max(box.x, screen.x) + EDGE, right = std::min(box.right(), screen.right()) - EDGE;
            double top = std::max(box.y, screen.y) + EDGE, bottom = std::min(box.bottom(), screen.bottom()) - EDGE;
            for (Point at : {Point{(left + right) / 2, (top + bottom) / 2}, Point{left, top}, Point{right, bottom}})
                if (left < right && top < bottom && reached(object, at)) return at;
        }
        if (auto* within = dynamic_cast<const Group*>(&object))
            if (auto found = placeOf(name, *within)) return found;
    }
    return {};
}

// ---- what objects and the window call

bool tapNamed(const std::string& name) {
    constexpr int KEY = -1; // no finger has this number
    if (inside::tapsHeld()) return true;
    auto at = Input::placeOf(name, stage());
    if (!at) return false;
    input().finger(Touch::BEGAN, KEY, *at);
    input().finger(Touch::ENDED, KEY, *at);
    return true;
}

void Object::onTouch(std::function<bool(const Touch&)> handler) {
    if (!handlers_) handlers_ = std::make_unique<Handlers>();
    handlers_->touch.push_back(std::move(handler));
}

void Object::onTap(std::function<bool(const Tap&)> handler) {
    if (!handlers_) handlers_ = std::make_unique<Handlers>();
    handlers_->tap.push_back(std::move(handler));
}

void Object::clearHandlers() { handlers_.reset(); }

void Object::capture() { input().capture(*this); }
void Object::handOver() { input().handOver(*this); }

void inside::finger(Touch::Phase phase, int id, double x, double y) {
    call(0, "finger", [&] { input().finger(phase, id, {x, y}); });
}

Ref<Object> inside::takerAt(Point screen) { return Input::takerAt(screen); }
bool inside::reaches(const Object& object, Point screen) { return Input::reaches(object, screen); }
bool inside::inHand() { return input().busy(); }
void inside::dropFingers() { input().drop(); }
void inside::forgetFingers() { input().forget(); }

void inside::wheel(double x, double y, double dx, double dy) {
    call(0, "wheel", [&] { input().wheel({x, y}, dx, dy); });
}

} // namespace engine
