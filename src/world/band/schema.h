// The tables of band careers. A career is a band's when it has a row in `band_meta`.
#pragma once

namespace game::db {
class Connection;
}

namespace game::band::schema {

inline bool enabled = false; // only while the open career is a band

bool isBand(db::Connection&, int who);
void ensure(db::Connection&, int who);

// A new career that wants to be a band's and hasn't been put together yet, should the player be interrupted there.
void plan(db::Connection&, int who);
bool isPlanned(db::Connection&, int who);

} // namespace game::band::schema
