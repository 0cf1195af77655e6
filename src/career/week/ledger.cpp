#include "career/week/ledger.h"

#include "career/fee.h"
#include "career/purse.h"
#include "core/db/connection.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <span>

namespace game::week::ledger {

namespace {

enum Side { REVENUE = 1, SPENDING = -1, CARRIED = 0, OWED = 2 };
constexpr int BEFORE = 10; // times the side: of a week before this one

// The order of the lines; one that isn't named here stands below them.
constexpr std::string_view REVENUES[] = {"VIEWS",
                                         "RECORD SALES",
                                         "MERCH",
                                         "CRIMINAL TERRITORY",
                                         "PRODUCER",
                                         "ACTING",
                                         "COLLABORATIONS",
                                         "VIDEOS (UTUBE ADS)",
                                         "VIDEOS (MUZIKTV)",
                                         "BRAND DEALS",
                                         "EXCLUSIVE",
                                         "YOUR LABEL",
                                         "RENT",
                                         "DIVIDENDS",
                                         "OPTIONS",
                                         "BONDS REPAID",
                                         "SOLD BY THE BANK",
                                         "DEBT WRITTEN OFF"};
constexpr std::string_view SPENDINGS[] = {"VEHICLES",
                                          "REAL ESTATE",
                                          "MERCH",
                                          "PRESSING OF RECORDS",
                                          "VIDEO SHOOTS",
                                          "COACH",
                                          "HEALTH",
                                          "LOVE & FAMILY",
                                          "BAND",
                                          "CRIMINAL OPERATIONS",
                                          "CREW & TERRITORY",
                                          "POLICE RAID",
                                          "PRODUCER STUDIO",
                                          "ACTOR'S ENTOURAGE",
                                          "COLLABORATION PARTNERS",
                                          "LABEL FINE",
                                          "YOUR LABEL",
                                          "DISTRIBUTOR",
                                          "STAFF",
                                          "LIFESTYLE",
                                          "WEALTH TAX",
                                          "INCOME TAX",
                                          "BANK FINE",
                                          "SECURITIES FINE"};

void book(db::Connection& db, int who, Side side, std::string_view line, int64_t amount) {
    if (amount == 0) return;
    purse::earn(db, who, side * amount);
    if (db.exec("UPDATE week_money SET amount = amount + ? WHERE who = ? AND side = ? AND line = ?", amount, who,
                side, line) == 0)
        db.exec("INSERT INTO week_money (who, side, line, amount) VALUES (?, ?, ?, ?)", who, side, line, amount);
}

std::vector<Line> lines(db::Connection& db, int who, Side side) {
    std::vector<Line> lines = db.rows<Line>(
        "SELECT line, SUM(amount) FROM week_money WHERE who = ? AND side IN (?, ?) GROUP BY line HAVING SUM(amount) != 0 "
        "ORDER BY MIN(rowid)",
        who, side, BEFORE * side);
    std::span<const std::string_view> order(SPENDINGS);
    if (side == REVENUE) order = REVENUES;
    std::ranges::stable_sort(lines, {}, [&](const Line& line) { return std::ranges::find(order, line.label); });
    return lines;
}

} // namespace

void earn(db::Connection& db, int who, std::string_view line, int64_t amount) {
    book(db, who, REVENUE, line, amount);
}
void spend(db::Connection& db, int who, std::string_view line, int64_t amount) {
    book(db, who, SPENDING, line, amount);
}

void owe(db::Connection& db, int who, int64_t interest) {
    if (interest > 0)
        db.exec("INSERT INTO week_money (who, side, line, amount) "
                "VALUES (?, ?, '', ?)",
                who, OWED, interest);
}
int64_t owed(db::Connection& db, int who) {
    return db.value<int64_t>("SELECT SUM(amount) FROM week_money WHERE who = ? AND side IN (?, ?)", who, OWED,
                             BEFORE * OWED);
}

std::vector<Line> revenue(db::Connection& db, int who) { return lines(db, who, REVENUE); }
std::vector<Line> spending(db::Connection& db, int who) { return lines(db, who, SPENDING); }

static int64_t amount(db::Connection& db, int who, Side side, std::string_view line) {
    return db.value<int64_t>("SELECT amount FROM week_money WHERE who = ? AND side = ? AND line = ?", who, side,
                             line);
}
int64_t earned(db::Connection& db, int who, std::string_view line) { return amount(db, who, REVENUE, line); }
int64_t spent(db::Connection& db, int who, std::string_view line) { return amount(db, who, SPENDING, line); }

int64_t total(const std::vector<Line>& lines) {
    return std::accumulate(lines.begin(), lines.end(), int64_t(0),
                           [](int64_t sum, const Line& line) { return sum + line.amount; });
}

void open(db::Connection& db, int who) {
    db.exec("DELETE FROM week_money WHERE who = ? AND side IN (?, ?, ?)", who, REVENUE, SPENDING, OWED);
}

void carry(db::Connection& db, int who) {
    db.exec("UPDATE week_money SET side = ? * side WHERE who = ? AND side IN (?, ?, ?)", BEFORE, who, REVENUE,
            SPENDING, OWED);
    if (!carried(db, who))
        db.exec("INSERT INTO week_money (who, side, line, amount) VALUES (?, ?, '', 0)", who, CARRIED);
}

bool carried(db::Connection& db, int who) {
    return db.value<bool>("SELECT EXISTS (SELECT 1 FROM week_money WHERE who = ? AND side = ?)", who, CARRIED);
}

void forget(db::Connection& db, int who) {
    db.exec("DELETE FROM week_money WHERE who = ? AND side NOT IN (?, ?, ?)", who, REVENUE, SPENDING, OWED);
}

} // namespace game::week::ledger

int64_t game::career::fairFee(db::Connection& db, int who, double fee) {
    constexpr int64_t USUAL = 250'000; // and less is paid in full
    int64_t week = 0; // without what is paid only once, or one deal would raise the next; nor what factories make
    for (const char* line : {"VIEWS", "RECORD SALES", "VIDEOS (UTUBE ADS)", "VIDEOS (MUZIKTV)"})
        week += week::ledger::earned(db, who, line);
    return std::min(int64_t(std::floor(fee)), std::max(4 * week, USUAL));
}
