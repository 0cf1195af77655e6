// Release strategies aren't built yet.
#pragma once

namespace game::strategy::schema {

inline bool enabled = false;

} // namespace game::strategy::schema
