/*
 * Turns a chosen start into column updates for a new slot. LIST holds fixed changes, except for
 * the legacy start, whose changes are worked out from the best hall of fame score. apply() gets
 * them from statements() and writes them in one transaction.
 */
#include "shell/challenges/catalog.h"

#include "core/db/transaction.h"
#include "progress/story/schema.h"

#include <algorithm>

namespace game::challenges::catalog {

const std::vector<StartChallenge> LIST = {
    {"ROOKIE", "START FROM NOTHING", {}},
    {"RICH KID",
     "$250,000 AND A GOOD HOME STUDIO",
     {{"data", "cash", 250'000},
      {"studio", "micro", 3},
      {"studio", "monitors", 3},
      {"studio", "adapt", 3},
      {"studio", "laptop", 3}}},
    {"UNDERGROUND",
     "A SMALL FOLLOWING, NO MONEY",
     {{"data", "cash", 0},
      {"data", "popularity", 20},
      {"data", "buzzMax", 20},
      {"data", "subs", 2'000},
      {"data", "ig_followers", 8'000},
      {"data", "tw_followers", 3'000}}},
    {"FORMER STAR",
     "A BIG FOLLOWING, NO MUSIC YET",
     {{"data", "cash", 20'000},
      {"data", "popularity", 45},
      {"data", "buzzMax", 60},
      {"data", "subs", 40'000},
      {"data", "ig_followers", 150'000},
      {"data", "tw_followers", 60'000},
      {"data", "lyrics", 5, true},
      {"data", "flow", 5, true},
      {"data", "prod", 5, true},
      {"data", "voice", 5, true}}},
    {"LEGACY", "YOUR HALL OF FAME NAME OPENS DOORS", {}, true},
};

// Hides LEGACY by leaving off the last place, so that entry has to stay last in LIST: a score of 0
// offers 4 starts, a score of 1 offers 5.
int count(int64_t bestLegacy) { return int(LIST.size()) - (bestLegacy > 0 ? 0 : 1); }

static std::vector<Change> legacyStart(int64_t score) {
    if (score <= 0) return {};
    // A score of 300 gives 10 + 20 = 30, and the cap of 60 is reached at 750. The division drops
    // the remainder, so 14 still gives 10.
    int64_t popularity = std::min<int64_t>(60, 10 + score / 15);
    return {{"data", "cash", std::min<int64_t>(2'000 * score, 2'000'000)},
            {"data", "popularity", popularity},
            {"data", "buzzMax", popularity},
            {"data", "subs", 300 * score},
            {"data", "ig_followers", 500 * score},
            {"data", "tw_followers", 200 * score}};
}

std::vector<Change> statements(int index, int64_t bestLegacy) {
    // Anything outside 1 to 5 becomes 1, ROOKIE, which has no changes.
    if (index < 1 || index > int(LIST.size())) index = 1;
    const StartChallenge& challenge = LIST[size_t(index - 1)];
    return challenge.legacy ? legacyStart(bestLegacy) : challenge.updates;
}

// The slot's rows must exist by now, since an UPDATE makes none.
bool apply(db::Connection& db, int who, int index) {
    return db::transaction::attempt(db, "a start challenge", [&] {
        // SQL takes no placeholders for table and column names, so these are pasted in and must
        // stay constants from this file. With atLeast, a 5 leaves a stored 8 alone and raises a 3.
        for (const Change& change : statements(index, story::schema::bestLegacy(db)))
            db.exec(std::string("UPDATE ") + change.table + " SET " + change.column + " = " +
                        (change.atLeast ? std::string("MAX(?, ") + change.column + ")" : "?") + " WHERE who = ?",
                    change.value, who);
    });
}

} // namespace game::challenges::catalog
