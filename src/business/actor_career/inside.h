// What the career's operations and its week share.
#pragma once

#include "business/actor_career/store.h"

namespace game {
struct WeekTotals;
}

namespace game::actor_career::store {

// Stays on the career's page; `notice` tells the player too.
void remember(db::Connection&, int who, const std::string& text);
void notice(db::Connection&, int who, const std::string& text);
void addReputation(db::Connection&, int who, int change); // -50 to 100
void addFame(db::Connection&, int who, double fame);
// The player's part, after the agent's. In the weekly run it stands on SUMMARY.
void pay(db::Connection&, int who, const Contract&, double gross, WeekTotals* totals = nullptr);
void wrap(db::Connection&, int who, const Contract&, int abs, WeekTotals* totals = nullptr);
void post(db::Connection&, int who, int slot, const model::Listing&, int abs, const std::string& stage = "open");

} // namespace game::actor_career::store
