// What the player wants to see on HOME: blocks, room and shortcuts. Kept for the whole game in home_prefs.txt.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

namespace game::ui::home_prefs {

struct HomePrefs {
    bool stats = true, tiles = true, feed = true, careers = true, quick = true; // blocks
    std::string layout = "standard";
    std::vector<std::string> actions = {"actions", "artists", "stats", "crime"}; // keys of shortcuts
    bool operator==(const HomePrefs&) const = default;
};

inline constexpr size_t MAX_ACTIONS = 4;
inline constexpr std::array<const char*, 3> LAYOUTS = {"compact", "standard", "roomy"};

struct Block {
    const char* key;
    bool HomePrefs::*shown;
    const char *title, *note;
};
inline constexpr std::array<Block, 5> BLOCKS = {
    {{"stats", &HomePrefs::stats, "Fame and popularity", "Beside your character"},
     {"tiles", &HomePrefs::tiles, "Net worth and requests", "The two tiles under the character"},
     {"feed", &HomePrefs::feed, "News feed", "Your latest notifications"},
     {"careers", &HomePrefs::careers, "Careers", "Producer and actor"},
     {"quick", &HomePrefs::quick, "Quick actions", "Your shortcuts, below"}}};

struct QuickAction {
    const char *key, *label, *scene, *icon;
    double red, green, blue;
    bool alive = false; // only for a living character
};
inline constexpr std::array<QuickAction, 8> ACTIONS = {
    {{"actions", "ACTIONS", "ava_actions", "actions", 0.72, 0.36, 0.98},
     {"artists", "ARTISTS", "friends", "artists", 0, 0.74, 0.63, true},
     {"stats", "STATS", "stats_intro", "stats", 0.4, 0.6, 0.98},
     {"crime", "CRIME", "criminalcareer", "crime", 0.95, 0.4, 0.55, true},
     {"business", "BUSINESS", "business", "cash", 0.98, 0.78, 0.18},
     {"charts", "CHARTS", "billboard", "chart", 0.98, 0.55, 0.2},
     {"shop", "SHOP", "studio", "car", 0, 0.74, 0.63},
     {"phone", "PHONE", "socialmedia", "social", 0.4, 0.6, 0.98}}};
const QuickAction* action(const std::string& key); // nullptr for none

struct HomePreset {
    const char *key, *name, *note;
    HomePrefs set;
};
const std::vector<HomePreset>& presets();

HomePrefs load();
void save(const HomePrefs& prefs);
void reset();  // to the default, for good
void forget(); // what is remembered of the file

} // namespace game::ui::home_prefs
