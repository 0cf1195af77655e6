#include "phone/goggle/model.h"

#include "engine/base/utf8.h"

#include <algorithm>
#include <cctype>
#include <cmath>
#include <set>

namespace game::goggle::model {

namespace utf8 = engine::utf8;

Era era(int year) {
    if (year <= 0) return Era::MODERN;
    return year < 2007 ? Era::PLAIN : year < 2015 ? Era::CLASSIC : Era::MODERN;
}

const AdTier* tier(int position) {
    return position < 1 || position > int(AD_TIERS.size()) ? nullptr : &AD_TIERS[size_t(position - 1)];
}

int64_t adCost(int position, int weeks, double prices) {
    const AdTier* ad = tier(position);
    return ad ? int64_t(std::floor(double(ad->weekly) * weeks * prices + 0.5)) : 0;
}

AdNumbers adNumbers(int position, double luck) {
    const AdTier* ad = tier(position);
    if (!ad) return {};
    double seen = std::floor(double(ad->reach) * (0.8 + 0.4 * luck));
    return {int64_t(seen), int64_t(std::floor(seen * (0.02 + 0.03 * luck)))};
}

static double heard(int64_t streams) { return streams > 0 ? 9 * std::log10(1 + double(streams)) : 0; }

double playerInterest(double popularity, int64_t streams, int stories, int posts) {
    return std::max(0.0, popularity + heard(streams) + 6 * stories + 2 * posts);
}

double artistInterest(double power, int64_t streams) { return std::max(0.0, power / 10 + heard(streams)); }

std::vector<int> normalize(std::span<const double> raw) {
    double top = 0;
    for (double value : raw) top = std::max(top, value);
    std::vector<int> values;
    for (double value : raw) values.push_back(top > 0 ? int(std::floor(value / top * 100 + 0.5)) : 0);
    return values;
}

std::vector<Suggestion> rank(std::string_view typed, std::span<const Suggestion> entries, size_t limit) {
    std::string wanted = utf8::lower(utf8::trim(typed));
    if (wanted.empty()) return {};
    std::vector<Suggestion> first, second;
    std::set<std::string> taken;
    for (const Suggestion& entry : entries) {
        std::string text = utf8::lower(entry.text);
        size_t at = text.find(wanted);
        if (at == std::string::npos || !taken.insert(text).second) continue;
        (at == 0 ? first : second).push_back(entry);
    }
    auto heavier = [](const Suggestion& a, const Suggestion& b) {
        return a.weight != b.weight ? a.weight > b.weight : a.text < b.text;
    };
    std::sort(first.begin(), first.end(), heavier);
    std::sort(second.begin(), second.end(), heavier);
    first.insert(first.end(), second.begin(), second.end());
    if (first.size() > limit) first.resize(limit);
    return first;
}

// Both in small letters.
static bool begins(std::string_view text, std::string_view pattern) {
    size_t at = 0;
    for (size_t i = 0; i < pattern.size(); i++) {
        if (pattern[i] == '%') {
            for (size_t from = at; from <= text.size(); from++)
                if (begins(text.substr(from), pattern.substr(i + 1))) return true;
            return false;
        }
        if (at >= text.size()) return false;
        if (pattern[i] == '_')
            at = utf8::next(text, at);
        else if (pattern[i] != text[at++])
            return false;
    }
    return true;
}

bool holds(std::string_view text, std::string_view typed) {
    std::string small = utf8::lower(text), pattern = utf8::lower(typed);
    if (pattern.find_first_of("%_") == std::string::npos) return small.find(pattern) != std::string::npos;
    return begins(small, "%" + pattern);
}

std::string certName(int64_t count) {
    if (count <= 0) return {};
    if (count == 1) return "Gold";
    if (count == 2) return "Platinum";
    return count > 10 ? "Diamond" : std::to_string(count - 1) + "x Platinum";
}

} // namespace game::goggle::model
