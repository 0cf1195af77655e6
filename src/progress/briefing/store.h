// The state of a career as the briefing tells it.
#pragma once

#include "progress/briefing/rules.h"

namespace game::db {
class Connection;
}

namespace game::briefing::store {

rules::BriefingFacts facts(db::Connection&, int who);
std::vector<rules::BriefingItem> items(db::Connection&, int who, size_t most);

} // namespace game::briefing::store
