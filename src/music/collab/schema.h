// Albums with other artists aren't built yet.
#pragma once

namespace game::collab::schema {

inline bool enabled = false;

} // namespace game::collab::schema
