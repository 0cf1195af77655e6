#include "core/i18n/plural.h"

#include <algorithm>
#include <vector>

namespace game::i18n {

namespace {

constexpr std::string_view DIGITS = "0123456789";

// The place of a number's form among the language's. "12K" takes the last one of whole numbers, and so does "1.5"
// where a thing has no form of its own for parts: "2.5 roku".
size_t form(std::string_view number, std::string_view language) {
    const bool slavic = language == "PL" || language == "CS" || language == "SK";
    constexpr size_t FRACTION = 3;
    const size_t LAST = slavic ? 2 : 99;
    int end = 0, digits = 0; // its last two digits, which are all that counts
    for (char c : number) {
        if (c == ',') continue;
        if (DIGITS.find(c) == std::string_view::npos) {
            bool fraction = c == '.' && DIGITS.find(number.back()) != std::string_view::npos;
            return !fraction ? LAST : language == "RU" ? 1 : slavic ? FRACTION : LAST; // "3.6 года"
        }
        end = (end * 10 + (c - '0')) % 100;
        digits++;
    }
    int last = end % 10;
    bool one = end == 1 && digits == 1, few = last >= 2 && last <= 4, teen = end > 10 && end < 20;
    if (language == "PL") return one ? 0 : few && !teen ? 1 : 2;
    if (language == "CS" || language == "SK") return one ? 0 : few && digits == 1 ? 1 : 2;
    if (language == "RU") return teen || (last != 1 && !few) ? 2 : last == 1 ? 0 : 1;
    if (language == "LT") return teen || last == 0 ? 2 : last == 1 ? 0 : 1;
    if (language == "AR")
        return digits == 1 && end <= 2 ? (end == 0 ? 3 : size_t(end - 1)) : end >= 3 && end <= 10 ? 2 : 3;
    if (language == "FR") return digits == 1 && end <= 1 ? 0 : 1;
    return one ? 0 : 1;
}

// The last number of a text, with a "K" or "M" behind it; "#" for one that is still to come.
std::string_view lastNumber(std::string_view text) {
    constexpr std::string_view CIRCLE = "\xE2\x91"; // a numbered place: "①"
    size_t end = text.find_last_of("0123456789#"), place = text.rfind(CIRCLE);
    if (place != std::string_view::npos && (end == std::string_view::npos || place > end)) return "#";
    if (end == std::string_view::npos) return "";
    if (text[end] == '#') return "#";
    size_t before = text.substr(0, end).find_last_not_of("0123456789,."),
           start = text.find_first_of(DIGITS, before == std::string_view::npos ? 0 : before + 1);
    bool shortened = end + 1 < text.size() && std::string_view("KMB").find(text[end + 1]) != std::string_view::npos;
    return text.substr(start, end + 1 - start + (shortened ? 1 : 0));
}

// Arabic has a word of its own for two of a thing, and needs no number for one: "سنتان" in place of "2".
void dropOneAndTwo(std::string& text) {
    constexpr std::string_view NUMBERS[] = {"1 ", "2 "}, BEFORE = "(\n\x8E\x8F"; // directions end so
    if (!text.ends_with(NUMBERS[0]) && !text.ends_with(NUMBERS[1])) return;
    std::string_view before = std::string_view(text).substr(0, text.size() - NUMBERS[0].size());
    bool word = before.ends_with(' ') && !before.ends_with("/ ") && !before.ends_with("- ");
    if (before.empty() || word || BEFORE.find(before.back()) != std::string_view::npos) text.resize(before.size());
}

// After 11 to 99 a thing ends with "ًا" in Arabic, after 0, 100 and "1.2K" it doesn't: "14 أسبوعًا", "100 أسبوع".
std::string withoutEnding(std::string thing) {
    constexpr std::string_view ENDING = "ًا";
    for (size_t at; (at = thing.find(ENDING)) != std::string::npos;) thing.erase(at, ENDING.size());
    return thing;
}
bool elevenToNinetyNine(std::string_view number) {
    size_t size = number.size();
    return size >= 2 && number.find_first_not_of("0123456789,") == std::string_view::npos &&
           number[size - 2] != '0';
}

} // namespace

std::string counted(const std::string& text, std::string_view language) {
    std::string result;
    size_t at = 0;
    for (size_t open; (open = text.find('{', at)) != std::string::npos;) {
        size_t close = text.find('}', open);
        if (close == std::string::npos) break;
        result += text.substr(at, open - at);
        at = close + 1;
        std::vector<std::string> forms(1);
        for (char c : text.substr(open + 1, close - open - 1))
            if (c == '|')
                forms.emplace_back();
            else
                forms.back() += c;
        std::string_view number = lastNumber(result);
        if (forms.size() == 1 || number == "#") {
            result += text.substr(open, at - open);
            continue;
        }
        size_t which = std::min(form(number.empty() ? "K" : number, language), forms.size() - 1);
        if (language == "AR") dropOneAndTwo(result);
        bool bare = language == "AR" && which == 3 && !elevenToNinetyNine(number);
        result += bare ? withoutEnding(forms[which]) : forms[which];
    }
    return result + text.substr(at);
}

} // namespace game::i18n
