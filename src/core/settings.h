// Keys and addresses that aren't in the sources: key=value lines in settings.txt, which is shipped among the
// resources, and lies in the documents for what belongs to one installation. They are never logged or shown.
#pragma once

#include <string>

namespace game::settings {

std::string get(const std::string& name);                    // "" when it isn't set
void set(const std::string& name, const std::string& value); // for this installation, for good

} // namespace game::settings
