#include "career/reward.h"

#include <vector>

namespace game::career {

static std::vector<Reward::Give>& features() {
    static std::vector<Reward::Give> all;
    return all;
}

Reward::Reward(Give give) { features().push_back(give); }

void reward(db::Connection& db, int who) {
    for (Reward::Give give : features()) give(db, who);
}

} // namespace game::career
