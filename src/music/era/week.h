// The genre market moves once a week, and in 2001 a career reaches the internet.
#pragma once

namespace game {
struct WeekState;
namespace db {
class Connection;
}
} // namespace game

namespace game::week::era {

void update(db::Connection&, int who, const WeekState&);

} // namespace game::week::era
