/*
 * Looks a name up in the installation's own settings first, then in the shipped ones; changes go
 * to the own file.
 */
#include "core/settings.h"

#include "core/preferences.h"

namespace game::settings {

static const std::string FILE = "settings.txt";

std::string get(const std::string& name) {
    preferences::Values own = preferences::read(FILE);
    // An own entry wins even when its value is empty.
    return own.contains(name) ? own[name] : preferences::read("resources:" + FILE)[name];
}

void set(const std::string& name, const std::string& value) {
    preferences::Values own = preferences::read(FILE);
    own[name] = value;
    preferences::write(FILE, {own.begin(), own.end()});
}

} // namespace game::settings
