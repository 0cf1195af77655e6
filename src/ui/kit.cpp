#include "ui/kit.h"

#include "core/game.h"
#include "core/i18n/i18n.h"
#include "engine/base/utf8.h"
#include "engine/scene.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "ui/even.h"
#include "ui/fit.h"
#include "ui/functions.h"
#include "ui/motion.h"

#include <algorithm>
#include <cmath>
#include <memory>

namespace game::ui::kit {

using engine::Blend;
using engine::Stroke;
using engine::Toward;
namespace ease = engine::ease;

namespace {

constexpr Color INVISIBLE = theme::color::background.withAlpha(0.01); // still takes touches

void place(Object& object, double x, double y, double anchorX = 0, double anchorY = 0) {
    object.x = x;
    object.y = y;
    object.anchorX = anchorX;
    object.anchorY = anchorY;
}

// "<" or ">" about the origin of a new group: `half` wide and twice that high to each side.
Ref<Group> angle(Group& parent, double x, double y, double half, double thickness, bool toLeft, Color color) {
    Ref<Group> glyph = parent.add<Group>();
    glyph->x = x;
    glyph->y = y;
    double tip = toLeft ? -half : half;
    glyph->add<engine::Polyline>(std::vector<engine::Point>{{-tip, -2 * half}, {tip, 0}, {-tip, 2 * half}},
                                 Stroke{.paint = color, .width = thickness});
    return glyph;
}

double longestWord(const Label& label) {
    std::string words = label.text;
    double longest = 0;
    for (size_t from = 0; from < words.size();) {
        size_t end = std::min(words.find(' ', from), words.size());
        longest = std::max(
            longest,
            engine::measure(words.substr(from, end - from), {.font = label.font, .size = label.size}).width);
        from = end + 1;
    }
    return longest;
}

void wrap(Label& label, double width) {
    label.wrap = width;
    if (label.anchorX > 0) label.align = label.anchorX < 1 ? Align::CENTER : Align::RIGHT;
}

// In place of one line that was `size` large: two small ones, which are hardly higher. Where the play area was made
// narrow, they keep words that one line would lose.
bool inTwoSmallLines(Label& label, double width, double size) {
    constexpr double LEAST = 7, PART = 0.62, STEP = 0.5;
    constexpr size_t MOST = 200; // bytes
    constexpr std::string_view DOT = " · ";
    if (label.wrap > 0 || label.text->size() > MOST || label.text->find(' ') == std::string::npos) return false;
    const double before = label.size;
    for (double small = std::max(LEAST, PART * size); small >= LEAST; small -= STEP) {
        label.size = small;
        engine::TextStyle style = label.style();
        double line = engine::measure("A", style).height;
        style.wrap = width;
        auto fits = [&](const std::string& text) { return engine::measure(text, style).height <= 2.5 * line; };
        if (longestWord(label) > width || !fits(label.text)) continue;
        std::string parts = label.text; // break between them
        if (size_t between = parts.find(DOT); between != std::string::npos)
            if (fits(parts.replace(between, DOT.size(), "\n"))) label.text = parts;
        wrap(label, width);
        return true;
    }
    label.size = before;
    return false;
}

} // namespace

Ref<Rect> rect(Group& parent, double x, double y, double w, double h, Color color, double radius) {
    Ref<Rect> rect = parent.add<Rect>(w, h, radius);
    place(rect, x, y);
    rect->fill = color;
    return rect;
}

Ref<Label> label(Group& parent, const std::string& text, double x, double y, const LabelOptions& options) {
    theme::TypeStyle style = options.style.value_or(theme::TypeStyle{});
    Align align = options.align.value_or(Align::START);
    Ref<Label> label =
        parent.add<Label>(text, engine::TextStyle{.font = options.font.empty() ? style.font : options.font,
                                                  .size = options.size > 0 ? options.size : style.size,
                                                  .wrap = options.width,
                                                  .align = align});
    Color color = options.color.value_or(style.color.value_or(theme::color::text));
    label->fill = options.alpha ? color.withAlpha(*options.alpha) : color;
    place(label, x, y, options.centred ? 0.5 : options.anchorX, options.centred ? 0.5 : options.anchorY);
    if (options.fit > 0) {
        constexpr double SMALLEST = 9;
        bool name = label->text.get() == text; // or English: names lose their end before they fill two lines
        engine::Fit fit{.width = options.fit, .smallest = SMALLEST, .step = 0.5};
        if (!name) {
            const double size = label->size;
            engine::fitText(label, fit);
            if (label->width() > fit.width && inTwoSmallLines(label, fit.width, size)) return label;
        }
        fit.ending = "…";
        engine::fitText(label, fit);
    }
    return label;
}

Ref<Label> bullet(Group& parent, const std::string& text, double x, double y, double width, Color mark,
                  LabelOptions options) {
    constexpr double INDENT = 16;
    bool right = i18n::isRTL();
    label(parent, "•", right ? x + width : x, y,
          {.font = theme::font::bold, .size = 14, .color = mark, .anchorX = right ? 1.0 : 0.0});
    options.width = width - INDENT;
    return label(parent, text, right ? x : x + INDENT, y, options);
}

void shrink(Label& label, double width, double smallest, double step) {
    const double size = label.size;
    engine::fitText(label, {.width = width, .smallest = smallest, .step = step});
    // Where the play area was made narrow, small letters beat lost ones, and lost ones beat a neighbour's.
    constexpr double TINIEST = 7;
    if (width <= 0 || label.width() <= width) return;
    engine::fitText(label, {.width = width, .smallest = std::min(smallest, TINIEST), .step = 0.5});
    if (label.width() > width && !inTwoSmallLines(label, width, size))
        engine::fitText(label, {.width = width, .smallest = label.size, .ending = "…"});
}

// ---- touch

void onTap(Ref<Object> object, Handler handler, Ref<Object> scaled) {
    constexpr double PRESSED_SCALE = 0.86, PRESSED_ALPHA = 0.6;
    double rest = object->alpha;
    bool scales = bool(scaled);
    auto pressed = std::make_shared<bool>(false);
    auto press = [=] {
        if (scales) {
            engine::cancelMotions(scaled);
            engine::move(scaled, {.xScale = PRESSED_SCALE, .yScale = PRESSED_SCALE},
                         {.time = 90, .easing = ease::outQuad});
        } else {
            engine::cancelMotions(object);
            object->alpha = PRESSED_ALPHA * rest;
        }
    };
    auto release = [=] {
        if (scales)
            engine::move(scaled, {.xScale = 1, .yScale = 1}, {.time = 260, .easing = ease::outBack});
        else
            engine::move(object, {.alpha = rest}, {.time = 120, .easing = ease::outQuad});
    };
    object->onTouch([=](const engine::Touch& touch) {
        if (touch.phase == engine::Touch::BEGAN) {
            *pressed = true;
            press();
        } else if (touch.phase != engine::Touch::MOVED && *pressed) {
            *pressed = false;
            release();
        }
        return false;
    });
    object->onTap([=](const engine::Tap&) {
        // Shown again, since the finger may have been too quick to see anything.
        *pressed = false;
        if (scales) {
            engine::cancelMotions(scaled);
            scaled->xScale = PRESSED_SCALE;
            scaled->yScale = PRESSED_SCALE;
        } else {
            engine::cancelMotions(object);
            object->alpha = PRESSED_ALPHA * rest;
        }
        release();
        if (handler) handler();
        return true;
    });
}

Ref<Rect> tapArea(Group& parent, double x, double y, double w, double h, Handler handler, Ref<Object> scaled) {
    Ref<Rect> area = rect(parent, x, y, w, h, INVISIBLE);
    onTap(area, std::move(handler), scaled);
    return area;
}

void holdForAnswer() { engine::scenes::holdTaps(450); }

Handler twice(Ref<Label> caption, Handler handler, std::string question) {
    return [=, asked = std::make_shared<bool>(false)] {
        if (*asked) return handler();
        *asked = true;
        if (caption) {
            double room = caption->width();
            caption->text = i18n::tr(question);
            shrink(*caption, std::max(room, 80.0), 9);
            functions::shake(caption);
        }
        holdForAnswer();
    };
}

void haptic() {
    if (globals.haptics) engine::device::vibrate();
}

// ---- grounds

// Plain grounds catch the light of the room from above, and keep a fine edge of it.
static void light(Rect& body, Color color) {
    constexpr Color ROOM{0.42, 0.3, 0.62};
    constexpr double WARMTH = 0.13;
    auto lit = [&](double part) {
        return Color{color.r + (ROOM.r - color.r) * part, color.g + (ROOM.g - color.g) * part,
                     color.b + (ROOM.b - color.b) * part, color.a};
    };
    body.fill = Gradient{lit(WARMTH), lit(0.3 * WARMTH)};
    body.stroke =
        Stroke{.paint = Gradient{engine::WHITE.withAlpha(0.13), engine::WHITE.withAlpha(0.03)}, .width = 1};
}

Ref<Rect> surface(Group& parent, double x, double y, double w, double h, const SurfaceOptions& options) {
    if (options.shadow)
        for (int layer = 1; layer <= 3; layer++) {
            double spread = 2 * layer;
            rect(parent, x - spread / 2, y + spread, w + spread, h + spread / 2, engine::BLACK.withAlpha(0.1),
                 options.radius + spread);
        }
    Ref<Rect> body = parent.add<Rect>(w, h, options.radius);
    place(body, x, y);
    if (const Color* color = std::get_if<Color>(&options.paint)) {
        body->fill = color->withAlpha(options.alpha.value_or(color->a));
        if (*color == theme::color::surface || *color == theme::color::surfaceRaised)
            light(*body, color->withAlpha(options.alpha.value_or(color->a)));
    } else {
        body->fill = options.paint;
        if (options.alpha) body->alpha = *options.alpha;
    }
    return body;
}

Ref<Rect> card(Group& parent, double x, double y, double w, double h, Color color) {
    return rect(parent, x, y, w, h, color, theme::radius::card);
}

Glass glass(Group& parent, double x, double y, double w, double h, const GlassOptions& options) {
    static int panels = 0; // so that neighbours show different slices of the sheen
    panels++;
    Glass glass{.group = parent.add<Group>()};
    glass.group->x = x;
    glass.group->y = y;
    double radius = options.radius;
    if (options.shadow) {
        int layers = options.soft ? 2 : 4;
        double step = options.soft ? 2 : 3, alpha = options.soft ? 0.12 : 0.1;
        for (int layer = 1; layer <= layers; layer++) {
            double spread = layer * step;
            rect(glass.group, -spread / 2, 0.6 * spread, w + spread, h + spread, engine::BLACK.withAlpha(alpha),
                 radius + spread / 2);
        }
    }
    glass.ground = rect(glass.group, 0, 0, w, h, theme::color::glass, radius);

    bool tinted = !std::holds_alternative<std::monostate>(options.tint);
    if (const Color* color = std::get_if<Color>(&options.tint)) {
        glass.ground = rect(glass.group, 0, 0, w, h, color->withAlpha(options.tintAlpha.value_or(0.85)), radius);
    } else if (tinted) {
        glass.ground = rect(glass.group, 0, 0, w, h, engine::WHITE, radius);
        glass.ground->fill = options.tint;
        glass.ground->alpha = options.tintAlpha.value_or(1);
    }

    Ref<Rect> light = rect(glass.group, 0, 0, w, h, engine::WHITE, radius);
    engine::PictureFill streaks{.file = "images/ui/glass_light.png"};
    double aspect = w / std::max(1.0, h);
    if (aspect > 1) streaks.offsetY = (std::fmod(panels * 0.37, 1) - 0.5) * (1 - 1 / aspect);
    light->fill = streaks;
    light->blend = Blend::ADD;
    light->alpha = tinted ? 0.28 : 0.38;

    glass.sheen = rect(glass.group, 0, 0, w, h, engine::WHITE, radius);
    glass.sheen->fill = Gradient{theme::color::glassSheen, theme::color::glassSheen.withAlpha(0)};

    constexpr double INSET = 0.75;
    Ref<Rect> rim =
        rect(glass.group, INSET, INSET, w - 2 * INSET, h - 2 * INSET, engine::WHITE, std::max(0.0, radius - INSET));
    rim->fill = Paint{};
    rim->stroke =
        Stroke{.paint = Gradient{engine::WHITE.withAlpha(0.5), engine::WHITE.withAlpha(0.12)}, .width = 2 * INSET};
    return glass;
}

// ---- buttons and controls

Button button(Group& parent, const ButtonOptions& options) {
    double w = options.width, h = options.height;
    double radius = options.radius.value_or(std::min(theme::radius::button, h / 2));
    GlassOptions ground{.radius = radius, .shadow = !options.disabled, .soft = true};
    Color caption = theme::color::text;
    bool plain = false;
    if (options.disabled) {
        ground.tint = theme::color::disabled;
        ground.tintAlpha = 0.55;
        caption = theme::color::text.withAlpha(0.3); // the tertiary label's grey, but also on light glass
    } else {
        switch (options.style) {
        case ButtonStyle::PRIMARY:
            ground.tint = Gradient{theme::color::hot, theme::color::hotDark, Toward::RIGHT};
            break;
        case ButtonStyle::FILLED:
            ground.tint = theme::color::tint;
            ground.tintAlpha = 0.62;
            break;
        case ButtonStyle::SECONDARY:
            ground.tint = theme::color::tint;
            ground.tintAlpha = 0.16;
            caption = theme::color::tint;
            break;
        case ButtonStyle::PLAIN:
            plain = true;
            caption = theme::color::tint;
            break;
        case ButtonStyle::DESTRUCTIVE: caption = theme::color::bad; break;
        case ButtonStyle::GHOST: break;
        }
    }

    Button button{.group = parent.add<Group>()};
    button.group->x = options.left;
    button.group->y = options.top;
    button.background =
        plain ? rect(button.group, 0, 0, w, h, INVISIBLE, radius) : glass(button.group, 0, 0, w, h, ground).ground;
    button.caption =
        label(button.group, options.label, w / 2, h / 2,
              {.font = theme::font::semi, .size = options.size, .color = caption, .anchorX = 0.5, .anchorY = 0.5});
    shrink(button.caption, w - 12, 9, 0.5);
    if (const Handler& handler = options.disabled ? options.onDisabledTap : options.onTap)
        onTap(button.background, options.twice ? twice(button.caption, handler) : handler);
    return button;
}

Segmented segmented(Group& parent, const SegmentedOptions& options) {
    constexpr Color THUMB{0.388, 0.388, 0.4};
    constexpr double INSET = 2;
    Segmented control{.group = parent.add<Group>()};
    if (options.items.empty()) return control;
    control.group->x = options.left;
    control.group->y = options.top;
    double h = options.height, segment = options.width / options.items.size();
    rect(control.group, 0, 0, options.width, h, theme::color::fill, h / 2);
    control.thumb = rect(control.group, options.selected * segment + INSET, INSET, segment - 2 * INSET,
                         h - 2 * INSET, THUMB, (h - 2 * INSET) / 2);
    for (size_t i = 0; i < options.items.size(); i++) {
        bool selected = i == options.selected;
        Ref<Label> caption = label(control.group, options.items[i], (i + 0.5) * segment, h / 2,
                                   {.font = selected ? theme::font::semi : theme::font::medium,
                                    .size = 13,
                                    .color = selected ? theme::color::label : theme::color::secondaryLabel,
                                    .anchorX = 0.5,
                                    .anchorY = 0.5});
        shrink(caption, segment - 8, 9);
        control.labels.push_back(caption);
    }
    even(control.labels);
    auto chosen = std::make_shared<size_t>(options.selected);
    for (size_t i = 0; i < options.items.size(); i++) {
        Ref<Rect> area = rect(control.group, i * segment, 0, segment, h, INVISIBLE);
        area->onTap([=, onSelect = options.onSelect](const engine::Tap&) {
            if (i != *chosen) {
                engine::move(control.thumb, {.x = i * segment + INSET}, {.time = 260, .easing = ease::outQuart});
                control.labels[*chosen]->fill = theme::color::secondaryLabel;
                control.labels[i]->fill = theme::color::label;
                *chosen = i;
            }
            if (onSelect) onSelect(i);
            return true;
        });
    }
    return control;
}

void toggle(Group& parent, double right, double middle, bool on, bool moves) {
    constexpr double WIDTH = 46, HEIGHT = 27, TRAVEL = WIDTH - HEIGHT;
    Ref<Rect> track = rect(parent, right - WIDTH, middle - HEIGHT / 2, WIDTH, HEIGHT,
                           on ? theme::color::accent : theme::color::fill, HEIGHT / 2);
    track->takesTouches = false;
    Ref<Circle> knob = parent.add<Circle>(HEIGHT / 2 - 2.5);
    knob->takesTouches = false;
    double off = right - WIDTH + HEIGHT / 2, to = on ? off + TRAVEL : off;
    knob->y = middle;
    knob->x = to;
    if (!moves || !motion::enabled()) return;
    knob->x = on ? off : off + TRAVEL;
    engine::move(knob, {.x = to}, {.time = 180, .easing = ease::outQuart});
}

Back roundBack(Group& parent, double x, double y, Handler onTap) {
    Back back;
    back.area = tapArea(parent, x - 6, y - 4, theme::space::tap, theme::space::tap, std::move(onTap));
    back.area->name = "back";
    back.glyph = angle(parent, x + 15, y + 18, 4.25, 3, true, theme::color::tint);
    return back;
}

Back backButton(Group& parent, Handler onTap) {
    theme::ScreenRect screen = theme::screen();
    return roundBack(parent, screen.left + theme::space::margin, screen.top + theme::space::sm, std::move(onTap));
}

Ref<Group> chevron(Group& parent, double x, double y, Color color, double scale) {
    return angle(parent, x, y, 2.5 * scale, 2 * scale, false, color);
}

// ---- small displays

StatTile statTile(Group& parent, double x, double y, double w, double h, const std::string& value,
                  const std::string& caption, const StatTileOptions& options) {
    constexpr double INSET = 14;
    StatTile tile;
    tile.surface = surface(parent, x, y, w, h,
                           {.radius = theme::radius::group, .paint = theme::color::secondaryGroupedBackground});
    tile.value = label(parent, value, x + INSET, y + h / 2 - 9,
                       {.style = options.valueStyle, .color = options.tint, .anchorY = 0.5});
    shrink(tile.value, w - 2 * INSET, 12);
    tile.caption =
        label(parent, caption, x + INSET, y + h / 2 + 15, {.style = theme::type::footnote, .anchorY = 0.5});
    if (options.onTap) onTap(tile.surface, options.onTap);
    return tile;
}

Chip chip(Group& parent, const std::string& text, double x, double y, Color color) {
    Chip chip;
    chip.pill = rect(parent, x, y, 0, 22, color, theme::radius::chip);
    chip.label = label(parent, text, x + 8, y + 5, {.font = theme::font::bold, .size = 11});
    chip.width = chip.label->width() + 16;
    chip.pill->w = chip.width;
    return chip;
}

ProgressBar progressBar(Group& parent, double x, double y, double w, double h, double fraction, Color color) {
    fraction = std::clamp(fraction, 0.0, 1.0);
    ProgressBar progress{.track = rect(parent, x, y, w, h, theme::color::fill, h / 2)};
    if (fraction > 0) progress.bar = rect(parent, x, y, std::max(h, w * fraction), h, color, h / 2);
    return progress;
}

static Ref<Group> lastToast;

Ref<Group> toasted() { return lastToast; }

Ref<Group> toast(Group& parent, const std::string& text, Kind kind) {
    constexpr double SHOWN_MS = 2400, INSET = 12;
    theme::ScreenRect screen = theme::screen();
    double width = screen.width - 2 * theme::space::margin;
    if (lastToast) lastToast->remove();
    Ref<Group> toast = lastToast = parent.add<Group>();
    Ref<Label> message =
        label(toast, text, INSET, 10, {.font = theme::font::semi, .size = 13, .width = width - 2 * INSET});
    double height = message->height() + 20;
    GlassOptions ground{.radius = std::min(20.0, height / 2)};
    if (kind != Kind::INFO) {
        ground.tint = kind == Kind::GOOD ? theme::color::good : theme::color::bad;
        ground.tintAlpha = 0.55;
    }
    glass(toast, 0, 0, width, height, ground).group->toBack();

    double y = screen.bottom - 24 - height;
    toast->x = screen.left + theme::space::margin;
    toast->y = motion::enabled() ? y + 14 : y;
    toast->alpha = 0;
    // The scene that asked for it may be gone: a screen that was drawn anew says what was done.
    constexpr engine::Owner OWNER = engine::Owner::NONE;
    engine::move(toast, {.y = y, .alpha = 1}, {.time = 320, .easing = ease::outQuart, .owner = OWNER});
    engine::move(
        toast, {.alpha = 0},
        {.time = 300, .delay = SHOWN_MS, .easing = ease::linear, .done = [=] { toast->remove(); }, .owner = OWNER});
    return toast;
}

} // namespace game::ui::kit

namespace game::ui {

void fit::inTwoLines(Label& label, double width, double height, double smallest) {
    constexpr double SMALLER = 0.8; // that much is hardly seen in one line
    std::string words = label.text;
    if (label.width() * SMALLER <= width || words.find(' ') == std::string::npos)
        return engine::fitText(label, {.width = width, .smallest = smallest, .step = 0.5, .ending = "…"});
    if (double longest = kit::longestWord(label); longest > width)
        label.size = std::max(7.0, std::floor(2 * label.size * width / longest) / 2);
    kit::wrap(label, width);
    engine::fitText(label, {.height = height, .smallest = smallest, .step = 0.5, .ending = "…"});
}

void fit::cut(Label& label, double width) {
    if (label.width() <= width) return;
    const std::string words = label.text;
    auto show = [&](size_t letters) { label.text = engine::utf8::cut(words, letters) + "…"; };
    size_t fits = 0, tooMany = engine::utf8::count(words);
    while (tooMany - fits > 1) {
        size_t middle = (fits + tooMany) / 2;
        show(middle);
        (label.width() <= width ? fits : tooMany) = middle;
    }
    show(fits);
}

void fit::keepParts(Label& label) {
    const engine::TextStyle line{.font = label.font, .size = label.size};
    std::string rest = label.text, whole, last;
    const std::string between = rest.find(" · ") == std::string::npos ? "·" : " · "; // Chinese needs no blanks
    while (!rest.empty() && label.wrap > 0) {
        const size_t end = std::min(rest.find(between), rest.size());
        const std::string part = rest.substr(0, end);
        rest.erase(0, end + (end < rest.size() ? between.size() : 0));
        const std::string joined = last.empty() ? part : last + between + part;
        if (!last.empty() && engine::measure(joined, line).width > label.wrap) {
            whole += last + "\n";
            last = part;
        } else {
            last = joined;
        }
    }
    if (!whole.empty()) label.text = whole + last;
}

void fit::balance(Label& label) {
    constexpr double NARROWEST = 120, STEP = 8;
    const double high = label.height();
    for (double wrap = label.wrap; wrap > NARROWEST; wrap -= STEP) {
        const double before = label.wrap;
        label.wrap = wrap;
        if (label.height() <= high + 1) continue;
        label.wrap = before;
        return;
    }
}

} // namespace game::ui
