// How far a career has come on the charts that count for it.
#pragma once

namespace game::db {
class Connection;
}

namespace game::world::store {

// The best place and the number ones on the Hot 100 (for albums the Hot 200) or the chart at home, whichever is
// better: every country can make a star.
struct Peaks {
    int best = 0, number1 = 0; // 0 for none
};
Peaks peaks(db::Connection&, int who, bool albums = false);

// The certificates of the country at home, where that isn't the one of the Hot 100.
struct Certified {
    int all = 0, diamonds = 0;
};
Certified certifiedAtHome(db::Connection&, int who);

} // namespace game::world::store
