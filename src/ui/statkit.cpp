/*
 * Draws figures, cards and charts into a group, and reads and words the weekly points behind them.
 * line, bars and multiLine each make a group at x and y, scale their values to w and h, and draw
 * emptyText where there is too little to show. If scrubbing is on, they give scrub a callback that
 * gets the index under the finger. range stores the chosen span under a key, weeks reads it back,
 * and history takes such a number of weeks.
 */
#include "ui/statkit.h"

#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "ui/kit.h"
#include "ui/motion.h"
#include "ui/numbers.h"
#include "ui/page.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>
#include <memory>
#include <numeric>
#include <tuple>

namespace game::ui::statkit {

namespace color = theme::color;
namespace font = theme::font;
using engine::Point;
using engine::Stroke;

// Being const, the map can't be read with square brackets; at throws for a genre that isn't
// listed, so an unknown one needs find.
const std::map<std::string, Color> GENRE_COLORS{{"Hip-Hop", {0.98, 0.78, 0.18}}, {"Pop", {0.95, 0.4, 0.55}},
                                                {"Rock", {0.92, 0.32, 0.32}},    {"Country", {0.85, 0.58, 0.3}},
                                                {"Metal", {0.62, 0.66, 0.74}},   {"Jazz", {0.4, 0.6, 0.98}}};

namespace {

constexpr double INSET = 14; // of texts in a card

std::string written(const Format& format, double value) { return format ? format(value) : numbers::short_(value); }

// In place of a chart: the shadow of one that is still to come.
void emptyText(Group& parent, const std::string& text, double w, double h) {
    // The bars grow with the square of their place, from 0.164 of the height to 0.76, and every
    // third one, from the second on, stands 0.08 higher, so that the row looks like real figures.
    constexpr int BARS = 12;
    double column = w / BARS;
    for (int i = 0; i < BARS; i++) {
        double rise = (i + 1.0) / BARS, tall = h * (0.16 + 0.6 * rise * rise + (i % 3 == 1 ? 0.08 : 0));
        kit::rect(parent, column * (i + 0.15), h - tall, 0.7 * column, tall, engine::WHITE.withAlpha(0.045),
                  std::min(4.0, 0.2 * column));
    }
    kit::label(parent, text, w / 2, h / 2,
               {.font = font::semi, .size = 12, .color = color::textDim, .anchorX = 0.5, .anchorY = 0.5});
}

// Under both ends of a chart.
void endLabels(Group& parent, const Labels& labels, double w, double h) {
    kit::LabelOptions options{.font = font::semi, .size = 10, .color = color::textDim, .anchorY = 0.5};
    if (!labels.first.empty()) kit::label(parent, labels.first, 0, h + 12, options);
    // The same options serve the right end, anchored there so that a long text grows inwards.
    options.anchorX = 1;
    options.align = Align::RIGHT;
    if (!labels.second.empty()) kit::label(parent, labels.second, w, h + 12, options);
}

bool any(const Labels& labels) { return !labels.first.empty() || !labels.second.empty(); }

// Uncovers a chart from left to right.
void reveal(Group& chart, double w, double h, Color ground) {
    // The cover hangs by its right edge at w + 4 and is w + 8 wide, so shrinking its width frees
    // the left side first. The extra on all sides hides thick strokes and the dot at the end. It
    // is painted in the ground's colour, which must therefore match what lies behind the chart. It
    // takes no touches, so a finger reaches the chart while it still moves.
    constexpr double SIDES = 4, ENDS = 12;
    if (!motion::enabled()) return;
    Ref<Rect> cover = kit::rect(chart, w + SIDES, -ENDS, w + 2 * SIDES, h + 2 * ENDS, ground);
    cover->anchorX = 1;
    cover->takesTouches = false;
    engine::move(cover, {.width = 0},
                 {.time = 650, .easing = engine::ease::outCubic, .done = [=] { cover->remove(); }});
}

// Hidden until a callback of scrub shows it; anchored in its middle, so its x is the x of the
// point.
Ref<Rect> scrubGuide(Group& chart, double h) {
    Ref<Rect> guide = kit::rect(chart, 0, -4, 1, h + 8, engine::WHITE.withAlpha(0.5));
    guide->anchorX = 0.5;
    guide->visible = false;
    return guide;
}

// A finger on the chart picks the nearest of `count` points; `show` gets each new one, and nothing at the end. The
// page stands still then, or, where it `scrolls`, follows a finger that goes up or down.
void scrub(Ref<Group> chart, double w, double h, size_t count, std::function<void(std::optional<size_t>)> show,
           bool scrolls = false) {
    // The area is 8 larger on each side, so that the first and last points are easy to reach. A
    // finger there gives an x below 0 or above w, which the clamp below takes back.
    constexpr double SPARE = 8;
    Ref<Rect> area = kit::rect(chart, -SPARE, -SPARE, w + 2 * SPARE, h + 2 * SPARE, engine::BLACK.withAlpha(0.01));
    // The handler can't change what it captures by copy, so the point shown last lives behind a
    // shared pointer and is kept from touch to touch.
    auto last = std::make_shared<std::optional<size_t>>();
    area->onTouch([=](const engine::Touch& touch) {
        if (touch.phase == engine::Touch::ENDED || touch.phase == engine::Touch::CANCELLED) {
            // Forgotten, so that the next touch shows its point even if it is the same one.
            last->reset();
            show({});
            return true;
        }
        double dx = std::abs(touch.x - touch.startX), dy = std::abs(touch.y - touch.startY);
        // Where the page scrolls, the chart takes the finger only after more than 3 sideways and
        // more sideways than up or down: 5 across and 2 down is a scrub, 2 across and 6 down is
        // left to the page.
        if (!scrolls || (dx > 3 && dx > dy)) area->capture();
        double x = chart->fromScreen({touch.x, touch.y}).x;
        // Adding a half before floor rounds to the nearest point. With 13 points on a width of
        // 300, x = 110 gives 4.9 and so point 4, which lies at 100. The callers pass a count of 2
        // or more. The clamp has to come before the cast, as a negative number has no defined
        // value as a size_t.
        double nearest = std::floor(x / w * (count - 1) + 0.5);
        size_t index = size_t(std::clamp(nearest, 0.0, double(count - 1)));
        // Moves within reach of the same point are skipped, so there is one tick and one redraw
        // for each new point.
        if (*last != index) {
            *last = index;
            kit::haptic();
            show(index);
        }
        return !scrolls;
    });
    area->onTap([](const engine::Tap&) { return true; });
}

// What a finger on a chart points at, above the point.
void say(Ref<Group> tag, double at, double w, std::string text, const std::string& when) {
    constexpr double HEIGHT = 20;
    tag->clear();
    if (!when.empty()) text += "  ·  " + when;
    Ref<Label> shown =
        kit::label(tag, text, 0, 0, {.font = font::bold, .size = 11, .anchorX = 0.5, .anchorY = 0.5});
    double width = shown->width() + 16;
    // The box needs the width of the text, so it is drawn after the label and then put behind it.
    kit::rect(tag, -width / 2, -HEIGHT / 2, width, HEIGHT, color::surface, 10)->toBack();
    // Keeps the tag within the chart: for w = 300 and a tag of 80, a point at 290 puts it at 260
    // and one at 10 puts it at 40. max comes last, so a tag wider than the chart begins at the
    // left edge.
    tag->x = std::max(width / 2, std::min(at, w - width / 2));
}

// Dots with names, in rows as wide as the chart.
struct Legend {
    // In the order of the parts, one for each, so that multiLine can change a text by the index of
    // its series.
    std::vector<Ref<Label>> names;
    double height = 0;
};
struct Named {
    std::string text;
    Color dot;
    // Takes its default from text, which therefore has to be declared before it.
    std::string longest = text; // what may take the text's place later
};
// In one row if there is room. Else those whose texts change stand in columns, and the others side by side.
Legend legend(Group& parent, double left, double top, double w, const std::vector<Named>& parts, bool columns) {
    constexpr double ROW = 20, TEXT = 13, GAP = 13, LEAST = 8;
    Legend made{.height = ROW};
    std::vector<double> widths;
    for (const Named& part : parts) {
        // Drawn with the longest text to measure it, then set to the text that is shown. The width
        // stays reserved, so the names don't shift when values join them.
        made.names.push_back(kit::label(parent, part.longest, 0, 0,
                                        {.font = font::semi, .size = 11, .color = color::textDim, .anchorY = 0.5}));
        widths.push_back(TEXT + made.names.back()->width());
        made.names.back()->text = i18n::tr(part.text);
    }
    // For w = 300, three entries of 80 leave 60 and stand 13 apart; three of 93 leave 21, which
    // makes gaps of 10.5. Three of 96 leave 12, less than the 16 that two least gaps need, so the
    // legend breaks into rows: at equal widths for columns, or else each at its own.
    double gaps = double(parts.size()) - 1, gap = GAP;
    double spare = w - std::accumulate(widths.begin(), widths.end(), 0.0);
    if (spare >= gaps * LEAST)
        gap = gaps > 0 ? std::min(GAP, spare / gaps) : GAP;
    else if (columns)
        std::ranges::fill(widths, std::ranges::max(widths));
    double x = left;
    for (size_t i = 0; i < parts.size(); i++) {
        // The 0.01 forgives rounding, so that a row that fits exactly isn't broken. An entry wider
        // than the chart stays on the row that it begins, or there would be an empty row above it.
        if (x + widths[i] > left + w + 0.01 && x > left) {
            x = left;
            made.height += ROW;
        }
        made.names[i]->x = x + TEXT;
        // made.height counts the rows begun so far, so this is the middle of the current one.
        made.names[i]->y = top + made.height - ROW + 7;
        Ref<Circle> circle = parent.add<Circle>(4);
        circle->x = x + 5;
        circle->y = made.names[i]->y;
        circle->fill = parts[i].dot;
        x += widths[i] + gap;
    }
    return made;
}

Ref<Group> groupAt(Group& parent, double x, double y) {
    Ref<Group> group = parent.add<Group>();
    group->x = x;
    group->y = y;
    return group;
}

} // namespace

// ---- figures and cards

Delta delta(double now, std::optional<double> before, const DeltaOptions& options) {
    // Without an earlier value, or without a change, there is no direction to colour.
    if (!before || *before == now) return {"—", color::textDim};
    bool rising = *before < now;
    std::string text = rising ? "+" : "-";
    constexpr double TELLING = 1000; // a larger share of nearly nothing says nothing
    // From 0 no percentage exists; infinity avoids the division and leads to the difference
    // instead. So does a rise from 40 to 500, which is 1150 percent and is written as 460 more.
    const double percent = *before == 0 ? INFINITY : std::abs((now - *before) / *before * 100);
    if (options.absolute || percent >= TELLING) {
        text += numbers::short_(std::abs(now - *before));
    } else {
        char figure[64];
        // Halves are rounded up by hand, so 12.5 becomes 13, where printf alone may round to the
        // even 12.
        if (percent >= 10)
            std::snprintf(figure, sizeof figure, "%.0f%%", std::floor(percent + 0.5));
        else
            std::snprintf(figure, sizeof figure, "%.1f%%", percent);
        text += figure;
    }
    // inverse is for figures of which less is better: a rise then gets the bad colour and a fall
    // the good one.
    return {text, rising != options.inverse ? color::good : color::bad};
}

double figure(Group& parent, double x, double y, double w, double h, const std::string& title,
              const std::string& value, const FigureOptions& options) {
    kit::surface(parent, x, y, w, h, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
    double room = w - 2 * INSET;
    kit::shrink(kit::label(parent, title, x + INSET, y + 18,
                           {.font = font::black, .size = 11, .color = color::textDim, .anchorY = 0.5}),
                room, 9);
    kit::shrink(kit::label(parent, value, x + INSET, y + 44,
                           {.font = font::black, .size = 22, .color = options.accent, .anchorY = 0.5}),
                room, 9);
    if (options.delta) {
        Ref<Label> delta =
            kit::label(parent, options.delta->text, x + INSET, y + h - 14,
                       {.font = font::bold, .size = 11, .color = options.delta->color, .anchorY = 0.5});
        // The note shares its line with the change, so it appears only together with one. It gets
        // what the change leaves, but no more than half the tile: at w = 160 the room is 132, and
        // a change of 60 leaves it 68.
        if (!options.note.empty())
            kit::shrink(kit::label(parent, options.note, x + w - INSET, y + h - 14,
                                   {.size = 10, .color = color::textDim, .anchorX = 1, .anchorY = 0.5}),
                        std::min(w / 2, room - delta->width() - 4), 9);
    }
    return h;
}

// Returns the y at which the content may begin, not a height as figure does: 34 below the upper
// edge under a title, 12 without one.
double card(Group& parent, double x, double y, double w, double h, const std::string& title) {
    kit::surface(parent, x, y, w, h, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
    if (title.empty()) return y + 12;
    kit::label(parent, title, x + INSET, y + 18,
               {.font = font::black, .size = 11, .color = color::textDim, .anchorY = 0.5});
    return y + 34;
}

double section(Group& parent, double y, const std::string& text) {
    kit::label(parent, text, 4, y + 10, {.font = font::black, .size = 13, .alpha = 0.85, .anchorY = 0.5});
    return y + 28;
}

// ---- charts

Chart line(Group& parent, double x, double y, double w, double h, const std::vector<double>& given,
           const LineOptions& options) {
    Ref<Group> chart = groupAt(parent, x, y);
    std::vector<double> values = given;
    if (values.size() == 1) values.push_back(values[0]); // a flat line
    double low = 0, high = 1;
    if (!values.empty()) {
        low = *std::min_element(values.begin(), values.end());
        high = *std::max_element(values.begin(), values.end());
        // A flat series has no span to divide by, so it is given one: 200 throughout becomes 200
        // to 220, and values near 0 get a span of 1.
        if (high == low) high = low + std::max(0.1 * std::abs(low), 1.0);
    }
    // Room above and below, so that the stroke isn't cut at the peaks. Values of 100 to 200 are
    // drawn on a scale of 90 to 210; at h = 120 the highest lies 10 below the top.
    double margin = 0.1 * (high - low);
    low -= margin;
    high += margin;
    // At least 1, since px is handed to the caller even with an empty chart and must not divide by
    // 0.
    double steps = std::max<double>(1, double(values.size()) - 1);
    auto px = [=](double index) { return index / steps * w; };
    auto py = [=](double value) { return h - (value - low) / (high - low) * h; };
    if (values.empty()) {
        emptyText(chart, options.empty, w, h);
        return {chart, px, py};
    }

    std::vector<Point> points;
    for (size_t i = 0; i < values.size(); i++) points.push_back({px(double(i)), py(values[i])});
    // Drawn from back to front: the area down to the lower edge, the reference line, the series
    // and the dot on its newest value.
    chart->add<engine::Area>(points, h)->fill = Gradient{options.color.withAlpha(0.3), options.color.withAlpha(0)};
    // The dashed line lies at the height of the first value, so one sees at once whether the
    // series is above or below its start.
    if (options.baseline)
        chart->add<engine::Polyline>(std::vector<Point>{{0, points.front().y}, {w, points.front().y}},
                                     Stroke{.paint = color::text.withAlpha(0.28), .width = 1, .dash = 3, .gap = 5});
    else
        kit::rect(chart, 0, h, w, 1, color::outline.withAlpha(0.5));
    chart->add<engine::Polyline>(points, Stroke{.paint = options.color, .width = options.width});
    auto dot = [&](double radius) {
        Ref<Circle> dot = chart->add<Circle>(radius);
        dot->x = points.back().x;
        dot->y = points.back().y;
        dot->fill = options.color;
        return dot;
    };
    dot(3.5);
    endLabels(chart, options.labels, w, h);
    // Comes after the drawing, which it covers, and before the guide, mark and tag, which so lie
    // above the cover.
    reveal(chart, w, h, options.ground);
    if (!options.scrub) return {chart, px, py};

    Ref<Rect> guide = scrubGuide(chart, h);
    Ref<Circle> mark = dot(5);
    Ref<Group> tag = groupAt(chart, 0, -14);
    mark->visible = tag->visible = false;
    scrub(chart, w, h, values.size(),
          [=, format = options.format, labelOf = options.labelOf, onScrub = options.onScrub](auto index) {
              guide->visible = mark->visible = index.has_value();
              // With an onScrub the caller shows the value in a place of its own, so the tag stays
              // hidden; the guide and the mark move in both cases.
              tag->visible = index && !onScrub;
              if (onScrub) onScrub(index);
              if (!index) return;
              double at = px(double(*index));
              guide->x = at;
              mark->x = at;
              mark->y = py(values[*index]);
              if (!onScrub) say(tag, at, w, written(format, values[*index]), labelOf ? labelOf(*index) : "");
          });
    return {chart, px, py};
}

void spark(Group& parent, double x, double y, double w, double h, const std::vector<double>& values, Color color) {
    if (values.size() < 2) return;
    auto [least, most] = std::minmax_element(values.begin(), values.end());
    bool flat = *most == *least; // a line through the middle
    // For equal values, low is one less and the span 2, so each point lands at half the height and
    // nothing is divided by 0.
    double low = flat ? *least - 1 : *least, span = flat ? 2 : *most - *least;
    std::vector<Point> points;
    for (size_t i = 0; i < values.size(); i++)
        points.push_back({double(i) / double(values.size() - 1) * w, h - (values[i] - low) / span * h});
    groupAt(parent, x, y)->add<engine::Polyline>(std::move(points), Stroke{.paint = color, .width = 1.6});
}

void bars(Group& parent, double x, double y, double w, double h, const std::vector<double>& values,
          const BarsOptions& options) {
    using engine::Bars;
    // Of decades, several weeks share a bar: it shows the best of them.
    if (const size_t together = size_t(std::ceil(double(values.size()) / std::max(12.0, w))); together > 1) {
        std::vector<double> best;
        std::vector<size_t> weeks;
        // Groups are cut from the newest end, so only the oldest bar can stand for fewer weeks.
        // 1001 values on a width of 300 go in fours: 250 full bars, and a first one with a single
        // week.
        for (size_t end = values.size(), begin; end > 0; end = begin) {
            begin = end - std::min(end, together);
            // The place of the best week is kept and not only its value, so that the label names
            // that very week. Among equals it is the earliest.
            weeks.push_back(size_t(std::max_element(values.begin() + long(begin), values.begin() + long(end)) -
                                   values.begin()));
            best.push_back(values[weeks.back()]);
        }
        // Both lists were gathered from the newest on and have to be turned together.
        std::ranges::reverse(best);
        std::ranges::reverse(weeks);
        BarsOptions fewer = options;
        if (options.labelOf)
            fewer.labelOf = [weeks, labelOf = options.labelOf](size_t i) { return labelOf(weeks[i]); };
        return bars(parent, x, y, w, h, best, fewer);
    }
    Ref<Group> chart = groupAt(parent, x, y);
    if (values.empty()) {
        emptyText(chart, options.empty, w, h);
        return;
    }
    // Few values don't make broad bars: there are at least 12 slots, filled from the right, so 3
    // values stand in slots 9 to 11.
    size_t slots = std::max<size_t>(values.size(), 12);
    double gap = slots > 30 ? 1 : slots > 16 ? 2 : 4;
    double bar = (w - gap * (slots - 1)) / slots;
    // 200 slots on a width of 300 leave 0.5 for a bar after gaps of 1; without gaps each is 1.5
    // wide.
    if (bar < 1) bar = w / slots; // too many weeks for gaps: they stand side by side
    double highest = *std::max_element(values.begin(), values.end());

    std::vector<Bars::Bar> tracks(slots, {h, color::text.withAlpha(0.05)}), shown(slots, {0, options.color});
    for (size_t i = 0; i < values.size(); i++) {
        Bars::Bar& slot = shown[slots - values.size() + i];
        // A small value still shows as a bar 3 high, while 0 and less show none. The test also
        // guards the division: if one value is above 0, so is the highest.
        if (values[i] > 0) slot.height = std::max(h * values[i] / highest, 3.0);
        // The newest week stands out in the full colour.
        slot.color = options.color.withAlpha(i + 1 == values.size() ? 1 : 0.55);
    }
    for (auto& layer : {tracks, shown}) {
        Ref<Bars> drawn = chart->add<Bars>(w, h, bar, layer);
        drawn->anchorX = 0;
        drawn->anchorY = 0;
        drawn->radius = std::min(bar * 0.3, 4.0);
    }
    endLabels(chart, options.labels, w, h);
    if (!options.scrub) return;

    size_t empty = slots - values.size();
    // The middle of a slot when the first bar begins at 0 and the last ends at w: 12 bars of 21.33
    // on a width of 300 lie 25.33 apart, which is a bar and its gap of 4.
    auto middle = [=](size_t slot) { return double(slot) * (w - bar) / double(slots - 1) + bar / 2; };
    Ref<Rect> guide = scrubGuide(chart, h);
    Ref<Group> tag = groupAt(chart, 0, -14);
    tag->visible = false;
    // Counts slots, not values, so that the finger matches what is drawn. The true at the end lets
    // a finger that goes up or down scroll the page.
    scrub(
        chart, w, h, slots,
        [=, format = options.format, labelOf = options.labelOf](auto slot) {
            guide->visible = tag->visible = slot.has_value();
            if (!slot) return;
            // With 9 empty slots, slot 4 gives 4 - 4 = 0 and slot 10 gives 10 - 9 = 1. Taking away
            // no more than the slot itself keeps the unsigned number from wrapping round.
            size_t index = *slot - std::min(*slot, empty); // before the first one it means the first one
            guide->x = middle(empty + index);
            say(tag, middle(empty + index), w, written(format, values[index]), labelOf ? labelOf(index) : "");
        },
        true);
}

MultiLine multiLine(Group& parent, double x, double y, double w, double h, const std::vector<Series>& series,
                    const MultiLineOptions& options) {
    Ref<Group> chart = groupAt(parent, x, y);
    // All series share one scale, and the longest sets the steps across. Each starts at the left
    // edge, so a shorter one ends before the right.
    size_t count = 0;
    double low = INFINITY, high = -INFINITY;
    for (const Series& each : series) {
        count = std::max(count, each.values.size());
        for (double value : each.values) {
            low = std::min(low, value);
            high = std::max(high, value);
        }
    }
    if (count < 2) {
        emptyText(chart, options.empty, w, h);
        // No legend is drawn here, so the height is that of the chart alone.
        return {chart, h};
    }
    if (options.zero) low = std::min(low, 0.0);
    // Equal values lie on the lower edge; the span of 1 only avoids a division by 0.
    if (high == low) high = low + 1;

    auto px = [=](size_t index) { return double(index) / (count - 1) * w; };
    for (double guide : {0.0, 0.5, 1.0}) kit::rect(chart, 0, guide * h, w, 1, color::text.withAlpha(0.05));
    for (const Series& each : series) {
        std::vector<Point> points;
        for (size_t i = 0; i < each.values.size(); i++)
            points.push_back({px(i), h - (each.values[i] - low) / (high - low) * h});
        // A series with one value draws no line but keeps its place in the legend, so the indices
        // of names and series stay the same.
        if (points.size() >= 2) chart->add<engine::Polyline>(points, Stroke{.paint = each.color, .width = 2.2});
    }
    endLabels(chart, options.labels, w, h);
    reveal(chart, w, h, options.ground);

    // The end labels are centred 12 below the chart; 28 clears them.
    double legendTop = h + (any(options.labels) ? 28 : 14);
    std::vector<Named> parts;
    for (const Series& each : series) {
        parts.push_back({each.name, each.color});
        if (!options.scrub) continue;
        // Each value is written out as the finger would show it, and the longest text reserves the
        // width. Length in bytes stands for width here, so that only one label per series has to
        // be measured.
        for (double value : each.values) // a finger puts them behind the names
            if (std::string text = i18n::tr(each.name) + " " + written(options.format, value);
                text.size() > parts.back().longest.size())
                parts.back().longest = text;
    }
    Legend below = legend(chart, 0, legendTop, w, parts, options.scrub);

    if (options.scrub) {
        Ref<Rect> guide = scrubGuide(chart, h);
        scrub(chart, w, h, count,
              [=, names = below.names, format = options.format, onScrub = options.onScrub](auto index) {
                  guide->visible = index.has_value();
                  if (index) guide->x = px(*index);
                  for (size_t i = 0; i < series.size(); i++) {
                      // A series that ended earlier has no value at this index and shows its name
                      // alone, as all do once the finger is gone.
                      bool hasValue = index && *index < series[i].values.size();
                      names[i]->text = i18n::tr(series[i].name) +
                                       (hasValue ? " " + written(format, series[i].values[*index]) : std::string());
                  }
                  if (onScrub) onScrub(index);
              });
    }
    return {chart, legendTop + below.height};
}

double share(Group& parent, double x, double y, double w, const std::vector<SharePart>& parts,
             const ShareOptions& options) {
    double height = options.height, at = 0;
    Ref<Group> bar = groupAt(parent, x, y);
    // The clip rounds the ends of the whole bar, so the parts can be plain rectangles. It also
    // cuts off what goes beyond w if the shares add up to more than 1.
    bar->clip = engine::Box{0, 0, w, height};
    bar->clipRadius = height / 2;
    kit::rect(bar, 0, 0, w, height, color::surface);
    for (const SharePart& part : parts) {
        double width = w * std::max(part.share, 0.0);
        // Less than 1 wide isn't drawn and takes no room, such as a share of 0.003 on 300, but the
        // legend still names it. A negative share counts as 0.
        if (width < 1) continue;
        kit::rect(bar, at, 0, width, height, part.color);
        at += width;
    }
    if (!options.legend) return height;
    std::vector<Named> names;
    for (const SharePart& part : parts)
        names.push_back({part.label + (options.percent ? " " + functions::percent(part.share) : ""), part.color});
    return height + 16 + legend(parent, x, y + height + 9, w, names, false).height;
}

// ---- weeks

namespace {
// Kept while the program runs and not written to the save. Screens that use the same key share a
// choice.
std::map<std::string, size_t> chosenRanges;
}

Range weeks(const std::string& key) {
    constexpr size_t TWELVE_WEEKS = 1;
    // Looked up with find, as square brackets would add the key with index 0 and so choose the
    // first range.
    auto chosen = chosenRanges.find(key);
    size_t index = chosen == chosenRanges.end() ? TWELVE_WEEKS : chosen->second;
    return {RANGES[index].weeks, index};
}

double range(Group& parent, double x, double y, double w, const std::string& key,
             std::function<void(std::optional<int> weeks)> onChange, const RangeOptions& options) {
    constexpr double HEIGHT = 30, GAP = 6;
    constexpr Color ON_ACCENT{0.05, 0.07, 0.1};
    size_t chosen = weeks(key).index, count = std::size(RANGES);
    double width = (w - GAP * (count - 1)) / count;
    for (size_t i = 0; i < count; i++) {
        double left = x + i * (width + GAP);
        bool current = i == chosen;
        Ref<Rect> pill = kit::surface(parent, left, y, width, HEIGHT,
                                      {.radius = HEIGHT / 2, .paint = current ? options.accent : options.ground});
        kit::label(parent, RANGES[i].label, left + width / 2, y + HEIGHT / 2,
                   {.font = font::black,
                    .size = 11,
                    .color = current ? ON_ACCENT : color::textDim,
                    .anchorX = 0.5,
                    .anchorY = 0.5});
        // The current pill has no handler, so a tap on it draws nothing anew.
        if (!current)
            kit::onTap(pill, [=] {
                // Stored before onChange, which may draw the screen again and read the choice
                // while doing so. The pills here don't change by themselves: the new one is marked
                // only when range is called again.
                chosenRanges[key] = i;
                onChange(RANGES[i].weeks);
            });
    }
    return HEIGHT + 14;
}

std::vector<StatsPoint> history(db::Connection& connection, int slot, std::optional<int> weeks) {
    constexpr int ALL = -1;
    constexpr double UNKNOWN = -1; // in weeks of before
    // Newest first, so that the limit keeps the latest weeks. One row more than asked for is read,
    // as the change over 12 weeks takes 13 points; -1 is no limit.
    auto points =
        connection.rows<StatsPoint>("SELECT week, year, money, streams, sales, yt, ig, twitter, "
                                    "COALESCE(tictok, ?) FROM stats WHERE who = ? ORDER BY id DESC LIMIT ?",
                                    UNKNOWN, slot, weeks ? *weeks + 1 : ALL);
    // today is asked only if the newest week itself has no number.
    double later = !points.empty() && points[0].tictok == UNKNOWN ? today(connection, slot).tictok : 0;
    // Runs from the newest to the oldest, so an unknown week takes the number of the week after
    // it. With 620 today, the rows unknown, 500, unknown, 300 become 620, 500, 500, 300.
    for (StatsPoint& point : points) later = point.tictok = point.tictok == UNKNOWN ? later : point.tictok;
    // Turned last, since the filling needs the other order; callers get the oldest first.
    std::reverse(points.begin(), points.end());
    return points;
}

StatsPoint today(db::Connection& connection, int slot) {
    // Week, year, streams and sales stay as the last row has them, while the counts that follow
    // come from the live tables. The 0 only fills the last column, which is set at the end.
    auto point = connection.row<StatsPoint>(
        "SELECT week, year, money, streams, sales, yt, ig, twitter, 0 FROM stats WHERE who = ? ORDER BY id DESC",
        slot);
    StatsPoint now = point.value_or(StatsPoint{});
    std::tie(now.cash, now.subs, now.ig, now.tw) =
        connection
            .row<double, double, double, double>(
                "SELECT cash, subs, ig_followers, tw_followers FROM data WHERE who = ?", slot)
            .value_or(std::tuple(0.0, 0.0, 0.0, 0.0));
    now.tictok = connection.value<double>("SELECT followers FROM tiktok_account WHERE who = ?", slot);
    return now;
}

std::string weekLabel(const StatsPoint& point) {
    return "Week " + std::to_string(point.week) + " · " + std::to_string(point.year);
}

std::string monthLabel(const StatsPoint& point) {
    // A month is four weeks: week 4 gives 7 / 4 = 1, January, and week 5 gives 2, February. Weeks
    // 49 to 52 would give 13 and are held at December; week 0 is held at January.
    constexpr std::array MONTHS{"Jan", "Feb", "Mar", "Apr", "May", "Jun", "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};
    return std::string(MONTHS[std::clamp((point.week + 3) / 4, 1, 12) - 1]) + " " + std::to_string(point.year);
}

} // namespace game::ui::statkit
