// The world isn't built yet: no country has a name.
#pragma once

#include <string>
#include <vector>

namespace game::world::catalog {

inline const std::vector<std::string> LIST; // codes

inline std::string name(const std::string& code, int /* language */) { return code; }

} // namespace game::world::catalog
