// What both title screens draw and do alike.
#pragma once

#include "ui/theme.h"

#include <string>

namespace game::title::look {

// The settings that hold the addresses of the maker's pages.
inline constexpr const char* INSTAGRAM = "maker_instagram";
inline constexpr const char* X = "maker_x";

std::string spaced(const std::string& text); // translated, with air between the letters

// Opens one of the maker's pages; says so on `view` when there is none.
void visit(Group& view, const std::string& setting);

} // namespace game::title::look
