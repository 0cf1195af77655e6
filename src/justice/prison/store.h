// What the state knows about a career: the sentence that is served, a parole, the record, and the case that waits
// for its court.
#pragma once

#include <optional>

namespace game::db {
class Connection;
}

namespace game::prison::store {

int now(db::Connection&, int who); // the save's absolute week

// ---- the sentence

struct PrisonSentence {
    int total = 0; // weeks
    int crime = 0;
    bool life = false;
    int last = 0; // week of the last parole hearing
};
std::optional<PrisonSentence> sentence(db::Connection&, int who);
bool life(db::Connection&, int who);
void setSentence(db::Connection&, int who, int total, int crime, bool life);
void endSentence(db::Connection&, int who);
bool hearingDue(db::Connection&, int who, int nowAbs);
void recordHearing(db::Connection&, int who, int abs);

// ---- parole

int paroleWeeks(db::Connection&, int who); // left
void startParole(db::Connection&, int who, int weeks);
void endParole(db::Connection&, int who);
int tickParole(db::Connection&, int who); // a week of it; answers how many are left
int paroleFor(int total);                 // what follows a sentence of so many weeks

// ---- the record

struct PrisonRecord {
    int convictions = 0, escapes = 0, attempts = 0;
    int cooldownUntil = 0; // weeks: of the next attempt to escape,
    int fugitiveUntil = 0; // and of the end of the manhunt
    bool fugitiveLife = false;
    int fugitiveLeft = 0; // weeks that a fugitive still owes
    bool fugitive() const { return fugitiveUntil > 0; }
};
PrisonRecord record(db::Connection&, int who);
void saveRecord(db::Connection&, int who, const PrisonRecord&);

// ---- the case that waits for its court

struct PrisonCase {
    int crime = 0, risk = 0; // risk of the job, in percent
    bool revoked = false;    // the arrest ended a parole,
    bool fugitive = false;   // or a flight
};
std::optional<PrisonCase> pendingCase(db::Connection&, int who);
void openCase(db::Connection&, int who, int crime, int risk); // in place of one that is open
void closeCase(db::Connection&, int who);

} // namespace game::prison::store
