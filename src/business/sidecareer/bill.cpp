#include "business/sidecareer/bill.h"

#include "career/record.h"
#include "core/db/connection.h"

#include <algorithm>
#include <cmath>
#include <iterator>

namespace game::sidecareer {

int64_t weeklyBill(double cash) {
    struct Point {
        double cash, bill;
    };
    static constexpr Point POINTS[] = {
        {10'000, 1'000}, {100'000, 5'000}, {1'000'000, 25'000}, {10'000'000, 100'000}, {100'000'000, 300'000}};
    if (!(cash > POINTS[0].cash)) return int64_t(POINTS[0].bill);
    auto to = std::ranges::find_if(POINTS, [&](const Point& point) { return point.cash >= cash; });
    if (to == std::end(POINTS)) return int64_t(std::prev(to)->bill);
    auto from = std::prev(to);
    double t = (std::log(cash) - std::log(from->cash)) / (std::log(to->cash) - std::log(from->cash));
    return int64_t(std::floor(from->bill * std::pow(to->bill / from->bill, t) + 0.5));
}

double share(db::Connection& db, int who, int joining) {
    int running = joining;
    auto count = [&](const char* table, const char* condition) {
        if (db.has(table))
            running += db.value<int>(
                std::string("SELECT COUNT(*) FROM ") + table + " WHERE who = ? AND active = 1" + condition, who);
    };
    count("criminal_career", " AND COALESCE(ending, '') = ''");
    count("producer_career", " AND COALESCE(ending, '') = ''");
    count("actor_career", "");
    return running > 1 ? 1.0 / running : 1;
}

int64_t costs(db::Connection& db, int who, bool joining) {
    return int64_t(std::floor(double(weeklyBill(double(career::record(db, who).cash))) * share(db, who, joining)));
}

SettleResult settleCash(int64_t cash, int64_t debt, int64_t bill) {
    debt = std::max<int64_t>(0, debt);
    bill = std::max<int64_t>(0, bill);
    SettleResult result;
    result.debtPaid = std::min(debt, std::max<int64_t>(0, cash) / 4);
    cash -= result.debtPaid;
    result.billPaid = std::min(bill, std::max<int64_t>(0, cash));
    result.unpaid = bill - result.billPaid;
    result.cash = cash - result.billPaid;
    result.debt = debt - result.debtPaid + result.unpaid;
    return result;
}

int nextHeat(int heat, bool active, bool unpaid) {
    return std::clamp(heat + (unpaid ? 10 : 0) - (active ? 0 : 5), 0, 100);
}

} // namespace game::sidecareer
