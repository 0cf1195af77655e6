#include "music/era/artists.h"

#include "music/artist_catalog/catalog.h"

#include <unordered_map>

namespace game::era::artists {

Window window(std::string_view name, int64_t id) {
    static const auto KNOWN = [] {
        std::unordered_map<std::string_view, Window> known;
        for (const auto& act : artist_catalog::catalog::debuts()) known[act.name] = {act.debut, FOREVER};
        for (const auto& act : artist_catalog::catalog::past()) known[act.name] = {act.debut, act.retire};
        return known;
    }();
    if (auto found = KNOWN.find(name); found != KNOWN.end()) return found->second;
    return {1996 + int(id * 7919 % 23), FOREVER};
}

} // namespace game::era::artists
