#include "engine/base/utf8.h"

#include <glib.h>

namespace engine::utf8 {

namespace {

constexpr char32_t BROKEN = 0xFFFD;

struct Character {
    char32_t code = BROKEN;
    size_t bytes = 1;
    bool whole = false;
};

Character characterAt(std::string_view text, size_t position) {
    if (position >= text.size()) return {BROKEN, 0, false};
    auto byte = [&](size_t i) { return position + i < text.size() ? (unsigned char)text[position + i] : 0u; };
    unsigned first = byte(0);
    if (first < 0x80) return {first, 1, true};
    size_t bytes = first >= 0xF0 && first < 0xF5   ? 4
                   : first >= 0xE0 && first < 0xF0 ? 3
                   : first >= 0xC2 && first < 0xE0 ? 2
                                                   : 0;
    if (bytes == 0) return {};
    char32_t code = first & (0x7F >> bytes);
    for (size_t i = 1; i < bytes; i++) {
        if ((byte(i) & 0xC0) != 0x80) return {};
        code = code << 6 | (byte(i) & 0x3F);
    }
    bool tooLong = (bytes == 3 && code < 0x800) || (bytes == 4 && code < 0x10000);
    if (tooLong || code > 0x10FFFF || (code >= 0xD800 && code < 0xE000)) return {};
    return {code, bytes, true};
}

bool within(char32_t c, char32_t from, char32_t to) { return c >= from && c <= to; }

// Letters that follow one another as large, small, large, small: A with macron, a with macron ...
bool evenPairs(char32_t c) {
    return within(c, 0x100, 0x12F) || within(c, 0x132, 0x137) || within(c, 0x14A, 0x177) ||
           within(c, 0x1DE, 0x1EF) || within(c, 0x1F8, 0x21F) || within(c, 0x222, 0x233) ||
           within(c, 0x460, 0x481) || within(c, 0x48A, 0x4BF) || within(c, 0x4D0, 0x52F) ||
           within(c, 0x1E00, 0x1E95) || within(c, 0x1EA0, 0x1EFF) || within(c, 0x1A0, 0x1A5);
}
bool oddPairs(char32_t c) {
    return within(c, 0x139, 0x148) || within(c, 0x179, 0x17E) || within(c, 0x1CD, 0x1DC) ||
           within(c, 0x4C1, 0x4CE) || within(c, 0x1AF, 0x1B0);
}

char32_t upperOf(char32_t c) {
    if (within(c, 'a', 'z')) return c - 32;
    if (c < 0xB5) return c;
    if (c == 0xB5) return 0x39C; // the micro sign is a Greek letter
    if (within(c, 0xE0, 0xFE) && c != 0xF7) return c - 32;
    if (c == 0xFF) return 0x178;
    if (c == 0x131) return 'I';
    if (c == 0x17F) return 'S';
    if (evenPairs(c)) return c & ~char32_t(1);
    if (oddPairs(c)) return c % 2 == 0 ? c - 1 : c;
    if (c == 0x3AC) return 0x386;
    if (within(c, 0x3AD, 0x3AF)) return c - 37;
    if (c == 0x3C2) return 0x3A3; // the sigma that ends a word
    if (within(c, 0x3B1, 0x3CB)) return c - 32;
    if (c == 0x3CC) return 0x38C;
    if (within(c, 0x3CD, 0x3CE)) return c - 63;
    if (within(c, 0x430, 0x44F)) return c - 32;
    if (within(c, 0x450, 0x45F)) return c - 80;
    if (c == 0x4CF) return 0x4C0;
    return c;
}

char32_t lowerOf(char32_t c) {
    if (within(c, 'A', 'Z')) return c + 32;
    if (c < 0xC0) return c;
    if (within(c, 0xC0, 0xDE) && c != 0xD7) return c + 32;
    if (c == 0x130) return 'i';
    if (c == 0x178) return 0xFF;
    if (c == 0x1E9E) return 0xDF;
    if (evenPairs(c)) return c | 1;
    if (oddPairs(c)) return c % 2 == 1 ? c + 1 : c;
    if (c == 0x386) return 0x3AC;
    if (within(c, 0x388, 0x38A)) return c + 37;
    if (c == 0x38C) return 0x3CC;
    if (within(c, 0x38E, 0x38F)) return c + 63;
    if (within(c, 0x391, 0x3AB) && c != 0x3A2) return c + 32;
    if (within(c, 0x410, 0x42F)) return c + 32;
    if (within(c, 0x400, 0x40F)) return c + 80;
    if (c == 0x4C0) return 0x4CF;
    return c;
}

template <class Change>
std::string changed(std::string_view text, Change change) {
    std::string result;
    result.reserve(text.size());
    for (size_t i = 0; i < text.size();) {
        Character at = characterAt(text, i);
        if (at.whole)
            result += change(at.code);
        else
            result += text[i];
        i += at.bytes;
    }
    return result;
}

} // namespace

size_t count(std::string_view text) {
    size_t characters = 0;
    for (size_t i = 0; i < text.size(); i = next(text, i)) characters++;
    return characters;
}

std::string cut(std::string_view text, size_t characters) {
    size_t end = 0;
    for (; characters > 0 && end < text.size(); characters--) end = next(text, end);
    return std::string(text.substr(0, end));
}

std::string cutBytes(std::string_view text, size_t bytes) {
    size_t end = 0;
    while (end < text.size() && next(text, end) <= bytes) end = next(text, end);
    return std::string(text.substr(0, end));
}

std::string upper(std::string_view text) {
    return changed(text, [](char32_t c) { return c == 0xDF ? "SS" : encode(upperOf(c)); });
}

std::string lower(std::string_view text) {
    return changed(text, [](char32_t c) { return encode(lowerOf(c)); });
}

std::string_view trim(std::string_view text) {
    constexpr std::string_view BLANKS = " \t\r\n\v\f";
    size_t first = text.find_first_not_of(BLANKS);
    return first == text.npos ? "" : text.substr(first, text.find_last_not_of(BLANKS) - first + 1);
}

size_t next(std::string_view text, size_t position) {
    return position >= text.size() ? text.size() : position + characterAt(text, position).bytes;
}

size_t previous(std::string_view text, size_t position) {
    if (position == 0) return 0;
    // A character has at most four bytes; where none ends here, a broken byte stands alone.
    for (size_t bytes = 1; bytes <= 4 && bytes <= position; bytes++)
        if (Character at = characterAt(text, position - bytes); at.whole && at.bytes == bytes)
            return position - bytes;
    return position - 1;
}

char32_t decode(std::string_view text, size_t position) { return characterAt(text, position).code; }

std::string encode(char32_t c) {
    if (c < 0x80) return {char(c)};
    if (c < 0x800) return {char(0xC0 | c >> 6), char(0x80 | (c & 0x3F))};
    if (c > 0x10FFFF || within(c, 0xD800, 0xDFFF)) c = BROKEN;
    if (c < 0x10000) return {char(0xE0 | c >> 12), char(0x80 | (c >> 6 & 0x3F)), char(0x80 | (c & 0x3F))};
    return {char(0xF0 | c >> 18), char(0x80 | (c >> 12 & 0x3F)), char(0x80 | (c >> 6 & 0x3F)),
            char(0x80 | (c & 0x3F))};
}

// Beyond ASCII all but the blocks of signs and punctuation.
bool letter(char32_t c) {
    if (c < 0x80) return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
    bool sign = c < 0xC0 || c == 0xD7 || c == 0xF7 || (c >= 0x2000 && c < 0x2E80) || (c >= 0x3000 && c < 0x3040) ||
                (c >= 0xFE00 && c < 0xFE70) || c >= 0xFFE0;
    return !sign || (c >= 0x20000 && c < 0x30000);
}

bool mark(char32_t c) {
    GUnicodeType type = g_unichar_type(c);
    return type == G_UNICODE_NON_SPACING_MARK || type == G_UNICODE_ENCLOSING_MARK || type == G_UNICODE_FORMAT;
}

bool valid(std::string_view text) {
    for (size_t i = 0; i < text.size();) {
        Character at = characterAt(text, i);
        if (!at.whole) return false;
        i += at.bytes;
    }
    return true;
}

std::string repair(std::string_view text) {
    std::string result;
    for (size_t i = 0; i < text.size(); i = next(text, i)) result += encode(decode(text, i));
    return result;
}

} // namespace engine::utf8
