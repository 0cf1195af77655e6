#include "character/relationship/look.h"

#include "career/record.h"
#include "character/look/somebody.h"
#include "character/strangers/model.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/charts/look.h"
#include "ui/avatar.h"
#include "ui/photo.h"

#include <cmath>
#include <numbers>

namespace game::relationship::look {

using namespace ui;
using engine::Point, engine::Polygon;
namespace font = theme::font;

namespace {

constexpr std::array<Color, 7> AVATAR_COLORS{{{0.95, 0.4, 0.55},
                                              {0.4, 0.6, 0.98},
                                              {0.72, 0.36, 0.98},
                                              {0, 0.74, 0.63},
                                              {0.98, 0.62, 0.22},
                                              {0.3, 0.75, 0.45},
                                              {0.55, 0.58, 0.64}}};

Color shade(Color c, double by) { return {c.r * by, c.g * by, c.b * by}; }

std::string initials(const std::string& name) {
    std::string found;
    bool inside = false;
    for (char c : name) {
        bool letter = std::isalpha(uint8_t(c)) && uint8_t(c) < 128;
        if (letter && !inside && found.size() < 2) found += char(std::toupper(c));
        inside = letter;
    }
    return found.empty() ? "?" : found;
}

Ref<Rect> bar(Group& parent, double x, double y, double w, double h, double radius, Color color, double turn = 0) {
    Ref<Rect> bar = parent.add<Rect>(w, h, radius);
    bar->x = x;
    bar->y = y;
    bar->rotation = turn;
    bar->fill = color;
    return bar;
}
void shape(Group& parent, std::vector<Point> points, Color color) {
    parent.add<Polygon>(std::move(points))->fill = color;
}

std::vector<Point> heart(double size, double y) {
    std::vector<Point> points;
    double s = size / 33;
    for (int i = 0; i < 48; i++) {
        double t = 2 * std::numbers::pi * i / 48;
        points.push_back(
            {16 * std::pow(std::sin(t), 3) * s,
             y - (13 * std::cos(t) - 5 * std::cos(2 * t) - 2 * std::cos(3 * t) - std::cos(4 * t)) * s});
    }
    return points;
}

} // namespace

void avatar(Group& parent, double x, double y, double size, const std::string& name, std::optional<int64_t> seed,
            const std::string& photo) {
    Ref<Circle> disc = parent.add<Circle>(size / 2);
    disc->x = x;
    disc->y = y;
    disc->takesTouches = false;
    if (!photo.empty() && photo::exists(photo)) {
        disc->fill = engine::PictureFill{.file = photo};
        return;
    }
    int64_t number = seed.value_or(0);
    if (!seed)
        for (size_t i = 0; i < name.size(); i++) number += int64_t(uint8_t(name[i])) * int64_t(i + 1);
    Color color = AVATAR_COLORS[size_t(number % 7)];
    disc->fill = Gradient{color, shade(color, 0.55)};
    Ref<Label> letters =
        kit::label(parent, "", x, y, {.font = font::bold, .size = size * 0.38, .anchorX = 0.5, .anchorY = 0.5});
    letters->text = initials(name);
    letters->takesTouches = false;
}

void artist(Group& parent, double x, double y, double size, const std::string& name, int64_t id) {
    charts::look::avatar(parent, name, id, x - size / 2, y - size / 2, size, size / 2);
}

void person(Group& parent, double x, double y, double size, const std::string& name, int age) {
    int64_t hash = strangers::hash(name);
    strangers::Gender gender = strangers::genderOf(name);
    int sex = gender == strangers::Gender::MAN ? 1 : gender == strangers::Gender::WOMAN ? 2 : 1 + int(hash % 2);
    Color color = AVATAR_COLORS[size_t(hash % 7)];
    game::look::somebody::face(parent, name, sex, x, y, size, Gradient{color, shade(color, 0.55)}, age);
}

void child(Group& parent, db::Connection& db, int who, double x, double y, double size, const rules::Child& child,
           int now) {
    bool girl = child.sex == "girl";
    std::string_view stage = rules::childStage(child, now);
    Color ground = AVATAR_COLORS[size_t(child.id % 7)];
    auto parentLook = ui::avatar::load(db, who);
    Color tone = parentLook ? parentLook->look.skin : ui::avatar::SKIN_TONES[4].stored,
          hair = parentLook && child.id % 3 ? parentLook->look.hairTint : Color{0.36, 0.22, 0.16};
    if (stage == "adult") { // the same skin and hair until it is grey, whatever their name is by now
        constexpr int GREY = 50;
        int age = (now - child.bornAbs) / time::calendar::WEEKS_IN_YEAR, sex = girl ? 2 : 1;
        ui::avatar::AvatarLook grown =
            game::look::somebody::portrait("child " + std::to_string(child.id), sex, age);
        grown.look.skin = tone;
        if (age <= GREY) {
            grown.look.hairTint = hair;
            grown.look.browsTint = grown.look.beardTint = shade(hair, 0.7);
        }
        return ui::avatar::face(parent, grown, sex, x, y, size, Gradient{ground, shade(ground, 0.55)});
    }
    constexpr Color INK{0.16, 0.08, 0.13}, BLUSH{0.95, 0.35, 0.35, 0.3};
    Color skin = ui::avatar::skinTint(tone), shirt = AVATAR_COLORS[size_t((child.id + 3) % 7)];
    Ref<Group> group = parent.add<Group>();
    group->x = x;
    group->y = y;
    group->clip = engine::Box{-size / 2, -size / 2, size, size};
    group->clipRadius = size / 2;
    group->kept = true;
    group->takesTouches = false;
    auto oval = [&](double at, double down, double wide, double high, const Paint& paint) { // in parts of the size
        Ref<Circle> oval = group->add<Circle>(size / 2);
        oval->x = at * size;
        oval->y = down * size;
        oval->xScale = wide;
        oval->yScale = high;
        oval->fill = paint;
    };
    auto inked = [&](double at, double down, double wide, double high, const Paint& paint) {
        oval(at + 0.006, down + 0.008, wide + 0.05, high + 0.05, INK);
        oval(at, down, wide, high, paint);
    };
    oval(0, 0, 1, 1, Gradient{ground, shade(ground, 0.55)});
    bool baby = stage == "baby";
    if (girl && !baby)
        for (double side : {-1.0, 1.0}) inked(side * 0.27, -0.1, 0.2, 0.24, hair); // two bunches
    inked(0, 0.52, 0.62, 0.5, Gradient{shirt, shade(shirt, 0.7)});
    for (double side : {-1.0, 1.0}) inked(side * 0.29, 0.06, 0.13, 0.16, skin); // ears
    if (!baby) inked(0, -0.04, 0.64, 0.62, hair);
    inked(0, 0.04, 0.58, 0.56, skin);
    if (baby) {
        std::vector<Point> curl;
        for (int i = 0; i < 14; i++) {
            double turn = 0.5 * i, radius = size * (0.075 - 0.005 * i);
            curl.push_back({size * 0.02 + radius * std::sin(turn), -size * 0.23 - radius * std::cos(turn)});
        }
        group->add<engine::Polyline>(std::move(curl), engine::Stroke{hair, 0.028 * size});
    } else { // a fringe
        shape(*group,
              {{-0.29 * size, 0.02 * size},
               {-0.25 * size, -0.2 * size},
               {0, -0.29 * size},
               {0.25 * size, -0.2 * size},
               {0.29 * size, 0.02 * size},
               {0.16 * size, -0.1 * size},
               {-0.04 * size, -0.12 * size}},
              hair);
    }
    for (double side : {-1.0, 1.0}) {
        oval(side * 0.19, 0.13, 0.14, 0.09, BLUSH);
        oval(side * 0.115, 0.05, 0.085, 0.11, INK);
        oval(side * 0.115 - 0.014, 0.032, 0.03, 0.035, engine::WHITE);
    }
    std::vector<Point> smile;
    for (int i = 0; i <= 8; i++) {
        double part = i / 8.0 * 2 - 1;
        smile.push_back({0.075 * size * part, size * (0.165 + 0.035 * (1 - part * part))});
    }
    group->add<engine::Polyline>(std::move(smile), engine::Stroke{INK, 0.02 * size});
}

void me(Group& parent, db::Connection& db, int who, double x, double y, double size) {
    std::string name = career::record(db, who).name, photo;
    for (const char* app : {"twitter", "soundify", "ig"}) {
        std::string file = app + std::to_string(who) + ".jpg";
        if (photo::exists(file)) photo = file;
    }
    if (!photo.empty()) return avatar(parent, x, y, size, name, who, photo);
    ui::avatar::face(parent, db, who, x, y, size, Gradient{AVATAR_COLORS[1], shade(AVATAR_COLORS[1], 0.55)});
}

Ref<Group> glyph(Group& parent, const std::string& name, double x, double y, double size, Color color) {
    Ref<Group> group = parent.add<Group>();
    group->x = x;
    group->y = y;
    group->takesTouches = false;
    double u = size / 24;
    if (name == "heart" || name == "break") {
        shape(group, heart(20 * u, u), color);
        if (name == "break")
            group->add<engine::Polyline>(std::vector<Point>{{0, -6 * u}, {-3 * u, 0}, {3 * u, 3 * u}, {0, 9 * u}},
                                         engine::Stroke{engine::BLACK.withAlpha(0.85), 2 * u});
    } else if (name == "x") {
        bar(group, 0, 0, 22 * u, 3.6 * u, 1.8 * u, color, 45);
        bar(group, 0, 0, 22 * u, 3.6 * u, 1.8 * u, color, -45);
    } else if (name == "chat") {
        bar(group, 0, -u, 20 * u, 15 * u, 6 * u, color);
        shape(group, {{-8 * u, 5 * u}, {-u, 5 * u}, {-8 * u, 12 * u}}, color);
    } else if (name == "star") {
        std::vector<Point> points;
        for (int i = 0; i < 10; i++) {
            double angle = std::numbers::pi * i / 5, far = (i % 2 ? 4.8 : 11) * u;
            points.push_back({std::sin(angle) * far, -std::cos(angle) * far});
        }
        shape(group, std::move(points), color);
    } else if (name == "gift") {
        bar(group, 0, 3 * u, 18 * u, 12 * u, 2 * u, color);
        bar(group, 0, -4.5 * u, 20 * u, 5 * u, 1.5 * u, color);
        bar(group, 0, u, 2.4 * u, 16 * u, 0, palette::ink);
    } else if (name == "moon") {
        // A crescent: the outer arc there, the inner one back.
        std::vector<Point> points;
        auto arc = [&](double middle, double radius, double from, double to) {
            for (int i = 0; i <= 24; i++) {
                double t = (from + (to - from) * i / 24) * std::numbers::pi / 180;
                double px = middle + radius * std::cos(t), py = radius * std::sin(t);
                points.push_back({(px * 0.87 + py * 0.5 + 1) * u, (py * 0.87 - px * 0.5) * u}); // leaning back
            }
        };
        arc(0, 10, 60, 300);
        arc(5, 8.66, 270, 90);
        shape(group, std::move(points), color);
    } else if (name == "book") {
        bar(group, -5 * u, 0, 8 * u, 16 * u, 1.5 * u, color);
        bar(group, 5 * u, 0, 8 * u, 16 * u, 1.5 * u, color);
    } else if (name == "plus" || name == "minus") {
        bar(group, 0, 0, 20 * u, 3.2 * u, 1.6 * u, color);
        if (name == "plus") bar(group, 0, 0, 3.2 * u, 20 * u, 1.6 * u, color);
    } else if (name == "bolt") {
        shape(group,
              {{2 * u, -11 * u}, {-7 * u, 2 * u}, {-u, 2 * u}, {-3 * u, 11 * u}, {7 * u, -2 * u}, {u, -2 * u}},
              color);
    } else {
        group->add<Circle>(5 * u)->fill = color;
    }
    return group;
}

void ring(Group& parent, double x, double y, double radius, double value, std::optional<double> cap, Color color,
          double width) {
    auto arc = [&](double to, Color tint) {
        Ref<engine::Arc> arc = parent.add<engine::Arc>(radius - width / 2, radius + width / 2, 0, to);
        arc->x = x;
        arc->y = y;
        arc->fill = tint;
    };
    arc(360, engine::WHITE.withAlpha(0.1));
    double full = std::clamp(value, 0.0, 100.0) * 3.6;
    if (full > 0) {
        arc(full, color);
        for (double end : {0.0, full}) { // round ends
            double angle = end * std::numbers::pi / 180;
            Ref<Circle> dot = parent.add<Circle>(width / 2);
            dot->x = x + std::sin(angle) * radius;
            dot->y = y - std::cos(angle) * radius;
            dot->fill = color;
        }
    }
    if (cap && *cap < 100) {
        double angle = *cap * 3.6 * std::numbers::pi / 180;
        bar(parent, x + std::sin(angle) * radius, y - std::cos(angle) * radius, 3, width + 8, 1.5, palette::gold,
            *cap * 3.6);
    }
}

double section(Group& parent, double x, double y, const std::string& text) {
    kit::label(parent, text, x, y + 6, {.font = font::semi, .size = 11.5, .color = palette::muted});
    return y + 28;
}

constexpr double PILL_GAP = 6, PILL_SIZE = 10, PILL_SIDES = 16;

int lines(const std::vector<Pill>& pills, double width) {
    int lines = 1;
    double right = 0;
    for (const Pill& pill : pills) {
        double wide =
            engine::measure(i18n::tr(pill.text), {.font = font::bold, .size = PILL_SIZE}).width + PILL_SIDES;
        if (right > 0 && right + wide > width) {
            right = 0;
            lines++;
        }
        right += wide + PILL_GAP;
    }
    return lines;
}

double pills(Group& parent, double x, double y, double width, const std::vector<Pill>& pills, bool centred) {
    constexpr double HEIGHT = 20, GAP = PILL_GAP;
    std::vector<std::pair<Ref<Rect>, Ref<Label>>> line;
    double right = x;
    auto centre = [&] {
        double by = (width - (right - GAP - x)) / 2;
        for (auto& [ground, text] : line) {
            ground->x += by;
            text->x += by;
        }
        line.clear();
    };
    for (const Pill& pill : pills) {
        Ref<Label> text = kit::label(parent, pill.text, 0, 0,
                                     {.font = font::bold, .size = PILL_SIZE, .color = pill.ink, .anchorY = 0.5});
        double wide = text->width() + PILL_SIDES;
        if (right > x && right + wide > x + width) {
            if (centred) centre();
            right = x;
            y += HEIGHT + GAP;
        }
        Ref<Rect> ground = kit::rect(parent, right, y, wide, HEIGHT, pill.fill, HEIGHT / 2);
        text->x = right + 8;
        text->y = y + HEIGHT / 2;
        text->toFront();
        line.emplace_back(ground, text);
        right += wide + GAP;
    }
    if (centred && !line.empty()) centre();
    return pills.empty() ? y : y + HEIGHT;
}

void iconButton(Group& parent, double x, double y, const IconButton& button) {
    Ref<Circle> disc = parent.add<Circle>(button.size / 2);
    disc->x = x;
    disc->y = y;
    disc->fill = button.disabled ? Paint(palette::raised) : button.fill;
    glyph(parent, button.glyph, x, y, button.size * 0.46, button.disabled ? palette::faint : button.ink);
    std::string caption = button.label, detail;
    size_t split = caption.find("  (");
    if (split != std::string::npos && caption.back() == ')') {
        detail = caption.substr(split + 3, caption.size() - split - 4);
        caption.resize(split);
    }
    double room = button.room > 0 ? button.room : button.size + 26;
    auto line = [&](const std::string& text, double below, const char* weight, double size, Color color) {
        if (text.empty()) return;
        kit::shrink(kit::label(parent, text, x, y + button.size / 2 + below,
                               {.font = weight, .size = size, .color = color, .anchorX = 0.5, .anchorY = 0.5}),
                    room, 6, 0.5);
    };
    line(caption, 12, font::semi, 10, button.disabled ? palette::faint : palette::text);
    line(detail, 25, font::regular, 9, palette::muted);
    disc->name = caption.empty() ? button.glyph : caption;
    if (button.onTap) kit::onTap(disc, button.onTap);
}

double wideButton(Group& parent, const WideButton& button) {
    Ref<Rect> ground =
        kit::rect(parent, button.left, button.top, button.width, button.height, palette::raised, button.height / 2);
    ground->fill = button.disabled ? Paint(palette::raised.withAlpha(0.6)) : button.fill;
    kit::shrink(kit::label(parent, button.label, button.left + button.width / 2, button.top + button.height / 2,
                           {.font = font::semi,
                            .size = 14,
                            .color = button.disabled ? palette::faint : button.ink,
                            .anchorX = 0.5,
                            .anchorY = 0.5}),
                button.width - 16, 8, 0.5);
    if (button.onTap) kit::onTap(ground, button.onTap);
    return button.top + button.height;
}

} // namespace game::relationship::look
