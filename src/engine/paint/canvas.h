// Between the display tree and the painter: objects say in their own coordinates what they look like, the canvas
// makes a list of drawing commands in device pixels. Nothing is painted here.
//
// A frame: the tree is walked into such a list, each command with its box and a hash; the list is compared with the
// last frame's; the horizontal stripes whose commands changed are painted again, each by any of several threads.
#pragma once

#include "engine/value.h"

#include <array>
#include <memory>
#include <string>
#include <vector>

namespace engine {

struct TextStyle;
class Bars;
struct Pixels;
class PixelImage;
enum class Blend;

// Own coordinates to device pixels.
struct Transform {
    double a = 1, b = 0, c = 0, d = 1, x = 0, y = 0; // (a b / c d) as in Cairo's matrix: xx yx xy yy x0 y0
    Point apply(Point p) const { return {a * p.x + c * p.y + x, b * p.x + d * p.y + y}; }
    Transform then(const Transform& outer) const;
    Transform inverse() const;
    Box apply(const Box& box) const; // the box around the turned one
};

// An outline of straight lines, arcs and curves, filled or stroked by the painter.
struct Path {
    enum Kind { RECT, ELLIPSE, ARC, LINES, CLOSED } kind = RECT;
    Box box;                                         // RECT, ELLIPSE
    std::array<double, 4> corners{};                 // RECT
    double inner = 0, outer = 0, start = 0, end = 0; // ARC around (0, 0), degrees clockwise from the top
    const std::vector<Point>* points = nullptr;      // LINES (open), CLOSED; needed during the call only
};

class Canvas {
public:
    virtual ~Canvas() = default;

    // What applies to all that follows, until the matching `pop`.
    virtual void push(const Transform& own, double alpha, Blend blend) = 0;
    virtual void pushSnap() = 0; // the origin lies on a whole device pixel
    virtual void pushClip(const Box& box, double radius) = 0;
    // What follows becomes one picture, which is kept while it stays the same. It may be blurred (content units) or
    // shown only where another picture is opaque. Of its opaque parts a rim so wide may remain (0: all).
    virtual void pushKept(const Box& reach, double blur, const Color& tint = WHITE, double rim = 0) = 0;
    virtual void pushCoarse() = 0; // what follows is painted at half the size and stretched
    virtual void pushLens() = 0;   // what follows grows and shrinks before a camera
    virtual void pushMask(const Box& reach, const std::string& file, const Transform& place) = 0;
    virtual void pop() = 0;

    virtual void shape(const Path& path, const Paint& fill, const Stroke& stroke) = 0;
    virtual void text(const std::string& text, const TextStyle& style, const Paint& fill, Point topLeft) = 0;
    struct Look {
        Color tint = WHITE;
        int filter = 0; // as Image::Filter
        double blur = 0;
        int frame = 0, columns = 1, rows = 1; // one cell of a sheet
        // The cell that was shown last: it stays until the next one is decoded.
        std::shared_ptr<const Pixels>* shown = nullptr;
        const std::string* next = nullptr; // the sheet that follows soon: it is fetched beforehand
    };
    virtual void picture(const std::string& file, const Box& box, const Look& look) = 0;
    virtual void bars(const Bars& bars) = 0;
    virtual void pixels(const PixelImage& image) = 0;

    // Is anything of this box (own coordinates) inside the window and the clips? Groups skip what isn't.
    virtual bool sees(const Box& box) const = 0;
};

} // namespace engine
