#include "business/labels/store.h"

#include "business/contracts/catalog.h"
#include "business/contracts/store.h"
#include "business/labelco/rights.h"
#include "business/labelco/schema.h"
#include "business/labels/model.h"
#include "career/purse.h"
#include "career/record.h"
#include "career/week/state.h"
#include "core/db/transaction.h"
#include "core/difficulty/profiles.h"
#include "core/numbers.h"
#include "core/random.h"
#include "week/studio/store.h"

#include <algorithm>

namespace game::labels::store {

static void makeOffers(db::Connection& db, int who, int fameTier) {
    double popularity = career::record(db, who).popularity;
    int64_t attempts = chance().integer(1, 5);
    std::vector<int> labels = model::eligible(fameTier);
    for (; attempts > 0 && !labels.empty(); attempts--) {
        if (auto offer = model::draw(chance(), chance().pick(labels), popularity, fameTier))
            db.exec("INSERT INTO contracts (who, lid, lp, ep, si, money, weeks) VALUES (?, ?, ?, ?, ?, ?, ?)", who,
                    offer->id, offer->lp, offer->ep, offer->singles, offer->money, offer->weeks);
    }
}

// Who delivers a contract's albums at once and wants the next advance already gets no more than the time since then
// is worth. All contracts count, or a small one would make up for a large one.
static double earnedSince(db::Connection& db, int who) {
    constexpr double WEEKS = 24; // that each album and EP is given
    auto part = db.value<std::optional<double>>(
        "SELECT MIN((?1 - year * 48 - COALESCE(week, 1)) / (?2 * MAX(1, lp + ep))) FROM labels WHERE who = ?3",
        career::record(db, who).abs(), WEEKS, who);
    return std::clamp(part.value_or(1), 0.0, 1.0);
}

std::vector<Listed> board(db::Connection& db, int who, int fameTier) {
    return db::transaction::run(db, [&] {
        if (db.value<int>("SELECT COUNT(*) FROM contracts WHERE who = ?", who) == 0) makeOffers(db, who, fameTier);
        auto market = labelco::store::labels(db, who);
        double earned = earnedSince(db, who);
        std::vector<Listed> listed;
        for (LabelOffer& offer : db.rows<LabelOffer>(
                 "SELECT lid, money, lp, ep, si, weeks FROM contracts WHERE who = ? ORDER BY id", who)) {
            offer.money = model::roundAdvance(int64_t(double(offer.money) * earned));
            auto known = std::ranges::find(market, offer.id, &labelco::store::Label::id);
            if (known == market.end())
                listed.push_back({offer, std::nullopt, earned < 1});
            else if (known->independent()) // and not bought by the player's label
                listed.push_back({offer, *known, earned < 1});
        }
        return listed;
    });
}

std::vector<TermOption> options(db::Connection& db, int who) {
    double level = career::record(db, who).level;
    int tierScore = week::state::tierScore(db, who);
    double pay = difficulty::profiles::get(level).pay;
    auto options = contracts::terms::options(tierScore, pay);
    if (labelco::schema::enabled) {
        auto rights = contracts::terms::rightsOptions(tierScore, pay);
        options.insert(options.end(), rights.begin(), rights.end());
    }
    return options;
}

Outcome sign(db::Connection& db, int who, const LabelOffer& offer, const TermOption* term) {
    return db::transaction::run(db, [&]() -> Outcome {
        if (db.value<int>("SELECT COUNT(*) FROM labels WHERE who = ? AND now = 1", who) > 0)
            return refuse("NOT AVAILABLE");
        const contracts::catalog::Label& label = contracts::catalog::label(offer.id);
        LabelOffer agreed = term ? contracts::terms::apply(offer, *term) : offer;
        db.exec("INSERT INTO labels (who, now, name, lp, ep, singles, weeks, fine, studio, promo, off, fee, year, "
                "week) SELECT who, 1, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, year, week FROM data WHERE who = ?",
                label.name, agreed.lp, agreed.ep, agreed.singles, agreed.weeks, agreed.money, label.studio,
                label.promo, label.off, agreed.money, who);
        purse::earn(db, who, agreed.money);
        if (!term) return done();
        int64_t contract = db.value<int64_t>("SELECT id FROM labels WHERE who = ? AND now = 1", who);
        db.exec("INSERT INTO label_terms (who, labelId, share, key) VALUES (?, ?, ?, ?)", who, contract,
                functions::fixed(term->share, 4), term->key);
        if (term->masters != TermOption::Masters::UNSAID) labelco::rights::onSign(db, who, contract);
        return done();
    });
}

Outcome terminate(db::Connection& db, int who) {
    return db::transaction::run(db, [&]() -> Outcome {
        auto contract = studio::store::contract(db, who);
        if (!contract || !contract->fulfilled()) return refuse("NOT AVAILABLE");
        contracts::store::end(db, who);
        return done();
    });
}

Outcome breakDeal(db::Connection& db, int who) {
    return db::transaction::run(db, [&]() -> Outcome {
        auto contract = studio::store::contract(db, who);
        if (!contract) return refuse("NOT AVAILABLE");
        Outcome paid = purse::pay(db, who, {.cash = contract->fine});
        if (!paid) return paid;
        db.exec("UPDATE labels SET fee = -fee WHERE who = ? AND now = 1", who);
        contracts::store::end(db, who);
        return paid;
    });
}

} // namespace game::labels::store
