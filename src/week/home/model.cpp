#include "week/home/model.h"

#include "engine/base/utf8.h"
#include "world/world/catalog.h"

#include <algorithm>

namespace game::home::model {

namespace {

struct Sizes {
    double tiles, feed;
    size_t lines; // of the feed
    double row;   // careers and quick actions
    double advance;
};
constexpr Sizes COMPACT{46, 28, 1, 54, 42}, STANDARD{52, 32, 2, 60, 46}, ROOMY{60, 54, 3, 68, 46};
constexpr double LEAST_STAGE = 96;  // below it the character is a thumbnail ...
constexpr double LOWEST_STAGE = 64; // ... and below this nothing at all

Layout stack(const ui::home_prefs::HomePrefs& prefs, double top, double bottom, const Sizes& sizes) {
    Layout layout{.feedLines = sizes.lines};
    auto place = [&](bool shown, double height) {
        if (!shown) return Band{};
        bottom -= height + GAP;
        return Band{bottom, height};
    };
    layout.advance = place(true, sizes.advance);
    layout.quick = place(prefs.quick && !prefs.actions.empty(), sizes.row);
    layout.careers = place(prefs.careers, sizes.row);
    layout.feed = place(prefs.feed, sizes.feed);
    layout.tiles = place(prefs.tiles, sizes.tiles);
    layout.stage = {top, bottom - GAP - top};
    return layout;
}

} // namespace

Layout layout(const ui::home_prefs::HomePrefs& prefs, double top, double bottom, bool small) {
    bool roomy = prefs.layout == "roomy";
    Sizes sizes = prefs.layout == "compact" ? COMPACT : roomy ? ROOMY : STANDARD;
    Sizes tight = COMPACT;
    tight.lines = std::min<size_t>(sizes.lines, 2); // as many as its feed holds
    if (small) {
        if (!roomy) sizes = tight;
        sizes.advance = COMPACT.advance;
    }
    Layout layout = stack(prefs, top, bottom, sizes);
    if (layout.stage.height < LEAST_STAGE) layout = stack(prefs, top, bottom, tight);
    // A play area that was made very small: rather fewer blocks than a character that can't be seen.
    ui::home_prefs::HomePrefs fewer = prefs;
    for (bool ui::home_prefs::HomePrefs::*block :
         {&ui::home_prefs::HomePrefs::careers, &ui::home_prefs::HomePrefs::feed,
          &ui::home_prefs::HomePrefs::tiles}) {
        if (layout.stage.height >= LOWEST_STAGE) break;
        fewer.*block = false;
        layout = stack(fewer, top, bottom, tight);
    }
    return layout;
}

bool isFromAbroad(const std::string& notice) {
    for (const char* start : {"FIRST CHART ENTRY IN ", "#1 IN ", "VISAS AND WORK PERMITS"})
        if (notice.starts_with(start)) return true;
    return std::ranges::any_of(world::catalog::LIST, [&](const world::catalog::Country& country) {
        return notice.find(" IN " + engine::utf8::upper(country.name.english) + ":") != std::string::npos;
    });
}

} // namespace game::home::model
