// What the languages' code asks of single letters, and how it joins what it has read.
#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

namespace game::i18n {

constexpr std::string_view BLANKS = " \t\n\r\v\f";

inline bool isDigit(char c) { return c >= '0' && c <= '9'; }
inline bool isCapital(char c) { return c >= 'A' && c <= 'Z'; }
inline bool isLetter(char c) { return isCapital(c) || (c >= 'a' && c <= 'z'); } // of English
inline bool isBlank(char c) { return BLANKS.find(c) != std::string_view::npos; }

inline std::string_view trimRight(std::string_view s) { return s.substr(0, s.find_last_not_of(BLANKS) + 1); }

inline std::string join(std::initializer_list<std::string_view> parts) {
    std::string text;
    for (std::string_view part : parts) text += part;
    return text;
}

} // namespace game::i18n
