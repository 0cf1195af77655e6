#include "core/i18n/chinese.h"

#include "core/functions.h"

#include <array>
#include <cmath>
#include <cstdlib>
#include <string_view>

namespace game::i18n {

namespace {

constexpr std::string_view DIGITS = "0123456789", MONTH = "月", WEEK = "周", ORDINAL = "第", YEAR = "年";

bool isDigit(char c) { return c >= '0' && c <= '9'; }
bool isLetter(char c) { return (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z'); }

struct Unit {
    std::string_view sign;
    double size;
};
constexpr std::array<Unit, 5> UNITS{{{"K", 1e3}, {"M", 1e6}, {"B", 1e9}, {"百万", 1e6}, {"十亿", 1e9}}};

std::string amount(double value) {
    if (value < 1e4) return functions::fixed(value, 0);
    bool large = value >= 1e8;
    double count = value / (large ? 1e8 : 1e4);
    std::string text = functions::fixed(count, count < 10 ? 2 : count < 100 ? 1 : 0);
    if (text.find('.') != std::string::npos) {
        text.erase(text.find_last_not_of('0') + 1);
        if (text.back() == '.') text.pop_back();
    }
    return text + (large ? "亿" : "万");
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
            result += text.substr(i, end - i);
            behind = end;
        }
        i = behind;
    }
    return result;
}

// The year that a text begins with, behind marks that part it from the month or week before; its end, or 0.
size_t yearBehind(std::string_view text, std::string_view& year) {
    constexpr std::array<std::string_view, 5> MARKS{" · ", "，", ", ", " ", ""};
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
        result.insert(start, std::string(year) + std::string(YEAR));
        from = end + length;
    }
    return result + std::string(text.substr(from));
}

} // namespace

std::string chinese(const std::string& text) {
    if (text.find_first_of(DIGITS) == std::string::npos) return text;
    return dates(dates(amounts(text), MONTH), WEEK);
}

} // namespace game::i18n
