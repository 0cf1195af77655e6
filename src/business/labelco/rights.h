// Who owns the masters of the player's songs, and what a label takes besides: the rules of rights deals, and the
// way to buy the masters back.
#pragma once

#include "core/outcome.h"

#include <cstdint>
#include <optional>
#include <set>
#include <string>
#include <vector>

namespace game {
struct WeekState;
namespace db {
class Connection;
}
} // namespace game

namespace game::labelco::rights {

// The contract that runs now.
struct Contract {
    int64_t id = 0;
    std::string label, key; // of its terms
    double share = 0;
};
std::optional<Contract> active(db::Connection&, int who);
void onSign(db::Connection&, int who, int64_t contract); // a rights deal begins

double cut360(db::Connection&, int who);
// What the player keeps of a week of touring or of a brand's money.
int64_t take(db::Connection&, int who, double amount);

std::set<int64_t> bought(db::Connection&, int who); // songs whose masters the player has bought back
std::set<int64_t> owned(db::Connection&, int who);  // songs whose pay the player keeps in full
void count(db::Connection&, int who, int64_t labelPart, int64_t playerPart); // of a week, for the statement

struct Master {
    int64_t song = 0;
    std::string title, label;
    bool owned = false;
    int64_t price = 0;
    bool heard = true; // for a week, which is what its price comes from
    bool canBuy = false;
};
std::vector<Master> masters(db::Connection&, int who); // newest first
Outcome buyMaster(db::Connection&, int who, int64_t song);

void week(db::Connection&, int who, const WeekState&); // licences that run out, and the statement of four weeks

} // namespace game::labelco::rights
