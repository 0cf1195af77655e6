// The interface icons by name: "home", "music", "energy", "bell-dot", ...
//
//     icons::draw(row, "lock", 29, 24, 18, theme::color::gold);
#pragma once

#include "ui/theme.h"

#include <string>

namespace game::ui::icons {

// The icon's picture file, or "" for a name that isn't among them.
std::string get(const std::string& name);

// The picture for a kind of news: "chart", "scandal", "tour", ...
std::string ofNews(const std::string& kind);

// Centred on (x, y), white unless a colour is given. No object when there is no such icon.
Ref<Image> draw(Group& parent, const std::string& name, double x, double y, double size = 22,
                Color color = engine::WHITE);

// The file of the painted thing that an icon stands for, or ""; an empty page has room for it.
std::string thing(const std::string& iconFile);

// In white on a tile of this colour, as the rows of lists begin; (x, y) is its middle.
void badge(Group& parent, const std::string& name, double x, double y, double size, Color tint);

} // namespace game::ui::icons
