/*
 * Works out the figures and identifiers the settings pages show from the artist name, slot, week,
 * year and the counts in SettingsFacts. Nothing is stored or drawn at random, so equal inputs give
 * equal answers. mailName is the base of the mail address, the Wi-Fi password and the serial
 * number, so a change to it shows in all three.
 */
#include "phone/settings/model.h"

#include "engine/base/utf8.h"

#include <algorithm>
#include <cctype>
#include <sstream>

namespace game::phone::settings {

static std::string twoDigits(int number) { return (number < 10 ? "0" : "") + std::to_string(number); }

std::string model::mailName(const std::string& artist) {
    std::string name;
    // Works on bytes: those from 128 up, which make up other letters in UTF-8, drop out, so a name
    // that isn't empty can still give an empty result. The unsigned type keeps isalnum within its
    // valid range.
    for (unsigned char letter : artist.empty() ? "artist" : artist)
        if (letter < 128 && std::isalnum(letter)) name += char(std::tolower(letter));
    return name;
}

std::string model::mailAddress(const std::string& artist) {
    std::string name = mailName(artist); // none for a name in other letters
    return (name.empty() ? "artist" : name) + "@pcloud.pear";
}

std::string model::initials(const std::string& artist) {
    std::istringstream words(artist);
    std::string word, initials;
    for (int i = 0; i < 2 && words >> word; i++) initials += engine::utf8::upper(engine::utf8::cut(word, 1));
    return initials.empty() ? "?" : initials;
}

std::string model::phoneNumber(int slot) { return "+1 (555) 01" + twoDigits(slot % 100); }
std::string model::wifiPassword(const std::string& artist) { return mailName(artist) + "4807"; }

int64_t model::cloudUsed(const SettingsFacts& me) {
    return std::min<int64_t>(2000, 2 * me.songs + 3 * me.videos + 60);
}

std::vector<model::Usage> model::cellular(int week) {
    return {{"Current Period", 2 + 0.37 * week},
            {"Soundify", 0.6 + 0.11 * week},
            {"UTube", 0.4 + 0.09 * week},
            {"InstaGraph", 0.3 + 0.07 * week},
            {"TicTok", 0.2 + 0.06 * week}};
}

int64_t model::cycles(int year, int week) { return (year - 2000) * 48 + week; }

std::vector<model::Stored> model::storage(const SettingsFacts& me) {
    return {
        {"Music", 2 * me.songs + 6}, {"Videos", 3 * me.videos + 4}, {"Photos", 38}, {"Apps", 24}, {"PearOS", 14}};
}

// Uses the same 2 per song and 3 per video as storage, so change both together. 300 songs and 100
// videos bring it to 0, where it stays.
int64_t model::available(const SettingsFacts& me) {
    return std::max<int64_t>(0, 900 - 2 * me.songs - 3 * me.videos);
}

// Week 5 gives 3 + 1 hours and 52 minutes, "4h 52m". The hours run from 3 to 6.
std::string model::screenTime(int week) {
    return std::to_string(3 + week % 4) + "h " + std::to_string((17 + 7 * week) % 60) + "m";
}

double model::screenTimeBar(int day, int week) { return 20 + (37 * day + 13 * week) % 50; }

// The remainder is taken before 1000 is added, so the number keeps four digits, 1000 to 9999.
std::string model::modelNumber(int slot) { return "MX" + std::to_string(1000 + 37 * slot % 9000) + "LL/A"; }

std::string model::serialNumber(int slot, const std::string& artist) {
    return "F" + engine::utf8::upper(mailName(artist).substr(0, 3)) + std::to_string(100000 + 7919 * slot % 900000);
}

std::string model::build(int slot) { return "23B" + std::to_string(80 + slot % 9); }

} // namespace game::phone::settings
