// Who made music when: the active years of every act of the simulated scene.
#pragma once

#include <cstdint>
#include <string_view>

namespace game::era::artists {

inline constexpr int FOREVER = 2100; // the last active year of an act that never retires

struct Window {
    int debut, retire;
};
Window window(std::string_view name, int64_t id = 1);

} // namespace game::era::artists
