// The legacy of a career isn't built yet.
#pragma once

namespace game::story::schema {

inline bool enabled = false;

} // namespace game::story::schema
