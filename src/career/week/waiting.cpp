#include "career/week/waiting.h"

#include <algorithm>
#include <iterator>

namespace game::week {

static std::vector<Waiting::Decisions>& features() {
    static std::vector<Waiting::Decisions> all;
    return all;
}

Waiting::Waiting(Decisions decisions) { features().push_back(decisions); }

std::vector<Decision> waiting(db::Connection& db, int who) {
    std::vector<Decision> all;
    for (Waiting::Decisions of : features()) std::ranges::move(of(db, who), std::back_inserter(all));
    return all;
}

} // namespace game::week
