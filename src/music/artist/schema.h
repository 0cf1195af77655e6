// What the scene's artists have done in this career, their articles, and how each of them came.
#pragma once

namespace game::db {
class Connection;
}

namespace game::artist::schema {

void ensure(db::Connection&, int who);

} // namespace game::artist::schema
