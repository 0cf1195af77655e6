#include "business/labels/store.h"

#include "business/business/schema.h"
#include "business/business/store.h"
#include "business/labels/catalog.h"
#include "business/labels/model.h"
#include "career/purse.h"
#include "core/db/transaction.h"
#include "core/difficulty/profiles.h"
#include "core/functions.h"
#include "core/random.h"
#include "week/studio/store.h"

namespace game::labels::store {

static void makeOffers(db::Connection& db, int who, int fameTier) {
    double popularity = db.value<double>("SELECT popularity FROM data WHERE who = ?", who);
    int64_t attempts = chance().integer(1, 5);
    for (int64_t i = 0; i < attempts; i++)
        if (auto offer = model::draw(chance(), popularity, fameTier))
            db.exec("INSERT INTO contracts (who, lid, lp, ep, si, money, weeks) VALUES (?, ?, ?, ?, ?, ?, ?)", who,
                    offer->id, offer->lp, offer->ep, offer->singles, offer->money, offer->weeks);
}

std::vector<Listed> board(db::Connection& db, int who, int fameTier) {
    return db::transaction::run(db, [&] {
        if (db.value<int>("SELECT COUNT(*) FROM contracts WHERE who = ?", who) == 0) makeOffers(db, who, fameTier);
        auto market = labelco::store::labels(db, who);
        std::vector<Listed> listed;
        for (const LabelOffer& offer : db.rows<LabelOffer>(
                 "SELECT lid, money, lp, ep, si, weeks FROM contracts WHERE who = ? ORDER BY id", who)) {
            auto known = market.find(offer.id);
            if (known == market.end())
                listed.push_back({offer, std::nullopt});
            else if (known->second.owner != "acquired")
                listed.push_back({offer, known->second});
        }
        return listed;
    });
}

std::vector<TermOption> options(db::Connection& db, int who) {
    if (!business::schema::enabled) return {};
    double level = db.value<double>("SELECT level FROM data WHERE who = ?", who);
    return business::terms::options(business::store::tierScore(db, who), difficulty::profiles::get(level).pay);
}

Outcome sign(db::Connection& db, int who, const LabelOffer& offer, const TermOption* term) {
    return db::transaction::run(db, [&]() -> Outcome {
        if (db.value<int>("SELECT COUNT(*) FROM labels WHERE who = ? AND now = 1", who) > 0)
            return refuse("NOT AVAILABLE");
        const catalog::Label& label = catalog::label(offer.id);
        LabelOffer agreed = term ? business::terms::apply(offer, *term) : offer;
        db.exec("INSERT INTO labels (who, now, name, lp, ep, singles, weeks, fine, studio, promo, off, fee, year) "
                "SELECT who, 1, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, year FROM data WHERE who = ?",
                label.name, agreed.lp, agreed.ep, agreed.singles, agreed.weeks, agreed.money, label.studio,
                label.promo, label.off, agreed.money, who);
        purse::earn(db, who, agreed.money);
        if (term)
            db.exec("INSERT INTO label_terms (who, labelId, share, key) "
                    "SELECT who, id, ?, ? FROM labels WHERE who = ? AND now = 1",
                    functions::fixed(term->share, 4), std::string(term->key), who);
        return done();
    });
}

Outcome terminate(db::Connection& db, int who) {
    return db::transaction::run(db, [&]() -> Outcome {
        auto contract = studio::store::contract(db, who);
        if (!contract || !contract->fulfilled()) return refuse("NOT AVAILABLE");
        db.exec("UPDATE labels SET now = 0, weeks = 0 WHERE who = ? AND now = 1", who);
        return done();
    });
}

Outcome breakDeal(db::Connection& db, int who) {
    return db::transaction::run(db, [&]() -> Outcome {
        auto contract = studio::store::contract(db, who);
        if (!contract) return refuse("NOT AVAILABLE");
        Outcome paid = purse::pay(db, who, {.cash = contract->fine});
        if (paid) db.exec("UPDATE labels SET now = 0, weeks = 0, fee = -fee WHERE who = ? AND now = 1", who);
        return paid;
    });
}

} // namespace game::labels::store
