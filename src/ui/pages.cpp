#include "ui/pages.h"

#include "engine/time.h"
#include "engine/touch.h"
#include "ui/motion.h"

#include <memory>
#include <utility>

namespace game::ui {

namespace {

// All lists of a page that scroll up and down, in their order on the display.
void lists(Group& group, std::vector<ScrollView*>& found) {
    for (size_t i = 0; i < group.count(); i++)
        if (auto* list = dynamic_cast<ScrollView*>(&group.child(i)))
            found.push_back(list);
        else if (auto* inner = dynamic_cast<Group*>(&group.child(i)))
            lists(*inner, found);
}

} // namespace

Pages::Pages(Group& view) : ground_(view.add<Group>()) {}

void Pages::keepPlaces() {
    if (pages_.empty() || !layer_) return;
    std::vector<ScrollView*> all;
    lists(layer_, all);
    pages_.back().places.clear();
    for (ScrollView* list : all) pages_.back().places.push_back(list->position());
}

bool Pages::show() {
    if (!ground_) return false;
    if (leaving_) leaving_->remove(); // a quick finger
    leaving_ = layer_;
    while (!pages_.empty()) {
        layer_ = ground_->add<Group>();
        // A page may push or redraw while it is drawn: then that is what is seen.
        Ref<Group> mine = layer_;
        Draw draw = pages_.back().draw;
        bool stands = draw(mine);
        if (!(mine == layer_)) return true;
        if (stands) {
            std::vector<ScrollView*> all;
            lists(mine, all);
            for (size_t i = 0; i < std::min(all.size(), pages_.back().places.size()); i++)
                all[i]->scrollTo(pages_.back().places[i]);
            return true;
        }
        mine->remove();
        pages_.pop_back();
    }
    if (leaving_) leaving_->remove();
    return false;
}

// Both layers move: the one that goes gives way, or uncovers the other.
void Pages::turn(Way way, bool forward) {
    Ref<Group> old = std::exchange(leaving_, {});
    if (!old || !layer_) return;
    if (way == Way::FADE || !motion::enabled() || motion::navigating()) {
        old->remove();
        if (!motion::navigating()) motion::fadeIn(layer_, 180);
        return;
    }
    constexpr double BEHIND = -0.3; // so far the lower one gives way
    theme::ScreenRect screen = theme::screen(true);
    leaving_ = old;
    old->takesTouches = false; // a second tap is meant for what comes
    if (!forward) old->toFront();
    engine::Course course{.time = way == Way::RISE ? 340.0 : 300, .easing = engine::ease::outCubic};
    engine::Target gone;
    if (way == Way::RISE) {
        if (forward) layer_->y = screen.height;
        gone = forward ? engine::Target{} : engine::Target{.y = screen.height};
    } else {
        layer_->x = (forward ? 1 : BEHIND) * screen.width;
        old->kept = forward; // fades as one picture
        gone =
            forward ? engine::Target{.x = BEHIND * screen.width, .alpha = 0.6} : engine::Target{.x = screen.width};
    }
    engine::move(layer_, {.x = 0, .y = 0}, course);
    course.done = [old] {
        if (old) old->remove();
    };
    engine::move(old, gone, course);
}

void Pages::start(Draw draw) {
    pages_.clear();
    pages_.push_back({std::move(draw), Way::FADE, {}});
    if (show()) turn(Way::FADE, true);
}

void Pages::push(Draw draw, Way way) {
    keepPlaces();
    pages_.push_back({std::move(draw), way, {}});
    if (show()) turn(way, true);
}

void Pages::pop() {
    if (pages_.size() < 2) return;
    Way way = pages_.back().way;
    pages_.pop_back();
    if (show()) turn(way, false);
}

void Pages::redraw() {
    keepPlaces();
    show();
    if (leaving_) leaving_->remove();
}

void Pages::uncover(Draw draw) {
    Way way = pages_.empty() ? Way::FADE : pages_.back().way;
    pages_.clear();
    pages_.push_back({std::move(draw), Way::FADE, {}});
    if (show()) turn(way, false);
}

double Pages::place() const {
    return pages_.empty() || pages_.back().places.empty() ? 0 : pages_.back().places.front();
}

// ---- long lists

namespace {

struct Column {
    Ref<ScrollView> list;
    size_t count = 0;
    std::function<double(size_t index)> height;
    std::function<void(Group& row, size_t index)> build;
    std::vector<double> places;

    bool done() const { return places.size() > count; }
    void next() { places.push_back(places.back() + height(places.size() - 1)); }
};

void goOn(const std::shared_ptr<Column>& column) {
    constexpr int AT_ONCE = 12;
    if (!column->list) return;
    // Whoever comes back to a place further down waits for it.
    bool all = column->list->position() > 0;
    for (int i = 0; !column->done() && (all || i < AT_ONCE); i++) column->next();
    if (column->done())
        column->list->rows(column->places, column->build);
    else
        engine::after(16, [=] { goOn(column); });
}

} // namespace

void rows(ScrollView& list, double top, size_t count, std::function<double(size_t index)> height,
          std::function<void(Group& row, size_t index)> build, double place) {
    constexpr size_t FIRST = 8;
    auto column = std::make_shared<Column>(Column{list, count, std::move(height), std::move(build), {top}});
    while (!column->done() &&
           (column->places.size() <= FIRST || (place > 0 && column->places.back() < place + 2 * list.height())))
        column->next();
    list.rows(column->places, column->build);
    if (column->done()) return;
    list.setLength(column->places.back() * double(count) / double(column->places.size() - 1));
    engine::after(1, [=] { goOn(column); });
}

} // namespace game::ui
