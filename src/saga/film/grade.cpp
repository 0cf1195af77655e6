/*
 * Lays full-screen shapes over the picture and changes their colour, height and alpha. Some
 * setters take effect at once, such as those for vignette, grain and dip, while the grade and the
 * bars only get a goal that update() approaches. update() also ages the lights, fades the flash
 * and stirs the grain, so it has to run throughout the film.
 */
#include "saga/film/grade.h"

#include "core/random.h"

#include <cmath>

namespace game::saga::film {

namespace {

struct Tint {
    std::string_view name;
    Color color;
};
constexpr Tint GRADES[] = {{"neutral", {1, 1, 1}},       {"teal", {0.8, 0.9, 0.98}},  {"warm", {1, 0.9, 0.76}},
                           {"prison", {0.8, 0.9, 0.82}}, {"street", {1, 0.74, 0.72}}, {"golden", {1, 0.88, 0.66}}};

constexpr double BRIGHT = 0.9; // a light at its first moment

} // namespace

// barSize is declared before screen_ and so is set first; that is why it reads the parameter and
// not the member.
FilmGrade::FilmGrade(Group& parent, const ScreenRect& screen)
    : barSize(std::floor(0.085 * screen.height)), screen_(screen), group_(parent.add<Group>()) {
    group_->takesTouches = false;
    auto cover = [&](const Paint& paint, double alpha, double less = 0) {
        Ref<Rect> rect = group_->add<Rect>(screen.width - less, screen.height - less);
        rect->x = screen.centerX;
        rect->y = screen.centerY;
        rect->fill = paint;
        rect->alpha = alpha;
        return rect;
    };
    tint_ = cover(color_, 1);
    // Multiplied, white leaves the picture as it is, while a red of 0.8 takes a fifth of its red
    // away.
    tint_->blend = engine::Blend::MULTIPLY;
    vignette_ = group_->add<Image>("images/film/vignette.png", screen.width, screen.height);
    vignette_->x = screen.centerX;
    vignette_->y = screen.centerY;
    vignette_->alpha = 0;
    grain_ = cover(engine::PictureFill{.file = "images/film/grain.png",
                                       .wrapX = engine::Wrap::REPEAT,
                                       .wrapY = engine::Wrap::REPEAT,
                                       .tile = 128},
                   0);
    // Lies 3 in from each edge; update() counts with the same 6 for its height.
    border_ = cover({}, 0, 6);
    border_->stroke = engine::Stroke{.paint = engine::WHITE, .width = 5};
    flash_ = cover(engine::WHITE, 0);
    dip_ = cover(engine::BLACK, 0);
    // Above the lower bar it grows dark: there people's pictures end.
    constexpr double DUSK = 64;
    dusk_ = cover(Gradient{{0, 0, 0, 0}, {0, 0, 0, 0.75}}, 0);
    dusk_->h = DUSK;
    // Anchored at its lower edge, it stands on top of the bottom bar as that one rises.
    dusk_->anchorY = 1;
    top_ = cover(engine::BLACK, 1);
    bottom_ = cover(engine::BLACK, 1);
    // The bars hang on the edges of the screen, so a growing height closes them inwards.
    top_->anchorY = 0;
    top_->y = screen.top;
    bottom_->anchorY = 1;
    bottom_->y = screen.bottom;
    top_->h = bottom_->h = 0;
}

void FilmGrade::setGrade(std::string_view name, bool instant) {
    // An unknown name keeps this neutral colour.
    target_ = GRADES[0].color;
    for (const Tint& grade : GRADES)
        if (grade.name == name) target_ = grade.color;
    if (instant) color_ = target_;
    tint_->fill = color_;
}

// Adds light that starts at BRIGHT and fades evenly: with a life of 0.8 its alpha is 0.45 after
// 0.4 s. update() removes the image.
void FilmGrade::glow(double x, double y, Color color, double radius, double life) {
    Ref<Image> image = group_->add<Image>("images/film/glow.png", 2 * radius, 2 * radius);
    image->x = x;
    image->y = y;
    image->tint = color;
    image->blend = engine::Blend::ADD;
    image->alpha = BRIGHT;
    lights_.push_back({image, life});
}

void FilmGrade::streak(double y, double life) {
    Ref<Image> image = group_->add<Image>("images/film/streak.png", 1.4 * screen_.width, 26);
    image->x = screen_.centerX;
    image->y = y;
    image->blend = engine::Blend::ADD;
    image->alpha = BRIGHT;
    lights_.push_back({image, life});
}

void FilmGrade::flash(Color color, double alpha) {
    flash_->fill = color;
    flash_->alpha = alpha;
}

// Can run by itself, without moving the bars or ageing the lights. A flash of 0.85 is gone after
// about 0.3 s.
void FilmGrade::fadeFlash(double seconds) { flash_->alpha = std::max(0.0, flash_->alpha - 2.8 * seconds); }

void FilmGrade::update(double seconds) {
    // The grain jumps to a random place on every second frame, and not while it is invisible.
    if (++frames_ % 2 == 0 && grain_->alpha > 0) {
        auto fill = std::get<engine::PictureFill>(grain_->fill.get());
        fill.offsetX = chance().fraction();
        fill.offsetY = chance().fraction();
        grain_->fill = fill;
    }
    // The image has to be taken off the screen before its entry goes. A life of 0 ends here before
    // it could be divided by.
    std::erase_if(lights_, [&](Light& light) {
        light.age += seconds;
        if (light.age < light.life) {
            light.image->alpha = BRIGHT * (1 - light.age / light.life);
            return false;
        }
        light.image->remove();
        return true;
    });
    // Each frame covers a share of the way that is left, fast at first and then slower. The limit
    // of 1 keeps a frame longer than 0.4 s from overshooting.
    const double share = std::min(1.0, 2.5 * seconds);
    color_.r += (target_.r - color_.r) * share;
    color_.g += (target_.g - color_.g) * share;
    color_.b += (target_.b - color_.b) * share;
    tint_->fill = color_;
    fadeFlash(seconds);
    barNow_ += ((bars_ ? 1 : 0) - barNow_) * std::min(1.0, 4 * seconds);
    top_->h = bottom_->h = barSize * barNow_;
    dusk_->y = screen_.bottom - bottom_->h;
    dusk_->alpha = barNow_;
    // With a height of 600 a bar is 51, so between closed bars the frame is 600 - 6 - 102 = 492
    // high.
    border_->h = screen_.height - 6 - 2 * top_->h; // a whole frame, also between the bars
}

} // namespace game::saga::film
