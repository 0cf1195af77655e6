// Pages of an app that lie on each other within one scene. Only the top one is drawn; those below keep their places
// in their lists.
//
//     Pages pages{view()};
//     pages.start([this](Group& layer) { return drawHome(layer); });
//     pages.push([=, this](Group& layer) { return drawProfile(layer, id); });
//
// A page that answers false shows something that is gone, and so goes, too.
#pragma once

#include "ui/theme.h"

#include <functional>
#include <vector>

namespace game::ui {

class Pages {
public:
    using Draw = std::function<bool(Group& layer)>;
    enum class Way { SLIDE, RISE, FADE };

    explicit Pages(Group& view);
    void start(Draw draw);                      // a tab, in place of all that there was
    void push(Draw draw, Way way = Way::SLIDE); // above
    void pop();                                 // the one below stands where it stood
    void redraw();                              // in its place, after a tap that changed something
    size_t depth() const { return pages_.size(); }

private:
    struct Page {
        Draw draw;
        Way way;
        std::vector<double> places; // of its lists
    };
    bool show(); // false: nothing is left
    void keepPlaces();
    void turn(Way way, bool forward);

    Ref<Group> ground_, layer_, leaving_; // `leaving_`: what was seen before, while it goes
    std::vector<Page> pages_;
};

} // namespace game::ui
