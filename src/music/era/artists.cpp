#include "music/era/artists.h"

#include "music/artist_catalog/catalog.h"

#include <algorithm>
#include <unordered_map>

namespace game::era::artists {

static int spread(int64_t id, int years) { return int(id * 7919 % years); }

Window window(std::string_view name, int64_t id) {
    constexpr int TODAY = 2030; // who is in the catalogue until then leaves in the years after it
    static const auto KNOWN = [] {
        std::unordered_map<std::string_view, Window> known;
        for (const auto& act : artist_catalog::catalog::debuts()) known[act.name] = {act.debut, act.retire};
        for (const auto& act : artist_catalog::catalog::past()) known[act.name] = {act.debut, act.retire};
        return known;
    }();
    auto found = KNOWN.find(name);
    if (found == KNOWN.end()) return {1996 + spread(id, 23), FOREVER};
    Window years = found->second;
    if (years.retire == TODAY) years.retire += spread(id, 15);
    return years;
}

int lastYear(int debut, int64_t id, int today) {
    return std::max(debut + 15 + spread(id, 30), today + spread(id, 15));
}

} // namespace game::era::artists
