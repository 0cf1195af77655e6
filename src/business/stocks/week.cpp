// The market's week: every price moves, and everything that is due gets paid.
#include "business/stocks/career.h"
#include "business/stocks/drivers.h"
#include "business/stocks/online.h"
#include "business/stocks/schema.h"
#include "business/stocks/store.h"
#include "business/stocks/strings.h"
#include "career/era.h"
#include "career/record.h"
#include "career/week/ledger.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "core/db/transaction.h"
#include "core/decimals.h"
#include "core/difficulty/profiles.h"
#include "core/numbers.h"

#include <algorithm>

namespace game::stocks {

namespace store {

namespace {

// Finds the headline for an event key and puts the name in it. A key that has no entry gives an
// empty text, not an error.
std::string event(std::string_view key, const std::string& name, int year) {
    if (key == "breach" && era::model::isAnalog(year)) key = "recall"; // nobody keeps data yet
    auto found = std::ranges::find(strings::EVENTS, key, &strings::Event::key);
    return found == std::end(strings::EVENTS) ? "" : found->text(name);
}

// One run of it; each step is one that the next ones build on. All chances come from one generator, in a fixed
// order.
class Week {
public:
    // The generator is seeded from player, week and a fixed word, so the same week starts from the
    // same luck. options is kept by reference and must outlive the object; weekly builds and runs
    // it within one call.
    Week(db::Connection& db, int who, int abs, const WeekOptions& options)
        : db(db), who(who), abs(abs), year(time::calendar::yearOf(abs)), options(options),
          random(model::luck(who, abs, "market")) {}

    // Carries one week from new listings to the stored total value and returns each ticker's move
    // as a fraction, 0.05 being five percent up. It expects to run once per object, since the maps
    // are filled along the way.
    std::map<std::string, double> run() {
        listNew(db, who, abs, year, 0, true);
        // Must come before the market move, which reads both the mood and the shocks set here.
        changeMood();
        double market = model::marketMove(mood.regime, random, shocks);
        // One draw for each sector, used or not. Leaving some out would shift every later draw of
        // the week.
        for (double& move : sectors) move = 0.006 * model::normal(random);

        // Taken after listNew, so this week's newcomers are priced as well. It is not refreshed: a
        // stock delisted further down is still in it.
        std::map<std::string, Instrument> all = listed(db, who);
        drivers::MarketWeekContext now{abs, year, time::calendar::weekOf(abs), all};
        std::map<std::string, double> pushes = drivers::pushes(db, who, now);
        takeEvents(all);
        // These are dated one week ahead. They wait in the table until the next run's takeEvents
        // turns them into shocks, so news comes before its effect on the price.
        for (const drivers::Event& next : drivers::events(db, who, now))
            db.exec("INSERT INTO stock_event (who, id, abs, ticker, shock, key) "
                    "VALUES (?, NULL, ?, ?, ?, ?)",
                    who, abs + 1, next.ticker, decimals(next.shock, 5), next.key);
        career::onWeekEvents(db, who, abs);

        // A copy of the holdings as they stand before prices move. move and payIncome read it, and
        // split keeps it in step with the table.
        for (auto& [ticker, shares] : db.rows<std::string, double>(
                 "SELECT ticker, shares FROM stock_holding WHERE who = ? AND shares > 0", who))
            held[ticker] = shares;
        for (auto& [ticker, fair, close] : db.rows<std::string, std::optional<double>, std::optional<double>>(
                 "SELECT ticker, fair, (SELECT close FROM stock_quote q WHERE q.who = t.who AND q.ticker = "
                 "t.ticker ORDER BY abs DESC, rowid DESC LIMIT 1) FROM stock_listing t WHERE who = ? AND "
                 "delistedAbs IS NULL",
                 who)) {
            // A listing without any quote yet starts from the catalog's price for the year. at()
            // throws if a listed ticker is absent from all, so the two must agree.
            prices[ticker] = close ? *close : catalog::priceAt(all.at(ticker), year);
            fairs[ticker] = fair.value_or(prices[ticker]);
        }
        // Two passes: first what has no members, then the funds, whose move is an average of moves
        // already made. In one pass a fund would miss each member that sorts after it by ticker.
        for (bool funds : {false, true})
            for (const auto& [ticker, instrument] : all)
                if (instrument.members.empty() != funds) move(instrument, market, pushes[ticker]);

        // Income follows the price moves because dividends are reckoned on the new prices. Options
        // settle after that, and the total value is stored last, so bonds repaid this week are no
        // longer counted.
        payIncome(all);
        settleOptions();
        career::onWeekEnd(db, who, abs, options.quiet);
        db.exec("INSERT INTO stock_value (who, abs, value) VALUES (?, ?, ?)", who, abs, decimals(worth(), 2));
        if (abs % 4 == 0) thin();
        return moves;
    }

private:
    // Silenced by the quiet option. The news written through report does not pass here and is kept
    // either way.
    void notify(const std::string& text, week::Weight weight = week::Weight::ROUTINE) {
        if (!options.quiet) week::notify(db, who, text, weight, catalog::place(game::career::record(db, who).year));
    }

    // Draws the market's regime for the week and announces a change. Without a stored row it
    // starts from a default Mood.
    void changeMood() {
        auto stored = db.row<std::string, int>("SELECT regime, regimeWeeks FROM stock_meta WHERE who = ?", who);
        model::Mood before;
        if (stored) before = {model::regime(std::get<0>(*stored)), std::get<1>(*stored)};
        mood = model::next(before, random);
        shocks = model::activeShocks(abs);
        // While a shock is active, a crash counts as a bear market only. The softened regime is
        // also the one stored, so next week's draw starts from it.
        if (!shocks.empty() && mood.regime == model::Regime::CRASH) mood.regime = model::Regime::BEAR;
        if (mood.regime != before.regime && mood.regime == model::Regime::CRASH)
            report(db, who, abs, "", strings::MARKET_CRASH, true);
        if (mood.regime != before.regime && mood.regime == model::Regime::RECOVERY)
            report(db, who, abs, "", strings::MARKET_RECOVERY, true);
        // A shock can last for several weeks; its headline appears only in the one marked as
        // first.
        for (const model::ActiveShock& active : shocks)
            if (active.first) {
                report(db, who, abs, "", active.shock->headline, true);
                notify(active.shock->headline, week::Weight::NEWS);
            }
        db.exec("UPDATE stock_meta SET regime = ?, regimeWeeks = ? WHERE who = ?", model::key(mood.regime),
                mood.weeks, who);
    }

    // What was announced last week.
    void takeEvents(const std::map<std::string, Instrument>& all) {
        for (auto& [ticker, shock, key] : db.rows<std::string, double, std::string>(
                 "SELECT ticker, shock, key FROM stock_event WHERE who = ? AND abs = ? ORDER BY id", who, abs)) {
            // Several events on one ticker add up: 0.08 and -0.03 give 0.05. move reads the sum.
            pending[ticker] += shock;
            if (auto found = all.find(ticker); found != all.end())
                report(db, who, abs, ticker, event(key, found->second.name, year), std::abs(shock) >= 0.05);
        }
        // Clears older leftovers too. Events for next week carry abs + 1 and are inserted after
        // this, so they stay.
        db.exec("DELETE FROM stock_event WHERE who = ? AND abs <= ?", who, abs);
    }

    // Adds up this week's part of every active shock that touches the instrument. One driven by
    // TOURS can be hit twice by the same shock, through its sector and through live.
    double shockOf(const Instrument& instrument) const {
        double sum = 0;
        for (const model::ActiveShock& active : shocks) {
            for (auto [sector, total] : active.shock->sectors)
                if (sector == instrument.sector) sum += model::shockMove(total, active.shock->weeks);
            if (instrument.driver == Driver::TOURS && active.shock->live != 0)
                sum += model::shockMove(active.shock->live, active.shock->weeks);
        }
        return sum;
    }

    // Moves one ticker by one week and stores its quote and fair value. Funds follow their
    // members; the rest take a step of the model from market, sector, fair value and shocks.
    void move(const Instrument& instrument, double market, double push) {
        const std::string& ticker = instrument.ticker;
        double before = prices[ticker], fair = fairs[ticker];
        model::Step step;
        double weights = 0, members = 0;
        // Only members that moved this week count, and their weights are scaled back to a whole.
        // Moves of 0.02 at weight 0.5 and 0.04 at weight 0.3 give 0.022 / 0.8 = 0.0275. If none
        // moved, weights stays 0 and the fund is stepped like a stock.
        for (auto [member, weight] : instrument.members)
            if (auto moved = moves.find(std::string(member)); moved != moves.end()) {
                members += weight * moved->second;
                weights += weight;
            }
        if (weights > 0) {
            step.move = members / weights + 0.004 * model::normal(random);
            step.price = std::max(model::MIN_PRICE, before * (1 + step.move));
        } else {
            fair = model::fairStep(instrument, fair, push, options.drift);
            // A sector value outside the array means no sector move; the check keeps the index
            // below within bounds.
            bool moved = size_t(instrument.sector) < sectors.size();
            step = model::step(instrument, before,
                               {.market = market,
                                .sector = moved ? sectors[size_t(instrument.sector)] : 0,
                                .fair = fair,
                                .drift = options.drift,
                                .shock = pending[ticker],
                                .shockSector = shockOf(instrument),
                                .year = year},
                               random);
        }
        // Noted before any split, so a split does not look like a crash to the funds or to whoever
        // reads the returned moves.
        moves[ticker] = step.move;
        // split has to run before this week's quote is inserted. It divides every stored close,
        // and a quote already in the table would be divided a second time.
        if (catalog::splits(instrument) && !instrument.mine && step.price > catalog::SPLIT_AT) {
            step.price /= catalog::SPLIT_RATIO;
            fair /= catalog::SPLIT_RATIO;
            split(instrument);
        }
        step.price = decimals(step.price, 6);
        prices[ticker] = step.price;
        db.exec("INSERT INTO stock_quote (who, ticker, abs, close) "
                "VALUES (?, ?, ?, ?)",
                who, ticker, abs, step.price);
        db.exec("UPDATE stock_listing SET fair = ? WHERE who = ? AND ticker = ?", decimals(fair, 6), who, ticker);
        bool mine = held.contains(ticker);
        if (!step.event.empty()) report(db, who, abs, ticker, event(step.event, instrument.name, year), mine);
        // Only holders hear of moves from ten percent up, rounded to whole percent: 0.124 is told
        // as 12.
        if (mine && std::abs(step.move) >= 0.1) {
            int percent = int(std::floor(std::abs(step.move) * 100 + 0.5));
            notify(step.move > 0 ? strings::BIG_MOVE_UP(instrument.name, percent)
                                 : strings::BIG_MOVE_DOWN(instrument.name, percent));
        }
        // Below five cents a stock leaves the market and the position in it is emptied. The
        // player's own labels and anything that is not a stock are exempt.
        if (instrument.kind == Kind::STOCK && !instrument.mine && step.price < 0.05) {
            db.exec("UPDATE stock_listing SET delistedAbs = ? WHERE who = ? AND ticker = ?", abs, who, ticker);
            setPosition(db, who, ticker, {});
            report(db, who, abs, ticker, strings::DELISTED(instrument.name), true);
        }
    }

    // Rewrites all that is counted in shares or priced per share, so that a split changes no one's
    // wealth. The cost of a holding is a total and stays as it is.
    void split(const Instrument& instrument) {
        const std::string& ticker = instrument.ticker;
        constexpr int RATIO = catalog::SPLIT_RATIO;
        db.exec("UPDATE stock_quote SET close = close / ? WHERE who = ? AND ticker = ?", double(RATIO), who,
                ticker);
        db.exec("UPDATE stock_holding SET shares = shares * ? WHERE who = ? AND ticker = ?", RATIO, who, ticker);
        db.exec("UPDATE stock_vest SET sharesLeft = sharesLeft * ?1, perWeek = perWeek * ?1 WHERE who = ?2 AND "
                "ticker = ?3",
                RATIO, who, ticker);
        // Strike and premium shrink as contracts grow. At a ratio of 2, three contracts at strike
        // 100 become six at 50; with the price going from 120 to 60, the payoff is 20 times 3
        // before and 10 times 6 after.
        db.exec("UPDATE stock_option SET strike = strike / ?1, premium = premium / ?1, contracts = contracts * ?2 "
                "WHERE who = ?3 AND ticker = ?4 AND state = 'open'",
                double(RATIO), RATIO, who, ticker);
        report(db, who, abs, ticker, strings::SPLIT(instrument.name, RATIO), held.contains(ticker));
        if (held.contains(ticker)) held[ticker] *= RATIO;
    }

    // The rent of trusts, the coupons of bonds, and the bonds that are due.
    void payIncome(const std::map<std::string, Instrument>& all) {
        double income = 0;
        for (auto [ticker, shares] : held)
            if (auto found = all.find(ticker); found != all.end() && found->second.kind == Kind::REIT)
                income += model::dividend(found->second, shares * prices[ticker]);
        std::vector<Bond> due;
        // A bond that is due still gets its last coupon here. Its face is repaid in the loop
        // further down, as a separate entry.
        for (const Bond& bond : bonds(db, who)) {
            income += model::coupon(bond.face, bond.rate);
            if (bond.maturity <= abs) due.push_back(bond);
        }
        if (income >= 1) {
            week::ledger::earn(db, who, "DIVIDENDS", int64_t(std::floor(income)));
            // Steps back to the first week of the month. With four weeks to a month, week 7 goes
            // back (7 - 1) % 4 = 2 weeks, to week 5. Income since then is added to one log line,
            // so the log gets one per month instead of one per week.
            int month = abs - (time::calendar::weekOf(abs) - 1) % time::calendar::WEEKS_IN_MONTH;
            auto line =
                db.row<int64_t, double>("SELECT id, amount FROM stock_trade WHERE who = ? AND kind = 'income' "
                                        "AND abs >= ? ORDER BY id DESC LIMIT 1",
                                        who, month);
            if (line)
                db.exec("UPDATE stock_trade SET amount = ?, abs = ? WHERE id = ?",
                        decimals(std::get<1>(*line) + income, 2), abs, std::get<0>(*line));
            else
                log(db, who, {.abs = abs, .side = "in", .amount = income, .kind = "income"});
        }
        for (const Bond& bond : due) {
            week::ledger::earn(db, who, "BONDS REPAID", int64_t(std::floor(bond.face)));
            db.exec("DELETE FROM stock_bond WHERE id = ?", bond.id);
            log(db, who, {abs, bond.ticker, "in", 0, 100, 0, bond.face, "matured"});
            notify(strings::BOND_MATURED(instrument(db, who, bond.ticker).name, functions::dollars(bond.face)),
                   week::Weight::NEWS);
        }
    }

    void settleOptions() {
        // The prefix is needed: within this class the plain name options means the settings of the
        // week.
        for (const OptionHeld& option : store::options(db, who)) {
            // An option is settled once its expiry week is reached, and its holder is warned one
            // week ahead. Later ones are left alone.
            if (option.expiry > abs + 1) continue;
            if (option.expiry == abs + 1) {
                notify(strings::OPTION_SOON(option.ticker));
                continue;
            }
            double value =
                model::payoff(option.kind, option.strike, option.spot) * model::CONTRACT * double(option.contracts);
            // A payoff under one dollar counts as expired. Otherwise whole dollars are paid: 2.50
            // above a call's strike, with 100 shares to a contract and 2 contracts, gives 500.
            bool pays = value >= 1;
            db.exec("UPDATE stock_option SET state = ? WHERE id = ?", pays ? "paid" : "expired", option.id);
            log(db, who,
                {abs, option.ticker, pays ? "in" : "out", double(option.contracts), option.spot, 0,
                 pays ? value : 0, pays ? "exercised" : "expired"});
            if (pays) week::ledger::earn(db, who, "OPTIONS", int64_t(std::floor(value)));
            notify(pays ? strings::OPTION_PAID(option.ticker, functions::dollars(value))
                        : std::string(strings::OPTION_EXPIRED(option.ticker)),
                   week::Weight::NEWS);
        }
    }

    // Of all that the player holds, at this week's prices.
    double worth() {
        double sum = 0;
        // Read afresh and not from held, which still contains positions emptied by a delisting
        // this week. A ticker without a price from this run is looked up through price.
        for (auto& [ticker, shares] : db.rows<std::string, double>(
                 "SELECT ticker, shares FROM stock_holding WHERE who = ? AND shares > 0", who)) {
            auto known = prices.find(ticker);
            sum += shares * (known != prices.end() ? known->second : price(db, who, ticker).value_or(Price{}).now);
        }
        for (const Bond& bond : bonds(db, who)) sum += bond.value;
        for (const OptionHeld& option : store::options(db, who)) sum += option.value;
        return sum;
    }

    // Beyond five years one point in four stays. Only what has come there since the last time is looked at.
    void thin() {
        // Both deletes share this condition and its numbered parameters, so each must bind player,
        // start and end in that order. Weeks divisible by 4 survive.
        constexpr const char* AGED = " abs >= ?2 AND abs < ?3 AND abs % 4 != 0";
        // At week 1000 the window ends before week 760 and reaches one year further back. Each run
        // overlaps the previous ones, as thin is called every four weeks.
        int before = abs - 240, since = before - time::calendar::WEEKS_IN_YEAR;
        db.exec(
            std::string("DELETE FROM stock_quote WHERE who = ?1 AND ticker IN (SELECT ticker FROM stock_listing "
                        "WHERE who = ?1) AND") +
                AGED,
            who, since, before);
        db.exec(std::string("DELETE FROM stock_value WHERE who = ?1 AND") + AGED, who, since, before);
        db.exec("DELETE FROM stock_news WHERE who = ? AND abs < ?", who, abs - 96);
    }

    db::Connection& db;
    // Members are initialised in the order they are declared here, not in the order of the
    // constructor's list.
    const int who, abs, year;
    const WeekOptions& options;
    MarketRandom random;
    model::Mood mood;
    std::vector<model::ActiveShock> shocks;
    std::array<double, catalog::SECTORS> sectors{};
    // Reading these with [] adds a zero for an unknown ticker. That suits pending, where no entry
    // means no shock.
    std::map<std::string, double> pending, held, moves, prices, fairs; // by ticker
};

} // namespace

// The whole week is one transaction, so prices, payments and settled options are written together
// or not at all.
std::map<std::string, double> weekly(db::Connection& db, int who, int abs, const WeekOptions& options) {
    return db::transaction::run(db, [&] { return Week(db, who, abs, options).run(); });
}

} // namespace store

// The weekly entry point. It does nothing while the stock tables are not enabled, and the
// difficulty level decides the drift of prices.
static void update(db::Connection& db, int who, const WeekState& state) {
    if (!schema::enabled) return;
    int abs = state.abs() + 1; // the week that has just begun
    store::weekly(db, who, abs, {.drift = difficulty::profiles::get(state.level).investReturn});
    // The live market comes after the simulated week and outside its transaction, so that week is
    // already written when this starts.
    db::transaction::attempt(db, "live market", [&] { online::weekly(db, who, abs); });
}
// Nothing here calls update by name; constructing this object at start-up hands it to the weekly
// pipeline.
static const week::pipeline::Part part("week.stocks.update", update);

} // namespace game::stocks
