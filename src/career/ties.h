// How close the player is to the artists of the address book: a relationship of 0 to 100 each, changed only here.
//
//     ties::change(db, who, artist, 3);
//     ties::change(db, who, ties::find(db, who, song.feat1), 2); // where a song knows only the name
#pragma once

#include <cstdint>
#include <string_view>

namespace game::db {
class Connection;
}

namespace game::ties {

void change(db::Connection&, int who, int64_t artist, double by);
int64_t find(db::Connection&, int who, std::string_view name); // 0 for a stranger

} // namespace game::ties
