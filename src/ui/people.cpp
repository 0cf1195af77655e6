#include "ui/people.h"

#include "core/i18n/i18n.h"
#include "engine/app.h"
#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "ui/appkit.h"
#include "ui/icons.h"
#include "ui/motion.h"
#include "ui/photo.h"

#include <algorithm>
#include <cmath>

namespace game::ui::people {

namespace font = theme::font;
using engine::BLACK;
using engine::WHITE;

const Gradient TONES[8] = {{{0.98, 0.55, 0.3}, {0.62, 0.18, 0.52}}, {{0.25, 0.7, 0.95}, {0.1, 0.25, 0.6}},
                           {{0.3, 0.8, 0.55}, {0.05, 0.35, 0.4}},   {{0.95, 0.8, 0.3}, {0.85, 0.35, 0.2}},
                           {{0.75, 0.5, 0.95}, {0.25, 0.15, 0.55}}, {{0.95, 0.45, 0.6}, {0.45, 0.1, 0.3}},
                           {{0.55, 0.6, 0.7}, {0.15, 0.18, 0.25}},  {{0.4, 0.85, 0.85}, {0.1, 0.4, 0.55}}};

namespace {

int64_t seedOf(const std::string& name) {
    int64_t seed = 0;
    for (unsigned char c : name) seed = (seed * 31 + c) % 100003;
    return seed;
}

Ref<Label> fitted(Ref<Label> label, double width, double smallest) {
    engine::fitText(
        label, {.width = width, .smallest = smallest > 0 ? smallest : label->size, .step = 0.5, .ending = "…"});
    return label;
}

} // namespace

Ref<Circle> avatar(Group& parent, double x, double y, double size, const Avatar& person) {
    if (person.ring != Paint{}) {
        Ref<Circle> ring = parent.add<Circle>(size / 2 + 3.5);
        ring->x = x;
        ring->y = y;
        ring->fill = Color{0, 0, 0, 0};
        ring->stroke = engine::Stroke{.paint = person.ring, .width = 2};
    }
    Ref<Circle> circle = parent.add<Circle>(size / 2);
    circle->x = x;
    circle->y = y;
    Paint own = person.picture.empty() ? Paint{} : photo::paint(person.picture);
    if (own != Paint{}) {
        circle->fill = own;
    } else {
        Color tone = appkit::AppSkin::toneOf(seedOf(person.name));
        circle->fill = person.ground != Paint{}
                           ? person.ground
                           : Paint(Gradient{tone, {tone.r * 0.45, tone.g * 0.45, tone.b * 0.45}});
        if (person.draw)
            person.draw(parent, x, y, size);
        else
            // Initials stay as they are in every language.
            kit::label(
                parent, "", x, y,
                {.font = font::black, .size = size * 0.36, .color = person.ink, .anchorX = 0.5, .anchorY = 0.5})
                ->text = appkit::initials(person.name);
    }
    if (person.onTap) kit::onTap(circle, person.onTap);
    return circle;
}

double name(Group& parent, double x, double middle, const Name& options) {
    double tick = options.verified ? options.size + 4 : 0;
    Ref<Label> label = kit::label(
        parent, "", x, middle, {.font = font::semi, .size = options.size, .color = options.color, .anchorY = 0.5});
    label->text = options.text; // nobody's name is translated
    if (options.width > 0) fitted(label, options.width - tick, options.smallest);
    x += label->width();
    if (options.verified)
        icons::draw(parent, "verified", x + 3 + options.size / 2, middle, options.size, theme::brand::x::blue);
    return x + tick;
}

double mark(Group& parent, double x, double middle, const Mark& options) {
    constexpr double GAP = 5, AREA = 36;
    Ref<Group> place = parent.add<Group>();
    place->x = x + options.size / 2;
    place->y = middle;
    Ref<Label> count = kit::label(parent, "", x + options.size + GAP, middle,
                                  {.font = font::medium, .size = options.countSize, .anchorY = 0.5});
    auto on = std::make_shared<bool>(options.on);
    auto draw = [=] {
        place->clear();
        Color color = *on ? options.lit : options.dim;
        icons::draw(place, *on && !options.given.empty() ? options.given : options.icon, 0, 0, options.size, color);
        int64_t all = options.others + (*on ? 1 : 0);
        count->text = options.count && (all > 0 || options.zero) ? i18n::tr(options.count(all)) : std::string();
        count->fill = color;
        count->size = options.countSize;
        if (options.room > 0) kit::shrink(count, options.room, 7, 0.5);
    };
    draw();
    if (options.onChange)
        kit::tapArea(
            parent, x - 8, middle - AREA / 2, options.size + 16 + std::max(12.0, count->width()), AREA,
            [=, onChange = options.onChange] {
                *on = !*on;
                draw();
                if (*on) motion::pop(place, 1.5, 260);
                onChange(*on);
            },
            place);
    return x + options.size + GAP + count->width();
}

double entry(Group& parent, double y, double width, const Entry& options) {
    constexpr double PAD = 10, GAP = 10, LEAST = 2;
    Ref<Rect> ground = kit::rect(parent, 0, y, width, 1, options.ground.value_or(Color{0, 0, 0, 0.01}), 12);
    double left = PAD + options.size + GAP, room = width - left - PAD - options.reserve, at = y + PAD;
    if (!options.head.empty()) {
        double tick = options.verified ? 18 : 0;
        Ref<Label> head =
            kit::label(parent, options.head, left, at, {.font = font::semi, .size = 14, .width = room - tick});
        if (options.verified)
            icons::draw(parent, "verified", left + head->width() + 10, at + 9, 14, theme::brand::x::blue);
        at += head->height() + LEAST;
    }
    if (!options.text.empty())
        at += kit::label(parent, options.text, left, at, {.size = 14, .width = room})->height() + LEAST;
    if (!options.foot.empty())
        at +=
            kit::label(parent, options.foot, left, at, {.size = 12, .color = theme::color::textDim, .width = room})
                ->height();
    double bottom = std::max(at, y + PAD + options.size) + PAD;
    ground->h = bottom - y;
    avatar(parent, PAD + options.size / 2, y + PAD + options.size / 2, options.size, options.avatar);
    if (options.onTap) kit::onTap(ground, options.onTap);
    return bottom;
}

double messages(Group& parent, double y, double width, const std::vector<Message>& all, const Bubbles& look) {
    constexpr double PAD_X = 13, PAD_Y = 9, CLOSE = 3, APART = 10, FACE = 28;
    double indent = look.avatar ? FACE + 8 : 0;
    for (size_t i = 0; i < all.size(); i++) {
        const Message& message = all[i];
        bool last = i + 1 == all.size() || all[i + 1].mine != message.mine;
        double most = std::floor(width * look.widest) - 2 * PAD_X;
        Ref<Rect> bubble = kit::rect(parent, 0, y, 0, 0, WHITE, 18);
        bubble->fill = message.mine ? look.mine : look.theirs;
        Ref<Label> text = kit::label(parent, message.text, 0, y + PAD_Y,
                                     {.size = 15, .color = message.mine ? look.mineInk : look.theirsInk});
        if (text->width() > most) text->wrap = most;
        bubble->w = text->width() + 2 * PAD_X;
        bubble->h = text->height() + 2 * PAD_Y;
        bubble->x = message.mine ? width - double(bubble->w) : indent;
        text->x = bubble->x + PAD_X;
        if (look.tail) {
            constexpr double CORNER = 18;
            double x = message.mine ? width - CORNER : indent;
            kit::rect(parent, x, y + double(bubble->h) - CORNER, CORNER, CORNER, WHITE, 4)->fill = bubble->fill;
            text->toFront();
        }
        if (last && !message.mine && look.avatar)
            avatar(parent, FACE / 2, y + double(bubble->h) - FACE / 2, FACE, *look.avatar);
        y += double(bubble->h) + (last ? APART : CLOSE);
    }
    return y;
}

Ref<engine::TextField> writing(Group& parent, double bottom, const Writing& options) {
    constexpr double BOX = 38;
    theme::ScreenRect screen = theme::screen();
    double top = bottom - WRITING_HEIGHT, left = screen.left + 12, width = screen.width - 24;
    kit::rect(parent, screen.left, top, screen.width, std::max(screen.fullBottom, bottom) - top, options.ground)
        ->onTap([](const engine::Tap&) { return true; });
    kit::rect(parent, screen.left, top, screen.width, 0.5, WHITE.withAlpha(0.12));
    if (options.avatar) {
        avatar(parent, left + BOX / 2, top + 9 + BOX / 2, BOX - 4, *options.avatar);
        left += BOX + 8;
        width -= BOX + 8;
    }
    kit::rect(parent, left, top + 9, width, BOX, WHITE.withAlpha(0.09), BOX / 2);
    Ref<Label> send =
        kit::label(parent, options.send, left + width - 14, top + 9 + BOX / 2,
                   {.font = font::semi, .size = 15, .color = options.accent, .anchorX = 1, .anchorY = 0.5});
    double button = send->width() + 28;
    Ref<engine::TextField> field = parent.add<engine::TextField>(
        width - 16 - button, BOX,
        engine::FieldOptions{
            .placeholder = options.placeholder, .font = font::regular, .size = 15, .most = options.most});
    field->anchorX = 0;
    field->anchorY = 0;
    field->x = left + 16;
    field->y = top + 9;
    send->alpha = 0.4;
    field->onChanged = [=](const std::string& text) { send->alpha = text.empty() ? 0.4 : 1; };
    auto submit = [=, onSend = options.onSend, blank = options.blank] {
        if (!field || (!blank && engine::utf8::trim(field->text()).empty())) return;
        if (!onSend || !onSend(field->text()) || !field) return;
        field->setText("");
        if (send) send->alpha = 0.4;
    };
    field->onSubmitted = submit;
    kit::tapArea(parent, left + width - button, top, button, WRITING_HEIGHT, submit, send);
    return field;
}

// ---- stories

namespace {

// All that runs while they are shown; it ends with their group.
struct Show {
    Stories options;
    Ref<Group> group, slide;
    std::vector<Ref<Rect>> bars;
    size_t index = 0;
    double begun = 0, rested = 0; // running milliseconds; how long a finger has held this one
    bool held = false;
    double barWidth = 0;
};

void turn(const std::shared_ptr<Show>& show, size_t index);

void end(const std::shared_ptr<Show>& show, const kit::Handler& then) {
    kit::Handler work = then;
    if (show->group) show->group->remove();
    if (work) work();
}

void go(const std::shared_ptr<Show>& show, int by) {
    if (by > 0 && show->index + 1 >= show->options.count) return end(show, show->options.onEnd);
    if (by < 0 && show->index == 0 && show->options.onBack) return end(show, show->options.onBack);
    turn(show, by < 0 && show->index == 0 ? 0 : size_t(int64_t(show->index) + by));
}

void turn(const std::shared_ptr<Show>& show, size_t index) {
    theme::ScreenRect screen = theme::screen();
    show->index = index;
    show->begun = engine::clock::running();
    show->rested = 0;
    for (size_t i = 0; i < show->bars.size(); i++) show->bars[i]->w = i < index ? show->barWidth : 0;
    show->slide->clear();
    Group& slide = show->slide;
    Slide now = show->options.slide(index);
    Ref<Rect> ground = kit::rect(slide, screen.left, screen.fullTop, screen.width, screen.fullHeight, BLACK);
    ground->fill = now.ground;
    if (Paint own = now.picture.empty() ? Paint{} : photo::paint(now.picture); own != Paint{}) ground->fill = own;
    double top = screen.top + 38, left = screen.left + 16;
    avatar(slide, left + 17, top, 34, now.avatar);
    double behind = name(slide, left + 43, top, {.text = now.author, .width = screen.width - 150, .size = 15});
    if (!now.foot.empty())
        kit::label(slide, now.foot, behind + 8, top, {.size = 13, .color = WHITE.withAlpha(0.7), .anchorY = 0.5});
    constexpr double SCENE = 240, APART = 56; // its side; from its edge to the text's middle
    double middle = screen.centerY;
    if (now.scene) {
        middle += SCENE / 2;
        now.scene(slide, screen.centerX, middle - APART - SCENE / 2, SCENE);
    }
    Ref<Image> icon;
    if (!now.scene) icon = icons::draw(slide, now.icon, screen.centerX, middle - 104, 110, WHITE.withAlpha(0.5));
    Ref<Label> text = kit::label(slide, now.text, screen.centerX, middle,
                                 {.font = font::black,
                                  .size = 26,
                                  .width = screen.width - 64,
                                  .align = Align::CENTER,
                                  .anchorX = 0.5,
                                  .anchorY = 0.5});
    engine::fitText(text,
                    {.height = now.scene ? 2 * APART - 16 : screen.height * 0.4, .smallest = 14, .ending = "…"});
    if (icon) icon->y = std::min(middle - 104, middle - text->height() / 2 - 68); // above long ones, too
}

} // namespace

Ref<Group> stories(Group& view, const Stories& options) {
    constexpr double GAP = 4;
    auto show = std::make_shared<Show>();
    show->options = options;
    theme::ScreenRect screen = theme::screen();
    show->group = view.add<Group>();
    if (options.count == 0) {
        end(show, options.onEnd);
        return {};
    }
    Group& group = show->group;
    kit::rect(group, screen.left, screen.fullTop, screen.width, screen.fullHeight, BLACK);
    show->slide = group.add<Group>();
    show->slide->takesTouches = false;

    // A held finger stops the film, a short one turns the page.
    Ref<Rect> area =
        kit::rect(group, screen.left, screen.fullTop, screen.width, screen.fullHeight, BLACK.withAlpha(0.01));
    area->onTouch([=](const engine::Touch& touch) {
        double now = engine::clock::running();
        if (touch.phase == engine::Touch::BEGAN) {
            show->held = true;
            show->rested -= now;
        } else if (touch.phase != engine::Touch::MOVED && show->held) {
            show->held = false;
            show->rested += now;
        }
        return true;
    });
    area->onTap([=](const engine::Tap& tap) {
        go(show, tap.x < screen.left + screen.width * 0.3 ? -1 : 1);
        return true;
    });

    show->barWidth = (screen.width - 24 - GAP * double(options.count - 1)) / double(options.count);
    for (size_t i = 0; i < options.count; i++) {
        double x = screen.left + 12 + double(i) * (show->barWidth + GAP);
        kit::rect(group, x, screen.top + 10, show->barWidth, 2.5, WHITE.withAlpha(0.3), 1.2);
        show->bars.push_back(kit::rect(group, x, screen.top + 10, 0, 2.5, WHITE, 1.2));
    }
    Ref<Image> cross = icons::draw(group, "close", screen.right - 26, screen.top + 38, 22);
    kit::tapArea(
        group, screen.right - 52, screen.top + 14, 52, 48, [=] { end(show, show->options.onClose); }, cross)
        ->name = "back";
    if (options.onAnswer) {
        double y = screen.bottom - 58;
        Ref<Rect> line = kit::rect(group, screen.left + 16, y, screen.width - 32, 42, BLACK.withAlpha(0.25), 21);
        line->stroke = engine::Stroke{.paint = WHITE.withAlpha(0.5), .width = 1};
        kit::label(group, "Send message", screen.left + 34, y + 21,
                   {.size = 15, .color = WHITE.withAlpha(0.9), .anchorY = 0.5});
        kit::onTap(line, [=] { end(show, show->options.onAnswer); });
    }

    turn(show, std::min(options.first, options.count - 1));
    engine::eachFrame([=](double now) {
        if (!show->group) return false;
        if (show->held) return true;
        double part = (now - show->begun - show->rested) / show->options.milliseconds;
        if (part >= 1)
            go(show, 1);
        else
            show->bars[show->index]->w = show->barWidth * std::max(0.0, part);
        return bool(show->group);
    });
    return show->group;
}

} // namespace game::ui::people
