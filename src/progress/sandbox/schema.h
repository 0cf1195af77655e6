// Marks the slots whose careers are played in the sandbox, and keeps how the genre market moves there.
#pragma once

#include <string>

namespace game::db {
class Connection;
}

namespace game::sandbox::schema {

bool isSandbox(db::Connection& db, int who);
void mark(db::Connection& db, int who);
void unmark(db::Connection& db, int who);

std::string market(db::Connection& db, int who);                      // "dynamic", "history" or "frozen"
bool setMarket(db::Connection& db, int who, const std::string& mode); // false for any other word

} // namespace game::sandbox::schema
