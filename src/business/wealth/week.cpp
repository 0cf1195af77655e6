// Prices move, rent and brands pay, and now and then a brand looks for a new face.
#include "business/labelco/rights.h"
#include "business/stocks/career.h"
#include "business/wealth/schema.h"
#include "business/wealth/store.h"
#include "business/wealth/strings.h"
#include "career/era.h"
#include "career/news.h"
#include "career/week/ledger.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "career/week/state.h"
#include "core/db/transaction.h"
#include "core/decimals.h"
#include "core/difficulty/profiles.h"
#include "core/numbers.h"
#include "core/random.h"
#include "phone/reputation/store.h"

#include <algorithm>

namespace game::wealth {

namespace {

using difficulty::profiles::DifficultyProfile;

void tell(db::Connection& db, int who, const std::string& text) { week::notify(db, who, text, week::Weight::NEWS); }
void report(db::Connection& db, int who, const WeekState& state, const char* kind, const strings::Text& text,
            const std::string& brand) {
    career::report(db, who, state.year, state.week, kind, text(brand, career::record(db, who).name));
}

void movePrices(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    static const strings::Text EVENTS[] = {strings::EXIT, strings::COLLAPSE, strings::RALLY, strings::CRASH};
    const DifficultyProfile& profile = difficulty::profiles::get(state.level);
    int64_t rent = 0;
    for (const store::InvestView::Asset& asset : store::market(db, who).assets) {
        const model::AssetSpec& spec = *asset.spec;
        model::Step next = model::step(spec, asset.price, chance(), &profile);
        db.exec("INSERT INTO market (who, asset, week, price) "
                "VALUES (?, ?, ?, ?)",
                who, spec.key, state.abs(), decimals(next.price, 4));
        db.exec("DELETE FROM market WHERE who = ? AND asset = ? AND week <= ?", who, spec.key,
                state.abs() - model::HISTORY);
        if (next.event != model::Event::NONE && asset.units > 0) tell(db, who, EVENTS[size_t(next.event) - 1]);
        rent += model::rent(spec, asset.units * next.price);
    }
    totals.earn("RENT", rent);
}

// Answers how many deals go on.
int payDeals(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    bool scandal = db.has("scandal") &&
                   db.value<bool>("SELECT EXISTS (SELECT 1 FROM scandal WHERE who = ? AND open = 1)", who);
    int running = 0;
    for (const store::BrandDeals::Deal& deal : store::deals(db, who).active) {
        if (deal.morals && scandal) {
            db.exec("DELETE FROM brand_deal WHERE id = ?", deal.id);
            tell(db, who, strings::DROPPED_NEWS(deal.brand));
            report(db, who, state, "scandal", strings::DROPPED, deal.brand);
            continue;
        }
        totals.earn("BRAND DEALS", labelco::rights::take(db, who, store::fee(state.level, deal.pay)));
        if (deal.weeks <= 1) {
            db.exec("DELETE FROM brand_deal WHERE id = ?", deal.id);
            tell(db, who, strings::ENDED_NEWS(deal.brand));
            report(db, who, state, "release", strings::ENDED, deal.brand);
        } else {
            db.exec("UPDATE brand_deal SET weeksLeft = weeksLeft - 1 WHERE id = ?", deal.id);
            running++;
        }
    }
    return running;
}

void offerDeals(db::Connection& db, int who, const WeekState& state, int running) {
    db.exec("UPDATE brand_offer SET weeksLeft = weeksLeft - 1 WHERE who = ?", who);
    if (db.exec("DELETE FROM brand_offer WHERE who = ? AND weeksLeft <= 0", who) > 0)
        week::notify(db, who, strings::EXPIRED, week::Weight::RECEIPT, "deals");
    if (!state.free()) return;
    int open = db.value<int>("SELECT COUNT(*) FROM brand_offer WHERE who = ?", who);
    int score = reputation::store::reputation(db, who).score;
    model::Reputation known{reputation::model::offerFactor(score), reputation::model::moralsAllowed(score)};
    auto offer =
        model::rollOffer(chance(), week::state::tierScore(db, who), difficulty::profiles::get(state.level).pay,
                         running, open, known, !era::model::isAnalog(state.year));
    if (!offer) return;
    // The face of a brand isn't asked by it again.
    for (const store::BrandDeals::Deal& deal : store::deals(db, who).active)
        if (deal.brand == offer->brand) {
            auto place = size_t(std::ranges::find(model::BRANDS, offer->brand) - model::BRANDS.begin());
            offer->brand = model::BRANDS[(place + 1) % (model::BRANDS.size() - 1)]; // the last needs the internet
        }
    db.exec("INSERT INTO brand_offer (who, id, brand, pay, weeks, morals, weeksLeft) "
            "VALUES (?, NULL, ?, ?, ?, ?, ?)",
            who, offer->brand, offer->pay, offer->weeks, offer->morals, model::OFFER_WEEKS);
    stocks::career::newOffer(db, who, db.lastId());
    report(db, who, state, "release", strings::OFFERED, offer->brand);
}

// When it comes, and at the end of a month again: its weeks have passed unseen.
void tellOffers(db::Connection& db, int who, const WeekState& state) {
    if (!state.free()) return;
    for (auto& [brand, pay, weeks] : db.rows<std::string, int64_t, int>(
             "SELECT brand, pay, weeksLeft FROM brand_offer WHERE who = ? ORDER BY id", who))
        if (weeks == model::OFFER_WEEKS || week::ledger::carried(db, who))
            week::notify(db, who, strings::WAITS(weeks, functions::comma(store::payout(db, who, pay)), brand),
                         week::Weight::MOMENT, "deals");
}

void update(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    if (!schema::enabled) return;
    movePrices(db, who, state, totals);
    offerDeals(db, who, state, payDeals(db, who, state, totals));
    tellOffers(db, who, state);
    schema::refresh(db, who);
}

const week::pipeline::Part part("week.wealth.update", update);

} // namespace
} // namespace game::wealth
