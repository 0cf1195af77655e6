/*
 * Reads and writes settings as lines of text, going through a whole file at a time.
 */
#include "core/preferences.h"

#include "engine/base/files.h"

#include <algorithm>
#include <sstream>

namespace game::preferences {

Values read(const std::string& file) {
    Values values;
    std::istringstream lines(engine::files::read(file).value_or(""));
    for (std::string line; std::getline(lines, line);) {
        // The first character that can't be in a key must be the "=", and not at the start. Later
        // ones belong to the value: "a=b=c" gives "b=c".
        size_t end = line.find_first_not_of("ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789_.");
        if (end != std::string::npos && end > 0 && line[end] == '=')
            values[line.substr(0, end)] = line.substr(end + 1);
    }
    return values;
}

// Keys go out as given, so they must keep to the characters that read accepts.
bool write(const std::string& file, const std::vector<std::pair<std::string, std::string>>& values) {
    std::string text;
    for (auto [key, value] : values) {
        std::replace(value.begin(), value.end(), '\n', ' '); // it would begin a setting of its own
        text += key + "=" + value + "\n";
    }
    return engine::files::write(file, text);
}

} // namespace game::preferences
