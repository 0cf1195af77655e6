// Hair is painted on two layers: colour in greys that the game tints, and lines in ink.
//
//     scalp   volume=8 sides=6 ends=512      the skull's own hair, down to a natural hairline
//     mass    points                         a large closed shape
//     lock    points:halfwidth               a strand along a guide line: light, two shadows, ink
//     fan     count=5 of=lock                locks, ropes, plaits or ringlets from the first guide below it to the
//     last curls   points  size=22                a field of small curls ringlet points:halfwidth               a
//     corkscrew rope    points:halfwidth               a twisted lock plait   points:halfwidth               three
//     strands, braided coils   points                         an afro; `open` leaves room for the face short points
//     stubble that fades: from= to= (cover above and below), grain= gloss   points                         a band
//     of light loose   points                         one hair that has its own way part    points a parting trim
//     points                         cuts what hangs below this line, between its ends bead    at=.8 on the rope,
//     plait or lock that it is written below
//
// `deep` and `mid` take the darker tones, `both` paints the mirror image too. Ornaments and the common
// marks may follow, for ties, bands and hats.
#pragma once

#include "portrait/figure.h"

#include <random>

namespace portrait {

// The greys of hair and the translucent shine that keeps black hair alive.
inline const Colour HAIR{.84, .81, .80}, HAIR_SHADOW1{.62, .55, .56}, HAIR_SHADOW2{.43, .36, .41},
    HAIR_LIGHT{1, 1, 1};
inline const Colour SHINE{1, .90, .84};

class HairPainter {
public:
    HairPainter(Layer& colour, Layer& lines) : colour(colour), lines(lines) {}
    void all(const std::vector<Entry>& marks);

private:
    struct LockStyle {
        double ink = 4, lightFrom = .2, lightLength = .3, root = 0;
        int strands = 2, tone = 0;
    };
    LockStyle lockStyle(const Entry& mark) const;
    void one(const Entry& mark, Points points);
    void lock(const Points& guide, const LockStyle& style);
    std::vector<Points> guides(const Entry& mark, bool mirror) const;
    void fan(const Entry& mark, bool mirror);
    void combed(const Entry& mark, bool mirror);
    void scalp(const Entry& mark);
    void curls(const Entry& mark, const Points& outline);
    void ringlet(const Entry& mark, const Points& guide);
    void rope(const Entry& mark, const Points& guide);
    void plait(const Entry& mark, const Points& guide);
    void coils(const Entry& mark, const Points& points);
    void shortHair(const Entry& mark, const Points& outline);
    void gloss(const Entry& mark, const Points& band);
    void bead(const Entry& mark, const Points& guide);

    Layer& colour;
    Layer& lines;
    std::mt19937 chance{5};
    double random(double from = 0, double to = 1) { return from + (to - from) * (chance() >> 8) / 16777216.; }
};

} // namespace portrait
