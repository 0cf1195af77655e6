// The criminal career isn't built yet: small crimes are open to everybody.
#pragma once

namespace game::criminal_career::schema {

inline bool enabled = false;

} // namespace game::criminal_career::schema
