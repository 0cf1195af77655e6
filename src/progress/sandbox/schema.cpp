#include "progress/sandbox/schema.h"

#include "core/db/connection.h"

namespace game::sandbox::schema {

bool isSandbox(db::Connection& db, int who) {
    return db.row<int>("SELECT 1 FROM sandbox_save WHERE who = ?", who).has_value();
}

void mark(db::Connection& db, int who) {
    db.exec("INSERT OR REPLACE INTO sandbox_save (who, since, market, popLock) "
            "VALUES (?, CAST(strftime('%s', 'now') AS INT), 'dynamic', -1)",
            who);
}

void unmark(db::Connection& db, int who) { db.exec("DELETE FROM sandbox_save WHERE who = ?", who); }

std::string market(db::Connection& db, int who) {
    auto mode = db.value<std::string>("SELECT market FROM sandbox_save WHERE who = ?", who);
    return mode.empty() ? "dynamic" : mode;
}

bool setMarket(db::Connection& db, int who, const std::string& mode) {
    if (mode != "dynamic" && mode != "history" && mode != "frozen") return false;
    db.exec("UPDATE sandbox_save SET market = ? WHERE who = ?", mode, who);
    return true;
}

} // namespace game::sandbox::schema
