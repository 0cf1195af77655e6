// A transaction first copies what it changes into a journal beside the save, which brings it back should the game
// be killed. SQLite writes the journal in small pieces, three for each page; here they are gathered, which saves a
// week a sixth of its time. They reach the disk when SQLite asks for it, before the save itself is touched. So
// whoever turns that off (PRAGMA synchronous) may lose the save with the game.
#pragma once

namespace game::db::journal {

const char* files(); // the name by which SQLite knows this way of writing files

} // namespace game::db::journal
