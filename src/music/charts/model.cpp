#include "music/charts/model.h"

#include <array>

namespace game::charts::model {

std::string_view month(int week) {
    static constexpr std::array<std::string_view, 12> MONTHS{"JANUARY",   "FEBRUARY", "MARCH",    "APRIL",
                                                             "MAY",       "JUNE",     "JULY",     "AUGUST",
                                                             "SEPTEMBER", "OCTOBER",  "NOVEMBER", "DECEMBER"};
    return week < 1 || week > 48 ? MONTHS[0] : MONTHS[(week - 1) / 4];
}

std::string weekLabel(int week, int year) {
    std::string name(month(week));
    for (size_t i = 1; i < name.size(); i++) name[i] += 'a' - 'A';
    int day = (week - 1) % 4 * 7 + 1;
    return "Week of " + name + " " + std::to_string(day) + ", " + std::to_string(year);
}

std::string initials(std::string_view name) {
    auto letter = [](char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); };
    std::string initials;
    for (size_t i = 0; i < name.size() && initials.size() < 2; i++)
        if (letter(name[i]) && (i == 0 || !letter(name[i - 1]))) initials += char(name[i] & ~0x20); // upper case
    return initials.empty() ? "?" : initials;
}

} // namespace game::charts::model
