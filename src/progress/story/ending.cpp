#include "progress/story/ending.h"

#include "career/purge.h"
#include "core/db/transaction.h"
#include "shell/options/retire.h"

namespace game::story::ending {

std::optional<Entry> of(db::Connection& db, int who) {
    return db.row<Entry>("SELECT uid, name, score, submitted FROM hall WHERE who = ? ORDER BY rowid", who);
}

std::vector<Pending> pending(db::Connection& db) {
    return db.rows<Pending>("SELECT uid, name, score, tier, year, week FROM hall WHERE submitted = 0 "
                            "ORDER BY score DESC, rowid");
}

void settle(db::Connection& db, int64_t maxScore) {
    db.exec("UPDATE hall SET submitted = 1 WHERE submitted = 0 AND score <= ?", maxScore);
}

bool deleteSave(db::Connection& db, int who) {
    if (!of(db, who)) return false;
    try {
        if (auto character = options::retire::characterOf(db, who)) {
            options::retire::run(db, who, *character);
        } else {
            career::purge(db, who);
        }
        return true;
    } catch (const std::exception& error) {
        db::transaction::report("deleting a retired save", error);
        return false;
    }
}

} // namespace game::story::ending
