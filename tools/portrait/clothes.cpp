// Outfits are cut from shared patterns (cuts.txt): what is worn below, sleeves, front and collar, in this order,
// and then marks of their own. Everything is drawn for the broad body and fitted to the slim one.
//
//     sleeve  points            a sleeve, painted on both sides
//     neck    points            the neckline of a closed front, from the middle outwards
//     panel                     a closed front below the neckline; with points it has its own
//     side    points            an open front: its edge from the neck to the hem (`right`, `left` for one side)
//     shape   points            a garment with its own right half outline
//     flap    points            collars, lapels, pockets, cuffs: a piece with ink round it
//     band    points width=     a ribbed or flat band along a line
//
// `trim`, `under` and `accent` take the outfit's other cloths, `colour=` a plain one. All ornaments may follow.
// `late` marks of a sleeve are put on last.
#include "portrait/cloth.h"
#include "portrait/ornament.h"
#include "portrait/parts.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

namespace portrait {

using namespace paint;

namespace {

// The outer edge of a shirt from the shoulder at the neck down to the hem.
const Points TORSO = {{56, 738, 1, true}, {104, 744},          {146, 758, 1, true}, {141, 800},
                      {144, 850},         {158, 888, 1, true}, {153, 950},          {152, 1070, 1, true}};

class Tailor {
public:
    Tailor(Layer& layer, Sex sex, const Entry& outfit, const std::vector<Entry>& cuts)
        : layer(layer), sex(sex), outfit(outfit), cuts(cuts),
          ornaments(layer, [sex](Points p) { return fitted(std::move(p), sex); }) {
        Cloth plain{"plain", material(0xf1e3cb), hex(0xc4472f), hex(0xe9a73a)};
        main = clothOf(outfit, "", plain);
        trim = clothOf(outfit, "trim", main);
        accent = clothOf(outfit, "accent", trim);
        under = clothOf(outfit, "under", {"plain", material(0xf6efe6), hex(0xb8403a), hex(0x2f7a80)});
        folds = int(outfit.number("folds", 1 + std::atoi(outfit.words.at(0).c_str()) % 7));
    }

    void make() {
        const Entry* collar = cut("collar");
        if (collar)
            for (const Entry& mark : collar->parts)
                if (mark.name == "neck") neck = mark.points;
        const Entry *inner = cut("inner"), *sleeve = cut("sleeve"), *front = cut("front");
        bool over = sleeve && sleeve->has("over");
        if (inner) all(inner->parts);
        auto parts = [&](const Entry* cut, bool late) {
            if (!cut) return;
            for (const Entry& mark : cut->parts)
                if (mark.has("late") == late) one(mark);
        };
        if (!over) parts(sleeve, false);
        if (front) all(front->parts);
        if (over) parts(sleeve, false);
        parts(collar, false);
        parts(sleeve, true);
        all(outfit.parts);
    }

private:
    // The pattern that the outfit names; a trait without one is only a name, and the outfit's own marks make it.
    const Entry* cut(const std::string& kind) {
        std::string name = outfit.text(kind, "");
        for (const Entry& entry : cuts)
            if (entry.name == kind && entry.words.at(0) == name) return &entry;
        if (name.empty() || name.rfind("own", 0) == 0) return nullptr;
        outfit.fail("no " + kind + " is called " + name);
    }

    Points fit(Points p) const { return fitted(std::move(p), sex); }
    Points fittedForm(Points p) const { return form(fit(std::move(p))); }

    Cloth clothFor(const Entry& mark) const {
        Cloth cloth = mark.has("trim") ? trim : mark.has("under") ? under : mark.has("accent") ? accent : main;
        if (mark.has("colour"))
            cloth = clothOf(mark, "", {"plain", {}, {}, {}});
        else if (mark.has("cloth"))
            cloth.weave = mark.text("cloth", "");
        return cloth;
    }

    void all(const std::vector<Entry>& marks) {
        for (const Entry& mark : marks) one(mark);
    }

    void one(const Entry& mark) {
        const std::string& kind = mark.name;
        if (kind == "neck") return;
        if (kind == "sleeve")
            sleeves(mark);
        else if (kind == "panel")
            panel(mark);
        else if (kind == "side")
            sides(mark);
        else if (kind == "shape")
            shape(mark);
        else if (kind == "flap")
            flap(mark);
        else if (kind == "band")
            band(mark);
        else if (mark.has("trim"))
            return trimmed(mark);
        else if (kind == "zip" || kind == "buttons")
            return fastened(mark);
        else if (!ornaments.draw(mark))
            mark.fail("clothes have no " + kind);
        mark.expectAllRead();
    }

    // Zips and buttons of a closed front begin below its neckline.
    void fastened(const Entry& mark) {
        Entry own = mark;
        double top = neck.empty() ? 0 : neck.front().y + 6;
        if (mark.name == "zip" && own.points.front().y < top) own.points.front().y = top;
        std::erase_if(own.points, [&](const Point& p) { return std::fabs(p.x) < 20 && p.y < top; });
        if (own.points.size() > (mark.name == "zip" ? 1 : 0)) ornaments.draw(own);
    }

    // An ornament in the colour of the trim.
    void trimmed(const Entry& mark) {
        Entry own = mark;
        own.words.erase(std::find(own.words.begin(), own.words.end(), "trim"));
        char colour[8];
        auto byte = [](double tone) { return unsigned(std::lround(tone * 255)); };
        const Colour& c = trim.tone.base;
        std::snprintf(colour, sizeof colour, "%02x%02x%02x", byte(c.r) & 255, byte(c.g) & 255, byte(c.b) & 255);
        own.settings["colour"] = colour;
        if (!ornaments.draw(own)) mark.fail("clothes have no " + mark.name);
    }

    void sleeves(const Entry& mark) {
        Cloth cloth = clothFor(mark);
        // A waistcoat or a jumper without arms shows the sleeves of what is below.
        if (outfit.text("sleeves", "") == "under") cloth = under;
        bool rightOnly = mark.has("right"), leftOnly = mark.has("left");
        for (int side : {-1, 1}) {
            if ((side < 0 && rightOnly) || (side > 0 && leftOnly)) continue;
            Points outline = fittedForm(side > 0 ? mark.points : mirrored(mark.points));
            if (cloth.weave != "sheer" && cloth.weave != "lace" && cloth.weave != "mesh") layer.erase(outline);
            drape(layer, outline, cloth, side > 0 ? Part::RIGHT_SLEEVE : Part::LEFT_SLEEVE, sex, folds);
            if (side > 0) edgeLight(layer, outline, 4, .5, 3.4, 770);
            contour(layer, outline, 2.2, 5.2, INK, .6);
            if (folds) elbow(side, outline);
        }
    }

    // The two folds at the inner elbow, where the sleeve is long enough.
    void elbow(int side, const Points& outline) {
        double low = 0;
        for (const Point& p : outline) low = std::max(low, p.y);
        if (low < 1000) return;
        double e = (side > 0 ? -9 : 5) + (folds * 7 % 15 - 7);
        pen(layer, fit({{side * 162., 950 + e}, {side * 186., 934 + e}, {side * (221 - e), 928 + e * 1.6}}), 3.4,
            alpha(INK, .9), .2);
        if (folds % 3 == 1) return;
        if (side > 0)
            pen(layer, fit({{247, 964 + e}, {224, 973 + e}, {198, 971 + e}}), 3, alpha(INK, .85), .2);
        else
            pen(layer, fit({{-168, 980 - e}, {-190, 971 - e}, {-212, 975 - e}}), 2.6, alpha(INK, .8), .2);
    }

    // Shoulder, armhole and side: the armhole is a thin line, thick at the armpit only.
    void seams(int side) {
        double g = side;
        bool right = side > 0;
        ink(layer, fit({{g * 58, 738, 2}, {g * 104, 744, right ? 3.6 : 2.6}, {g * 147, 758, right ? 4. : 2.8}}));
        pen(layer, fit({{g * 146, 764}, {g * 141, 800}, {g * 144, 850}, {g * 157, 886}}), 3, alpha(INK, .85), .95,
            .35);
        ink(layer, fit({{g * 155, 876, 1},
                        {g * 158, 892, right ? 5.2 : 4.4},
                        {g * 153, 950, right ? 4.8 : 3.8},
                        {g * 152, 1064, 4}}));
    }

    void panel(const Entry& mark) {
        Cloth cloth = clothFor(mark);
        Points half = joined(mark.points.empty() ? neck : mark.points, TORSO);
        Points outline = fittedForm(symmetric(half));
        if (cloth.weave != "sheer" && cloth.weave != "lace" && cloth.weave != "mesh") layer.erase(outline);
        drape(layer, outline, cloth, Part::BODY, sex, folds);
        if (mark.has("plain")) return;
        seams(-1);
        seams(1);
    }

    void sides(const Entry& mark) {
        Cloth cloth = clothFor(mark);
        bool rightOnly = mark.has("right"), leftOnly = mark.has("left");
        for (int side : {-1, 1}) {
            if ((side < 0 && rightOnly) || (side > 0 && leftOnly)) continue;
            Points edge = mark.points;
            Points half = joined(TORSO, reversed(edge));
            Points outline = fittedForm(side > 0 ? half : mirrored(half));
            layer.erase(outline);
            drape(layer, outline, cloth, Part::BODY, sex, folds);
            seams(side);
            for (Point& p : edge) p.width = 4.8;
            edge.front().width = 2;
            if (!mark.has("plain")) ink(layer, fit(side > 0 ? edge : mirrored(edge)));
        }
    }

    void shape(const Entry& mark) {
        Cloth cloth = clothFor(mark);
        Points outline = fittedForm(mark.has("whole") ? mark.points : symmetric(mark.points));
        if (cloth.weave != "sheer" && cloth.weave != "lace" && cloth.weave != "mesh") layer.erase(outline);
        drape(layer, outline, cloth, Part::BODY, sex, folds);
        contour(layer, outline, 2.2, 5, INK, .6);
    }

    void flap(const Entry& mark) {
        Cloth cloth = clothFor(mark);
        double thin = mark.number("thin", 2), thick = mark.number("thick", 4.4);
        bool both = mark.has("both"), left = mark.has("left"), sharp = mark.has("sharp");
        auto paint = [&](const Points& p) {
            Points outline = sharp ? dense(fit(p), 4) : fittedForm(p);
            layer.erase(outline);
            drape(layer, outline, cloth, Part::FLAP, sex, folds);
            contour(layer, outline, thin, thick, INK, .6);
        };
        if (both || left) paint(mirrored(mark.points));
        if (!left) paint(mark.points);
        for (const Entry& part : mark.parts) one(part);
    }

    void band(const Entry& mark) {
        Cloth cloth = clothFor(mark);
        double width = mark.number("width", 5.5);
        auto paint = [&](Points p) {
            for (Point& q : p) q.width = width * (q.width == 1 ? 1 : q.width);
            Ribbon ribbon(fit(std::move(p)));
            Points outline = ribbon.outline();
            layer.erase(outline);
            layer.fill(outline, cloth.tone.base);
            layer.clipped(outline, [&] {
                layer.fill(ribbon.zone(.1, 1.2), cloth.tone.shadow1);
                if (mark.has("ribbed"))
                    for (int i = 0, n = int(ribbon.length() / 6); i < n; i++)
                        layer.line({ribbon.at((i + .5) / n, -1), ribbon.at((i + .5) / n, 1)}, 1.5,
                                   alpha(cloth.tone.shadow2, .8));
                if (mark.has("striped")) {
                    layer.fill(ribbon.zone(-.15, .25), cloth.second);
                }
            });
            contour(layer, outline, 1.6, 3.4, INK, .5);
        };
        bool both = mark.has("both"), left = mark.has("left");
        if (both || left) paint(mirrored(mark.points));
        if (!left) paint(mark.points);
    }

    Layer& layer;
    Sex sex;
    const Entry& outfit;
    const std::vector<Entry>& cuts;
    Ornaments ornaments;
    Cloth main, trim, under, accent;
    Points neck;
    int folds;
};

} // namespace

Pictures paintOutfit(const Figure&, const Entry& style, const std::vector<Entry>& cuts) {
    Layer layer = bodyCanvas();
    const std::string& number = style.words.at(0);
    // Numbers up to 56 are men's, the others women's; prison and the ring have one for each.
    Sex sex = style.has("men")                 ? MALE
              : style.has("women")             ? FEMALE
              : std::atoi(number.c_str()) > 56 ? FEMALE
                                               : MALE;
    for (const char* trait : {"sleeve", "collar", "front"})
        if (!style.has(trait)) style.fail(std::string("an outfit needs its ") + trait);
    Tailor(layer, sex, style, cuts).make();
    Pictures out;
    out.push_back({"cloth/" + number, std::move(layer)});
    return out;
}

} // namespace portrait
