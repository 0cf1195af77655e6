// What people in films hold in their hand.
#pragma once

#include "ui/theme.h"

#include <string_view>

namespace game::saga::film::props {

// A new group in which the prop is drawn around its middle. Of an unknown one it stays empty.
Ref<Group> draw(Group& parent, std::string_view name, double scale);
// A bare forearm from the wrist down; the hand behind a prop, and the fingers in front of it.
void forearm(Group& parent, double scale, double width, double length, Color skin);
void palm(Group& parent, double scale, Color skin);
void fingers(Group& parent, double scale, Color skin);

} // namespace game::saga::film::props
