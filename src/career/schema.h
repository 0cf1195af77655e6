// The tables that many features share. Every save has them from the first start; the others come with their
// features when a career is opened.
#pragma once

namespace game::db {
class Connection;
}

namespace game::career::schema {

void ensure(db::Connection&); // makes what is missing

} // namespace game::career::schema
