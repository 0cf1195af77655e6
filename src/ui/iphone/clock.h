// The phone's clock, and the one of glass on its lock screen.
#pragma once

#include "ui/theme.h"

#include <string>
#include <vector>

namespace game::ui::iphone {

std::string time(); // "09:05", or "9:05" on a twelve-hour clock

class GlassClock {
public:
    static constexpr double CLOCK_STEP = 25, COLON_STEP = 11; // from sign to sign, of a clock 88 high

    GlassClock() = default;
    GlassClock(Group& parent, double x, double y, double height, const std::string& text); // around (x, y)
    void set(const std::string& text, bool animate = false); // what changed rolls out and in
    const std::string& value() const { return value_; }
    double width() const { return width_; }
    explicit operator bool() const { return bool(group_); }

private:
    struct Sign {
        char character = 0;
        double x = 0;
        Ref<Image> picture;
    };
    Ref<Group> group_;
    double height_ = 0, width_ = 0;
    std::string value_;
    std::vector<Sign> signs_;
};

} // namespace game::ui::iphone
