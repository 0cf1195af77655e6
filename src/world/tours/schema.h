// Running and past tours, how reliable promoters think the artist is, their offers, and the rest after a tour.
#pragma once

namespace game::db {
class Connection;
}

namespace game::tours::schema {

inline bool enabled = false;
inline bool gated = false; // areas ask for a name, deposits and rest

void ensure(db::Connection&, int who);

} // namespace game::tours::schema
