/*
 * Places the stage so that the point (x, y) lies in the middle of the screen. The holder sits at
 * that middle and carries zoom, roll and shake, while root inside it is shifted by -x and -y, so
 * that zoom and roll turn around the point in view. Changed fields show at the next update().
 */
#include "saga/film/camera.h"

#include <cmath>

namespace game::saga::film {

FilmCamera::FilmCamera(Group& parent, const ScreenRect& screen)
    : screen_(screen), holder_(parent.add<engine::LensGroup>()) {
    root = holder_->add<Group>();
    reset();
}

void FilmCamera::reset() {
    x = screen_.centerX;
    y = screen_.centerY;
    zoom = 1;
    roll = trauma = sway = kick = lift = 0;
}

void FilmCamera::update(double seconds) {
    time_ += seconds;
    double dx = 0, dy = 0, turn = 0;
    if (trauma > 0) {
        // Squared, so a shake dies away softly: trauma 1 moves up to 14, trauma 0.5 only 3.5.
        const double s = trauma * trauma;
        dx = 14 * s * std::sin(63 * time_);
        dy = 14 * s * std::sin(71 * time_ + 1.3);
        turn = 2.2 * s * std::sin(57 * time_ + 0.7);
        trauma = std::max(0.0, trauma - 1.6 * seconds);
    }
    if (sway > 0) {
        dx += sway * 4 * std::sin(1.7 * time_);
        dy += sway * 3 * std::sin(2.3 * time_ + 0.4);
        turn += sway * 0.35 * std::sin(1.1 * time_);
    }
    holder_->xScale = holder_->yScale = zoom + kick;
    kick *= std::max(0.0, 1 - 9 * seconds);
    holder_->x = screen_.centerX + dx;
    holder_->y = screen_.centerY + dy - lift;
    holder_->rotation = roll + turn;
    root->x = -x;
    root->y = -y;
    // With the camera 100 right of the centre, a layer of depth 0.2 is moved 80 along with it and
    // one of depth 1 not at all. Upwards and downwards the offset is half as large.
    for (const SetLayer& layer : layers_) {
        layer.group->x = (x - screen_.centerX) * (1 - layer.depth);
        layer.group->y = (y - screen_.centerY) * (1 - layer.depth) * 0.5;
    }
}

} // namespace game::saga::film
