// What another app wants to show to friends: it leaves the item here and opens Rizidi, which takes it.
#pragma once

#include <optional>
#include <string>

namespace game::online {

struct ShareItem {
    std::string kind;        // "song", "chart", "album" or "award"
    std::string title, line; // one line of figures
};
inline std::optional<ShareItem> shared;

} // namespace game::online
