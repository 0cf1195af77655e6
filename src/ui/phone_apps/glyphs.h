// The signs of the phone's apps, each around (0, 0) on a tile of 46 units.
#pragma once

#include "ui/theme.h"

namespace game::ui::phone_apps::glyphs {

void soundify(Group& group);
void amazone(Group& group);
void pear(Group& group);
void platforms(Group& group);
void fakebook(Group& group);
void goggle(Group& group);
void mail(Group& group);
void settings(Group& group);
void rizidi(Group& group);
void maps(Group& group);
void vudevodoro(Group& group);
void vevedizir(Group& group);
void utube(Group& group);
void instagraph(Group& group);
void x(Group& group);
void tictok(Group& group);

// Signs that stand on the apps' own pages, too.
void cloud(Group& parent, double size);
void cross(Group& parent, double x, double y, double size);

} // namespace game::ui::phone_apps::glyphs
