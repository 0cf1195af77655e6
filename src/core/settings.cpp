#include "core/settings.h"

#include "engine/base/files.h"

#include <optional>
#include <sstream>

namespace game::settings {

namespace {

const std::string FILE = "settings.txt";

std::optional<std::string> find(const std::string& file, const std::string& name) {
    std::istringstream lines(engine::files::read(file).value_or(""));
    for (std::string line; std::getline(lines, line);)
        if (line.starts_with(name + "=")) return line.substr(name.size() + 1);
    return std::nullopt;
}

} // namespace

std::string get(const std::string& name) {
    if (std::optional<std::string> own = find(FILE, name)) return *own;
    return find("resources:" + FILE, name).value_or("");
}

void set(const std::string& name, const std::string& value) {
    std::string text;
    std::istringstream lines(engine::files::read(FILE).value_or(""));
    for (std::string line; std::getline(lines, line);)
        if (!line.starts_with(name + "=")) text += line + "\n";
    engine::files::write(FILE, text + name + "=" + value + "\n");
}

} // namespace game::settings
