#include "music/streams/look.h"
#include "career/era.h"

#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/streams/strings.h"
#include "music/streams/view.h"
#include "ui/kit.h"
#include "ui/page.h"

#include <algorithm>

namespace game::streams::look {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

namespace {

Color colorOf(std::string_view label) {
    if (label == "NEW") return page::accent::blue;
    if (label == "RISING") return page::accent::teal;
    if (label == "PEAK") return page::accent::gold;
    if (label == "EVERGREEN") return page::accent::purple;
    if (label == "VIRAL") return page::accent::pink;
    return page::accent::gray;
}

} // namespace

void bars(Group& parent, double x, double y, double w, double h, const std::vector<int64_t>& weeks, Color color) {
    if (weeks.empty()) return;
    constexpr size_t LEAST = 12;
    constexpr double GAP = 4, SHORTEST = 4;
    size_t slots = std::max(weeks.size(), LEAST), empty = slots - weeks.size();
    double width = (w - GAP * double(slots - 1)) / double(slots), most = double(std::ranges::max(weeks));

    std::vector<engine::Bars::Bar> ground(slots, {h, color::text.withAlpha(0.05)}), values(slots);
    for (size_t i = 0; i < weeks.size(); i++)
        if (weeks[i] > 0)
            values[empty + i] = {std::max(SHORTEST, h * double(weeks[i]) / most),
                                 i + 1 == weeks.size() ? color : color.withAlpha(0.55)};
    for (auto* set : {&ground, &values}) {
        Ref<engine::Bars> drawn = parent.add<engine::Bars>(w, h, width, std::move(*set));
        drawn->anchorX = drawn->anchorY = 0;
        drawn->x = x;
        drawn->y = y;
        drawn->base = 1;
        drawn->radius = std::min(width * 0.3, 4.0);
    }
}

double trendCard(Group& parent, double y, double width, db::Connection& db, int who,
                 const listeners::audience::ItemKey& item, int age) {
    constexpr double HEIGHT = 118, INSET = 14;
    view::Trend trend = view::trend(db, who, item, age);
    if (trend.weeks.empty()) return 0;
    Color tint = colorOf(trend.label);
    bool analog = era::store::isAnalog(db, who);
    if (analog && trend.label == "VIRAL") trend.label = "HIT"; // nobody says it before the internet
    kit::surface(parent, 0, y, width, HEIGHT, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
    Ref<Label> state = kit::label(parent, std::string(trend.label), width - INSET, y + 18,
                                  {.font = font::black, .size = 12, .color = tint, .anchorX = 1, .anchorY = 0.5});
    kit::shrink(kit::label(parent, analog ? "PLAYS PER WEEK" : "STREAMS PER WEEK", INSET, y + 18,
                           {.font = font::black, .size = 11, .color = color::textDim, .anchorY = 0.5}),
                width - 2 * INSET - state->width() - 8, 8, 0.5);
    bars(parent, INSET, y + 34, width - 2 * INSET, 50, trend.weeks, tint);
    kit::label(parent, functions::short_yt(double(trend.weeks.back())) + " this week", INSET, y + 102,
               {.font = font::bold, .size = 12, .anchorY = 0.5});
    kit::label(parent, strings::PEAK(functions::short_yt(double(trend.peak))), width - INSET, y + 102,
               {.font = font::semi, .size = 12, .color = color::textDim, .anchorX = 1, .anchorY = 0.5});
    return HEIGHT;
}

} // namespace game::streams::look
