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

inline std::string text(const Json& value, size_t bytes = 300) {
    if (!value.is_string()) return {};
    std::string text = engine::utf8::cutBytes(value.get_ref<const std::string&>(), bytes);
    for (char& c : text)
        if ((unsigned char)c < 32 || c == 127) c = ' ';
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
