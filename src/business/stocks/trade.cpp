// Trading: whatever an order takes or brings, and what it leaves in the books, is written together.
#include "business/stocks/career.h"
#include "business/stocks/store.h"
#include "business/stocks/strings.h"
#include "career/purse.h"
#include "career/week/ledger.h"
#include "core/db/transaction.h"
#include "core/decimals.h"
#include "core/numbers.h"

#include <algorithm>

namespace game::stocks::store {

using model::Option;

namespace {

StoredWeek today(db::Connection& db, int who) { return week::state::stored(db, who); }
// Rounds to the nearest whole dollar, halves upward: 12.49 reads as 12 and 12.50 as 13. For
// messages only; the money itself is rounded in pay and sold.
std::string dollars(double amount) { return functions::dollars(std::floor(decimals(amount, 2) + 0.5)); }

// Whether the cash covers it but for the half dollar that rounding may ask for.
bool covers(db::Connection& db, int who, double total) {
    // Call this before pay, which makes no check of its own. The buying functions below turn a
    // false result into a refusal that names cash as what is lacking.
    return total <= double(game::career::record(db, who).cash) + 0.5;
}
// A cost is rounded up to whole dollars, so 100.01 takes 101. Proceeds are rounded down in sold,
// so neither rounding creates money.
void pay(db::Connection& db, int who, double total) { purse::owe(db, who, int64_t(std::ceil(decimals(total, 2)))); }

// Who sells: a player's sale can be seen by others, and the bank's stands in the week's books.
enum class Seller { PLAYER, BANK };
// An Outcome that also carries the whole dollars taken in. A refusal fills only the Outcome part,
// which leaves brought at 0; seize hands that figure on.
struct Sale : Outcome {
    int64_t brought = 0;
};
// The last step of each kind of sale: it moves the money and words the answer. The asset must
// already be out of the books, and the caller must hold the transaction.
Sale sold(db::Connection& db, int who, Seller seller, double net, const std::string& name) {
    // Cents are dropped, so 57.89 brings 57, and a negative net brings nothing instead of taking
    // money.
    int64_t brought = std::max<int64_t>(0, int64_t(std::floor(decimals(net, 2))));
    if (seller == Seller::BANK)
        week::ledger::earn(db, who, "SOLD BY THE BANK", brought);
    else
        purse::earn(db, who, brought);
    return {done(strings::SOLD(dollars(net), name)), brought};
}

// Shared by the player's sale and the bank's. Every refusal comes before the first write, so a
// refused order leaves position and log as they were. It opens no transaction itself; sell and
// seize wrap it in one.
Sale sellShares(db::Connection& db, int who, std::string_view ticker, double amount, Unit unit, Seller seller) {
    auto held = position(db, who, ticker);
    if (!held) return {refuse(strings::NOTHING_TO_SELL)};
    auto order = preview(db, who, ticker, Side::SELL, amount, unit);
    if (!order) return {refuse(strings::NOT_LISTED)};
    // An order for more than is held sells what there is: 12 asked with 10 held becomes 10. The
    // preview's fee and total may then no longer fit, which is why both are worked out again
    // below.
    double shares = std::min(order->shares, held->shares);
    if (shares <= 0) return {refuse(strings::TOO_LITTLE)};

    StoredWeek now = today(db, who);
    // A row comes back only for a company this player has listed. Other tickers skip the lock-up
    // and the minimum stake.
    if (auto mine = db.row<double, int>("SELECT totalShares, lockupAbs FROM stock_ipo WHERE who = ? AND ticker = ? "
                                        "AND state = 'listed'",
                                        who, ticker)) {
        auto [total, lockup] = *mine;
        // The lock-up week itself is already free: with lockup at 200, week 199 is refused and
        // week 200 is not.
        if (now.abs() < lockup) return {refuse(strings::LOCKED(time::calendar::weekOf(lockup)))};
        // What would be left is measured against a share of the whole company, with half a share
        // of tolerance. Were MIN_STAKE 0.5 and the total 1000, a sale could leave 499.5 but not
        // 499.
        if (held->shares - shares < model::MIN_STAKE * total - 0.5) return {refuse(strings::STAKE_FLOOR)};
    }

    double gross = shares * order->price, fee = model::fee(gross, catalog::commission(now.year));
    // A fee larger than the gross makes the sale worth 0, not a debt. The division is sound
    // because shares is above 0 and never more than held->shares.
    double net = std::max(0.0, gross - fee), part = shares / held->shares;
    constexpr double ALL = 0.9999;
    // From 99.99 percent upward the sale counts as complete, so a dollar order that misses by a
    // hair leaves no crumbs behind. Otherwise cost shrinks with the shares: selling 4 of 10 that
    // cost 500 leaves 6 at 300, still 50 each.
    setPosition(db, who, ticker,
                part >= ALL ? Position{} : Position{held->shares - shares, held->cost * (1 - part), held->since});
    log(db, who, {now.abs(), std::string(ticker), "sell", shares, order->price, fee, net, "trade"});
    if (seller == Seller::PLAYER) career::onTrade(db, who, ticker, Side::SELL, net);
    return sold(db, who, seller, net, instrument(db, who, ticker).name);
}

// The id is looked up among this player's own bonds first. The DELETE below names the id alone, so
// that lookup is what keeps other players' bonds out of reach.
Sale sellBond(db::Connection& db, int who, int64_t id, Seller seller) {
    std::vector<Bond> all = bonds(db, who);
    auto bond = std::ranges::find(all, id, &Bond::id);
    if (bond == all.end()) return {refuse(strings::NOTHING_TO_SELL)};
    StoredWeek now = today(db, who);
    double fee = model::fee(bond->value, catalog::commission(now.year)), net = std::max(0.0, bond->value - fee);
    db.exec("DELETE FROM stock_bond WHERE id = ?", id);
    // Bonds are logged with 0 shares and a price in percent of face: a value of 950 on a face of
    // 1000 is written as 95.
    log(db, who, {now.abs(), bond->ticker, "sell", 0, bond->value / bond->face * 100, fee, net, "bond"});
    return sold(db, who, seller, net, instrument(db, who, bond->ticker).name);
}

std::string key(Option kind) { return kind == Option::CALL ? "call" : "put"; }

Sale sellOption(db::Connection& db, int who, int64_t id, Seller seller) {
    std::vector<OptionHeld> all = options(db, who);
    auto option = std::ranges::find(all, id, &OptionHeld::id);
    if (option == all.end()) return {refuse(strings::NOTHING_TO_SELL)};
    StoredWeek now = today(db, who);
    // The spread comes off the value before the fee is reckoned. With a spread of 0.05, an option
    // worth 200 sells for 190, less commission on 190.
    double value = option->value * (1 - model::OPTION_SPREAD);
    double fee = model::fee(value, catalog::commission(now.year)), net = std::max(0.0, value - fee);
    // The row stays and only its state changes. buyOption counts rows that are 'open', so a sold
    // one frees its contracts under the limit.
    db.exec("UPDATE stock_option SET state = 'sold' WHERE id = ?", id);
    log(db, who, {now.abs(), option->ticker, "sell", double(option->contracts), 0, fee, net, key(option->kind)});
    return sold(db, who, seller, net, option->ticker);
}

} // namespace

// Works out an order without writing anything. buy and sellShares call it again inside their
// transaction, so the price paid is the one of that moment and not one shown earlier. Empty when
// the ticker is unlisted, delisted or has no price.
std::optional<TradePreview> preview(db::Connection& db, int who, std::string_view ticker, Side side, double amount,
                                    Unit unit) {
    auto row =
        db.value<bool>("SELECT EXISTS (SELECT 1 FROM stock_listing WHERE who = ? AND ticker = ? AND delistedAbs "
                       "IS NULL)",
                       who, ticker);
    auto quote = price(db, who, ticker);
    if (!row || !quote) return {};
    Commission terms = catalog::commission(today(db, who).year);
    TradePreview order{.price = model::fill(quote->now, instrument(db, who, ticker).spread, side)};
    // For a purchase in dollars the commission has to fit inside the amount. With a fixed part of
    // 1 and a rate of 0.01, an amount of 100 leaves 98 for shares. An amount smaller than its
    // commission gives 0 shares, which buy refuses. For a sale in dollars the amount is the gross,
    // and the fee comes off afterwards.
    if (unit == Unit::SHARES)
        order.shares = amount;
    else if (side == Side::BUY)
        order.shares = std::max(0.0, (amount - (terms.fixed + amount * terms.rate)) / order.price);
    else
        order.shares = amount / order.price;
    double gross = order.shares * order.price;
    order.fee = model::fee(gross, terms);
    // For a buyer this is what leaves the purse, for a seller what is left after the fee. It can
    // be negative on a tiny sale; sellShares uses its own net, held at 0.
    order.total = side == Side::BUY ? gross + order.fee : gross - order.fee;
    return order;
}

Outcome buy(db::Connection& db, int who, std::string_view ticker, double amount, Unit unit) {
    return db::transaction::run(db, [&]() -> Outcome {
        auto order = preview(db, who, ticker, Side::BUY, amount, unit);
        // The owner buys a label back whole, for what it is worth: its price may lie far below that.
        if (!order || instrument(db, who, ticker).mine) return refuse(strings::NOT_LISTED);
        if (order->shares <= 0 || order->total < 1) return refuse(strings::TOO_LITTLE);
        if (!covers(db, who, order->total)) return refuse(strings::NEED_CASH, Outcome::Lack::CASH);
        pay(db, who, order->total);
        int abs = today(db, who).abs();
        // The cost recorded is the total with commission, so a holding has to earn back its fee
        // before it shows a gain.
        addShares(db, who, ticker, order->shares, order->total, abs);
        log(db, who,
            {abs, std::string(ticker), "buy", order->shares, order->price, order->fee, order->total, "trade"});
        career::onTrade(db, who, ticker, Side::BUY, order->total);
        return done(strings::BOUGHT(dollars(order->total), instrument(db, who, ticker).name));
    });
}

Outcome sell(db::Connection& db, int who, std::string_view ticker, double amount, Unit unit) {
    return db::transaction::run(db, [&] { return sellShares(db, who, ticker, amount, unit, Seller::PLAYER); });
}

// Takes the face value in dollars; the fee comes on top of it. The bond is looked up in the
// catalog, not among the player's listings.
Outcome buyBond(db::Connection& db, int who, std::string_view ticker, double face) {
    return db::transaction::run(db, [&]() -> Outcome {
        const Instrument* bond = catalog::get(ticker);
        if (!bond || bond->kind != Kind::BOND) return refuse(strings::NOT_LISTED);
        StoredWeek now = today(db, who);
        double fee = model::fee(face, catalog::commission(now.year));
        if (face < 100) return refuse(strings::TOO_LITTLE);
        if (!covers(db, who, face + fee)) return refuse(strings::NEED_CASH, Outcome::Lack::CASH);
        pay(db, who, face + fee);
        // The rate of the purchase year is stored with the bond, and the weekly coupon is paid
        // from that stored rate, whatever later years offer.
        db.exec("INSERT INTO stock_bond (who, id, ticker, face, rate, startAbs, maturityAbs) "
                "VALUES (?, NULL, ?, ?, ?, ?, ?)",
                who, ticker, decimals(face, 2), catalog::rate(now.year), now.abs(),
                now.abs() + bond->years * model::WEEKS);
        log(db, who, {now.abs(), bond->ticker, "buy", 0, 100, fee, face + fee, "bond"});
        return done(strings::BOUGHT(dollars(face), bond->name));
    });
}

Outcome sellBond(db::Connection& db, int who, int64_t id) {
    return db::transaction::run(db, [&] { return sellBond(db, who, id, Seller::PLAYER); });
}

// Quotes a call and a put at each strike for one expiry. Coins and bonds have no options, so they
// give an empty result, as does a ticker without a price. buyOption relies on this to refuse them.
std::optional<OptionChain> chain(db::Connection& db, int who, std::string_view ticker, int weeks) {
    auto all = listed(db, who);
    auto found = all.find(std::string(ticker));
    auto quote = price(db, who, ticker);
    if (found == all.end() || !quote || found->second.kind == Kind::CRYPTO || found->second.kind == Kind::BOND)
        return {};
    OptionChain chain{found->second, quote->now, {}};
    model::OptionInputs inputs = model::optionInputs(chain.inst, catalog::rate(today(db, who).year));
    auto strikes = model::strikes(chain.spot);
    for (size_t i = 0; i < strikes.size(); i++)
        chain.rows[i] = {strikes[i], model::optionPrice(Option::CALL, chain.spot, strikes[i], weeks, inputs),
                         model::optionPrice(Option::PUT, chain.spot, strikes[i], weeks, inputs)};
    return chain;
}

Outcome buyOption(db::Connection& db, int who, std::string_view ticker, Option kind, double strike, int weeks,
                  int contracts) {
    return db::transaction::run(db, [&]() -> Outcome {
        auto found = chain(db, who, ticker, weeks);
        if (!found) return refuse(strings::NOT_LISTED);
        StoredWeek now = today(db, who);
        contracts = std::max(1, contracts);
        // The limit spans all open options on the ticker, calls and puts of any strike and expiry
        // together, not each order alone.
        auto open = db.value<int64_t>(
            "SELECT SUM(contracts) FROM stock_option WHERE who = ? AND ticker = ? AND state = 'open'", who, ticker);
        if (open + contracts > model::MOST_CONTRACTS) return refuse(strings::MOST_CONTRACTS(model::MOST_CONTRACTS));
        double per = model::optionPrice(kind, found->spot, strike, weeks,
                                        model::optionInputs(found->inst, catalog::rate(now.year)));
        // The model's price is per share: at 2.50, with 100 shares to a contract, 3 contracts cost
        // 750 before commission.
        double cost = per * model::CONTRACT * contracts, fee = model::fee(cost, catalog::commission(now.year));
        if (cost < 1) return refuse(strings::TOO_LITTLE);
        if (!covers(db, who, cost + fee)) return refuse(strings::NEED_CASH, Outcome::Lack::CASH);
        pay(db, who, cost + fee);
        db.exec("INSERT INTO stock_option (who, id, ticker, kind, strike, expiryAbs, contracts, premium, "
                "boughtAbs, state) "
                "VALUES (?, NULL, ?, ?, ?, ?, ?, ?, ?, 'open')",
                who, ticker, key(kind), decimals(strike, 4), now.abs() + weeks, contracts, decimals(per, 4),
                now.abs());
        log(db, who,
            {now.abs(), found->inst.ticker, "buy", double(contracts), decimals(per, 4), fee, cost + fee,
             key(kind)});
        // What an option gains shows only when the price has moved.
        career::onTrade(db, who, ticker, kind == Option::CALL ? Side::BUY : Side::SELL, 0);
        return done(strings::BOUGHT(dollars(cost + fee), found->inst.name));
    });
}

Outcome sellOption(db::Connection& db, int who, int64_t id) {
    return db::transaction::run(db, [&] { return sellOption(db, who, id, Seller::PLAYER); });
}

// ---- the bank sells

std::vector<Seizable> seizable(db::Connection& db, int who) {
    Portfolio all = held(db, who);
    std::vector<Seizable> list;
    // Options that are nearly worthless are left out. The others are listed at their value less
    // the spread, the base sellOption starts from.
    for (const OptionHeld& each : all.options)
        if (each.value >= 1)
            list.push_back({Seizable::OPTION, each.id, each.ticker,
                            each.ticker + (each.kind == Option::CALL ? " CALL" : " PUT"),
                            each.value * (1 - model::OPTION_SPREAD)});
    // PLACES is indexed by the numeric value of Kind, so a new or moved Kind needs its entry here
    // too. The ticker settles ties, which keeps the list in the same order on each call.
    auto order = [](const Holding& holding) { // coins first
        constexpr int PLACES[] = {1, 2, 3, 0, 4};
        return std::pair(PLACES[size_t(holding.inst.kind)], holding.inst.ticker);
    };
    std::ranges::sort(all.holdings, {}, order);
    for (const Holding& each : all.holdings)
        if (!each.inst.mine) list.push_back({Seizable::SHARES, 0, each.inst.ticker, each.inst.name, each.value()});
    for (const Bond& each : all.bonds)
        list.push_back({Seizable::BOND, each.id, each.ticker, instrument(db, who, each.ticker).name, each.value});
    return list;
}

// Returns the whole dollars brought in, and 0 when the sale was refused. Options and bonds are
// found by id, shares by ticker.
int64_t seize(db::Connection& db, int who, const Seizable& asset) {
    return db::transaction::run(db,
                                [&] {
                                    if (asset.paper == Seizable::OPTION)
                                        return sellOption(db, who, asset.id, Seller::BANK);
                                    if (asset.paper == Seizable::BOND)
                                        return sellBond(db, who, asset.id, Seller::BANK);
                                    // The share count is read now and not taken from the list, so
                                    // earlier sales are accounted for. Without a position it is 0,
                                    // and sellShares refuses.
                                    double all = position(db, who, asset.ticker).value_or(Position{}).shares;
                                    return sellShares(db, who, asset.ticker, all, Unit::SHARES, Seller::BANK);
                                })
        .brought;
}

} // namespace game::stocks::store
