// Feature chemistry isn't built yet: nobody knows anybody.
#pragma once

#include <map>
#include <string>

namespace game::db {
class Connection;
}

namespace game::craft::schema {

inline std::map<std::string, int> chemistry(db::Connection&, int) { return {}; } // by featured artist

} // namespace game::craft::schema
