/*
 * Draws a phone over the film's picture and moves what is on it. The calls that add counters,
 * messages, hearts and banners create the shapes and note where they should go; update() then does
 * the moving, fading and removing, so nothing comes into view without it. The height that
 * makeRoom() sets is read when content is added and isn't applied to what is already there, so it
 * has to be settled first. Banners have a group of their own and show without the phone.
 */
#include "saga/film/overlay.h"

#include "core/i18n/i18n.h"
#include "engine/text.h"
#include "saga/film/sets.h"
#include "saga/film/verbs.h"
#include "ui/kit.h"

#include <algorithm>
#include <cmath>

namespace game::saga::film {

using namespace ui;

namespace {
constexpr Color PINK{0.95, 0.4, 0.55};
constexpr size_t MOST_BUBBLES = 5;
constexpr double GAP = 6, BANNER = 66;
constexpr double RIM = 15, SPOKEN = 89; // free above the device; below it, for a line that is spoken meanwhile
} // namespace

// The members are initialised in the order the header declares them, and each of the sizes builds
// on those before. For a screen of 390 by 844 with bars of 60 the width is 270 and the height the
// least of 658, 526.5 and 620, so 526.5.
PhoneOverlay::PhoneOverlay(Group& parent, const ScreenRect& screen, double bar)
    : screen_(screen), width_(std::min(screen.width - 70, 270.0)), left_(screen.centerX - width_ / 2),
      top_(screen.top + bar + RIM),
      full_(std::min({0.78 * screen.height, 1.95 * width_, screen.height - 2 * bar - RIM - SPOKEN})),
      device_(parent.add<Group>()), banners_(parent.add<Group>()) {
    device_->takesTouches = banners_->takesTouches = false;
    device_->alpha = 0;
    frame_ = kit::rect(device_, left_ - 7, top_ - 7, width_ + 14, full_ + 14, {0.05, 0.05, 0.07}, 28);
    frame_->stroke = engine::Stroke{.paint = Color{0.32, 0.3, 0.38}, .width = 1};
    ground_ = kit::rect(device_, left_, top_, width_, full_, {0.09, 0.09, 0.14}, 22);
    ground_->fill = Gradient{{0.12, 0.1, 0.19}, {0.07, 0.07, 0.11}};
    app_ = kit::label(device_, " ", left_ + 16, top_ + 14, {.font = theme::font::black, .size = 13, .color = PINK});
    content_ = device_->add<Group>();
    content_->clipRadius = 22;
    makeRoom(false);
}

// With people in the picture the phone ends at 0.44 of the screen's height: for 844 and a top_ of
// 75 that leaves 371 - 75 = 296. The frame is 14 higher than the ground, 7 on each side.
void PhoneOverlay::makeRoom(bool people) {
    constexpr double HEADS = 0.44; // of the screen's height
    height_ = people ? std::min(full_, screen_.top + HEADS * screen_.height - top_) : full_;
    frame_->h = height_ + 14;
    ground_->h = height_;
    content_->clip = engine::Box{left_, top_, width_, height_};
}

// When the phone is already up, the bubbles of the last chat go at once, while counters stay.
void PhoneOverlay::show(const std::string& app, bool clip) {
    if (visible_) { // another chat
        for (Bubble& bubble : bubbles_) bubble.group->remove();
        bubbles_.clear();
    }
    app_->text = i18n::tr(app); // an artist who isn't known yet has no name
    visible_ = true;
    if (!clip) return;
    constexpr double UNDER = 100, SIDE = 16;
    const double y = top_ + UNDER, wide = width_ - 2 * SIDE, high = height_ - UNDER - SIDE;
    // The machine shrinks with a short phone: a height of 296 leaves 180 for the picture and a
    // scale of 0.86, while 526 would give 1.95 and is held at 1.7.
    const double larger = std::min(1.7, high / 210);
    Ref<Group> picture = content_->add<Group>();
    picture->clip = engine::Box{left_ + SIDE, y, wide, high};
    picture->clipRadius = 12;
    kit::rect(picture, left_ + SIDE, y, wide, high, Color{})->fill =
        Gradient{{0.17, 0.38, 0.4}, {0.07, 0.15, 0.17}};
    // The floor is as high as the whole picture and starts lower, so it runs out below; the clip
    // cuts it off.
    kit::rect(picture, left_ + SIDE, y + 0.32 * high + 55 * larger, wide, high, Color{})->fill =
        Gradient{{0.3, 0.42, 0.42}, {0.12, 0.19, 0.2}};
    Ref<Group> machine = picture->add<Group>();
    machine->x = screen_.centerX;
    machine->y = y + 0.32 * high;
    machine->xScale = machine->yScale = larger;
    drum_ = sets::washer(machine, 0, 0, 4);
}

// Rounds to the nearest whole number and puts in spaces from the right: 1234567 gets one at place
// 4, then at 1, and reads 1 234 567. For a negative number the loop stops at 1, so none follows
// the minus.
std::string PhoneOverlay::grouped(double number) {
    std::string digits = std::to_string(int64_t(std::floor(number + 0.5)));
    for (int place = int(digits.size()) - 3; place > (digits[0] == '-'); place -= 3)
        digits.insert(size_t(place), 1, ' ');
    return digits;
}

// The label is the key: a known one runs on from the value it shows, unless from is given, and a
// new one gets the next row, 52 lower.
void PhoneOverlay::counter(const std::string& label, double to, double seconds, const double* from) {
    auto found = std::ranges::find(counters_, label, &Counter::label);
    if (found == counters_.end()) {
        const double y = top_ + 40 + 52 * double(counters_.size());
        kit::label(content_, label, left_ + 16, y,
                   {.font = theme::font::semi, .size = 10, .color = Color{0.62, 0.64, 0.76}});
        Ref<Label> number = kit::label(content_, "0", left_ + 16, y + 14, {.font = theme::font::black, .size = 26});
        counters_.push_back({.label = label, .number = number});
        found = counters_.end() - 1;
    }
    found->from = from ? *from : found->value;
    found->to = to;
    found->t = 0;
    // update() divides by this, so it must not be 0.
    found->dur = std::max(0.05, seconds);
}

void PhoneOverlay::msg(const std::string& who, const std::string& text, bool mine) {
    const double wide = width_ - 52;
    Ref<Group> group = content_->add<Group>();
    group->alpha = 0;
    // The bubble is 52 narrower than the phone, so one's own starts 36 from the left and the
    // others' 16.
    group->x = mine ? left_ + width_ - 16 - wide : left_ + 16;
    Ref<Rect> ground = kit::rect(group, 0, 0, wide, 42, mine ? Color{0.3, 0.18, 0.4} : Color{0.15, 0.16, 0.24}, 12);
    kit::label(group, who.empty() ? " " : who, 10, 5, {.font = theme::font::bold, .size = 9, .color = PINK});
    Ref<Label> body = kit::label(group, text, 10, 18, {.size = 11, .width = wide - 20});
    // A text of several lines has a bubble that holds them.
    const double height = std::max(42.0, 18 + body->height() + 9);
    ground->h = height;
    bubbles_.push_back({group, height});
    const double under = top_ + 34 + 52 * double(counters_.size());
    // The oldest leave while there are more than five or the top one reaches into the counters;
    // the newest stays, however tall. One layOut() is enough, since targets are counted from below
    // and don't depend on older bubbles.
    for (layOut(); bubbles_.size() > MOST_BUBBLES || (bubbles_.size() > 1 && bubbles_.front().target < under);) {
        bubbles_.front().group->remove();
        bubbles_.erase(bubbles_.begin());
    }
    group->y = bubbles_.back().target + 18;
}

// Stacks from the newest at the bottom upwards: with bottom at 500 and two heights of 42 the
// targets are 458 and 410.
void PhoneOverlay::layOut() {
    double bottom = top_ + height_ - 24;
    for (size_t i = bubbles_.size(); i-- > 0;) {
        bubbles_[i].target = bottom - bubbles_[i].height;
        bottom = bubbles_[i].target - GAP;
    }
}

// Size, place and pace come from i and not from chance, so the same count gives the same swarm.
void PhoneOverlay::hearts(int count) {
    for (int i = 1; i <= count; i++) {
        const double z = 8 + 7 * i % 9;
        const Color color{1, 0.25 + 0.075 * (i % 3), 0.45};
        Ref<Group> heart = content_->add<Group>();
        heart->x = left_ + 30 + std::fmod(53 * i, std::max(1.0, width_ - 60));
        heart->y = top_ + height_ - 30;
        heart->alpha = 0;
        for (double x : {-z / 2, z / 2}) {
            Ref<Circle> half = heart->add<Circle>(0.55 * z);
            half->x = x;
            half->fill = color;
        }
        Ref<Rect> point = heart->add<Rect>(1.15 * z, 1.15 * z);
        point->y = 0.45 * z;
        point->rotation = 45;
        point->fill = color;
        // A negative age is a delay: the first heart waits 0.12 seconds, the sixth 0.72, the
        // seventh none.
        hearts_.push_back({heart, -0.12 * (i % 7), 90.0 + 29 * i % 70, i % 5 - 2.0});
    }
}

void PhoneOverlay::notify(const std::string& title, const std::string& body) {
    Ref<Group> group = banners_->add<Group>();
    group->y = -200;
    const double wide = screen_.width - 36, left = screen_.left + 18;
    kit::rect(group, left, 0, wide, BANNER, {0.96, 0.96, 0.98, 0.96}, 14);
    kit::rect(group, left + 8, 11, 6, 44, PINK, 3);
    kit::label(group, title, left + 24, 8,
               {.font = theme::font::bold, .size = 11, .color = Color{0.1, 0.1, 0.15}, .width = wide - 40});
    kit::label(group, body, left + 24, 24, {.size = 11, .color = Color{0.25, 0.25, 0.32}, .width = wide - 40});
    shown_.push_back({.group = group, .leaves = std::max(2.0, verbs::lineSeconds(body))});
}

void PhoneOverlay::update(double seconds) {
    // The cap at 1 keeps a long step from shooting past the goal.
    slide_ += ((visible_ ? 1 : 0) - slide_) * std::min(1.0, 8 * seconds);
    device_->alpha = slide_ < 0.004 ? 0 : slide_;
    if (drum_) drum_->rotation += 420 * seconds;
    for (Counter& counter : counters_) {
        if (counter.t >= counter.dur) continue;
        counter.t = std::min(counter.dur, counter.t + seconds);
        // Fast at first, then slower: after half the time a counter from 0 to 1000 shows 875.
        counter.value = counter.from + (counter.to - counter.from) * (1 - std::pow(1 - counter.t / counter.dur, 3));
        counter.number->text = grouped(counter.value);
    }
    for (Bubble& bubble : bubbles_) {
        bubble.age += seconds;
        bubble.group->y += (bubble.target - bubble.group->y) * std::min(1.0, 9 * seconds);
        bubble.group->alpha = std::min(1.0, bubble.age / 0.2);
    }
    std::erase_if(hearts_, [&](Heart& heart) {
        heart.age += seconds;
        if (heart.age >= 1.6) {
            heart.group->remove();
            return true;
        }
        if (heart.age > 0) {
            heart.group->y -= heart.speed * seconds;
            heart.group->x += 14 * heart.sway * seconds;
            // Full after a quarter of a second, and fading over the last 0.7 of its 1.6 seconds.
            heart.group->alpha = std::clamp(std::min(4 * heart.age, 1.4 * (1.6 - heart.age)), 0.0, 1.0);
        }
        return false;
    });
    std::erase_if(shown_, [&](Banner& banner) {
        constexpr double SLIDE = 0.25;
        const double gone = banner.leaves + SLIDE;
        banner.age += seconds;
        if (banner.age >= gone) {
            banner.group->remove();
            return true;
        }
        // k rises from 0 to 1 in the first quarter of a second and falls back in the last, which
        // brings the banner down by 130 and up again.
        const double k = std::min({1.0, banner.age / SLIDE, (gone - banner.age) / SLIDE});
        banner.group->y = screen_.top + 54 + (k - 1) * 130;
        return false;
    });
}

void PhoneOverlay::clear() {
    content_->clear();
    banners_->clear();
    counters_.clear();
    bubbles_.clear();
    hearts_.clear();
    shown_.clear();
    visible_ = false;
    slide_ = 0;
    device_->alpha = 0;
}

} // namespace game::saga::film
