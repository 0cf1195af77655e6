// Keeps one older good copy of the save, and finds out whether a save that was changed outside is damaged.
#pragma once

#include <cstdint>
#include <optional>

namespace game::shell::rescue {

// While the title stands. A save that fits its signature is copied, once a day. One that doesn't is examined by the
// storage itself; when it is damaged, the game says so in place of playing on.
void watch();

std::optional<int64_t> copied(); // when, in seconds since 1970; nothing without a copy
bool goBack();                   // the copy takes the save's place, and the damaged file stays beside it

} // namespace game::shell::rescue
