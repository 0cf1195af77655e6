// Numbers as texts, the same on every machine: 1,234,567, 1.2K, 12M, $1,234, 41%.
#pragma once

#include <cmath>
#include <cstdint>
#include <string>

namespace game::functions {

std::string comma(int64_t n);                     // "1,234,567"
std::string comma(const std::string& n);          // digits behind a point stay together: "1,234.5"
std::string short_yt(double n, int decimals = 0); // "12K", "1.1M"
std::string short3(double n);                     // two or three digits: "12K", "1.23M"

std::string fixed(double n, int decimals);
std::string plain(double n); // as short as it can be written: "7", "0.25"

// "$1,234" or "-$1,234", wherever the whole figure is wanted; ui/numbers.h has short ones.
inline std::string dollars(double amount) {
    return (amount < 0 ? "-$" : "$") + comma(int64_t(std::floor(std::abs(amount))));
}
inline std::string percent(double part) { return std::to_string(int(std::floor(part * 100 + 0.5))) + "%"; } // "41%"

// The number that a text holds, when it is a plain, finite decimal: "12", "-0.5", " 3 ". "nan", "1e999" or "0x10"
// aren't.
bool number(const std::string& text, double& value);

} // namespace game::functions
