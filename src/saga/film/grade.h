// What lies over a film's picture: its colour, dark edges, grain, bars, flashes and the way to black.
#pragma once

#include "engine/shapes.h"
#include "ui/theme.h"

#include <string_view>
#include <vector>

namespace game::saga::film {

using ui::theme::ScreenRect;

class FilmGrade {
public:
    FilmGrade(Group& parent, const ScreenRect& screen);
    void setGrade(std::string_view name, bool instant = false); // "neutral" for an unknown one
    void setBars(bool on) { bars_ = on; }
    void setVignette(double alpha) { vignette_->alpha = alpha; }
    void setGrain(double amount) { grain_->alpha = amount; }
    void frame(bool on) { border_->alpha = on ? 0.9 : 0; } // of a picture that stands still
    void glow(double x, double y, Color color, double radius, double life = 0.8);
    void streak(double y, double life = 0.35);
    void flash(Color color = engine::WHITE, double alpha = 0.85);
    void dip(double value) { dip_->alpha = value; }
    void fadeFlash(double seconds);
    void update(double seconds);

    const double barSize;

private:
    struct Light {
        Ref<Image> image;
        double life, age = 0;
    };
    const ScreenRect screen_;
    Ref<Group> group_;
    Ref<Rect> tint_, grain_, border_, flash_, dip_, dusk_, top_, bottom_;
    Ref<Image> vignette_;
    std::vector<Light> lights_;
    Color color_ = engine::WHITE, target_ = engine::WHITE;
    bool bars_ = false;
    double barNow_ = 0;
    int frames_ = 0;
};

} // namespace game::saga::film
