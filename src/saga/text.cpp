/*
 * Turns a story's texts into what is shown. pick chooses the language, fill puts the tokens in
 * place of the names in braces, and resolve does one after the other. fill and tokens share walk,
 * so both agree on what counts as a name.
 */
#include "saga/text.h"

#include "core/i18n/i18n.h"

#include <algorithm>
#include <cctype>
#include <functional>
#include <nlohmann/json.hpp>

namespace game::saga::text {

namespace {

// The cast is needed because isalnum is undefined for negative values, which the bytes of letters
// outside ASCII can be.
bool ofName(char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_' || c == ':'; }

// Gives each name in braces to `replace`, and joins what it answers with the text between them.
std::string walk(std::string_view text, const std::function<std::string(std::string_view name)>& replace) {
    // In "Hi {me}!" the brace is at 3 and end stops at 6, so "me" is replaced and the walk goes on
    // at 7. "{}", a brace that isn't closed, or one with a space inside is copied as it stands.
    std::string all;
    for (size_t i = 0; i < text.size();) {
        size_t end = i + 1;
        while (text[i] == '{' && end < text.size() && ofName(text[end])) end++;
        if (text[i] == '{' && end > i + 1 && end < text.size() && text[end] == '}') {
            all += replace(text.substr(i + 1, end - i - 1));
            i = end + 1;
        } else {
            all += text[i++];
        }
    }
    return all;
}

} // namespace

std::string pick(const nlohmann::json& text, int language) {
    if (text.is_string()) return text.get<std::string>();
    if (!text.is_array()) return "";
    auto entry = [&](size_t i) {
        return i < text.size() && text[i].is_string() ? text[i].get<std::string>() : std::string();
    };
    // Languages count from 1, entries from 0. An empty or missing entry falls back to English
    // through the dictionary: with two entries, language 3 finds nothing at index 2.
    std::string own = language >= 1 ? entry(size_t(language - 1)) : "";
    if (!own.empty()) return own;
    std::string english = entry(0);
    return english.empty() ? "" : i18n::tr(english, language);
}

std::string fill(std::string_view text, const StoryTokens& tokens) {
    return walk(text, [&](std::string_view name) {
        auto found = tokens.find(name);
        // An unknown name is put back with its braces. What a token inserts isn't walked again, so
        // braces in it stay.
        return found == tokens.end() ? "{" + std::string(name) + "}" : found->second;
    });
}

std::string resolve(const nlohmann::json& text, int language, const StoryTokens& tokens) {
    return fill(pick(text, language), tokens);
}

std::vector<std::string> tokens(std::string_view text) {
    std::vector<std::string> names;
    // Run for its calls alone; the joined text is dropped. Names come in the order of the text,
    // and repeated ones stay repeated.
    walk(text, [&](std::string_view name) {
        names.emplace_back(name);
        return std::string();
    });
    return names;
}

} // namespace game::saga::text
