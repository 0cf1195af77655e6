/*
 * Creates the tables behind stress, scandals and care, gives the character one row in two of them,
 * and turns the feature on. The stored stress also feeds difficulty::effects::stressPay, which is
 * a copy in memory. Whatever writes the stress column must therefore call refresh afterwards, or
 * the pay goes by the old value.
 */
#include "character/life/schema.h"

#include "career/boot.h"
#include "character/life/model.h"
#include "core/db/transaction.h"
#include "core/difficulty/effects.h"

namespace game::life::schema {

void ensure(db::Connection& db, int who) {
    constexpr int STRESS = 10; // of a new career
    db::transaction::run(db, [&] {
        db.exec("CREATE TABLE IF NOT EXISTS wellbeing (who INT, stress REAL, rehabAbs INT, interviewAbs INT)");
        db.exec(
            "CREATE TABLE IF NOT EXISTS scandal (who INT, id INTEGER PRIMARY KEY, kind, severity INT, year INT, "
            "week INT, open INT)");
        db.exec("CREATE TABLE IF NOT EXISTS care (who INT, therapyAbs INT, offAbs INT)");
        // Runs with each call and matches no row once the old kind is gone from the table.
        db.exec("UPDATE scandal SET kind = ? WHERE who = ? AND kind = 'insider'", model::TRADE,
                who); // its old name
        db.index("wellbeing", "who");
        db.index("scandal", "who, open");
        db.index("care", "who");
        // Inserts only where the row is missing, so a later call keeps the stress and the noted
        // weeks; the plain UPDATEs elsewhere rely on this row being there.
        db.exec("INSERT INTO wellbeing (who, stress, rehabAbs, interviewAbs) "
                "SELECT ?1, ?2, 0, 0 WHERE NOT EXISTS (SELECT 1 FROM wellbeing WHERE who = ?1)",
                who, STRESS);
        db.exec("INSERT INTO care (who, therapyAbs, offAbs) "
                "SELECT ?1, 0, 0 WHERE NOT EXISTS (SELECT 1 FROM care WHERE who = ?1)",
                who);
    });
    // Comes after the tables are made: strain and the weekly update leave at once while this is
    // false.
    enabled = true;
    refresh(db, who);
}

double stress(db::Connection& db, int who) {
    return db.value<double>("SELECT stress FROM wellbeing WHERE who = ?", who);
}

void refresh(db::Connection& db, int who) { difficulty::effects::stressPay = model::payFactor(stress(db, who)); }

static const career::boot::Schema entry("life", ensure);

} // namespace game::life::schema
