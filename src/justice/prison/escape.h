// Escapes aren't built yet: there is no way out but the door.
#pragma once

namespace game::db {
class Connection;
}

namespace game::prison::escape {

inline constexpr int TYPE = 20, ENERGY = 30; // of the offer

inline bool available(db::Connection&, int) { return false; }

} // namespace game::prison::escape
