// Which app stands where on the phone: pages of four columns, and a dock of four. The player arranges them, and the
// arrangement is kept as a text: "1|soundify,mail/pear|yt,ig,twitter,tiktok".
#pragma once

#include <functional>
#include <optional>
#include <set>
#include <string>
#include <vector>

namespace game::ui::iphone {

using Keys = std::vector<std::string>;

struct HomeLayout {
    std::vector<Keys> pages; // in reading order
    Keys dock;
    bool operator==(const HomeLayout&) const = default;

    struct Place {
        int page = 0;  // from 1; 0 is the dock
        int index = 0; // from 1; 0: it stands nowhere
        bool operator==(const Place&) const = default;
    };
    Place whereIs(const std::string& key) const;
    // Into a full dock an app of a page changes places with the one that stands there. False for an app that stands
    // nowhere.
    bool moveApp(const std::string& key, const Place& target);
};
inline constexpr size_t DOCK_CAPACITY = 4;

std::optional<HomeLayout> parseLayout(const std::string& text);
std::string layoutText(const HomeLayout& layout);

// What a phone has room for.
struct LayoutRules {
    std::set<std::string> apps; // of this career
    HomeLayout standard;        // where an app goes that has no place yet
    std::function<int(int page)> capacity;
    int minPages = 1, maxPages = 3;
    std::set<int> fixedPages; // stay without an app
    bool sparePage = false;   // the last page stays too: apps are being moved
};
// Afterwards every app of the career stands in exactly one place, and nothing else does.
void normalize(HomeLayout& layout, const LayoutRules& rules);

} // namespace game::ui::iphone
