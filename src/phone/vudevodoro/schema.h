// The upload platform isn't built yet.
#pragma once

namespace game::vudevodoro::schema {

inline bool enabled = false;

} // namespace game::vudevodoro::schema
