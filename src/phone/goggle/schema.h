// What the browser remembers of a career: searches for names, song ads, PR teams, followed names, bookmarks.
#pragma once

namespace game::db {
class Connection;
}

namespace game::goggle::schema {

void ensure(db::Connection&, int who);

} // namespace game::goggle::schema
