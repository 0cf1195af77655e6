// What the phone's settings let its owner choose from.
#pragma once

#include "ui/ios/palette.h"

#include <array>
#include <string_view>

namespace game::phone::settings::catalog {

// Fixed tables that the settings pages turn into rows, in the order written here. Where an entry
// has a key, that is the name code looks it up by, beside the text the owner reads, and find()
// fetches an entry by it. Nothing here changes at run time, so a row's tap handler may keep a
// reference to its entry after the loop that made the row has ended.
inline constexpr ui::ios::Palette TINT; // the tiles' colours, the same by day and by night

struct Subscription {
    const char *key, *name, *price;
};
inline constexpr std::array<Subscription, 3> SUBSCRIPTIONS{{{"pcloudplus", "pCloud+ 2 TB", "$9.99/month"},
                                                            {"soundifyPremium", "Soundify Premium", "$11.99/month"},
                                                            {"utubePremium", "UTube Premium", "$13.99/month"}}};

inline constexpr std::array NETWORKS{"Studio 5G", "Label HQ", "Tour Bus WiFi", "Neighbor_Guest", "Cafe Free WiFi"};

struct Device {
    const char *key, *name;
};
// The keys double as setting names and begin with "bt_", which QUIET covers as a prefix. The
// Bluetooth page tests for "bt_car" by name, so the two must change together.
inline constexpr std::array<Device, 3> BLUETOOTH{
    {{"bt_headphones", "Studio Headphones"}, {"bt_speakers", "Booth Monitor Speakers"}, {"bt_car", "Car Audio"}}};

struct Tone {
    const char *name, *file;
};
// The first three share one sound, so a file can't be turned back into a tone; the name tells them
// apart.
inline constexpr std::array<Tone, 5> TONES{{{"Beat Drop", "audio/cash.mp3"},
                                            {"Snare", "audio/cash.mp3"},
                                            {"Ding", "audio/cash.mp3"},
                                            {"Siren", "audio/caught.mp3"},
                                            {"Ballad", "audio/sad.mp3"}}};
struct ToneKey {
    const char *key, *title;
};
inline constexpr std::array<ToneKey, 3> TONE_KEYS{
    {{"ringtone", "Ringtone"}, {"textTone", "Text Tone"}, {"mailTone", "New Mail"}}};

struct FocusMode {
    const char *key, *label, *icon;
    engine::Color tile;
};
inline constexpr std::array<FocusMode, 4> FOCUS{{{"dnd", "Do Not Disturb", "moon", TINT.indigo},
                                                 {"personal", "Personal", "user", TINT.purple},
                                                 {"work", "Work", "briefcase", TINT.teal},
                                                 {"sleep", "Sleep", "bed", TINT.orange}}};

struct City {
    const char* name;
    int utc; // hours
};
// The Time Zone page stores the picked city's name and marks the row that matches it, so renaming
// a city loses the mark of a choice saved earlier.
inline constexpr std::array<City, 9> CITIES{{{"Los Angeles", -8},
                                             {"Chicago", -6},
                                             {"New York", -5},
                                             {"London", 0},
                                             {"Paris", 1},
                                             {"Bratislava", 1},
                                             {"Dubai", 4},
                                             {"Tokyo", 9},
                                             {"Sydney", 11}}};

// What an app may ask its owner for, and the apps that did, by their notifications' id.
struct Permission {
    const char *key, *title;
    // Unused places are null: "notes" fills one of four. "camera" fills all four and has no null
    // at its end, so a loop must stop at a null or after four, whichever comes first.
    std::array<const char*, 4> apps;
};
inline constexpr std::array<Permission, 6> PERMISSIONS{
    {{"contacts", "Contacts", {"mail", "fakebook", "x"}},
     {"calendars", "Calendars", {"mail", "fakebook"}},
     {"notes", "Notes", {"mail"}},
     {"media", "Media & Music", {"soundify", "tiktok", "instagram", "utube"}},
     {"camera", "Camera", {"instagram", "tiktok", "fakebook", "utube"}},
     {"location", "Location Services", {"instagram", "fakebook", "tiktok", "soundify"}}}};

// Settings that the phone's home screen doesn't show: it needn't be drawn anew after they have changed. A name
// that ends in "_" stands for all that begin so.
inline constexpr std::array<std::string_view, 29> QUIET{
    "twoFactor", "faceId",   "backup",     "syncPhotos",        "syncMail",     "syncNotes",    "findMy",
    "hotspot",   "askJoin",  "roaming",    "optimizedCharging", "limit80",      "lastLocation", "summary",
    "ringtone",  "textTone", "mailTone",   "haptics",           "downtime",     "shareFocus",   "autoUpdate",
    "location",  "tracking", "expressPay", "notifySound_",      "notifyBadge_", "bt_",          "perm_",
    "sub_"};

// Returns the first entry with that key, or null when there is none, so callers must check. It
// fits lists whose entries have a key, which TONES and CITIES lack. The pointer leads into the
// list passed in and lives no longer than that.
template <class List>
auto* find(const List& list, std::string_view key) {
    for (const auto& each : list)
        if (key == each.key) return &each;
    // The cast gives both returns the same pointer type; from a bare nullptr the auto* couldn't be
    // deduced.
    return static_cast<decltype(&list[0])>(nullptr);
}

} // namespace game::phone::settings::catalog
