#include "music/platforms/soundify_view.h"

#include "core/numbers.h"
#include "music/charts/look.h"
#include "music/platforms/soundify_strings.h"
#include "music/sleeve/sleeve.h"
#include "ui/avatar.h"
#include "ui/photo.h"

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
    return i18n::tr(artist.genre) +
           i18n::english(" · # monthly {listener|listeners}", functions::comma(artist.monthly));
}

appkit::Picture face(const soundify_store::Listened& artist) {
    return [name = artist.name, id = artist.id](Group& parent, double x, double y, double size) {
        charts::look::avatar(parent, name, id, x, y, size, size / 2);
    };
}

appkit::Picture sleeve(const std::string& title, const std::string& genre, int year) {
    return [=](Group& parent, double x, double y, double size) {
        sleeve::draw(parent, sleeve::ofOthers(title, genre, year), x, y, size, 0.08 * size);
    };
}

std::string photo(db::Connection& db, int who) {
    std::string own = "soundify" + std::to_string(who) + ".jpg";
    return ui::photo::exists(own) ? own : ui::avatar::photo(db, who);
}

double shelf(Group& parent, double y, double width, const std::string& title,
             const std::vector<soundify_store::Listened>& artists, const std::function<void(int64_t artist)>& onTap,
             const appkit::Action& action) {
    std::vector<appkit::ShelfItem> items;
    for (const soundify_store::Listened& artist : artists)
        items.push_back({.title = artist.name,
                         .subtitle = artist.genre,
                         .onTap = [onTap, id = artist.id] { onTap(id); },
                         .picture = face(artist),
                         .round = true});
    return skin().shelf(parent, y, width, title, items, action);
}

} // namespace game::platforms::soundify_view
