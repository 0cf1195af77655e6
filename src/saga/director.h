// Story careers aren't built yet: no scene waits to be played.
#pragma once

#include <optional>
#include <string>

namespace game::db {
class Connection;
}

namespace game::saga::director {

inline std::optional<std::string> pending(db::Connection&, int) { return std::nullopt; }

} // namespace game::saga::director
