/*
 * Turns lists of points into ink lines, flat shading and outlines on a Layer. The line functions
 * smooth their points with `curve`, set or use a width at each point and fill the resulting
 * polygon; the closed forms are stacked from shifted copies of one outline. `thing` works on
 * sheets instead: it paints into a sibling, measures what got painted, then tints, lights and
 * outlines it by its opacity. Those later steps work in pixels, not drawing units.
 */
#include "paint/ink.h"

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace paint {

void ink(Layer& layer, const Points& line, Colour c) {
    Points smooth = curve(line);
    layer.fill(strokeOutline(smooth), c);
    // The stroke outline is cut off flat at its ends, so ovals of half the end's width round them;
    // thinner ends go without. The line must hold at least one point.
    for (Point end : {smooth.front(), smooth.back()})
        if (end.width > 1.2) layer.oval(end.x, end.y, end.width / 2, end.width / 2, c);
}

void pen(Layer& layer, const Points& line, double width, Colour c, double peak, double thin) {
    Points smooth = curve(line);
    double total = std::max(1e-6, length(smooth)), way = 0;
    for (size_t i = 0; i < smooth.size(); i++) {
        if (i) way += distance(smooth[i - 1], smooth[i]);
        // `u` rises from 0 to 1 at the peak and falls back to 0. With width 10, peak .5 and thin
        // .12, a quarter of the way gives u = .5 and a width of about 7.6. Widths stored in the
        // points are overwritten.
        double t = way / total, u = std::clamp(t < peak ? t / peak : (1 - t) / (1 - peak), 0., 1.);
        smooth[i].width = width * (thin + (1 - thin) * std::pow(std::sin(u * M_PI / 2), .9));
    }
    layer.fill(strokeOutline(smooth), c);
}

void contour(Layer& layer, const Points& closed, double thin, double thick, Colour c, double inside) {
    int n = int(closed.size());
    double area = 0;
    for (int i = 0; i < n; i++) {
        Point a = closed[i], b = closed[(i + 1) % n];
        area += a.x * b.y - b.x * a.y;
    }
    // `area` is twice the signed area and only its sign counts: it turns the normals outwards
    // whichever way round the points run.
    double sign = area > 0 ? 1 : -1;
    Points outer, inner;
    for (int i = 0; i < n; i++) {
        Point a = closed[(i + n - 2) % n], p = closed[i], b = closed[(i + 2) % n];
        double l = std::max(1e-6, distance(a, b)), nx = (b.y - a.y) / l * sign, ny = -(b.x - a.x) / l * sign;
        // The normal's share along (.6, .8), the lower right, runs from -1 to 1 and picks the
        // width. With thin 1.6 and thick 4, an edge facing straight down gets 3.76.
        double width = thin + (thick - thin) * (nx * .6 + ny * .8 + 1) / 2;
        outer.push_back({p.x + nx * width * (1 - inside), p.y + ny * width * (1 - inside)});
        inner.push_back({p.x - nx * width * inside, p.y - ny * width * inside});
    }
    cairo_t* cairo = layer.cairo();
    cairo_new_path(cairo);
    layer.path(outer);
    // Run backwards, the inner outline cancels the outer one under cairo's winding rule, which
    // leaves a ring instead of a filled form.
    layer.path(reversed(inner));
    layer.source(c);
    cairo_fill(cairo);
}

void shaded(Layer& layer, const Points& closed, const Material& m, double dx, double dy) {
    layer.fill(closed, m.shadow2);
    // Each lighter copy covers less of the lower right, so with positive dx and dy the dark bands
    // stay there.
    layer.clipped(closed, [&] {
        layer.fill(moved(closed, -dx * .45, -dy * .45), m.shadow1);
        layer.fill(moved(closed, -dx, -dy), m.base);
    });
}

void piece(Layer& layer, const Points& closed, const Material& m, double dx, double dy, double thin, double thick) {
    shaded(layer, closed, m, dx, dy);
    if (thick > 0) contour(layer, closed, thin, thick, INK, .55);
}

void edgeLight(Layer& layer, const Points& closed, double width, double strength, double inset, double top,
               double bottom) {
    // Erasing needs its own sheet, or it would cut holes into the picture below. What remains
    // between the two shifted copies is the band of light.
    Layer own = layer.sibling();
    own.fill(moved(closed, -inset, inset * .3), EDGE_LIGHT);
    own.erase(moved(closed, -inset - width, width * .35));
    if (top > -1e4) own.erase(box(-1e4, -1e4, 2e4, 1e4 + top));
    if (bottom < 1e4) own.erase(box(-1e4, bottom, 2e4, 1e4));
    layer.clipped(closed, [&] { layer.put(own, strength); });
}

namespace {

void onlyArea(cairo_t* cairo, const Layer::Area& area, int margin) {
    // Takes pixels, so the matrix must be the identity. The clip lasts until the caller restores.
    cairo_new_path(cairo);
    cairo_rectangle(cairo, area.x - margin, area.y - margin, area.width + 2 * margin, area.height + 2 * margin);
    cairo_clip(cairo);
}

void darken(Layer& own, const Look& look, const Layer::Area& area) {
    Layer night = own.sibling();
    cairo_save(night.cairo());
    cairo_identity_matrix(night.cairo());
    night.source(alpha(look.night, 1));
    cairo_paint(night.cairo());
    cairo_restore(night.cairo());
    for (const Pool& lamp : look.lamps) night.fill(lamp.where, lamp.colour);
    // The loop below reads pixels directly, so cairo must finish its pending drawing first.
    cairo_surface_flush(night.surface());
    cairo_surface_flush(own.surface());
    int stride = cairo_image_surface_get_stride(own.surface());
    uint8_t* to = cairo_image_surface_get_data(own.surface());
    const uint8_t* by = cairo_image_surface_get_data(night.surface());
    for (int y = area.y; y < area.y + area.height; y++)
        for (int x = area.x; x < area.x + area.width; x++)
            for (int k = 0; k < 3; k++) {
                size_t i = size_t(y) * stride + x * 4 + k;
                // Only the three colour bytes are multiplied, e.g. 200 by 128 gives 100. Opacity
                // stays, and with it the silhouette that `thing` uses for the outline.
                to[i] = uint8_t(to[i] * by[i] / 255);
            }
    cairo_surface_mark_dirty(own.surface());
}

} // namespace

// The outline is the thing itself, widened and shifted to the lower right: thin lines towards the light, thick ones
// away from it, for any shape.
void thing(Layer& layer, const Look& look, const std::function<void(Layer&)>& paint) {
    Layer own = layer.sibling();
    paint(own);
    Layer::Area area = own.painted();
    if (!area.width) return;
    double unit = layer.scale();
    int margin = int(look.thick * unit) + 2;
    bool dark = look.night.r < 1 || look.night.g < 1 || look.night.b < 1;
    if (dark || !look.lamps.empty()) darken(own, look, area);

    cairo_t* c = own.cairo();
    cairo_identity_matrix(c);
    if (look.edge > 0) {
        Layer edge(layer.width(), layer.height());
        onlyArea(edge.cairo(), area, 0);
        edge.source(alpha(look.edgeColour, 1));
        cairo_mask_surface(edge.cairo(), own.surface(), 0, 0);
        // Cutting out the shape shifted left and slightly down leaves a sliver on its right.
        edge.put(own, 1, CAIRO_OPERATOR_DEST_OUT, -look.edgeWidth * unit, look.edgeWidth * unit * .45);
        cairo_save(c);
        onlyArea(c, area, 0);
        own.put(edge, look.edge, CAIRO_OPERATOR_ATOP);
        cairo_restore(c);
    }
    cairo_save(layer.cairo());
    cairo_identity_matrix(layer.cairo());
    onlyArea(layer.cairo(), area, margin);
    // The stamps reach radius + shift = thick at the lower right and radius - shift = thin at the
    // upper left: 1.6 and 4 give 2.8 and 1.2. `margin` leaves room for that.
    double radius = (look.thin + look.thick) / 2 * unit, shift = (look.thick - look.thin) / 2 * unit;
    if (radius > .05) {
        Layer outline(layer.width(), layer.height());
        onlyArea(outline.cairo(), area, margin);
        outline.source(alpha(look.ink, 1));
        for (int i = 0; i < 20; i++) {
            double a = 2 * M_PI * i / 20;
            cairo_mask_surface(outline.cairo(), own.surface(), std::cos(a) * radius + shift * .6,
                               std::sin(a) * radius + shift * .8);
        }
        if (look.air.a > 0) {
            cairo_set_operator(outline.cairo(), CAIRO_OPERATOR_ATOP);
            outline.source(look.air);
            cairo_paint(outline.cairo());
        }
        layer.put(outline);
    }
    if (look.air.a > 0) {
        cairo_save(c);
        onlyArea(c, area, 0);
        cairo_set_operator(c, CAIRO_OPERATOR_ATOP);
        own.source(look.air);
        cairo_paint(c);
        cairo_restore(c);
    }
    // Goes on last and hides the stamps beneath it, so that just their rim shows as ink.
    layer.put(own);
    cairo_restore(layer.cairo());
}

} // namespace paint
