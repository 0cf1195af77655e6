// What becomes of a career that has retired into the hall of fame.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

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

// ---- the way to the global leaderboard, which keeps the best of a player

struct Pending {
    std::string uid, name;
    int64_t score = 0;
    std::string tier;
    int year = 0, week = 0;
};
std::vector<Pending> pending(db::Connection&);      // entries that it hasn't heard of, the best first
void settle(db::Connection&, int64_t maxScore = 0); // it knows a score as high as this: lower ones needn't go

// The save goes, its entry in the hall stays. False for a career that hasn't retired, and when it failed: then
// nothing has changed.
bool deleteSave(db::Connection& db, int who);

} // namespace game::story::ending
