// Paints the pictures of places and things from their descriptions in assets/things, whose README explains the
// words.
#pragma once

#include "paint/description.h"
#include "paint/solid.h"

#include <cmath>

namespace things {

constexpr double DEGREE = M_PI / 180;
using Parts = std::map<std::string, paint::Entry>; // things that several pictures show, by name

class Easel {
public:
    Easel(paint::Layer& sheet, const Parts& parts);
    void paint(const std::vector<paint::Entry>& entries);

private:
    using Entry = paint::Entry;
    using Point = paint::Point;
    using Points = paint::Points;

    // Where the coordinates of a description lie: moved, turned and enlarged, then on a flat face in the world.
    struct Place {
        double xx = 1, xy = 0, yx = 0, yy = 1, x = 0, y = 0;
        bool inWorld = false;
        paint::Metres corner, right, up;
        paint::Metres origin; // of the thing that is being painted
        void move(Point to, double degrees, double width, double height);
    };
    struct Lamp {
        paint::Metres at;
        double reach;
    };
    // All that a word may change for the words under it.
    struct State {
        paint::Layer* sheet;
        Place place;
        paint::Camera camera;
        std::map<std::string, paint::Material> paints;
        std::map<std::string, Lamp> lamps;
        Points outline;                    // of the shape around
        paint::Look* thing = nullptr;      // the thing around
        paint::Sculpture* model = nullptr; // what solids are added to,
        paint::Pose pose;                  // and where
    } now;
    const Parts& parts;

    void word(const Entry& entry);
    bool shape(const Entry& entry);
    bool stroke(const Entry& entry);
    bool group(const Entry& entry);
    bool solid(const Entry& entry);
    void part(const Entry& entry, const Entry& part);

    // Within a model (solids.cpp)
    void model(const Entry& entry);
    bool carve(const Entry& entry);
    void drawings(const Entry& entry);
    void block(const Entry& entry);
    void prism(const Entry& entry);
    void lathe(const Entry& entry);
    void body(const Entry& entry);
    void roof(const Entry& entry);
    void rod(const Entry& entry);
    void foliage(const Entry& entry);
    void frond(const Entry& entry);
    paint::Pose posed(const Entry& entry) const;

    void area(const Entry& entry, const Points& outline);
    void again(const Entry& entry);
    void thing(const Entry& entry);
    void repeat(const Entry& entry);
    void wall(const Entry& entry);
    void barrel(const Entry& entry);
    void beam(const Entry& entry);
    void skyline(const Entry& entry);
    void ripples(const Entry& entry);
    void definePaint(const Entry& entry);
    // Runs `work` and forgets what it changed in the state.
    template <class Work>
    void apart(Work work) {
        State before = now;
        work();
        now = before;
    }

    Point at(Point p) const;
    Points placed(const Points& points) const;
    double unit(Point p) const; // pixels that one unit takes there
    Points pool(const Lamp& lamp, double height, double wide) const;
    paint::Metres metres(const Entry& entry, const std::string& setting, paint::Metres otherwise = {}) const;
    Point point(const Entry& entry, size_t index) const;
    paint::Look look(const Entry& entry) const;
    std::pair<double, double> span(const Entry& entry, const std::string& setting) const; // such as x=1/2

    paint::Material material(const Entry& entry, const std::string& name) const;
    paint::Colour tone(const Entry& entry, const std::string& text) const;
    paint::Colour tone(const Entry& entry) const; // its first word
};

} // namespace things
