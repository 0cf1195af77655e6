#include "phone/x/model.h"

#include "engine/base/utf8.h"

#include <algorithm>

namespace game::x::model {

namespace utf8 = engine::utf8;

namespace {

bool isLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9'); }

std::vector<std::string> wordsBehind(char sign, std::string_view text) {
    std::vector<std::string> words;
    for (size_t at = 0; (at = text.find(sign, at)) != text.npos;) {
        size_t end = ++at;
        while (end < text.size() && (isLetter(text[end]) || text[end] == '_')) end++;
        std::string word = squash(text.substr(at, end - at));
        if (!word.empty() && std::ranges::find(words, word) == words.end()) words.push_back(std::move(word));
        at = end;
    }
    return words;
}

// The first ones that are known.
std::vector<int64_t> found(const std::vector<std::string>& words, const std::map<std::string, int64_t>& known,
                           size_t most) {
    std::vector<int64_t> ids;
    for (const std::string& word : words)
        if (auto entry = known.find(word); entry != known.end() && ids.size() < most) ids.push_back(entry->second);
    return ids;
}

} // namespace

std::string squash(std::string_view text) {
    std::string squashed;
    for (char c : text)
        if (isLetter(c)) squashed += c >= 'A' && c <= 'Z' ? char(c - 'A' + 'a') : c;
    return squashed;
}

Parsed parse(std::string_view text) { return {wordsBehind('@', text), wordsBehind('#', text)}; }

Bonuses bonuses(const Parsed& post, const Known& known) {
    bool trends =
        std::ranges::any_of(post.tags, [&](const std::string& tag) { return known.trends.contains(tag); });
    return {found(post.mentions, known.artists, MAX_MENTIONS), found(post.tags, known.songs, MAX_HYPE_SONGS),
            trends ? TREND_REACH : 1};
}

std::string lengthRefusal(std::string_view text, size_t most) {
    constexpr std::string_view BLANKS = " \t\n\v\f\r";
    if (text.find_first_not_of(BLANKS) == text.npos) return "EMPTY";
    return (utf8::valid(text) ? utf8::count(text) : text.size()) > most ? "TOO LONG" : "";
}

} // namespace game::x::model
