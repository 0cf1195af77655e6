// The bank looks at the account once the week has been charged and paid.
#include "business/solvency/store.h"
#include "business/solvency/strings.h"
#include "career/news.h"
#include "career/record.h"
#include "career/week/ledger.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "career/week/state.h"
#include "career/week/waiting.h"
#include "core/difficulty/profiles.h"
#include "core/numbers.h"
#include "engine/base/utf8.h"

#include <cmath>

namespace game::solvency {

namespace {

using model::Verdict;

std::string amount(int64_t cash) { return functions::comma(std::abs(cash)); }

std::string describe(const model::Asset& asset) {
    static const strings::Text KINDS[] = {strings::INVESTMENT, strings::FACTORY,  strings::VEHICLE,
                                          strings::HOUSE,      strings::WEARABLE, strings::HOME};
    if (asset.kind == model::Kind::INVESTMENT) return strings::INVESTMENT(engine::utf8::upper(asset.key));
    return KINDS[size_t(asset.kind)] + " ($" + functions::comma(asset.value) + ")";
}

void tell(db::Connection& db, int who, const std::string& text) {
    week::notify(db, who, text, week::Weight::DANGER, "bank");
}

void collect(db::Connection& db, int who, const WeekState& state, int weeksRed) {
    career::Record me = career::record(db, who);
    model::Plan plan = model::plan(me.cash, store::assets(db, who));
    std::string sold;
    for (const model::Asset& asset : plan.sales) {
        store::sell(db, who, asset, me.abs());
        sold += (sold.empty() ? "" : ", ") + describe(asset);
    }
    auto report = [&](const std::string& headline) {
        career::report(db, who, state.year, state.week, "money", headline);
    };
    if (!sold.empty()) {
        tell(db, who, strings::SOLD + sold);
        report(strings::SOLD_HEADLINE(me.name));
    }

    int64_t cash = career::record(db, who).cash;
    if (cash < 0) {
        double loan = store::loan(db, who);
        if (!model::bankrupt(cash, loan, store::limit(db, who))) {
            db.exec("UPDATE solvency SET weeksRed = ? WHERE who = ?", weeksRed, who);
            return;
        }
        std::string label = store::labelAtRisk(db, who) ? store::closeLabel(db, who) : "";
        store::bankrupt(db, who, me.abs(), int64_t(std::floor(loan)) - cash);
        tell(db, who, strings::BANKRUPT);
        if (!label.empty()) tell(db, who, strings::LABEL_CLOSED(label));
        report(strings::BANKRUPT_HEADLINE(me.name));
    }
    db.exec("UPDATE solvency SET weeksRed = 0 WHERE who = ?", who);
}

void update(db::Connection& db, int who, const WeekState& state) {
    if (!schema::enabled) return;
    int64_t cash = career::record(db, who).cash;
    auto [count, verdict, weeksLeft] = model::week(store::state(db, who).weeksRed, cash);
    // Nobody reads the warnings within a month: the last one is left for its end.
    if (verdict == Verdict::SELL && week::ledger::carried(db, who)) return;
    if (verdict == Verdict::SELL) return collect(db, who, state, count);
    if (verdict == Verdict::NONE) return;
    db.exec("UPDATE solvency SET weeksRed = ? WHERE who = ?", count, who);
    if (verdict == Verdict::RECOVERED) return week::notify(db, who, strings::RECOVERED, week::Weight::NEWS, "bank");
    // HOME counts the weeks down by itself, in fewer words.
    week::notify(db, who,
                 weeksLeft == 1 ? strings::WARN_LAST(amount(cash)) : strings::WARN(amount(cash), weeksLeft),
                 week::Weight::ROUTINE, "bank");
}

const week::pipeline::Part part("week.solvency.update", update);

const week::Waiting risk([](db::Connection& db, int who) -> std::vector<week::Decision> {
    if (!schema::enabled || career::record(db, who).cash >= 0 || !store::labelAtRisk(db, who)) return {};
    return {{strings::LABEL_AT_RISK, "label_hq", week::Decision::DANGER}};
});

} // namespace
} // namespace game::solvency
