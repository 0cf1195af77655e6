// What the figures of the channel say: a chart of its weeks, what was watched most, and who watches.
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "phone/utube/utube.h"
#include "ui/motion.h"
#include "ui/page.h"

#include <algorithm>
#include <cmath>

namespace game::utube {

std::string UTube::weeksAgo(size_t weeks) {
    return weeks == 0   ? i18n::tr("This week")
           : weeks == 1 ? i18n::tr("Last week")
                        : i18n::format("# weeks ago", weeks);
}

std::pair<std::string, Color> UTube::changeText(const analytics::Figures& figures) {
    auto change = figures.change();
    if (!change) return {"", MUTED};
    std::string percent = functions::comma(int64_t(std::floor(std::abs(*change) + 0.5))) + "%";
    return *change > 0 ? std::pair("▲ " + percent, color::good) : std::pair("▼ " + percent, color::bad);
}

double UTube::figures(Group& content) {
    auto history = store::weeks(db(), who(), Platform::UTUBE, 2 * period + 1);
    if (history.empty()) return nothing(content, 24, "chart", "Analytics start after your first week");
    double y = chips(content, 14, {"4 weeks", "12 weeks", "1 year"},
                     size_t(std::ranges::find(PERIODS, period) - PERIODS), [this](size_t chosen) {
                         period = PERIODS[chosen];
                         show();
                     });

    analytics::Figures views = analytics::figures(history, Metric::VIEWS, period);
    Ref<Label> headline = label(content,
                                i18n::format("Your channel got # {view|views} in the last # {week|weeks}",
                                             view::count(views.total), views.weeks.size()),
                                0, y, {.font = font::black, .size = 20, .width = width});
    y += headline->height() + 8;
    if (auto [change, tone] = changeText(views); !change.empty()) {
        Ref<Rect> pill = rect(content, 0, y, 0, 22, tone.withAlpha(0.16), 11);
        Ref<Label> text =
            label(content, change, 10, y + 11, {.font = font::bold, .size = 12, .color = tone, .anchorY = 0.5});
        pill->w = text->width() + 20;
        label(content, i18n::format("vs the # weeks before", period), pill->w + 8, y + 11,
              {.size = 12, .color = MUTED, .anchorY = 0.5});
        y += 32;
    }
    y = chart(content, y + 4, history) + 10;
    y = topContent(content, y);

    y = section(content, "Audience", y + 6);
    int seconds = int(std::floor(me.popularity * 0.6)) % 60;
    std::string average =
        std::to_string(1 + int(me.popularity / 30)) + (seconds < 10 ? ":0" : ":") + std::to_string(seconds);
    double tile = (width - page::GAP) / 2;
    auto audience = [&](double x, const std::string& name, const std::string& value, const std::string& what) {
        rect(content, x, y, tile, 84, CARD, 12);
        auto line = [&](const std::string& text, double at, const char* font, double size, Color color) {
            kit::shrink(
                label(content, text, x + 12, y + at, {.font = font, .size = size, .color = color, .anchorY = 0.5}),
                tile - 24, 7);
        };
        line(name, 18, font::semi, 12, MUTED);
        line(value, 42, font::black, 22, WHITE);
        line(what, 66, font::regular, 11, MUTED);
    };
    audience(0, "Click-through rate", functions::fixed(2 + me.popularity * 0.08, 1) + "%",
             "people who click a thumbnail");
    audience(tile + page::GAP, "Average view", average, "of a long video");
    return y + 84;
}

double UTube::chart(Group& content, double y, const std::vector<store::Week>& history) {
    constexpr double HEADS = 74, HEIGHT = 104, INSET = 14, LEAST = 3;
    Ref<Group> card = content.add<Group>();
    card->y = y;
    rect(card, 0, 0, width, HEADS + HEIGHT + 74, CARD, 14);
    double column = width / std::size(COLUMNS);
    const Column* selected = nullptr;
    analytics::Figures figures;
    for (size_t i = 0; i < std::size(COLUMNS); i++) {
        const Column& head = COLUMNS[i];
        analytics::Figures own = analytics::figures(history, head.metric, period);
        bool current = head.metric == metric;
        double x = column * double(i), middle = x + column / 2;
        Ref<Rect> area = rect(card, x, 0, column, HEADS, WHITE.withAlpha(current ? 0.06 : 0.01), 14);
        if (current) rect(card, x + 14, HEADS - 2.5, column - 28, 2.5, head.color, 1.25);
        auto line = [&](const std::string& text, double at, const char* font, double size, Color color) {
            kit::shrink(label(card, text, middle, at,
                              {.font = font, .size = size, .color = color, .anchorX = 0.5, .anchorY = 0.5}),
                        column - 10, 7);
        };
        line(head.name, 16, font::semi, 11, current ? WHITE : MUTED);
        line(head.sign + view::count(own.total), 36, font::black, 18, current ? WHITE : MUTED);
        if (auto [change, tone] = changeText(own); !change.empty()) line(change, 56, font::semi, 11, tone);
        if (current) {
            selected = &head;
            figures = std::move(own);
        } else {
            kit::onTap(area, [this, head] {
                metric = head.metric;
                show();
            });
        }
    }

    // The bar that is chosen says its week and value above.
    size_t bars = figures.weeks.size();
    double inner = width - 2 * INSET, between = bars > 24 ? 2 : 4, largest = figures.largest();
    double bar = std::max(2.0, (inner - between * double(bars - 1)) / double(bars)), ground = HEADS + 42 + HEIGHT;
    Ref<Label> chosen = label(card, "", INSET, HEADS + 20, {.font = font::semi, .size = 12, .anchorY = 0.5});
    if (largest > 0)
        label(card, selected->sign + view::count(largest), width - INSET, HEADS + 20,
              {.size = 11, .color = MUTED, .anchorX = 1, .anchorY = 0.5});
    auto shapes = std::make_shared<std::vector<Ref<Rect>>>();
    auto choose = [=, weeks = figures.weeks](size_t index) {
        for (size_t i = 0; i < shapes->size(); i++)
            shapes->at(i)->fill = selected->color.withAlpha(i == index ? 1 : 0.35);
        chosen->text = weeksAgo(weeks.size() - 1 - index) + "  " + selected->sign + view::count(weeks[index]);
    };
    for (size_t i = 0; i < bars; i++) {
        double height = largest > 0 ? std::max(LEAST, HEIGHT * figures.weeks[i] / largest) : LEAST;
        double x = INSET + double(i) * (bar + between);
        Ref<Rect> shape = rect(card, x, ground, bar, height, selected->color, std::min(3.0, bar / 2));
        shape->anchorY = 1;
        shapes->push_back(shape);
        if (motion::enabled()) {
            shape->yScale = 0.02;
            double step = std::max(4.0, std::floor(260 / double(bars)));
            engine::move(shape, {.yScale = 1},
                         {.time = 420, .delay = 40 + double(i + 1) * step, .easing = engine::ease::outCubic});
        }
        kit::tapArea(card, x - between / 2, ground - HEIGHT, bar + between, HEIGHT, [choose, i] { choose(i); });
    }
    choose(bars - 1);
    auto foot = [&](size_t weeks, double x, double anchor) {
        label(card, weeksAgo(weeks), x, ground + 16,
              {.size = 11, .color = MUTED, .anchorX = anchor, .anchorY = 0.5});
    };
    if (bars > 1) foot(bars - 1, INSET, 0);
    foot(0, width - INSET, 1);
    return y + HEADS + HEIGHT + 74;
}

double UTube::topContent(Group& content, double y) {
    constexpr double STILL = 86, HEIGHT = 48, PLACE = 22;
    constexpr size_t LISTED = 5;
    auto posts = store::posts(db(), who(), Platform::UTUBE, {}, 40);
    if (posts.empty()) return y;
    std::ranges::stable_sort(posts, std::greater(), &store::Post::views);
    if (posts.size() > LISTED) posts.resize(LISTED);
    y = section(content, "Top content", y + 6);
    for (size_t i = 0; i < posts.size(); i++) {
        const store::Post& post = posts[i];
        double x = PLACE + STILL + 12;
        kit::tapArea(content, 0, y, width, HEIGHT, opens(post));
        label(content, std::to_string(i + 1), 0, y + HEIGHT / 2,
              {.font = font::bold, .size = 14, .color = MUTED, .anchorY = 0.5});
        thumbnail(content, post, PLACE, y, STILL, HEIGHT, 8);
        Ref<Label> title =
            label(content, post.caption, x, y + 15, {.font = font::semi, .size = 14, .anchorY = 0.5});
        double under = y + 34;
        if (title->width() > width - x) { // on two lines, as large as the others
            title->size = 13;
            title->wrap = width - x;
            engine::fitText(title, {.height = 34, .smallest = 12, .ending = "…"});
            if (title->height() > 20) under = y + 41;
        }
        fitted(label(content,
                     i18n::english("# {view|views} · # {like|likes}", count(post.views), count(post.likes)), x,
                     under, {.size = 12, .color = MUTED, .anchorY = 0.5}),
               width - x, 9);
        y += HEIGHT + 10;
    }
    return y;
}

} // namespace game::utube
