// Courts and prison aren't built yet: a release needs no parole.
#pragma once

namespace game::db {
class Connection;
}

namespace game::prison::weekly {

inline void released(db::Connection&, int) {}
inline void update(db::Connection&, int) {}

} // namespace game::prison::weekly
