#include "progress/sandbox/schema.h"

#include "career/boot.h"
#include "core/db/connection.h"

namespace game::sandbox::schema {

void ensureTables(db::Connection& db) {
    db.exec(
        "CREATE TABLE IF NOT EXISTS sandbox_save (who INT PRIMARY KEY, since INT, market TEXT DEFAULT 'dynamic', "
        "popLock REAL DEFAULT -1)");
    db.column("sandbox_save", "popLock REAL DEFAULT -1");
}

void ensure(db::Connection& db, int) {
    ensureTables(db);
    enabled = true;
}

static const career::boot::Schema entry("sandbox", ensure);

bool isSandbox(db::Connection& db, int who) {
    return db.has("sandbox_save") && db.row<int>("SELECT 1 FROM sandbox_save WHERE who = ?", who);
}

void mark(db::Connection& db, int who) {
    ensureTables(db);
    db.exec("INSERT OR REPLACE INTO sandbox_save (who, since, market, popLock) "
            "VALUES (?, CAST(strftime('%s', 'now') AS INT), 'dynamic', -1)",
            who);
}

void unmark(db::Connection& db, int who) {
    ensureTables(db);
    db.exec("DELETE FROM sandbox_save WHERE who = ?", who);
}

std::string market(db::Connection& db, int who) {
    std::string mode;
    if (db.has("sandbox_save")) mode = db.value<std::string>("SELECT market FROM sandbox_save WHERE who = ?", who);
    return mode.empty() ? "dynamic" : mode;
}

bool setMarket(db::Connection& db, int who, const std::string& mode) {
    if (mode != "dynamic" && mode != "history" && mode != "frozen") return false;
    db.exec("UPDATE sandbox_save SET market = ? WHERE who = ?", mode, who);
    return true;
}

} // namespace game::sandbox::schema
