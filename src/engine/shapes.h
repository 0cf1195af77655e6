// The shapes and pictures that screens are made of. Each has a fill and a stroke; both can be any paint.
#pragma once

#include "engine/display.h"

#include <array>

namespace engine {

struct Pixels;

class Shape : public Object {
public:
    Property<Paint> fill{this, Color{1, 1, 1}};
    Property<Stroke> stroke{this, Stroke{}};
    Box reach() const override;
};

class Rect : public Shape {
public:
    explicit Rect(double width = 0, double height = 0, double radius = 0);
    Property<double> w, h;   // 0 is harmless
    Property<double> radius; // at most half the height
    // A radius for each corner instead: top left, top right, bottom right, bottom left.
    Property<std::array<double, 4>> corners{this, {}};
    Box bounds() const override;
    void setSize(double width, double height) override;
    void draw(Canvas& canvas) const override;
    bool hit(Point own) const override;
};

class Circle : public Shape {
public:
    explicit Circle(double radius = 0);
    Property<double> radius;
    Box bounds() const override;
    void setSize(double width, double height) override;
    void draw(Canvas& canvas) const override;
    bool hit(Point own) const override;
};

// A piece of a ring. Angles in degrees, clockwise from the top.
class Arc : public Shape {
public:
    Arc(double inner, double outer, double start, double end);
    Property<double> inner, outer, start, end;
    Box bounds() const override;
    void draw(Canvas& canvas) const override;
    bool hit(Point own) const override;
};

// Points are own coordinates; the anchor has no effect, the origin is the point that the shape turns about.
class Polygon : public Shape {
public:
    explicit Polygon(std::vector<Point> points);
    Property<std::vector<Point>> points;
    Box bounds() const override;
    void draw(Canvas& canvas) const override;
    bool hit(Point own) const override;
};

// An open line with clean joins. `stroke` holds its width, paint and dashes; a fill is ignored.
class Polyline : public Shape {
public:
    Polyline(std::vector<Point> points, Stroke line);
    Property<std::vector<Point>> points;
    Box bounds() const override;
    void draw(Canvas& canvas) const override;
    bool hit(Point own) const override;
};

// The ground between a line and a base: the points' x must rise. For charts; points and origin as above.
class Area : public Shape {
public:
    Area(std::vector<Point> points, double base);
    Property<std::vector<Point>> points;
    Property<double> base;
    Box bounds() const override;
    void draw(Canvas& canvas) const override;
};

// Many upright bars as one object: waves of a track, weeks of a statistic. Bars stand on `base` (0 to 1: 0 hang
// from the top, 0.5 grow from the middle, 1 stand on the ground).
class Bars : public Object {
public:
    struct Bar {
        double height = 0; // content units
        Color color;
        bool operator==(const Bar&) const = default;
    };
    Bars(double width, double height, double barWidth, std::vector<Bar> bars);
    Property<double> w, h, barWidth, radius, base;
    Property<std::vector<Bar>> bars;
    Box bounds() const override;
    void setSize(double width, double height) override;
    void draw(Canvas& canvas) const override;
};

// A picture file. Its file is looked for in the documents, the caches, then the resources, unless the folder is
// named.
class Image : public Object {
public:
    Image(std::string file, double width, double height);
    Property<std::string> file;
    Property<double> w, h;
    Property<Color> tint{this, WHITE}; // multiplies the picture's colours
    enum class Filter { NONE, GREY, INVERTED };
    Property<Filter> filter{this, Filter::NONE}; // after the tint
    Property<double> blur{this, 0};
    Box bounds() const override;
    Box reach() const override;
    void setSize(double width, double height) override;
    void draw(Canvas& canvas) const override;
};

// A picture of its natural size, scaled by `scale`, or nothing where it is missing or broken.
Ref<Image> addImage(Group& parent, const std::string& file, double scale = 1);
// The same in a given size.
Ref<Image> addImage(Group& parent, const std::string& file, double width, double height);

// A picture computed by a function for every pixel, with two numbers that may change each frame; it reads its file
// wrapped sideways. For the globe.
class PixelImage : public Object {
public:
    struct Source {
        virtual Color at(double u, double v) const = 0; // 0 to 1 across the file, wrapped sideways
        virtual ~Source() = default;
    };
    using Effect = Color (*)(const Source& source, double u, double v, double a, double b);
    PixelImage(std::string file, double width, double height, Effect effect);
    Property<std::string> file;
    Property<double> w, h, a, b;
    const Effect effect;
    Box bounds() const override;
    void draw(Canvas& canvas) const override;
};

// Frames in a grid, over one or several files, played in their order.
class Sheet : public Object {
public:
    struct Frames {
        std::vector<std::string> files;
        int columns = 1, rows = 1, count = 1;
        double perSecond = 10;
        bool loop = true;
    };
    Sheet(Frames frames, double width, double height);
    ~Sheet() override;
    void play(); // ends with the scene that calls it
    void pause();
    void show(int frame); // from 0
    int frame() const { return frame_; }
    std::function<void()> onEnd; // when the last frame is shown, each time
    Property<double> w, h;
    Box bounds() const override;
    void setSize(double width, double height) override;
    void draw(Canvas& canvas) const override;

private:
    void step();
    mutable std::shared_ptr<const Pixels> shown_;
    Frames frames_;
    int frame_ = 0;
    uint64_t timer_ = 0;
};

} // namespace engine
