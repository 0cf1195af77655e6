// What courts, cells and boards have in common: everything stands in the middle, one line below the other.
#pragma once

#include "ui/kit.h"

#include <string>

namespace game::db {
class Connection;
}

namespace game::prison::look {

inline constexpr Color TEAL = ui::theme::color::accent, PURPLE{0.55, 0.3, 0.85}, INK{0.165, 0.08, 0.125};

// Lines that follow each other down the middle of the screen. A long one is made smaller or, with `wrap`, broken.
class Column {
public:
    Column(Group& on, double y);
    struct Line {
        double size = 14;
        Color color = ui::theme::color::text;
        const char* font = ui::theme::font::semi;
        bool wrap = false;
        double gap = 6; // below it
    };
    Ref<engine::Label> line(const std::string& text, const Line&);
    void picture(const std::string& file, double size, double alpha, double gap = 6);
    void room(double height) { y += height; }
    double y;

private:
    Group& on;
    double middle, width;
};

inline constexpr double BUTTON = 52;
// A wide button whose lower edge stands so far above the screen's.
Ref<Group> button(Group& view, const std::string& caption, Color color, ui::kit::Handler onTap, double above = 0);

void judge(Group& parent, double x, double y, double size);

// Who decides sits at a desk at the top of the screen; they answer the y of its front, where a title can stand.
double courtroom(Group& view);
double boardRoom(Group& view); // Ms. Ortega's

// Before the wall with its marks, in the clothes of the house.
void mugshot(Group& view, db::Connection&, int who, double y, double height);

} // namespace game::prison::look
