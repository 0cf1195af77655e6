#include "week/actions/classic.h"

#include "career/notices.h"
#include "core/db/transaction.h"
#include "core/random.h"
#include "justice/criminal_career/model.h"
#include "justice/criminal_career/schema.h"
#include "justice/criminal_career/store.h"
#include "justice/prison/store.h"
#include "week/actions/strings.h"

#include <algorithm>
#include <cmath>

namespace game::actions::classic {

namespace career = criminal_career;
using career::model::KILLING;
using week::notify;

namespace {

struct Offer {
    int64_t money = 0;
    int number = 0; // risk, popularity or city
    int energy = 0;
};

bool isCrime(int type) {
    return type == career::model::DEALING || type == career::model::ROBBERY || type == KILLING;
}

void remove(db::Connection& db, int who, int type) {
    db.exec("DELETE FROM ava_actions WHERE who = ? AND type = ?", who, type);
}

// Popularity points for a show, by what it pays.
double bonus(int64_t pay, double most) { return std::clamp(std::floor(double(pay) / 2000 + 0.5), 1.0, most); }

Outcome crime(db::Connection& db, int who, int type, const Offer& offer, int64_t target) {
    bool killing = type == KILLING;
    if (chance().integer(1, 100) > offer.number) {
        db.exec("UPDATE data SET cash = cash + ?, crimePoints = crimePoints + 0.2, weekpoints = weekpoints - ? "
                "WHERE who = ?",
                offer.money, offer.energy, who);
        career::store::record(db, who, "success", killing);
        if (killing) db.exec("DELETE FROM rappers WHERE who = ? AND id = ?", who, target);
        remove(db, who, type);
        db.exec("DELETE FROM action_slot WHERE who = ? AND type = ?", who, type);
        return {};
    }
    career::store::record(db, who, "arrest", killing);
    if (chance().integer(1, 50) == 33) {
        career::store::endCareer(db, who, "character died during a job");
        return {.scene = "death"};
    }
    db.exec("UPDATE data SET weekpoints = weekpoints - ? WHERE who = ?", offer.energy, who);
    remove(db, who, type);
    db.exec("DELETE FROM action_slot WHERE who = ? AND type = ?", who, type);
    prison::store::openCase(db, who, type, offer.number);
    return {.scene = "court", .crime = type, .risk = offer.number};
}

Outcome bail(db::Connection& db, int who, const Offer& offer) {
    constexpr int REFUSED = 25; // times in a hundred
    if (chance().integer(1, 100) <= REFUSED) {
        notify(db, who, strings::BAIL_REFUSED);
        return {};
    }
    db.exec("UPDATE data SET out = 1, cash = cash - ?, weekpoints = weekpoints - ? WHERE who = ?", offer.money,
            offer.energy, who);
    notify(db, who, strings::BAIL_PAID);
    return {};
}

} // namespace

Outcome take(db::Connection& db, int who, int type, int64_t target) {
    return db::transaction::run(db, [&]() -> Outcome {
        auto found = db.row<Offer>("SELECT x1, x2, x3 FROM ava_actions WHERE who = ? AND type = ?", who, type);
        if (!found) return {.refusal = Outcome::GONE, .scene = "ava_actions"};
        Offer offer = *found;
        if (type == KILLING) offer.number = career::model::crimeRisk(offer.number, 0, true);

        if (isCrime(type) && career::schema::enabled) {
            auto criminal = career::store::read(db, who);
            if (!career::model::canOffer(type, criminal.active, criminal.xp)) {
                remove(db, who, type);
                return {.scene = "criminalcareer"};
            }
        }
        constexpr int FIGHT = 8, BAIL = 9, BILLBOARD = 11, CHARITY = 13;
        auto [energy, cash] = db.row<int, int64_t>("SELECT weekpoints, cash FROM data WHERE who = ?", who).value();
        if (energy < offer.energy && type != FIGHT) return {.refusal = Outcome::ENERGY};
        if (type == KILLING && target == 0) return {.refusal = Outcome::TARGET};
        if (isCrime(type)) return crime(db, who, type, offer, target);

        bool costs = type == BAIL || type == BILLBOARD || type == CHARITY;
        if (costs && cash < offer.money) return {.refusal = Outcome::CASH};
        remove(db, who, type);
        switch (type) {
        case 4:
        case 5: // beats and lyrics
            db.exec("UPDATE data SET cash = cash + ?, weekpoints = weekpoints - ? WHERE who = ?", offer.money,
                    offer.energy, who);
            break;
        case 6:
        case 7: // concert and television
            db.exec("UPDATE data SET cash = cash + ?, weekpoints = weekpoints - ?, popularity = popularity + ? "
                    "WHERE who = ?",
                    offer.money, offer.energy, bonus(offer.money, 5), who);
            break;
        case FIGHT: // the purse comes with the fight
            db.exec(
                "UPDATE data SET jobID = 88, jobCash = ?, jobWP = 85, jobWeeks = 12, popularity = popularity + ? "
                "WHERE who = ?",
                offer.money, bonus(offer.money, 8), who);
            break;
        case BAIL: return bail(db, who, offer);
        case BILLBOARD:
        case CHARITY:
            db.exec("UPDATE data SET cash = cash - ?, weekpoints = weekpoints - ?, popularity = popularity + ? "
                    "WHERE who = ?",
                    offer.money, offer.energy, offer.number, who);
            break;
        default: // stunts
            db.exec("UPDATE data SET weekpoints = weekpoints - ?, popularity = popularity * (1 + ? / 100.0) WHERE "
                    "who = ?",
                    offer.energy, offer.number, who);
        }
        return {};
    });
}

void skip(db::Connection& db, int who, int type) { remove(db, who, type); }

} // namespace game::actions::classic
