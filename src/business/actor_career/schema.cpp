#include "business/actor_career/store.h"

#include "career/boot.h"
#include "core/db/transaction.h"

namespace game::actor_career::schema {

void ensure(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        db.exec(
            "CREATE TABLE IF NOT EXISTS actor_career (who INT PRIMARY KEY, active INT DEFAULT 0, xp INT DEFAULT 0, "
            "reputation INT DEFAULT 0, agent INT DEFAULT 0, credits INT DEFAULT 0, auditions INT DEFAULT 0, booked "
            "INT DEFAULT 0, fired INT DEFAULT 0, nominations INT DEFAULT 0, awards INT DEFAULT 0, earned INT "
            "DEFAULT 0, board_week INT DEFAULT -1, awards_year INT DEFAULT 0, last_event TEXT DEFAULT '')");
        db.exec(
            "CREATE TABLE IF NOT EXISTS actor_audition (who INT, slot INT, type TEXT, kind TEXT, title TEXT, maker "
            "TEXT, director TEXT, genre TEXT, size TEXT, required INT, fee INT DEFAULT 0, per_ep INT DEFAULT 0, "
            "episodes INT DEFAULT 0, backend INT DEFAULT 0, weeks INT DEFAULT 0, options INT DEFAULT 0, exclusive "
            "INT DEFAULT 0, costar TEXT DEFAULT '', season INT DEFAULT 1, stage TEXT DEFAULT 'open', prepared INT "
            "DEFAULT 0, pushes INT DEFAULT 0, expires INT DEFAULT 0, note TEXT DEFAULT '', PRIMARY KEY (who, "
            "slot))");
        db.exec(
            "CREATE TABLE IF NOT EXISTS actor_contract (who INT, id INTEGER PRIMARY KEY AUTOINCREMENT, type TEXT, "
            "kind TEXT, title TEXT, maker TEXT, director TEXT, genre TEXT, size TEXT, costar TEXT DEFAULT '', fee "
            "INT DEFAULT 0, per_ep INT DEFAULT 0, episodes INT DEFAULT 0, backend INT DEFAULT 0, weeks INT DEFAULT "
            "0, options INT DEFAULT 0, exclusive INT DEFAULT 0, season INT DEFAULT 1, commission REAL DEFAULT 0, "
            "phase TEXT DEFAULT 'rehearsal', scenes INT DEFAULT 0, scenes_done INT DEFAULT 0, per_week INT DEFAULT "
            "1, week_done INT DEFAULT 0, prep INT DEFAULT 0, rehearsed INT DEFAULT 0, perf_sum INT DEFAULT 0, "
            "perf_n INT DEFAULT 0, project_q INT DEFAULT 50, mood INT DEFAULT 60, reviews INT DEFAULT 0, signed "
            "INT DEFAULT 0, wrapped INT DEFAULT 0, release INT DEFAULT 0, weeks_out INT DEFAULT 0, opening INT "
            "DEFAULT 0, gross INT DEFAULT 0, rating_sum REAL DEFAULT 0, aired INT DEFAULT 0, paid INT DEFAULT 0, "
            "renewed INT DEFAULT 0, nominated INT DEFAULT 0, won INT DEFAULT 0)");
        db.exec(
            "CREATE TABLE IF NOT EXISTS actor_take (who INT, contract INT, n INT, approach TEXT, quality INT, week "
            "INT)");
        db.exec(
            "CREATE TABLE IF NOT EXISTS actor_event (who INT PRIMARY KEY, contract INT, event_id INT, week INT)");
        db.index("actor_audition", "who, stage");
        db.index("actor_contract", "who, phase");
        db.index("actor_take", "who, contract");
        db.exec("INSERT OR IGNORE INTO actor_career (who) VALUES (?)", who);
    });
    enabled = true;
}

static const career::boot::Schema entry("actor_career", ensure);

} // namespace game::actor_career::schema
