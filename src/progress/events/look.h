// Who a headline is about, as a picture: the sleeve of a song or album, or a face.
#pragma once

#include "ui/theme.h"

#include <cstdint>
#include <map>
#include <string>

namespace game::db {
class Connection;
}

namespace game::events::look {

class Subjects { // of a career's news; read once for a page
public:
    Subjects(db::Connection&, int who);
    // Its top left at (x, y), with the sign of its kind of news at its foot; the sign alone for news about nobody.
    void draw(Group& parent, const std::string& headline, const std::string& kind, Color tint, double x, double y,
              double size) const;

private:
    bool portrait(Group& parent, const std::string& headline, double x, double y, double size) const;

    db::Connection& db;
    int who;
    std::string player;
    std::map<std::string, int64_t> songs, albums, artists;
};

} // namespace game::events::look
