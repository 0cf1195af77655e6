// The week's books: merchandise comes in, upkeep goes out, and the week gets its row in the statistics. The careers
// on the side settle in between.
#include "business/wealth/lifestyle.h"
#include "career/week/ledger.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "career/week/state.h"
#include "character/shop/economy.h"
#include "core/db/connection.h"
#include "core/difficulty/effects.h"
#include "core/i18n/i18n.h"
#include "ui/fame.h"

namespace game::week::expenses {

namespace effects = difficulty::effects;

static void income(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    int64_t earned = 0;
    for (double gain : db.rows<double>("SELECT gain FROM merch WHERE who = ? AND bought = 1", who))
        earned += shop::economy::merchIncome(gain, state.popularity, state.fameTier, state.level);
    totals.earn("MERCH", earned);
    // The week's wage is there before anybody asks how the account stands. A month brings one.
    if (!ledger::carried(db, who) && state.job.id > 0 && state.job.id < career::Job::TRAINING &&
        state.job.weeks > 0)
        totals.earn("JOB", state.job.cash);
}

// A rise in fame is told once, however often the streams fall back and return.
static void tellFame(db::Connection& db, int who, const WeekState& state, int64_t streams) {
    int tier = week::state::fameTierForStreams(streams);
    auto best = db.value<int64_t>("SELECT MAX(streams) FROM stats WHERE who = ?", who);
    if (!state.alive() || tier >= week::state::fameTierForStreams(best)) return;
    notify(db, who,
           i18n::fill("You reached fame level #: #",
                      {week::state::NO_FAME_TIER - tier, ui::fame::names[size_t(tier)]}),
           Weight::TRIUMPH, "famerate");
}

static void charge(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    auto upkeep = [&](const char* costs) {
        int64_t sum = 0;
        for (double cost : db.rows<double>(costs, who)) sum += int64_t(effects::upkeep(state.level, cost));
        return sum;
    };
    totals.spend("VEHICLES", upkeep("SELECT faxes FROM vehicles WHERE who = ? AND bought = 1"));
    totals.spend("REAL ESTATE", upkeep("SELECT faxes FROM houses WHERE who = ? AND bought = 1"));
    totals.spend("MERCH", upkeep("SELECT taxes FROM merch WHERE who = ? AND bought = 1"));

    wealth::lifestyle::charge(db, who, state, totals);

    tellFame(db, who, state, totals.songViews);
    db.exec("INSERT INTO stats (who, week, year, money, streams, sales, yt, ig, twitter) "
            "SELECT who, ?, ?, cash, ?, ?, subs, ig_followers, tw_followers FROM data WHERE who = ?",
            state.week, state.year, totals.songViews, totals.albumSales, who);
}

static const pipeline::Part earning("week.expenses.income", income);
static const pipeline::Part paying("week.expenses.charge", charge);

} // namespace game::week::expenses
