// The look of the Soundify app: green on black, with a bar to its home, search and library.
#pragma once

#include "music/platforms/soundify_store.h"
#include "ui/appkit.h"

namespace game::platforms::soundify_view {

ui::appkit::AppSkin skin(); // in the current language

// "Pop · 1,234,567 monthly listeners"
std::string described(const soundify_store::Listened& artist);

// What others look like, and their records: as everywhere else.
ui::appkit::Picture face(const soundify_store::Listened& artist);
ui::appkit::Picture sleeve(const std::string& title, const std::string& genre, int year);

std::string photo(db::Connection&, int who); // of the player: the file

// Faces beside each other; nothing when there are none.
double shelf(Group& parent, double y, double width, const std::string& title,
             const std::vector<soundify_store::Listened>& artists, const std::function<void(int64_t artist)>& onTap,
             const ui::appkit::Action& action = {});

} // namespace game::platforms::soundify_view
