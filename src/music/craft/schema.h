// Who has been in the studio with the player, and for how many songs.
#pragma once

#include <map>
#include <string>

namespace game::db {
class Connection;
}

namespace game::craft::schema {

inline bool enabled = false;

void ensure(db::Connection&, int who);
std::map<std::string, int> chemistry(db::Connection&, int who); // by featured artist, 1 to 5

} // namespace game::craft::schema
