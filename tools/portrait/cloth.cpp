/*
 * Turns a description into a cloth and paints that cloth onto the outline of a garment. clothOf
 * reads weave, colours and size; drape looks the weave up, fills the outline with the base tone,
 * lays the print over it and adds shadows, creases and highlights for the part and sex. Prints are
 * drawn round zero on a sheet of their own and then moved to the body or sleeve, while light and
 * shade use the figure's coordinates. One Chance, seeded from folds and part, serves print and
 * creases, so equal calls give equal pictures.
 */
#include "portrait/cloth.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>
#include <random>
#include <stdexcept>

namespace portrait {

using namespace paint;

// `otherwise` supplies whatever the entry leaves out. The prefix lets one entry describe several
// cloths: with the prefix "lining" the weave is read from "liningcloth" and the colour from
// "liningcolour".
Cloth clothOf(const Entry& entry, const std::string& prefix, const Cloth& otherwise) {
    Cloth cloth = otherwise;
    cloth.weave = entry.text(prefix + "cloth", otherwise.weave);
    // A new main colour also replaces the second and third by its own shadow and light, or those
    // of the old cloth would clash with it. The two settings are read after this, so a second or
    // third colour given in the entry still wins.
    if (entry.has(prefix + "colour")) {
        cloth.tone = material(entry.colour(prefix + "colour", INK), .34);
        cloth.second = cloth.tone.shadow1;
        cloth.third = cloth.tone.light;
    }
    cloth.second = entry.colour(prefix + "second", cloth.second);
    cloth.third = entry.colour(prefix + "third", cloth.third);
    cloth.size = entry.number(prefix + "size", otherwise.size);
    return cloth;
}

namespace {

struct Chance {
    std::mt19937 source;
    // Dropping 8 of the 32 bits leaves 24, and 16777216 is 2 to the 24th, so the result runs from
    // `from` up to just below `to`. Code that turns it into an index relies on the upper end never
    // being reached.
    double operator()(double from = 0, double to = 1) { return from + (to - from) * (source() >> 8) / 16777216.; }
};

// Patterns are printed round the middle of a piece, REACH to all sides.
constexpr double REACH = 190;
using Print = std::function<void(Layer&, const Cloth&, Chance&)>;

// Upright stripes from the left edge of the sheet. At a step of 15 there are 26 of them, at -190,
// -175 and so on to 185. The step must be above zero or the loop never ends, so a cloth printed
// this way needs a size above zero.
void bars(Layer& l, double step, double width, Colour c, double start = 0) {
    for (double x = -REACH + start; x < REACH; x += step) l.fill(box(x, -REACH, width, 2 * REACH), c);
}
// The same as bars, lying down; `start` moves the first row downwards, so several calls with one
// step and different starts build up a repeating band.
void rows(Layer& l, double step, double height, Colour c, double start = 0) {
    for (double y = -REACH + start; y < REACH; y += step) l.fill(box(-REACH, y, 2 * REACH, height), c);
}
// Places marks in rows, every other row moved by half a step, and pushes each mark up to 18
// hundredths of a step aside: at a step of 40 that is 7.2. `n` counts the marks through all rows,
// so a print can vary them in turn.
void scattered(double step, Chance& chance, const std::function<void(double x, double y, int n)>& paint) {
    int n = 0, row = 0;
    for (double y = -REACH; y < REACH; y += step, row++)
        for (double x = -REACH + (row % 2 ? step / 2 : 0); x < REACH; x += step)
            paint(x + chance(-.18, .18) * step, y + chance(-.18, .18) * step, n++);
}
// Like scattered but strictly regular and without chance. x and y are the start of a cell; column
// and row are there for prints that alternate.
void grid(double step, const std::function<void(double x, double y, int column, int row)>& paint) {
    int row = 0;
    for (double y = -REACH; y < REACH; y += step, row++) {
        int column = 0;
        for (double x = -REACH; x < REACH; x += step, column++) paint(x, y, column, row);
    }
}
void flower(Layer& l, double x, double y, double r, int petals, Colour leaf, Colour heart, double turn) {
    // Petals sit at .6 of the radius and are .52 long to each side, so with r = 10 they reach from
    // .8 to 11.2. The heart comes last and covers the place where they meet.
    for (int i = 0; i < petals; i++) {
        double a = turn + 2 * M_PI * i / petals;
        l.fill(oval(x + r * .6 * std::cos(a), y + r * .6 * std::sin(a), r * .52, r * .34, a, 20), leaf);
    }
    l.oval(x, y, r * .28, r * .28, heart);
}
void leaf(Layer& l, double x, double y, double length, double turn, Colour c) {
    // (cx, cy) points along the leaf and (-cy, cx) across it. The middle point is pushed .08 of
    // the length across, which bends the leaf, and is its widest place.
    double cx = std::cos(turn), cy = std::sin(turn);
    l.fill(
        Ribbon({{x, y, 1},
                {x + cx * length * .5 - cy * length * .08, y + cy * length * .5 + cx * length * .08, length * .17},
                {x + cx * length, y + cy * length, .6}},
               16)
            .outline(),
        c);
}
Points diamond(double x, double y, double rx, double ry) {
    // rx and ry are half the width and half the height. The points go straight to fill, without
    // form, so the sides stay straight.
    return {{x, y - ry}, {x + rx, y}, {x, y + ry}, {x - rx, y}};
}

// Each print finds the base tone already laid and draws round zero, REACH to all sides; marks may
// run over, as drape cuts them off at the outline. A new print needs only an entry here. A name
// that also stood in SMOOTH would be taken for smooth and lose its print.
const std::map<std::string, Print> PRINTS = {
    {"marl", [](Layer& l, const Cloth& c, Chance& chance) { // mottled jersey
         // The strokes are faint, so the second and third colours mix where they cross instead of
         // hiding each other.
         for (int i = 0; i < 1500; i++) {
             double x = chance(-REACH, REACH), y = chance(-REACH, REACH);
             l.line({{x, y}, {x + chance(3, 8), y}}, 1.2, alpha(i % 2 ? c.second : c.third, .35));
         }
     }},
    {"denim", [](Layer& l, const Cloth& c, Chance&) {
         for (double x = -2 * REACH; x < REACH; x += 5) l.line({{x, -REACH}, {x + REACH * 2, REACH}}, 1, alpha(c.tone.light, .14));
     }},
    {"cord", [](Layer& l, const Cloth& c, Chance&) {
         // Dark groove and light ridge share one step: at size 1 the groove covers 0 to 2.2 and
         // the light 4 to 5.6 of every 7.
         bars(l, 7 * c.size, 2.2, alpha(c.tone.shadow1, .8));
         bars(l, 7 * c.size, 1.6, alpha(c.tone.light, .5), 4);
     }},
    {"tweed", [](Layer& l, const Cloth& c, Chance& chance) {
         for (int i = 0; i < 2600; i++) {
             Colour k = i % 3 == 0 ? c.second : i % 3 == 1 ? c.third : c.tone.shadow2;
             double r = chance(.9, 2);
             l.oval(chance(-REACH, REACH), chance(-REACH, REACH), r, r, alpha(k, .75));
         }
     }},
    {"herringbone", [](Layer& l, const Cloth& c, Chance&) {
         double w = 15 * c.size;
         for (int k = 0; k * w < 2 * REACH; k++)
             for (double y = -REACH - w; y < REACH; y += 6) {
                 // The slope changes sign from column to column, which makes the zigzag. Strokes
                 // begin one column width above the sheet, so the falling ones fill its top edge
                 // as well.
                 double x = -REACH + k * w, d = k % 2 ? w : -w;
                 l.line({{x, y}, {x + w, y + d * .8}}, 2, alpha(c.second, .75));
             }
     }},
    {"pinstripe", [](Layer& l, const Cloth& c, Chance&) { bars(l, 15 * c.size, 1.9, alpha(c.second, .85)); }},
    {"stripes", [](Layer& l, const Cloth& c, Chance&) {
         // At size 1 the broad stripe takes 0 to 13 of every 28 and the narrow one 19 to 22, which
         // is the middle of the gap.
         bars(l, 28 * c.size, 13 * c.size, c.second);
         bars(l, 28 * c.size, 3 * c.size, c.third, 19 * c.size);
     }},
    {"candy", [](Layer& l, const Cloth& c, Chance&) { bars(l, 13 * c.size, 6.5 * c.size, c.second); }},
    {"hoops", [](Layer& l, const Cloth& c, Chance&) { rows(l, 34 * c.size, 17 * c.size, c.second); }},
    {"breton", [](Layer& l, const Cloth& c, Chance&) { rows(l, 16 * c.size, 6 * c.size, c.second); }},
    {"rugby", [](Layer& l, const Cloth& c, Chance&) {
         // Of every 96 the broad band takes 0 to 40 and the narrow ones 44 to 50 and 88 to 94. The
         // last lies just above the next broad band, so each band is framed on both sides.
         rows(l, 96 * c.size, 40 * c.size, c.second);
         rows(l, 96 * c.size, 6 * c.size, c.third, 44 * c.size);
         rows(l, 96 * c.size, 6 * c.size, c.third, 88 * c.size);
     }},
    {"gingham", [](Layer& l, const Cloth& c, Chance&) {
         // Half-clear bars and rows give three tones from one colour: none, .5 where one of them
         // lies, and .75 where they cross.
         bars(l, 22 * c.size, 11 * c.size, alpha(c.second, .5));
         rows(l, 22 * c.size, 11 * c.size, alpha(c.second, .5));
     }},
    {"tartan", [](Layer& l, const Cloth& c, Chance&) {
         double s = c.size;
         // Broad bands first, then a line at 38, in the gap between 22 and 58, and a fainter one
         // at 10, along the middle of the band. Bars and rows use equal numbers, so the check is
         // square.
         bars(l, 58 * s, 22 * s, alpha(c.second, .62));
         rows(l, 58 * s, 22 * s, alpha(c.second, .62));
         bars(l, 58 * s, 2.6, c.third, 38 * s);
         rows(l, 58 * s, 2.6, c.third, 38 * s);
         bars(l, 58 * s, 2, alpha(c.third, .7), 10 * s);
         rows(l, 58 * s, 2, alpha(c.third, .7), 10 * s);
     }},
    {"flannel", [](Layer& l, const Cloth& c, Chance&) { // lumberjack's blocks
         // Band and gap are equally wide. Crossings reach a cover of about .82, from .58 and .58
         // of what is left.
         double s = 38 * c.size;
         bars(l, 2 * s, s, alpha(c.second, .58));
         rows(l, 2 * s, s, alpha(c.second, .58));
     }},
    {"windowpane", [](Layer& l, const Cloth& c, Chance&) {
         bars(l, 40 * c.size, 2.4, alpha(c.second, .9));
         rows(l, 40 * c.size, 2.4, alpha(c.second, .9));
     }},
    {"houndstooth", [](Layer& l, const Cloth& c, Chance&) {
         double s = 13 * c.size;
         // The cells are two steps wide, and each figure reaches up into the cell above, to y - s.
         // That is how neighbouring figures hook into each other.
         grid(2 * s, [&](double x, double y, int, int) {
             l.fill({{x, y}, {x + s, y}, {x + 2 * s, y - s}, {x + 2 * s, y}, {x + s, y + s}, {x + s, y + 2 * s}, {x, y + 2 * s},
                     {x + s * .5, y + s * 1.5}, {x, y + s}}, c.second);
         });
     }},
    {"polka", [](Layer& l, const Cloth& c, Chance&) {
         double s = 26 * c.size;
         grid(s, [&](double x, double y, int, int row) { l.oval(x + (row % 2 ? s / 2 : 0), y, s * .25, s * .25, c.second); });
     }},
    {"leopard", [](Layer& l, const Cloth& c, Chance& chance) {
         scattered(25 * c.size, chance, [&](double x, double y, int) {
             double r = chance(7, 10) * c.size, a = chance(0, 6.28);
             l.fill(oval(x, y, r, r * .8, a, 18), c.second);
             // Three dark blots on the rim, 2.1 apart in angle, which goes about once round. The
             // random .3 either way makes the gaps uneven, and adding 1.57 lays each blot along
             // the rim.
             for (int i = 0; i < 3; i++) {
                 double t = a + i * 2.1 + chance(-.3, .3);
                 l.fill(oval(x + r * std::cos(t), y + r * .85 * std::sin(t), r * .62, r * .36, t + 1.57, 14), c.third);
             }
         });
     }},
    {"zebra", [](Layer& l, const Cloth& c, Chance& chance) {
         for (double y = -REACH - 60; y < REACH + 60; y += 25 * c.size)
             for (int side : {-1, 1}) {
                 // Each half has its own offset, so the stripes are not mirror images. Both start
                 // 10 beyond the middle line, so the halves run into each other there.
                 double o = chance(-7, 7);
                 l.fill(Ribbon({{side * -10., y + o + 24, 1}, {side * 50., y + 14 + o, chance(5, 8)}, {side * 110., y - 10, chance(3, 8)},
                                {side * 200., y - 40 + o, 2}}, 24).outline(), c.second);
             }
     }},
    {"snake", [](Layer& l, const Cloth& c, Chance& chance) {
         double s = 15 * c.size;
         grid(s, [&](double x, double y, int column, int row) {
             double o = row % 2 ? s / 2 : 0;
             // Two slow waves decide where the dark patches lie; the first repeats after about 140
             // units across. The random part moves the limit between .05 and .65, which frays the
             // borders scale by scale.
             bool dark = std::sin(x * .045) + std::sin(y * .05 + x * .02) > .35 + chance(-.3, .3);
             l.fill(diamond(x + o, y, s * .45, s * .74), dark ? c.second : column % 3 ? c.third : c.tone.base);
         });
     }},
    {"crocodile", [](Layer& l, const Cloth& c, Chance& chance) {
         double s = 22 * c.size;
         grid(s, [&](double x, double y, int, int row) {
             // Each scale is a little smaller than its cell and its shadow lies to the lower
             // right, so shadow must be filled before scale.
             Points scale = box(x + (row % 2 ? s / 2 : 0) + 1.2, y + 1.2, s - 2.4, s - 2.4, 5);
             l.fill(moved(scale, 1.2, 1.8), c.tone.shadow2);
             l.fill(scale, mix(c.tone.base, c.tone.light, chance(0, .3)));
             l.oval(x + (row % 2 ? s / 2 : 0) + s * .35, y + s * .32, 3.4, 1.8, alpha(c.third, .7));
         });
     }},
    {"camouflage", [](Layer& l, const Cloth& c, Chance& chance) {
         Colour k[3] = {c.second, c.third, c.tone.shadow2};
         // The colours take turns, so none of the three lies wholly above the others. Heights are
         // cut to .55, which makes the blots lie flat.
         for (int i = 0; i < 74; i++) {
             double x = chance(-REACH, REACH), y = chance(-REACH, REACH), w = chance(20, 46) * c.size;
             Points blot;
             for (int j = 0; j < 7; j++) {
                 double a = 2 * M_PI * j / 7, r = w * chance(.4, 1.05);
                 blot.push_back({x + r * std::cos(a), y + r * .55 * std::sin(a)});
             }
             l.fill(form(blot), k[i % 3]);
         }
     }},
    {"floral", [](Layer& l, const Cloth& c, Chance& chance) {
         scattered(40 * c.size, chance, [&](double x, double y, int n) {
             double r = chance(11, 17) * c.size, a = chance(0, 6.28);
             // The two leaves go first, so the flower covers their stalks, which start at its
             // middle.
             leaf(l, x, y, r * 1.7, a, mix(c.tone.shadow1, hex(0x4f8a56), .55));
             leaf(l, x, y, r * 1.7, a + 2.4, mix(c.tone.shadow1, hex(0x4f8a56), .55));
             flower(l, x, y, r, 5 + n % 2, n % 3 ? c.second : c.third, hex(0xf6d98a), a);
         });
     }},
    {"daisies", [](Layer& l, const Cloth& c, Chance& chance) {
         scattered(31 * c.size, chance, [&](double x, double y, int) { flower(l, x, y, 10 * c.size, 8, c.second, c.third, chance(0, 1)); });
     }},
    {"tropical", [](Layer& l, const Cloth& c, Chance& chance) {
         scattered(66 * c.size, chance, [&](double x, double y, int n) {
             double a = chance(0, 6.28);
             // A fan of seven leaves, .32 apart; at size 1 the middle one is 46 long and the outer
             // ones 34. For negative i the remainder is -1, which still counts as true, so the two
             // tones alternate on both sides.
             for (int i = -3; i <= 3; i++) leaf(l, x, y, (46 - std::abs(i) * 4) * c.size, a + i * .32, i % 2 ? c.second : mix(c.second, INK, .25));
             if (n % 2) flower(l, x + 24, y + 20, 16 * c.size, 5, c.third, hex(0xffe08a), a);
         });
     }},
    {"paisley", [](Layer& l, const Cloth& c, Chance& chance) {
         scattered(46 * c.size, chance, [&](double x, double y, int n) {
             double s = 15 * c.size;
             l.placed(x, y, n * 1.9, 1, [&] {
                 Points drop = form({{0, s * 1.1}, {s * .85, s * .4}, {s * .7, -s * .5}, {-s * .1, -s * 1.3, 1, true}, {0, -s * .5}, {-s * .8, 0}, {-s * .75, s * .8}});
                 l.fill(drop, c.second);
                 // Smaller copies of the drop are shifted down, towards its round end, so the
                 // rings are narrower there than at the tip.
                 l.fill(scaled(drop, .62, .62, 0, s * .2), c.third);
                 l.fill(scaled(drop, .32, .32, 0, s * .3), c.tone.base);
                 for (int i = 0; i < 7; i++) {
                     // Seven dots from -.4 to 3.32, a little over half a turn. With y running down
                     // they lie round the lower side and leave the tip free.
                     double a = -.4 + i * .62;
                     l.oval(s * 1.15 * std::cos(a), s * .2 + s * 1.2 * std::sin(a), 1.7, 1.7, c.third);
                 }
             });
         });
     }},
    {"bandana", [](Layer& l, const Cloth& c, Chance&) {
         double s = 36 * c.size;
         grid(s, [&](double x, double y, int column, int row) {
             // Flowers and rings of dots alternate like the fields of a chessboard. A step of .785
             // is an eighth of a turn, so eight dots close the ring.
             if ((column + row) % 2) flower(l, x, y, 10, 4, c.second, c.tone.base, .78);
             else for (int i = 0; i < 8; i++) l.oval(x + 9 * std::cos(i * .785), y + 9 * std::sin(i * .785), 1.9, 1.9, c.second);
         });
     }},
    {"tiedye", [](Layer& l, const Cloth& c, Chance& chance) {
         Colour k[4] = {c.second, c.third, c.tone.base, mix(c.second, c.third, .5)};
         // From the largest ring inwards, as each fill covers everything inside it; the other way
         // round only the outermost would show. Even and odd points are pushed out and in, which
         // gives the jagged rim.
         for (int ring = 13; ring > 0; ring--) {
             Points edge;
             for (int i = 0; i < 46; i++) {
                 double a = 2 * M_PI * i / 46, r = ring * 19 * c.size + chance(-7, 7) + (i % 2 ? 6 : -5);
                 edge.push_back({-22 + r * std::cos(a + ring * .2), -16 + r * std::sin(a + ring * .2)});
             }
             l.fill(form(edge), k[ring % 4]);
         }
     }},
    {"argyle", [](Layer& l, const Cloth& c, Chance&) {
         double s = 30 * c.size;
         grid(2 * s, [&](double x, double y, int, int row) {
             l.fill(diamond(x, y, s * .98, s * 1.6), c.second);
             l.fill(diamond(x + s, y + s, s * .98, s * 1.6), alpha(c.third, row % 2 ? .8 : .55));
         });
         for (double x = -3 * REACH; x < REACH; x += 2 * s) {
             l.dashes({{x, -REACH}, {x + REACH * 1.25, REACH}}, 1.6, c.tone.light, 6, 4);
             l.dashes({{x + REACH * 1.25, -REACH}, {x, REACH}}, 1.6, c.tone.light, 6, 4);
         }
     }},
    {"fairisle", [](Layer& l, const Cloth& c, Chance&) {
         int band = 0;
         for (double y = -REACH; y < REACH; y += 30 * c.size, band++) {
             // The colour changes every second band and the motif every third, so the whole
             // repeats after six bands.
             Colour k = band % 2 ? c.second : c.third;
             l.fill(box(-REACH, y - 4, 2 * REACH, 2.6), k);
             for (double x = -REACH; x < REACH; x += 18 * c.size) {
                 if (band % 3 == 0) l.fill(diamond(x, y + 10, 6, 8), k);
                 else if (band % 3 == 1) l.line({{x - 7, y + 15}, {x, y + 5}, {x + 7, y + 15}}, 3, k);
                 else l.fill(star(x, y + 10, 8, 6, .35), k);
             }
         }
     }},
    {"blocks", [](Layer& l, const Cloth& c, Chance&) { // large fields of colour, 1980s sportswear
         // These fields have fixed places and do not follow the cloth's size.
         l.fill({{-REACH, -60}, {20, -120}, {REACH, -70}, {REACH, -30}, {10, 0}, {-REACH, 40}}, c.second);
         l.fill({{-REACH, 52}, {10, 12}, {REACH, -18}, {REACH, 20}, {20, 44}, {-REACH, 80}}, c.third);
     }},
    {"ombre", [](Layer& l, const Cloth& c, Chance&) {
         // Eight faint sheets, each starting 38 lower, from -133 to 133. Their cover adds up from
         // .24 under the first to about .89 where all eight lie.
         for (int i = 0; i < 8; i++) l.fill(box(-REACH, -REACH * .7 + i * 38, 2 * REACH, 400), alpha(c.second, .24));
     }},
    {"chevron", [](Layer& l, const Cloth& c, Chance&) {
         for (double y = -REACH - 40; y < REACH; y += 38 * c.size) {
             Points top, low;
             for (int i = 0; i <= 16; i++) {
                 // Every second point lies 20 lower. The lower edge has the same points moved down
                 // and is joined in reverse, so the outline closes without crossing itself.
                 double x = -REACH + i * REACH / 8, d = i % 2 ? 20 : 0;
                 top.push_back({x, y + d});
                 low.push_back({x, y + d + 14 * c.size});
             }
             // Adding 500 keeps the number positive, so the remainder is 0 or 1. Each band raises
             // it by about one, and the colours alternate.
             l.fill(joined(top, reversed(low)), int((y + 500) / (38 * c.size)) % 2 ? c.second : c.third);
         }
     }},
    {"stars", [](Layer& l, const Cloth& c, Chance& chance) {
         scattered(38 * c.size, chance, [&](double x, double y, int n) { l.fill(star(x, y, (n % 3 ? 9 : 14) * c.size, 5, .45, chance(-.3, .3)), n % 3 ? c.second : c.third); });
     }},
    {"flames", [](Layer& l, const Cloth& c, Chance& chance) {
         for (int layer = 0; layer < 2; layer++)
             for (double x = -REACH; x < REACH; x += 30 * c.size) {
                 // The second layer is lower and narrower and comes on top, so it reads as the
                 // inner flame. A height of 150 puts the tip at REACH - 300, which is -110.
                 double high = chance(60, 150) - layer * 30, lean = chance(-16, 16);
                 l.fill(Ribbon({{x, REACH, 26}, {x + lean, REACH - high * .8, 18. - layer * 4}, {x - lean, REACH - high * 1.4, 8}, {x + lean * .6, REACH - high * 2, .6}}, 30).outline(),
                        layer ? c.third : c.second);
             }
     }},
    {"brocade", [](Layer& l, const Cloth& c, Chance&) { // woven gold scrolls
         double s = 56 * c.size;
         grid(s, [&](double x, double y, int, int row) {
             double o = row % 2 ? s / 2 : 0;
             for (int side : {-1, 1}) {
                 pen(l, {{x + o, y + 20}, {x + o + side * 17, y + 8}, {x + o + side * 13, y - 12}, {x + o + side * 4, y - 7}, {x + o + side * 8, y - 1}}, 4.4, c.second, .4, .3);
                 pen(l, {{x + o, y + 18}, {x + o + side * 8, y + 28}, {x + o + side * 19, y + 26}}, 3.4, c.second, .4, .3);
             }
             flower(l, x + o, y - 22, 8, 6, c.third, c.second, 0);
         });
     }},
    {"patchwork", [](Layer& l, const Cloth& c, Chance& chance) {
         double s = 46 * c.size;
         Colour k[5] = {c.second, c.third, c.tone.light, c.tone.shadow1, mix(c.second, c.third, .5)};
         grid(s, [&](double x, double y, int column, int row) {
             // The random part is 0 or 1 and is added before the remainder, so the index stays
             // between 0 and 4 while the regular order is broken.
             l.fill(box(x, y, s, s), k[(column * 3 + row * 2 + int(chance(0, 2))) % 5]);
             if ((column + row) % 3 == 0) for (int i = 0; i < 5; i++) l.fill(box(x + i * s / 5, y, 3, s), alpha(c.tone.base, .6));
             if ((column + row) % 3 == 1) for (int i = 0; i < 9; i++) l.oval(x + 8 + i % 3 * 15, y + 8 + i / 3 * 15, 3, 3, alpha(c.tone.base, .7));
             l.dashes({{x, y}, {x + s, y}}, 1.8, alpha(INK, .6), 4, 3);
             l.dashes({{x, y}, {x, y + s}}, 1.8, alpha(INK, .6), 4, 3);
         });
     }},
    {"circles", [](Layer& l, const Cloth& c, Chance&) { // wallpaper of the 1970s
         double s = 52 * c.size;
         grid(s, [&](double x, double y, int column, int row) {
             // Discs from the outside in, each leaving a ring of the one before. At .49 of a step
             // neighbours almost touch.
             l.oval(x, y, s * .49, s * .49, c.second);
             l.oval(x, y, s * .34, s * .34, (column + row) % 2 ? c.third : c.tone.base);
             l.oval(x, y, s * .17, s * .17, c.second);
         });
     }},
    {"zigzag", [](Layer& l, const Cloth& c, Chance& chance) { // scribbles and triangles, 1980s
         scattered(46 * c.size, chance, [&](double x, double y, int n) {
             l.placed(x, y, chance(0, 6), 1, [&] {
                 if (n % 3 == 0) l.line({{-16, 0}, {-8, -9}, {0, 0}, {8, -9}, {16, 0}}, 4.4, c.second);
                 else if (n % 3 == 1) l.fill({{-9, 8}, {9, 8}, {0, -9}}, c.third);
                 else l.line(oval(0, 0, 7, 7, 0, 20), 3.4, mix(c.second, c.third, .5));
             });
         });
     }},
    {"splash", [](Layer& l, const Cloth& c, Chance& chance) { // thrown paint
         for (int i = 0; i < 30; i++) {
             double x = chance(-REACH, REACH), y = chance(-REACH, REACH), r = chance(5, 18) * c.size;
             Colour k = i % 3 == 0 ? c.second : i % 3 == 1 ? c.third : c.tone.light;
             l.fill(oval(x, y, r, r * .8, i, 20), k);
             // Drops fly at 1.2 to 2.2 times the radius, so their middles lie outside the blot
             // they belong to.
             for (int j = 0; j < 6; j++) {
                 double a = chance(0, 6.28), d = r * chance(1.2, 2.2), q = chance(1.4, 4);
                 l.oval(x + d * std::cos(a), y + d * std::sin(a), q, q, k);
             }
         }
     }},
    {"galaxy", [](Layer& l, const Cloth& c, Chance& chance) {
         for (int i = 0; i < 12; i++) l.glow(chance(-REACH, REACH), chance(-REACH, REACH), chance(40, 90), alpha(i % 2 ? c.second : c.third, .8));
         for (int i = 0; i < 260; i++) {
             // 16 of the 260 stars are large, those whose number divides by 17.
             double r = i % 17 == 0 ? 3 : chance(.7, 1.6);
             l.oval(chance(-REACH, REACH), chance(-REACH, REACH), r, r, hex(0xfff8ee, .9));
         }
     }},
    {"records", [](Layer& l, const Cloth& c, Chance& chance) { // little vinyls
         scattered(50 * c.size, chance, [&](double x, double y, int n) {
             double r = 16 * c.size;
             l.oval(x, y, r, r, INK);
             l.oval(x, y, r * .72, r * .72, hex(0x4a3450));
             l.oval(x, y, r * .62, r * .62, INK);
             l.oval(x, y, r * .36, r * .36, n % 2 ? c.second : c.third);
             l.oval(x, y, 1.8, 1.8, c.tone.light);
         });
     }},
    {"monogram", [](Layer& l, const Cloth& c, Chance&) { // a maker's mark, repeated
         double s = 34 * c.size;
         grid(s, [&](double x, double y, int column, int row) {
             if ((column + row) % 2) {
                 l.line(diamond(x, y, 8, 8), 2.4, c.second);
                 l.oval(x, y, 2.4, 2.4, c.second);
             } else {
                 l.line({{x - 6, y + 7}, {x - 6, y - 7}, {x + 6, y + 7}, {x + 6, y - 7}}, 2.8, c.second);
             }
         });
     }},
    {"knit", [](Layer& l, const Cloth& c, Chance&) {
         double s = 9 * c.size;
         for (double y = -REACH; y < REACH; y += s * .9)
             for (double x = -REACH; x < REACH; x += s) l.line({{x, y}, {x + s / 2, y + s * .62}, {x + s, y}}, 1.5, alpha(c.tone.shadow2, .42));
     }},
    {"cable", [](Layer& l, const Cloth& c, Chance&) {
         for (double x = -REACH; x < REACH; x += 46 * c.size) {
             for (double y = -REACH; y < REACH; y += 24) {
                 // The light strand lies on top in one piece. The two dark strokes are the other
                 // strand, left out in the middle where it passes beneath.
                 pen(l, {{x - 9, y}, {x, y + 10}, {x + 9, y + 24}}, 8, c.tone.light, .5, .3);
                 pen(l, {{x + 9, y}, {x + 4, y + 8}}, 5, alpha(c.tone.shadow2, .75), .5, .3);
                 pen(l, {{x - 4, y + 15}, {x - 9, y + 24}}, 5, alpha(c.tone.shadow2, .75), .5, .3);
             }
             for (double d : {-15., 15.}) l.line({{x + d, -REACH}, {x + d, REACH}}, 2.6, alpha(c.tone.shadow2, .55));
         }
     }},
    {"rib", [](Layer& l, const Cloth& c, Chance&) { bars(l, 8 * c.size, 2.4, alpha(c.tone.shadow2, .5)); }},
    {"crochet", [](Layer& l, const Cloth& c, Chance&) { // granny squares
         double s = 42 * c.size;
         grid(s, [&](double x, double y, int column, int row) {
             l.fill(box(x + 2, y + 2, s - 4, s - 4, 5), (column + row) % 2 ? c.second : c.third);
             l.fill(box(x + 9, y + 9, s - 18, s - 18, 5), (column + row) % 3 ? c.tone.light : c.second);
             flower(l, x + s / 2, y + s / 2, 9, 4, (column + row) % 2 ? c.third : c.tone.base, c.tone.light, .78);
         });
     }},
    {"terry", [](Layer& l, const Cloth& c, Chance& chance) {
         for (int i = 0; i < 1500; i++) {
             double x = chance(-REACH, REACH), y = chance(-REACH, REACH);
             pen(l, {{x, y}, {x + 3, y + 3}, {x, y + 6}}, 2, alpha(i % 2 ? c.tone.shadow1 : c.tone.light, .6));
         }
     }},
    {"puffer", [](Layer& l, const Cloth& c, Chance&) { // filled tubes between seams
         double s = 44 * c.size;
         for (double y = -REACH; y < REACH; y += s) {
             // One tube between two seams: at size 1 it is 44 high, light from about 5 to 12, in
             // shadow from 26 and in deep shadow from 37. The short strokes under the seam are the
             // puckers.
             l.fill(box(-REACH, y + s * .60, 2 * REACH, s * .40), c.tone.shadow1);
             l.fill(box(-REACH, y + s * .84, 2 * REACH, s * .16), c.tone.shadow2);
             l.fill(box(-REACH, y + s * .12, 2 * REACH, s * .15), mix(c.tone.base, c.tone.light, .8));
             l.line({{-REACH, y}, {REACH, y}}, 3.4, INK);
             for (double x = -REACH; x < REACH; x += 25) pen(l, {{x, y + 1}, {x + 3, y + 8}, {x + 5, y + 13}}, 2.2, alpha(INK, .7), .1);
         }
     }},
    {"quilt", [](Layer& l, const Cloth& c, Chance&) {
         double s = 27 * c.size;
         grid(2 * s, [&](double x, double y, int, int) {
             // Two pads to a cell, the second moved by s both ways, so the pads stand in a
             // slanting net. Shadow, pad and light are filled in this order, each moved a little
             // towards the upper left.
             for (double d : {0., s}) {
                 l.fill(diamond(x + d + 3, y + d + 4, s * .8, s * .8), c.tone.shadow1);
                 l.fill(diamond(x + d, y + d, s * .78, s * .78), c.tone.base);
                 l.fill(diamond(x + d - 3, y + d - 5, s * .42, s * .40), mix(c.tone.base, c.tone.light, .6));
             }
         });
         // A line moves 2 * REACH sideways on its way down, so the first must start three REACH to
         // the left: from -570 it ends at -190, the lower left corner.
         for (double x = -3 * REACH; x < REACH; x += 2 * s) {
             l.line({{x, -REACH}, {x + 2 * REACH, REACH}}, 2, alpha(INK, .75));
             l.line({{x + 2 * REACH, -REACH}, {x, REACH}}, 2, alpha(INK, .75));
         }
     }},
    {"foil", [](Layer& l, const Cloth& c, Chance& chance) { // crumpled metal
         Colour k[6] = {c.tone.light, c.tone.base, c.tone.shadow1, c.second, c.third, c.tone.shadow2};
         for (int i = 0; i < 130; i++) {
             double x = chance(-REACH, REACH), y = chance(-REACH, REACH), r = chance(16, 44) * c.size, a = chance(0, 6);
             // The three corners stand less than half a turn apart, so each triangle encloses its
             // middle. An upper limit of 5.99 gives indexes 0 to 5; 6 would lie outside the six
             // colours.
             l.fill({{x + r * std::cos(a), y + r * std::sin(a)}, {x + r * .7 * std::cos(a + 1.9), y + r * .7 * std::sin(a + 1.9)},
                     {x + r * .8 * std::cos(a + 3.6), y + r * .8 * std::sin(a + 3.6)}}, alpha(k[int(chance(0, 5.99))], .8));
         }
     }},
    {"sequins", [](Layer& l, const Cloth& c, Chance& chance) {
         for (int j = 0; j * 7.4 < 2 * REACH; j++)
             for (int i = -22; i <= 22; i++) {
                 double x = i * 9. + (j % 2 ? 4.5 : 0), y = -REACH + j * 7.4 + x * x * .0007;
                 // The wave lights whole areas and falls off to the right, `q` varies the single
                 // sequin. In the middle of the sheet the wave is about .47: q = .5 gives .82,
                 // above .72 and thus the third colour, while q = .3 gives .68 and falls through
                 // to the base.
                 double wave = std::sin(x * .045 + 1.2) * .5 + std::sin(y * .035) * .25 - x / 260, q = chance();
                 Colour k = q > .93 ? hex(0xfffbe8) : wave + q * .7 > .72 ? c.third : wave + q * .5 > .1 ? c.tone.base : wave + q * .4 > -.25 ? c.second : c.tone.shadow2;
                 l.oval(x + .6, y + 1.4, 4.7, 4.7, alpha(c.tone.shadow2, .9));
                 l.oval(x, y, 4.1, 4.1, k);
                 if (q > .6) l.oval(x - 1.2, y - 1.3, 1.3, 1.1, hex(0xffffff, .7));
             }
     }},
    {"mirrors", [](Layer& l, const Cloth& c, Chance& chance) { // plates of a mirror ball
         double s = 17 * c.size;
         grid(s, [&](double x, double y, int, int) {
             // One number decides each plate: about 14 in a hundred are white, 26 light, 24 base,
             // 18 second and 18 third. The tests run from the top down, so their order matters.
             double q = chance();
             l.fill(box(x, y, s, s), c.tone.shadow2);
             l.fill(box(x + 1.2, y + 1.2, s - 2.4, s - 2.4, 1), q > .86 ? hex(0xffffff) : q > .6 ? c.tone.light : q > .36 ? c.tone.base : q > .18 ? c.second : c.third);
             l.fill({{x + 2, y + 2}, {x + s * .6, y + 2}, {x + 2, y + s * .6}}, hex(0xffffff, .35));
         });
     }},
    {"scales", [](Layer& l, const Cloth& c, Chance& chance) { // overlapping metal leaves
         double s = 20 * c.size;
         for (int row = 0; row * s * .7 < 2 * REACH; row++)
             for (double x = -REACH; x < REACH; x += s) {
                 // Rows are laid from the bottom up, so each covers the upper end of the row below
                 // it.
                 double cx = x + (row % 2 ? s / 2 : 0), cy = REACH - row * s * .7;
                 l.oval(cx, cy + 2, s * .56, s * .62, c.tone.shadow2);
                 l.oval(cx, cy, s * .5, s * .56, chance() > .75 ? c.second : c.tone.base);
                 l.oval(cx - s * .12, cy - s * .05, s * .2, s * .3, alpha(c.third, .8));
             }
     }},
    {"fur", [](Layer& l, const Cloth& c, Chance& chance) {
         for (int i = 0; i < 620; i++) {
             double y = -REACH + 2 * REACH * i / 620, x = chance(-REACH, REACH), o = chance(-7, 7), r = chance(14, 25) * c.size;
             // Tufts on the left get up to .45 more light and those on the right as much less, in
             // keeping with light from the left. As i grows, y goes down, so lower tufts lie over
             // the tips of upper ones.
             double lit = chance() - x / 420;
             l.fill(Ribbon({{x, y - r, 2}, {x + o, y, 6.4 * c.size}, {x + o * 1.6, y + r, .5}}, 10).outline(), lit > .8 ? c.tone.light : lit > .42 ? c.tone.base : lit > .12 ? c.second : c.tone.shadow1);
             if (i % 3 == 0) pen(l, {{x + 4, y - r * .5}, {x + o + 5, y + r * .3}, {x + o * 1.6, y + r}}, 1.8, alpha(c.tone.shadow2, .8));
         }
     }},
    {"feathers", [](Layer& l, const Cloth& c, Chance& chance) {
         for (int row = 0; row < 17; row++)
             for (double x = -REACH; x < REACH; x += 23) {
                 // Seventeen rows 24 apart climb from 190 to -194 and so fill the sheet; each row
                 // lies over the one below. Feathers lean outwards, more the further they are from
                 // the middle.
                 double cx = x + (row % 2 ? 11 : 0) + chance(-4, 4), cy = REACH - row * 24., lean = cx * .08 + chance(-5, 5);
                 Colour k = (row + int(x / 23)) % 3 ? c.tone.base : c.second;
                 Points plume = Ribbon({{cx, cy - 32, 3}, {cx + lean * .5, cy, 13}, {cx + lean, cy + 22, 1}}, 14).outline();
                 l.fill(moved(plume, 2, 3), c.tone.shadow2);
                 l.fill(plume, chance() > .8 ? c.tone.light : k);
                 pen(l, {{cx, cy - 28}, {cx + lean * .5, cy}, {cx + lean, cy + 18}}, 1.8, alpha(c.tone.shadow2, .8));
             }
     }},
    {"glitter", [](Layer& l, const Cloth& c, Chance& chance) {
         for (int i = 0; i < 1900; i++) {
             double r = chance(.7, 2.2);
             l.oval(chance(-REACH, REACH), chance(-REACH, REACH), r, r, chance() > .6 ? hex(0xffffff, .85) : i % 2 ? c.second : c.third);
         }
     }},
};
// These have no print; what they are shows in the light alone.
const char* const SMOOTH[] = {"satin", "velvet", "leather", "patent", "suede", "silk",    "sheer",
                              "lace",  "mesh",   "linen",   "wool",   "twill", "plastic", "plain"};

void multiply(Layer& layer, const Points& shape, Colour by) {
    // Multiplying keeps the print visible in the shade: a channel of .8 under .75 becomes .6.
    // Shades laid over each other deepen. The saved state brings the former operator back for the
    // next fill.
    cairo_save(layer.cairo());
    cairo_set_operator(layer.cairo(), CAIRO_OPERATOR_MULTIPLY);
    layer.fill(shape, by);
    cairo_restore(layer.cairo());
}
// Green is the lowest value in both, so shadows lean towards violet instead of plain grey.
const Colour SHADE1{.75, .66, .77}, SHADE2{.68, .60, .74};

bool among(const std::string& word, std::initializer_list<const char*> list) {
    return std::any_of(list.begin(), list.end(), [&](const char* one) { return word == one; });
}

} // namespace

void drape(Layer& target, const Points& outline, const Cloth& cloth, Part part, Sex sex, int folds) {
    const std::string& weave = cloth.weave;
    auto print = PRINTS.find(weave);
    bool smooth =
        std::any_of(std::begin(SMOOTH), std::end(SMOOTH), [&](const char* name) { return weave == name; });
    // Checked before anything is painted, so a misspelt weave leaves the target as it was.
    if (print == PRINTS.end() && !smooth) throw std::runtime_error("no cloth is called \"" + weave + "\"");
    bool thin = among(weave, {"sheer", "lace", "mesh"}), shiny = among(weave, {"satin", "silk"});
    bool hard = among(weave, {"leather", "patent", "plastic", "crocodile", "snake"});
    // These prints bring strong light and dark of their own, so the one broad highlight is left
    // out for them.
    bool busy = among(weave, {"sequins", "mirrors", "foil", "fur", "feathers", "scales", "puffer"});
    // The seed mixes folds and part: folds 2 with a part numbered 1 gives 42. The print draws its
    // numbers first and the creases take what follows, so a print that uses more or fewer numbers
    // also moves the creases of its cloth.
    Chance chance{std::mt19937(unsigned(folds * 17 + int(part) * 5 + 3))};

    // Thin cloth is finished on a sheet of its own, because its holes must not cut into the skin
    // already on the target. For other cloth the sheet is a single unused pixel and `layer` is the
    // target itself.
    Layer own = thin ? target.sibling() : Layer(1, 1);
    Layer& layer = thin ? own : target;
    double side = part == Part::LEFT_SLEEVE ? -1 : 1;
    bool sleeve = part == Part::LEFT_SLEEVE || part == Part::RIGHT_SLEEVE;
    // The shapes below are written once, and fitted adapts them to the sex before form makes the
    // outline.
    auto fit = [sex](Points p) { return form(fitted(std::move(p), sex)); };
    auto shade1 = [&](const Points& p) { multiply(layer, p, SHADE1); };
    auto shade2 = [&](const Points& p) { multiply(layer, p, SHADE2); };
    auto lit = [&](const Points& p, double strength) {
        layer.fill(p, alpha(mix(cloth.tone.light, hex(0xfff0dc), .45), strength));
    };

    layer.fill(outline, cloth.tone.base);
    layer.clipped(outline, [&] {
        if (!smooth) {
            double k = sex == FEMALE ? .86 : 1;
            // The sheet's zero goes here. For the trunk it is 0, 900, so a print reaches from 710
            // to 1090; a woman's sleeve is centred at about 169 from the middle instead of 196.
            Point middle = sleeve ? Point{side * 196 * k, 900} : Point{0, 900};
            // Printed on a sheet of its own: cutting it out once is far quicker than clipping every mark.
            Layer sheet = layer.sibling();
            sheet.placed(middle.x, middle.y, sleeve ? side * -.10 : 0, 1,
                         [&] { print->second(sheet, cloth, chance); });
            layer.put(sheet);
        }
        if (part == Part::FLAP) {
            // The outline minus a copy moved up and to the left leaves a strip along the right and
            // lower edges, at most 8 wide and 6 high.
            Points in = moved(outline, -8, -6);
            Layer dark = layer.sibling();
            dark.fill(outline, grey(1));
            dark.erase(in);
            cairo_save(layer.cairo());
            cairo_set_operator(layer.cairo(), CAIRO_OPERATOR_MULTIPLY);
            layer.source(SHADE1);
            cairo_matrix_t m;
            cairo_get_matrix(layer.cairo(), &m);
            // `dark` is already in pixels. Under the layer's own matrix it would be moved and
            // scaled a second time, so the matrix is set aside for the mask and put back.
            cairo_identity_matrix(layer.cairo());
            cairo_mask_surface(layer.cairo(), dark.surface(), 0, 0);
            cairo_set_matrix(layer.cairo(), &m);
            cairo_restore(layer.cairo());
            if (shiny || hard) {
                Points line = outline;
                // A flap can lie anywhere, so its highlight is placed by its bounding box: on one
                // 50 wide it begins 11 from the left.
                double left = 1e9, top = 1e9, right = -1e9, bottom = -1e9;
                for (const Point& p : line)
                    left = std::min(left, p.x), right = std::max(right, p.x), top = std::min(top, p.y),
                    bottom = std::max(bottom, p.y);
                double w = right - left, h = bottom - top;
                lit(form({{left + w * .22, top + h * .16},
                          {left + w * .5, top + h * .12},
                          {left + w * .42, top + h * .42},
                          {left + w * .3, top + h * .66}}),
                    hard ? .55 : .5);
            }
            // Leaves the lambda and not drape: the clip ends properly, and thin cloth still gets
            // its holes and is put on the target below. A flap has neither creases nor body
            // shadows.
            return;
        }
        if (sleeve) {
            // Offsets the creases differently on the two sleeves, -19 to 1 on the right and -5 to
            // 15 on the left, so they do not look mirrored.
            double g = side, e = (side > 0 ? -9 : 5) + chance(-10, 10);
            // Shadows follow the light and are not mirrored: the right sleeve is dark outside, the
            // left one inside. These shapes carry their own signs, whereas the creases below are
            // multiplied by g.
            if (side > 0) {
                shade1(fit({{206, 770},
                            {217, 830},
                            {214, 890},
                            {204, 926},
                            {213, 985},
                            {216, 1070},
                            {300, 1070},
                            {300, 770}}));
                shade2(fit({{230, 800},
                            {235, 860},
                            {229, 912},
                            {224, 935},
                            {232, 990},
                            {235, 1070},
                            {300, 1070},
                            {300, 790}}));
            } else {
                shade1(fit(
                    {{-150, 868}, {-168, 894}, {-184, 940}, {-192, 990}, {-196, 1070}, {-100, 1070}, {-100, 868}}));
                shade2(fit({{-146, 880},
                            {-160, 910},
                            {-172, 950},
                            {-178, 1000},
                            {-182, 1070},
                            {-100, 1070},
                            {-100, 880}}));
                if (!busy)
                    lit(fit({{-222, 806}, {-206, 784}, {-170, 766}, {-196, 786}, {-222, 834}, {-231, 876}}),
                        weave == "velvet" ? .2 : .5);
            }
            // `folds` chooses a set of creases and is no measure of how many there are. With 3 all
            // five appear, with 4 only the first two, with 0 none. The corners at the ends let
            // each crease run out to a point.
            if (folds > 0) {
                shade1(fit({{g * 158, 944 + e, 1, true},
                            {g * 186, 930 + e},
                            {g * (222 - e), 926 + e * 1.6, 1, true},
                            {g * 190, 942 + e},
                            {g * 164, 962 + e, 1, true}}));
                shade1(fit({{g * 150, 880, 1, true},
                            {g * 166, 850},
                            {g * (190 + e), 836, 1, true},
                            {g * 176, 858},
                            {g * 156, 898, 1, true}}));
                if (folds % 3 != 1)
                    shade1(fit({{g * 250, 962 + e * 2, 1, true},
                                {g * 224, 974 + e * 2},
                                {g * 190, 972 + e * 2, 1, true},
                                {g * 224, 984 + e * 2},
                                {g * 250, 980 + e * 2, 1, true}}));
                if (folds % 2)
                    shade1(fit({{g * 166, 1000 + e, 1, true},
                                {g * 190, 992 + e},
                                {g * 218, 998 + e, 1, true},
                                {g * 190, 1006 + e},
                                {g * 168, 1016 + e, 1, true}}));
                if (folds % 4 == 3)
                    shade1(fit({{g * 236, 850, 1, true},
                                {g * 214, 866},
                                {g * 196, 892, 1, true},
                                {g * 220, 878},
                                {g * 240, 872, 1, true}}));
            }
            if (shiny) {
                lit(fit({{g * 196, 800, 1, true}, {g * 208, 840}, {g * 202, 900, 1, true}, {g * 194, 850}}), .6);
                lit(fit({{g * 204, 960, 1, true}, {g * 212, 1000}, {g * 206, 1050, 1, true}, {g * 198, 1000}}),
                    .55);
            }
            if (hard) {
                lit(fit({{g * 190, 790, 1, true}, {g * 212, 830}, {g * 210, 880, 1, true}, {g * 203, 832}}), .62);
                lit(fit({{g * 182, 924, 1, true}, {g * 206, 914}, {g * 220, 916, 1, true}, {g * 204, 921}}), .5);
                lit(fit({{g * 196, 972, 1, true}, {g * 204, 1000}, {g * 204, 1040, 1, true}, {g * 199, 1004}}),
                    .55);
            }
            if (weave == "velvet")
                lit(fit({{g * 234, 850, 1, true}, {g * 240, 900}, {g * 236, 960, 1, true}, {g * 230, 900}}), .35);
            return;
        }
        // Without folds the shadow keeps its plain shape and no random number is drawn here.
        double o = folds ? chance(-12, 12) : 0;
        shade1(fit({{150, 776},
                    {134, 820},
                    {122 + o, 866},
                    {124, 900},
                    {106 - o, 950},
                    {106, 1070},
                    {220, 1070},
                    {220, 776}}));
        shade2(fit({{158, 850}, {148, 880}, {146, 910}, {132 - o, 960}, {132, 1070}, {220, 1070}, {220, 850}}));
        // A woman's chest gets its two shadows even with folds 0, as they show the body; the
        // crease for men depends on folds.
        if (sex == FEMALE) {
            shade1(
                fit({{-116, 900, 1, true}, {-92, 918}, {-58, 924}, {-22, 908, 1, true}, {-50, 932}, {-92, 932}}));
            shade1(fit(
                {{12, 908, 1, true}, {50, 926}, {88, 918}, {124, 884, 1, true}, {112, 926}, {74, 946}, {36, 936}}));
        } else if (folds) {
            shade1(fit({{-140, 896, 1, true},
                        {-100, 914 + o},
                        {-40, 918 + o, 1, true},
                        {-90, 925 + o},
                        {-136, 912, 1, true}}));
        }
        if (!busy)
            lit(fit({{-104, 752}, {-70, 748}, {-64, 760}, {-96, 800}, {-120, 840}, {-118, 800}}),
                weave == "velvet" ? .2 : .45);
        if (folds) {
            // Each pair of numbers moves whole creases up or down, so they keep their shape. Two
            // creases come with any folds; the rest depend on the remainders: 3 gives four in all,
            // 4 only these two, 5 again four.
            double a = chance(-14, 10), b = chance(-16, 10);
            shade1(fit({{150, 960 + a, 1, true},
                        {104, 986 + a},
                        {50, 990 + a, 1, true},
                        {100, 1000 + a},
                        {152, 982 + a, 1, true}}));
            shade1(fit({{-152, 1000 + b, 1, true},
                        {-104, 1016 + b},
                        {-56, 1014 + b, 1, true},
                        {-100, 1028 + b},
                        {-152, 1020 + b, 1, true}}));
            if (folds % 2)
                shade1(fit({{-148, 880, 1, true},
                            {-120, 866},
                            {-86, 862 + a, 1, true},
                            {-116, 876},
                            {-148, 896, 1, true}}));
            // Cloth drags from the shoulder and the armpit towards the middle.
            if (folds % 3 == 0)
                shade1(fit(
                    {{148, 868, 1, true}, {116, 856}, {74, 858 + a, 1, true}, {112, 868}, {150, 888, 1, true}}));
            if (folds % 3 == 2)
                shade1(fit({{-152, 950, 1, true},
                            {-116, 962 + b},
                            {-80, 956 + b, 1, true},
                            {-116, 974 + b},
                            {-152, 968, 1, true}}));
        }
        // Silky cloth gets long soft streaks down the body; hard cloth, below, gets narrower ones
        // nearer the sides and one on the shoulder.
        if (shiny) {
            lit(fit({{-112, 860, 1, true}, {-88, 920}, {-92, 1030, 1, true}, {-106, 940}}), .6);
            lit(fit({{56, 880, 1, true}, {74, 940}, {66, 1030, 1, true}, {54, 950}}), .5);
            lit(fit({{-40, 830, 1, true}, {-26, 870}, {-34, 930, 1, true}, {-46, 874}}), .45);
        }
        if (hard) {
            lit(fit({{-124, 850, 1, true}, {-112, 890}, {-114, 970, 1, true}, {-121, 900}}), .6);
            lit(fit({{112, 850, 1, true}, {100, 890}, {104, 980, 1, true}, {93, 910}}), .5);
            lit(fit({{-88, 770, 1, true}, {-62, 762}, {-54, 768, 1, true}, {-72, 774}}), .6);
        }
        // Velvet catches the light at its edges and not on the parts facing the viewer. That is
        // also why its broad highlight above is only .2 strong.
        if (weave == "velvet") {
            lit(fit({{-140, 860, 1, true}, {-132, 930}, {-140, 1040, 1, true}, {-146, 940}}), .4);
            lit(fit({{132, 860, 1, true}, {126, 930}, {130, 1030, 1, true}, {121, 940}}), .35);
        }
    });
    // Cloth that is not thin has been painted straight onto the target and is done.
    if (!thin) return;
    if (weave != "sheer") {
        // Holes through which the skin shows: small ones in a mesh, flowers in lace.
        cairo_save(own.cairo());
        // With DEST_OUT only the opacity of a fill counts: .85 takes away 85 hundredths of a mesh,
        // .45 less than half of the lace, and the flower's clear heart takes nothing.
        cairo_set_operator(own.cairo(), CAIRO_OPERATOR_DEST_OUT);
        double s = (weave == "mesh" ? 10 : 27) * cloth.size;
        int row = 0;
        // Rows stand .86 of a step apart and every other one is moved by half a step, so a hole is
        // about equally far from all its neighbours. The ranges are in the figure's coordinates,
        // wide enough for trunk and sleeves.
        for (double y = 690; y < 1070; y += s * .86, row++)
            for (double x = -270; x < 270; x += s) {
                double cx = x + (row % 2 ? s / 2 : 0);
                if (weave == "mesh")
                    own.fill(diamond(cx, y, s * .38, s * .38), grey(0, .85));
                else
                    flower(own, cx, y, s * .44, 5, grey(0, .45), grey(0, 0), row * .6);
            }
        cairo_restore(own.cairo());
    }
    // Lace is lined: beyond the body its flowers would be holes into the dark.
    if (weave == "lace") target.fill(outline, alpha(cloth.tone.base, .6));
    // The sheet goes on in one piece, so the overlaps of base, shadows and highlights do not show
    // through singly. Sheer cloth lets about half of what lies beneath come through; mesh and lace
    // show it mainly through their holes.
    target.put(own, weave == "sheer" ? .52 : .95);
}

} // namespace portrait
