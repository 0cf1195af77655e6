#include "progress/story/schema.h"

#include "career/boot.h"
#include "core/db/transaction.h"
#include "core/random.h"

#include <cstdio>
#include <ctime>

namespace game::story::schema {

void ensure(db::Connection& db, int) {
    db::transaction::run(db, [&] {
        db.exec("CREATE TABLE IF NOT EXISTS arc (who INT, id INTEGER PRIMARY KEY, kind, beat INT, state, "
                "startedAbs INT, openedAbs INT, answeredAbs INT, choices TEXT)");
        db.index("arc", "who");
        ensureHall(db);
    });
    enabled = true;
}

static const saga::boot::Schema entry("story", ensure);

void ensureHall(db::Connection& db) {
    db.exec(
        "CREATE TABLE IF NOT EXISTS hall (who INT, name TEXT, score INT, tier TEXT, year INT, week INT, uid TEXT, "
        "submitted INT DEFAULT 0, figures TEXT)");
    upgradeHall(db);
}

bool upgradeHall(db::Connection& db) {
    if (!db.has("hall")) return false;
    return db::transaction::run(db, [&] {
        bool changed = false;
        for (const char* column : {"uid TEXT", "submitted INT DEFAULT 0", "figures TEXT"})
            changed |= db.column("hall", column);
        for (int64_t row : db.rows<int64_t>("SELECT rowid FROM hall WHERE uid IS NULL OR uid = ''")) {
            db.exec("UPDATE hall SET uid = ? WHERE rowid = ?", newUid(row), row);
            changed = true;
        }
        db.exec("UPDATE hall SET submitted = 0 WHERE submitted IS NULL");
        return changed;
    });
}

std::string newUid(int64_t n) {
    char digits[8];
    std::snprintf(digits, sizeof digits, "%06d", int(chance().integer(0, 999'999)));
    return "c" + std::to_string(std::time(nullptr)) + "-" + std::to_string(n) + "-" + digits;
}

int64_t bestLegacy(db::Connection& db) {
    return db.has("hall") ? db.value<int64_t>("SELECT MAX(score) FROM hall") : 0;
}

} // namespace game::story::schema
