#include "career/waiting.h"

#include "career/record.h"

#include <algorithm>
#include <functional>
#include <iterator>

namespace game::week {

static std::vector<Waiting::Decisions>& features() {
    static std::vector<Waiting::Decisions> all;
    return all;
}

Waiting::Waiting(Decisions decisions) { features().push_back(decisions); }

std::vector<Decision> waiting(db::Connection& db, int who) {
    std::vector<Decision> all;
    for (Waiting::Decisions of : features()) {
        std::vector<Decision> some = of(db, who);
        std::ranges::move(some, std::back_inserter(all));
    }
    if (!career::record(db, who).free()) // nobody takes up something new there
        std::erase_if(all, [](const Decision& idea) { return idea.weight == Weight::ROUTINE; });
    std::ranges::stable_sort(all, std::greater(), &Decision::weight);
    return all;
}

} // namespace game::week
