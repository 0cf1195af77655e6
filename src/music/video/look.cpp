#include "music/video/look.h"

#include "career/era.h"
#include "career/record.h"
#include "character/look/catalog.h"
#include "core/i18n/i18n.h"
#include "core/releases.h"
#include "engine/photo.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/charts/data.h"
#include "music/songs/record.h"
#include "ui/avatar.h"
#include "ui/numbers.h"
#include "ui/photo.h"

#include <algorithm>
#include <span>

namespace game::video::look {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

namespace {

constexpr double WIDTH = 720, HEIGHT = 405; // of the painted pictures

// How the light of a theme lies over its place.
struct Light {
    std::string_view theme;
    Color high, low;
    bool behind = false; // its things stand behind the people
    int side = 0;        // on which they stand below: 1 left, 2 right
};
constexpr std::array<Light, 10> LIGHTS{{{"love", {1, 0.45, 0.62, 0.2}, {0.75, 0.2, 0.5, 0.32}},
                                        {"heartbreak", {0.12, 0.2, 0.45, 0.45}, {0.08, 0.12, 0.32, 0.6}},
                                        {"party", {0.6, 0.2, 0.9, 0.18}, {0.95, 0.4, 0.3, 0.2}},
                                        {"street", {0.2, 0.16, 0.3, 0.2}, {0.15, 0.08, 0.2, 0.45}},
                                        {"luxury", {0.35, 0.2, 0.05, 0.18}, {0.3, 0.14, 0.02, 0.45}, false, 1},
                                        {"fantasy", {0.25, 0.18, 0.6, 0.45}, {0.1, 0.4, 0.45, 0.3}, true},
                                        {"retro", {0.95, 0.55, 0.2, 0.24}, {0.6, 0.2, 0.35, 0.34}, false, 2},
                                        {"futuristic", {0.1, 0.05, 0.35, 0.55}, {0.05, 0.1, 0.35, 0.62}, true},
                                        {"dark", {0.12, 0.03, 0.08, 0.5}, {0.05, 0.02, 0.07, 0.6}, true},
                                        {"social", {0.9, 0.8, 0.6, 0.08}, {0.2, 0.14, 0.2, 0.35}}}};

// Of live sessions, which have no theme: another one for each song.
constexpr std::array<Light, 5> SESSIONS{{{"", {0.1, 0.5, 0.9, 0.35}, {0.05, 0.1, 0.4, 0.5}},
                                         {"", {0.9, 0.2, 0.6, 0.2}, {0.3, 0.05, 0.35, 0.4}},
                                         {"", {0.1, 0.8, 0.6, 0.4}, {0.02, 0.25, 0.3, 0.5}},
                                         {"", {0.5, 0.3, 0.95, 0.45}, {0.15, 0.05, 0.4, 0.5}},
                                         {"", {0.95, 0.65, 0.2, 0.2}, {0.4, 0.1, 0.1, 0.4}}}};

// Over it a light of the song's own: two that are shot alike don't look alike.
constexpr std::array<Color, 6> GELS{{{1, 1, 1, 0},
                                     {0.1, 0.35, 0.95, 0.42},
                                     {1, 0.62, 0.1, 0.36},
                                     {0, 0.85, 0.9, 0.32},
                                     {0.5, 0.15, 0.9, 0.42},
                                     {1, 0.85, 0.95, 0.36}}};

// On which side a concept's things stand below, and whether they stand behind the people.
int sideOf(std::string_view concept_) {
    return concept_ == "story" || concept_ == "documentary" || concept_ == "animated" ? 1
           : concept_ == "dance"                                                      ? 2
                                                                                      : 0;
}
bool standsBehind(std::string_view concept_) { return concept_ == "dance" || concept_ == "artfilm"; }

Ref<Image> paint(Group& on, const std::string& name, bool mirrored = false) {
    Ref<Image> picture = engine::addImage(on, "images/shoot/" + name, WIDTH, HEIGHT);
    if (!picture) return picture;
    picture->x = WIDTH / 2;
    picture->y = HEIGHT / 2;
    if (mirrored) picture->xScale = -1;
    return picture;
}

void person(Group& on, const avatar::AvatarLook& look, int sex, double x, double height, bool mirrored = false) {
    Ref<Group> place = on.add<Group>();
    place->x = x;
    place->y = HEIGHT + height * 0.17; // down to the chest
    place->xScale = mirrored ? -1 : 1;
    avatar::draw(place, look, {.scale = height / avatar::CANVAS_HEIGHT, .sex = sex, .shadow = false});
}

// The one who plays beside the artist; always the same in one video.
void partner(Group& on, int64_t seed, double x, double height) {
    uint64_t state = uint64_t(seed) * 2'654'435'761 + 97;
    auto pick = [&](const auto& list) {
        state = state * 6'364'136'223'846'793'005 + 1'442'695'040'888'963'407;
        return list[size_t(state >> 33) % std::size(list)];
    };
    auto numbers = game::look::catalog::upTo;
    int sex = pick(std::array{1, 2});
    constexpr size_t NATURAL = 6;
    Color hair = pick(std::span(game::look::catalog::HAIR_COLOURS).first<NATURAL>());
    avatar::AvatarLook look;
    look.look = {.skin = pick(avatar::SKIN_TONES).stored,
                 .eyes = pick(numbers(game::look::catalog::EYES)),
                 .nose = pick(numbers(game::look::catalog::NOSES)),
                 .mouth = pick(game::look::catalog::mouths(sex)),
                 .hair = pick(game::look::catalog::hairstyles()),
                 .hairTint = hair,
                 .browsTint = hair,
                 .beardTint = hair,
                 .iris = {0.24, 0.13, 0.06}};
    look.clothesId = std::to_string(pick(std::array{40, 44, 48, 54}));
    person(on, look, sex, x, height, true);
}

Ref<Group> frame(Group& parent, double x, double y, double width, double radius) {
    Ref<Group> group = parent.add<Group>();
    group->x = x;
    group->y = y;
    group->xScale = group->yScale = width / WIDTH;
    group->clip = engine::Box{0, 0, WIDTH, HEIGHT};
    group->clipRadius = radius * WIDTH / width;
    group->takesTouches = false;
    return group;
}

void photoOf(Group& parent, const std::string& file, double x, double y, double width, double radius) {
    kit::rect(parent, x, y, width, width * ASPECT, engine::WHITE, radius)->fill = photo::paint(file);
}

Still stillOf(db::Connection& db, int who, int64_t video) {
    auto meta = store::meta(db, who, video);
    if (!meta) return {.seed = video};
    return {meta->concept_, meta->theme, meta->location, meta->cast, video};
}

} // namespace

Still stillOf(const model::VideoPlan& plan, int64_t song) {
    return {plan.concept_, plan.theme, plan.location, plan.cast, song};
}

Ref<Group> still(Group& parent, db::Connection& db, int who, const Still& still, double x, double y, double width,
                 double radius) {
    Ref<Group> group = frame(parent, x, y, width, radius);
    std::string location(model::location(still.location).key), concept_(model::concept_(still.concept_).key);
    if (concept_ == "viral" && era::store::isAnalog(db, who)) concept_ = "onetake"; // a camcorder, not a phone
    bool art = concept_ == "artfilm";
    Ref<Image> place = paint(group, location + ".jpg");
    if (art && place) place->filter = Image::Filter::GREY;

    auto light = std::ranges::find(LIGHTS, still.theme, &Light::theme);
    bool lit = light != LIGHTS.end();
    if (!lit) light = &SESSIONS[size_t(still.seed) % SESSIONS.size()];
    if (!art) kit::rect(group, 0, 0, WIDTH, HEIGHT, {})->fill = engine::Gradient{light->high, light->low};
    if (lit && !art)
        kit::rect(group, 0, 0, WIDTH, HEIGHT, {})->fill = GELS[size_t(std::abs(still.seed)) % GELS.size()];
    bool mirrored = lit && light->side != 0 && light->side == sideOf(concept_);
    auto things = [&] { paint(group, still.theme + ".png", mirrored); };
    if (lit && light->behind) things();
    if (standsBehind(concept_)) paint(group, concept_ + ".png");
    if (still.cast == "dancers") paint(group, "dancers.png");

    bool together = still.cast == "actor" || still.cast == "cameo", phone = concept_ == "viral";
    constexpr double TALL = 560;
    double apart = phone ? 62 : 110;
    if (together) partner(group, still.seed, WIDTH / 2 + apart, TALL * 0.93);
    if (auto own = avatar::load(db, who))
        person(group, *own, career::record(db, who).sex, WIDTH / 2 - (together ? apart : 0), TALL);
    if (lit && !light->behind) things();
    if (!standsBehind(concept_)) paint(group, concept_ + ".png");
    return group;
}

void thumbnail(Group& parent, db::Connection& db, int who, int64_t video, double x, double y, double width,
               double radius) {
    if (std::string file = covers::video(video); photo::exists(file))
        photoOf(parent, file, x, y, width, radius);
    else
        still(parent, db, who, stillOf(db, who, video), x, y, width, radius);
}

void thumbnail(Group& parent, db::Connection& db, int who, const store::Extra& extra, double x, double y,
               double width, double radius) {
    if (extra.kind == "live") {
        still(parent, db, who, {.theme = "", .seed = extra.song}, x, y, width, radius);
        return;
    }
    // The sleeve, and the words over it.
    Ref<Group> group = frame(parent, x, y, width, radius);
    auto song = store::song(db, who, extra.song);
    std::string cover = song ? covers::song(song->id, song->album) : "";
    constexpr Color GROUND_TOP{0.36, 0.2, 0.52}, GROUND_FOOT{0.08, 0.07, 0.22};
    kit::rect(group, 0, 0, WIDTH, HEIGHT, {})->fill = engine::Gradient{GROUND_TOP, GROUND_FOOT};
    page::cover(group, cover, 48, 62, HEIGHT - 124)->radius = 16;
    std::vector<double> lines{250, 300, 210, 270, 160};
    for (size_t i = 0; i < lines.size(); i++)
        kit::rect(group, 376, 84 + 52 * double(i), lines[i], 26, engine::WHITE.withAlpha(i == 1 ? 1 : 0.3), 13);
}

static constexpr double PRINTED = 960; // pixels across

bool prepare(db::Connection& db, int who, int64_t video) {
    Group page;
    still(page, db, who, stillOf(db, who, video), 0, 0, WIDTH);
    return engine::photo::prepare(page, {0, 0, WIDTH, HEIGHT}, PRINTED / WIDTH);
}

void print(db::Connection& db, int who, int64_t video) {
    constexpr double QUALITY = 0.85;
    Group page;
    still(page, db, who, stillOf(db, who, video), 0, 0, WIDTH);
    engine::photo::snapshot(page, {0, 0, WIDTH, HEIGHT}, PRINTED / WIDTH, covers::video(video), QUALITY);
}

// ---- figures and choices

Color fit(int level) {
    constexpr std::array<Color, 3> LEVELS{{{0.93, 0.36, 0.36}, {0.98, 0.78, 0.3}, {0.3, 0.85, 0.55}}};
    return LEVELS[size_t(level >= 1 && level <= 3 ? level - 1 : 1)];
}

Color grade(int points) { return points >= 70 ? color::good : points >= 45 ? color::gold : color::bad; }

double dots(Group& parent, double x, double y, int level) {
    constexpr double STEP = 9, SIZE = 6;
    for (int i = 0; i < 3; i++)
        kit::rect(parent, x + STEP * i, y - SIZE / 2, SIZE, SIZE,
                  i < level ? fit(level) : engine::WHITE.withAlpha(0.18), SIZE / 2)
            ->takesTouches = false;
    return 3 * STEP;
}

double chips(Group& parent, double y, double width, const std::vector<Chip>& chips, const std::string& selected,
             const std::function<void(const std::string& key)>& onPick, Color accent) {
    constexpr double TALL = 36, GAP = 6, PADDING = 24, DOTS = 30;
    double x = 0, top = y;
    for (const Chip& chip : chips) {
        bool chosen = chip.key == selected;
        Ref<Group> group = parent.add<Group>();
        Ref<Rect> ground = kit::rect(group, 0, 0, 1, TALL, chosen ? accent : color::fill, TALL / 2);
        Ref<Label> text = kit::label(group, chip.name, PADDING / 2, TALL / 2,
                                     {.font = font::semi,
                                      .size = 13,
                                      .color = chosen ? Color{0.05, 0.06, 0.08} : color::text,
                                      .anchorY = 0.5});
        double extra = PADDING + (chip.fit ? DOTS : 0);
        kit::shrink(text, width - extra, 8);
        double wide = text->width() + extra;
        ground->setSize(wide, TALL);
        if (x > 0 && x + wide > width) {
            x = 0;
            top += TALL + GAP;
        }
        group->x = x;
        group->y = top;
        if (chip.fit) {
            if (chosen) kit::rect(group, wide - DOTS - 6, TALL / 2 - 8, DOTS, 16, engine::BLACK.withAlpha(0.55), 8);
            dots(group, wide - DOTS - 3, TALL / 2, chip.fit);
        }
        if (chip.disabled) group->alpha = 0.4;
        if (!chosen && !chip.disabled) kit::onTap(ground, [=, key = chip.key] { onPick(key); });
        x += wide + GAP;
    }
    return top + TALL + GAP - y;
}

double diary(Group& parent, double y, double width, const std::vector<store::DiaryLine>& lines) {
    constexpr double LINE = 9, TEXT = 30, DOT = 10;
    for (const store::DiaryLine& line : lines) {
        bool newest = &line == &lines.front();
        Ref<Label> text =
            kit::label(parent, line.text, TEXT, y, {.font = font::medium, .size = 15, .width = width - TEXT - 4});
        double height = text->height();
        kit::label(parent, when(line.abs), TEXT, y + height + 3, {.size = 12, .color = color::textDim});
        // A thread from week to week.
        if (&line != &lines.back()) kit::rect(parent, LINE - 1, y + 10, 2, height + 34, color::outline);
        kit::rect(parent, LINE - DOT / 2, y + 4, DOT, DOT, newest ? color::blue : color::gray, DOT / 2);
        y += height + 34;
    }
    return y;
}

Ref<engine::Label> footButton(Group& view, const std::string& text, Color tint, Handler onTap, bool disabled) {
    constexpr double TALL = FOOT - 16;
    theme::ScreenRect screen = theme::screen();
    double width = screen.width - 2 * page::MARGIN;
    Ref<Group> group = view.add<Group>();
    group->x = screen.left + page::MARGIN;
    group->y = screen.bottom - TALL - 8;
    Ref<Rect> ground =
        kit::glass(group, 0, 0, width, TALL, {.radius = TALL / 2, .soft = true, .tint = tint, .tintAlpha = 0.7})
            .ground;
    Ref<Label> caption =
        kit::label(group, text, width / 2, TALL / 2, {.font = font::black, .size = 16, .centred = true});
    kit::shrink(caption, width - 32, 9, 0.5);
    if (disabled)
        group->alpha = 0.4;
    else
        kit::onTap(ground, std::move(onTap), group);
    return caption;
}

std::string stateOf(const store::Clip& clip) {
    if (clip.viral < 0) return "Judged at the end of the week";
    return (clip.viral ? "Viral · " : "") + i18n::english("# {view|views}", numbers::short_(double(clip.views)));
}
std::string weeks(int count) { return std::to_string(count) + (count == 1 ? " week" : " weeks"); }
std::string when(int abs) {
    return "Week " + std::to_string(time::calendar::weekOf(abs)) + " · " +
           std::to_string(time::calendar::yearOf(abs));
}

} // namespace game::video::look
