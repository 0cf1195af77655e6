#include "music/awards/look.h"

#include "core/i18n/i18n.h"
#include "core/random.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "music/charts/look.h"
#include "ui/avatar.h"
#include "ui/motion.h"
#include "ui/phone_prefs.h"
#include "ui/sounds.h"

#include <algorithm>
#include <array>
#include <sstream>
#include <utility>

namespace game::awards::look {

namespace {

using namespace ui;

constexpr Color NIGHT{0.035, 0.03, 0.055}, WARM{1, 0.96, 0.85};

std::string picture(const std::string& key, const char* kind) {
    constexpr std::array<std::string_view, 9> KEYS{"gramophones", "crown", "chartbreaker", "culture", "mvmas",
                                                   "country",     "pmas",  "classic",      "reels"};
    bool known = std::ranges::find(KEYS, key) != KEYS.end();
    return "images/awards/" + (known ? key : "classic") + kind + ".png";
}

// ---- the ring of channels

struct Ring {
    static constexpr int FIRST = 9, SIZE = 4;
    int next = 0;
    std::array<int, SIZE> plays{}; // how often each has begun: a late fade must not hit the next sound
    std::array<bool, SIZE> used{};
};
Ring ring;

} // namespace

Color mix(Color from, Color to, double part) {
    return {from.r + (to.r - from.r) * part, from.g + (to.g - from.g) * part, from.b + (to.b - from.b) * part};
}

AwardPalette palette(Color main) {
    return {.main = main,
            .deep = mix(main, theme::color::background, 0.8),
            .stage = mix(main, NIGHT, 0.86),
            .light = mix(main, engine::WHITE, 0.35),
            .dark = mix(main, engine::BLACK, 0.45),
            .ink = {0.07, 0.07, 0.08}};
}

Gradient metal(Color color, engine::Toward toward) {
    return {mix(color, engine::WHITE, 0.42), mix(color, engine::BLACK, 0.42), toward};
}

// ---- pictures

static Ref<Image> place(Ref<Image> image, double x, double y) {
    if (!image) return image;
    image->x = x;
    image->y = y;
    image->takesTouches = false;
    return image;
}

Ref<Image> glow(Group& parent, double x, double y, double radius, Color color, double intensity, double flat) {
    Ref<Image> light = place(engine::addImage(parent, "images/ui/glow.png", 2 * radius, 2 * radius * flat), x, y);
    if (!light) return light;
    light->tint = color.withAlpha(1);
    light->alpha = std::min(1.0, intensity * 1.5);
    return light;
}

void breathe(Ref<Object> light, double scale, double time) {
    if (light && motion::enabled())
        engine::move(light, {.xScale = scale, .yScale = scale},
                     {.time = time, .easing = engine::ease::inOutSine, .times = 0, .thereAndBack = true});
}

Ref<Image> emblem(Group& parent, const std::string& key, double x, double y, double size) {
    return place(engine::addImage(parent, picture(key, ""), size, size), x, y);
}

Ref<Image> statuette(Group& parent, const std::string& key, double x, double y, double height, bool muted) {
    constexpr double SHAPE = 240.0 / 324;
    Ref<Image> figure = place(engine::addImage(parent, picture(key, "_statuette"), height * SHAPE, height), x, y);
    if (!figure) return figure;
    figure->anchorY = 1;
    if (muted) {
        figure->filter = Image::Filter::GREY;
        figure->alpha = 0.55;
    }
    return figure;
}

void board(Group& parent, double x, double y, double width) {
    constexpr Color LIGHT{0.72, 0.47, 0.28}, WOOD{0.5, 0.29, 0.18}, SHADE{0.29, 0.15, 0.12};
    kit::rect(parent, x, y, width, 4, LIGHT, 2);
    kit::rect(parent, x, y + 3, width, 9, WOOD, 2)->fill = Gradient{WOOD, SHADE};
    kit::rect(parent, x + 6, y + 12, width - 12, 6, engine::BLACK.withAlpha(0.25), 2);
}

void stage(Group& parent, Color color, int seed) {
    theme::ScreenRect screen = theme::screen();
    double width = screen.width, height = screen.fullHeight;
    Ref<Rect> ground = kit::rect(parent, screen.left, screen.fullTop, width, height, NIGHT);
    ground->fill = Gradient{mix(color, NIGHT, 0.72), NIGHT};
    glow(parent, screen.centerX, screen.fullTop, 0.5 * width, color, 0.4, 0.6);
    for (double side : {-1.0, 1.0}) {
        double x = screen.centerX + side * 0.3 * width, foot = screen.centerX + side * 0.08 * width;
        double top = screen.fullTop, bottom = top + 0.7 * height, half = 0.13 * width;
        Ref<engine::Polygon> beam = parent.add<engine::Polygon>(
            std::vector<engine::Point>{{x - 13, top}, {x + 13, top}, {foot + half, bottom}, {foot - half, bottom}});
        beam->fill = Gradient{mix(color, engine::WHITE, 0.5).withAlpha(0.16), color.withAlpha(0)};
        beam->takesTouches = false;
    }

    Color cloth = mix(color, NIGHT, 0.72);
    double curtain = std::min(0.26 * width, 150.0), valance = 62;
    for (double side : {-1.0, 1.0})
        if (Ref<Image> image = place(engine::addImage(parent, "images/awards/curtain.png", curtain, height),
                                     side < 0 ? screen.left : screen.right, screen.fullTop)) {
            image->anchorX = image->anchorY = 0;
            image->xScale = -side;
            image->tint = cloth;
        }
    int pieces = std::max(1, int(width / 300 + 0.5));
    for (int i = 0; i < pieces; i++)
        if (Ref<Image> image = place(engine::addImage(parent, "images/awards/valance.png", width / pieces + 1,
                                                      valance + screen.top - screen.fullTop),
                                     screen.left + i * width / pieces, screen.fullTop)) {
            image->anchorX = image->anchorY = 0;
            image->tint = mix(color, NIGHT, 0.78);
        }
    constexpr double FOOTLIGHTS = 130;
    kit::rect(parent, screen.left, screen.fullBottom - FOOTLIGHTS, width, FOOTLIGHTS, color)->fill =
        Gradient{color.withAlpha(0), color.withAlpha(0.2)};
    double rows = 480;
    for (double x = screen.centerX - rows * std::ceil(width / rows / 2); x < screen.right; x += rows)
        if (Ref<Image> image = place(engine::addImage(parent, "images/awards/audience.png", rows, 96), x,
                                     screen.fullBottom + 22)) {
            image->anchorX = 0;
            image->anchorY = 1;
        }

    constexpr int MOTES = 18;
    ChartRandom random(seed);
    auto between = [&](double least, double most) { return least + random.fraction() * (most - least); };
    for (int i = 0; i < MOTES; i++) {
        double x = screen.left + between(8, width - 8);
        double y = screen.top + between(20, screen.height * 0.62);
        Ref<Circle> mote = parent.add<Circle>(between(0.7, 1.6));
        mote->x = x;
        mote->y = y;
        mote->fill = WARM;
        mote->alpha = between(0.08, 0.32);
        mote->takesTouches = false;
        if (!motion::enabled()) continue;
        double time = between(1400, 2600), delay = between(0, 1200), dim = between(0.02, 0.1),
               rise = between(4, 12);
        engine::move(mote, {.y = y - rise, .alpha = dim},
                     {.time = time, .delay = delay, .times = 0, .thereAndBack = true});
    }
}

ShowCard showCard(Group& parent, double y, double width, const catalog::Ceremony& show) {
    constexpr double INSET = ShowCard::INSET, EMBLEM = ShowCard::EMBLEM;
    ShowCard card{.group = parent.add<Group>(), .room = width - 3 * INSET - EMBLEM};
    card.group->y = y;
    card.ground = kit::surface(card.group, 0, 0, width, 0,
                               {.paint = Gradient{mix(show.color, theme::color::background, 0.48),
                                                  mix(show.color, theme::color::background, 0.9)}});
    card.ground->stroke = engine::Stroke{.paint = show.color.withAlpha(0.5), .width = 1};
    double x = width - INSET - EMBLEM / 2;
    breathe(glow(card.group, x, INSET + EMBLEM / 2, EMBLEM * 0.8, show.color));
    emblem(card.group, show.key, x, INSET + EMBLEM / 2, EMBLEM);
    return card;
}

double ShowCard::title(const std::string& text, double y, double size) {
    Ref<Label> label = kit::label(group, text, INSET, y, {.font = theme::font::black, .size = size, .width = room});
    std::istringstream words(label->text.get());
    for (std::string word; words >> word;)
        while (label->size > 12 && engine::measure(word, {label->font, label->size}).width > room) label->size -= 1;
    return y + label->height();
}

double ShowCard::close(double bottom, double gap) {
    double height = std::max(bottom, INSET + EMBLEM) + INSET;
    ground->h = height;
    return group->y + height + gap;
}

// ---- texts

std::string caps(const std::string& text) {
    constexpr const char* HAIR_SPACE = "\u200A";
    std::string upper = engine::utf8::upper(i18n::tr(text));
    std::string_view language = i18n::language().code;
    if (language == "ZH" || language == "AR") return upper;
    std::string spaced;
    for (size_t at = 0; at < upper.size();) {
        size_t end = engine::utf8::next(upper, at);
        if (at > 0) spaced += HAIR_SPACE;
        spaced.append(upper, at, end - at);
        at = end;
    }
    return spaced;
}

Chip chip(Group& parent, const std::string& text, double x, double y, const ChipOptions& options) {
    Ref<Group> group = parent.add<Group>();
    Ref<Rect> pill = group->add<Rect>(0, options.height, options.height / 2);
    pill->fill = options.fill;
    if (options.stroke) pill->stroke = engine::Stroke{.paint = *options.stroke, .width = 1};
    Ref<Label> label = kit::label(
        group, caps(text), 0, 0,
        {.font = theme::font::bold, .size = options.size, .color = options.ink, .anchorX = 0.5, .anchorY = 0.5});
    double room = options.fit - options.pad;
    if (options.fit > 0 && label->width() > room)
        label->text = engine::utf8::upper(i18n::tr(text)); // without the air
    if (options.fit > 0) engine::fitText(label, {.width = room, .smallest = 7, .ending = "…"});
    double width = label->width() + options.pad;
    pill->w = width;
    group->x = x + (0.5 - options.anchorX) * width;
    group->y = y;
    return {group, width};
}

void button(Group& parent, const std::string& text, const engine::Box& place, const AwardPalette& palette,
            kit::Handler onTap) {
    Ref<Group> group = parent.add<Group>();
    group->x = place.x + place.width / 2;
    group->y = place.y + place.height / 2;
    Ref<Rect> ground = group->add<Rect>(place.width, place.height, place.height / 2);
    ground->fill = Gradient{palette.light, palette.main};
    kit::label(group, text, 0, 0,
               {.style = theme::type::button, .color = palette.ink, .centred = true, .fit = place.width - 32});
    kit::onTap(ground, std::move(onTap), group);
}

// ---- nominees

Names names(const model::Nominee& nominee) {
    bool work = nominee.kind != model::Kind::ARTIST && nominee.kind != model::Kind::SOCIAL;
    std::string artist = i18n::named(nominee.artistName);
    if (!work || nominee.title == nominee.artistName) return {artist, ""};
    return {i18n::named(nominee.title), artist};
}

void face(Group& parent, db::Connection& db, int who, const model::Nominee& nominee, double x, double y,
          double size) {
    if (!nominee.npc) return avatar::face(parent, db, who, x, y, size, metal(theme::color::tint));
    int64_t id = std::strtoll(nominee.artist.c_str() + 1, nullptr, 10);
    charts::look::avatar(parent, nominee.artistName, id, x - size / 2, y - size / 2, size, size / 2);
}

// ---- sounds

int sound(const std::string& name, double volume, double duration) {
    if (!phone_prefs::on("sounds")) return 0;
    engine::sound::Handle effect = sounds::get("audio/film/" + name + ".wav");
    if (!effect) return 0;
    size_t place = size_t(ring.next);
    ring.next = (ring.next + 1) % Ring::SIZE;
    int channel = Ring::FIRST + int(place);
    engine::sound::stop(channel);
    engine::sound::setVolume(channel, volume);
    if (!engine::sound::play(effect, {.channel = channel})) return 0;
    ring.used[place] = true;
    int play = ++ring.plays[place];
    if (duration > 0)
        engine::after(duration, [=] {
            if (ring.plays[place] == play) fadeSound(channel, 600);
        });
    return channel;
}

void fadeSound(int channel, double time) {
    if (channel > 0) engine::sound::fade(channel, 0, time);
}

void stopSounds() {
    for (size_t i = 0; i < ring.used.size(); i++)
        if (std::exchange(ring.used[i], false)) fadeSound(Ring::FIRST + int(i), 250);
}

} // namespace game::awards::look
