// Stress, scandals, and when the character last took care of it all.
#pragma once

namespace game::db {
class Connection;
}

namespace game::life::schema {

inline bool enabled = false;

void ensure(db::Connection&, int who);

double stress(db::Connection&, int who);
void refresh(db::Connection&, int who); // what stress does to the pay

} // namespace game::life::schema
