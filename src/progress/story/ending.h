// What becomes of a career that has retired into the hall of fame.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace game::db {
class Connection;
}

namespace game::story::ending {

struct Entry {
    std::string uid, name;
    int64_t score = 0;
    bool submitted = false; // the global leaderboard knows of it
};
std::optional<Entry> of(db::Connection& db, int who); // of a slot whose career has retired

// The save goes, its entry in the hall stays. False for a career that hasn't retired, and when it failed: then
// nothing has changed.
bool deleteSave(db::Connection& db, int who);

} // namespace game::story::ending
