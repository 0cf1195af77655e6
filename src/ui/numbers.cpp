#include "ui/numbers.h"

#include <cmath>
#include <cstdint>
#include <cstdio>

namespace game::ui::numbers {

namespace {
std::string fixed(double value, int decimals) {
    char text[64];
    std::snprintf(text, sizeof text, "%.*f", decimals, value);
    return text;
}

double finite(double n) { return std::isfinite(n) ? n : 0; }
} // namespace

std::string short_(double n) {
    n = finite(n);
    double size = std::abs(n);
    if (size < 1e3) return fixed(std::floor(n) + 0.0, 0);
    double unit = size < 1e6 ? 1e3 : size < 1e9 ? 1e6 : 1e9;
    const char* letter = size < 1e6 ? "K" : size < 1e9 ? "M" : "B";
    double figure = size / unit;
    std::string text = fixed(figure, figure < 10 ? 1 : 0);
    if (text.ends_with(".0")) text.resize(text.size() - 2);
    return (n < 0 ? "-" : "") + text + letter;
}

std::string money(double n) {
    n = finite(n);
    double dollars = std::floor(std::abs(n));
    std::string sign = n < 0 ? "-$" : "$";
    if (dollars < 1e4) {
        std::string text = fixed(dollars, 0);
        if (text.size() > 3) text.insert(text.size() - 3, ",");
        return sign + text;
    }
    double unit = dollars >= 1e12 ? 1e12 : dollars >= 1e9 ? 1e9 : dollars >= 1e6 ? 1e6 : 1e3;
    const char* letter = dollars >= 1e12 ? "T" : dollars >= 1e9 ? "b" : dollars >= 1e6 ? "m" : "k";
    double tenths = std::floor(dollars / unit * 10 + 1e-9); // the addend keeps exact tenths exact
    std::string text = fixed(std::floor(tenths / 10), 0);
    if (int tenth = int(std::fmod(tenths, 10))) text += "." + std::to_string(tenth);
    return sign + text + letter;
}

} // namespace game::ui::numbers
