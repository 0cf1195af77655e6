#include "justice/prison/schema.h"

#include "career/boot.h"
#include "career/record.h"
#include "core/db/transaction.h"
#include "justice/prison/sentence.h"

#include <algorithm>

namespace game::prison::schema {

void ensure(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        db.exec("CREATE TABLE IF NOT EXISTS prison (who INT, total INT, crime INT, life INT, last INT)");
        db.exec("CREATE TABLE IF NOT EXISTS parole (who INT, weeks INT, total INT)");
        db.exec("CREATE TABLE IF NOT EXISTS prison_record (who INT, convictions INT, escapes INT, attempts INT, "
                "cooldownUntil INT, fugitiveUntil INT, fugitiveLife INT, fugitiveLeft INT)");
        db.exec("CREATE TABLE IF NOT EXISTS prison_case (who INT, crime INT, risk INT, revoked INT, fugitive INT)");
        db.column("prison", "since INT DEFAULT 0");
        db.index("prison", "who");
        db.index("parole", "who");

        // Who sits without a sentence, in an older save or by a story, gets one.
        career::Record me = career::record(db, who);
        bool jailed = me.jailed();
        if (jailed && me.out > 0)
            db.exec("INSERT INTO prison (who, total, crime, life, last, since) "
                    "SELECT ?1, ?2, 0, ?3, 0, 0 WHERE NOT EXISTS (SELECT 1 FROM prison WHERE who = "
                    "?1)",
                    who, me.out, me.out >= sentence::LIFE_WEEKS);
        int convictions = 0;
        if (db.has("criminal_career"))
            convictions = db.value<int>("SELECT arrests FROM criminal_career WHERE who = ?", who);
        db.exec("INSERT INTO prison_record (who, convictions, escapes, attempts, cooldownUntil, fugitiveUntil, "
                "fugitiveLife, fugitiveLeft) "
                "SELECT ?1, ?2, 0, 0, 0, 0, 0, 0 WHERE NOT EXISTS (SELECT 1 FROM "
                "prison_record WHERE who = ?1)",
                who, jailed ? std::max(1, convictions) : convictions);
    });
    enabled = true;
}

static const career::boot::Schema entry("prison", ensure);

} // namespace game::prison::schema
