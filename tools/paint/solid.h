// Solid things in metres: seen through a camera, lit from the upper left in a few crisp tones. They throw shadows
// on each other and on the ground, and ink runs where one surface ends before another.
#pragma once

#include "paint/space.h"

#include <memory>

namespace paint {

double dot(Metres a, Metres b);
Metres cross(Metres a, Metres b);
Metres unit(Metres a); // its direction

// Where a part stands: moved, turned and enlarged.
struct Pose {
    Metres at, right{1, 0, 0}, up{0, 1, 0}, away{0, 0, 1};

    Metres place(Metres own) const { return at + right * own.x + up * own.y + away * own.z; }
    Metres own(Metres placed) const;     // back again
    Metres direction(Metres own) const;  // of a surface
    Metres ownDirection(Metres n) const; // back again
    // `turn` is round the upright, `lean` lifts the right end, `roll` tips away from the viewer; all in radians.
    Pose moved(Metres by, double turn = 0, double lean = 0, double roll = 0, Metres size = {1, 1, 1}) const;
};

// What is painted on a solid, as one sees it from that side, in the solid's own metres.
enum class Side { NEAR, LEFT, RIGHT, TOP, FLANK }; // FLANK: like NEAR, and on round where the surface turns away
struct Drawing {
    Side side;
    std::shared_ptr<Layer> sheet;
    double left, high, scale; // the sheet's upper left corner, and its pixels in a metre
    bool glows;               // shines by itself: no shadow falls on it
};

struct Piece {
    Pose pose;
    Material paint;
    bool lines = true;   // ink on its own edges
    bool outline = true; // ink where it hides what is behind
    bool glows = false;
    std::vector<Drawing> drawings = {};
};

class Sculpture {
public:
    struct Triangle {
        Metres at[3], normal[3];
        int piece;
    };
    struct Size {
        Metres low, high;
    };

    // What is added next belongs to this piece. Its surfaces are given in its own metres.
    void begin(const Piece& piece);
    // A skin over rows of points. Where it bends little it is smooth, else it has an edge.
    void surface(const std::vector<std::vector<Metres>>& rows);
    void flat(const std::vector<Metres>& outline);
    Piece& piece() { return pieces.back(); }
    Size size() const { return extent; } // of the last piece, in its own metres

    // The same view with a longer or shorter lens, so that all fits into this part of the sheet and stands on its
    // foot.
    Camera fitted(Camera camera, double left, double top, double right, double bottom) const;
    // `ground`: the shadow that falls on the ground at height 0. `mirrored`: the picture in still water at that
    // height.
    void paint(Layer& layer, const Camera& camera, const Look& look, Colour ground = NONE,
               double mirrored = 0) const;

private:
    std::vector<Piece> pieces;
    std::vector<Triangle> triangles;
    Size extent;

    void triangle(const Metres (&at)[3], const Metres (&normal)[3]);
    void render(Layer& layer, const Camera& camera, const Look& look) const;
    void groundShadow(Layer& layer, const Camera& camera, Colour c) const;
};

} // namespace paint
