// The settings of the whole game that several screens offer. What the save refuses has changed nothing.
#pragma once

namespace game::db {
class Connection;
}

namespace game::options::store {

bool musicOn(db::Connection&);
void setMusic(db::Connection&, bool on); // at once, and for the next start
void setLanguage(db::Connection&, int number);

} // namespace game::options::store
