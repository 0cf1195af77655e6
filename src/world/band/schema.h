// Bands aren't built yet.
#pragma once

namespace game::band::schema {

inline bool enabled = false; // only while the open career is a band

} // namespace game::band::schema
