#include "music/distribution/catalog.h"

#include <algorithm>

namespace game::distribution::catalog {

const Distributor* get(std::string_view key) {
    auto found = std::ranges::find(DATA, key, &Distributor::key);
    return found == DATA.end() ? nullptr : &*found;
}

std::vector<const Distributor*> available(int year) {
    std::vector<const Distributor*> open;
    for (const Distributor& each : DATA)
        if (each.launch <= year) open.push_back(&each);
    return open;
}

std::string_view first(int year) { return year >= 2013 ? "distrokidd" : year >= 2005 ? "tunecorp" : "cdbabie"; }

} // namespace game::distribution::catalog
