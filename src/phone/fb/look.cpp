#include "phone/fb/look.h"

#include "engine/base/utf8.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "ui/icons.h"
#include "ui/people.h"

#include <algorithm>
#include <cmath>

namespace game::fb::look {

using namespace game::ui;
using engine::WHITE;
using kit::label;
using kit::rect;
namespace font = theme::font;
namespace utf8 = engine::utf8;

std::string initials(const std::string& name) {
    std::string initials;
    bool inside = false;
    for (size_t i = 0; i < name.size(); i++) {
        auto c = static_cast<unsigned char>(name[i]);
        // Whatever isn't ASCII is taken for a letter of another script.
        bool letter = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c >= 0x80;
        if (letter && !inside && utf8::count(initials) < 2)
            initials += utf8::cut(std::string_view(name).substr(i), 1);
        inside = letter;
    }
    return initials.empty() ? "?" : utf8::upper(initials);
}

int hours(int64_t newer) { return int(std::min<int64_t>(newer, DAY - 2)) + 1; }

std::string age(int abs, int now, int hours) {
    constexpr int YEAR = 48;
    int weeks = now - abs;
    if (weeks <= 0) return hours > 0 ? std::to_string(hours) + "h" : "Just now";
    return weeks >= YEAR ? std::to_string(weeks / YEAR) + "y" : std::to_string(weeks) + "w";
}

Color faceTone(int64_t account) {
    constexpr Color TONES[] = {{0.95, 0.55, 0.35}, {0.35, 0.6, 0.95}, {0.55, 0.8, 0.45}, {0.8, 0.45, 0.85},
                               {0.95, 0.75, 0.3},  {0.4, 0.8, 0.8},   {0.9, 0.45, 0.55}};
    return TONES[size_t(account % 7)];
}

Gradient tone(int64_t number) { return people::TONES[number >= 1 && number <= 8 ? size_t(number - 1) : 0]; }

const Reaction* reaction(std::string_view key) {
    auto found = std::ranges::find(REACTIONS, key, [](const Reaction& reaction) { return reaction.key; });
    return found == std::end(REACTIONS) ? nullptr : &*found;
}

// ---- emblems

namespace {

struct Face { // around (x, y), in parts of its size
    Group& parent;
    double x, y, size;

    Ref<Circle> disc(double dx, double dy, double radius, const Paint& paint) const {
        Ref<Circle> disc = parent.add<Circle>(radius * size);
        disc->x = x + dx * size;
        disc->y = y + dy * size;
        disc->fill = paint;
        return disc;
    }
    void arc(double dy, double inner, double outer, double start, double end, Color color) const {
        Ref<engine::Arc> arc = parent.add<engine::Arc>(inner * size, outer * size, start, end);
        arc->x = x;
        arc->y = y + dy * size;
        arc->fill = color;
    }
    void line(std::vector<engine::Point> points, double width, Color color) const {
        for (engine::Point& point : points) point = {x + point.x * size, y + point.y * size};
        parent.add<engine::Polyline>(std::move(points), engine::Stroke{.paint = color, .width = width * size});
    }
};

} // namespace

void emblem(Group& parent, double x, double y, double size, std::string_view key) {
    constexpr Color YELLOW{1, 0.8, 0.25}, DARK{0.24, 0.15, 0.08};
    Face face{parent, x, y, size};
    if (key == "like" || key == "love") {
        bool like = key == "like";
        face.disc(0, 0, 0.5,
                  like ? Gradient{{0.2, 0.55, 1}, {0, 0.35, 0.95}} : Gradient{{1, 0.35, 0.45}, {0.9, 0.1, 0.25}});
        icons::draw(parent, like ? "thumbs-up" : "heart-fill", x, y + (like ? 0 : 0.02) * size, 0.62 * size);
        return;
    }
    face.disc(0, 0, 0.5, key == "angry" ? Paint(Gradient{{0.95, 0.35, 0.2}, YELLOW}) : Paint(YELLOW));
    double eye = key == "wow" ? 0.085 : 0.06, height = key == "wow" ? -0.1 : key == "angry" ? 0.02 : -0.08;
    for (double side : {-0.17, 0.17}) face.disc(side, height, eye, DARK);
    if (key == "haha") {
        face.arc(0.05, 0, 0.29, 90, 270, DARK);
        face.arc(0.05, 0.19, 0.29, 140, 220, {0.95, 0.35, 0.4}); // the tongue
    } else if (key == "wow") {
        face.disc(0, 0.2, 0.13, DARK);
    } else {
        face.arc(0.36, 0.14, 0.2, -60, 60, DARK);
    }
    if (key == "sad") face.disc(0.2, 0.1, 0.075, Color{0.3, 0.6, 1});
    if (key == "angry") {
        face.line({{-0.29, -0.14}, {-0.08, -0.05}}, 0.06, DARK);
        face.line({{0.29, -0.14}, {0.08, -0.05}}, 0.06, DARK);
    }
}

// ---- pieces

double band(Group& parent, double y, double width) {
    constexpr double HEIGHT = 6;
    rect(parent, 0, y, width, HEIGHT, LINE);
    return y + HEIGHT;
}

double hairline(Group& parent, double y, double width, double inset) {
    rect(parent, inset, y, width - 2 * inset, 1, DIVIDER);
    return y + 1;
}

Ref<Label> heading(Group& parent, double y, const std::string& text) {
    return label(parent, text, MARGIN, y + HEADING / 2 + 3,
                 {.font = font::bold, .size = 18, .color = TEXT, .anchorY = 0.5});
}

double nothing(Group& parent, double y, double width, const std::string& text) {
    constexpr double FREE = 36;
    Ref<Label> why =
        label(parent, text, width / 2, y + FREE,
              {.size = 15, .color = MUTED, .width = width - 4 * MARGIN, .align = Align::CENTER, .anchorX = 0.5});
    return y + FREE + why->height() + FREE;
}

void buttons(Group& parent, double x, double y, double width, const std::vector<Button>& all) {
    constexpr double GAP = 8;
    double each = (width - GAP * double(all.size() - 1)) / double(all.size());
    for (const Button& button : all) {
        Ref<Rect> ground = rect(parent, x, y, each, BUTTON, button.primary ? ACCENT : PANEL, 8);
        kit::shrink(label(parent, button.label, x + each / 2, y + BUTTON / 2,
                          {.font = font::semi,
                           .size = 15,
                           .color = button.primary ? WHITE : TEXT,
                           .anchorX = 0.5,
                           .anchorY = 0.5}),
                    each - 12, 10, 0.5);
        if (button.onTap) kit::onTap(ground, button.onTap);
        x += each + GAP;
    }
}

double chips(Group& parent, double y, double width, const std::vector<Chip>& all) {
    constexpr double HEIGHT = 34, GAP = 8, PAD = 14;
    // All of them fit: with less room around their words, and then with smaller ones.
    std::vector<Ref<Label>> captions;
    double letters = 0, free = width - 2 * MARGIN - GAP * double(all.size() - 1);
    for (const Chip& chip : all) {
        captions.push_back(label(parent, chip.label, 0, y + HEIGHT / 2,
                                 {.font = font::semi,
                                  .size = 14,
                                  .color = chip.selected ? ACCENT : TEXT,
                                  .anchorX = 0.5,
                                  .anchorY = 0.5}));
        letters += captions.back()->width();
    }
    double pad = std::clamp((free - letters) / double(2 * all.size()), 6.0, PAD);
    double fit = std::min(1.0, (free - 2 * pad * double(all.size())) / letters), x = MARGIN;
    for (size_t i = 0; i < all.size(); i++) {
        if (fit < 1) captions[i]->size = std::floor(captions[i]->size * fit * 2) / 2;
        double each = captions[i]->width() + 2 * pad;
        Ref<Rect> ground = rect(parent, x, y, each, HEIGHT, all[i].selected ? SELECTED : PANEL, HEIGHT / 2);
        captions[i]->x = x + each / 2;
        captions[i]->toFront();
        if (all[i].onTap) kit::onTap(ground, all[i].onTap);
        x += each + GAP;
    }
    return y + HEIGHT;
}

} // namespace game::fb::look
