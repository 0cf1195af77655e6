// Reads what the world's tables keep of a release, a column a country.
#pragma once

#include "world/world/model.h"

#include <string>

namespace game::world::shares {

inline const std::string COLUMNS = "id, us, jp, gb, de, fr, kr, br, ca, au, mx, es, it"; // as in the catalogue
struct Row {
    int64_t id, us, jp, gb, de, fr, kr, br, ca, au, mx, es, it;
    model::PerCountry<int64_t> parts() const { return {us, jp, gb, de, fr, kr, br, ca, au, mx, es, it}; }
};

} // namespace game::world::shares
