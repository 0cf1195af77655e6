// The bank, the staff and the licences of a career.
#pragma once

#include "business/business/staff.h"
#include "core/outcome.h"

#include <optional>
#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::business::store {

// ---- the bank

struct BankState {
    int64_t cash = 0;
    double balance = 0;               // owed
    int64_t limit = 0, available = 0; // that the bank lends; and what is left of it
    int64_t interest = 0;             // next week's
    bool banned = false;              // no credit after a bankruptcy
    int64_t yearly = 0;               // profit, of the last year or of this one so far
    struct Tax {
        int64_t tax = 0, profit = 0;
        int year = 0;
    };
    std::optional<Tax> lastTax; // the last one that there was to pay
};
BankState bank(db::Connection&, int who);
int64_t interest(db::Connection&, int who, double owed); // that a week adds to it
int64_t wealthTax(db::Connection&, int who);             // of a week, as things stand
// On what the year has brought so far.
std::optional<BankState::Tax> incomeTax(db::Connection&, int who, int year);
// Cash that was set to another amount, where a career may do so: what is given isn't earned.
void given(db::Connection&, int who, int64_t before, int64_t now);
Outcome borrow(db::Connection&, int who, int64_t amount);
Outcome repay(db::Connection&, int who, int64_t amount); // at most what is owed

// ---- licences

struct SyncOffer {
    int64_t id = 0;
    int kind = 0; // from 1
    int64_t song = 0;
    std::string title;
    int64_t pay = 0, mine = 0; // the fee, and the artist's part of it
    int weeksLeft = 0;
    std::string_view name() const; // of the kind
};
std::vector<SyncOffer> offers(db::Connection&, int who); // newest first
Outcome accept(db::Connection&, int who, int64_t offer);
Outcome decline(db::Connection&, int who, int64_t offer);

// ---- staff

struct StaffRole {
    const staff::Role* role = nullptr;
    int level = 0;                   // 0: not hired
    int64_t salary = 0;              // a week; while not hired, what level 1 asks
    std::optional<int64_t> nextCost; // nothing at the top
};
std::vector<StaffRole> staff(db::Connection&, int who);
int64_t salaries(db::Connection&, int who, int tierScore);     // of all, a week
Outcome hire(db::Connection&, int who, std::string_view role); // or to the next level
Outcome fire(db::Connection&, int who, std::string_view role);

} // namespace game::business::store
