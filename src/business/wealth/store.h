// Investments aren't built yet: nobody owns any.
#pragma once

namespace game::db {
class Connection;
}

namespace game::wealth::store {

inline double portfolioValue(db::Connection&, int) { return 0; }

} // namespace game::wealth::store
