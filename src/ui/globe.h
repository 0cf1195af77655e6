// A globe that a finger turns, with places as dots.
//
//     globe_ = globe::new_(view(), screen.centerX, 230, 120, {.lon = -30, .dots = dots, .onTap = [this](auto& code)
//     {
//         globe_->select(code);
//     }});
#pragma once

#include "engine/display.h"
#include "ui/flatmap.h"

#include <array>
#include <memory>

namespace game::ui::globe {

// False where the world's picture is missing: draw the flat map instead.
bool supported();

struct Point3 {
    double x = 0, y = 0, z = 0;
};
// A place on the unit sphere as the viewer sees it, z towards the viewer. Degrees, then radians.
Point3 project(double lat, double lon, double viewLon, double tilt);

struct Options {
    double lon = 0, tilt = 20; // degrees that face the viewer
    std::vector<MapDot> dots;
    std::function<void(const std::string& code)> onTap;
};

class GlobeView : public Group {
public:
    GlobeView(double radius, Options options);
    ~GlobeView() override;
    void focus(double lat, double lon);
    void select(const std::string& code); // "" for none

private:
    struct State;
    std::unique_ptr<State> state_;
};

// Centred on (cx, cy). No object when the world's picture is missing.
Ref<GlobeView> new_(Group& parent, double cx, double cy, double r, Options options);

} // namespace game::ui::globe
