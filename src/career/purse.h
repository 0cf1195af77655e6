// Cash and energy of a career. Whatever the player chooses to buy goes through `pay`; what has to be paid whatever
// the account says, such as a fine, through `owe`.
#pragma once

#include "core/outcome.h"

#include <cstdint>

namespace game::db {
class Connection;
}

namespace game::purse {

struct Bill {
    int64_t cash = 0, energy = 0;
};
// Takes all of it or nothing, and says which is missing. What is free can be had in debt, too.
Outcome pay(db::Connection&, int who, const Bill&);
Outcome afford(db::Connection&, int who, const Bill&); // the same answer without paying

void earn(db::Connection&, int who, int64_t cash);
void earn(db::Connection&, int who, const Bill& gift);
void owe(db::Connection&, int who, int64_t cash); // may lead into debt
void owe(db::Connection&, int who, const Bill&);

} // namespace game::purse
