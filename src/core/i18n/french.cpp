#include "core/i18n/french.h"

namespace game::i18n::french {

namespace {
bool has(std::string_view signs, char c) { return signs.find(c) != std::string_view::npos; }
} // namespace

std::string withHardSpaces(const std::string& text, std::string_view marks) {
    constexpr std::string_view BLANKS = " \t\n", OPEN = "(", HARD = "\u00A0";
    std::string result;
    for (size_t i = 0; i < text.size(); i++) {
        bool ends = i + 1 == text.size() || has(BLANKS, text[i + 1]);
        bool joined = i > 0 && !has(marks, text[i - 1]) && !has(BLANKS, text[i - 1]) && !has(OPEN, text[i - 1]) &&
                      !result.ends_with(HARD);
        if (has(marks, text[i]) && ends && joined) result += HARD;
        result += text[i];
    }
    return result;
}

void elide(std::string& text, std::string_view name) {
    // "One" and "Eugene" begin with the sound of a consonant, and letters that are read one by one stay apart.
    constexpr std::string_view VOWELS = "AEIO", CAPITALS = "ABCDEFGHIJKLMNOPQRSTUVWXYZ &";
    if (name.size() < 2 || !has(VOWELS, name[0]) || has(CAPITALS, name[1])) return;
    if (name.starts_with("One") || name.starts_with("Eu")) return;
    if (!text.ends_with(" de ") && !text.ends_with(" que ")) return;
    text.pop_back();
    text.back() = '\'';
}

} // namespace game::i18n::french
