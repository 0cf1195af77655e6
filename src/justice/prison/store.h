// Courts and prison aren't built yet: nobody is sentenced, and nobody sits for life.
#pragma once

#include <optional>

namespace game::db {
class Connection;
}

namespace game::prison::store {

struct PrisonCase {
    int crime = 0, risk = 0;
};

inline std::optional<PrisonCase> pendingCase(db::Connection&, int) { return std::nullopt; }
inline int now(db::Connection&, int) { return 0; }
inline bool life(db::Connection&, int) { return false; }
inline bool hearingDue(db::Connection&, int, int) { return false; }
inline void openCase(db::Connection&, int, int /* crime */, int /* risk */) {}

} // namespace game::prison::store
