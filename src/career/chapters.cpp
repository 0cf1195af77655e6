#include "career/chapters.h"

#include "core/db/connection.h"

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

bool livesOtherwise(db::Connection& db, int who) {
    if (db.row<int>("SELECT 1 FROM songs WHERE who = ?", who)) return false;
    for (const char* career : {"actor_career WHERE active = 1", "producer_career WHERE active = 1",
                               "criminal_career WHERE active = 1", "label_co WHERE owner = 'player'"}) {
        std::string table = career;
        if (db.has(table.substr(0, table.find(' '))) && db.row<int>("SELECT 1 FROM " + table + " AND who = ?", who))
            return true;
    }
    return false;
}

} // namespace game::career
