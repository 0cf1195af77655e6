#include "phone/vudevodoro/screen.h"

#include "core/i18n/i18n.h"
#include "engine/text.h"
#include "engine/touch.h"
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

double Screen::trackRow(Group& parent, double y, double width, const reads::Track& track, const TrackRow& options) {
    constexpr double RANK = 30, PICTURE = 48, HEIGHT = appkit::AppSkin::ROW;
    double left = options.rank ? RANK : 0;
    if (options.rank)
        kit::label(parent, std::to_string(options.rank), RANK / 2 - 4, y + HEIGHT / 2,
                   {.font = theme::font::bold, .size = 15, .color = look::MUTED, .anchorX = 0.5, .anchorY = 0.5});
    Ref<Group> row = parent.add<Group>();
    row->x = left;
    row->y = y;
    skin().row(row, 0, width - left,
               {.onTap = [this, id = track.id] { openTrack(id); },
                .tile = true,
                .seed = track.seed,
                .title = track.title,
                .subtitle = options.subtitle.empty() ? "@" + track.handle : options.subtitle,
                .right = options.right,
                .rightWidth = engine::measure(options.right, {theme::font::semi, 13}).width + 10});
    look::wave(row, 6, (HEIGHT + PICTURE) / 2 - 15, PICTURE - 12, 11, track.seed,
               {.bar = 3, .gap = 1.5, .mirror = false, .lit = 1});
    hairline(parent, left + PICTURE + 12, y + HEIGHT, width);
    return y + HEIGHT;
}

double Screen::artistRow(Group& parent, double y, double width, const ScArtist& artist,
                         const std::string& subtitle) {
    constexpr double HEIGHT = appkit::AppSkin::ROW;
    std::string followers = i18n::fill("# followers", {look::short_(artist.followers)});
    double pill = look::stage(parent, width, y + HEIGHT / 2, artist.stage, true);
    skin().row(parent, y, width,
               {.onTap = [this, id = artist.id] { openArtist(id); },
                .initials = artist.name,
                .seed = artist.id,
                .title = artist.name,
                .subtitle = subtitle.empty() ? "@" + artist.handle + " · " + followers : subtitle,
                .rightWidth = pill + 10});
    hairline(parent, 60, y + HEIGHT, width);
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

void tile(Group& parent, double x, double y, double size, const std::string& title, int64_t seed) {
    skin().tile(parent, x, y, size, title, seed);
}

void hairline(Group& parent, double x, double y, double width) {
    kit::rect(parent, x, y - 0.5, width - x, 0.5, engine::WHITE.withAlpha(0.1));
}

} // namespace game::vudevodoro
