// The stock market isn't built yet.
#pragma once

namespace game::stocks::schema {

inline bool enabled = false;

} // namespace game::stocks::schema
