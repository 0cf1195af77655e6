// The tables of the upload platform: its scene, what the player does there, and what of it reached the main game.
#pragma once

namespace game::db {
class Connection;
}

namespace game::vudevodoro::schema {

inline bool enabled = false; // a save is open

inline constexpr int OPEN_YEAR = 2007;

void ensure(db::Connection&, int who);

} // namespace game::vudevodoro::schema
