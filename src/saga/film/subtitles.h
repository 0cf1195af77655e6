// The line that is spoken in a film, and who speaks it.
#pragma once

#include "engine/display.h"
#include "saga/film/looks.h"

#include <optional>

namespace game::saga::film {

using ui::theme::ScreenRect;

class Subtitles {
public:
    Subtitles(Group& parent, const ScreenRect& screen, double bottom);
    // From t0 to t1 of the shot. The name stands below who speaks, at x of the screen; narrators have none.
    void show(const std::string& name, const std::string& text, Color accent, double x, double t0, double t1);
    void update(double now);
    void hide();

private:
    struct Line {
        double t0, t1;
    };
    const ScreenRect screen_;
    const double bottom_;
    Ref<Group> group_;
    std::optional<Line> line_;
};

} // namespace game::saga::film
