// From a case to a sentence, with all that a sentence ends.
#pragma once

#include "justice/prison/sentence.h"
#include "justice/prison/store.h"

namespace game::prison::convict {

struct CourtCharge {
    int crime = 0, risk = 0, priors = 0;
    int months = 0; // asked for
    int weeks = 0;  // the same, with what a fugitive still owes
    bool life = false, revoked = false, fugitive = false;
};
CourtCharge charge(db::Connection&, int who, const store::PrisonCase&);

struct VerdictResult {
    sentence::Verdict::Kind verdict = sentence::Verdict::FREE;
    int weeks = 0;         // written
    std::string text;      // what it says in large letters
    bool returned = false; // not guilty, and an older sentence still has to be served
};
// Writes the outcome and closes the case.
VerdictResult resolve(db::Connection&, int who, const store::PrisonCase&, const sentence::Verdict&);

// Sends somebody to prison; answers the weeks. Who sits already never gets less than what is left.
int writeSentence(db::Connection&, int who, int weeks, int crime, bool life, bool keepPopularity = false);

int scaled(db::Connection&, int who, int weeks); // by the career's difficulty
int owed(db::Connection&, int who);              // by a fugitive: what was left, and a penalty

} // namespace game::prison::convict
