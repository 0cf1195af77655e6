#include "ui/phone_apps/glyphs.h"

#include "ui/iphone/draw.h"

#include <array>
#include <cmath>

namespace game::ui::phone_apps::glyphs {

namespace {

using namespace iphone::draw;
using iphone::ICON;

void picture(Group& group, const std::string& file, double width, double height, Color tint = engine::WHITE) {
    if (Ref<Image> image = engine::addImage(group, file, width, height)) image->tint = tint;
}

void letter(Group& group, const std::string& text, const char* font, double size, double x, double y,
            const Paint& paint) {
    Ref<Label> label = group.add<Label>(text, engine::TextStyle{.font = font, .size = size});
    label->x = x;
    label->y = y;
    label->fill = paint;
}

} // namespace

// A record, with light in its grooves.
void soundify(Group& group) {
    constexpr Color GREEN{0.12, 0.84, 0.38}, INK{0.02, 0.1, 0.05};
    box(group, 0, 0, ICON, ICON, ICON * 0.24, Gradient{{0.22, 0.93, 0.47}, GREEN});
    disc(group, 0, 0, 16, INK);
    for (double radius : {12.8, 9.4})
        for (double turn : {20.0, 200.0}) {
            Ref<engine::Arc> groove = group.add<engine::Arc>(radius - 0.9, radius + 0.9, turn, turn + 55);
            groove->fill = GREEN;
        }
    disc(group, 0, 0, 5.4, Gradient{{0.22, 0.93, 0.47}, GREEN});
    disc(group, 0, 0, 1.5, INK);
}

void amazone(Group& group) { picture(group, "images/amazone.png", 30, 30, {0.3, 0.82, 1}); }
void pear(Group& group) { picture(group, "images/pear.png", 30, 30, {1, 0.4, 0.5}); }
void platforms(Group& group) { picture(group, "images/promo.png", 26, 26, {0.2, 0.9, 0.8}); }

void fakebook(Group& group) {
    letter(group, "f", theme::font::black, 40, 3, 5 - 6, Gradient{{0.3, 0.62, 1}, {0.03, 0.4, 1}});
}

void goggle(Group& group) { picture(group, "images/ui/goggle_mark.png", 38, 38); }

void mail(Group& group) {
    box(group, 0, 0, 32, 22, 4, Gradient{{0.36, 0.72, 1}, {0.04, 0.46, 0.98}});
    line(group, {{-15, -10}, {0, 2}, {15, -10}}, 1.8, Color{0.02, 0.22, 0.55});
}

void settings(Group& group) {
    constexpr Color GREY{0.66, 0.67, 0.7}, DARK{0.2, 0.2, 0.22};
    constexpr int TEETH = 12;
    Points edge; // of the wheel with its teeth
    for (int tooth = 0; tooth < TEETH; tooth++)
        for (auto [turn, radius] : {std::pair{-0.30, 13.0}, {-0.2, 16.6}, {0.2, 16.6}, {0.30, 13.0}}) {
            double angle = (tooth + turn) * 2 * M_PI / TEETH;
            edge.push_back({radius * std::sin(angle), -radius * std::cos(angle)});
        }
    polygon(group, edge, Gradient{{0.78, 0.79, 0.82}, {0.54, 0.55, 0.58}});
    disc(group, 0, 0, 7, DARK);
    disc(group, 0, 0, 3.5, GREY);
}

void rizidi(Group& group) { picture(group, "images/rizidi/icon.png", ICON, ICON); }

// A folded map with a route to a pin.
void maps(Group& group) {
    polygon(group, {{-16, -9}, {-5.5, -13}, {-5.5, 10}, {-16, 14}}, Color{0.62, 0.86, 0.62});
    polygon(group, {{-5.5, -13}, {5.5, -9}, {5.5, 14}, {-5.5, 10}}, Color{0.98, 0.96, 0.88});
    polygon(group, {{5.5, -9}, {16, -13}, {16, 10}, {5.5, 14}}, Color{0.55, 0.78, 0.98});
    line(group, {{-13, 8}, {-6, 2}, {0, 6}, {7, -1}}, 2, Color{1, 0.82, 0.25});
    polygon(group, {{3.4, -6}, {10.6, -6}, {7, 1}}, Color{0.95, 0.22, 0.22});
    disc(group, 7, -7.5, 4.6, Color{0.95, 0.22, 0.22});
    disc(group, 7, -7.5, 1.7, engine::WHITE);
}

void cloud(Group& parent, double size) {
    const double k = size / 40;
    auto tone = [](double y) { // one gradient runs through the whole cloud
        double down = (y + 16) / 29;
        return Color{1 - 0.08 * down, 0.56 - 0.28 * down, 0.18 - 0.1 * down};
    };
    auto paint = [&](double y, double half) { return Gradient{tone(y - half), tone(y + half)}; };
    for (auto [x, y, radius] : {std::array{-9.0, 2.0, 9.0}, {1.0, -4.0, 12.0}, {11.0, 3.0, 8.0}}) {
        Ref<Circle> puff = parent.add<Circle>(radius * k);
        puff->x = x * k;
        puff->y = y * k;
        puff->fill = paint(y, radius);
    }
    auto bar = [&](double x, double y, double width, double height, double radius, Paint fill) {
        Ref<Rect> bar = parent.add<Rect>(width * k, height * k, radius * k);
        bar->x = x * k;
        bar->y = y * k;
        bar->fill = fill;
    };
    bar(1, 7, 36, 12, 6, paint(7, 6));
    constexpr std::array HEIGHTS{6, 11, 16, 10, 14, 7};
    for (size_t i = 0; i < HEIGHTS.size(); i++)
        bar(-12.5 + 5.0 * double(i), 6, 2.2, HEIGHTS[i], 1.1, engine::BLACK.withAlpha(0.55));
}

void vudevodoro(Group& group) { cloud(group, 36); }

void vevedizir(Group& group) { picture(group, "images/ui/vevedizir_mark.png", 38, 38); }

void utube(Group& group) {
    box(group, 0, 0, 32, 23, 7, Gradient{{1, 0.2, 0.22}, {0.84, 0.04, 0.08}});
    polygon(group, {{-4, -5.5}, {6, 0}, {-4, 5.5}}, engine::WHITE);
}

void instagraph(Group& group) { picture(group, "images/insta.png", 30, 30, {0.96, 0.36, 0.62}); }

void cross(Group& parent, double x, double y, double size) {
    for (auto [part, angle] : {std::pair{0.31, -38.0}, {0.08, 38.0}}) {
        Ref<Rect> bar = parent.add<Rect>(part * size, 1.3 * size, 0.0);
        bar->x = x;
        bar->y = y;
        bar->rotation = angle;
        bar->fill = engine::WHITE;
    }
}

void x(Group& group) { cross(group, 0, 0, 23); }

void tictok(Group& group) {
    for (auto [shift, tint] :
         {std::pair{-1.1, Color{0.16, 0.92, 0.9}}, {1.1, Color{1, 0.2, 0.38}}, {0.0, engine::WHITE}})
        if (Ref<Image> note = engine::addImage(group, "images/tiktok.png", 28, 28)) {
            note->x = note->y = shift;
            note->tint = tint;
        }
}

} // namespace game::ui::phone_apps::glyphs
