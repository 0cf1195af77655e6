// The week's books: what the weekly run earns and costs, line by line, as SUMMARY shows it. Each amount moves the
// cash and is written down in one go, so that both agree to the dollar. The lines stay in the save until the next
// week.
//
//     totals.earn("PRODUCER", fee);      // in a weekly part
//     totals.spend("BAND", wages);
//     week::ledger::spend(db, who, "BAND", wages);      // the same, where there are no totals at hand
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::week::ledger {

void earn(db::Connection&, int who, std::string_view line, int64_t amount);  // a loss below 0
void spend(db::Connection&, int who, std::string_view line, int64_t amount); // may lead into debt
void owe(db::Connection&, int who, int64_t interest);            // that a loan has grown by: told, and not paid yet
int64_t earned(db::Connection&, int who, std::string_view line); // this week
int64_t spent(db::Connection&, int who, std::string_view line);

// What SUMMARY tells, in its order: of all weeks that were played in one go.
struct Line {
    std::string label; // in English
    int64_t amount = 0;
};
std::vector<Line> revenue(db::Connection&, int who);
std::vector<Line> spending(db::Connection&, int who);
int64_t total(const std::vector<Line>&);
int64_t owed(db::Connection&, int who);

void open(db::Connection&, int who); // a new week, without lines

// Where several weeks are played in one go, nobody reads anything before the last one has ended.
void carry(db::Connection&, int who);   // this week's lines, before the next one opens
bool carried(db::Connection&, int who); // there were weeks before this one
void forget(db::Connection&, int who);  // SUMMARY has been read

} // namespace game::week::ledger
