// A face for people who have only a name: always the same one for the same name.
#pragma once

#include "ui/avatar.h"

#include <string>

namespace game::look::somebody {

// In a disc, down to the shoulders; (x, y) is its middle. `sex` as in a save: 1 is a man, 2 a woman.
// Without an age the name gives it, too.
void face(Group& parent, const std::string& name, int sex, double x, double y, double size, const Paint& ground,
          int age = 0);

bool isGrey(const std::string& name, int sex); // by the age that the name gives

// That face as a look of its own, in whatever such a person wears. 0: the name gives the age.
ui::avatar::AvatarLook portrait(const std::string& name, int sex, int age = 0);

} // namespace game::look::somebody
