/*
 * Formats the time by the player's preference and shows a text as a centred row of digit pictures.
 * Constructor and later changes both go through set(), which compares the text with the signs on
 * show and replaces only those that differ in character or place.
 */
#include "ui/iphone/clock.h"

#include "engine/shapes.h"
#include "engine/time.h"
#include "ui/motion.h"
#include "ui/phone_prefs.h"

#include <cmath>

namespace game::ui::iphone {

namespace ease = engine::ease;

// Any preference but "0" means 24 hours. Otherwise one leading zero goes: "09:05" becomes "9:05",
// "12:05" stays.
std::string time() {
    if (phone_prefs::get("clock24") != "0") return phone_prefs::time("%H:%M");
    std::string text = phone_prefs::time("%I:%M");
    return text.starts_with("0") ? text.substr(1) : text;
}

GlassClock::GlassClock(Group& parent, double x, double y, double height, const std::string& text)
    : group_(parent.add<Group>()), height_(height) {
    group_->x = x;
    group_->y = y;
    set(text);
}

void GlassClock::set(const std::string& text, bool animate) {
    animate = animate && motion::enabled();
    std::string shown;
    for (char character : text)
        if ((character >= '0' && character <= '9') || character == ':') shown += character;
    // Steps are meant for a height of 88: there "10:45" is 4 * 25 + 11 = 111 wide, and its first
    // digit stands at -55.5 + 12.5 = -43.
    double k = height_ / 88;
    auto step = [&](char character) { return k * (character == ':' ? COLON_STEP : CLOCK_STEP); };
    width_ = 0;
    for (char character : shown) width_ += step(character);

    auto leave = [&](Ref<Image> picture) {
        if (!picture) return;
        if (!animate) return picture->remove();
        engine::move(picture, {.y = picture->y + 0.1 * height_, .alpha = 0},
                     {.time = 240, .easing = ease::inQuad, .done = [picture] { picture->remove(); }});
    };
    double left = -width_ / 2;
    for (size_t i = 0; i < shown.size(); i++) {
        double x = left + step(shown[i]) / 2;
        left += step(shown[i]);
        bool isNew = i >= signs_.size();
        if (isNew) signs_.emplace_back();
        Sign& sign = signs_[i];
        if (sign.picture && sign.character == shown[i] && std::abs(sign.x - x) <= 0.5) continue;
        std::string name = shown[i] == ':' ? "colon" : std::string(1, shown[i]);
        Ref<Image> picture =
            engine::addImage(group_, "images/ui/clock/" + name + ".png", k * (shown[i] == ':' ? 12 : 28), height_);
        // Checked before the old picture leaves, so a failed image leaves no gap.
        if (!picture) continue; // the old one stays
        picture->x = x;
        leave(sign.picture);
        if (animate && !isNew) {
            picture->y = -0.1 * height_;
            picture->alpha = 0;
            engine::move(picture, {.y = 0, .alpha = 1}, {.time = 340, .delay = 60, .easing = ease::outQuart});
        }
        sign = {shown[i], x, picture};
    }
    // A shorter text, as from "12:59" to "1:00", leaves signs over at the end.
    while (signs_.size() > shown.size()) {
        leave(signs_.back().picture);
        signs_.pop_back();
    }
    value_ = shown;
}

} // namespace game::ui::iphone
