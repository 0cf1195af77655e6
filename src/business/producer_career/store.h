// The producer's career: joining it, commissions, people, the studio and what comes up.
#pragma once

#include "business/producer_career/model.h"
#include "core/outcome.h"

namespace game::db {
class Connection;
}

namespace game::producer_career {

namespace schema {
inline bool enabled = false;
void ensure(db::Connection&, int who);
} // namespace schema

namespace store {

using model::CareerRecord, model::CatalogEntry, model::StaffMember;

CareerRecord read(db::Connection&, int who);
std::vector<StaffMember> staff(db::Connection&, int who, bool all = false); // or only who is there
std::vector<CatalogEntry> catalog(db::Connection&, int who);                // what was delivered, oldest first

struct Commission {
    int slot = 0;
    const catalog::Job* job = nullptr;
    int64_t pay = 0;
    std::string artist, genre;
    int weeksLeft = 0;
    double progress = 0;
};
std::vector<Commission> board(db::Connection&, int who);       // to be had this week
std::vector<Commission> productions(db::Connection&, int who); // in the works

// What arrives of a fee or a royalty in a career of this difficulty.
int64_t payout(double level, double amount);

// ---- the career
Outcome join(db::Connection&, int who, std::string_view path);
Outcome changePath(db::Connection&, int who, std::string_view path);
Outcome leave(db::Connection&, int who);
void endCareer(db::Connection&, int who, const std::string& reason); // for good

// ---- work
void generateJobs(db::Connection&, int who); // the week's board
int sessionLimit(db::Connection&, int who);
Outcome takeJob(db::Connection&, int who, int slot);

// ---- people and studio
constexpr int64_t signOn(int64_t pay) { return 2'000 + pay; }
Outcome recruit(db::Connection&, int who, int member);
Outcome fire(db::Connection&, int who, int member);
Outcome buyGear(db::Connection&, int who);
Outcome claimDeal(db::Connection&, int who); // with a publisher
Outcome publicist(db::Connection&, int who);

// ---- decisions
const catalog::Event* currentEvent(db::Connection&, int who); // nullptr for none
void generateEvent(db::Connection&, int who, int week);
int64_t outright(double level, double quality); // what a label pays for a production
Outcome resolveEvent(db::Connection&, int who, std::string_view choice);

} // namespace store
} // namespace game::producer_career
