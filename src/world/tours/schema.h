// Tours aren't built yet: no area asks for anything.
#pragma once

namespace game::tours::schema {

inline bool gated = false; // areas ask for a name, deposits and rest

} // namespace game::tours::schema
