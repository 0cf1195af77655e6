// How a career stands with the bank that it owes, and what the bank takes.
#pragma once

#include "business/solvency/model.h"

namespace game::db {
class Connection;
}

namespace game::solvency {

namespace schema {
inline bool enabled = false;
void ensure(db::Connection&, int who);
} // namespace schema

namespace store {

struct State {
    int weeksRed = 0, bankruptUntil = 0, bankruptcies = 0;
};
State state(db::Connection&, int who);
bool banned(db::Connection&, int who);         // gets no credit
double loan(db::Connection&, int who);         // what is left to repay
int64_t limit(db::Connection&, int who);       // the most the bank lends, but for a ban
std::string warning(db::Connection&, int who); // what comes next, or that they are bankrupt; empty for the others

std::vector<model::Asset> assets(db::Connection&, int who); // all that the bank can sell; what is worn stays
void sell(db::Connection&, int who, const model::Asset&, int abs);
void bankrupt(db::Connection&, int who, int abs, int64_t debt); // a new start, which the fans don't forget

// An own label isn't run at the bank's expense for years: the third bankruptcy within one ban closes it.
bool labelAtRisk(db::Connection&, int who);       // whether the next one would
std::string closeLabel(db::Connection&, int who); // its name, or "" where it can't be closed

} // namespace store
} // namespace game::solvency
