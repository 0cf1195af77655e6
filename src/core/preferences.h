// Small files of settings, a line "key=value" for each. A key consists of letters, digits, "_" and "."; lines of
// any other form are passed over, and the last line of a key counts.
//
//     preferences::Values values = preferences::read("hints.txt");
//     values["world"] = "1";
//     preferences::write("hints.txt", {values.begin(), values.end()});
#pragma once

#include <map>
#include <string>
#include <utility>
#include <vector>

namespace game::preferences {

using Values = std::map<std::string, std::string>;

Values read(const std::string& file); // none when it is missing
bool write(const std::string& file, const std::vector<std::pair<std::string, std::string>>& values);

} // namespace game::preferences
