// Radio, music television and records aren't built yet: no audience of theirs follows into the internet era.
#pragma once

namespace game::db {
class Connection;
}

namespace game::analog::switch_ {

inline void run(db::Connection&, int, int, int) {} // year and week in which a career enters it

} // namespace game::analog::switch_
