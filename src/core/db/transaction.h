// All or nothing. What runs inside `run` is written together, or not at all when it throws or answers a refused
// `Outcome`; a `run` inside another joins it. `attempt` is for help that may fail without stopping its caller: a
// failure leaves nothing behind.
//
// Saves are written in English, whatever the player reads: all texts are English while `run` works.
//
//     Outcome outcome = db::transaction::run(db, [&] { ...; return done(); });
//     db::transaction::attempt(db, "trending songs", [&] { trends::update(db, who); });
#pragma once

#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "core/outcome.h"

namespace game::db {

// A transaction of its own, or a savepoint inside one that is open; undone unless it is kept.
class Transaction {
public:
    enum class Kind { WHOLE, SAVEPOINT };
    Transaction(Connection& db, Kind kind);
    ~Transaction();
    void keep();

private:
    Connection& db;
    std::weak_ptr<const void> connection; // a closed one has undone what was open
    Kind kind;
    bool open = true;
};

namespace transaction {

template <class Work>
auto run(Connection& db, Work work) {
    i18n::InEnglish saved;
    if constexpr (std::is_base_of_v<Outcome, decltype(work())>) {
        Transaction own(db, db.inTransaction() ? Transaction::Kind::SAVEPOINT : Transaction::Kind::WHOLE);
        auto outcome = work();
        if (outcome) own.keep();
        return outcome;
    }
    if (db.inTransaction()) return work();
    Transaction own(db, Transaction::Kind::WHOLE);
    if constexpr (std::is_void_v<decltype(work())>) {
        work();
        own.keep();
    } else {
        auto result = work();
        own.keep();
        return result;
    }
}

void report(const std::string& what, const std::exception& error); // on the console
void require(const Connection& db); // for sentences: throws outside of `run`, unless the game speaks English

template <class Work>
bool attempt(Connection& db, const std::string& what, Work work) {
    try {
        return run(db, [&] {
            Transaction own(db, Transaction::Kind::SAVEPOINT);
            work();
            own.keep();
            return true;
        });
    } catch (const std::exception& error) {
        report(what, error);
        return false;
    }
}

} // namespace transaction
} // namespace game::db
