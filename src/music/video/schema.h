// Music videos aren't built yet.
#pragma once

namespace game::video::schema {

inline bool enabled = false;

} // namespace game::video::schema
