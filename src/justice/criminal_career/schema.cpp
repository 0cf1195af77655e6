#include "justice/criminal_career/schema.h"

#include "career/boot.h"
#include "core/db/transaction.h"

namespace game::criminal_career::schema {

void ensure(db::Connection& db, int who) {
    // The first criminals only had their experience and its record.
    constexpr const char* LATER[] = {"active INT DEFAULT 0",
                                     "debt INT DEFAULT 0",
                                     "heat INT DEFAULT 0",
                                     "activity INT DEFAULT 0",
                                     "career_path TEXT DEFAULT 'hustler'",
                                     "organization INT DEFAULT 0",
                                     "territory INT DEFAULT 0",
                                     "investigations INT DEFAULT 0",
                                     "ending TEXT DEFAULT ''",
                                     "weeks_active INT DEFAULT 0",
                                     "reputation INT DEFAULT 0",
                                     "last_event TEXT DEFAULT ''",
                                     "job_week INT DEFAULT -1",
                                     "path_change_xp INT DEFAULT 0"};
    db::transaction::run(db, [&] {
        db.exec(
            "CREATE TABLE IF NOT EXISTS criminal_career (who INT PRIMARY KEY, xp INT DEFAULT 0, crimes INT DEFAULT "
            "0, arrests INT DEFAULT 0, hits INT DEFAULT 0)");
        for (const char* column : LATER) db.column("criminal_career", column);
        db.exec(
            "CREATE TABLE IF NOT EXISTS criminal_crew (who INT, member_id INT, name TEXT, role TEXT, skill INT, "
            "loyalty INT, pay INT, status TEXT DEFAULT 'ready', assigned INT DEFAULT 0, PRIMARY KEY (who, "
            "member_id))");
        db.exec(
            "CREATE TABLE IF NOT EXISTS criminal_jobs (who INT, slot INT, job_id INT, cash INT, week INT, PRIMARY "
            "KEY (who, slot))");
        db.exec("CREATE TABLE IF NOT EXISTS criminal_event (who INT PRIMARY KEY, event_id INT, week INT)");
        db.exec("CREATE TABLE IF NOT EXISTS criminal_year (who INT, year INT, crimes INT, arrests INT, PRIMARY KEY "
                "(who, year))");
        db.exec("INSERT OR IGNORE INTO criminal_career (who) VALUES (?)", who);
        // What an older career did before is no news of this year.
        db.exec(
            "INSERT INTO criminal_year (who, year, crimes, arrests) "
            "SELECT c.who, d.year - 1, c.crimes, c.arrests FROM criminal_career c JOIN "
            "data d ON d.who = c.who WHERE c.who = ?1 AND NOT EXISTS (SELECT 1 FROM criminal_year WHERE who = ?1)",
            who);
    });
    enabled = true;
}

static const career::boot::Schema entry("criminal_career", ensure);

} // namespace game::criminal_career::schema
