// What careers beside the music cost: a weekly bill that grows with the player's cash, shared by those that run at
// the same time, and how a career with debts settles it.
#pragma once

#include <cstdint>

namespace game::db {
class Connection;
}

namespace game::sidecareer {

int64_t weeklyBill(double cash);
double share(db::Connection&, int who, int joining = 0); // of the bill that each running career pays
// What one of them costs now; or would, for who thinks of joining.
int64_t costs(db::Connection&, int who, bool joining = false);

struct SettleResult {
    int64_t cash = 0, debt = 0; // afterwards
    int64_t debtPaid = 0, billPaid = 0;
    int64_t unpaid = 0; // of the bill, now part of the debt
};
// At most a quarter of the cash goes into old debts.
SettleResult settleCash(int64_t cash, int64_t debt, int64_t bill);

int nextHeat(int heat, bool active, bool unpaid); // 0 to 100

} // namespace game::sidecareer
