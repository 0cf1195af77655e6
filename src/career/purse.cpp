#include "career/purse.h"

#include "core/db/connection.h"

namespace game::purse {

Outcome afford(db::Connection& db, int who, const Bill& bill) {
    Bill held = db.row<Bill>("SELECT cash, weekpoints FROM data WHERE who = ?", who).value_or(Bill{});
    if (bill.cash > 0 && held.cash < bill.cash) return refuse("NOT ENOUGH CASH", Outcome::Lack::CASH);
    if (bill.energy > 0 && held.energy < bill.energy) return refuse("NOT ENOUGH ENERGY", Outcome::Lack::ENERGY);
    return done();
}

Outcome pay(db::Connection& db, int who, const Bill& bill) {
    Outcome able = afford(db, who, bill);
    if (able) owe(db, who, bill);
    return able;
}

void earn(db::Connection& db, int who, const Bill& gift) {
    if (gift.cash != 0 || gift.energy != 0)
        db.exec("UPDATE data SET cash = cash + ?, weekpoints = weekpoints + ? WHERE who = ?", gift.cash,
                gift.energy, who);
}

void earn(db::Connection& db, int who, int64_t cash) { earn(db, who, Bill{.cash = cash}); }
void owe(db::Connection& db, int who, const Bill& bill) { earn(db, who, Bill{-bill.cash, -bill.energy}); }
void owe(db::Connection& db, int who, int64_t cash) { owe(db, who, Bill{.cash = cash}); }

} // namespace game::purse
