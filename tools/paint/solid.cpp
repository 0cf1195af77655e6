/*
 * Turns skins and flat outlines into one list of triangles, and carries points and directions
 * between a piece's own metres and the world. begin() opens a piece; surface() and flat() then cut
 * their input into triangles, which the private triangle() places with the pose of the last piece.
 * So begin() must come first, and a pose changed afterwards does not move triangles already added.
 */
#include "paint/solid.h"

#include <algorithm>
#include <cmath>

namespace paint {

// About 35 degrees. A tube of 12 sides bends 30 degrees at each edge (cosine .87) and looks round;
// one of 10 sides bends 36 (.81) and shows edges.
constexpr double SMOOTH = .82; // cosine of the angle up to which a surface is round

double dot(Metres a, Metres b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
Metres cross(Metres a, Metres b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }
// The lower bound keeps a zero vector zero instead of dividing by 0.
Metres unit(Metres a) { return a * (1 / std::max(1e-12, std::sqrt(dot(a, a)))); }

// Dividing by the squared length of an axis undoes its turn and its stretch at once: with `right`
// = {2, 0, 0}, a point 6 metres along it gives 12 / 4 = 3. This needs axes at right angles.
Metres Pose::own(Metres placed) const {
    Metres p = placed - at;
    return {dot(p, right) / dot(right, right), dot(p, up) / dot(up, up), dot(p, away) / dot(away, away)};
}
// A normal shrinks where the piece is stretched, or it would no longer stand upright on the
// surface: an axis of length 2 counts half here.
Metres Pose::direction(Metres n) const {
    return unit(right * (n.x / dot(right, right)) + up * (n.y / dot(up, up)) + away * (n.z / dot(away, away)));
}
Metres Pose::ownDirection(Metres n) const { return unit({dot(n, right), dot(n, up), dot(n, away)}); }

// `by` is measured along the axes as they were before turning. The size comes last, since a spin
// keeps two axes at right angles only if they are equally long.
Pose Pose::moved(Metres by, double turn, double lean, double roll, Metres size) const {
    auto spin = [](Metres& a, Metres& b, double angle) {
        Metres old = a;
        a = a * std::cos(angle) + b * std::sin(angle);
        b = b * std::cos(angle) - old * std::sin(angle);
    };
    Pose out = *this;
    out.at = place(by);
    spin(out.right, out.away, turn);
    spin(out.right, out.up, lean);
    spin(out.up, out.away, roll);
    out.right = out.right * size.x, out.up = out.up * size.y, out.away = out.away * size.z;
    return out;
}

// ---- building

void Sculpture::begin(const Piece& piece) {
    pieces.push_back(piece);
    // An inside-out box, so that the first point sets both of its corners.
    extent = {{1e30, 1e30, 1e30}, {-1e30, -1e30, -1e30}};
}

void Sculpture::triangle(const Metres (&at)[3], const Metres (&normal)[3]) {
    const Pose& pose = pieces.back().pose;
    Triangle t;
    t.piece = int(pieces.size()) - 1;
    for (int k = 0; k < 3; k++) {
        Metres p = at[k];
        extent.low = {std::min(extent.low.x, p.x), std::min(extent.low.y, p.y), std::min(extent.low.z, p.z)};
        extent.high = {std::max(extent.high.x, p.x), std::max(extent.high.y, p.y), std::max(extent.high.z, p.z)};
        t.at[k] = pose.place(p);
        t.normal[k] = pose.direction(normal[k]);
    }
    triangles.push_back(t);
}

// The rows must be as long as the first one; n rows of m points make (n - 1) * (m - 1) faces.
void Sculpture::surface(const std::vector<std::vector<Metres>>& rows) {
    int high = int(rows.size()) - 1, wide = int(rows[0].size()) - 1;
    auto same = [](Metres a, Metres b) { return dot(a - b, a - b) < 1e-12; };
    // Closed skins are round where their ends meet, too.
    bool aroundRows = same(rows[0][0], rows[high][0]) && same(rows[0][wide / 2], rows[high][wide / 2]);
    // A second row is compared as well, because a first row drawn together into one point has
    // equal ends even on an open skin.
    bool around = same(rows[0][0], rows[0][wide]) && same(rows[high / 2][0], rows[high / 2][wide]);
    std::vector<Metres> normals;
    for (int i = 0; i < high; i++)
        for (int j = 0; j < wide; j++)
            normals.push_back(unit(cross(rows[i + 1][j + 1] - rows[i][j], rows[i + 1][j] - rows[i][j + 1])));
    // Wraps round on a closed skin and gives null beyond an open edge.
    auto face = [&](int i, int j) -> const Metres* {
        if (aroundRows) i = (i + high) % high;
        if (around) j = (j + wide) % wide;
        return i < 0 || j < 0 || i >= high || j >= wide ? nullptr : &normals[size_t(i) * wide + j];
    };
    // The normal of a corner in one face: the middle of the faces there that bend little from it.
    auto normal = [&](int i, int j, int cornerI, int cornerJ) {
        const Metres own = *face(i, j);
        Metres sum{};
        for (int a : {cornerI - 1, cornerI})
            for (int b : {cornerJ - 1, cornerJ})
                if (const Metres* other = face(a, b); other && dot(*other, own) > SMOOTH) sum = sum + *other;
        return unit(sum);
    };
    for (int i = 0; i < high; i++)
        for (int j = 0; j < wide; j++) {
            Metres a = rows[i][j], b = rows[i][j + 1], c = rows[i + 1][j + 1], d = rows[i + 1][j];
            Metres na = normal(i, j, i, j), nb = normal(i, j, i, j + 1), nc = normal(i, j, i + 1, j + 1),
                   nd = normal(i, j, i + 1, j);
            // Where a side has shrunk to a point, as at the tip of a cone, one half of the face
            // has no area and is left out.
            if (!same(a, b) && !same(b, c)) triangle({a, b, c}, {na, nb, nc});
            if (!same(a, d) && !same(d, c)) triangle({a, c, d}, {na, nc, nd});
        }
}

// Cuts one ear after the other off the outline.
void Sculpture::flat(const std::vector<Metres>& outline) {
    // The sum points to the same side of the outline even if some corners bend inwards, so `turns`
    // is positive at outward corners whichever way the outline runs.
    Metres normal{};
    for (size_t i = 0; i < outline.size(); i++)
        normal = normal + cross(outline[i], outline[(i + 1) % outline.size()]);
    normal = unit(normal);
    std::vector<Metres> left = outline;
    auto turns = [&](Metres a, Metres b, Metres c) { return dot(cross(b - a, c - b), normal); };
    auto ear = [&](size_t i) {
        size_t n = left.size(), before = (i + n - 1) % n, after = (i + 1) % n;
        Metres a = left[before], b = left[i], c = left[after];
        if (turns(a, b, c) <= 0) return false;
        for (size_t k = 0; k < n; k++) {
            if (k == before || k == i || k == after) continue;
            Metres p = left[k];
            if (turns(a, b, p) > 0 && turns(b, c, p) > 0 && turns(c, a, p) > 0) return false;
        }
        return true;
    };
    // Each round removes exactly one corner, so the loop ends: five corners give two triangles
    // here and the last one below.
    while (left.size() > 3) {
        size_t i = 0;
        while (i < left.size() && !ear(i)) i++;
        if (i == left.size()) i = 0; // three points in one line
        size_t n = left.size();
        triangle({left[(i + n - 1) % n], left[i], left[(i + 1) % n]}, {normal, normal, normal});
        left.erase(left.begin() + long(i));
    }
    if (left.size() == 3) triangle({left[0], left[1], left[2]}, {normal, normal, normal});
}

} // namespace paint
