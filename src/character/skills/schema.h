// The moves of a career, its weeks of practice, its coach, and the sessions spent on songs.
#pragma once

namespace game::db {
class Connection;
}

namespace game::skills::schema {

inline bool enabled = false;

void ensure(db::Connection&, int who); // spreads the skills of a career without moves

} // namespace game::skills::schema
