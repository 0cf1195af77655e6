#include "core/db/transaction.h"

#include <cstdio>

namespace game::db {

Transaction::Transaction(Connection& db, Kind kind) : db(db), connection(db.kept), kind(kind) {
    if (kind == Kind::SAVEPOINT) {
        db.exec("SAVEPOINT attempt");
    } else {
        db.exec("BEGIN IMMEDIATE"); // a locked or read-only save says so before any work is done
        db.working = true;
    }
}

Transaction::~Transaction() {
    if (!open || connection.expired()) return;
    if (kind == Kind::WHOLE) db.working = false;
    if (!db.inTransaction()) return; // SQLite has undone it already
    try {
        if (kind == Kind::SAVEPOINT) {
            db.exec("ROLLBACK TO attempt");
            db.exec("RELEASE attempt");
        } else {
            db.exec("ROLLBACK");
        }
    } catch (const Error& error) {
        transaction::report("undoing a transaction", error);
    }
}

void Transaction::keep() {
    db.exec(kind == Kind::SAVEPOINT ? "RELEASE attempt" : "COMMIT"); // when this throws, all is undone
    open = false;
    if (kind == Kind::WHOLE) db.working = false;
}

void transaction::require(const Connection& db) {
    if (db.inTransaction() || i18n::language().code == i18n::language(i18n::ENGLISH).code) return;
    throw std::logic_error("a sentence in the player's language was to be saved");
}

void transaction::report(const std::string& what, const std::exception& error) {
    std::fprintf(stderr, "%s: %s\n", what.c_str(), error.what());
}

} // namespace game::db
