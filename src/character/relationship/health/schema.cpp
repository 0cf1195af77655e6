#include "career/boot.h"
#include "character/relationship/health/model.h"
#include "character/relationship/health/store.h"
#include "core/db/transaction.h"
#include "core/difficulty/effects.h"

namespace game::relationship::health::schema {

void ensure(db::Connection& db, int who) {
    db::transaction::run(db, [&] {
        db.exec("CREATE TABLE IF NOT EXISTS std_status (who INT, infection TEXT, status TEXT, infectedAbs INT, "
                "symptomaticAbs INT, treatedAbs INT)");
        db.exec("CREATE TABLE IF NOT EXISTS std_tests (who INT, atWeek INT, clean INT)");
        db.index("std_tests", "who, atWeek");
    });
    enabled = true;
    refresh(db, who);
}

void refresh(db::Connection& db, int who) {
    difficulty::effects::healthPay = store::active(db, who).empty() ? 1 : model::PAY_FACTOR_ACTIVE;
}

static const career::boot::Schema entry("health", ensure);

} // namespace game::relationship::health::schema
