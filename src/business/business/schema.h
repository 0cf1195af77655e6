// The business feature isn't built yet: there are no label terms.
#pragma once

namespace game::business::schema {

inline bool enabled = false;

} // namespace game::business::schema
