// What the phone's settings know of its owner.
#pragma once

#include "career/record.h"

#include <vector>

namespace game::phone::settings {

struct SettingsFacts : career::Record {
    int who = 0;                               // the slot, from which the phone's numbers are made
    int64_t songs = 0, albums = 0, videos = 0; // released
    int64_t vehicles = 0;                      // owned
};

namespace store {

SettingsFacts facts(db::Connection&, int who);

struct Week {
    int week = 0, year = 0;
    int64_t balance = 0; // at its end
};
std::vector<Week> weeks(db::Connection&, int who); // the last six, newest first

} // namespace store
} // namespace game::phone::settings
