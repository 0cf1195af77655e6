// Eyes, brows, noses and lips. Their descriptions bend shared forms and add marks of their own.
// A man and a woman with the same eyes are still a man and a woman: her eyes are larger and have the longer lashes,
// his brows are heavier and lower, his nose is stronger. Her pictures have an "f" behind their number.
#include "portrait/parts.h"
#include "portrait/sketch.h"

#include <algorithm>
#include <cmath>

namespace portrait {

using namespace paint;

namespace {

// These three place the eye for the eye painting below: a local point (x, y) is scaled, then set
// 59 outwards from the face's axis at x = 0 and 515 down. y grows downwards, so a smaller y is
// higher on the face.
constexpr double EYE_X = 59, EYE_Y = 515, EYE_SIZE = 1.13; // an eye is described round its own middle, x outwards

// The reference points into the style, so it lasts no longer than the style does. fail must not
// return, because the next line would dereference a null pointer.
const Entry& need(const Entry& style, const std::string& part) {
    const Entry* found = style.part(part);
    if (!found) style.fail("\"" + part + "\" is missing");
    return *found;
}

std::string numberOf(const Entry& style) {
    if (style.words.empty()) style.fail("a style needs its number");
    return style.words[0];
}

// The suffix keeps both sexes' pictures apart under one number: style 3 gives "3" for him and "3f"
// for her.
std::string numberOf(const Entry& style, Sex sex) { return numberOf(style) + (sex == FEMALE ? "f" : ""); }

// Keeps the order, a before b. b is a copy of its own, so its pictures can be moved out instead of
// copied.
Pictures together(Pictures a, Pictures b) {
    for (Picture& picture : b) a.push_back(std::move(picture));
    return a;
}

// Paints both eyes of one sex on three layers: whites, grey irises, and the lines with lids,
// lashes and pupils. Each turn of the loop paints one side through its own placed, so the
// description is written once for an eye whose x grows outwards.
Pictures paintEyes(const Entry& style, Sex sex) {
    bool man = sex == MALE;
    Layer whites = canvas(), irises = canvas(), lines = canvas();
    // flat squeezes heights alone. With the default size, a point 10 below the eye's middle lands
    // 10 * 1.13 * .93 * .82 = 8.6 below it for him and 10 * 1.13 * 1.08 * 1.04 = 12.7 for her.
    double size = EYE_SIZE * style.number("size", 1) * (man ? .93 : 1.08), flat = man ? .82 : 1.04;
    double eyeX = EYE_X + style.number("apart", 0), eyeY = EYE_Y + (man ? 1 : -1);
    double tilt = style.number("tilt", 0) * M_PI / 180; // lifts the outer corner
    const Points upper = need(style, "upper").points, lower = need(style, "lower").points;
    const Entry* crease = style.part("crease");
    const Entry* wing = style.part("wing");
    // This is the base width of the upper lash line, 3.9 for him and 6.3 for her by default; swell
    // varies it along the lid.
    double lashes = style.number("lashes", 5.6) * (man ? .70 : 1.12);
    double irisSize = style.number("iris", 15.6) * size * (man ? .95 : 1);
    // A negative look raises the iris. It grows with the eye's size but ignores flat and tilt,
    // because the iris is drawn straight on the canvas and not through placed.
    double irisY = eyeY + style.number("look", -1.4) * size;
    double gaze = style.number("gaze", 0);
    double lowerLine = style.number("lower", 2.4) * (man ? 1 : .9);
    Colour lid = style.colour("lid", {.46, .11, .12, .21});
    for (int side : {-1, 1}) {
        // Turns a described point into a canvas point: scale, turn by tilt, move out to the eye,
        // then mirror by side. Both old coordinates are read before either is written, since each
        // result needs both. For a man with no tilt, (30, 0) becomes (±90.5, 516).
        auto placed = [&, side](Points p) {
            for (Point& q : p) {
                double x = q.x * size, y = q.y * size * flat;
                q.x = side * (eyeX + x * std::cos(tilt) + y * std::sin(tilt));
                q.y = eyeY + y * std::cos(tilt) - x * std::sin(tilt);
                // Line widths follow EYE_SIZE but not the style's size or the sex, so a larger eye
                // does not get thicker lines from its scaling.
                q.width *= EYE_SIZE;
            }
            return p;
        };
        // The upper lid runs from the inner to the outer corner and the lower lid back again.
        // Joined in that order they make one closed outline; a lower lid listed the other way
        // would cross itself.
        Points lidEdge = curve(upper), opening = placed(joined(lidEdge, curve(lower)));
        whites.fill(opening, hex(0xf9f2ea));
        whites.clipped(opening, [&] {
            // The lid's shadow is a band between the lid edge and the same edge moved down by 8.
            // The copy is reversed so that the outline goes out along one and returns along the
            // other. The 8 is applied before placing, so it shrinks and grows with the eye.
            whites.fill(placed(joined(lidEdge, reversed(moved(lidEdge, 0, 8)))), hex(0xb79cab));
            whites.fill(placed(form({{-36, 6}, {-24, 2}, {-22, 10}, {-30, 14}})), hex(0xe2a99f));
        });
        // gaze is not multiplied by side, so both eyes look the same way instead of squinting. By
        // default the irises sit at -57.8 and 58.6, each slightly nearer the nose than its eye's
        // middle; a gaze of 3 moves them to -54.8 and 61.6.
        double x = side * eyeX + (side < 0 ? 1.2 : -.4) + gaze, y = irisY, r = irisSize;
        irises.clipped(opening, [&] {
            // Later ovals cover earlier ones, so the order matters: dark rim, middle grey, bright
            // lower part, then the shade of the lid across the top.
            irises.oval(x, y, r, r, grey(.34));
            irises.oval(x, y, r - 2.8, r - 2.8, grey(.72));
            irises.clipped(form({{x - r, y + 1}, {x, y + 6}, {x + r, y + 1}, {x + r, y + r}, {x - r, y + r}}),
                           [&] { irises.oval(x, y, r - 3, r - 3, grey(1)); });
            // The box ends 7 above the iris's middle, so the shade needs an iris radius above 7 to
            // have any height.
            irises.clipped(box(x - r, y - r, 2 * r, r - 7), [&] { irises.oval(x, y, r - 1, r - 1, grey(.38)); });
        });
        lines.clipped(opening, [&] {
            // The game's eye colours are dark; a little light below the pupil keeps them readable.
            lines.fill(form({{x - r * .62, y + r * .30},
                             {x, y + r * .52},
                             {x + r * .62, y + r * .30},
                             {x + r * .40, y + r * .72},
                             {x, y + r * .84},
                             {x - r * .40, y + r * .72}}),
                       {1, .93, .82, .22});
            // Pupil and highlights have fixed sizes and do not follow the iris size. The
            // highlights keep the same offsets on both eyes, unmirrored, so the light seems to
            // come from one direction.
            lines.oval(x, y + .5, 7.9, 8.3, hex(0x1d0d17));
            lines.oval(x - 6.5, y - 6, 5.2, 5.4, hex(0xfffaf2));
            lines.oval(x + 7, y + 7.5, 2.5, 2.2, hex(0xfffaf2, .8));
        });
        // The crease is optional. Its points must run the same way as the upper lid, from the
        // inner corner outwards, because the reversed lid edge closes the tinted area between
        // them.
        if (crease) {
            lines.fill(placed(joined(curve(crease->points), reversed(lidEdge))), lid);
            ink(lines, placed(crease->points), alpha(FACE_INK, crease->number("strength", .85)));
        }
        // The bone below the brow takes some light, which gives the eye its depth on dark skin.
        lines.fill(placed(form({{-2, -28}, {14, -31}, {32, -26}, {40, -17}, {26, -23}, {10, -26}})),
                   alpha(GLOW, side < 0 ? .24 : .15));
        // The upper lashes are one tapering shape that ends in a small wing.
        Points lash = upper;
        // One factor for each point of the lid from the inner corner outwards. A lid with more
        // than five points keeps .95 from the fifth on.
        const double swell[5] = {.28, .62, .92, 1.08, .95};
        for (size_t i = 0; i < lash.size(); i++) {
            lash[i].width = swell[std::min<size_t>(i, 4)] * lashes;
            // Lifting the line by about a quarter of its width puts more of its thickness above
            // the lid than inside the eye. Her fourth point is 1.08 * 6.27 = 6.8 wide by default
            // and rises by 1.6.
            lash[i].y -= lash[i].width * .24;
        }
        // The wing's points follow the lid's last point and keep their own widths, since swell has
        // already been applied. A man's eyes skip the wing without an error.
        if (wing && !man) lash = joined(lash, wing->points);
        ink(lines, placed(lash));
        // The lower lid follows the opening from the outer corner and fades inwards.
        Points under = lower;
        // Counted from the outer corner: with his default line of 2.4 the widths run 2.4, 2.4,
        // 1.5, .4, .2.
        const double fade[5] = {1, 1, .62, .16, .1};
        for (size_t i = 0; i < under.size(); i++)
            under[i].width = lowerLine * fade[std::min<size_t>(i, 4)], under[i].y += .6;
        // Without its last point the line stops short of the inner corner. The lower lid must have
        // at least one point here, as the upper lid must for front() below.
        under.pop_back();
        ink(lines, placed(under), alpha(FACE_INK, .9));
        // A short stroke through the lid's first point marks the inner corner. It is built in the
        // eye's own coordinates, so placed scales, tilts and mirrors it too.
        Point inner = upper.front();
        ink(lines,
            placed({{inner.x - 4, inner.y + 2.5, .5}, {inner.x, inner.y, 2.2}, {inner.x + 5, inner.y - 5, .9}}),
            alpha(FACE_INK, .9));
        Sketch own(lines, placed);
        // The four names skipped here were handled above. Any other part must be a mark that
        // Sketch can draw, so a misspelt name ends in an error instead of vanishing.
        for (const Entry& mark : style.parts)
            if (mark.name != "upper" && mark.name != "lower" && mark.name != "crease" && mark.name != "wing")
                if (!own.draw(mark)) mark.fail("eyes have no " + mark.name);
    }
    Pictures out;
    // Style 3 gives eyes/3w, eyes/3c and eyes/3b for him, and eyes/3fw, eyes/3fc and eyes/3fb for
    // her.
    std::string name = "eyes/" + numberOf(style, sex);
    out.push_back({name + "w", std::move(whites)});
    out.push_back({name + "c", std::move(irises)});
    out.push_back({name + "b", std::move(lines)});
    return out;
}

Pictures paintBrows(const Entry& style, Sex sex) {
    // Darker than the hair, and warm: fair brows would be green.
    const Colour BROW{.66, .55, .53}, BROW_LIGHT{.84, .73, .71};
    bool man = sex == MALE;
    double his = style.number("his", 1), hers = style.number("hers", 1);
    // The sign of heavy chooses the method: above zero the brow is thickened by a line round it,
    // below zero its edge is erased. At zero neither happens and the shape stays as described.
    double heavy = man ? 2.6 * his : -1.6 * hers, low = man ? 5 : -2; // pixels
    Layer colour = canvas(), lines = canvas();
    double raised = style.number("raised", 2.5), hairs = style.number("hairs", .26);
    double cover = style.number("cover", 1), tilt = style.number("tilt", 0);
    for (int side : {-1, 1}) {
        // The tilt must be worked out before x is mirrored, or the two brows would slope
        // differently. Here tilt is a slope round x = 65, not an angle, and a positive one lowers
        // the outer end, the opposite of the eyes: .1 lowers x = 85 by 2 and raises x = 45 by 2.
        auto placed = [&](Points p) {
            for (Point& q : p) {
                q.y += low + (side < 0 ? -raised : 0) + (q.x - 65) * tilt; // one brow sits a little higher
                q.x *= side;
            }
            return p;
        };
        Points brow = form(placed(need(style, "shape").points));
        // Half of the line's width falls outside the outline, so his default line of 5.2 makes the
        // brow 2.6 larger all round. Repeating the first point closes the line.
        if (heavy > 0) colour.line(joined(brow, {brow.front()}), 2 * heavy, alpha(BROW, cover));
        colour.fill(brow, alpha(BROW, cover));
        // The lighter copy sits 5 higher and is clipped to the brow, which leaves a darker strip
        // along its lower edge.
        colour.clipped(brow, [&] { colour.fill(moved(brow, 0, -5), alpha(BROW_LIGHT, cover)); });
        lines.clipped(brow, [&] { // combed outwards, steeper at the inner end
            // Fourteen hairs start at x = 16 to 99.2, and every third one is thicker. They may
            // overshoot the brow, since the clip cuts them off.
            for (int i = 0; i < 14; i++) {
                double x = 16 + i * 6.4, lean = 4 + i * 1.1;
                pen(lines,
                    placed({{x, 493. - i * .6}, {x + lean * .5, 480. - i * .8}, {x + lean * 1.6, 466. - i * .3}}),
                    i % 3 ? 1.4 : 2.2, alpha(INK, hairs * .8), .3);
            }
        });
        contour(lines, brow, .4, 1.6, alpha(INK, .45 * cover));
        if (heavy < 0) { // a finer brow: its edge comes off, but not its ends
            // An eraser stroke 3.2 wide by default takes 1.6 off inside the edge. It has to cut
            // both layers, or ink would be left where the colour is gone, and it comes before the
            // style's own marks so that they are not trimmed.
            Points edge = joined(brow, {brow.front()});
            for (Point& p : edge) p.width = -2 * heavy;
            colour.erase(strokeOutline(edge));
            lines.erase(strokeOutline(edge));
        }
        Sketch tint(colour, placed), own(lines, placed);
        for (const Entry& mark : style.parts) {
            if (mark.name == "shape") continue;
            if (mark.name == "hair") { // a short hair that stands out of the shape; hers are brushed
                Points hair = placed(mark.points);
                // A hair is a stroke between its first two points; further points are dropped. For
                // a woman the mark is accepted but draws nothing.
                hair.resize(std::min<size_t>(2, hair.size()));
                if (man) pen(colour, hair, 3.6, BROW, .2, .2);
            } else if (mark.name == "slit") {
                // The slit is cut from both layers so that the skin shows through. Marks are
                // handled in the order of the description, so one listed after the slit can cover
                // it again.
                colour.erase(placed(mark.points));
                lines.erase(placed(mark.points));
            } else if (!own.draw(mark)) {
                mark.fail("brows have no " + mark.name);
            }
        }
    }
    Pictures out;
    std::string name = "eyebrows/" + numberOf(style, sex);
    out.push_back({name + "c", std::move(colour)});
    out.push_back({name + "b", std::move(lines)});
    return out;
}

// One shadow beside the bridge, a cast shadow below, two nostrils, a strong right and a faint left wing.
Pictures paintNose(const Entry& style, Sex sex) {
    bool man = sex == MALE;
    Layer lines = canvas();
    double width = style.number("width", 1) * (man ? 1.16 : .96), drop = style.number("drop", 0) + (man ? 4 : -1);
    double weight = style.number("weight", 1) * (man ? 1.12 : 1);
    double shade = style.number("shade", .27), tip = style.number("tip", 1), bridge = style.number("bridge", .22);
    double lift = style.number("lift", 0); // the tip turns up and shows the nostrils
    // Widens and lowers the nose more towards its base: low is 0 down to y = 530 and 1 from y =
    // 570. For a man with default values, a point at y = 550 has low = .5, so its x grows by 1 +
    // .16 * .675 = 1.108 and it drops by 2. low is taken before y changes.
    auto shaped = [&](Points p) {
        for (Point& q : p) {
            double low = std::clamp((q.y - 530) / 40, 0., 1.);
            q.x *= 1 + (width - 1) * (.35 + .65 * low);
            q.y += drop * low;
        }
        return p;
    };
    Sketch own(lines, shaped);
    // A style's own side shadow replaces the built-in one but keeps the same strength.
    if (const Entry* side = style.part("side"))
        lines.fill(form(shaped(side->points)), alpha(CAST, shade));
    else
        lines.fill(form(shaped({{11, 505},
                                {8, 528},
                                {9, 548},
                                {17, 560},
                                {23, 571},
                                {17, 580},
                                {8, 577},
                                {11, 566},
                                {4, 556},
                                {3, 530},
                                {6, 510}})),
                   alpha(CAST, shade));
    lines.fill(
        form(shaped({{-15, 581}, {-4, 584}, {8, 583}, {20, 580}, {24, 583}, {12, 594}, {2, 596}, {-8, 590}})),
        alpha(CAST, .26));
    ink(lines, shaped({{17, 558, .4}, {24, 567, 2.8 * weight}, {22, 577, 3.6 * weight}, {15, 580.5, .8}}),
        alpha(FACE_INK, .92));
    // The left wing uses the square of weight, so it reacts more strongly than the right one. His
    // default 1.12 gives 1.25 and also passes the 1.1 limit for darker ink; her default of 1 does
    // not.
    ink(lines,
        shaped({{-19, 563, .3},
                {-23.5, 570, 1.6 * weight * weight},
                {-20.5, 578, 2 * weight * weight},
                {-16, 580, .5}}),
        alpha(FACE_INK, weight > 1.1 ? .85 : .7));
    // A positive lift moves both nostrils up, and the thin line drawn after them then marks the
    // underside of the tip.
    ink(lines, shaped({{4.5, 583 - lift, .6}, {9.5, 579.5 - lift, 4.2 * weight}, {15, 581 - lift, 1.4}}), FACE_INK);
    ink(lines, shaped({{-5, 583 - lift, .6}, {-9.5, 579.8 - lift, 3.8 * weight}, {-14.5, 581 - lift, 1.2}}),
        FACE_INK);
    if (lift > 0) pen(lines, shaped({{-6, 585}, {0, 587.5}, {7, 585}}), 2, alpha(FACE_INK, .6));
    lines.fill(form(shaped({{-2, 506, 1, true}, {1, 524}, {1, 540}, {-2, 553, 1, true}, {-5, 540}, {-5, 522}})),
               alpha(GLOW, bridge));
    lines.fill(form(scaled(shaped({{-9, 562}, {-4, 558.5}, {1, 561}, {-1, 566}, {-6, 567}}), tip, tip, -4, 563)),
               alpha(GLOW, .40));
    // On the darkest skins shadows and ink disappear: these lights keep the form, and hardly show on light ones.
    lines.fill(form(shaped({{-24, 566}, {-20, 562}, {-17, 566}, {-19, 573}, {-22, 577}, {-25, 573}})),
               alpha(GLOW, .20));
    lines.fill(form(shaped({{14, 563}, {18, 561}, {21, 567}, {20, 573}, {16, 574}})), alpha(GLOW, .13));
    for (const Entry& mark : style.parts) {
        if (mark.name == "side") continue;
        if (mark.name == "freckles") {
            // Scattered over nose and cheeks, denser towards the nose; always the same for the same description.
            Colour c = mark.colour("colour", {.45, .16, .08, .5});
            // The generator starts again from the seed on each call, and freckles do not pass
            // through shaped, so the man and the woman of one style get the same ones.
            unsigned chance = unsigned(mark.number("seed", 7));
            // Unsigned arithmetic wraps without harm. The shift binds tighter than the &, so 15
            // bits remain and the result runs from 0 to 1 inclusive. Seed 7 first gives 19564 /
            // 32767 = .597, hence a = .194 and x = 17.9.
            auto next = [&chance] { return ((chance = chance * 1103515245u + 12345u) >> 16 & 32767) / 32767.; };
            for (int i = 0, n = int(mark.number("count", 46)); i < n; i++) {
                double a = next() * 2 - 1, x = a * (a < 0 ? 92 : 92), y = 556 + next() * 30 - std::fabs(a) * 6;
                // Leaves the wings of the nose free, where dots would muddle the lines. A skipped
                // freckle is not replaced, so count is an upper limit.
                if (std::fabs(x) > 14 && std::fabs(x) < 26 && y > 560) continue;
                double r = 1.1 + next() * 1.1;
                // Freckles fade outwards, from full strength at the middle of the face to 55% at x
                // = ±92.
                lines.oval(x, y, r, r, alpha(c, c.a * (1 - std::fabs(a) * .45)));
            }
        } else if (!own.draw(mark)) {
            mark.fail("noses have no " + mark.name);
        }
    }
    Pictures out;
    out.push_back({"nose/" + numberOf(style, sex), std::move(lines)});
    return out;
}

} // namespace

// The public functions take a style alone and return his pictures first, then hers.
Pictures paintEyes(const Entry& style) { return together(paintEyes(style, MALE), paintEyes(style, FEMALE)); }
Pictures paintBrows(const Entry& style) { return together(paintBrows(style, MALE), paintBrows(style, FEMALE)); }
Pictures paintNose(const Entry& style) { return together(paintNose(style, MALE), paintNose(style, FEMALE)); }

// Draws the whole mouth on one layer. The two lip colours are parameters so that paintLips can
// repeat the same mouth with each lipstick.
static Layer paintMouth(const Entry& style, const Colour& up, const Colour& low) {
    Layer lines = canvas();
    double width = style.number("width", 1), upper = style.number("upper", 1), lower = style.number("lower", 1);
    double smile = style.number("smile", 0), smirk = style.number("smirk", 0), bow = style.number("bow", 0);
    double gloss = style.number("gloss", .5);
    constexpr double MIDDLE = 620.5;
    // Thickness is scaled away from MIDDLE, but points with |x| above 40.5 keep their height so
    // that the corners stay joined. smile lifts with the square of the distance: fully at x = ±45,
    // a quarter at 22.5. smirk lifts the right side and lowers the left. width comes last because
    // the tests before it expect unstretched x.
    auto shaped = [&](Points p) {
        for (Point& q : p) {
            double far = std::min(1.3, std::fabs(q.x) / 45), k = q.y < MIDDLE ? upper : lower;
            q.y = MIDDLE + (q.y - MIDDLE) * (far > .9 ? 1 : k);
            q.y -= smile * far * far + smirk * q.x / 45 * far;
            // bow pushes the notch of the upper lip down. The test sees the height after scaling:
            // with upper = 1 the closed lip's notch at 608 qualifies, with upper = .3 it lies at
            // 616.75 and bow does nothing.
            if (std::fabs(q.x) < 3 && q.y < MIDDLE - 4) q.y += bow;
            q.x *= width;
        }
        return p;
    };
    Colour dark = hex(0x3a0f1c);
    std::string mouth = style.text("mouth", "closed");
    if (mouth == "closed") {
        Points top = form(shaped({{-43, 616, 1, true},
                                  {-24, 610.5},
                                  {-9, 604.5},
                                  {0, 608},
                                  {9, 604},
                                  {24, 608.5},
                                  {45, 611.5, 1, true},
                                  {23, 619.5},
                                  {7, 622},
                                  {0, 620.5},
                                  {-7, 622.5},
                                  {-22, 622.5}}));
        // The upper edge of this lip repeats the lower edge of the one above, from x = -22 to 23.
        // Change these points in both lists, or a gap opens between the lips.
        Points under = form(shaped({{-40, 617.5, 1, true},
                                    {-22, 622.5},
                                    {-7, 622.5},
                                    {0, 620.5},
                                    {7, 622},
                                    {23, 619.5},
                                    {42, 613.5, 1, true},
                                    {31, 628.5},
                                    {14, 638.5},
                                    {0, 640},
                                    {-15, 638.5},
                                    {-29, 630}}));
        lines.fill(form(shaped({{-20, 644}, {0, 648}, {22, 643}, {14, 652}, {0, 655}, {-12, 651}})),
                   alpha(CAST, .26));
        lines.fill(under, low);
        lines.fill(top, up);
        lines.clipped(under, [&] {
            lines.fill(form(shaped({{8, 641}, {22, 634}, {32, 622}, {44, 612}, {50, 640}, {20, 650}})),
                       {.40, .05, .14, .28});
        });
        lines.fill(form(shaped({{-21, 628}, {-12, 626.5}, {-3, 627.5}, {-5, 631}, {-14, 632}})),
                   alpha(GLOW, gloss));
        lines.fill(form(shaped({{3, 628}, {9, 627}, {12, 629}, {6, 631}})), alpha(GLOW, gloss * .75));
        // Drawn after both fills so that the dark line covers the seam between them; its points
        // follow that seam to within a unit.
        ink(lines,
            shaped({{-48, 611.5, .6},
                    {-42, 616.5, 3.2},
                    {-22, 622.5, 3},
                    {-7, 622.8, 2.2},
                    {0, 621, 3},
                    {7, 622.3, 2.2},
                    {23, 620, 3.2},
                    {43, 613, 3.6},
                    {50, 606.5, .6}}),
            dark);
        pen(lines, shaped({{-16, 640.5}, {0, 642.5}, {17, 640}}), 2.4, alpha(FACE_INK, .55));
    } else if (mouth == "smile" || mouth == "parted") {
        // A smile is fully open whatever the style says; open counts for a parted mouth alone.
        double open = mouth == "smile" ? 1 : style.number("open", .5); // how far the lower lip has dropped
        // Pulls points below 617 up towards it and leaves the rest in place, then applies shaped.
        // With open = .5, a point at 636 moves to 626.5 first.
        auto dropped = [&](Points p) {
            for (Point& q : p)
                if (q.y > 617) q.y = 617 + (q.y - 617) * open;
            return shaped(p);
        };
        Points gap = form(dropped({{-42, 611, 1, true},
                                   {-22, 614.5},
                                   {0, 616},
                                   {22, 613.5},
                                   {44, 606.5, 1, true},
                                   {34, 622},
                                   {18, 633},
                                   {0, 636},
                                   {-18, 633.5},
                                   {-33, 624}}));
        Points top = form(shaped({{-45, 610.5, 1, true},
                                  {-25, 606},
                                  {-9, 602.5},
                                  {0, 605.5},
                                  {9, 602},
                                  {25, 604.5},
                                  {47, 605.5, 1, true},
                                  {24, 613.5},
                                  {0, 616},
                                  {-22, 614.5}}));
        double full = 1 - open; // the lower lip keeps its height when the mouth closes
        // The lip's inner edge just follows the drop, while its outer edge is pushed down again by
        // full * 14. With open = .5 and no other changes, the middle runs from 626.25 to 631 + 7 =
        // 638; without the push it would be under 5 high.
        Points under =
            form(joined(dropped({{-38, 618, 1, true}, {-20, 632}, {0, 635.5}, {20, 631}, {40, 613, 1, true}}),
                        moved(dropped({{34, 628}, {18, 641}, {0, 645}, {-18, 642}, {-32, 632}}), 0, full * 14)));
        // Shadow, gloss and the line under the lip rise with a closing mouth, by 2.5 at open = .5
        // and not at all at 1.
        double below = (1 - open) * -5;
        lines.fill(
            moved(form(shaped({{-18, 649}, {0, 652}, {20, 648}, {12, 656}, {0, 659}, {-12, 656}})), 0, below),
            alpha(CAST, .26));
        lines.fill(gap, hex(0x45101d));
        // The teeth pass through shaped but not dropped, so they stay put while the lower lip
        // moves and uncovers more or less of them. The clip keeps them inside the mouth.
        lines.clipped(gap, [&] {
            lines.fill(
                form(shaped(
                    {{-38, 608}, {0, 612}, {40, 603}, {34, 616}, {20, 624.5}, {0, 627}, {-20, 625}, {-33, 617}})),
                hex(0xfdf6ee));
            lines.fill(form(shaped({{-44, 606}, {0, 611}, {46, 602}, {40, 612}, {0, 619.5}, {-40, 614}})),
                       hex(0xd8c0c2));
            lines.fill(form(shaped({{20, 600}, {50, 596}, {40, 625}, {24, 628}, {27, 614}})), {.5, .25, .35, .35});
            // The tooth gap and the gold tooth use plain canvas coordinates, so width, smile and
            // smirk do not move them.
            if (style.has("gap")) pen(lines, {{-.4, 610}, {0, 620}, {.2, 628}}, 4, hex(0x45101d), .4, .5);
            if (style.has("goldtooth")) {
                lines.fill(box(-20, 608, 10, 19, 3), hex(0xe2a93a));
                lines.fill(box(-18, 611, 3, 10, 1), hex(0xfff0c0));
            }
        });
        // The lips go on after the teeth, and the contour after the lips, so that the dark edge of
        // the opening stays visible.
        lines.fill(top, up);
        lines.fill(under, low);
        lines.fill(moved(form(shaped({{-16, 637}, {-6, 638.5}, {2, 638.5}, {-4, 641.5}, {-13, 641}})), 0, below),
                   alpha(GLOW, gloss));
        contour(lines, gap, 1.6, 2.2, dark);
        ink(lines, shaped({{-50, 606, .6}, {-45, 610.5, 3.4}, {-40, 613, 1.4}}), FACE_INK);
        ink(lines, shaped({{52, 600, .6}, {47, 605.5, 3.6}, {41, 609, 1.4}}), FACE_INK);
        pen(lines, moved(shaped({{-16, 645.5}, {0, 648}, {17, 645}}), 0, below), 2.4, alpha(FACE_INK, .55));
        if (mouth == "smile") {
            ink(lines, shaped({{-55, 594, .3}, {-60, 604, 1.8}, {-59, 615, .4}}), alpha(FACE_INK, .32));
            ink(lines, shaped({{57, 590, .3}, {63, 601, 2}, {62, 613, .4}}), alpha(FACE_INK, .38));
        }
    } else {
        style.fail("mouth=" + mouth + " is neither closed, parted nor smile");
    }
    // The ridge above the upper lip and the corner of the chin catch a little light.
    lines.fill(form(shaped({{-26, 607}, {-10, 600.5}, {-4, 602}, {-8, 603.5}, {-22, 609}})), alpha(GLOW, .20));
    lines.fill(form(shaped({{5, 602}, {10, 600}, {22, 605}, {12, 603.5}})), alpha(GLOW, .14));
    // The style's own marks come last and lie over the finished mouth. This Sketch gets no placing
    // function, unlike those of the eyes, brows and nose.
    Sketch(lines).from(style);
    return lines;
}

// Lips have no version for each sex. Style 4 gives lips/4 in its own colours and, if it has
// lipsticks, five more such as lips/4rose, whose colours replace the style's up and low.
Pictures paintLips(const Entry& style) {
    Pictures out;
    out.push_back({"lips/" + numberOf(style), paintMouth(style, style.colour("up", {.56, .16, .20, .62}),
                                                         style.colour("low", {.78, .28, .30, .52}))});
    if (!style.has("lipsticks")) return out;
    struct Lipstick {
        const char* name;
        Colour up, low;
    };
    // The first entry names its type so that the compiler can deduce the list's type; the bare
    // braces after it could not supply one.
    for (const Lipstick& stick : {Lipstick{"rose", {.66, .2, .29, .72}, {.85, .35, .42, .64}},
                                  {"red", {.6, .03, .12, .92}, {.8, .08, .18, .9}},
                                  {"plum", {.31, .06, .21, .9}, {.45, .13, .32, .86}},
                                  {"coral", {.82, .31, .24, .82}, {.94, .47, .36, .76}},
                                  {"black", {.11, .05, .11, .94}, {.19, .1, .18, .92}}})
        out.push_back({"lips/" + numberOf(style) + stick.name, paintMouth(style, stick.up, stick.low)});
    return out;
}

} // namespace portrait
