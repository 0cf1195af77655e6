#include "career/chapters.h"

#include <algorithm>
#include <iterator>

namespace game::career {

static std::vector<Chapters::Of>& features() {
    static std::vector<Chapters::Of> all;
    return all;
}

Chapters::Chapters(Of of) { features().push_back(of); }

std::vector<Chapter> chapters(db::Connection& db, int who, int year) {
    std::vector<Chapter> all;
    for (Chapters::Of of : features()) std::ranges::move(of(db, who, year), std::back_inserter(all));
    // The features enter themselves in no fixed order.
    std::ranges::stable_sort(all, {}, &Chapter::title);
    return all;
}

} // namespace game::career
