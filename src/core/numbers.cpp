/*
 * Writes numbers as texts and reads them with to_chars and from_chars, which ignore the locale.
 * The short forms pick a unit, divide by it and leave the rounding to fixed; below a thousand they
 * round down and go through plain.
 */
#include "core/numbers.h"

#include <charconv>
#include <cmath>

namespace game::functions {

std::string fixed(double n, int decimals) {
    char text[400]; // the largest double has 309 digits
    return {text, std::to_chars(text, std::end(text), n, std::chars_format::fixed, decimals).ptr};
}

// Whole numbers below 1e15 fit int64_t exactly. The rest get 14 significant digits, which hides
// binary residue: 0.1 + 0.2 gives "0.3".
std::string plain(double n) {
    constexpr double EXACT = 1e15;
    if (n == std::floor(n) && std::abs(n) < EXACT) return std::to_string(int64_t(n));
    char text[64];
    constexpr int DIGITS = 14;
    return {text, std::to_chars(text, std::end(text), n, std::chars_format::general, DIGITS).ptr};
}

std::string comma(int64_t n) { return comma(std::to_string(n)); }

std::string comma(const std::string& n) {
    std::string text = n;
    size_t start = text.starts_with('-') ? 1 : 0;
    size_t end = text.find_first_not_of("0123456789", start);
    if (end == std::string::npos) end = text.size();
    // Works from the back, so that places still to come don't shift: "1234567" gets a comma at 4,
    // then at 1.
    for (size_t i = end; i > start + 3;) text.insert(i -= 3, 1, ',');
    return text;
}

std::string short_yt(double n, int decimals) {
    for (double unit : {1e9, 1e6, 1e3}) {
        if (n < unit) continue;
        // With no decimals asked for, 1,230,000 becomes "1.2M" but 1,050,000 stays "1M".
        if (n >= 1.1 * unit && n < 10 * unit) decimals = 1;
        return fixed(n / unit, decimals) + (unit == 1e9 ? "B" : unit == 1e6 ? "M" : "K");
    }
    return plain(std::floor(n));
}

std::string short3(double n) {
    if (n >= 1e9) return fixed(n / 1e9, 2) + "B";
    // Fewer decimals as the number grows: "1.23M", "12.3M", "123M".
    if (n >= 1e6) return fixed(n / 1e6, n >= 1e8 ? 0 : n >= 1e7 ? 1 : 2) + "M";
    if (n >= 1e3) return fixed(n / 1e3, n >= 1e4 ? 0 : 1) + "K";
    return plain(std::floor(n));
}

bool number(const std::string& text, double& value) {
    size_t start = text.find_first_not_of(" \t\r\n"), end = text.find_last_not_of(" \t\r\n");
    if (start == std::string::npos) return false;
    const char *first = text.data() + start, *last = text.data() + end + 1;
    double read = 0;
    auto [stop, error] = std::from_chars(first, last, read, std::chars_format::fixed);
    // The fixed format knows no exponent: "1e5" stops at the "e", short of last, and is refused
    // with value untouched.
    if (error != std::errc() || stop != last || !std::isfinite(read)) return false;
    value = read;
    return true;
}

} // namespace game::functions
