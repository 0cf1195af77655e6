// The global leaderboard isn't built yet: no retired career reaches it.
#pragma once

#include <functional>

namespace game::db {
class Connection;
}

namespace game::firebase_packs {

// Sends what waits for the leaderboard and tells when that has ended, well or not.
inline void syncPending(db::Connection&, const std::function<void()>& done = {}) {
    if (done) done();
}

} // namespace game::firebase_packs
