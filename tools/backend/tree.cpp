#include "backend/tree.h"

#include "engine/base/utf8.h"
#include "online/rizidi_rules.h"

#include <algorithm>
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

static Json plain(const Json& value) {
    if (!value.is_object()) return value;
    size_t most = 0;
    bool list = true;
    for (const auto& [key, child] : value.items()) {
        list = list && isWhole(key);
        if (list) most = std::max<size_t>(most, std::stoul(key));
    }
    if (list && value.size() * 2 > most) {
        Json items = Json::array();
        for (size_t i = 0; i <= most; i++) items.push_back(plain(get(value, {std::to_string(i)})));
        return items;
    }
    Json record = Json::object();
    for (const auto& [key, child] : value.items()) record[key] = plain(child);
    return record;
}

Json answer(const Json& value, const std::map<std::string, std::string>& query) {
    auto asked = [&](const std::string& name) {
        auto found = query.find(name);
        return found == query.end() ? std::string() : found->second;
    };
    if (!value.is_object()) return value;
    if (asked("shallow") == "true") {
        Json keys = Json::object();
        for (const auto& [key, child] : value.items()) keys[key] = true;
        return keys;
    }
    std::string order = asked("orderBy");
    std::erase(order, '"');
    if (order.empty()) return plain(value);
    // By a number of each record, then by key: whole numbers first.
    using Place = std::tuple<double, bool, size_t, std::string>;
    std::vector<std::pair<Place, const Json*>> sorted;
    std::string from = order == "$key" ? asked("startAt") : "", to = order == "$key" ? asked("endAt") : "";
    std::erase(from, '"');
    std::erase(to, '"');
    // The newest of a talk that may be endless. Only whole numbers sort otherwise, before all others.
    if (std::string most = asked("limitToLast");
        order == "$key" && isWhole(most) && !query.contains("limitToFirst") && (to.empty() || from <= to)) {
        const auto& all = value.get_ref<const Json::object_t&>();
        auto begin = all.lower_bound(from), at = to.empty() ? all.end() : all.upper_bound(to);
        Json last = Json::object();
        while (at != begin && last.size() < std::stoul(most) && !isWhole(std::prev(at)->first)) {
            at--;
            last[at->first] = plain(at->second);
        }
        if (last.size() == std::stoul(most) && !last.empty()) return last;
    }
    for (const auto& [key, child] : value.items()) {
        if (key < from || (!to.empty() && key > to)) continue;
        const Json& by = order == "$key" ? Json() : get(child, {order});
        double number = by.is_number() ? by.get<double>() : 0;
        sorted.push_back({{number, !isWhole(key), isWhole(key) ? std::stoul(key) : 0, key}, &child});
    }
    std::ranges::sort(sorted, {}, &std::pair<Place, const Json*>::first);
    auto count = [&](const char* name) {
        std::string text = asked(name);
        return isWhole(text) ? std::min<size_t>(std::stoul(text), sorted.size()) : sorted.size();
    };
    size_t first = sorted.size() - count("limitToLast"), last = std::max(first, count("limitToFirst"));
    Json record = Json::object();
    for (size_t i = first; i < last; i++) record[std::get<3>(sorted[i].first)] = plain(*sorted[i].second);
    return record.empty() ? Json() : record;
}

} // namespace backend
