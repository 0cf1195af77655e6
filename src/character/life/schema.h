// Stress and care aren't built yet.
#pragma once

namespace game::life::schema {

inline bool enabled = false;

} // namespace game::life::schema
