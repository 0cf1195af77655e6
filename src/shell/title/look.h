// What both title screens draw and do alike.
#pragma once

#include "ui/glowmontlogo.h"
#include "ui/kit.h"

#include <string>

namespace game::title::look {

// The settings that hold the addresses of the maker's pages.
inline constexpr const char* INSTAGRAM = "maker_instagram";
inline constexpr const char* X = "maker_x";

// The large pieces of the living title. The first screen has them drawn where nobody sees them, so that their
// pictures are ready when the title appears.
Ref<Group> studio(Group& view);   // twice as wide as the screen
Ref<Image> beam(Group& view);     // hangs from its top
Ref<Image> glow(Group& view);     // around its button
ui::kit::Glass card(Group& view); // tells what is new
void prepare(Group& view);

struct Size {
    double width, height;
};
Size playSize(); // of the button

// The game's name and the line below it, at one place on both screens. It is written when it is seen first.
struct Name {
    Ref<ui::glowmontlogo::TitleLogo> shadow, word;
    Ref<Group> line;
    double bottom = 0;
    bool written = false; // in this run

    void write();
    void destroy();
};
Name name(Group& view);

std::string spaced(const std::string& text); // translated, with air between the letters

// Opens one of the maker's pages; says so on `view` when there is none.
void visit(Group& view, const std::string& setting);

} // namespace game::title::look
