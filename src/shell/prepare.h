// What a save needs before any career is opened.
#pragma once

namespace game::db {
class Connection;
}

namespace game::shell {

// Makes what is missing, and mends what can't be. True on the very first start, which also writes the settings and
// the first artists.
bool prepare(db::Connection&);

} // namespace game::shell
