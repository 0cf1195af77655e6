// Brings the catalogue's artists to the roster of the game and to the address book of a career.
#pragma once

namespace game::db {
class Connection;
}

namespace game::artist_catalog::store {

inline constexpr int SYNC_VERSION = 27; // raise it when artists are added

// Both answer false when nothing was written because something failed.
bool ensure(db::Connection&);
bool addToSave(db::Connection&, int who);

} // namespace game::artist_catalog::store
