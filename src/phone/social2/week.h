// The week of the player's posts: views that go on, ad money, play buttons, verified accounts, and songs that
// spread through short videos.
#pragma once

namespace game {
struct WeekState;
struct WeekTotals;
namespace db {
class Connection;
}
} // namespace game

namespace game::social2 {

void update(db::Connection&, int who, const WeekState&, WeekTotals&);

} // namespace game::social2
