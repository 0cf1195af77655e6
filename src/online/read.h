// Reads what other players' programs have written: any value may be missing, of another kind, or far too large.
#pragma once

#include "engine/base/utf8.h"

#include <cmath>
#include <cstdlib>
#include <nlohmann/json.hpp>
#include <string>

namespace game::online::read {

using Json = nlohmann::json;

inline const Json& field(const Json& record, const std::string& name) {
    static const Json NOTHING;
    if (!record.is_object()) return NOTHING;
    auto found = record.find(name);
    return found == record.end() ? NOTHING : *found;
}

// Characters that nobody sees and that turn the direction of a text: with them a name looks like another's.
inline bool hidden(char32_t c) {
    return c == 0xAD || c == 0x34F || c == 0x61C || (c >= 0x180B && c <= 0x180F) || c == 0x200B || c == 0x200E ||
           c == 0x200F || (c >= 0x202A && c <= 0x202E) || (c >= 0x2060 && c <= 0x206F) || c == 0xFEFF ||
           (c >= 0xE0000 && c < 0xE0080);
}
// Spaces of all sorts, and what ends a line: a name with those would be painted over the rows below it.
inline bool blank(char32_t c) {
    return c <= 32 || (c >= 127 && c <= 160) || c == 0x115F || c == 0x1160 || c == 0x1680 ||
           (c >= 0x2000 && c <= 0x200A) || c == 0x2028 || c == 0x2029 || c == 0x202F || c == 0x205F ||
           c == 0x2800 || c == 0x3000 || c == 0x3164 || c == 0xFFA0;
}

inline std::string text(const Json& value, size_t bytes = 300) {
    constexpr int MOST_MARKS = 3; // on one letter: a tower of them would stand on the rows above
    int marks = 0;
    if (!value.is_string()) return {};
    std::string given = engine::utf8::cutBytes(value.get_ref<const std::string&>(), bytes), text;
    for (size_t at = 0, next; at < given.size(); at = next) {
        next = engine::utf8::next(given, at);
        char32_t c = engine::utf8::decode(given, at);
        marks = engine::utf8::mark(c) ? marks + 1 : 0;
        if (blank(c)) { // three hundred of them would fill a screen with nothing
            if (!text.empty() && text.back() != ' ') text += ' ';
        } else if (!hidden(c) && marks <= MOST_MARKS)
            text.append(given, at, next - at);
    }
    if (text.ends_with(' ')) text.pop_back();
    return text;
}
inline std::string text(const Json& record, const std::string& name, size_t bytes = 300) {
    return text(field(record, name), bytes);
}

// Services write some numbers as texts.
inline double number(const Json& value, double otherwise = 0) {
    double read = otherwise;
    if (value.is_number()) read = value.get<double>();
    if (value.is_string()) {
        const std::string& digits = value.get_ref<const std::string&>();
        char* end = nullptr;
        double parsed = std::strtod(digits.c_str(), &end);
        if (!digits.empty() && !*end) read = parsed;
    }
    return std::isfinite(read) ? read : otherwise;
}
inline double number(const Json& record, const std::string& name, double otherwise = 0) {
    return number(field(record, name), otherwise);
}
inline int64_t whole(const Json& record, const std::string& name) {
    double read = std::floor(number(record, name));
    return std::abs(read) <= 9007199254740992.0 ? int64_t(read) : 0;
}

// Keys that are all whole numbers come as a list.
template <class Work>
void each(const Json& branch, Work work) {
    if (branch.is_array())
        for (size_t i = 0; i < branch.size(); i++) {
            if (!branch[i].is_null()) work(std::to_string(i), branch[i]);
        }
    else if (branch.is_object())
        for (const auto& [key, child] : branch.items()) work(key, child);
}

} // namespace game::online::read
