// Cards that explain a screen once, when the player opens it for the first time.
//
//     hints::card(view(), "world", "THE WORLD", {"Turn the globe with a finger.", "Tap a country to ..."});
#pragma once

#include "ui/theme.h"

#include <string>
#include <vector>

namespace game::ui::hints {

// Draws the card over the whole screen, unless it was dismissed before; then it draws nothing. A key consists of
// letters, digits, "_" and ".".
Ref<Group> card(Group& parent, const std::string& key, const std::string& title,
                const std::vector<std::string>& lines);

bool seen(const std::string& key);
void mark(const std::string& key); // dismissed, also after a new start

} // namespace game::ui::hints
