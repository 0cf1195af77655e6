// What sets are drawn and moved with. Positions are the top left of boxes and the middle of everything else.
#pragma once

#include "engine/shapes.h"
#include "saga/film/sets.h"

namespace game::saga::film::kit {

// Always the same numbers after the same seed, so a set looks the same each time.
class SetRandom {
public:
    explicit SetRandom(double seed) : state_(seed) {}
    double operator()();
    const Color& pick(const std::vector<Color>& palette);

private:
    double state_;
};

Color mix(const Color& a, const Color& b, double share);

Ref<Rect> rect(Group&, double x, double y, double w, double h, const Paint&, double radius = 0, double turn = 0);
Ref<Rect> gradient(Group&, double x, double y, double w, double h, const Color& top, const Color& bottom);
Ref<Circle> disc(Group&, double x, double y, double radius, const Color&);
Ref<Image> glow(Group&, double x, double y, double radius, const Color&, double alpha = 0.5);
Ref<Image> shaft(Group&, double x, double y, double w, double h, const Color&, double alpha = 0.25,
                 double turn = 0);

struct Cell {
    double width = 9, height = 13;
};
struct Window {
    Ref<Rect> pane;
    double wait = 0;
};
std::vector<Ref<Rect>> windows(Group&, double x, double y, double w, double h, SetRandom&, double chance,
                               const std::vector<Color>& palette, Cell cell = {});

struct Skyline {
    double x0, x1, baseY;
    std::vector<Color> walls;
    double lowest, highest, chance;
    std::vector<Color> lights;
    Cell cell{12, 16};
    Color air; // in which the buildings' feet stand
    double haze = 0.75, blur = 0;
};
void skyline(FilmSet&, Group&, SetRandom&, const Skyline&);

using Switch = std::function<void(bool on)>;
Switch rain(FilmSet&, Group&, double x0, double x1, double y0, double y1, int count, double seed);
void dust(FilmSet&, Group&, double x, double y, double w, double h, int count, double seed);
void flicker(FilmSet&, Ref<Object>, double base, double seed);
Switch siren(FilmSet&, Group&, double left, double right, double y, double radius);

using Speed = std::function<void(double unitsPerSecond)>;
Speed tiles(FilmSet&, Group&, double width, std::function<void(Group&)> draw);

} // namespace game::saga::film::kit
