/*
 * Makes the date line and the avatar initials of the chart screens, on a calendar of 48 weeks with
 * four to each month.
 */
#include "music/charts/model.h"

#include "engine/base/utf8.h"

#include <array>
#include <utility>

namespace game::charts::model {

std::string_view month(int week) {
    static constexpr std::array<std::string_view, 12> MONTHS{"JANUARY",   "FEBRUARY", "MARCH",    "APRIL",
                                                             "MAY",       "JUNE",     "JULY",     "AUGUST",
                                                             "SEPTEMBER", "OCTOBER",  "NOVEMBER", "DECEMBER"};
    // Weeks 45 to 48 give index 11, December; a week outside 1 to 48 falls back to January.
    return week < 1 || week > 48 ? MONTHS[0] : MONTHS[(week - 1) / 4];
}

std::string weekLabel(int week, int year) {
    std::string name(month(week));
    for (size_t i = 1; i < name.size(); i++) name[i] += 'a' - 'A';
    // Gives 1, 8, 15 or 22: week 11 is 10 % 4 * 7 + 1 = 15, in March.
    int day = (week - 1) % 4 * 7 + 1;
    return "Week of " + name + " " + std::to_string(day) + ", " + std::to_string(year);
}

std::string initials(std::string_view name) {
    namespace utf8 = engine::utf8;
    std::string initials;
    bool inside = false; // a word
    for (size_t at = 0, found = 0; at < name.size() && found < 2; at = utf8::next(name, at)) {
        // A letter counts only if the character before it was none, so "The Big Band" gives "TB".
        bool before = std::exchange(inside, utf8::letter(utf8::decode(name, at)));
        if (before || !inside) continue;
        initials += utf8::upper(name.substr(at, utf8::next(name, at) - at));
        found++;
    }
    return initials.empty() ? "?" : initials;
}

} // namespace game::charts::model
