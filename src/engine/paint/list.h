// One frame as a list of drawing commands in device pixels, ready for any number of painting threads.
#pragma once

#include "engine/inside.h"
#include "engine/paint/canvas.h"
#include "engine/paint/pixels.h"
#include "engine/shapes.h"

namespace engine {

// What is painted with, in device pixels.
struct Ink {
    enum Kind { NONE, SOLID, GRADIENT, PICTURE } kind = NONE;
    Color from, to;   // SOLID: `from`; PICTURE: its tint
    Point start, end; // GRADIENT
    Picture picture;
    Transform place; // of the picture's pixels
    bool repeat = false;
    bool exact = false; // the picture's pixels lie on the device's
    bool opaque() const;
};

struct Command {
    enum Kind { SHAPE, TEXT, PICTURE, BARS, PIXELS } kind = SHAPE;
    PixelBox box; // all that it may touch
    uint64_t hash = 0;
    Blend blend = Blend::NORMAL;
    int clip = -1;        // into `clips`; -1: nothing is cut off
    bool rounded = false; // by a clip's round corners,
    bool turned = false;  // or by a clip that isn't upright
    bool covers = false;  // hides everything below in its box

    Transform transform; // of the path and the bars
    Path path;
    size_t firstPoint = 0, pointCount = 0; // of the path, into `points`
    Ink fill, stroke;
    double strokeWidth = 0, dash = 0, gap = 0; // device pixels
    bool ring = false;                         // the stroke is the area between two boxes or discs

    std::shared_ptr<const inside::TextPicture> text;
    const Bars* bars = nullptr;
    const PixelImage* pixels = nullptr;
    double alpha = 1;
};

struct Clip {
    int parent = -1;
    PixelBox box;      // cut with those around it
    bool hard = false; // round or turned: needs more than the box
    Transform transform;
    Path path;
    uint64_t hash = 0;
};

struct List {
    std::vector<Command> commands;
    std::vector<Clip> clips;
    std::vector<Point> points;
    void clear() { commands.clear(), clips.clear(), points.clear(); }
    uint64_t hash() const;
};

} // namespace engine
