// The player's audience and the weekly life of everything released.
#pragma once

namespace game::db {
class Connection;
}

namespace game::streams::schema {

void ensure(db::Connection&, int who);

// Of what happened to songs, the newest is told, and the best of the last year.
void forgetEvents(db::Connection&, int who, int abs);

} // namespace game::streams::schema
