// A transparent sheet to paint on, and the PNG files that sheets become.
#pragma once

#include "paint/colour.h"
#include "paint/shape.h"

#include <cairo.h>
#include <functional>
#include <string>

namespace paint {

class Layer {
public:
    // Drawing coordinates start at (originX, originY) of the sheet.
    Layer(int width, int height, double originX = 0, double originY = 0);
    Layer(Layer&& other) noexcept;
    Layer& operator=(Layer&& other) noexcept;
    ~Layer();
    Layer sibling() const; // an empty sheet of the same size and coordinates

    // Moves every point on its way to the sheet.
    using Bend = Point (*)(Point);
    void bent(Bend by) { bend = by; }

    int width() const { return w; }
    int height() const { return h; }
    cairo_t* cairo() const { return pen; }
    cairo_surface_t* surface() const { return sheet; }
    double scale() const; // pixels per drawing unit

    void source(Colour c) { cairo_set_source_rgba(pen, c.r, c.g, c.b, c.a); }
    void path(const Points& outline); // adds the closed outline to the current path

    void fill(const Points& outline, Colour c);
    void erase(const Points& outline, double strength = 1);
    void oval(double x, double y, double rx, double ry, Colour c);
    void line(const Points& points, double width, Colour c); // even width, round ends
    void dashes(const Points& points, double width, Colour c, double on = 5, double off = 3.4);
    void gradient(const Points& outline, Point from, Point to, Colour a, Colour b);
    void glow(double x, double y, double radius, Colour c, double radiusY = 0);

    // Whatever `paint` draws stays inside the outline.
    void clipped(const Points& outline, const std::function<void()>& paint);
    // `paint` draws with (x, y) as its origin, turned and enlarged.
    void placed(double x, double y, double radians, double size, const std::function<void()>& paint);
    // The other sheet of the same size, pixel on pixel.
    void put(const Layer& other, double alpha = 1, cairo_operator_t how = CAIRO_OPERATOR_OVER, double dx = 0,
             double dy = 0);
    void blur(double sigma);

    struct Area {
        int x = 0, y = 0, width = 0, height = 0;
    };
    Area painted() const; // the smallest area that holds all that is not transparent

    // The whole sheet as a PNG file.
    void save(const std::string& file) const;
    // Without its transparent margins. The file keeps where it belongs: an oFFs chunk holds the offset in pixels,
    // a tEXt chunk "canvas" the full size ("734x1028").
    void saveTrimmed(const std::string& file) const;

private:
    cairo_surface_t* sheet;
    cairo_t* pen;
    int w, h;
    Bend bend = nullptr;
    Point moved(Point p) const { return bend ? bend(p) : p; }
};

// A blurred shape that stays inside an outline.
void soft(Layer& layer, const Points& shape, Colour c, double sigma, const Points& inside);

} // namespace paint
