// The market of other players' companies isn't built yet: nobody is connected to it.
#pragma once

namespace game::db {
class Connection;
}

namespace game::stocks::online {

inline void weekly(db::Connection&, int, int /* abs */) {}

} // namespace game::stocks::online
