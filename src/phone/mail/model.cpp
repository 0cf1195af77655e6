/*
 * Makes the short forms in which mails are shown, and tells whether a mail fits a search. The
 * functions keep no state between calls. Text is UTF-8: where it is taken apart or cut, the utf8
 * helpers find the borders of characters.
 */
#include "phone/mail/model.h"

#include "core/numbers.h"
#include "core/time/calendar.h"
#include "engine/base/utf8.h"
#include "phone/mail/strings.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <utility>

namespace game::mail::model {

namespace utf8 = engine::utf8;

Color senderColor(std::string_view from) {
    // Bytes above 127 must be added as unsigned, or they would count as negative where char is
    // signed. "AB" gives 65 + 66 = 131, and 131 % 7 = 5 picks the sixth colour.
    size_t sum = std::accumulate(from.begin(), from.end(), size_t(0),
                                 [](size_t sum, char byte) { return sum + static_cast<unsigned char>(byte); });
    return SENDER_COLORS[sum % SENDER_COLORS.size()];
}

std::string shortCount(double value) {
    // The largest unit comes first, since the first one that fits is taken. Below 1000 the
    // fraction is dropped: 999.9 is "999".
    for (auto [unit, letter] : {std::pair(1e9, "B"), std::pair(1e6, "M"), std::pair(1e3, "K")})
        if (value >= unit) return functions::fixed(value / unit, 1) + letter;
    return std::to_string(int64_t(std::floor(value)));
}

std::string date(int abs, int now) {
    if (abs >= now) return "Today";
    if (abs == now - 1) return "Yesterday";
    int week = time::calendar::weekOf(abs), year = time::calendar::yearOf(abs) % 100;
    // Week 7 gives 6 % 4 * 7 + 1, the 15th.
    int day = (week - 1) % time::calendar::WEEKS_IN_MONTH * time::calendar::DAYS_IN_WEEK + 1;
    return strings::DATE(time::calendar::monthOf(week), day, (year < 10 ? "0" : "") + std::to_string(year));
}

std::string initials(std::string_view name) {
    auto inWord = [](char32_t c) { return utf8::letter(c) || (c >= '0' && c <= '9'); };
    std::string initials;
    bool inside = false;
    for (size_t at = 0, found = 0; at < name.size() && found < 2; at = utf8::next(name, at)) {
        bool before = std::exchange(inside, inWord(utf8::decode(name, at)));
        // Only the step from outside into a word counts. Digits belong to words, so "7 days" is
        // "7D".
        if (before || !inside) continue;
        initials += utf8::upper(name.substr(at, utf8::next(name, at) - at));
        found++;
    }
    return initials.empty() ? "?" : initials;
}

std::string shortened(std::string_view text) {
    // Up to 78 bytes stay whole; a longer text keeps at most 75 and gets three dots, which makes
    // 78 again.
    constexpr size_t MOST = 78, KEPT = 75; // bytes
    std::string line;
    auto endsWide = [&] { // "！" has its blank inside
        char32_t last = line.empty() ? 0 : utf8::decode(line, utf8::previous(line, line.size()));
        return (last >= U'\u3000' && last < U'\u3040') || (last >= U'\uFF01' && last < U'\uFF60');
    };
    for (char c : text) {
        // Line breaks become blanks, and a run of them leaves one. Going byte by byte does no
        // harm, as neither sign occurs inside a longer UTF-8 character.
        bool blank = c == ' ' || c == '\n';
        if (!blank || (!line.ends_with(' ') && !endsWide())) line += blank ? ' ' : c;
    }
    return line.size() > MOST ? utf8::cutBytes(line, KEPT) + "..." : line;
}

bool matches(const MailMessage& mail, std::string_view query) {
    // An empty query is found in every mail.
    std::string all = mail.from + " " + mail.subject + " " + mail.body;
    return utf8::lower(all).find(utf8::lower(query)) != std::string::npos;
}

} // namespace game::mail::model
