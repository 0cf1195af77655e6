// The running era of the industry, the campaigns a career has booked, and the songs whose features were heard.
#pragma once

namespace game::db {
class Connection;
}

namespace game::industry::schema {

inline bool enabled = false;

void ensure(db::Connection&, int who);

} // namespace game::industry::schema
