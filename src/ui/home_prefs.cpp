/*
 * Holds the player's choices for the home screen in `known` and mirrors them in a text file.
 * load() reads the file only while `known` is empty and hands out a copy, so a change counts only
 * after save(), which sets `known` and writes the file. forget() empties `known` alone; reset()
 * deletes the file as well.
 */
#include "ui/home_prefs.h"

#include "core/preferences.h"
#include "engine/base/files.h"

#include <algorithm>

namespace game::ui::home_prefs {

static const std::string FILE = "home_prefs.txt";
static std::optional<HomePrefs> known;

const QuickAction* action(const std::string& key) {
    auto found = std::find_if(ACTIONS.begin(), ACTIONS.end(), [&](const QuickAction& a) { return a.key == key; });
    return found == ACTIONS.end() ? nullptr : &*found;
}

const std::vector<HomePreset>& presets() {
    // The five flags follow the order of the fields in HomePrefs: stats, tiles, feed, careers,
    // quick. Reordering those fields would silently change each preset.
    static const std::vector<HomePreset> PRESETS = {
        {"musician",
         "Musician",
         "Your fame, a longer feed, the charts",
         {true, false, true, false, true, "roomy", {"actions", "artists", "stats", "charts"}}},
        {"mogul",
         "Mogul",
         "Net worth, careers and business first",
         {false, true, true, true, true, "standard", {"business", "stats", "actions", "shop"}}},
        {"minimal",
         "Minimal",
         "Your artist, one line of news, two shortcuts",
         {false, false, true, false, true, "compact", {"actions", "artists"}}}};
    return PRESETS;
}

// Whatever the file says wrongly keeps its default.
static HomePrefs read() {
    preferences::Values values = preferences::read(FILE);
    HomePrefs prefs;
    // Only "0" hides a block; a missing or odd value leaves it shown.
    for (const Block& block : BLOCKS)
        if (values[block.key] == "0") prefs.*block.shown = false;
    if (std::find(LAYOUTS.begin(), LAYOUTS.end(), values["layout"]) != LAYOUTS.end())
        prefs.layout = values["layout"];

    // Whatever a key can't hold parts them.
    std::vector<std::string> chosen;
    std::string key;
    // The added comma closes the last key. "stats,foo,stats,shop" gives stats and shop: foo is no
    // action and the second stats is a duplicate.
    for (char c : values["actions"] + ",") {
        if (std::isalnum(uint8_t(c)) || c == '_') {
            key += c;
            continue;
        }
        if (action(key) && chosen.size() < MAX_ACTIONS &&
            std::find(chosen.begin(), chosen.end(), key) == chosen.end())
            chosen.push_back(key);
        key.clear();
    }
    // Without one valid key the default shortcuts stay, so an empty list doesn't survive a reload.
    if (!chosen.empty()) prefs.actions = chosen;
    return prefs;
}

HomePrefs load() {
    if (!known) known = read();
    return *known;
}

void save(const HomePrefs& prefs) {
    known = prefs;
    std::vector<std::pair<std::string, std::string>> values;
    for (const Block& block : BLOCKS) values.emplace_back(block.key, prefs.*block.shown ? "1" : "0");
    std::string actions;
    for (const std::string& key : prefs.actions) actions += (actions.empty() ? "" : ",") + key;
    values.emplace_back("layout", prefs.layout);
    values.emplace_back("actions", actions);
    preferences::write(FILE, values);
}

void reset() {
    forget();
    engine::files::remove(FILE);
}

void forget() { known.reset(); }

} // namespace game::ui::home_prefs
