// What others offer the player for a tap: a sponsor, a streaming service.
#pragma once

#include <cstdint>

namespace game::db {
class Connection;
}

namespace game::career {

// The fee. A very large one is no more than the music makes in a month, by the newest week: a single yes isn't
// worth a career.
int64_t fairFee(db::Connection&, int who, double fee);

} // namespace game::career
