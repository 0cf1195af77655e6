// The criminal's career: joining it, jobs, people, a district and what comes up.
#pragma once

#include "core/outcome.h"
#include "justice/criminal_career/model.h"

namespace game::db {
class Connection;
}

namespace game::criminal_career::store {

using model::CrewMember;

struct CriminalCareerRecord {
    bool active = false;
    int xp = 0, crimes = 0, arrests = 0, hits = 0;
    int64_t debt = 0;
    int heat = 0;        // 0 to 100
    bool worked = false; // a job or another crime this week
    std::string path = "hustler";
    bool organization = false, territory = false;
    int investigations = 0; // 0 to 100
    std::string ending;     // why it is over for good
    int weeksActive = 0, reputation = 0;
    std::string lastEvent;
    int pathChangeXp = 0;

    bool running() const { return active && ending.empty(); }
    bool wanted() const { return heat > 0 || investigations > 0; }
};
CriminalCareerRecord read(db::Connection&, int who);
std::vector<CrewMember> crew(db::Connection&, int who); // also who is in prison or has left

struct BoardJob {
    int slot = 0;
    const catalog::Job* job = nullptr;
    int64_t cash = 0;
};
std::vector<BoardJob> jobs(db::Connection&, int who);

// ---- the career

Outcome join(db::Connection&, int who, std::string_view path);
Outcome changePath(db::Connection&, int who, std::string_view path);
Outcome leave(db::Connection&, int who);
void record(db::Connection&, int who, const std::string& outcome, bool killing); // "success" or "arrest"
void endCareer(db::Connection&, int who, const std::string& reason);             // for good
void closeInvestigation(db::Connection&, int who);                               // a court has judged it

// ---- people and ground

constexpr int64_t signOn(int64_t pay) { return 2'500 + pay; }
Outcome recruit(db::Connection&, int who, int member);
Outcome assignCrew(db::Connection&, int who, int member); // or sends them home again
Outcome claimTerritory(db::Connection&, int who);
Outcome bribe(db::Connection&, int who);

// ---- work

void generateJobs(db::Connection&, int who, int week);
struct JobOutcome : Outcome {
    bool success = false, arrested = false;
    int64_t reward = 0;
};
JobOutcome takeJob(db::Connection&, int who, int slot, catalog::Approach);

// ---- decisions

const catalog::Event* currentEvent(db::Connection&, int who); // nullptr for none
void generateEvent(db::Connection&, int who, int week);
Outcome resolveEvent(db::Connection&, int who, std::string_view choice);

} // namespace game::criminal_career::store
