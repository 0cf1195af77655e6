// The week of those on parole and on the run. Prison weeks are counted at the end of the week, where these are
// called.
#pragma once

namespace game::db {
class Connection;
}

namespace game::prison::weekly {

void released(db::Connection&, int who); // this week
void update(db::Connection&, int who);   // in every other week

} // namespace game::prison::weekly
