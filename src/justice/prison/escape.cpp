#include "justice/prison/escape.h"

#include "career/news.h"
#include "career/purse.h"
#include "career/record.h"
#include "career/week/notices.h"
#include "core/db/transaction.h"
#include "justice/prison/convict.h"
#include "justice/prison/schema.h"
#include "justice/prison/strings.h"
#include "world/band/store.h"

#include <algorithm>
#include <cmath>

namespace game::prison::escape {

namespace {

void removeOffers(db::Connection& db, int who, const char* types) {
    for (const char* table : {"ava_actions", "action_slot"})
        db.exec(std::string("DELETE FROM ") + table + " WHERE who = ? AND type IN (" + types + ")", who);
}

void scandal(db::Connection& db, int who, const i18n::Text& headline) {
    career::Record me = career::record(db, who);
    career::report(db, who, me.year, me.week, "scandal", headline(band::store::billed(db, who)));
}

} // namespace

bool available(db::Connection& db, int who) {
    return schema::enabled && career::record(db, who).jailed() && !store::pendingCase(db, who) &&
           store::now(db, who) >= store::record(db, who).cooldownUntil;
}

EscapeAttempt begin(db::Connection& db, int who) {
    return db::transaction::run(db, [&]() -> EscapeAttempt {
        if (!available(db, who)) return {refuse("NOT AVAILABLE")};
        if (Outcome paid = purse::pay(db, who, {.energy = ENERGY}); !paid) return {paid};
        EscapeAttempt attempt{done()};
        attempt.life = store::life(db, who);
        if (!attempt.life) attempt.failWeeks = convict::scaled(db, who, FAIL_WEEKS);
        db.exec("UPDATE data SET out = out + ? WHERE who = ?", attempt.failWeeks, who);
        db.exec("UPDATE prison SET total = total + ? WHERE who = ?", attempt.failWeeks, who);
        store::PrisonRecord record = store::record(db, who);
        record.attempts++;
        record.cooldownUntil = store::now(db, who) + COOLDOWN_WEEKS;
        store::saveRecord(db, who, record);
        removeOffers(db, who, "20");
        return attempt;
    });
}

void fail(db::Connection& db, int who, const EscapeAttempt& attempt) {
    db::transaction::run(db, [&] {
        week::notify(db, who,
                     attempt.life ? strings::CAUGHT_LIFE_LINE(COOLDOWN_WEEKS)
                                  : strings::CAUGHT_LINE(attempt.failWeeks, COOLDOWN_WEEKS));
    });
}

int manhuntWeeks(bool life, int stars) {
    double part = stars == 3 ? 0.5 : stars == 2 ? 0.75 : 1;
    return int(std::floor((life ? 104 : 26) * part + 0.5));
}

int succeed(db::Connection& db, int who, const EscapeAttempt& attempt, int stars) {
    return db::transaction::run(db, [&] {
        bool life = attempt.life || store::life(db, who);
        int weeks = manhuntWeeks(life, stars);
        store::PrisonRecord record = store::record(db, who);
        record.escapes++;
        record.cooldownUntil = 0;
        record.fugitiveUntil = store::now(db, who) + weeks;
        record.fugitiveLife = life;
        record.fugitiveLeft = life ? 0 : std::max(1, career::record(db, who).out - attempt.failWeeks);
        store::saveRecord(db, who, record);
        db.exec("UPDATE data SET jail = 0, out = 0 WHERE who = ?", who);
        store::endSentence(db, who);
        store::endParole(db, who);
        removeOffers(db, who, "9, 18, 20");
        week::notify(db, who, strings::ESCAPED_LINE(weeks), week::Weight::TRIUMPH);
        scandal(db, who, strings::ESCAPE_NEWS);
        return weeks;
    });
}

Manhunt weekly(db::Connection& db, int who, double roll) {
    store::PrisonRecord record = store::record(db, who);
    if (!schema::enabled || !record.fugitive()) return Manhunt::NONE;
    int now = store::now(db, who);
    if (record.fugitiveUntil <= now) {
        record.fugitiveUntil = record.fugitiveLeft = 0;
        record.fugitiveLife = false;
        store::saveRecord(db, who, record);
        week::notify(db, who, strings::MANHUNT_OVER, week::Weight::NEWS);
        return Manhunt::OVER;
    }
    if (roll < (record.fugitiveLife ? 0.008 : 0.02)) {
        int weeks = convict::writeSentence(db, who, convict::owed(db, who), 0, record.fugitiveLife, true);
        store::PrisonRecord caught = store::record(db, who);
        caught.cooldownUntil = now + COOLDOWN_WEEKS;
        store::saveRecord(db, who, caught);
        week::notify(db, who,
                     record.fugitiveLife ? std::string(strings::RECAPTURED_LIFE) : strings::RECAPTURED(weeks),
                     week::Weight::DANGER, "ava_actions");
        scandal(db, who, strings::RECAPTURED_NEWS);
        return Manhunt::CAUGHT;
    }
    return Manhunt::RUNNING;
}

} // namespace game::prison::escape
