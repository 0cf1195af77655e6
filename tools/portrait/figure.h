// The figure that all pictures of people are painted on: its canvas, its shared curves and the tones of skin.
// x is measured from the axis of the face, y from the top of the canvas.
#pragma once

#include "paint/description.h"
#include "paint/ink.h"

#include <string>
#include <vector>

namespace portrait {

using paint::alpha;
using paint::Colour;
using paint::Entry;
using paint::hex;
using paint::INK;
using paint::Layer;
using paint::Point;
using paint::Points;

constexpr int WIDTH = 734, HEIGHT = 1028;
constexpr double AXIS = 349;
constexpr double BODY_LIFT = 10; // the body and its clothes stand so much higher than their numbers say

inline const Colour FACE_INK = hex(0x2d101b);
// Skin is multiplied by its tint: base and two reddish shadows.
inline const Colour SKIN{.975, .965, .96}, SKIN_SHADOW1{.86, .73, .725}, SKIN_SHADOW2{.69, .53, .57};
inline const Colour GLOW{1, .86, .72};   // light on skin, always translucent
inline const Colour CAST{.34, .04, .06}; // shadow laid over skin, always translucent

enum Sex { MALE = 1, FEMALE = 2 };

struct Figure {
    struct Body {
        Points edge;     // outer right edge from the neck down
        Points armInner; // from the lower edge up to the armpit
        Points torso;    // right half of the chest below the neck
        Points top;      // right half of the plain top that everybody wears
    };
    Points head; // closed; the middle between all heads, which hair is painted for
    // Seven heads for men and seven for women. They share the skull and differ from the eyes down.
    struct Head {
        std::string number; // with the sex in front: "13" is a man's head 3; his head 1 is everybody's first: ""
        Sex sex = MALE;
        Points outline;
    };
    std::vector<Head> heads;
    Points ear;  // the right one, closed
    Points neck; // closed
    Points broadNeck;
    Body body[3]; // by sex

    explicit Figure(const std::string& file);
    // What was measured on the middle head, on this one: the cheeks move with its outline, eyes and mouth stay.
    Points bent(Points points, const Head& head) const;
};

// For all that belongs to the head, which is painted a little lower, broader and less high than its numbers say.
Layer canvas();
Layer bodyCanvas();
// Clothes are drawn for the broad body; this fits them to the slim one.
Points fitted(Points points, Sex sex);

} // namespace portrait
