#include "ui/home_prefs.h"

#include "engine/base/files.h"

#include <algorithm>
#include <map>
#include <sstream>

namespace game::ui::home_prefs {

static const std::string FILE = "home_prefs.txt";
static std::optional<HomePrefs> known;

const QuickAction* action(const std::string& key) {
    auto found = std::find_if(ACTIONS.begin(), ACTIONS.end(), [&](const QuickAction& a) { return a.key == key; });
    return found == ACTIONS.end() ? nullptr : &*found;
}

const std::vector<HomePreset>& presets() {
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
    std::map<std::string, std::string> values;
    std::istringstream lines(engine::files::read(FILE).value_or(""));
    for (std::string line; std::getline(lines, line);)
        if (size_t end = line.find('='); end != std::string::npos)
            values[line.substr(0, end)] = line.substr(end + 1);

    HomePrefs prefs;
    for (const Block& block : BLOCKS)
        if (values[block.key] == "0") prefs.*block.shown = false;
    if (std::find(LAYOUTS.begin(), LAYOUTS.end(), values["layout"]) != LAYOUTS.end())
        prefs.layout = values["layout"];

    std::vector<std::string> chosen;
    std::istringstream keys(values["actions"]);
    for (std::string key; std::getline(keys, key, ',');)
        if (action(key) && chosen.size() < MAX_ACTIONS &&
            std::find(chosen.begin(), chosen.end(), key) == chosen.end())
            chosen.push_back(key);
    if (!chosen.empty()) prefs.actions = chosen;
    return prefs;
}

HomePrefs load() {
    if (!known) known = read();
    return *known;
}

void save(const HomePrefs& prefs) {
    known = prefs;
    std::string text;
    for (const Block& block : BLOCKS) text += std::string(block.key) + (prefs.*block.shown ? "=1\n" : "=0\n");
    text += "layout=" + prefs.layout + "\nactions=";
    for (const std::string& key : prefs.actions) text += (&key == &prefs.actions.front() ? "" : ",") + key;
    engine::files::write(FILE, text + "\n");
}

void reset() {
    forget();
    engine::files::remove(FILE);
}

void forget() { known.reset(); }

} // namespace game::ui::home_prefs
