#include "core/i18n/chinese.h"

#include "core/i18n/letters.h"
#include "core/numbers.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdlib>
#include <string_view>

namespace game::i18n {

namespace {

constexpr std::string_view DIGITS = "0123456789", MONTH = "月", WEEK = "周", ORDINAL = "第", YEAR = "年";

struct Unit {
    std::string_view sign;
    double size;
};
constexpr std::array<Unit, 5> UNITS{{{"K", 1e3}, {"M", 1e6}, {"B", 1e9}, {"百万", 1e6}, {"十亿", 1e9}}};

std::string amount(double value) {
    if (value < 1e4) return functions::fixed(value, 0);
    if (value >= 1e12) return amount(value / 1e8) + "亿";
    bool large = value >= 1e8;
    double count = value / (large ? 1e8 : 1e4);
    std::string text = functions::fixed(count, count < 10 ? 2 : count < 100 ? 1 : 0);
    if (text.find('.') != std::string::npos) {
        text.erase(text.find_last_not_of('0') + 1);
        if (text.back() == '.') text.pop_back();
    }
    return text + (large ? "亿" : "万");
}

// What is written out in English, from "1,000,000" on: below, what is paid stays exact.
bool isLong(std::string_view number) {
    return std::ranges::count(number, ',') >= 2 && number.find('.') == std::string_view::npos;
}

std::string amounts(std::string_view text) {
    std::string result;
    for (size_t i = 0; i < text.size();) {
        bool begins = isDigit(text[i]) && (i == 0 || (!isLetter(text[i - 1]) && !isDigit(text[i - 1])));
        if (!begins) {
            result += text[i++];
            continue;
        }
        size_t end =
            text.substr(0, std::min(text.find_first_not_of("0123456789,.", i), text.size())).find_last_of(DIGITS) +
            1;
        size_t sign = end < text.size() && text[end] == ' ' ? end + 1 : end;
        size_t behind = 0;
        for (const Unit& unit : UNITS) {
            bool letter = unit.sign.size() == 1;
            size_t at = letter ? end : sign, after = at + unit.sign.size();
            const std::string_view rest = text.substr(std::min(at, text.size()));
            const bool money = letter && i > 0 && text[i - 1] == '$'; // "$13.7m"
            if (!rest.starts_with(unit.sign) && !(money && !rest.empty() && rest[0] == unit.sign[0] + 'a' - 'A'))
                continue;
            if (letter && after < text.size() && (isLetter(text[after]) || isDigit(text[after]))) continue;
            std::string digits;
            for (char c : text.substr(i, end - i))
                if (c != ',') digits += c;
            result += amount(std::atof(digits.c_str()) * unit.size);
            behind = after;
            break;
        }
        if (behind == 0) {
            std::string digits(text.substr(i, end - i));
            behind = end;
            if (isLong(digits)) {
                std::erase(digits, ',');
                digits = amount(std::atof(digits.c_str()));
            }
            result += digits;
        }
        i = behind;
    }
    return result;
}

// The year that a text begins with, behind marks that part it from the month or week before; its end, or 0.
size_t yearBehind(std::string_view text, std::string_view& year) {
    constexpr std::array<std::string_view, 6> MARKS{" · ", " - ", "，", ", ", " ", ""};
    for (std::string_view mark : MARKS) {
        if (!text.starts_with(mark)) continue;
        size_t from = mark.size(), end = std::min(text.find_first_not_of(DIGITS, from), text.size());
        year = text.substr(std::min(from, text.size()), end - from);
        if (year.size() != 4 || (year[0] != '1' && year[0] != '2')) return 0;
        return text.substr(end).starts_with(YEAR) ? end + YEAR.size() : end;
    }
    return 0;
}

// Where a month or a week begins that ends here: "一月", "12月", "第 3 周".
size_t begin(std::string_view text, std::string_view unit) {
    size_t at = text.size() - unit.size();
    auto back = [&](std::string_view what) {
        if (!text.substr(0, at).ends_with(what)) return false;
        at -= what.size();
        return true;
    };
    size_t before = at;
    if (unit == MONTH) {
        while (back("一") || back("二") || back("三") || back("四") || back("五") || back("六") || back("七") ||
               back("八") || back("九") || back("十")) {
        }
        if (at < before) return at;
    }
    back(" ");
    while (at > 0 && isDigit(text[at - 1])) at--;
    if (unit == MONTH) return at < before ? at : text.size();
    back(" ");
    return back(ORDINAL) ? at : text.size();
}

// "2月" that a text begins with; its length, or 0.
size_t monthLength(std::string_view text) {
    size_t digits = std::min(text.find_first_not_of(DIGITS), text.size());
    return digits > 0 && text.substr(digits).starts_with(MONTH) ? digits + MONTH.size() : 0;
}

std::string dates(std::string_view text, std::string_view unit) {
    std::string result;
    size_t from = 0;
    for (size_t at; (at = text.find(unit, from)) != std::string_view::npos;) {
        size_t end = at + unit.size();
        result += text.substr(from, end - from);
        from = end;
        std::string_view year;
        size_t length = yearBehind(text.substr(end), year), start = begin(result, unit);
        if (length == 0 || start == result.size()) continue;
        // "第6周 · 2021年2月" is the year's sixth, not the month's.
        if (unit == WEEK && monthLength(text.substr(end + length)) > 0) continue;
        result.insert(start, std::string(year) + std::string(YEAR));
        from = end + length;
    }
    return result + std::string(text.substr(from));
}

// Whether a character begins, or ends, there: not a sign, not a letter.
bool isCharacter(std::string_view text, size_t at) {
    return at < text.size() && static_cast<unsigned char>(text[at]) >= 0xE4 &&
           static_cast<unsigned char>(text[at]) <= 0xE9;
}
bool endsWithCharacter(std::string_view text) { return text.size() >= 3 && isCharacter(text, text.size() - 3); }

// "周 48" is the 48th week.
std::string weekFirst(const std::string& text) {
    if (!text.starts_with(WEEK) || text.size() < WEEK.size() + 2 || text[WEEK.size()] != ' ') return text;
    size_t from = WEEK.size() + 1, end = std::min(text.find_first_not_of(DIGITS, from), text.size());
    if (end == from) return text;
    return std::string(ORDINAL) + text.substr(from, end - from) + std::string(WEEK) + text.substr(end);
}

bool endsWide(std::string_view text) { // "，", "）"
    constexpr size_t SIGN = 3;
    std::string_view last = text.substr(text.size() - std::min(text.size(), SIGN));
    return last.starts_with("\xEF\xBC") || last.starts_with("\xE3\x80");
}
bool figureEnds(std::string_view text) {
    return isDigit(text.back()) || text.back() == '%' || text.ends_with("万") || text.ends_with("亿");
}
bool figureBegins(std::string_view text) {
    size_t from = text.find_first_not_of("+-$~");
    return from != std::string_view::npos && isDigit(text[from]);
}

// Whether the blank between them goes: there is none beside figures, nor behind a sign.
bool blankGoes(std::string_view before, std::string_view after) {
    constexpr std::array<std::string_view, 5> APART{"本周", "累计", "全球", "收入", "可"}; // "35万 本周"
    if (before.empty() || after.empty()) return false;
    if (endsWide(before))
        return isDigit(after[0]) || isLetter(after[0]) || after[0] == '$' || (after[0] & 0x80) != 0;
    if (!figureEnds(before)) return endsWithCharacter(before) && figureBegins(after);
    return isCharacter(after, 0) &&
           std::ranges::none_of(APART, [&](std::string_view word) { return after.starts_with(word); });
}

// Whether short words are listed there, "嘻哈, 流行, 摇滚", and no clauses.
bool lists(std::string_view before, std::string_view after) {
    constexpr size_t CHARACTER = 3, LONGEST = 4 * CHARACTER;
    size_t length = 0, next = 0;
    while (endsWithCharacter(before.substr(0, before.size() - length))) length += CHARACTER;
    while (isCharacter(after, next)) next += CHARACTER;
    std::string_view left = before.substr(0, before.size() - length), right = after.substr(next);
    return length > 0 && length <= LONGEST && next > 0 && next <= LONGEST &&
           (left.empty() || left.ends_with("：") || left.ends_with("、")) &&
           (right.empty() || right.starts_with(", ") || right.starts_with("  "));
}

// Texts that were joined have the signs and blanks of English: "分成: 50 张" becomes "分成：50张".
std::string signs(std::string_view text) {
    constexpr std::array<std::array<std::string_view, 2>, 4> SIGNS{
        {{": ", "："}, {", ", "，"}, {"  -  ", " · "}, {" - ", " · "}}};
    std::string result;
    int open = 0; // brackets
    for (size_t i = 0; i < text.size(); i++) {
        std::string_view rest = text.substr(i);
        bool behind = endsWithCharacter(result);
        auto sign = std::ranges::find_if(SIGNS, [&](const auto& each) { return rest.starts_with(each[0]); });
        if ((behind || endsWide(result)) && sign != SIGNS.end() &&
            (sign != &SIGNS.back() || isCharacter(rest, sign->front().size()))) {
            bool list = sign->front() == ", " && lists(result, rest.substr(sign->front().size()));
            result += list ? "、" : sign->back();
            i += sign->front().size() - 1;
        } else if (behind && (rest[0] == '(' || rest.starts_with(" (")) && rest.find(')') != rest.npos) {
            result += "（";
            i += rest[0] == ' ' ? 1 : 0;
            open++;
        } else if (rest.starts_with(", ") && isCharacter(rest, 2)) { // "伴侣$20, 孩子$10"
            result += "，";
            i++;
        } else if ((behind || endsWide(result)) && rest == ".") {
            result += "。";
        } else if (open > 0 && rest[0] == ')') {
            result += "）";
            open--;
        } else if (rest[0] != ' ' || !blankGoes(result, rest.substr(1))) {
            result += rest[0];
        }
    }
    return result;
}

// "22.2.2021" begins with the year, too.
std::string days(std::string_view text) {
    constexpr size_t SHORTEST = 8, LONGEST = 10, YEAR_LENGTH = 4;
    std::string result;
    for (size_t i = 0; i < text.size();) {
        size_t end = std::min(text.find_first_not_of("0123456789.", i), text.size());
        std::string_view day = text.substr(i, std::max<size_t>(end - i, 1));
        i += day.size();
        size_t first = day.find('.'), last = day.rfind('.');
        bool whole = day.size() >= SHORTEST && day.size() <= LONGEST && day.size() == last + 1 + YEAR_LENGTH &&
                     first > 0 && first < last && day.find('.', first + 1) == last;
        result += whole ? join({day.substr(last + 1), day.substr(first, last - first + 1), day.substr(0, first)})
                        : std::string(day);
    }
    return result;
}

// What stands in quotes alone is the title of a work, unless it is a message: a sentence, or with a title inside.
std::string title(const std::string& text) {
    bool quoted = text.size() > 2 && text.front() == '"' && text.find('"', 1) == text.size() - 1;
    if (!quoted) return text;
    std::string inside = text.substr(1, text.size() - 2);
    for (std::string_view sign : {"《", "，", "。", "！", "？", "…", ". ", "! ", "? "})
        if (inside.find(sign) != std::string::npos) return "“" + inside + "”";
    return inside.ends_with('.') ? "“" + inside + "”" : "《" + inside + "》";
}

// The font's dot is as wide as a character, and needs no blanks.
std::string dots(std::string text) {
    constexpr std::string_view SPACED = " · ", DOT = "·";
    size_t place = 0;
    while (place < text.size() && !isCharacter(text, place)) place++;
    if (place == text.size()) return text;
    for (size_t at; (at = text.find(SPACED)) != std::string::npos;) text.replace(at, SPACED.size(), DOT);
    return text;
}

} // namespace

std::string chinese(const std::string& text) {
    if (text.find_first_of(DIGITS) == std::string::npos) return dots(signs(title(text)));
    return dots(days(signs(dates(dates(weekFirst(amounts(title(text))), MONTH), WEEK))));
}

} // namespace game::i18n
