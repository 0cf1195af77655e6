/*
 * Keeps a person's sentence, parole, record and open case in four tables, where a new row replaces
 * the old one by delete and insert. They meet in openCase: an arrest ends the parole, drops the
 * older case and notes from the record whether the person was a fugitive. hearingDue goes by the
 * week that recordHearing stored, so a hearing has to be recorded or the next check finds it due
 * again.
 */
#include "justice/prison/store.h"

#include "career/news.h"
#include "career/record.h"
#include "career/week/notices.h"
#include "core/db/transaction.h"
#include "justice/prison/strings.h"
#include "world/band/store.h"

#include <algorithm>

namespace game::prison::store {

int now(db::Connection& db, int who) {
    career::Record me = career::record(db, who);
    return me.exists() ? me.abs() : 0;
}

// ---- the sentence

std::optional<PrisonSentence> sentence(db::Connection& db, int who) {
    return db.row<PrisonSentence>("SELECT total, crime, life, last FROM prison WHERE who = ?", who);
}

bool life(db::Connection& db, int who) { return sentence(db, who).value_or(PrisonSentence{}).life; }

void endSentence(db::Connection& db, int who) { db.exec("DELETE FROM prison WHERE who = ?", who); }

void setSentence(db::Connection& db, int who, int total, int crime, bool life) {
    // Whoever sits already is no news.
    int since = db.row<int>("SELECT since FROM prison WHERE who = ?", who).value_or(now(db, who));
    // Only after since is read, because the start goes with the old row and the new sentence keeps
    // it. last begins again at 0, so earlier hearings don't hold up the next one.
    endSentence(db, who);
    db.exec("INSERT INTO prison (who, total, crime, life, last, since) "
            "VALUES (?, ?, ?, ?, 0, ?)",
            who, total, crime, life, since);
}

bool hearingDue(db::Connection& db, int who, int nowAbs) {
    constexpr int WEEKS_APART = 4,
                  NEVER = 48; // older saves kept the week of the year: that isn't a hearing
    std::optional<PrisonSentence> served = sentence(db, who);
    if (!served || served->life) return false;
    career::Record me = career::record(db, who);
    // Half has to be served: of a total of 80, 40 weeks left will do and 41 won't.
    if (!me.jailed() || served->total < 2 * me.out) return false;
    // A hearing in week 300 allows the next one from 304 on.
    return served->last <= NEVER || nowAbs - served->last >= WEEKS_APART;
}

void recordHearing(db::Connection& db, int who, int abs) {
    db.exec("UPDATE prison SET last = ? WHERE who = ?", abs, who);
}

// ---- parole

int paroleWeeks(db::Connection& db, int who) {
    return std::max(0, db.value<int>("SELECT weeks FROM parole WHERE who = ?", who));
}

void endParole(db::Connection& db, int who) { db.exec("DELETE FROM parole WHERE who = ?", who); }

// Replaces a running parole; 0 weeks or less just ends it.
void startParole(db::Connection& db, int who, int weeks) {
    endParole(db, who);
    if (weeks > 0) db.exec("INSERT INTO parole (who, weeks, total) VALUES (?, ?, ?)", who, weeks, weeks);
}

// Takes one week off and returns what is left. The last week deletes the row, so a count of 1
// gives 0, and a count of 0 gives 0 again.
int tickParole(db::Connection& db, int who) {
    int left = paroleWeeks(db, who) - 1;
    if (left <= 0)
        endParole(db, who);
    else
        db.exec("UPDATE parole SET weeks = ? WHERE who = ?", left, who);
    return std::max(0, left);
}

// A total of 96 weeks gives 12, 20 gives the least of 4, and 400 the most of 26.
int paroleFor(int total) { return std::clamp(total / 8, 4, 26); }

// ---- the record

PrisonRecord record(db::Connection& db, int who) {
    // A missing table reads like a missing row: a record with its defaults.
    if (!db.has("prison_record")) return {};
    return db
        .row<PrisonRecord>("SELECT convictions, escapes, attempts, cooldownUntil, fugitiveUntil, fugitiveLife, "
                           "fugitiveLeft FROM prison_record WHERE who = ?",
                           who)
        .value_or(PrisonRecord{});
}

// Writes the whole record. Start from record() and change that, or the fields left out fall back
// to their defaults.
void saveRecord(db::Connection& db, int who, const PrisonRecord& record) {
    db.exec("DELETE FROM prison_record WHERE who = ?", who);
    db.exec("INSERT INTO prison_record (who, convictions, escapes, attempts, cooldownUntil, fugitiveUntil, "
            "fugitiveLife, fugitiveLeft) "
            "VALUES (?, ?, ?, ?, ?, ?, ?, ?)",
            who, record.convictions, record.escapes, record.attempts, record.cooldownUntil, record.fugitiveUntil,
            record.fugitiveLife, record.fugitiveLeft);
}

// ---- the case

std::optional<PrisonCase> pendingCase(db::Connection& db, int who) {
    if (!db.has("prison_case")) return {};
    // A case stored without a crime reads as crime 2.
    return db.row<PrisonCase>("SELECT COALESCE(crime, 2), risk, revoked, fugitive FROM prison_case WHERE who = ?",
                              who);
}

void openCase(db::Connection& db, int who, int crime, int risk) {
    // One transaction, so that the parole can't end without the case that follows from it.
    db::transaction::run(db, [&] {
        career::Record me = career::record(db, who);
        if (!me.alive()) return; // the dead have no judge
        // Has to be read before endParole deletes the row, since the new case stores it.
        bool revoked = paroleWeeks(db, who) > 0;
        if (revoked) {
            endParole(db, who);
            week::notify(db, who, strings::PAROLE_REVOKED);
        }
        closeCase(db, who);
        db.exec("INSERT INTO prison_case (who, crime, risk, revoked, fugitive) "
                "VALUES (?, ?, ?, ?, ?)",
                who, crime, risk, revoked, record(db, who).fugitive());
        career::report(db, who, me.year, me.week, "court", strings::ARREST_NEWS(band::store::billed(db, who)));
    });
}

void closeCase(db::Connection& db, int who) {
    if (db.has("prison_case")) db.exec("DELETE FROM prison_case WHERE who = ?", who);
}

} // namespace game::prison::store
