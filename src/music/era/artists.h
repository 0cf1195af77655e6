// Who made music when: the active years of every act of the simulated scene.
#pragma once

#include <cstdint>
#include <string_view>

namespace game::era::artists {

inline constexpr int FOREVER = 2100; // the last active year of an act whose end nobody knows yet

struct Window {
    int debut, retire;
};
Window window(std::string_view name, int64_t id = 1);

// The last year of an act whose end the catalogue doesn't know: 15 to 44 years after its debut. Who would be gone
// by `today` stays for a while, so that they don't all leave at once.
int lastYear(int debut, int64_t id, int today);

} // namespace game::era::artists
