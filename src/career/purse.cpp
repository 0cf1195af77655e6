#include "career/purse.h"

#include "core/db/connection.h"

namespace game::purse {

Outcome afford(db::Connection& db, int who, const Bill& bill) {
    Bill held = db.row<Bill>("SELECT cash, weekpoints FROM data WHERE who = ?", who).value_or(Bill{});
    if (bill.energy > 0 && held.energy < bill.energy) return refuse("NOT ENOUGH ENERGY", Outcome::Lack::ENERGY);
    if (bill.cash > 0 && held.cash < bill.cash) return refuse("NOT ENOUGH CASH", Outcome::Lack::CASH);
    return done();
}

Outcome pay(db::Connection& db, int who, const Bill& bill) {
    Outcome able = afford(db, who, bill);
    if (able)
        db.exec("UPDATE data SET cash = cash - ?, weekpoints = weekpoints - ? WHERE who = ?", bill.cash,
                bill.energy, who);
    return able;
}

void earn(db::Connection& db, int who, int64_t cash) {
    if (cash != 0) db.exec("UPDATE data SET cash = cash + ? WHERE who = ?", cash, who);
}

void owe(db::Connection& db, int who, int64_t cash) { earn(db, who, -cash); }

} // namespace game::purse
