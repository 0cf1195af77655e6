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
    void uncover(Draw draw);                    // a tab that all pages give way to, as after a post
    size_t depth() const { return pages_.size(); }
    double place() const; // while a page is drawn: where its first list will stand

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

// Rows whose heights follow from their texts, from `top` on, each drawn when it comes near the window. Measuring
// all of them takes longer than a picture may, so those down to `place` stand at once, and the others are measured
// in the frames after it.
void rows(ScrollView& list, double top, size_t count, std::function<double(size_t index)> height,
          std::function<void(Group& row, size_t index)> build, double place = 0);

} // namespace game::ui
