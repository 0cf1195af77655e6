// Covers and remixes aren't built yet.
#pragma once

namespace game::origins::schema {

inline bool enabled = false;

} // namespace game::origins::schema
