// The tables that every save has from the first start; the features bring their own when a career is opened.
#pragma once

namespace game::db {
class Connection;
}

namespace game::base::schema {

// Makes what is missing. True on the very first start, which also writes the settings and the first artists.
bool ensure(db::Connection& db);

} // namespace game::base::schema
