// How solid things are painted; solid.cpp builds them.
#include "paint/solid.h"

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace paint {

namespace {

constexpr int FINE = 2;         // every pixel is the middle of so many squared
constexpr double NEAREST = .05; // metres before the camera
// Below any real value: in the shadow map nearness is a position along the light and may well be
// negative.
constexpr float FARTHEST = -1e30f;
// Its length is almost exactly 1, so the product with a unit normal can be read as a cosine.
const Metres LIGHT{-.42, .76, -.495}; // towards it, as the viewer sees the world

// Undoes the turn of Camera::seenFrom, so that the light stays at the viewer's upper left however
// far the camera is turned.
Metres turnedBack(Metres seen, const Camera& camera) {
    double c = std::cos(camera.turn), s = std::sin(camera.turn);
    return {seen.x * c + seen.z * s, seen.y, -seen.x * s + seen.z * c};
}

// A triangle on the sheet; `near` is one by the distance, which changes evenly over the sheet.
class Flat {
public:
    double x[3], y[3], near[3];

    // Twice the area; its sign tells which way round the corners run on the sheet.
    double area() const { return (x[1] - x[0]) * (y[2] - y[0]) - (x[2] - x[0]) * (y[1] - y[0]); }
    // To be called once the corners are known.
    void ready() {
        // The area must not be 0 here; Depth::add turns such triangles away before it calls this.
        double a = area();
        for (int k = 0; k < 2; k++) {
            int next = k + 1, last = (k + 2) % 3;
            right[k] = (y[next] - y[last]) / a, down[k] = (x[last] - x[next]) / a;
            start[k] = (x[next] * y[last] - x[last] * y[next]) / a;
        }
    }
    // The share of each corner in a point.
    void shares(double px, double py, double (&share)[3]) const {
        for (int k = 0; k < 2; k++) share[k] = start[k] + right[k] * px + down[k] * py;
        share[2] = 1 - share[0] - share[1];
    }
    // Also works outside the triangle, where it carries the surface on as a plane. View::ink
    // depends on that.
    double nearAt(double px, double py) const {
        double share[3];
        shares(px, py, share);
        return share[0] * near[0] + share[1] * near[1] + share[2] * near[2];
    }

private:
    double start[2], right[2], down[2];
};

// The nearest triangle at each point of a sheet.
struct Depth {
    int width, height;
    std::vector<float> near;
    std::vector<int> triangle; // empty where only the depth matters

    // `triangle` takes its size from `near`, so `near` has to stay declared before it.
    Depth(int width, int height, bool named = true)
        : width(width), height(height), near(size_t(width) * height, FARTHEST),
          triangle(named ? near.size() : 0, -1) {}
    // Fills the triangle row by row and keeps the nearest value at each pixel. It also prepares
    // `f` for shares() and nearAt(), which is why the caller's own Flat is passed and not a copy.
    void add(Flat& f, int index) {
        if (std::abs(f.area()) < 1e-9) return;
        f.ready();
        auto [left, right] = std::minmax({f.x[0], f.x[1], f.x[2]});
        auto [high, low] = std::minmax({f.y[0], f.y[1], f.y[2]});
        if (right < 0 || low < 0 || left > width || high > height) return;
        int x0 = int(std::max(0., left)), x1 = int(std::min(width - 1., right));
        int y0 = int(std::max(0., high)), y1 = int(std::min(height - 1., low));
        double start[3], next[3];
        for (int y = y0; y <= y1; y++) {
            // Shares change evenly along a row, so the first two pixel centres are enough to know
            // them for the whole row.
            f.shares(x0 + .5, y + .5, start);
            f.shares(x0 + 1.5, y + .5, next);
            // The part of the row where no corner's share is below 0.
            double from = 0, to = x1 - x0, nearness = 0, step = 0;
            for (int k = 0; k < 3; k++) {
                // The step at which this corner's share reaches 0: with a share of -.3 that grows
                // by .1 a pixel, the row starts at pixel 3. The tiny allowance lets both
                // neighbours claim a pixel on their common edge, so no gap opens between them.
                // Without change the result is meaningless, and the lines below do not use it.
                double change = next[k] - start[k], zero = -(start[k] + 1e-6) / change;
                if (change > 0) from = std::max(from, zero);
                if (change < 0) to = std::min(to, zero);
                // The whole row lies outside; an end before the start empties it.
                if (change == 0 && start[k] < -1e-6) to = -1;
                nearness += start[k] * f.near[k], step += change * f.near[k];
            }
            if (from > to) continue;
            for (int k = int(std::ceil(from)); k <= to; k++) {
                float n = float(nearness + step * k);
                size_t i = size_t(y) * width + x0 + k;
                // At equal nearness the triangle added first stays.
                if (n <= near[i]) continue;
                near[i] = n;
                if (!triangle.empty()) triangle[i] = index;
            }
        }
    }
};

// What the light sees, to know what lies in shadow.
class Shadows {
public:
    // Looks at the model along the light without perspective: `right` and `up` span the map, and
    // the position along the light is the nearness. `up` is worked out from `right`, so their
    // order in the class matters.
    Shadows(const std::vector<Sculpture::Triangle>& triangles, Metres toLight)
        : light(toLight), right(unit(cross({0, 1, 0}, toLight))), up(cross(toLight, right)),
          map(SIZE, SIZE, false) {
        double high = -1e30;
        left = low = 1e30;
        for (const auto& t : triangles)
            for (Metres p : t.at) {
                left = std::min(left, dot(p, right)), low = std::min(low, dot(p, up));
                high = std::max({high, dot(p, right) - left, dot(p, up) - low});
            }
        // Once more, since `left` and `low` moved while the extent was measured.
        for (const auto& t : triangles)
            for (Metres p : t.at) high = std::max({high, dot(p, right) - left, dot(p, up) - low});
        // One scale for both directions, with a texel left free at each border, which is the 1
        // added in x() and y(). A model 11 metres across gets 2198 / 11, about 200 texels a metre.
        scale = (SIZE - 2) / std::max(high, 1e-6);
        for (size_t i = 0; i < triangles.size(); i++) {
            Flat f;
            for (int k = 0; k < 3; k++) {
                Metres p = triangles[i].at[k];
                f.x[k] = x(p), f.y[k] = y(p), f.near[k] = dot(p, light);
            }
            map.add(f, int(i));
        }
    }
    // The point is lifted off its surface, and the map must be nearer to the light by a margin, or
    // a surface would speckle itself with shadow. The margin grows as light grazes the surface,
    // because depth then changes more within a texel. With texels of 5 mm the lift is 15 mm, and
    // the margin runs from 7.5 mm in full light to at most 50 mm.
    bool cover(Metres p, Metres normal) const {
        double texel = 1 / scale, slope = std::max(.15, dot(normal, light));
        p = p + normal * (texel * 3);
        int px = int(x(p)), py = int(y(p));
        // What falls outside the map counts as lit.
        if (px < 0 || py < 0 || px >= SIZE || py >= SIZE) return false;
        return map.near[size_t(py) * SIZE + px] > dot(p, light) + texel * 1.5 / slope;
    }

private:
    static constexpr int SIZE = 2200;
    Metres light, right, up;
    double left, low, scale;
    Depth map;
    double x(Metres p) const { return (dot(p, right) - left) * scale + 1; }
    double y(Metres p) const { return (dot(p, up) - low) * scale + 1; }
};

// The pixel at which the drawing coordinates start.
Point originOf(const Layer& layer) {
    cairo_matrix_t m;
    cairo_get_matrix(layer.cairo(), &m);
    return {m.x0, m.y0};
}

// Ordered from light to dark: toneOf takes the greater of two tones to get the darker one.
enum Tone { BRIGHT, BASE, SHADOW, DEEP };

// A cast shadow darkens to SHADOW at least and leaves DEEP as it is: brightness .5 is BASE in the
// open and SHADOW when covered.
Tone toneOf(double brightness, bool covered) {
    Tone tone = brightness > .70 ? BRIGHT : brightness > .14 ? BASE : brightness > -.34 ? SHADOW : DEEP;
    return covered ? std::max(tone, SHADOW) : tone;
}

Colour toned(const Material& m, Tone tone) {
    return tone == BRIGHT   ? mix(m.base, m.light, .6)
           : tone == BASE   ? m.base
           : tone == SHADOW ? m.shadow1
                            : m.shadow2;
}

// Lays what is painted on the piece over its colour.
Colour drawnOn(const Piece& piece, Metres at, Metres normal, Colour c, Tone tone) {
    // Looked up in the piece's own directions and metres, so drawings stay fixed to it however it
    // is placed.
    Metres n = piece.pose.ownDirection(normal), p = piece.pose.own(at);
    double x = std::abs(n.x), z = std::abs(n.z);
    // A slope of 45 degrees towards the viewer already counts as TOP, and so does a surface that
    // looks almost straight down. Depth is compared without its sign, so the far side of a piece
    // takes NEAR drawings as well.
    Side side = (n.y > .30 && n.y > z * .95) || n.y < -.8 ? Side::TOP
                : x > z                                   ? (n.x < 0 ? Side::LEFT : Side::RIGHT)
                                                          : Side::NEAR;
    for (const Drawing& drawing : piece.drawings) {
        // A FLANK drawing covers NEAR and TOP points alike, provided that they look at least a
        // little to the piece's own front.
        bool round = (side == Side::NEAR || side == Side::TOP) && n.z < -.1;
        if (drawing.side != side && !(drawing.side == Side::FLANK && round)) continue;
        // The ends are drawn over depth and height, the top over width and depth, the rest over
        // width and height.
        bool ends = drawing.side == Side::LEFT || drawing.side == Side::RIGHT;
        double right = ends ? p.z : p.x, up = drawing.side == Side::TOP ? p.z : p.y;
        int px = int((right - drawing.left) * drawing.scale), py = int((drawing.high - up) * drawing.scale);
        if (px < 0 || py < 0 || px >= drawing.sheet->width() || py >= drawing.sheet->height()) continue;
        const uint8_t* d = cairo_image_surface_get_data(drawing.sheet->surface()) +
                           size_t(py) * cairo_image_surface_get_stride(drawing.sheet->surface()) + px * 4;
        // An empty pixel shows nothing, and its alpha of 0 could not be divided by.
        if (!d[3]) continue;
        double a = d[3] / 255.;
        // Cairo keeps colours multiplied by their alpha, in the order blue, green, red: half-clear
        // pure red is stored as 128 with alpha 128, and dividing gives back 1.
        Colour own{d[2] / 255. / a, d[1] / 255. / a, d[0] / 255. / a};
        // The painted colour gets the same tone as the surface under it, so light and shadow run
        // on across the drawing. Later drawings lie over earlier ones.
        if (!drawing.glows) own = toned(material(own), tone);
        c = mix(c, own, a);
        c.a = 1;
    }
    return c;
}

// A model as one sheet shows it, every pixel FINE times as fine.
class View {
public:
    using Triangles = std::vector<Sculpture::Triangle>;
    // Projects the triangles and settles which one each fine pixel shows. After that colour() must
    // run before ink(), which reads the normals it stores, and putOn() comes last.
    View(const Layer& layer, const Camera& camera, const Triangles& triangles, const std::vector<Piece>& pieces)
        : triangles(triangles), pieces(pieces), toLight(turnedBack(LIGHT, camera)), unitSize(layer.scale() * FINE),
          depth(layer.width() * FINE, layer.height() * FINE), flats(triangles.size()), colours(depth.near.size()),
          normals(depth.near.size()), inked(depth.near.size()) {
        Point origin = originOf(layer);
        for (size_t i = 0; i < triangles.size(); i++) {
            bool before = true;
            for (int k = 0; k < 3; k++) {
                Metres p = triangles[i].at[k];
                double z = camera.seenFrom(p).z;
                // A triangle with one corner too close is left out whole, because the projection
                // breaks down as the distance nears 0.
                if (z < NEAREST) before = false;
                Point at = camera.at(p);
                // From drawing units to the layer's pixels, then to fine ones.
                flats[i].x[k] = (at.x * layer.scale() + origin.x) * FINE;
                flats[i].y[k] = (at.y * layer.scale() + origin.y) * FINE;
                flats[i].near[k] = 1 / z;
            }
            if (before) depth.add(flats[i], int(i));
        }
    }

    void colour() {
        // Made from the whole model, so that parts beyond the sheet's edge still throw their
        // shadows into it.
        Shadows shadows(triangles, toLight);
        for (int y = 0; y < depth.height; y++)
            for (int x = 0; x < depth.width; x++)
                if (depth.triangle[index(x, y)] >= 0) colour(x, y, shadows);
    }

    // Ink where a surface ends before a farther one, or bends sharply.
    void ink(double thin, double thick) {
        // Compares each pixel with its right and its lower neighbour, so that a pair is looked at
        // once.
        for (int y = 0; y + 1 < depth.height; y++)
            for (int x = 0; x + 1 < depth.width; x++)
                for (auto [dx, dy] : {std::pair{1, 0}, {0, 1}}) {
                    size_t i = index(x, y), j = index(x + dx, y + dy);
                    int a = depth.triangle[i], b = depth.triangle[j];
                    // Edges against empty ground get no ink here.
                    if (a < 0 || b < 0 || a == b) continue;
                    const Piece &first = pieces[triangles[a].piece], &second = pieces[triangles[b].piece];
                    // How far each surface is from where the other one would go on.
                    double gap = std::min(std::abs(flats[a].nearAt(x + dx + .5, y + dy + .5) / depth.near[j] - 1),
                                          std::abs(flats[b].nearAt(x + .5, y + .5) / depth.near[i] - 1));
                    bool firstIsNear = depth.near[i] > depth.near[j];
                    // A step of more than .4 percent of the distance counts as a gap, which is 2
                    // cm at 5 metres. Since the smaller of the two differences is taken, a fold
                    // where two surfaces meet is no gap, however steep one of them is.
                    if (gap > .004 && (first.lines || second.lines)) {
                        // The nearer piece decides whether it has an outline. If it lies to the
                        // left or above, this is its edge away from the light, and that one gets
                        // the thick line.
                        if ((firstIsNear ? first : second).outline) stamp(x, y, firstIsNear ? thick : thin);
                    } else if (bends(normals[i], normals[j]) && first.lines && second.lines) {
                        stamp(x, y, thin);
                    }
                }
    }

    void putOn(Layer& layer, Colour inkColour) const {
        const Tint ink = tint(inkColour);
        cairo_surface_t* picture = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, layer.width(), layer.height());
        cairo_surface_flush(picture);
        uint8_t* data = cairo_image_surface_get_data(picture);
        int stride = cairo_image_surface_get_stride(picture);
        for (int y = 0; y < layer.height(); y++)
            for (int x = 0; x < layer.width(); x++) {
                // Empty fine pixels add nothing to the sums, which leaves the colour multiplied by
                // its alpha, as Cairo expects. Three of four pixels with red 200 give red 150 and
                // alpha 191.
                int r = 0, g = 0, b = 0, a = 0;
                for (int dy = 0; dy < FINE; dy++)
                    for (int dx = 0; dx < FINE; dx++) {
                        size_t i = index(x * FINE + dx, y * FINE + dy);
                        if (depth.triangle[i] < 0) continue;
                        Tint c = inked[i] ? ink : colours[i];
                        r += c.r, g += c.g, b += c.b, a += 255;
                    }
                uint8_t* to = data + size_t(y) * stride + x * 4;
                constexpr int ALL = FINE * FINE;
                to[0] = uint8_t(b / ALL), to[1] = uint8_t(g / ALL), to[2] = uint8_t(r / ALL),
                to[3] = uint8_t(a / ALL);
            }
        // Cairo has to be told that the pixels were written past it.
        cairo_surface_mark_dirty(picture);
        cairo_save(layer.cairo());
        // The picture is already in the layer's pixels; the drawing matrix would move and enlarge
        // it a second time.
        cairo_identity_matrix(layer.cairo());
        cairo_set_source_surface(layer.cairo(), picture, 0, 0);
        cairo_paint(layer.cairo());
        cairo_restore(layer.cairo());
        cairo_surface_destroy(picture);
    }

private:
    // Small numbers, since filling memory takes longer than painting.
    struct Direction {
        // Parts of a unit vector times 100, which fit into eight bits.
        int8_t x, y, z;
    };
    struct Tint {
        uint8_t r, g, b;
    };
    // Both lists are referred to, not copied, so they have to outlive the view.
    const Triangles& triangles;
    const std::vector<Piece>& pieces;
    Metres toLight;
    // Fine pixels in one drawing unit.
    double unitSize;
    Depth depth;
    // By triangle number. Those kept out of `depth` were not prepared with ready(), so a number
    // should be taken from `depth.triangle` before a Flat is asked for shares.
    std::vector<Flat> flats;
    std::vector<Tint> colours;
    std::vector<Direction> normals;
    std::vector<uint8_t> inked;

    size_t index(int x, int y) const { return size_t(y) * depth.width + x; }
    static Tint tint(Colour c) {
        return {uint8_t(c.r * 255 + .5), uint8_t(c.g * 255 + .5), uint8_t(c.b * 255 + .5)};
    }
    // 7200 is .72 times 100 times 100: an angle of about 44 degrees.
    static bool bends(Direction a, Direction b) { return a.x * b.x + a.y * b.y + a.z * b.z < 7200; }

    void colour(int x, int y, const Shadows& shadows) {
        size_t i = index(x, y);
        const Sculpture::Triangle& t = triangles[depth.triangle[i]];
        const Flat& f = flats[depth.triangle[i]];
        double share[3];
        f.shares(x + .5, y + .5, share);
        Metres at{}, normal{};
        for (int k = 0; k < 3; k++) {
            // Shares on the sheet are not shares in space, since the nearer part takes up more
            // room. Midway on the sheet between corners at 1 and 3 metres, nearness is .667, so
            // the near corner weighs .5 * 1 / .667 = .75 and the far one .25.
            double s = share[k] * f.near[k] / depth.near[i];
            at = at + t.at[k] * s;
            normal = normal + t.normal[k] * s;
        }
        // Seen from behind, as sails and leaves are, a surface shows its other side.
        normal = unit(normal);
        // The turn of the corners on the sheet tells which side is seen, and the turn in space
        // tells which side the normal belongs to. If they disagree, the normal points away from
        // the viewer.
        if ((f.area() > 0) != (dot(cross(t.at[1] - t.at[0], t.at[2] - t.at[0]), normal) > 0)) normal = normal * -1;
        normals[i] = {int8_t(normal.x * 100), int8_t(normal.y * 100), int8_t(normal.z * 100)};
        const Piece& piece = pieces[t.piece];
        double brightness = dot(normal, toLight);
        // The map is asked only where light could fall: at .14 and below the tone is SHADOW or
        // darker already.
        Tone tone = piece.glows ? BASE : toneOf(brightness, brightness > .14 && shadows.cover(at, normal));
        Colour c = toned(piece.paint, tone);
        colours[i] = tint(piece.drawings.empty() ? c : drawnOn(piece, at, normal, c, tone));
    }

    // A dot of ink, pushed away from the light.
    void stamp(int x, int y, double lineWidth) {
        // The dot covers at least its own pixel. With a radius of 4 fine pixels it moves 1.4 to
        // the right and down, and the square searched reaches 6 pixels each way.
        double r = std::max(.5, lineWidth * unitSize / 2), shift = r * .35;
        int reach = int(r + shift) + 1;
        for (int dy = -reach; dy <= reach; dy++)
            for (int dx = -reach; dx <= reach; dx++) {
                int px = x + dx, py = y + dy;
                if (std::hypot(dx - shift, dy - shift) > r) continue;
                if (px >= 0 && py >= 0 && px < depth.width && py < depth.height) inked[index(px, py)] = 1;
            }
    }
};

} // namespace

Camera Sculpture::fitted(Camera camera, double left, double top, double right, double bottom) const {
    // Lens, middle and horizon can be changed after measuring because Camera::at is linear in the
    // lens: the picture grows evenly and the perspective stays. It needs a model in front of the
    // camera with some width and height.
    double x0 = 1e30, x1 = -1e30, y0 = 1e30, y1 = -1e30;
    for (const Triangle& t : triangles)
        for (Metres p : t.at) {
            Point at = camera.at(p);
            x0 = std::min(x0, at.x), x1 = std::max(x1, at.x), y0 = std::min(y0, at.y), y1 = std::max(y1, at.y);
        }
    double size = std::min((right - left) / (x1 - x0), (bottom - top) / (y1 - y0));
    double x = (left + right - (x1 - x0) * size) / 2;
    camera.lens *= size;
    // A picture from 100 to 300 that is to fill 0 to 400 doubles, and a middle at 200 stays at
    // 200. Where the height sets the size, the free width is shared between both sides.
    camera.middle = x + (camera.middle - x0) * size;
    // Downwards is positive on the sheet, so y1 is the lowest point, and it lands on `bottom`.
    camera.horizon = bottom + (camera.horizon - y1) * size;
    return camera;
}

void Sculpture::render(Layer& layer, const Camera& camera, const Look& look) const {
    View view(layer, camera, triangles, pieces);
    view.colour();
    if (look.thick > 0) view.ink(look.thin * .5, look.thick * .5); // lines inside are finer than the outline
    view.putOn(layer, look.ink);
}

void Sculpture::groundShadow(Layer& layer, const Camera& camera, Colour c) const {
    Metres light = turnedBack(LIGHT, camera);
    double unitSize = layer.scale();
    Point origin = originOf(layer);
    Depth fallen(layer.width() * FINE, layer.height() * FINE, false);
    for (const Triangle& t : triangles) {
        Flat f;
        bool before = true;
        for (int k = 0; k < 3; k++) {
            // Slides the corner along the light down to height 0: from 1.52 metres up it goes two
            // lengths of the light, .84 to the right and .99 away if the camera is not turned.
            // Corners under the ground stay where they are.
            Metres p = t.at[k] - light * (std::max(0., t.at[k].y) / light.y);
            if (camera.seenFrom(p).z < NEAREST) before = false;
            Point at = camera.at(p);
            f.x[k] = (at.x * unitSize + origin.x) * FINE, f.y[k] = (at.y * unitSize + origin.y) * FINE,
            f.near[k] = 1;
        }
        if (before) fallen.add(f, 0);
    }
    cairo_surface_t* mask = cairo_image_surface_create(CAIRO_FORMAT_A8, layer.width(), layer.height());
    cairo_surface_flush(mask);
    for (int y = 0; y < layer.height(); y++)
        for (int x = 0; x < layer.width(); x++) {
            int hits = 0;
            // Counts covered fine pixels for a soft edge. Overlapping triangles count once, so the
            // shadow is equally dark throughout.
            for (int dy = 0; dy < FINE; dy++)
                for (int dx = 0; dx < FINE; dx++)
                    hits += fallen.near[size_t(y * FINE + dy) * fallen.width + x * FINE + dx] > FARTHEST;
            cairo_image_surface_get_data(mask)[size_t(y) * cairo_image_surface_get_stride(mask) + x] =
                uint8_t(hits * 255 / (FINE * FINE));
        }
    cairo_surface_mark_dirty(mask);
    cairo_save(layer.cairo());
    cairo_identity_matrix(layer.cairo());
    layer.source(c);
    cairo_mask_surface(layer.cairo(), mask, 0, 0);
    cairo_restore(layer.cairo());
    cairo_surface_destroy(mask);
}

// Painted from the back to the front: the mirror picture, the shadow on the ground, then the model
// itself.
void Sculpture::paint(Layer& layer, const Camera& camera, const Look& look, Colour ground, double mirrored) const {
    if (triangles.empty()) return;
    if (mirrored > 0) {
        // A copy is turned over at height 0. The poses are turned with the triangles, or drawnOn
        // would look in the wrong place on the drawings.
        Sculpture below = *this;
        for (Triangle& t : below.triangles)
            for (int k = 0; k < 3; k++) t.at[k].y *= -1, t.normal[k].y *= -1;
        for (Piece& piece : below.pieces)
            piece.pose.at.y *= -1, piece.pose.up.y *= -1, piece.pose.right.y *= -1, piece.pose.away.y *= -1;
        Layer own = layer.sibling();
        below.render(own, camera, {.thin = 0, .thick = 0});
        // Small waves break the picture into strips.
        cairo_save(layer.cairo());
        cairo_identity_matrix(layer.cairo());
        double size = layer.scale();
        for (int y = 0; y < layer.height(); y++) {
            // Saved and restored for each row, since a clip can only get smaller.
            cairo_save(layer.cairo());
            cairo_rectangle(layer.cairo(), 0, y, layer.width(), 1);
            cairo_clip(layer.cairo());
            // Two waves of different length add up to between -2 and 2, which moves a row sideways
            // by less than 5 units. Rows near the crests, from 1.35 on, are left out and let the
            // water show.
            double wave = std::sin(y / size * .55) + std::sin(y / size * .23);
            cairo_set_source_surface(layer.cairo(), own.surface(), std::round(wave * 2.4 * size), 0);
            if (wave < 1.35) cairo_paint_with_alpha(layer.cairo(), mirrored);
            cairo_restore(layer.cairo());
        }
        cairo_restore(layer.cairo());
    }
    if (ground.a > 0) groundShadow(layer, camera, ground);
    thing(layer, look, [&](Layer& own) { render(own, camera, look); });
}

} // namespace paint
