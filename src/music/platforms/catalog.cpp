#include "music/platforms/catalog.h"

#include <algorithm>

namespace game::platforms::catalog {

int indexOf(std::string_view key) {
    auto found = std::ranges::find(DATA, key, &Service::key);
    return found == DATA.end() ? -1 : int(found - DATA.begin());
}

const Service* get(std::string_view key) {
    int index = indexOf(key);
    return index < 0 ? nullptr : &DATA[size_t(index)];
}

} // namespace game::platforms::catalog
