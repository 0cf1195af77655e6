#include "backend/tree.h"

#include "engine/base/utf8.h"
#include "online/rizidi_rules.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace backend {

static constexpr size_t DEEPEST = 32, LONGEST_KEY = 768;
static constexpr size_t MOST_VALUES = 10'000; // in one request; a pack of 500 artists has 2,000

// Whoever copies or compares a deep value needs as much stack as it is deep, so that it must never be whole. And a
// short text can hold so many empty lists that they take thirty times its size.
Json parse(const std::string& text) {
    size_t depth = 0, values = 0;
    bool quoted = false;
    for (size_t i = 0; i < text.size(); i++) {
        char c = text[i];
        if (c == '"') quoted = !quoted;
        if (quoted && c == '\\') i++;
        if (quoted) continue;
        bool opens = c == '[' || c == '{';
        if (opens) depth++;
        if ((c == ']' || c == '}') && depth > 0) depth--;
        values += opens || c == ',';
        if (depth > DEEPEST) throw Invalid("Data is too deep");
        if (values > MOST_VALUES) throw Invalid("Too many values");
    }
    return Json::parse(text, nullptr, false);
}

static bool isWhole(const std::string& key) {
    return !key.empty() && key.size() < 10 && (key == "0" || key[0] != '0') &&
           std::ranges::all_of(key, [](char c) { return c >= '0' && c <= '9'; });
}

static void check(const std::string& key) {
    bool good = !key.empty() && key.size() <= LONGEST_KEY && engine::utf8::valid(key) &&
                key.find_first_of(".$#[]/") == std::string::npos &&
                std::ranges::none_of(key, [](unsigned char c) { return c < 32 || c == 127; });
    if (!good) throw Invalid("Invalid path: Paths must be non-empty strings without . # $ [ ]");
}

Path split(const std::string& path) {
    Path parts;
    for (size_t at = 0; at < path.size();) {
        size_t end = std::min(path.find('/', at), path.size());
        if (end > at) check(parts.emplace_back(path.substr(at, end - at)));
        at = end + 1;
    }
    if (parts.size() > DEEPEST) throw Invalid("Invalid path: too deep");
    return parts;
}

std::string join(const Path& path) {
    std::string joined;
    for (const std::string& part : path) joined += (joined.empty() ? "" : "/") + part;
    return joined;
}

const Json& get(const Json& tree, const Path& path) { return game::online::rizidi_rules::at(tree, path); }

void set(Json& tree, const Path& path, const Json& value) {
    game::online::rizidi_rules::set(tree, path, value);
    if (tree.is_null()) tree = Json::object();
}

static Json resolveBelow(const Json& written, const Json& old, int64_t now, size_t depth) {
    if (depth > DEEPEST) throw Invalid("Data is too deep");
    if (written.is_object() && written.contains(".sv")) {
        const Json& wanted = written[".sv"];
        if (wanted == "timestamp") return now;
        if (!wanted.is_object() || !wanted.contains("increment") || !wanted["increment"].is_number())
            throw Invalid("Invalid server value");
        double sum = wanted["increment"].get<double>() + (old.is_number() ? old.get<double>() : 0);
        if (!std::isfinite(sum)) throw Invalid("Invalid server value");
        return std::abs(sum) < 1e15 && sum == std::floor(sum) ? Json(int64_t(sum)) : Json(sum);
    }
    if (!written.is_structured()) return written;
    Json record = Json::object();
    auto add = [&](const std::string& key, const Json& child) {
        check(key);
        Json value = resolveBelow(child, get(old, {key}), now, depth + 1);
        if (!value.is_null()) record[key] = std::move(value);
    };
    if (written.is_array())
        for (size_t i = 0; i < written.size(); i++) add(std::to_string(i), written[i]);
    else
        for (const auto& [key, child] : written.items()) add(key, child);
    return record.empty() ? Json() : record;
}
Json resolve(const Json& written, const Json& old, int64_t now) { return resolveBelow(written, old, now, 0); }

size_t weight(const Json& value) {
    constexpr size_t NODE = 100; // with its place in the tree
    if (value.is_null()) return 0;
    if (value.is_string()) return NODE + value.get_ref<const std::string&>().size();
    size_t sum = NODE;
    if (value.is_object())
        for (const auto& [key, child] : value.get_ref<const Json::object_t&>()) sum += key.size() + weight(child);
    return sum;
}

static void write(std::string& to, const std::string& text) {
    constexpr size_t STEP = 64; // photos and saves have nothing special for long: so much is looked at in one go
    auto special = [](unsigned char c) { return (c < 32) | (c == '"') | (c == '\\'); };
    to += '"';
    for (size_t at = 0; at < text.size(); at += STEP) {
        std::string_view part = std::string_view(text).substr(at, STEP);
        unsigned char any = part.size() < STEP;
        if (!any)
            for (size_t i = 0; i < STEP; i++) any |= special(part[i]);
        if (!any) {
            to += part;
            continue;
        }
        for (char c : part)
            if (special(c))
                (to += "\\u00") += {"0123456789abcdef"[c >> 4], "0123456789abcdef"[c & 15]};
            else
                to += c;
    }
    to += '"';
}

static size_t lengthAsList(const Json::object_t& record) { // 0 where it is none
    size_t most = 0;
    for (const auto& [key, child] : record) {
        if (!isWhole(key)) return 0;
        most = std::max<size_t>(most, std::stoul(key));
    }
    return record.size() * 2 > most ? most + 1 : 0;
}

void write(std::string& to, const Json& value, bool lists) {
    if (value.is_string()) return write(to, value.get_ref<const std::string&>());
    if (value.is_number()) {
        char text[32], *end = text + sizeof text;
        end = value.is_number_float()      ? std::to_chars(text, end, value.get<double>()).ptr
              : value.is_number_unsigned() ? std::to_chars(text, end, value.get<uint64_t>()).ptr
                                           : std::to_chars(text, end, value.get<int64_t>()).ptr;
        to.append(text, end);
        return;
    }
    if (!value.is_object()) {
        to += value.dump();
        return;
    }
    const auto& record = value.get_ref<const Json::object_t&>();
    const size_t length = lists ? lengthAsList(record) : 0, start = to.size();
    for (size_t i = 0; i < length; i++) {
        to += ',';
        write(to, get(value, {std::to_string(i)}), lists);
    }
    if (!length)
        for (const auto& [key, child] : record) {
            to += ',';
            write(to, key);
            to += ':';
            write(to, child, lists);
        }
    if (record.empty()) to += ' ';
    to[start] = length ? '[' : '{';
    to += length ? ']' : '}';
}

std::string answer(const Json& value, const std::map<std::string, std::string>& query) {
    auto asked = [&](const std::string& name) {
        auto found = query.find(name);
        std::string text = found == query.end() ? "" : found->second;
        std::erase(text, '"');
        return text;
    };
    std::string text, order = asked("orderBy"), limit = asked("limitToLast");
    if (value.is_object() && asked("shallow") == "true") {
        Json keys = Json::object();
        for (const auto& [key, child] : value.items()) keys[key] = true;
        return keys.dump();
    }
    if (!value.is_object() || order.empty()) {
        text.reserve(weight(value));
        write(text, value, true);
        return text;
    }
    const auto& all = value.get_ref<const Json::object_t&>();
    const size_t most = isWhole(limit) ? std::stoul(limit) : all.size();
    auto begin = all.begin(), end = all.end();
    if (order == "$key") {
        const std::string from = asked("startAt"), to = asked("endAt");
        if (!to.empty()) end = all.upper_bound(to);
        begin = to.empty() || from <= to ? all.lower_bound(from) : end;
    }
    // By a number of each record, then by key: whole numbers first.
    using Place = std::tuple<double, size_t, std::string_view>;
    std::vector<std::pair<Place, const Json*>> found;
    auto add = [&](const auto& each) {
        const Json& by = get(each.second, {order});
        size_t whole = isWhole(each.first) ? std::stoul(each.first) : SIZE_MAX;
        found.push_back({{by.is_number() ? by.template get<double>() : 0, whole, each.first}, &each.second});
    };
    if (order == "$key") // the newest of a talk that may be endless
        for (auto at = end; at != begin && found.size() < most && !isWhole(std::prev(at)->first);) add(*--at);
    if (found.size() < most) {
        found.clear();
        std::for_each(begin, end, add);
        std::ranges::sort(found, {}, &std::pair<Place, const Json*>::first);
        if (found.size() > most) found.erase(found.begin(), found.end() - long(most));
    }
    size_t room = 2;
    for (const auto& [place, child] : found) room += weight(*child);
    text.reserve(room);
    for (const auto& [place, child] : found) {
        text += text.empty() ? '{' : ',';
        write(text, std::string(std::get<2>(place)));
        text += ':';
        write(text, *child, true);
    }
    text += text.empty() ? "null" : "}";
    return text;
}

} // namespace backend
