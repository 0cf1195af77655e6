// Numbers as texts, the same on every machine: 1,234,567, 1.2K, 12M.
#pragma once

#include <cstdint>
#include <string>

namespace game::functions {

std::string comma(int64_t n);                     // "1,234,567"
std::string comma(const std::string& n);          // digits behind a point stay together: "1,234.5"
std::string short_yt(double n, int decimals = 0); // "12K", "1.1M"
std::string short3(double n);                     // two or three digits: "12K", "1.23M"

std::string fixed(double n, int decimals);
std::string plain(double n); // as short as it can be written: "7", "0.25"

// The number that a text holds, when it is a plain, finite decimal: "12", "-0.5", " 3 ". "nan", "1e999" or "0x10"
// aren't.
bool number(const std::string& text, double& value);

} // namespace game::functions
