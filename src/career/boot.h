// Opens a career: brings the tables of every feature up to date for its slot, in one fixed order. A feature enters
// its schema in its place:
//
//     static const career::boot::Schema entry("charts", ensure);   // void ensure(db::Connection& db, int who)
//
// `ensure` runs in a transaction and can be repeated: it makes what is missing, and keeps the slot's rows.
#pragma once

#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::career::boot {

using Ensure = void (*)(db::Connection& db, int who);

struct Schema {
    Schema(const char* place, Ensure ensure);
};

const std::vector<std::string>& features(); // in their order

void ensureFeatures(db::Connection& db, int who); // throws what the first failing schema throws
void ensureAll(db::Connection& db, int who);

} // namespace game::career::boot
