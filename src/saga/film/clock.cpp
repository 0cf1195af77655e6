/*
 * Gives motion its shape over time: ease() bends a progress from 0 to 1 along a named curve, and
 * TweenList drives values with it until they arrive. update() takes the time of the shot, not the
 * seconds passed, so a tween may be added before it starts.
 */
#include "saga/film/clock.h"

#include <cmath>
#include <numbers>

namespace game::saga::film {

namespace {

using std::numbers::pi;

struct Curve {
    std::string_view name;
    double (*at)(double p);
};
constexpr Curve CURVES[] = {
    {"linear", [](double p) { return p; }},
    {"inQuad", [](double p) { return p * p; }},
    {"outQuad", [](double p) { return 1 - (1 - p) * (1 - p); }},
    {"inOutQuad", [](double p) { return p < 0.5 ? 2 * p * p : 1 - 2 * (1 - p) * (1 - p); }},
    {"inOutSine", [](double p) { return (1 - std::cos(pi * p)) / 2; }},
    {"inCubic", [](double p) { return p * p * p; }},
    {"outCubic", [](double p) { return 1 - std::pow(1 - p, 3); }},
    {"outBack", [](double p) { return 1 + 2.70158 * std::pow(p - 1, 3) + 1.70158 * std::pow(p - 1, 2); }},
    {"outElastic", [](double p) { return std::pow(2, -10 * p) * std::sin((10 * p - 0.75) * 2 * pi / 3) + 1; }}};

} // namespace

double ease(std::string_view name, double progress) {
    // The ends are exact whatever the curve, so a tween lands precisely on its `to`.
    if (progress <= 0) return 0;
    if (progress >= 1) return 1;
    for (const Curve& curve : CURVES)
        if (curve.name == name) return curve.at(progress);
    return progress;
}

// The result views the table and not the argument, so a Tween can keep it after the caller's
// string is gone.
std::string_view curve(std::string_view name) {
    for (const Curve& curve : CURVES)
        if (curve.name == name) return curve.name;
    return "linear";
}

void TweenList::add(Tween tween) {
    // The tween that is replaced ends without its onDone. Tweens with a null `of` never replace
    // one another.
    if (tween.of) std::erase_if(list_, [&](const Tween& other) { return other.of == tween.of; });
    list_.push_back(std::move(tween));
}

void TweenList::update(double now) {
    std::vector<Tween> moving;
    moving.swap(list_); // what one starts at its end joins behind
    std::vector<Tween> left;
    int cleared = cleared_;
    for (Tween& tween : moving) {
        // apply or onDone may have called clear(); then the tweens not yet reached must not move
        // any more.
        if (cleared != cleared_) return;
        double progress = tween.dur <= 0 ? 1 : (now - tween.t0) / tween.dur;
        // Before its t0 a tween waits in the list without touching its value.
        if (progress >= 0) tween.apply(tween.from + (tween.to - tween.from) * ease(tween.ease, progress));
        if (progress < 1)
            left.push_back(std::move(tween));
        else if (tween.onDone)
            tween.onDone();
    }
    if (cleared != cleared_) return;
    left.insert(left.end(), std::make_move_iterator(list_.begin()), std::make_move_iterator(list_.end()));
    list_ = std::move(left);
}

} // namespace game::saga::film
