// The camera of a film: shows a point of the stage in the middle of the screen, zooms, rolls, shakes, sways in the
// hand and jumps to beats; far layers follow it less than near ones.
#pragma once

#include "saga/film/sets.h"

namespace game::saga::film {

class FilmCamera {
public:
    FilmCamera(Group& parent, const ScreenRect& screen);
    void reset(); // as a shot begins; its clock goes on
    void setLayers(std::vector<SetLayer> layers) { layers_ = std::move(layers); }
    void shake(double amount = 0.5) { trauma = std::min(1.0, trauma + amount); }
    void pulse(double amount = 0.02) { kick = std::min(0.12, kick + amount); }
    void update(double seconds);

    Ref<Group> root; // holds the stage
    double x = 0, y = 0, zoom = 1, roll = 0, sway = 0;
    double trauma = 0, kick = 0;
    double lift = 0; // of the picture on the screen

private:
    const ScreenRect screen_;
    Ref<Group> holder_;
    std::vector<SetLayer> layers_;
    double time_ = 0;
};

} // namespace game::saga::film
