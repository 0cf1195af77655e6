// What the phone tells of itself and of its owner's account: made up, but always the same for the same career.
#pragma once

#include "phone/settings/store.h"

namespace game::phone::settings::model {

std::string mailName(const std::string& artist); // "DJ Ice-T 2" is "djicet2"
std::string mailAddress(const std::string& artist);
std::string initials(const std::string& artist); // at most two; "?" without a name
std::string phoneNumber(int slot);
std::string wifiPassword(const std::string& artist);

int64_t cloudUsed(const SettingsFacts& me); // GB, of 2000
struct Usage {
    const char* what;
    double gigabytes;
};
std::vector<Usage> cellular(int week);
int64_t cycles(int year, int week); // of the battery
struct Stored {
    const char* what;
    int64_t gigabytes;
};
std::vector<Stored> storage(const SettingsFacts& me); // of 1000
int64_t available(const SettingsFacts& me);

std::string screenTime(int week);        // a day, on average
double screenTimeBar(int day, int week); // height, days count from 1
std::string modelNumber(int slot);
std::string serialNumber(int slot, const std::string& artist);
std::string build(int slot);

} // namespace game::phone::settings::model
