// Who plays in the band of a career.
#pragma once

#include "world/band/model.h"

#include <optional>

namespace game::db {
class Connection;
}

namespace game::band::store {

std::vector<model::BandMember> members(db::Connection&, int who, bool all = false); // else only the active ones
double chemistry(db::Connection&, int who);                                         // 0 to 100

// What the best member of the band has of a skill; nothing in a solo career.
std::optional<double> best(db::Connection&, int who, std::string_view skill);

} // namespace game::band::store
