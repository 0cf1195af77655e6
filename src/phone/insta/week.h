// A week of the photo network: others post, tell stories, comment, follow and write.
#pragma once

namespace game::db {
class Connection;
}

namespace game::insta {

void update(db::Connection&, int who);
// One week, written once. `quiet`: only what others do among themselves, for a world that begins.
void write(db::Connection&, int who, int abs, bool quiet);

} // namespace game::insta
