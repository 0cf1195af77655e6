// What Chinese writes in its own way, whatever sentence it stands in.
#pragma once

#include <string>

namespace game::i18n {

// Large numbers count by 万 and 亿: "118M" is 1.18亿. Dates go from the year to the day: "1月 2019" is 2019年1月.
std::string chinese(const std::string& text);

} // namespace game::i18n
