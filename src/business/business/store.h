// How famous a career is in the eyes of banks and labels.
#pragma once

namespace game::db {
class Connection;
}

namespace game::business::store {

int tierScore(db::Connection& db, int who); // 0 without fame to 12 at the top

} // namespace game::business::store
