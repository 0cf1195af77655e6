// A week on the micro-blog: fans and artists answer the player, songs and headlines are told of, and people write
// because they feel like it.
#pragma once

namespace game::db {
class Connection;
}

namespace game::x {

void update(db::Connection&, int who);
// `quiet`: nobody answers or writes to the player, as in the weeks before a career.
void write(db::Connection&, int who, int abs, bool quiet);

} // namespace game::x
