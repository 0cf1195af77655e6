// The streaming services aren't built yet.
#pragma once

namespace game::platforms::schema {

inline bool enabled = false;

} // namespace game::platforms::schema
