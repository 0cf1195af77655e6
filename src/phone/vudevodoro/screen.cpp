#include "phone/vudevodoro/screen.h"

#include "core/i18n/i18n.h"
#include "core/time/calendar.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "music/sleeve/sleeve.h"
#include "ui/page.h"

namespace game::vudevodoro {

using namespace ui;
using look::skin;

Params Screen::here() const {
    Params again = params();
    again.set("toast", {});
    engine::ScrollView* list = page::list(view());
    return {{"scene", name()}, {"params", again}, {"place", list ? list->position() : 0}};
}

void Screen::goBack() {
    const Params& back = params()["back"].record();
    std::string scene = back["scene"].text("vudevodoro");
    if (!back.has("place")) return leaveTo(scene, back["params"].record());
    leaveTo("refresh", {{"scene", scene}, {"params2", back["params"]}, {"place", back["place"]}});
}

// A title above a line of its own, beside a row's picture. What is long gets smaller first.
static void lines(Group& parent, double left, double middle, const std::string& title, double titleRoom,
                  const std::string& text, double textRoom) {
    engine::fitText(kit::label(parent, i18n::named(title), left, middle - 9,
                               {.font = theme::font::semi, .size = 15, .anchorY = 0.5}),
                    {.width = titleRoom, .smallest = 12, .step = 0.5, .ending = "…"});
    engine::fitText(kit::label(parent, text, left, middle + 11, {.size = 13, .color = look::MUTED, .anchorY = 0.5}),
                    {.width = textRoom, .smallest = 10, .step = 0.5, .ending = "…"});
}

void Screen::cover(Group& parent, const Cover& cover, double x, double y, double size, double radius) {
    if (cover.song > 0) return sleeve::song(parent, db(), who(), cover.song, x, y, size);
    sleeve::draw(parent, sleeve::ofOthers(cover.title, cover.genre, time::calendar::yearOf(cover.week)), x, y, size,
                 radius);
}

appkit::Picture Screen::picture(const reads::Track& track) {
    return [this, shown = coverOf(track), seed = track.seed](Group& parent, double x, double y, double size) {
        cover(parent, shown, x, y, size, 8);
        print(parent, x, y, size, seed);
    };
}

double Screen::trackRow(Group& parent, double y, double width, const reads::Track& track, const TrackRow& options) {
    constexpr double RANK = 30, HEIGHT = appkit::AppSkin::ROW;
    double left = options.rank ? RANK : 0, middle = y + HEIGHT / 2;
    if (options.rank)
        kit::label(parent, std::to_string(options.rank), RANK / 2 - 4, middle,
                   {.font = theme::font::bold, .size = 15, .color = look::MUTED, .anchorX = 0.5, .anchorY = 0.5});
    kit::tapArea(parent, 0, y, width, HEIGHT, [this, id = track.id] { openTrack(id); });
    cover(parent, coverOf(track), left, middle - PICTURE / 2, PICTURE);
    look::wave(parent, left + 6, middle + PICTURE / 2 - 15, PICTURE - 12, 11, track.seed,
               {.bar = 3, .gap = 1.5, .mirror = false, .lit = 1});
    Ref<Label> right = kit::label(parent, options.right, width, middle,
                                  {.font = theme::font::semi,
                                   .size = 13,
                                   .color = look::MUTED,
                                   .align = Align::RIGHT,
                                   .anchorX = 1,
                                   .anchorY = 0.5,
                                   .fit = 0.3 * width});
    left += BESIDE;
    double room = width - left - right->width() - 10;
    lines(parent, left, middle, track.title, room, "@" + track.handle, room);
    hairline(parent, left, y + HEIGHT, width);
    return y + HEIGHT;
}

double Screen::artistRow(Group& parent, double y, double width, const ScArtist& artist,
                         const std::string& subtitle) {
    constexpr double HEIGHT = appkit::AppSkin::ROW;
    double middle = y + HEIGHT / 2;
    kit::tapArea(parent, 0, y, width, HEIGHT, [this, id = artist.id] { openArtist(id); });
    skin().avatar(parent, PICTURE / 2, middle, PICTURE, artist.name, artist.id);
    double pill = look::stage(parent, width, middle - 9, artist.stage, true);
    std::string followers = i18n::english("# {follower|followers}", look::short_(artist.followers));
    lines(parent, BESIDE, middle, artist.name, width - BESIDE - pill - 10,
          subtitle.empty() ? "@" + artist.handle + " · " + followers : subtitle, width - BESIDE);
    hairline(parent, BESIDE, y + HEIGHT, width);
    return y + HEIGHT;
}

double Screen::section(Group& parent, double y, double width, const std::string& title, const std::string& text) {
    y = skin().section(parent, y + 10, title);
    if (text.empty()) return y;
    Ref<Label> line = kit::label(parent, text, 0, y - 8, {.size = 13, .color = look::MUTED, .width = width});
    return y + line->height();
}

void Screen::page(const std::string& title, const std::function<double(Group& content, double width)>& draw) {
    skin().backdrop(view());
    theme::ScreenRect screen = theme::screen();
    kit::backButton(view(), [this] { goBack(); });
    kit::shrink(kit::label(view(), title, screen.centerX, screen.top + LEVEL,
                           {.font = theme::font::semi, .size = 17, .anchorX = 0.5, .anchorY = 0.5}),
                screen.width - 2 * 60, 11);
    page::scroll(view(), screen.top + 52, draw);
    functions::mask(view());
    sayToast();
}

void Screen::sayToast() {
    if (std::string text = params()["toast"].text(); !text.empty()) kit::toast(view(), text, kit::Kind::GOOD);
}

void print(Group& parent, double x, double y, double size, int64_t seed) {
    double inset = 0.08 * size, bar = std::round(size / 60);
    look::wave(parent, x + inset, y + 0.7 * size, size - 2 * inset, 0.22 * size, seed,
               {.bar = bar, .gap = 0.75 * bar, .mirror = false})
        .bars->alpha = 0.5;
}

void hairline(Group& parent, double x, double y, double width) {
    kit::rect(parent, x, y - 0.5, width - x, 0.5, engine::WHITE.withAlpha(0.1));
}

} // namespace game::vudevodoro
