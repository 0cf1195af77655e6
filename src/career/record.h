// The row that every career has: who the character is, and how things stand now.
#pragma once

#include "core/time/calendar.h"

#include <cstdint>
#include <string>

namespace game::db {
class Connection;
}

namespace game::career {

// What `jail` holds.
inline constexpr int FREE = 0, JAILED = 1, DEAD = 2;

struct Record {
    std::string name, fullName;
    int sex = 1;
    int birth = 0; // year
    int week = 1, year = 0;
    int64_t cash = 0, energy = 0;
    double popularity = 0;
    double level = 1; // difficulty: 1, 0.6, 0.25 or 0.1
    int jail = FREE;
    int out = 0; // weeks left in prison
    double flow = 0, lyrics = 0, prod = 0, voice = 0;
    int64_t subs = 0, igFollowers = 0, twFollowers = 0;

    int abs() const { return time::calendar::absWeek(year, week); }
    int age() const { return year - birth; }
    bool exists() const { return year > 0; }
    bool free() const { return jail == FREE; }
    bool jailed() const { return jail == JAILED; }
    bool alive() const { return jail != DEAD; }
};

// Without a career in that slot: a newborn in the year 0.
Record record(db::Connection&, int who);

// It stays between 0 and 100.
void addPopularity(db::Connection&, int who, double points);
void scalePopularity(db::Connection&, int who, double factor); // 1.1 for a tenth more

} // namespace game::career
