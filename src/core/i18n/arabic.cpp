#include "core/i18n/arabic.h"

#include "core/i18n/letters.h"

#include <algorithm>

namespace game::i18n::arabic {

namespace {

constexpr std::string_view RIGHT = "\u200F", ISOLATE = "\u2068", END = "\u2069", DIGITS = "0123456789",
                           ISOLATES = "\xE2\x81"; // how these signs begin

bool isArabic(char c) { return (c & 0xFC) == 0xD8; }                            // how its letters begin
bool isAccented(char c) { return static_cast<unsigned char>(c) - 0xC3U <= 6U; } // "é", "Ł"
bool reads(char c) { return isDigit(c) || isLetter(c) || isAccented(c); }

// The end of the isolated piece that begins there, with those inside it.
size_t behindIsolate(std::string_view line, size_t at) {
    for (int depth = 0; at < line.size(); at++) {
        if (!line.substr(at).starts_with(ISOLATES)) continue;
        depth += line.substr(at).starts_with(END) ? -1 : 1;
        if (depth <= 0) return at + END.size();
    }
    return line.size();
}

// The end of an amount there: "-$1.2M", "#80", "-" for none.
size_t behindAmount(std::string_view line, size_t from) {
    return std::min(line.find_first_not_of("+-$#.,%KMBkmb0123456789", from), line.size());
}

size_t behindLatin(std::string_view line, size_t from);

// The end of "3 / 10", "- / #80" or "0 / 100 XP" there, its beginning when there is none of them.
size_t behindShare(std::string_view line, size_t from) {
    constexpr std::string_view OF = " / ";
    if (from > 0 && reads(line[from - 1])) return from;
    size_t first = behindAmount(line, from), second = first + OF.size();
    if (first == from || !line.substr(first).starts_with(OF)) return from;
    size_t end = behindAmount(line, second);
    if (end == second || line.substr(from, end - from).find_first_of(DIGITS) == std::string_view::npos) return from;
    return std::max(end, behindLatin(line, second));
}

// Whether a name ends there and an amount follows: "Hot 100: 3 / 10", "Ivy Dunn: 37".
bool tellsAmount(std::string_view line, size_t from) {
    constexpr std::string_view COLON = ": ";
    if (!line.substr(from).starts_with(COLON)) return false;
    size_t amount = from + COLON.size();
    return behindShare(line, amount) > amount ||
           (behindAmount(line, amount) > amount && behindAmount(line, amount) == line.size());
}

// The end of what is read from the left there: "Hot 100", "$20k", "Rain (Part 2)"; its beginning when nothing is.
size_t behindLatin(std::string_view line, size_t from) {
    size_t first = line.find_first_not_of("+-$~@#", from);
    if (first == std::string_view::npos || !reads(line[first])) return from;
    if (first > from && from > 0 && reads(line[from - 1])) return from;
    size_t end = first;
    int open = 0;
    bool words = false;
    for (size_t i = first; i < line.size(); i++) {
        bool accent = (line[i] & 0x80) != 0;
        if ((accent && !isAccented(line[i])) || line.substr(i).starts_with(" - ") ||
            line.substr(i).starts_with("  "))
            break;
        if (tellsAmount(line, i)) break;
        words = words || accent || (isLetter(line[i]) && i > 0 && isLetter(line[i - 1]));
        // Amounts beside each other are two: "$20 40".
        if (line[i] == ' ' && !words && (i + 1 == line.size() || !isLetter(line[i + 1]))) break;
        open += line[i] == '(' ? 1 : line[i] == ')' ? -1 : 0;
        if (open < 0) break;
        if (accent) i++;
        if (accent || reads(line[i]) || line[i] == '%' || line[i] == '+' || line[i] == ')') end = i + 1;
    }
    return end;
}

std::string settledLine(std::string_view line) {
    if (std::ranges::none_of(line, isArabic)) return std::string(line);
    std::string result;
    auto letter = std::ranges::find_if(line, [](char c) { return isLetter(c) || isArabic(c); });
    if (!isArabic(*letter) && !line.starts_with(RIGHT)) result = RIGHT;
    for (size_t i = 0; i < line.size();) {
        size_t end = line.substr(i).starts_with(ISOLATES) ? behindIsolate(line, i) : i;
        if (end == i) {
            size_t share = behindShare(line, i);
            end = share > i ? share : behindLatin(line, i);
            std::string_view latin = line.substr(i, end - i);
            if (latin.find_first_not_of("0123456789,.") != std::string_view::npos) {
                result += isolated(latin);
                i = end;
                continue;
            }
        }
        end = std::max(end, i + 1);
        result += line.substr(i, end - i);
        i = end;
    }
    return result;
}

} // namespace

std::string isolated(std::string_view value) {
    if (value.starts_with(ISOLATES)) return std::string(value);
    // An amount has no letter that tells where it begins.
    std::string_view left = std::ranges::any_of(value, isArabic) ? ISOLATE : "\u2066";
    return std::string(left) + std::string(value) + std::string(END);
}

std::string settled(const std::string& text) {
    std::string result;
    for (size_t from = 0;; from++) {
        size_t end = std::min(text.find('\n', from), text.size());
        result += settledLine(std::string_view(text).substr(from, end - from));
        if (end == text.size()) return result;
        result += '\n';
        from = end;
    }
}

} // namespace game::i18n::arabic
