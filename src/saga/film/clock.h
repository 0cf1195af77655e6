// Time within a shot: events whose moment has come, named curves, and properties that move along them.
#pragma once

#include <functional>
#include <string_view>
#include <vector>

namespace game::saga::film {

double ease(std::string_view curve, double progress); // an unknown curve is a straight line
std::string_view curve(std::string_view name);        // the same name, which lasts; "linear" for an unknown one

template <class Event>
class FilmClock { // over events sorted by their `t`
public:
    explicit FilmClock(std::vector<Event> events = {}) : events_(std::move(events)) {}
    double now() const { return now_; }
    bool done() const { return next_ >= events_.size(); }

    template <class Use>
    void advance(double seconds, Use use) { // hands out what is due, in its order
        now_ += seconds;
        while (!done() && events_[next_].t <= now_) use(events_[next_++]);
    }
    void seek(double t) { // passes over what begins before; what was handed out doesn't come again
        now_ = t;
        while (!done() && events_[next_].t < t) next_++;
    }

private:
    std::vector<Event> events_;
    size_t next_ = 0;
    double now_ = 0;
};

struct Tween {
    std::function<void(double value)> apply;
    double from = 0, to = 0;
    double t0 = 0, dur = 0; // seconds of the shot
    std::string_view ease = "linear";
    std::function<void()> onDone;
    const void* of = nullptr; // what it moves: whatever else moves that ends
};
class TweenList {
public:
    void add(Tween tween);
    void update(double now);
    void clear() { // without telling anybody, also while they move
        list_.clear();
        cleared_++;
    }
    size_t count() const { return list_.size(); }

private:
    int cleared_ = 0;
    std::vector<Tween> list_;
};

} // namespace game::saga::film
