// Heads: a skull that all people share, with seven jaws for men and seven for women.
#include "portrait/parts.h"

namespace portrait {

using namespace paint;

namespace {

using Bent = std::function<Points(Points)>;

// The figure gives one ear, the right one, and the left is its mirror image. Each ear is painted
// whole, also where the head will cover it: paintHead calls this first and then lays the head over
// the inner part.
void paintEars(const Points& right, Layer& colour, Layer& lines) {
    for (int side : {-1, 1}) {
        auto own = [side](Points p) { return side > 0 ? p : mirrored(p); };
        Points ear = own(right);
        shaded(colour, ear, {SKIN, SKIN_SHADOW1, SKIN_SHADOW2, SKIN}, 5, 3);
        contour(lines, ear, 1.8, 4.2);
        ink(lines, own({{130, 512, .6}, {136, 522, 2.4}, {132, 540, 2.2}, {125, 548, .5}}), FACE_INK);
        ink(lines, own({{120, 522, .5}, {127, 527, 2.2}, {124, 540, 2}, {120, 556, .4}}), FACE_INK);
        // The clip keeps the hollow of the ear inside its outline. It is darker on the right, the
        // side that the face shadows in paintHead also treat as turned from the light.
        colour.clipped(ear, [&] {
            colour.fill(form(own({{122, 514}, {134, 516}, {130, 536}, {122, 548}, {118, 530}})),
                        side > 0 ? SKIN_SHADOW2 : SKIN_SHADOW1);
        });
    }
}

// Hollow cheeks, a hard jaw and the shadow of a beard that was shaved this morning.
void paintManhood(const Bent& bent, const Points& head, Layer& lines) {
    for (int side : {-1, 1}) {
        // Mirror first, then bend: the jaw must move each point from the place where it will be
        // painted. The points themselves are written for the right side of the common skull.
        auto own = [&](Points p) { return form(bent(side > 0 ? p : mirrored(p))); };
        lines.clipped(head, [&] {
            lines.fill(own({{112, 556}, {96, 580}, {72, 604}, {80, 626}, {88, 646}, {108, 612}}),
                       {.35, .1, .14, side > 0 ? .15 : .11});
        });
    }
    // One closed shape across both cheeks: down the right side from the middle, then back up the
    // left with the same numbers and x negated. Whoever moves a point here has to move its partner
    // too, or the shadow becomes lopsided.
    soft(lines,
         form(bent({{0, 590},
                    {30, 592},
                    {58, 604},
                    {84, 600},
                    {108, 574},
                    {122, 570},
                    {118, 650},
                    {70, 710},
                    {0, 716},
                    {-70, 710},
                    {-118, 650},
                    {-122, 570},
                    {-108, 574},
                    {-84, 600},
                    {-58, 604},
                    {-30, 592}})),
         {.30, .17, .20, .12}, 9, head);
}

// Works from back to front: ears and neck, then the head that covers them, then shadows, blush and
// glow, and the outline at the end. The outline is taken as the head gives it, while most inner
// shapes are written for the common skull and pass through bent to fit this jaw.
void paintHead(const Figure& figure, const Figure::Head& own, Layer& colour, Layer& lines) {
    const Points& head = own.outline;
    bool man = own.sex == MALE;
    Bent bent = [&](Points p) { return figure.bent(std::move(p), own); };
    paintEars(figure.ear, colour, lines);
    if (man) // the edges of his neck, which end where this jaw begins
        for (int side : {-1, 1}) {
            Points edge = {{60, 650, 3}, {61, 698, 4.2}, {62.5, 718, 4}, {66, 731, 1.2}};
            ink(lines, side > 0 ? edge : mirrored(edge));
        }
    // Removes the ink of ears and neck that falls inside the face. The neck lines start at y 650
    // so that they reach up to jaws of different length, and this cuts them off at the right
    // height. It has to come before any ink that belongs on the face, which it would wipe out as
    // well.
    lines.erase(head);
    colour.fill(head, SKIN);
    // The shadows run well past the cheek, out to x 160, and the clip trims them. Their outer
    // points need not follow the jaw; only the inner edge shows.
    colour.clipped(head, [&] {
        // The side away from the light: temple, a notch under the cheekbone, hollow cheek, jaw.
        colour.fill(form(bent({{66, 316},
                               {90, 372},
                               {97, 430},
                               {95, 470},
                               {103, 505},
                               {106, 540},
                               {96, 562},
                               {72, 588, 1, true},
                               {74, 612},
                               {72, 634},
                               {58, 655},
                               {34, 670},
                               {12, 682},
                               {-24, 700},
                               {60, 720},
                               {150, 660},
                               {160, 500},
                               {130, 330}})),
                    SKIN_SHADOW1);
        // The darker tone lies on top of the first and further out, so it must be painted second.
        // At y 505 the first starts at x 103 and this one at 114, which leaves a band of 11 units
        // of the lighter shadow between them, before bending.
        colour.fill(form(bent({{108, 400},
                               {113, 450},
                               {114, 505},
                               {113, 552},
                               {102, 586},
                               {92, 612},
                               {78, 644},
                               {52, 670},
                               {26, 690},
                               {60, 720},
                               {150, 660},
                               {160, 500},
                               {140, 380}})),
                    SKIN_SHADOW2);
        // The lit side gets only a narrow strip along the jaw, in the lighter tone.
        colour.fill(form(bent({{-130, 548},
                               {-113, 566},
                               {-101, 604},
                               {-84, 638},
                               {-58, 664},
                               {-34, 682},
                               {-70, 700},
                               {-140, 640}})),
                    SKIN_SHADOW1);
        // Eye sockets start hidden under the brow and run down beside the bridge of the nose.
        colour.fill(form(bent({{13, 491, 1, true},
                               {27, 484},
                               {43, 483, 1, true},
                               {35, 494},
                               {27, 503},
                               {21, 515},
                               {14, 527},
                               {10, 543},
                               {8, 524},
                               {9, 506}})),
                    SKIN_SHADOW1);
        // Not a mirror image of the right socket: that one runs down the nose to y 543, while this
        // one ends at 512, as the light falls from this side.
        colour.fill(form(bent({{-20, 490, 1, true},
                               {-33, 484},
                               {-45, 484, 1, true},
                               {-36, 494},
                               {-28, 501},
                               {-23, 512},
                               {-20, 502}})),
                    SKIN_SHADOW1);
    });
    // The blush does not pass through bent, so it sits at the same place on each head. The side is
    // a double here because an int product inside the braces would be a narrowing conversion and
    // not compile.
    for (double side : {-1., 1.})
        soft(lines,
             form({{side * 62, 582},
                   {side * 82, 564},
                   {side * 112, 546},
                   {side * 108, 566},
                   {side * 86, 586},
                   {side * 68, 594}}),
             {.86, .22, .20, man ? .07 : .20}, 9, head);
    if (man) paintManhood(bent, head, lines);
    // Most of the glow lies on the left, towards the light: .26 on that cheek against .12 on the
    // right one.
    lines.fill(form(bent({{-109, 533}, {-92, 545}, {-62, 551}, {-80, 556.5}, {-101, 551}})), alpha(GLOW, .26));
    lines.fill(form(bent({{-80, 414}, {-66, 398}, {-30, 392}, {-54, 404}, {-74, 428}, {-84, 446}})),
               alpha(GLOW, .16));
    lines.fill(form(bent({{-15, 665}, {-2, 660}, {10, 665}, {-2, 670}})), alpha(GLOW, .22));
    lines.fill(form(bent({{58, 548}, {76, 541}, {90, 534}, {82, 545}, {68, 551}})), alpha(GLOW, .12));
    // Comes last so that blush, stubble and glow cannot dull the ink of the outline.
    contour(lines, head, 2.2, 5.6, INK, .6);
}

} // namespace

// Each head becomes two pictures, C with the colour and B with the lines. The part of the name
// before the slash must stay the kind of the job, since paintFolder creates its folders by kind
// and finds the close-ups with it.
Pictures paintHeads(const Figure& figure) {
    Pictures out;
    for (const Figure::Head& head : figure.heads) {
        Layer colour = canvas(), lines = canvas();
        paintHead(figure, head, colour, lines);
        out.push_back({"body/head" + head.number + "C", std::move(colour)});
        out.push_back({"body/head" + head.number + "B", std::move(lines)});
    }
    return out;
}

} // namespace portrait
