// The settings of the whole game, and the name of a career. What the save refuses has changed nothing.
#pragma once

#include <string>

namespace game::db {
class Connection;
}

namespace game::options::store {

bool musicOn(db::Connection&);
void setMusic(db::Connection&, bool on); // at once, and for the next start
void setLanguage(db::Connection&, int number);
void setPlayArea(db::Connection&, double width, double height); // as parts of the screen
void setName(db::Connection&, int who, const std::string& name);

} // namespace game::options::store
