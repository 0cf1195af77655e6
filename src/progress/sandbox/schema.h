// The sandbox isn't built yet: every market moves by itself.
#pragma once

#include <string>

namespace game::db {
class Connection;
}

namespace game::sandbox::schema {

inline bool isSandbox(db::Connection&, int) { return false; }
inline std::string market(db::Connection&, int) { return "dynamic"; } // or "history" or "frozen"

} // namespace game::sandbox::schema
