// Music videos, the chart of them, uploads, and shorts.
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/releases.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/sleeve/sleeve.h"
#include "music/video/schema.h"
#include "music/video/store.h"
#include "phone/utube/utube.h"
#include "ui/page.h"

#include <algorithm>
#include <cmath>

namespace game::utube {

double UTube::videos(Group& content) {
    struct Video {
        int64_t id;
        std::string title;
        int64_t views;
        int year;
    };
    double y = section(content, "Music videos", 12);
    auto own = db().rows<Video>(
        "SELECT id, title, views, year FROM videos WHERE who = ? AND released = 1 ORDER BY views DESC", who());
    if (own.empty()) y = nothing(content, y, "video", "No music videos yet");
    for (const Video& video : own) {
        videoStill(content, y, covers::video(video.id));
        lines(content, y, i18n::named(video.title),
              i18n::english("# {view|views} · ", count(video.views)) + std::to_string(video.year), "");
        y += ROW + ROW_GAP;
    }

    constexpr size_t CHART = 10;
    std::vector<charts::data::ChartRow> chart;
    if (video::schema::enabled) chart = video::store::chartEntries(db(), who());
    if (!chart.empty()) y = section(content, "Trending", y + 8);
    for (const charts::data::ChartRow& entry : std::span(chart).first(std::min(chart.size(), CHART))) {
        if (entry.player) {
            videoStill(content, y, covers::video(entry.id));
        } else {
            rect(content, 0, y, PICTURE, ROW, CARD, 10);
            sleeve::draw(content, sleeve::ofOthers(entry.title, entry.genre, entry.year), (PICTURE - ROW) / 2, y,
                         ROW);
        }
        lines(content, y, "#" + std::to_string(entry.position) + "  " + i18n::named(entry.title), entry.artist,
              i18n::english("# {view|views} this week", count(entry.score)));
        y += ROW + ROW_GAP;
    }

    y = section(content, "Uploads", y + 8);
    auto posts = store::posts(db(), who(), Platform::UTUBE, {"lyric", "bts", "vlog", "live"}, 20);
    if (posts.empty()) return nothing(content, y, "play", "No uploads yet", true);
    if (posts.size() > 1)
        y = chips(content, y, {"Latest", "Popular"}, popular ? 1 : 0, [this](size_t chosen) {
            popular = chosen == 1;
            show();
        });
    if (popular) std::ranges::stable_sort(posts, std::greater(), &store::Post::views);
    for (const store::Post& post : posts) {
        kit::onTap(thumbnail(content, post, 0, y, PICTURE, ROW), opens(post));
        lines(content, y, post.caption, about(post), i18n::english("# {like|likes}", count(post.likes)));
        y += ROW + ROW_GAP;
    }
    return y;
}

double UTube::chips(Group& content, double y, const std::vector<std::string>& names, size_t chosen,
                    std::function<void(size_t)> onSelect) {
    constexpr double HEIGHT = 32;
    double x = 0;
    for (size_t i = 0; i < names.size(); i++) {
        bool current = i == chosen;
        Ref<Rect> chip = rect(content, x, y, 0, HEIGHT, current ? WHITE : CARD, 8);
        Ref<Label> name = label(content, names[i], x + 12, y + HEIGHT / 2,
                                {.font = font::semi, .size = 13, .color = current ? INK : WHITE, .anchorY = 0.5});
        chip->w = name->width() + 24;
        if (!current) kit::onTap(chip, [onSelect, i] { onSelect(i); });
        x += chip->w + page::GAP;
    }
    return y + HEIGHT + 14;
}

double UTube::shorts(Group& content) {
    constexpr double BETWEEN = 4;
    auto posts = store::posts(db(), who(), Platform::UTUBE, {"short"}, 24);
    if (posts.empty()) return nothing(content, 24, "play", "No shorts yet", true);
    double w = (width - 2 * BETWEEN) / 3, h = std::floor(w * 1.7), y = 12;
    for (size_t i = 0; i < posts.size(); i++) {
        const store::Post& post = posts[i];
        double x = double(i % 3) * (w + BETWEEN), top = y + double(i / 3) * (h + BETWEEN);
        kit::onTap(thumbnail(content, {.id = post.id, .kind = post.kind}, x, top, w, h, 8), opens(post));
        rect(content, x, top + h - 60, w, 60, WHITE, 8)->fill = Gradient{BLACK.withAlpha(0), BLACK.withAlpha(0.7)};
        content.child(content.count() - 1).takesTouches = false;
        Ref<Label> caption = two(label(content, post.caption, x + 7, top + h - 24,
                                       {.font = font::semi, .size = 11, .width = w - 14, .anchorY = 1}));
        caption->takesTouches = false;
        label(content, i18n::english("# {view|views}", count(post.views)), x + 7, top + h - 13,
              {.size = 10, .color = WHITE.withAlpha(0.8), .anchorY = 0.5});
    }
    return y + std::ceil(double(posts.size()) / 3) * (h + BETWEEN);
}

} // namespace game::utube
