// What the career's operations and its week share.
#pragma once

#include "business/producer_career/store.h"
#include "career/week/notices.h"

namespace game::producer_career::store {

constexpr int FORGOTTEN = 240; // weeks, after which nothing is left of any royalty

// Tells the player, and stays on the career's page.
void tell(db::Connection&, int who, const std::string& text, week::Weight = week::Weight::ROUTINE);
void addReputation(db::Connection&, int who, int change); // 0 to 100
void addHeat(db::Connection&, int who, int change);
void disappoint(db::Connection&, int who, int loyalty); // everybody on the staff

} // namespace game::producer_career::store
