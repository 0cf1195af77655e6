#include "character/death/store.h"

#include "business/actor_career/store.h"
#include "business/producer_career/store.h"
#include "career/chapters.h"
#include "career/news.h"
#include "career/offer.h"
#include "career/record.h"
#include "character/death/strings.h"
#include "core/db/transaction.h"
#include "justice/criminal_career/store.h"
#include "justice/prison/store.h"
#include "world/band/store.h"
#include "world/tours/store.h"

namespace game::death::store {

void die(db::Connection& db, int who) {
    constexpr double LEGEND = 1.8; // a death makes popular, and every song and video with it
    constexpr const char* REASON = "the character died";
    db::transaction::run(db, [&] {
        tours::store::cutShort(db, who);
        int64_t died =
            db.exec("UPDATE data SET jail = 2, jobID = 0, jobCash = 0, jobWP = 0, jobWeeks = 0, popularity = "
                    "MIN(100, CAST(popularity * ? AS INT)), deathyear = year, deathWeek = week WHERE who = ? "
                    "AND jail <> 2",
                    LEGEND, who);
        if (died == 0) return;
        db.exec("DELETE FROM ava_actions WHERE who = ? AND type > ?", who, career::offer::PAYMENT);
        for (const char* invitations : {"requests", "contracts", "collab_offer", "tour_offer"})
            if (db.has(invitations)) db.exec("DELETE FROM " + std::string(invitations) + " WHERE who = ?", who);
        db.exec("UPDATE songs SET luck = luck * ? WHERE who = ?", LEGEND, who);
        db.exec("UPDATE videos SET luck = luck * ? WHERE who = ?", LEGEND, who);
        if (producer_career::store::read(db, who).active) producer_career::store::endCareer(db, who, REASON);
        if (actor_career::store::read(db, who).active) actor_career::store::endCareer(db, who, REASON);
        if (criminal_career::store::read(db, who).active) criminal_career::store::endCareer(db, who, REASON);
        prison::store::closeCase(db, who);
        career::Record me = career::record(db, who);
        career::report(db, who, me.year, me.week, "death",
                       strings::DEATH_NEWS(band::store::billed(db, who), me.age()));
    });
}

static const career::Chapters chapters([](db::Connection& db, int who, int year) -> std::vector<career::Chapter> {
    auto age =
        db.row<int>("SELECT deathyear - birth FROM data WHERE who = ? AND jail = 2 AND deathyear = ?", who, year);
    if (!age) return {};
    return {{"flower", "FAREWELL", strings::DIED(band::store::person(db, who), *age)}};
});

} // namespace game::death::store
