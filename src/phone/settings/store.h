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

struct Balance { // at a week's end
    int week = 0, year = 0;
    int64_t money = 0;
};
std::vector<Balance> balances(db::Connection&, int who); // of the last six weeks, newest first

} // namespace store
} // namespace game::phone::settings
