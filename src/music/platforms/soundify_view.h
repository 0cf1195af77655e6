// The look of the Soundify app: green on black, with a bar to its home, search and library.
#pragma once

#include "music/platforms/soundify_store.h"
#include "ui/appkit.h"

namespace game::platforms::soundify_view {

ui::appkit::AppSkin skin(); // in the current language

// "Pop · 1,234,567 monthly listeners"
std::string described(const soundify_store::Listened& artist);

// Faces beside each other; nothing when there are none.
double shelf(Group& parent, double y, double width, const std::string& title,
             const std::vector<soundify_store::Listened>& artists, const std::function<void(int64_t artist)>& onTap,
             const ui::appkit::Action& action = {});

} // namespace game::platforms::soundify_view
