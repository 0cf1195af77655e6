#include "business/producer_career/store.h"

#include "career/boot.h"
#include "core/db/transaction.h"

namespace game::producer_career::schema {

void ensure(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        db.exec(
            "CREATE TABLE IF NOT EXISTS producer_career (who INT PRIMARY KEY, active INT DEFAULT 0, xp INT DEFAULT "
            "0, productions INT DEFAULT 0, missed INT DEFAULT 0, debt INT DEFAULT 0, heat INT DEFAULT 0, activity "
            "INT DEFAULT 0, career_path TEXT DEFAULT 'beatmaker', organization INT DEFAULT 0, studio_tier INT "
            "DEFAULT 0, ending TEXT DEFAULT '', weeks_active INT DEFAULT 0, reputation INT DEFAULT 0, last_event "
            "TEXT DEFAULT '', job_week INT DEFAULT -1, path_change_xp INT DEFAULT 0)");
        db.exec("CREATE TABLE IF NOT EXISTS producer_job (who INT, slot INT, job_id INT, status TEXT DEFAULT "
                "'open', pay INT, weeks_left INT DEFAULT 0, progress INT DEFAULT 0, quality REAL DEFAULT 0, artist "
                "TEXT DEFAULT '', genre TEXT DEFAULT '', week INT, PRIMARY KEY (who, slot))");
        db.exec(
            "CREATE TABLE IF NOT EXISTS producer_staff (who INT, member_id INT, name TEXT, role TEXT, skill INT, "
            "loyalty INT, pay INT, status TEXT DEFAULT 'ready', PRIMARY KEY (who, member_id))");
        db.exec("CREATE TABLE IF NOT EXISTS producer_event (who INT PRIMARY KEY, event_id INT, week INT)");
        db.exec(
            "CREATE TABLE IF NOT EXISTS producer_catalog (who INT, prod_id INT, name TEXT, artist TEXT DEFAULT '', "
            "genre TEXT DEFAULT '', type TEXT DEFAULT '', quality REAL DEFAULT 0, fee INT DEFAULT 0, released INT "
            "DEFAULT 0, boost INT DEFAULT 0, weeks_out INT DEFAULT 0, PRIMARY KEY (who, prod_id))");
        // Of royalties: one number moves on for the whole catalogue, whose own weeks are told from its start.
        db.column("producer_career", "weeks INT DEFAULT 0");
        db.index("producer_job", "who, status");
        db.exec("DROP INDEX IF EXISTS idx_producer_catalog_who_released_weeks_out");
        db.index("producer_catalog", "who, released, weeks_out, quality, boost"); // all that royalties ask for
        db.exec("INSERT OR IGNORE INTO producer_career (who) VALUES (?)", who);
    });
    enabled = true;
}

static const career::boot::Schema entry("producer_career", ensure);

} // namespace game::producer_career::schema
