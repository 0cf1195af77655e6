// Copies of the whole save in the cloud, a few for each account. An upload that breaks off leaves the old copy
// whole; a download replaces the save on the phone only when it is known to be good, and keeps what was there.
#pragma once

#include "online/records.h"

namespace game::online::store {

struct CloudSave {
    struct Character {
        std::string name;
        int year = 0, week = 0;
        int64_t cash = 0;
    };
    std::vector<Character> characters;
    int64_t size = 0, ts = 0; // bytes; milliseconds since 1970
    std::string device;
};
using Progress = std::function<void(int part, int parts)>;

void saves(Got<std::map<int, CloudSave>> done); // by slot, 1 to config::SAVE_SLOTS
void uploadSave(int slot, net::Done done, Progress progress = {});
// Afterwards every row that was read before is out of date: leave for the menu of saves. It waits for the end of a
// week that runs.
void restoreSave(int slot, net::Done done, Progress progress = {});
void deleteSave(int slot, net::Done done);

uint32_t checksum(std::string_view bytes);

} // namespace game::online::store
