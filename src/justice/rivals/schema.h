// Rivals aren't built yet.
#pragma once

namespace game::rivals::schema {

inline bool enabled = false;

} // namespace game::rivals::schema
