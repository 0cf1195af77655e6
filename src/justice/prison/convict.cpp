#include "justice/prison/convict.h"

#include "career/job.h"
#include "career/news.h"
#include "career/offer.h"
#include "career/record.h"
#include "career/week/notices.h"
#include "core/db/transaction.h"
#include "core/difficulty/effects.h"
#include "justice/criminal_career/store.h"
#include "justice/prison/strings.h"
#include "world/band/store.h"
#include "world/tours/store.h"

#include <algorithm>
#include <cmath>

namespace game::prison::convict {

using sentence::LIFE_WEEKS, sentence::Verdict;

int scaled(db::Connection& db, int who, int weeks) {
    return int(difficulty::effects::sentence(career::record(db, who).level, weeks));
}

int owed(db::Connection& db, int who) {
    constexpr int PENALTY_WEEKS = 26;
    return store::record(db, who).fugitiveLeft + scaled(db, who, PENALTY_WEEKS);
}

CourtCharge charge(db::Connection& db, int who, const store::PrisonCase& case_) {
    store::PrisonRecord record = store::record(db, who);
    CourtCharge charge{.crime = case_.crime,
                       .risk = case_.risk,
                       .priors = record.convictions,
                       .months = sentence::months(case_.crime, case_.risk, record.convictions),
                       .life = sentence::isLife(case_.crime, case_.risk, record.convictions) ||
                               (case_.fugitive && record.fugitiveLife),
                       .revoked = case_.revoked,
                       .fugitive = case_.fugitive};
    if (case_.revoked) charge.months = std::min(sentence::MOST_MONTHS, charge.months * 3 / 2);
    charge.weeks =
        charge.life ? LIFE_WEEKS : scaled(db, who, charge.months * 4) + (case_.fugitive ? owed(db, who) : 0);
    return charge;
}

VerdictResult resolve(db::Connection& db, int who, const store::PrisonCase& case_, const Verdict& verdict) {
    VerdictResult result = db::transaction::run(db, [&]() -> VerdictResult {
        store::closeCase(db, who);
        career::Record me = career::record(db, who);
        if (!me.alive()) return {};
        if (verdict.kind == Verdict::FREE && !case_.fugitive) return {.returned = me.jailed()};
        // Who is acquitted goes back for what was fled from, and for nothing else.
        bool life = verdict.kind == Verdict::FREE ? store::record(db, who).fugitiveLife
                                                  : verdict.kind == Verdict::LIFE || charge(db, who, case_).life;
        int weeks = LIFE_WEEKS;
        if (!life) {
            weeks = verdict.kind == Verdict::FREE ? 0 : scaled(db, who, verdict.months * 4);
            if (case_.fugitive) weeks += owed(db, who);
        }
        weeks = writeSentence(db, who, weeks, case_.crime, life);
        return {.verdict = store::life(db, who) ? Verdict::LIFE : Verdict::TIME,
                .weeks = weeks,
                .returned = verdict.kind == Verdict::FREE};
    });
    auto text = [&]() -> std::string {
        if (result.verdict == Verdict::FREE) return strings::NOT_GUILTY;
        return result.verdict == Verdict::LIFE ? std::string(strings::LIFE) : sentence::weeksText(result.weeks);
    };
    db::transaction::run(db, [&] {
        week::notify(db, who, result.verdict == Verdict::FREE ? text() : strings::SENTENCED + (": " + text()),
                     week::Weight::NEWS);
        career::Record me = career::record(db, who);
        if (!result.returned)
            career::report(db, who, me.year, me.week, "court",
                           (result.verdict == Verdict::FREE ? strings::ACQUITTAL_NEWS
                            : result.verdict == Verdict::LIFE
                                ? strings::LIFE_NEWS
                                : strings::SENTENCE_NEWS)(band::store::billed(db, who)));
    });
    result.text = text();
    return result;
}

int writeSentence(db::Connection& db, int who, int weeks, int crime, bool life, bool keepPopularity) {
    return db::transaction::run(db, [&] {
        career::Record me = career::record(db, who);
        if (!me.alive()) return 0;
        life = life || store::life(db, who);
        weeks = life ? LIFE_WEEKS : std::max({1, weeks, me.jailed() ? me.out : 0});

        constexpr int MOST_TALKED_OF = 50; // weeks
        double fame = keepPopularity ? 1 : life ? 1.5 : 1 + std::min(weeks, MOST_TALKED_OF) * 0.01;
        tours::store::cutShort(db, who);
        career::setJob(db, who, {});
        db.exec("UPDATE data SET jail = 1, out = ?, crimePoints = crimePoints + 0.2 WHERE who = ?", weeks, who);
        career::scalePopularity(db, who, fame);
        store::setSentence(db, who, weeks, crime, life);
        store::PrisonRecord record = store::record(db, who);
        record.convictions++;
        record.fugitiveUntil = record.fugitiveLeft = 0;
        record.fugitiveLife = false;
        store::saveRecord(db, who, record);
        store::endParole(db, who);

        db.exec("DELETE FROM ava_actions WHERE who = ? AND type > ?", who, career::offer::PAYMENT);
        db.exec("DELETE FROM action_slot WHERE who = ? AND type > ?", who, career::offer::PAYMENT);
        if (crime == sentence::ORGANIZED) criminal_career::store::closeInvestigation(db, who);
        if (life && criminal_career::store::read(db, who).active)
            criminal_career::store::endCareer(db, who, "life sentence");
        return weeks;
    });
}

} // namespace game::prison::convict
