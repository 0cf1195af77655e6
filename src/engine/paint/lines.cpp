/*
 * Paints undashed open lines straight into a band's pixels. First the distance from each pixel's
 * centre to the nearest piece becomes a coverage, gathered in a buffer for the whole line; then
 * each pixel is painted once with it, cut by the round clips. So joins and crossings don't darken
 * where pieces overlap. paintLine answers false, with nothing painted, when the path, the dash or
 * the ink doesn't suit, and true when the line merely misses the band.
 */
#include "engine/paint/lines.h"

#include "engine/paint/brush.h"
#include "engine/paint/outline.h"
#include "engine/paint/painter.h"

#include <algorithm>
#include <cmath>

namespace engine {

bool paintLine(const List& list, const Command& c, const Band& band) {
    if (c.path.kind != Path::LINES || c.dash > 0 || !RowInk::can(c.stroke)) return false;
    const int left = c.box.left, width = c.box.right - left;
    const int top = std::max(c.box.top, band.top), bottom = std::min(c.box.bottom, band.bottom);
    if (width <= 0 || top >= bottom) return true;

    // Each piece covers what lies within half the line's width of it. Where pieces overlap, the stronger one
    // counts.
    std::vector<float> covered(size_t(width) * size_t(bottom - top));
    const float half = float(std::max(c.strokeWidth, 1.0) / 2), reach = half + 0.5f;
    const Point* points = &list.points[c.firstPoint];
    // A single point makes one piece of no length, which is painted as a dot; at least one point
    // must be there.
    for (size_t i = 0; i + 1 < std::max<size_t>(c.pointCount, 2); i++) {
        Point from = points[i], to = points[std::min(i + 1, c.pointCount - 1)];
        if (std::max(from.y, to.y) + reach < top || std::min(from.y, to.y) - reach > bottom) continue;
        const float ax = float(from.x - left), ay = float(from.y), dx = float(to.x - from.x),
                    dy = float(to.y - from.y);
        const float length = dx * dx + dy * dy, scale = length > 0 ? 1 / length : 0;
        // Sideways, the line is as wide as this.
        const float wide = std::abs(dy) > 0.001f ? reach * std::sqrt(length) / std::abs(dy) : float(width) * 2;
        int first = std::max(top, int(std::floor(std::min(from.y, to.y) - reach)));
        int last = std::min(bottom, int(std::ceil(std::max(from.y, to.y) + reach)));
        for (int y = first; y < last; y++) {
            const float py = float(y) + 0.5f - ay;
            float middle = std::abs(dy) > 0.001f ? ax + py * dx / dy : ax;
            float start = std::max(middle - wide, std::min(ax, ax + dx) - reach);
            float end = std::min(middle + wide, std::max(ax, ax + dx) + reach);
            float* row = &covered[size_t(y - top) * size_t(width)];
            for (int x = std::max(0, int(start)); x < std::min(width, int(end) + 1); x++) {
                const float px = float(x) + 0.5f - ax;
                // The nearest place on the piece, 0 at its start and 1 at its end; the clamp is
                // what rounds ends and joins.
                const float along = std::clamp((px * dx + py * dy) * scale, 0.0f, 1.0f);
                const float u = px - along * dx, v = py - along * dy;
                row[x] = std::max(row[x], reach - std::sqrt(u * u + v * v));
            }
        }
    }

    const double thin = std::min(c.strokeWidth, 1.0); // a line thinner than a pixel is fainter in its place
    RowInk inks(c.stroke, c.blend);
    RoundClips clips(list, c);
    for (int y = top; y < bottom; y++) {
        const Brush& brush = inks.row(y);
        const float* row = &covered[size_t(y - top) * size_t(width)];
        // The band's data begins at its own top row, but at column 0 of the list's pixels.
        uint32_t* pixels = band.data + size_t(y - band.top) * size_t(band.width) + left;
        clips.row(y);
        clips.split(
            left, left + width,
            [&](int from, int to) {
                for (int x = from - left; x < to - left; x++)
                    if (row[x] > 0) brush.dot(pixels[x], std::min(row[x], 1.0f) * thin);
            },
            [&](int x, double share) {
                brush.dot(pixels[x - left], std::clamp(row[x - left], 0.0f, 1.0f) * thin * share);
            });
    }
    return true;
}

} // namespace engine
