#include "ui/motion.h"

#include "core/i18n/i18n.h"
#include "engine/base/files.h"
#include "engine/scene.h"
#include "engine/text.h"
#include "engine/time.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <utility>

namespace game::ui::motion {

namespace ease = engine::ease;
namespace scenes = engine::scenes;

namespace {

constexpr const char* PREFERENCE = "motion_prefs.txt";

std::optional<bool> preference; // read when it is first asked for
bool isEntering = false, isNavigating = false;
bool wasReload = false; // the last change went to "refresh", which passes on to the screen that is reloaded

bool makesNoEntrance(const std::string& scene) {
    constexpr std::array PLAIN{"refresh", "film", "lobby", "welcomeScreen", "menu"};
    return std::find(PLAIN.begin(), PLAIN.end(), scene) != PLAIN.end();
}

void fadeOverlayIn(Ref<Object> view) {
    engine::finishMotions(view);
    view->alpha = 0.2;
    engine::move(view, {.alpha = 1}, {.time = OVERLAY_MS, .easing = ease::outQuad, .owner = engine::Owner::NONE});
}

void enter(Ref<Object> view) {
    engine::finishMotions(view); // one that is entered again while it still rises must not sink
    double y = view->y;
    view->alpha = ENTER_FROM;
    view->y = y + ENTER_RISE;
    // It must outlive the scene whose tap led here.
    engine::move(view, {.y = y, .alpha = 1},
                 {.time = ENTER_MS, .easing = ease::outQuad, .owner = engine::Owner::NONE});
}

void change(const scenes::Change& change, const std::function<void()>& go) {
    if (change.overlay) {
        go();
        if (Ref<Group> view = scenes::view(change.name); view && enabled()) fadeOverlayIn(view);
        return;
    }
    bool plain = wasReload || makesNoEntrance(change.name);
    wasReload = change.name == "refresh";
    isEntering = enabled() && !plain;
    isNavigating = enabled();
    struct Built { // also when building the screen fails
        ~Built() { isEntering = isNavigating = false; }
    };
    {
        Built built;
        go();
    }
    if (Ref<Group> view = scenes::view(change.name); view && enabled() && !plain) enter(view);
}

std::string written(const Format& format, double value) {
    return i18n::tr(format ? format(value) : std::to_string(std::llround(value)));
}

} // namespace

bool enabled() {
    if (!preference) {
        std::string text = engine::files::read(PREFERENCE).value_or("");
        preference = text.substr(0, text.find('\n')) != "off";
    }
    return *preference;
}

void set(bool on) {
    preference = on;
    engine::files::write(PREFERENCE, on ? "on\n" : "off\n");
}

bool entering() { return isEntering; }
bool navigating() { return isNavigating; }
void install() { scenes::setChangeHook(change); }

void cascade(Group& group, const CascadeOptions& options) {
    if (!enabled() || !(isEntering || options.always) || group.count() > CASCADE_LIMIT) return;
    for (size_t i = options.from; i < group.count(); i++) {
        Object& child = group.child(i);
        if (options.skipTall > 0 && child.height() > options.skipTall) continue;
        double band = std::floor(std::max(0.0, child.y - options.top) / options.rowHeight);
        double delay = std::min(CASCADE_MAX, band * CASCADE_STEP);
        if (options.always) delay = std::max(delay, 1.0);
        if (delay == 0) continue;
        double alpha = child.alpha; // invisible tap areas stay invisible
        child.alpha = 0;
        engine::move(child, {.alpha = alpha}, {.time = 160, .delay = delay, .easing = ease::outQuad});
    }
}

std::optional<double> remember(const std::string& key, double value) {
    static std::map<std::string, double> values;
    auto [entry, isNew] = values.try_emplace(key, value);
    if (isNew) return {};
    return std::exchange(entry->second, value);
}

void countTo(Ref<Label> label, std::optional<double> from, double to, const Format& format,
             const CountOptions& options) {
    if (!label) return;
    if (!enabled() || !isNavigating || !from || *from == to) {
        label->text = written(format, to);
        if (options.onDone) options.onDone();
        return;
    }
    label->text = written(format, *from);
    int steps = std::max(6, int(options.time / 33));
    auto roll = [=, from = *from, done = options.onDone] {
        engine::every(options.time / steps, steps, [=](int step) {
            double left = 1 - double(step) / steps;
            double value = std::round(from + (to - from) * (1 - left * left));
            label->text = written(format, step < steps ? value : to);
            if (step == steps && done) done();
        });
    };
    if (options.delay > 0)
        engine::after(options.delay, roll);
    else
        roll();
}

void countUp(Ref<Label> label, double value, const Format& format, double time) {
    constexpr int STEPS = 20;
    if (!enabled() || value <= 0) {
        label->text = written(format, value);
        return;
    }
    label->text = written(format, 0);
    engine::every(time / STEPS, STEPS,
                  [=](int step) { label->text = written(format, std::floor(value * step / STEPS)); });
}

void fadeIn(Ref<Object> object, double time, double delay) {
    if (!enabled()) return;
    object->alpha = 0;
    engine::move(object, {.alpha = 1}, {.time = time, .delay = delay, .easing = ease::linear});
}

void grow(Ref<Object> object, double time, double delay) {
    if (!enabled()) return;
    object->yScale = 0.05;
    engine::move(object, {.yScale = 1}, {.time = time, .delay = delay, .easing = ease::outQuad});
}

void pop(Ref<Object> object, double scale, double time) {
    if (!enabled()) return;
    object->xScale = scale;
    object->yScale = scale;
    engine::move(object, {.xScale = 1, .yScale = 1}, {.time = time, .easing = ease::outBack});
}

void slideIn(Ref<Object> object, double dx, double dy, double time, double delay) {
    if (!enabled()) return;
    double x = object->x, y = object->y;
    object->x += dx;
    object->y += dy;
    object->alpha = 0;
    engine::move(object, {.x = x, .y = y, .alpha = 1}, {.time = time, .delay = delay, .easing = ease::outQuad});
}

void stagger(const std::vector<Ref<Object>>& objects, double time, double step) {
    if (!enabled()) return;
    for (size_t i = 0; i < objects.size() && objects[i]; i++) {
        objects[i]->alpha = 0;
        engine::move(objects[i], {.alpha = 1}, {.time = time, .delay = i * step, .easing = ease::outQuad});
    }
}

} // namespace game::ui::motion
