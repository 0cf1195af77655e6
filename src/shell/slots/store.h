// The thirteen slots: what lies in them, and how one is opened or made ready for a new career.
#pragma once

#include <cstdint>
#include <map>
#include <string>

namespace game::db {
class Connection;
}

namespace game::slots::store {

inline constexpr int COUNT = 13;

struct SlotSummary {
    std::string name;
    int year = 0, week = 0;
    int64_t streams = 0; // of the newest week
    bool sandbox = false;
    int born = 0, died = 0;                 // years; `died` is 0 while alive
    bool retired = false, uploaded = false; // in the hall of fame, and on the global leaderboard
};
std::map<int, SlotSummary> careers(db::Connection& db); // by slot

// All of these throw what went wrong. Then a new career finds nothing changed, and an opened one stays closed.
void clear(db::Connection& db, int who, bool sandbox);
void open(db::Connection& db, int who);
bool unfinished(db::Connection& db, int who); // left before its artists were picked

// "1000K", "1.2M"
std::string streamText(int64_t streams);

} // namespace game::slots::store
