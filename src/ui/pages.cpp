#include "ui/pages.h"

#include "engine/time.h"
#include "engine/touch.h"
#include "ui/motion.h"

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
    while (!pages_.empty()) {
        ground_->clear();
        layer_ = ground_->add<Group>();
        // A page may push or redraw while it is drawn: then that is what is seen.
        Ref<Group> mine = layer_;
        Draw draw = pages_.back().draw;
        bool stands = draw(mine);
        if (!mine) return true;
        if (stands) {
            std::vector<ScrollView*> all;
            lists(mine, all);
            for (size_t i = 0; i < std::min(all.size(), pages_.back().places.size()); i++)
                all[i]->scrollTo(pages_.back().places[i]);
            return true;
        }
        pages_.pop_back();
    }
    return false;
}

void Pages::start(Draw draw) {
    pages_.clear();
    pages_.push_back({std::move(draw), Way::FADE, {}});
    if (show()) motion::fadeIn(layer_, 160);
}

void Pages::push(Draw draw, Way way) {
    keepPlaces();
    pages_.push_back({std::move(draw), way, {}});
    if (!show() || !motion::enabled()) return;
    theme::ScreenRect screen = theme::screen(true);
    if (way == Way::SLIDE) motion::slideIn(layer_, screen.width * 0.3, 0, 220);
    if (way == Way::RISE) motion::slideIn(layer_, 0, screen.height * 0.3, 240);
    motion::fadeIn(layer_, 160);
}

void Pages::pop() {
    if (pages_.size() < 2) return;
    pages_.pop_back();
    if (show()) motion::fadeIn(layer_, 140);
}

void Pages::redraw() {
    keepPlaces();
    show();
}

} // namespace game::ui
