#include "character/relationship/schema.h"

#include "career/boot.h"
#include "core/db/transaction.h"

namespace game::relationship::schema {

void ensure(db::Connection& db, int) {
    db::transaction::run(db, [&] {
        for (const char* table :
             {"partners (id INTEGER PRIMARY KEY AUTOINCREMENT, who INT, charKey TEXT, name TEXT, age INT, job "
              "TEXT, trait TEXT, affinity INT, dates INT, upset INT, lastAbs INT, metAbs INT, ended INT)",
              "partner_events (who INT, partnerId INT, atWeek INT, kind TEXT, delta INT, note TEXT)",
              "partner_cooldowns (who INT, partnerId INT, kind TEXT, availableAbs INT)",
              "partner_meta (who INT, partnerId INT, stage TEXT, childCount INT, anniversaryAbs INT, breakupAbs "
              "INT, metVia TEXT, celebrity INT, std TEXT, aware INT, awareAbs INT)",
              "partner_milestones (who INT, partnerId INT, kind TEXT, abs INT)",
              "partner_hookups (who INT, partnerId INT, target TEXT, atWeek INT, note TEXT, settled INT)",
              "hookups_yearly (who INT, year INT, count INT)",
              "dating_profiles (who INT, key TEXT, name TEXT, age INT, job TEXT, trait TEXT, celebrity INT, price "
              "INT, std TEXT, createdAbs INT)",
              "dating_matches (who INT, profileKey TEXT, status TEXT, messaged INT, matchedAbs INT, partnerId INT, "
              "lastAbs INT)",
              "dating_weekly (who INT, year INT, week INT, matches INT, browses INT)",
              "dating_prefs (who INT, interest TEXT, ageRange INT)",
              "partner_children (who INT, partnerId INT, id INTEGER PRIMARY KEY AUTOINCREMENT, name TEXT, sex "
              "TEXT, bornAbs INT, dueAbs INT, named INT DEFAULT 0)",
              "relationship_spend (who INT, abs INT, kind TEXT, amount INT, owed INT)",
              "artist_favors (who INT, rapperId INT, kind TEXT, availableAbs INT)",
              "artist_ties (who INT, rapperId INT, romanceSince INT, mentorSince INT, mentorLevel INT, graduated "
              "INT)",
              "dating_plan (who INT, plan TEXT, sinceAbs INT)",
              "artist_meta (who INT, rapperId INT, romance INT, stage TEXT, affinity INT, lastAbs INT, mentor INT, "
              "collabs INT, std TEXT, hookups INT, dateCd INT, giftCd INT)"})
            db.exec(std::string("CREATE TABLE IF NOT EXISTS ") + table);
        db.column("partner_children", "named INT DEFAULT 0");
        db.index("dating_prefs", "who");
    });
    enabled = true;
}

static const career::boot::Schema entry("relationship", ensure);

} // namespace game::relationship::schema
