/*
 * Finds wallpapers by key and names the image files of the live ones.
 */
#include "ui/iphone/wallpapers.h"

#include "ui/phone_prefs.h"

#include <algorithm>

namespace game::ui::iphone {

std::vector<std::string> Wallpaper::sheets() const {
    constexpr int EACH = COLUMNS * ROWS;
    std::vector<std::string> files;
    // Rounds up to whole sheets of 66 frames: 149 frames need three, 114 two, and a still one has
    // none.
    for (int sheet = 1; (sheet - 1) * EACH < frames; sheet++)
        files.push_back("images/phone_bg/" + std::string(key) + "_" + std::to_string(sheet) + ".jpg");
    return files;
}

std::string Wallpaper::thumb() const { return live() ? "images/phone_bg/" + std::string(key) + "_thumb.jpg" : ""; }

const Wallpaper* wallpaper(const std::string& key) {
    auto found = std::find_if(WALLPAPERS.begin(), WALLPAPERS.end(), [&](auto& each) { return key == each.key; });
    return found == WALLPAPERS.end() ? nullptr : &*found;
}

std::string liveKey() {
    const Wallpaper* chosen = wallpaper(phone_prefs::get("wallpaper").value_or(""));
    // An unknown key, such as a photo's, counts as not live.
    return chosen && chosen->live() ? chosen->key : "";
}

} // namespace game::ui::iphone
