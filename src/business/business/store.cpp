#include "business/business/store.h"

#include "business/business/schema.h"
#include "business/business/sync.h"
#include "business/business/tax.h"
#include "business/contracts/store.h"
#include "business/solvency/store.h"
#include "business/stocks/store.h"
#include "career/pay.h"
#include "career/purse.h"
#include "career/week/state.h"
#include "core/db/transaction.h"
#include "core/difficulty/effects.h"
#include "core/numbers.h"
#include "core/time/calendar.h"
#include "engine/base/utf8.h"

#include <algorithm>
#include <cmath>
#include <map>

namespace game::business::store {

using functions::dollars;

int64_t interest(db::Connection& db, int who, double owed) {
    return solvency::model::weeklyInterest(owed, difficulty::profiles::get(career::record(db, who).level).upkeep);
}

int64_t wealthTax(db::Connection& db, int who) {
    constexpr int64_t FREE = 5000;
    int64_t cash = career::record(db, who).cash;
    return cash > FREE ? int64_t(std::floor(double(cash) * 0.0025)) : 0;
}

std::optional<BankState::Tax> incomeTax(db::Connection& db, int who, int year) {
    auto loan = db.row<double, double>("SELECT borrowedYear, repaidYear FROM loan WHERE who = ?", who);
    auto before = db.row<int64_t, std::optional<double>>(
        "SELECT cashEnd, invested FROM tax_log WHERE who = ? ORDER BY rowid DESC LIMIT 1", who);
    if (!loan || !before) return {};

    // Borrowed money is no profit, and repaying it no loss. What went into papers was earned all the same. Saves of
    // before don't say how much that was a year ago: then it is what was bought before and is still there.
    auto [borrowed, repaid] = *loan;
    auto [cash, papers] = *before;
    career::Record me = career::record(db, who);
    double profit = double(me.cash - cash) - borrowed + repaid + stocks::store::invested(db, who).all() -
                    (papers ? *papers : stocks::store::invested(db, who, time::calendar::absWeek(year, 1)).all());
    double tax = double(tax::tax(profit, 1, difficulty::profiles::get(me.level).topTax));
    return BankState::Tax{int64_t(difficulty::effects::tax(tax)), int64_t(std::floor(profit)), year};
}

void given(db::Connection& db, int who, int64_t before, int64_t now) {
    // The year's profit stays, as far as it is still there.
    db.exec("UPDATE tax_log SET cashEnd = ?2 - MIN(?1 - cashEnd, ?2) WHERE rowid = (SELECT MAX(rowid) FROM tax_log "
            "WHERE who = ?3)",
            before, now, who);
}

BankState bank(db::Connection& db, int who) {
    career::Record me = career::record(db, who);
    BankState state{.cash = me.cash, .balance = db.value<double>("SELECT balance FROM loan WHERE who = ?", who)};
    state.banned = solvency::store::banned(db, who);
    state.limit = state.banned ? 0 : solvency::store::limit(db, who);
    state.available = std::max<int64_t>(0, int64_t(std::floor(double(state.limit) - state.balance)));
    state.interest = interest(db, who, state.balance);
    state.lastTax = db.row<BankState::Tax>(
        "SELECT tax, profit, year FROM tax_log WHERE who = ? AND tax > 0 ORDER BY rowid DESC LIMIT 1", who);
    state.yearly = db.value<int64_t>("SELECT profit FROM tax_log WHERE who = ? ORDER BY rowid DESC LIMIT 1", who);
    if (auto now = incomeTax(db, who, me.year)) state.yearly = std::max(state.yearly, now->profit);
    return state;
}

Outcome borrow(db::Connection& db, int who, int64_t amount) {
    return db::transaction::run(db, [&]() -> Outcome {
        if (amount <= 0 || amount > bank(db, who).available) return refuse("THE BANK SAYS NO");
        purse::earn(db, who, amount);
        db.exec("UPDATE loan SET balance = balance + ?1, borrowedYear = borrowedYear + ?1 WHERE who = ?2", amount,
                who);
        return done("BORROWED " + dollars(amount));
    });
}

Outcome repay(db::Connection& db, int who, int64_t amount) {
    return db::transaction::run(db, [&]() -> Outcome {
        // Interest comes in whole dollars, so nothing is left over.
        amount = std::min(amount, int64_t(std::floor(bank(db, who).balance)));
        if (amount <= 0) return refuse("NOTHING TO REPAY");
        if (Outcome paid = purse::pay(db, who, {.cash = amount}); !paid) return paid;
        db.exec("UPDATE loan SET balance = balance - ?1, repaidYear = repaidYear + ?1 WHERE who = ?2", amount, who);
        return done("REPAID " + dollars(amount));
    });
}

std::string_view SyncOffer::name() const { return sync::KINDS.at(size_t(kind - 1)).name; }

std::vector<SyncOffer> offers(db::Connection& db, int who) {
    auto share = contracts::store::shares(db, who);
    std::vector<SyncOffer> offers;
    for (auto& [id, kind, song, title, pay, weeksLeft, label] :
         db.rows<int64_t, int, int64_t, std::string, int64_t, int, int64_t>(
             "SELECT offer.id, kind, song, COALESCE(title, ''), pay, weeksLeft, COALESCE(label, 0) FROM offer JOIN "
             "songs ON songs.id = song AND songs.who = offer.who WHERE offer.who = ? ORDER BY offer.id DESC",
             who)) {
        int64_t mine = label == 0 ? pay : int64_t(std::floor(double(pay) * share(label)));
        offers.push_back({id, kind, song, title, pay, mine, weeksLeft});
    }
    return offers;
}

Outcome accept(db::Connection& db, int who, int64_t id) {
    return db::transaction::run(db, [&]() -> Outcome {
        std::vector<SyncOffer> open = offers(db, who);
        auto offer = std::ranges::find(open, id, &SyncOffer::id);
        if (offer == open.end()) return refuse("OFFER GONE");
        purse::earn(db, who, offer->mine);
        if (!db.exec("UPDATE song_state SET heat = heat + ? WHERE who = ? AND kind = 'song' AND id = ?", sync::HEAT,
                     who, offer->song))
            db.exec("INSERT INTO song_state (who, kind, id, heat, peak, evergreen, plWeeks, plMult, noise) "
                    "VALUES (?, 'song', ?, ?, 0, 0, 0, 1, 0)",
                    who, offer->song, sync::HEAT);
        db.exec("INSERT INTO stream_event (who, id, year, week, kind, ref, text) "
                "SELECT who, NULL, year, week, 'resurgence', ?, ? FROM data WHERE who = ?",
                offer->song,
                offer->title + (offer->name() == "ADVERT" ? " is in an " : " is in a ") +
                    engine::utf8::lower(std::string(offer->name())),
                who);
        db.exec("DELETE FROM offer WHERE id = ?", id);
        return done("SIGNED: +" + dollars(offer->mine));
    });
}

Outcome decline(db::Connection& db, int who, int64_t offer) {
    db.exec("DELETE FROM offer WHERE who = ? AND id = ?", who, offer);
    return done("DECLINED");
}

std::vector<StaffRole> staff(db::Connection& db, int who) {
    int score = week::state::tierScore(db, who);
    std::vector<StaffRole> board;
    for (const staff::Role& role : staff::ROLES) {
        int level = schema::level(db, who, role.key);
        StaffRole view{&role, level, staff::salary(role, std::max(level, 1), score)};
        if (level < staff::MAX_LEVEL) view.nextCost = staff::hireCost(role, level + 1, score);
        board.push_back(view);
    }
    return board;
}

int64_t salaries(db::Connection& db, int who, int tierScore) {
    int64_t sum = 0;
    for (const staff::Role& role : staff::ROLES)
        sum += staff::salary(role, schema::level(db, who, role.key), tierScore);
    return sum;
}

Outcome hire(db::Connection& db, int who, std::string_view key) {
    const staff::Role* role = staff::find(key);
    if (!role) return refuse("NOBODY LIKE THAT");
    Outcome hired = db::transaction::run(db, [&]() -> Outcome {
        int level = schema::level(db, who, key);
        if (level >= staff::MAX_LEVEL) return refuse("ALREADY THE BEST");
        if (Outcome paid =
                purse::pay(db, who, {.cash = staff::hireCost(*role, level + 1, week::state::tierScore(db, who))});
            !paid)
            return paid;
        if (level > 0) {
            db.exec("UPDATE staff SET level = level + 1 WHERE who = ? AND role = ?", who, key);
            return done("UPGRADED");
        }
        db.exec("INSERT INTO staff (who, role, level, sinceAbs) "
                "VALUES (?, ?, 1, ?)",
                who, key, career::record(db, who).abs());
        return done("HIRED");
    });
    schema::refresh(db, who);
    return hired;
}

Outcome fire(db::Connection& db, int who, std::string_view role) {
    db.exec("DELETE FROM staff WHERE who = ? AND role = ?", who, role);
    schema::refresh(db, who);
    return done("LET GO");
}

} // namespace game::business::store
