// Tours aren't built yet: nobody needs a rest from one.
#pragma once

namespace game::db {
class Connection;
}

namespace game::tours::store {

inline void applyRest(db::Connection&, int, bool /* cut short */) {}

} // namespace game::tours::store
