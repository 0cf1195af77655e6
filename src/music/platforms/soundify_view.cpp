#include "music/platforms/soundify_view.h"

#include "core/functions.h"
#include "music/charts/look.h"
#include "music/platforms/soundify_strings.h"

namespace game::platforms::soundify_view {

namespace strings = soundify_strings;
namespace appkit = ui::appkit;

appkit::AppSkin skin() {
    namespace brand = ui::theme::brand::soundify;
    return appkit::AppSkin(
        {.accent = catalog::DATA[catalog::SOUNDIFY].accent,
         .ink = brand::ink,
         .panel = brand::panel,
         .muted = brand::muted,
         .tabs = {{.key = "home", .label = strings::HOME, .icon = "home", .scene = "soundify_home"},
                  {.key = "search", .label = strings::SEARCH, .icon = "search", .scene = "soundify_search"},
                  {.key = "library", .label = strings::LIBRARY, .icon = "library", .scene = "soundify_library"}}});
}

std::string described(const soundify_store::Listened& artist) {
    return i18n::tr(artist.genre) + " · " + functions::comma(artist.monthly) + " " + strings::MONTHLY;
}

double shelf(Group& parent, double y, double width, const std::string& title,
             const std::vector<soundify_store::Listened>& artists, const std::function<void(int64_t artist)>& onTap,
             const appkit::Action& action) {
    std::vector<appkit::ShelfItem> items;
    for (const soundify_store::Listened& artist : artists)
        items.push_back({.initials = artist.name,
                         .title = artist.name,
                         .subtitle = artist.genre,
                         .seed = artist.id,
                         .onTap = [onTap, id = artist.id] { onTap(id); },
                         .over =
                             [name = artist.name, id = artist.id](Group& parent, double x) {
                                 constexpr double SIZE = appkit::AppSkin::CARD;
                                 charts::look::avatar(parent, name, id, x, 0, SIZE, SIZE / 2);
                             }});
    return skin().shelf(parent, y, width, title, items, action);
}

} // namespace game::platforms::soundify_view
