// What the tabs of the channel are made of, and the sheet of one upload.
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "phone/utube/utube.h"
#include "ui/icons.h"
#include "ui/motion.h"
#include "ui/page.h"
#include "ui/photo.h"

#include <algorithm>
#include <cmath>

namespace game::utube {

std::string count(int64_t n) { return view::count(double(n)); }

Ref<Label> fitted(Ref<Label> label, double width, double smallest) {
    engine::fitText(label, {.width = width, .smallest = smallest, .ending = "…"});
    return label;
}

Ref<Label> two(Ref<Label> label) {
    label->lines = 2;
    return label;
}

namespace {

struct Still { // of an upload without a picture
    std::string_view kind;
    Color from, to;
    const char* length;
};
constexpr Still STILLS[] = {{"vlog", {0.93, 0.45, 0.16}, {0.42, 0.07, 0.1}, "12:47"},
                            {"bts", {0.1, 0.55, 0.62}, {0.06, 0.12, 0.26}, "8:12"},
                            {"lyric", {0.62, 0.22, 0.86}, {0.2, 0.06, 0.32}, "3:24"},
                            {"live", {0.55, 0.06, 0.08}, {0.08, 0.08, 0.1}, "1:02:15"},
                            {"short", {0.95, 0.2, 0.45}, {0.3, 0.05, 0.25}, ""}};
const Still& stillOf(std::string_view kind) {
    auto found = std::ranges::find(STILLS, kind, &Still::kind);
    return found == std::end(STILLS) ? STILLS[0] : *found;
}

} // namespace

double UTube::section(Group& parent, const std::string& text, double y) {
    label(parent, text, 0, y + 14, {.font = font::black, .size = 18, .anchorY = 0.5});
    return y + 36;
}

double UTube::nothing(Group& parent, double y, const std::string& icon, const std::string& text, bool uploads) {
    icons::draw(parent, icon, width / 2, y + 34, 34, MUTED);
    label(parent, text, width / 2, y + 68, {.size = 14, .color = MUTED, .anchorX = 0.5, .anchorY = 0.5});
    if (!uploads) return y + 92;
    button(parent, width / 2 - 60, y + 90, 120, "Upload", WHITE, INK, [this] { upload(); });
    return y + 142;
}

void UTube::button(Group& parent, double x, double y, double w, const std::string& text, Color ground, Color ink,
                   kit::Handler onTap, const std::string& icon) {
    constexpr double HEIGHT = 38;
    Ref<Rect> shape = rect(parent, x, y, w, HEIGHT, ground, HEIGHT / 2);
    double shift = icon.empty() ? 0 : 10;
    Ref<Label> caption = label(parent, text, x + w / 2 + shift, y + HEIGHT / 2,
                               {.font = font::semi, .size = 14, .color = ink, .anchorX = 0.5, .anchorY = 0.5});
    kit::shrink(caption, w - 24 - 2 * shift, 9);
    if (!icon.empty()) icons::draw(parent, icon, x + w / 2 - caption->width() / 2 - 3, y + HEIGHT / 2, 16, ink);
    kit::onTap(shape, std::move(onTap));
}

double UTube::tiles(Group& parent, double y, double w,
                    const std::vector<std::pair<std::string, std::string>>& figures) {
    constexpr double HEIGHT = 58;
    double tile = (w - page::GAP * double(figures.size() - 1)) / double(figures.size()), x = 0;
    for (const auto& [value, what] : figures) {
        rect(parent, x, y, tile, HEIGHT, CARD, 12);
        kit::shrink(label(parent, value, x + tile / 2, y + 22,
                          {.font = font::black, .size = 18, .anchorX = 0.5, .anchorY = 0.5}),
                    tile - 12, 10);
        kit::shrink(
            label(parent, what, x + tile / 2, y + 42, {.size = 11, .color = MUTED, .anchorX = 0.5, .anchorY = 0.5}),
            tile - 12, 7);
        x += tile + page::GAP;
    }
    return y + HEIGHT;
}

Ref<Rect> UTube::thumbnail(Group& parent, const store::Post& post, double x, double y, double w, double h,
                           double radius) {
    constexpr double BADGED = 40; // smaller ones have no room for words
    const Still& still = stillOf(post.kind);
    Paint own = photo::paint(photo::postName(who(), post.id));
    bool pictured = own != Paint{};
    Ref<Rect> ground = rect(parent, x, y, w, h, WHITE, radius);
    if (pictured)
        ground->fill = own;
    else
        ground->fill = Gradient{still.from, still.to, post.id % 2 ? engine::Toward::RIGHT : engine::Toward::DOWN};
    if (!pictured && h >= 80) {
        Ref<Group> frame = parent.add<Group>();
        frame->clip = engine::Box{x, y, w, h};
        frame->clipRadius = radius;
        frame->takesTouches = false;
        if (w > h)
            performer(frame, x + w * 0.74, y + h * 1.56, h * 2, post.id % 2 == 0);
        else
            performer(frame, x + w / 2, y + h * 1.04, w * 1.9, post.id % 2 == 0);
    }
    double play = std::max(14.0, h * 0.3);
    if (!pictured && h >= 60) // above the sign in the middle
        engine::fitText(label(parent, engine::utf8::upper(i18n::tr(post.caption)), x + 10, y + 8,
                              {.font = font::black, .size = std::max(10.0, h * 0.13), .width = w * 0.62}),
                        {.height = (h - play) / 2 - 6, .smallest = 10, .ending = "…"});
    if (w < h && !pictured && hasPerformer()) // not over the face
        icons::draw(parent, "play", x + 16, y + 16, 14, WHITE.withAlpha(0.85));
    else
        icons::draw(parent, "play", x + w / 2, y + h / 2, play, WHITE.withAlpha(pictured ? 0.85 : 0.6));
    auto badge = [&](const std::string& text, bool atLeft, Color ground) {
        Ref<Rect> shape = rect(parent, 0, y + h - 24, 0, 18, ground, 5);
        Ref<Label> word =
            label(parent, text, 0, y + h - 15, {.font = font::semi, .size = 11, .anchorX = 0.5, .anchorY = 0.5});
        shape->w = word->width() + 10;
        shape->x = atLeft ? x + 6 : x + w - 6 - shape->w;
        word->x = shape->x + shape->w / 2;
    };
    if (h < BADGED) return ground;
    bool live = post.kind == "live", both = w >= 120;
    if (live) badge("LIVE", true, RED);
    if (*still.length && (both || !live)) badge(still.length, false, BLACK.withAlpha(0.75));
    return ground;
}

std::string UTube::about(const store::Post& post) const {
    return i18n::english("# {view|views} · ", count(post.views)) + view::ago(post.year, post.week, me);
}

std::string UTube::kindOf(const store::Post& post) {
    const model::PostKind* kind = model::find(Platform::UTUBE, post.kind);
    return kind ? view::sentence(std::string(kind->name)) : "";
}

void UTube::lines(Group& parent, double y, const std::string& title, const std::string& second,
                  const std::string& third) {
    double x = PICTURE + 12, room = width - x;
    Ref<Label> name = two(label(parent, title, x, y + 2, {.font = font::semi, .size = 14, .width = room}));
    double at = y + 2 + name->height() + 10;
    fitted(label(parent, second, x, at, {.size = 12, .color = MUTED, .anchorY = 0.5}), room, 9);
    if (!third.empty())
        fitted(label(parent, third, x, at + 16, {.size = 12, .color = MUTED, .anchorY = 0.5}), room, 9);
}

void UTube::videoStill(Group& parent, double y, const std::string& file) {
    Paint still = photo::paint(file);
    rect(parent, 0, y, PICTURE, ROW, WHITE, 10)->fill =
        still != Paint{} ? still : engine::PictureFill{.file = "novideo.jpg"};
}

void UTube::details(const store::Post& post) {
    double still = std::floor(std::min(width * 9 / 16, screen.height * 0.36));
    ui::sheet::Sheet sheet = ui::sheet::open(view(), still + 278, {0.11, 0.11, 0.11});
    Ref<Group> panel = sheet.panel->add<Group>();
    panel->x = left;
    double y = 24;
    thumbnail(panel, post, 0, y, width, still, 12);
    y += still + 12;
    bool marked = post.outcome == "viral" || post.outcome == "ratio";
    Ref<Label> caption = two(label(panel, post.caption, 0, y, {.font = font::bold, .size = 16, .width = width}));
    y += caption->height() + 14;
    double room = width;
    if (marked) {
        bool viral = post.outcome == "viral";
        Ref<Rect> pill = rect(panel, width - 62, y - 10, 62, 20, viral ? color::good : color::bad, 10);
        label(panel, viral ? "VIRAL" : "RATIO'D", pill->x + 31, y,
              {.font = font::bold, .size = 11, .anchorX = 0.5, .anchorY = 0.5});
        room -= 70;
    }
    kit::shrink(
        label(panel, about(post) + " · " + kindOf(post), 0, y, {.size = 13, .color = MUTED, .anchorY = 0.5}), room,
        8);
    y = tiles(panel, y + 20, width,
              {{count(post.likes), "Likes"},
               {count(post.comments), "Comments"},
               {count(post.shares), "Shares"},
               {count(post.weekViews), "This week"}});

    double part = double(post.likes + post.comments + post.shares) / double(std::max<int64_t>(1, post.views));
    double percent = std::min(100.0, part * 100);
    y += 22;
    label(panel, "Engagement", 0, y, {.font = font::semi, .size = 13, .anchorY = 0.5});
    label(panel, functions::fixed(percent, 1) + "%", width, y,
          {.font = font::bold,
           .size = 13,
           .color = percent >= 5 ? color::good : MUTED,
           .anchorX = 1,
           .anchorY = 0.5});
    progress(panel, y + 14, width, percent / 15, 520, 160);
    button(panel, 0, y + 34, width, "Close", WHITE.withAlpha(0.12), WHITE, [sheet] { sheet.close(); });
}

void UTube::progress(Group& parent, double y, double w, double part, double time, double delay) {
    constexpr double HEIGHT = 4, LEAST = 6;
    rect(parent, 0, y, w, HEIGHT, WHITE.withAlpha(0.14), HEIGHT / 2);
    double full = std::max(LEAST, w * std::clamp(part, 0.0, 1.0));
    Ref<Rect> done = rect(parent, 0, y, motion::enabled() ? LEAST : full, HEIGHT, RED, HEIGHT / 2);
    if (motion::enabled())
        engine::move(done, {.width = full}, {.time = time, .delay = delay, .easing = engine::ease::outCubic});
}

} // namespace game::utube
