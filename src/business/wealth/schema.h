// What a career has invested, the brands that pay it, and when its prices began to rise.
#pragma once

namespace game::db {
class Connection;
}

namespace game::wealth::schema {

inline bool enabled = false;

void ensure(db::Connection&, int who);
void refresh(db::Connection&, int who); // today's prices

} // namespace game::wealth::schema
