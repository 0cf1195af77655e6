// Social posting isn't built yet.
#pragma once

namespace game::social::schema {

inline bool enabled = false;

} // namespace game::social::schema
