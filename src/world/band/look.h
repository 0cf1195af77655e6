// What the band's pages draw alike: the members' faces, their skills, and how they feel.
#pragma once

#include "ui/page.h"
#include "world/band/model.h"

namespace game::db {
class Connection;
}

namespace game::band::look {

// (x, y) is the middle. The player has a face of one's own; the others get theirs with their names.
void face(Group& parent, db::Connection& db, int who, const std::string& name, int sex, bool isPlayer, double x,
          double y, double size);

// LYR, FLW, VOI and PRD in a row; (x, y) is its top left.
void skills(Group& parent, double x, double y, double width, const model::SkillPoints& skills);

// Who of the band made a song, and what; answers the y to go on, the same for a song without credits.
double credits(Group& content, double y, double width, db::Connection& db, int who, int64_t song);

Color mood(double morale);
std::string pay(const model::BandMember& member);
std::string part(const std::string& role, const std::string& trait); // "VOCALIST  -  LOYAL"

} // namespace game::band::look
