// Beards grow from the same marks as hair, with two of their own:
//
//     whiskers points   dense hair that runs down and inwards: strands= step=
//     stubble  points   a soft shadow with short bristles: cover=
//     mouth             leaves the lips free; what is written after it may hang over them
#include "portrait/hair.h"
#include "portrait/parts.h"

#include <algorithm>
#include <cmath>

namespace portrait {

using namespace paint;

namespace {

// Where the vertical line at x enters and leaves the outline.
std::pair<double, double> heightAt(const Points& outline, double x) {
    double top = 1e9, bottom = -1e9;
    for (size_t i = 0, j = outline.size() - 1; i < outline.size(); j = i++) {
        const Point &a = outline[i], &b = outline[j];
        if ((a.x > x) == (b.x > x)) continue;
        double y = a.y + (b.y - a.y) * (x - a.x) / (b.x - a.x);
        top = std::min(top, y), bottom = std::max(bottom, y);
    }
    return {top, bottom};
}

void whiskers(Layer& colour, Layer& lines, const Entry& mark, const Points& outline) {
    const Colour base = grey(.86);
    double step = mark.number("step", 14), from = mark.number("from", .30), width = mark.number("width", 3);
    lines.erase(outline);
    colour.fill(outline, base);
    colour.clipped(outline, [&] {
        Points lit = moved(outline, -17, -13), edge = moved(outline, -8, -6);
        Layer dark = colour.sibling(), darker = colour.sibling();
        dark.fill(outline, HAIR_SHADOW1);
        dark.erase(lit);
        darker.fill(outline, HAIR_SHADOW2);
        darker.erase(edge);
        colour.put(dark);
        colour.put(darker);
        // A few tufts catch the light on the left cheek.
        for (int i = 0; i < 5; i++) {
            double x = -90 + i * 21;
            auto [top, bottom] = heightAt(outline, x);
            if (bottom - top < 34) continue;
            double y = top + (bottom - top) * .35, h = std::min(52., (bottom - top) * .5);
            colour.fill(
                form({{x, y, 1, true}, {x + 9, y + h * .45}, {x * .88 + 7, y + h, 1, true}, {x - 2, y + h * .5}}),
                i < 3 ? grey(1) : mix(base, HAIR_SHADOW1, .4));
        }
    });
    lines.clipped(outline, [&] {
        for (double x = -126; x < 130; x += step) {
            auto [top, bottom] = heightAt(outline, x);
            if (bottom - top < 16) continue;
            double y0 = top + (bottom - top) * from, y1 = bottom - (bottom - top) * .04;
            pen(lines, {{x, y0}, {x * .95 + 2, (y0 + y1) / 2}, {x * .84, y1}}, width, alpha(INK, .6), .6);
            if (bottom - top > 60)
                pen(lines,
                    {{x + step / 2, top + 4},
                     {x + step / 2, top + (bottom - top) * .3},
                     {x * .94 + step / 2, top + (bottom - top) * .5}},
                    width * .7, alpha(INK, .45), .4);
        }
    });
    contour(lines, outline, 1.4, mark.number("ink", 4.6), INK, .5);
}

// The description as it lies on one man's head.
Entry bent(Entry mark, const Figure& figure, const Figure::Head& head) {
    mark.points = figure.bent(mark.points, head);
    for (Entry& part : mark.parts) part = bent(part, figure, head);
    return mark;
}

void stubble(const Points& head, Layer& colour, Layer& lines, const Entry& mark, const Points& outline) {
    double cover = mark.number("cover", .44);
    soft(colour, outline, {.70, .60, .58, cover}, mark.number("blur", 4.5), head);
    // Short and dense: long random strokes look like rain.
    std::mt19937 chance(5);
    auto random = [&chance] { return (chance() >> 8) / 16777216.; };
    lines.clipped(outline, [&] {
        lines.clipped(head, [&] {
            for (int i = 0; i < 1500; i++) {
                double x = -120 + 240 * random(), y = 550 + 150 * random();
                lines.line({{x, y}, {x * 1.008, y + 2.2}}, 1.1, alpha(INK, (.22 + .14 * random()) * cover / .44));
            }
        });
    });
}

Pictures paint(const std::string& name, const Points& head, const Entry& style) {
    Layer colour = canvas(), lines = canvas();
    HairPainter hair(colour, lines);
    for (const Entry& mark : style.parts) {
        if (mark.name == "whiskers" || mark.name == "stubble") {
            Points right = mark.points;
            // Most beards are even: the right half is given from the middle outwards and back to the middle.
            Points outline = form(mark.has("whole") ? right : joined(right, reversed(mirrored(right))));
            if (mark.name == "whiskers")
                whiskers(colour, lines, mark, outline);
            else
                stubble(head, colour, lines, mark, outline);
            mark.expectAllRead();
        } else if (mark.name == "mouth") {
            Points lips = form({{-46, 620, 1, true},
                                {-30, 610},
                                {-10, 604},
                                {0, 606},
                                {10, 604},
                                {30, 609},
                                {48, 614, 1, true},
                                {36, 632},
                                {18, 643},
                                {0, 646},
                                {-18, 643},
                                {-34, 635}});
            colour.erase(lips);
            lines.erase(lips);
            if (!mark.has("soft")) contour(lines, lips, .8, 1.6, alpha(INK, .5));
        } else {
            hair.all({mark});
        }
    }
    Pictures out;
    out.push_back({name + "c", std::move(colour)});
    out.push_back({name + "b", std::move(lines)});
    return out;
}

} // namespace

// Once for every man's head: "beard/4_13c" is the fourth on head 3. Women share the first, "beard/4c".
Pictures paintBeard(const Figure& figure, const Entry& style) {
    Pictures out;
    for (const Figure::Head& head : figure.heads) {
        if (head.sex != MALE) continue;
        std::string name = "beard/" + style.words.at(0) + (head.number.empty() ? "" : "_" + head.number);
        for (Picture& picture : paint(name, head.outline, bent(style, figure, head)))
            out.push_back(std::move(picture));
    }
    return out;
}

} // namespace portrait
