#include "online/base64.h"

#include <array>

namespace game::online::base64 {

static constexpr std::string_view DIGITS = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

std::string encode(std::string_view bytes) {
    std::string text;
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (size_t i = 0; i < bytes.size(); i += 3) {
        size_t count = std::min<size_t>(3, bytes.size() - i);
        unsigned group = 0;
        for (size_t k = 0; k < 3; k++) group = group << 8 | (k < count ? (unsigned char)bytes[i + k] : 0);
        for (size_t k = 0; k < 4; k++) text += k <= count ? DIGITS[group >> (18 - 6 * k) & 63] : '=';
    }
    return text;
}

std::optional<std::string> decode(std::string_view text) {
    static const std::array<int, 256> VALUES = [] {
        std::array<int, 256> values;
        values.fill(-1);
        for (size_t i = 0; i < DIGITS.size(); i++) values[(unsigned char)DIGITS[i]] = int(i);
        return values;
    }();
    if (text.size() % 4) return std::nullopt;
    size_t end = text.size();
    for (int i = 0; i < 2 && end > 0 && text[end - 1] == '='; i++) end--;
    std::string bytes;
    bytes.reserve(end / 4 * 3 + 2);
    unsigned group = 0;
    int bits = 0;
    for (char c : text.substr(0, end)) {
        int value = VALUES[(unsigned char)c];
        if (value < 0) return std::nullopt;
        group = group << 6 | unsigned(value);
        if ((bits += 6) >= 8) bytes += char(group >> (bits -= 8) & 255);
    }
    return bytes;
}

} // namespace game::online::base64
