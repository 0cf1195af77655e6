// The hall of fame: careers that retired from music, of all slots. An entry whose save is gone has slot 0. And the
// chapters of a story career.
#pragma once

#include <cstdint>
#include <string>

namespace game::db {
class Connection;
}

namespace game::story::schema {

inline bool enabled = false;

void ensure(db::Connection&, int who);
void ensureHall(db::Connection& db);
bool upgradeHall(db::Connection& db);   // brings an older hall up to date; whether there was something to do
std::string newUid(int64_t n);          // for an entry, unlike any other one
int64_t bestLegacy(db::Connection& db); // the highest score; 0 while nobody has retired

} // namespace game::story::schema
