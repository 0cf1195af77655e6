// The state of a career as the briefing tells it.
#pragma once

#include "progress/briefing/rules.h"
#include "progress/briefing/timeline.h"

namespace game::db {
class Connection;
}

namespace game::briefing::store {

rules::BriefingFacts facts(db::Connection&, int who);
std::vector<rules::BriefingItem> items(db::Connection&, int who, size_t most); // the dead have their legacy

// What the week has brought, the weightiest first, but for what `told` says already.
std::vector<rules::BriefingItem> notices(db::Connection&, int who, const std::vector<rules::BriefingItem>& told);

// What brings somebody nearer to the charts whom they don't know yet.
std::optional<rules::BriefingItem> nextStep(db::Connection&, int who);

// What the career has been through, newest first: its headlines, awards, tours and scandals.
std::vector<timeline::TimelineEntry> timeline(db::Connection&, int who, size_t most);

} // namespace game::briefing::store
