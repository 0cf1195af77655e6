// Bands aren't built yet: every career is a solo one.
#pragma once

#include <optional>
#include <string_view>

namespace game::db {
class Connection;
}

namespace game::band::store {

// What the best member of the band has of a skill; nothing in a solo career.
inline std::optional<double> best(db::Connection&, int, std::string_view) { return std::nullopt; }

} // namespace game::band::store
