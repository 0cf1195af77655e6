// Neck, both bodies in their plain top, the chest shapes and the masks for tattoos.
#include "portrait/parts.h"
#include "portrait/sketch.h"

namespace portrait {

using namespace paint;

namespace {

// For ears, arms and the like: the right one and its mirror image.
void eachSide(const Points& right, const std::function<void(const Points&, int side)>& paint) {
    // The mirrored side comes first, so where the two overlap the right one lies on top. `side`
    // tells the callback which it holds, because light and line widths differ between them.
    paint(mirrored(right), -1);
    paint(right, 1);
}

// The head's shadow on a neck; `drop` moves it down.
void shadeNeck(Layer& colour, const Points& neck, double drop) {
    // Clipping lets both shadows be drawn wider than the neck, so the same shapes serve the narrow
    // and the broad one. `drop` moves the slanting lower edge and leaves the top at 640.
    colour.clipped(neck, [&] {
        colour.fill(form({{-90, 640},
                          {-90, 712 + drop},
                          {-36, 718 + drop},
                          {-10, 732 + drop},
                          {10, 752 + drop},
                          {16, 775},
                          {16, 830},
                          {120, 830},
                          {130, 640}}),
                    SKIN_SHADOW1);
        // The deeper tone goes on second and ends higher, so a rim of the lighter one stays below
        // it: at the left edge it stops at 696 and the first shadow at 712.
        colour.fill(form({{-90, 640},
                          {-90, 696 + drop},
                          {-30, 703 + drop},
                          {2, 714 + drop},
                          {24, 728 + drop},
                          {38, 744 + drop},
                          {62, 756 + drop},
                          {130, 762 + drop},
                          {130, 640}}),
                    SKIN_SHADOW2);
    });
}

void paintNeck(const Figure& figure, Layer& colour, Layer& lines) {
    colour.fill(figure.neck, SKIN);
    shadeNeck(colour, figure.neck, 0);
    eachSide({{50.5, 644, 3}, {51, 700, 4}, {52, 722, 3.6}, {55, 734, 1}},
             [&](const Points& edge, int) { ink(lines, edge); });
}

// One arm with its shoulder, closed.
Points armOf(const Figure::Body& body, Sex sex) {
    // The outer edge of the arm leaves out the beginning of body.edge, one point for men and two
    // for women, so the edge must hold more points than that.
    Points arm(body.edge.begin() + (sex == MALE ? 1 : 2), body.edge.end());
    // Both ends become corners before the inner side is joined on, so that form does not round
    // them off. The last point, at 40, 800, lies well inside the body; paintBody paints the torso
    // after the arms.
    arm.back().corner = arm.front().corner = true;
    arm = joined(arm, body.armInner);
    arm.push_back({40, 800});
    return form(arm);
}

void paintArms(const Figure::Body& body, Sex sex, Layer& colour, Layer& lines) {
    // Moves the outer shadows inwards for the slimmer arm: 200 becomes 161. The far edge at 300
    // may stay, since the clip cuts it off.
    double slim = sex == MALE ? 0 : -39;
    eachSide(armOf(body, sex), [&](const Points& arm, int side) {
        colour.fill(arm, SKIN);
        colour.clipped(arm, [&] {
            // Light comes from the left, so the right arm is dark along its outer side and the
            // left arm along the side next to the body.
            if (side > 0) {
                colour.fill(form({{30, 690}, {72, 716}, {96, 748}, {76, 776}, {40, 800}, {20, 760}}), SKIN_SHADOW1);
                colour.fill(form({{200 + slim, 790},
                                  {211 + slim, 840},
                                  {208 + slim, 890},
                                  {200 + slim, 925},
                                  {206 + slim, 985},
                                  {208 + slim, 1060},
                                  {300, 1060},
                                  {300, 780}}),
                            SKIN_SHADOW1);
                colour.fill(form({{222 + slim, 806},
                                  {228 + slim, 860},
                                  {222 + slim, 905},
                                  {218 + slim, 930},
                                  {224 + slim, 990},
                                  {226 + slim, 1060},
                                  {300, 1060},
                                  {300, 790}}),
                            SKIN_SHADOW2);
            } else {
                // The shadow follows the mirrored inner line, which must have at least four
                // points. Index 0 is the lowest, near the wrist end of the drawing, and 3 the one
                // nearest the armpit.
                Points inner = mirrored(body.armInner);
                double x = inner[3].x;
                colour.fill(form({{inner[0].x - 20, 1060},
                                  {inner[1].x - 18, 990},
                                  {inner[2].x - 18, 938},
                                  {x - 12, 890},
                                  {x + 20, 860},
                                  {inner[0].x + 30, 1060}}),
                            SKIN_SHADOW1);
            }
        });
        Points edge = body.edge;
        // Widths are set while the first point is still there. Once it is erased, one thin point
        // is left to begin the line before it swells to 5 on the shaded right and 3.2 on the lit
        // left.
        for (size_t i = 0; i < edge.size(); i++) edge[i].width = side > 0 ? (i < 2 ? 1.5 : 5) : (i < 2 ? 1 : 3.2);
        edge.erase(edge.begin());
        ink(lines, side > 0 ? edge : mirrored(edge));
        const Points& in = body.armInner;
        Points inner = {{in[3].x - 2, 868, .8},
                        {in[3].x + 2, 892, 4},
                        {in[2].x, 938, 4},
                        {in[1].x, 990, 3.4},
                        {in[0].x, 1050, 3}};
        ink(lines, side > 0 ? inner : mirrored(inner));
        if (side > 0) edgeLight(lines, arm, 3.6, .42, 3.2, 785);
    });
}

void paintTop(const Figure::Body& body, Sex sex, Layer& lines) {
    // The top is painted into the lines, base tone and shadows included. It thereby hides the
    // skin's ink under it, which is why paintBody calls this last.
    Points top = form(symmetric(body.top));
    Colour base = hex(0xe9e0d8), shadow1 = hex(0xbfaeb0), shadow2 = hex(0x94818e);
    // Narrows the creases to the smaller body: the outer end at 136 becomes about 114. The inner
    // ends near the middle stay where they are.
    double k = sex == MALE ? 1 : .84;
    lines.fill(top, base);
    lines.clipped(top, [&] {
        if (sex == MALE) {
            lines.fill(form({{96, 740}, {104, 820}, {112, 870}, {96, 930}, {100, 1060}, {200, 1060}, {200, 740}}),
                       shadow1);
            lines.fill(form({{136, 840}, {142, 890}, {128, 950}, {126, 1060}, {200, 1060}, {200, 840}}), shadow2);
        } else {
            lines.fill(
                form({{78, 750}, {84, 840}, {98, 874}, {84, 908}, {70, 940}, {78, 1060}, {200, 1060}, {200, 750}}),
                shadow1);
            lines.fill(form({{112, 858}, {108, 900}, {90, 950}, {94, 1060}, {200, 1060}, {200, 840}}), shadow2);
        }
    });
    contour(lines, top, 2, 4.6, INK, .6);
    pen(lines, {{-136 * k, 1000}, {-90 * k, 1012}, {-40, 1008}}, 3, alpha(INK, .7), .2);
    pen(lines, {{134 * k, 975}, {90 * k, 996}, {46, 1000}}, 3.4, alpha(INK, .7), .2);
}

void paintBody(const Figure& figure, Sex sex, Layer& colour, Layer& lines) {
    // The order matters, as each step covers part of the one before: arms, broad neck, torso,
    // collarbones, then the top. Moving the arms after the torso would show their inner ends on
    // the chest.
    const Figure::Body& body = figure.body[sex];
    double k = sex == MALE ? 1 : .84;
    paintArms(body, sex, colour, lines);
    if (sex == MALE) {
        colour.fill(figure.broadNeck, SKIN);
        shadeNeck(colour, figure.broadNeck, 8);
        pen(lines, {{34, 722}, {26, 750}, {15, 778}}, 2.6, alpha(FACE_INK, .6), .6);
        pen(lines, {{-36, 728}, {-28, 752}, {-15, 778}}, 2.4, alpha(FACE_INK, .5), .6);
    }
    Points torso = form(symmetric(body.torso));
    colour.fill(torso, SKIN);
    colour.clipped(torso, [&] {
        double edge = sex == MALE ? 146 : 126; // of the chest, where the arm begins
        colour.fill(form({{edge - 3, 814, 1, true},
                          {edge - 16, 856},
                          {edge - 24, 930},
                          {edge - 28, 1060},
                          {edge + 60, 1060},
                          {edge + 60, 814}}),
                    SKIN_SHADOW1);
        // A smooth edge covers its pixels only in part. A pixel covered by half has half the
        // shadow after the first fill and three quarters after the second.
        for (int twice = 0; twice < 2; twice++) // or a light line stays below the neck
            colour.fill(
                form({{8, 748}, {60, 730}, {104, 750}, {98 * k, 762}, {62, 776}, {36, 794}, {20, 788}, {13, 770}}),
                SKIN_SHADOW1);
    });
    eachSide({{12, 783, 2.6}, {34, 776, 3}, {66, 774, 2.2}, {104 * k, 775, .4}},
             [&](const Points& bone, int) { ink(lines, bone, alpha(FACE_INK, .75)); });
    lines.fill(form({{-100 * k, 770}, {-64, 767}, {-30, 771}, {-62, 773}}), alpha(GLOW, .26));
    Points shoulder = {{-204, 808}, {-188, 788}, {-156, 773}, {-180, 792}, {-205, 842}, {-212, 872}};
    if (sex == FEMALE) shoulder = {{-167, 812}, {-153, 796}, {-126, 782}, {-146, 798}, {-171, 844}, {-176, 872}};
    lines.fill(form(shoulder), alpha(GLOW, .28));
    paintTop(body, sex, lines);
}

// White where there is skin, clothes or face, clear elsewhere.
Layer paintMask(const Figure& figure, Sex sex) {
    const Colour white = grey(1);
    Layer mask = canvas(), body = bodyCanvas();
    Layer faces = canvas(); // what all heads cover: a tattoo never hangs beside a narrow one
    // Starts from the general head and is then cut down by each head of this sex. If there were
    // none, the general head would stay as it is.
    faces.fill(figure.head, white);
    for (const Figure::Head& head : figure.heads) {
        if (head.sex != sex) continue;
        // Each outline needs a sheet of its own. DEST_IN keeps what is already there only where
        // the new sheet is filled, so the result is the area common to all; outlines gathered on
        // one sheet would give their sum.
        Layer one = canvas();
        one.fill(head.outline, white);
        faces.put(one, 1, CAIRO_OPERATOR_DEST_IN);
    }
    // Neck, ears and body are added after the cutting. In `faces` they would be lost, because they
    // lie outside the heads.
    mask.put(faces);
    mask.fill(figure.neck, white);
    eachSide(figure.ear, [&](const Points& ear, int) { mask.fill(ear, white); });
    eachSide(armOf(figure.body[sex], sex), [&](const Points& arm, int) { body.fill(arm, white); });
    body.fill(form(symmetric(figure.body[sex].torso)), white);
    if (sex == MALE) body.fill(figure.broadNeck, white);
    mask.put(body);
    return mask;
}

} // namespace

Pictures paintBodies(const Figure& figure) {
    Pictures out;
    // One neck serves both sexes and is painted once. The broad neck of the men belongs to the
    // body and comes from paintBody.
    Layer neckColour = canvas(), neckLines = canvas();
    paintNeck(figure, neckColour, neckLines);
    out.push_back({"body/neckC", std::move(neckColour)});
    out.push_back({"body/neckB", std::move(neckLines)});
    for (Sex sex : {MALE, FEMALE}) {
        Layer colour = bodyCanvas(), lines = bodyCanvas();
        paintBody(figure, sex, colour, lines);
        // The value of the enum becomes the end of the picture's name, so renumbering Sex would
        // rename the pictures.
        std::string number = std::to_string(sex);
        out.push_back({"body/bodyC" + number, std::move(colour)});
        out.push_back({"body/bodyB" + number, std::move(lines)});
        out.push_back({"body/bodyMask" + number, paintMask(figure, sex), true});
    }
    // An untouched canvas, clear everywhere: a mask that lets nothing through until something is
    // painted on it.
    out.push_back({"body/extraMask", canvas(), true});
    return out;
}

Pictures paintChest(const Entry& style) {
    // The word "broad" decides whose chest this is, and the sex's number goes before the first
    // word in the name. A style without words makes at(0) throw.
    Sex sex = style.has("broad") ? MALE : FEMALE;
    Layer chest = bodyCanvas();
    Sketch(chest).from(style);
    Pictures out;
    out.push_back({"chest/" + std::to_string(sex) + style.words.at(0), std::move(chest)});
    return out;
}

} // namespace portrait
