// Courts and prison aren't built yet.
#pragma once

namespace game::prison::schema {

inline bool enabled = false;

} // namespace game::prison::schema
