// The live market's arithmetic, and its rules under attack.
#include "online/amm.h"
#include "online/market_build.h"
#include "online/market_rules.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>
#include <random>

using namespace game::online;
using market_rules::Json;

// The expected numbers pin the fee and the curve. The pool opens with 250,000 shares against a
// virtual 2,500,000, so the price is 10. Of 50,000 dollars, 1% is withheld from the curve: 250,000
// * 49,500 / 2,549,500 gives 4853.893 shares.
TEST(LiveMarket, PricesFollowTheCurve) {
    amm::AmmListing listing = amm::listing(10'000'000, 0.25);
    EXPECT_EQ(listing.owner, 750'000);
    EXPECT_EQ(amm::price(listing.pool), 10);
    amm::Bought bought = amm::buy(listing.pool, 50'000);
    EXPECT_NEAR(bought.shares, 4853.893, 0.001);
    EXPECT_NEAR(bought.price, 10.3010, 0.0001);
    // The withheld 1% still goes into the pool: 2,550,000 / 245,146.107 is 10.40196. Impact is
    // this price against the opening one, while bought.price is the average paid, 50,000 /
    // 4853.893.
    EXPECT_NEAR(amm::price(bought.pool), 10.40196, 0.00001);
    EXPECT_NEAR(bought.impact, 0.0402, 0.0001);
    amm::Sold sold = amm::sell(bought.pool, bought.shares);
    // Selling everything back takes 49,509.71 off the curve and pays out 99% of it. A round trip
    // therefore leaves 985.39 in the pool, from the fees of both directions.
    EXPECT_NEAR(sold.dollars, 49'014.61, 0.01);
    EXPECT_NEAR(sold.pool.cash, 985.39, 0.01);
    EXPECT_FALSE(sold.short_);
    // The virtual reserve sets the price but cannot be paid out, so a sale into a pool with no
    // cash is flagged as short.
    EXPECT_TRUE(amm::sell(listing.pool, 100).short_);

    // The price goes from 10 to 10.1 on 250,000 pool shares, so 25,000 of the 100,000 stays with
    // the pool as its quarter. The rest is held for the 750,000 shares outside, which claim it
    // through the index.
    amm::Dividend paid = amm::dividend(listing.pool, 100'000);
    EXPECT_NEAR(amm::price(paid.pool), 10.1, 1e-9);
    EXPECT_NEAR(paid.held, amm::owed(750'000, paid.index, 0), 1e-6);

    // Out-of-range input is clamped, not refused: a float of 0.9 becomes 49% of a million shares,
    // and a valuation of 1e12 becomes 5e8.
    EXPECT_EQ(amm::listing(5, 0.9).pool.shares, 490'000);
    EXPECT_EQ(amm::listing(1e12, 0.01).valuation, 5e8);
    // A cash-out takes shares out of the shares outside the pool: 300,000 of 600,000 gets half of
    // 300,000 dollars. The second call passes the 300,000 that remain, so the last holder empties
    // the pool.
    amm::CashedOut half = amm::cashOut({300'000, 0, 400'000}, 300'000, 600'000);
    EXPECT_EQ(half.dollars, 150'000);
    EXPECT_EQ(amm::cashOut(half.pool, 300'000, 300'000).pool.cash, 0);
    EXPECT_EQ(amm::toOnline(1000, 0.5), 1000);
}

namespace {

using Update = std::map<std::string, Json>;

// An in-memory copy of the database with a clock the tests move by hand. The helpers listing,
// trade, report and dividend read the current tree and build a batch of path and value pairs;
// write puts the batch to the rules and keeps it only if they accept. Tests spoil a batch between
// those two steps, or edit the tree through at to set up a state without asking the rules.
struct Market : testing::Test {
    Json tree{{"mkt", Json::object()},
              {"logins",
               {{"ann", {{"uid", "ann"}}},
                {"bob", {{"uid", "bob"}}},
                {"cy", {{"uid", "cy"}}},
                {"new", {{"uid", "new"}}}}}};
    int64_t now = 1'800'000'000'000;
    // Numbers the trade ids. It goes up when a trade is built, not when it is accepted, so a
    // refused trade uses up its id too.
    int trades = 0;
    bool admin = false;
    static constexpr int64_t DAY = int64_t(market_rules::DAY);

    // Leaves each test with three members and one listed company, ann_label. The login "new" is
    // not made a member here, so a test can try joining with it.
    Market() {
        for (const char* uid : {"ann", "bob", "cy"})
            EXPECT_EQ(
                write(uid, {{"mkt/members/" + std::string(uid), {{"joined", now}, {"seen", now}, {"nick", uid}}}}),
                "");
        // Trading needs an account of some age, and half a day is refused as too new. The day
        // passes before the listing, so the company's createdAt is the time at which the tests
        // begin.
        now += DAY;
        EXPECT_EQ(write("ann", listing("ann", "label", "ANN")), "");
    }

    // Walks the path one key at a time and creates what is missing, as the json operator[] does.
    // For "mkt/cos", from goes 0, 4, 8 and the loop ends past the size of 7. The result refers
    // into the tree, so it must not be kept across a write that replaces the tree.
    static Json& at(Json& tree, const std::string& path) {
        Json* node = &tree;
        for (size_t from = 0; from <= path.size();) {
            size_t end = std::min(path.find('/', from), path.size());
            node = &(*node)[path.substr(from, end - from)];
            from = end + 1;
        }
        return *node;
    }
    const Json& get(const std::string& path) const { return market_rules::get(tree, path); }
    // A missing or non-numeric value counts as 0, which lets trade treat a first-time buyer as a
    // holder of nothing.
    double number(const std::string& path) const { return get(path).is_number() ? get(path).get<double>() : 0; }

    // The refusal without the company's name; "" when it was written.
    std::string write(const std::string& uid, const Update& update) {
        // The batch is applied to a copy, and the rules compare the tree before with the tree
        // after as one step. A null value is stored as null here; the key is not erased.
        Json after = tree;
        std::vector<std::string> paths;
        for (const auto& [path, value] : update) {
            at(after, path) = value;
            paths.push_back(path);
        }
        market_rules::Verdict verdict = market_rules::check(tree, after, paths, uid, now, admin);
        // A refusal leaves the tree as it was, so a test can try many bad batches in a row and
        // still write the honest one afterwards.
        if (verdict) tree = after;
        // Cuts the reason after its first ": ". A reason without one is returned whole.
        size_t colon = verdict.reason.find(": ");
        return colon == std::string::npos ? verdict.reason : verdict.reason.substr(colon + 2);
    }

    // Builds the five entries that make up a listing. They have to agree: the owner's holding and
    // portfolio line both carry the shares the pool doesn't have, 750,000 of a million at a float
    // of 0.25, and the ticker points back at the company's id.
    Update listing(const std::string& uid, const std::string& kind, const std::string& ticker, double worth = 1e7) {
        amm::AmmListing made = amm::listing(worth, 0.25);
        std::string co = uid + "_" + kind;
        return {{"mkt/cos/" + co,
                 {{"owner", uid},
                  {"nick", uid},
                  {"kind", kind},
                  {"name", "Night Bus"},
                  {"ticker", ticker},
                  {"createdAt", now},
                  {"status", "listed"},
                  {"pool", {{"cash", 0}, {"virtual", made.pool.virtual_}, {"shares", made.pool.shares}}},
                  {"price", made.price},
                  {"index", 0},
                  {"divPool", 0},
                  {"report", {{"profit", 0}, {"at", 0}}}}},
                {"mkt/holders/" + co + "/" + uid, {{"shares", made.owner}, {"cost", 0}, {"div", 0}}},
                {"mkt/port/" + uid + "/" + co, made.owner},
                {"mkt/tickers/" + ticker, co},
                {"mkt/feed/l" + co + ticker,
                 {{"kind", "list"}, {"uid", uid}, {"ticker", ticker}, {"amount", worth}, {"at", now}}}};
    }

    // As the game writes it: dollars for a purchase, shares for what is given back.
    Update trade(const std::string& uid, const std::string& side, double amount,
                 const std::string& co = "ann_label", std::string tid = "") {
        std::string company = "mkt/cos/" + co, place = "mkt/holders/" + co + "/" + uid;
        // A caller that names its own id leaves the counter alone, so it has to keep its ids
        // distinct itself.
        if (tid.empty()) tid = "t" + std::to_string(++trades);
        // Pool, holding and index are read when the trade is built. If another trade on the same
        // company is written first, this batch no longer fits the pool and is refused.
        amm::AmmPool pool{number(company + "/pool/cash"), number(company + "/pool/virtual"),
                          number(company + "/pool/shares")};
        double had = number(place + "/shares"), cost = number(place + "/cost"), index = number(company + "/index");
        double owed = amm::owed(had, index, number(place + "/div")), gain = 0;
        // A claim matches none of the three sides, so the pool stays as it is and both paid and
        // the change in shares come out as 0.
        amm::AmmPool after = pool;
        if (side == "buy") after = amm::buy(pool, amount).pool;
        if (side == "sell") after = amm::sell(pool, amount).pool;
        // The third argument is what is outside the pool, by which the cash is divided.
        if (side == "cashout") after = amm::cashOut(pool, amount, amm::SHARES - pool.shares).pool;
        // Both signs follow the pool. Cash going in makes paid positive, and shares leaving the
        // pool are added to the holder, so shares are neither made nor lost by a trade.
        double paid = after.cash - pool.cash, has = had - (after.shares - pool.shares);
        if (side == "buy") cost += paid;
        // The cost leaves in proportion to the shares given up. With 100 shares that cost 1,000,
        // selling 50 for 700 takes off a part of 500 and books a gain of 200. It divides by had,
        // so the trader must hold something.
        if (side == "sell" || side == "cashout") {
            double part = cost / had * amount;
            gain = -paid - part;
            cost -= part;
        }
        std::string counter = "mkt/limits/" + uid, stats = "mkt/stats/" + uid;
        // The daily counter runs for 24 hours from its stored start, not from midnight. Within
        // that time the totals are carried on; after it they begin again at this trade.
        double day = number(counter + "/day");
        bool same = day > 0 && double(now) < day + market_rules::DAY;
        double bought = std::max(0.0, paid) + (same ? number(counter + "/bought") : 0);
        // Counts sale proceeds and claimed dividends, but leaves out dividends from the trader's
        // own company, recognised by the uid at the start of its id.
        double received =
            std::max(0.0, -paid) + (co.starts_with(uid) ? 0 : owed) + (same ? number(counter + "/received") : 0);
        double price = amm::price(after);
        // The last, co and tid fields tie the counter and stats to this one trade. Setting div to
        // the index marks the dividend as claimed, so owed starts again from there. A new counter
        // starts a minute before now, but no sooner than a full day after the previous start.
        // History is keyed by the hour since the epoch.
        return {{company + "/pool", {{"cash", after.cash}, {"virtual", after.virtual_}, {"shares", after.shares}}},
                {company + "/price", price},
                {company + "/divPool", number(company + "/divPool") - owed},
                {company + "/last", tid},
                {place, {{"shares", has}, {"cost", cost}, {"div", index}}},
                {"mkt/port/" + uid + "/" + co, has},
                {"mkt/trades/" + co + "/" + tid,
                 {{"uid", uid},
                  {"side", side},
                  {"shares", has - had},
                  {"cash", paid},
                  {"div", owed},
                  {"price", price},
                  {"at", now}}},
                {counter,
                 {{"day", same ? day : std::max(double(now) - 60'000, day > 0 ? day + market_rules::DAY : 0)},
                  {"bought", bought},
                  {"received", received},
                  {"co", co},
                  {"tid", tid}}},
                {"mkt/history/" + co + "/" + std::to_string(now / 3'600'000), price},
                {stats,
                 {{"nick", uid},
                  {"gains", number(stats + "/gains") + gain},
                  {"divs", number(stats + "/divs") + owed},
                  {"co", co},
                  {"tid", tid}}}};
    }

    // The same record goes to the company and to the log of reports, with one shared time.
    Update report(double profit, const std::string& id = "r1") {
        Json record{{"profit", profit}, {"at", now}};
        return {{"mkt/cos/ann_label/report", record}, {"mkt/reports/ann_label/" + id, record}};
    }
    // Splits the amount as amm::dividend does: the pool's portion becomes cash, the rest waits in
    // divPool, and the index rises so that holders can claim it. The paid field copies the
    // report's time, which spends that report; a report has to be written first.
    Update dividend(double amount) {
        std::string company = "mkt/cos/ann_label/";
        amm::AmmPool pool{number(company + "pool/cash"), number(company + "pool/virtual"),
                          number(company + "pool/shares")};
        amm::Dividend paid = amm::dividend(pool, amount);
        return {{company + "pool",
                 {{"cash", paid.pool.cash}, {"virtual", paid.pool.virtual_}, {"shares", paid.pool.shares}}},
                {company + "price", amm::price(paid.pool)},
                {company + "index", number(company + "index") + paid.index},
                {company + "divPool", number(company + "divPool") + paid.held},
                {company + "paid", get(company + "report/at")}};
    }
};

} // namespace

TEST_F(Market, TakesWhatTheGameWrites) {
    EXPECT_EQ(write("bob", trade("bob", "buy", 200'000)), "");
    EXPECT_EQ(write("ann", report(50'000)), "");
    EXPECT_EQ(write("ann", dividend(50'000)), "");
    // The company's paid time already equals its report's time, so this report can't carry a
    // second dividend.
    EXPECT_EQ(write("ann", dividend(50'000)), "only an admin changes a company like that") << "one for each report";
    EXPECT_EQ(write("bob", trade("bob", "claim", 0)), "");
    // The purchase gave bob about 18,347 shares. At 0.05 dollars for each of a million shares he
    // is owed about 917.
    EXPECT_GT(number("mkt/stats/bob/divs"), 900); // 1.9% of it
    double shares = number("mkt/holders/ann_label/bob/shares");
    EXPECT_EQ(write("bob", trade("bob", "sell", shares / 2)), "");
    // The owner's shares are locked after the listing; eight days later the lock has run out.
    // Selling 5,000 leaves ann 745,000, well above the 51% she must keep.
    now += 8 * DAY;
    EXPECT_EQ(write("ann", trade("ann", "sell", 5'000)), "");
    EXPECT_EQ(write("ann", trade("ann", "claim", 0)), "");

    admin = true;
    // Delisting drops the virtual reserve, so the price written with it is worked out from the
    // real cash alone.
    amm::AmmPool pool{number("mkt/cos/ann_label/pool/cash"), 0, number("mkt/cos/ann_label/pool/shares")};
    EXPECT_EQ(
        write("boss", {{"mkt/cos/ann_label/status", "delisted"},
                       {"mkt/cos/ann_label/pool", {{"cash", pool.cash}, {"virtual", 0}, {"shares", pool.shares}}},
                       {"mkt/cos/ann_label/price", amm::price(pool)}}),
        "");
    admin = false;
    EXPECT_EQ(write("cy", trade("cy", "buy", 1'000)), "a delisted company can only be cashed out");
    // The old holders' cash isn't the owner's to take.
    EXPECT_EQ(write("ann", listing("ann", "label", "NEW")), "the old shares are cashed out first");
    // When both have cashed out, no shares are left outside the pool, and the same company id can
    // be listed again below.
    for (const char* uid : {"bob", "ann"})
        EXPECT_EQ(
            write(uid, trade(uid, "cashout", number("mkt/holders/ann_label/" + std::string(uid) + "/shares"))), "");
    EXPECT_NEAR(number("mkt/cos/ann_label/pool/cash"), 0, 0.001);
    EXPECT_EQ(write("ann", listing("ann", "label", "NEW")), "");
}

// The rules compare to the last cent what phones have rounded: years of trades with the game's own updates.
TEST_F(Market, NeverRefusesAnHonestGame) {
    // The constant seed makes a failing run repeatable with the same standard library.
    // Distributions may differ between libraries, so the counts at the end are checked as lower
    // bounds.
    std::mt19937 luck(7);
    auto random = [&](double from, double to) { return std::uniform_real_distribution(from, to)(luck); };
    auto sent = [&](const std::string& uid, const Json& update) { // as it arrives: text, with the server's time
        std::string text = update.dump(), stamp = R"({".sv":"timestamp"})";
        // The stamp is an object, and the whole of it is replaced by a bare number. The loop ends
        // because the replacement never contains the stamp.
        for (size_t at; (at = text.find(stamp)) != std::string::npos;)
            text.replace(at, stamp.size(), std::to_string(now));
        return write(uid, Json::parse(text).get<Update>());
    };
    // Hides the fixture's trade of the same name: here the game's own builder makes the update
    // from a snapshot of the tree. It returns whether the builder offered a trade; declining is
    // allowed, but an offered trade must pass the rules.
    auto trade = [&](const std::string& uid, market::Side side, std::optional<double> amount) {
        auto some = [&](const std::string& path) -> const Json& { return get("mkt/" + path + uid); };
        market::TradeSnapshot before{.id = "ann_label",
                                     .company = market::company("ann_label", get("mkt/cos/ann_label"))};
        before.holding = market::holding(some("holders/ann_label/"));
        // Limits and stats exist only after a first trade. Until then the snapshot keeps its
        // defaults.
        if (const Json& day = some("limits/"); day.is_object())
            before.limits = market::Limits{day["day"], day["bought"], day["received"]};
        if (const Json& stats = some("stats/"); stats.is_object())
            before.stats = market::Stats{uid, stats["gains"], stats["divs"]};
        market::build::Trade made = market::build::trade(
            before, uid, uid, side, amount, "t" + std::to_string(now) + std::to_string(++trades), double(now));
        if (made.trade) {
            EXPECT_EQ(sent(uid, made.update), "") << made.update;
        }
        return bool(made.trade);
    };
    int done = 0, dividends = 0;
    for (int i = 0; i < 1500; i++) {
        // A step is up to 3e7 milliseconds, a little over eight hours, so the run crosses many
        // starts of the daily counter.
        now += int64_t(random(1, 3e7));
        const char* uid = i % 9 == 0 ? "ann" : i % 2 ? "bob" : "cy";
        double held = number("mkt/holders/ann_label/" + std::string(uid) + "/shares");
        // Happens 38 times in 1500 turns, at 5, 45 and so on up to 1485.
        if (i % 40 == 5) {
            EXPECT_EQ(
                sent("ann", market::build::report("ann_label", random(1000, 60'000), "r" + std::to_string(i))), "");
            // Read after the report is written, so the dividend is built on that report and not on
            // the one before.
            market::LiveCompany company = market::company("ann_label", get("mkt/cos/ann_label"));
            market::build::Dividend paid = market::build::dividend(
                company, get("mkt/holders/ann_label"), random(1, 50'000), "ann", "ann", "d" + std::to_string(now));
            // The builder gives a null update when it won't pay, and that turn isn't counted. More
            // than 30 of the 38 have to go through.
            if (!paid.update.is_null()) {
                EXPECT_EQ(sent("ann", paid.update), "");
                dividends++;
            }
        } else if (i % 3 == 0) {
            done += trade(uid, market::Side::BUY, random(50, 400'000));
        } else {
            // Multiples of 5 claim. Of the others, multiples of 7 sell the whole holding, and the
            // rest sell a random portion of it.
            done += i % 5 ? trade(uid, market::Side::SELL, i % 7 ? random(0, held) : held)
                          : trade(uid, market::Side::CLAIM, std::nullopt);
        }
    }
    EXPECT_GT(done, 800);
    EXPECT_GT(dividends, 30);
    // Set directly in the tree, without an admin's write. The virtual reserve goes too, because
    // cash-outs divide real cash only.
    at(tree, "mkt/cos/ann_label/status") = "delisted";
    at(tree, "mkt/cos/ann_label/pool/virtual") = 0;
    // Each holder gives back a random number of shares a day, and on the last day no amount is
    // given, which cashes out what is left. Pool and dividend pool must then both be empty to the
    // cent, so rounding has neither lost nor made money over the whole run.
    for (int day = 0; day < 30; day++, now += DAY)
        for (const char* uid : {"cy", "ann", "bob"})
            if (number("mkt/holders/ann_label/" + std::string(uid) + "/shares") > 0)
                trade(uid, market::Side::CASHOUT, day < 29 ? std::optional(random(0, 60'000)) : std::nullopt);
    EXPECT_NEAR(number("mkt/cos/ann_label/pool/cash"), 0, 0.01);
    EXPECT_NEAR(number("mkt/cos/ann_label/divPool"), 0, 0.01);
}

TEST_F(Market, RefusesChangedTrades) {
    // This purchase gets the id t1, which the table below uses as somebody else's earlier trade.
    ASSERT_EQ(write("bob", trade("bob", "buy", 50'000)), "");
    // One change to an otherwise honest purchase, with the refusal it must meet.
    struct Attack {
        const char *path, *field; // of the purchase; "" for the whole value
        Json value;               // a number is added to what is there
        const char* refusal;
    };
    auto spoil = [&](const Attack& attack) {
        // A new purchase for each row, so its id moves on each time. That is why the table writes
        // TID and the next lines put in the current one.
        Update update = trade("cy", "buy", 10'000);
        std::string path = attack.path;
        if (path.ends_with("/TID")) path.replace(path.size() - 3, 3, "t" + std::to_string(trades));
        // Indexing creates a path or field that the purchase doesn't have, which is how the rows
        // at the end of the table add entries of their own.
        Json& value = *attack.field ? update[path][attack.field] : update[path];
        // Numbers are added only where a number already stands. Adding -10,000 to bought makes it
        // 0, and adding 120,000 to day moves it from a minute ago to a minute ahead. The 99 for
        // hour 500000 is put in as it is, because the purchase itself writes hour 500024.
        value = attack.value.is_number() && value.is_number()
                    ? Json(value.get<double>() + attack.value.get<double>())
                    : attack.value;
        return write("cy", update);
    };
    for (const Attack& attack :
         std::vector<Attack>{{"mkt/holders/ann_label/cy", "shares", 500, "the holding does not match the pool"},
                             {"mkt/cos/ann_label/pool", "cash", 50, "the trade record does not match the pool"},
                             {"mkt/cos/ann_label/pool", "virtual", 1000, "the reserve cannot change"},
                             {"mkt/cos/ann_label/price", "", 1, "the price is the pool's"},
                             {"mkt/cos/ann_label/divPool", "", 10, "the dividend pool does not match the claim"},
                             {"mkt/cos/ann_label/last", "", "t1", "only an admin changes a company like that"},
                             {"mkt/trades/ann_label/TID", "uid", "bob", "a trade is written by its trader"},
                             {"mkt/trades/ann_label/TID", "at", -5, "a trade's time is the server's"},
                             {"mkt/trades/ann_label/TID", "div", 100, "the dividend claimed is not what is owed"},
                             {"mkt/port/cy/ann_label", "", 10, "the portfolio does not match the holding"},
                             {"mkt/limits/cy", "bought", -10'000, "the daily counter does not add up"},
                             {"mkt/limits/cy", "tid", "t1", "the daily counter is written with its trade"},
                             {"mkt/limits/cy", "day", 120'000, "a new day starts a day after the last"},
                             {"mkt/stats/cy", "gains", 1000, "the stats' gains do not add up"},
                             {"mkt/stats/cy", "divs", 1000, "the stats' dividends do not add up"},
                             {"mkt/history/ann_label/500000", "", 99, "history is the new price"},
                             // ---- what rides along
                             {"mkt/trades/ann_label/t1", "", Json{{"uid", "bob"}},
                              "mkt/trades/ann_label/t1 doesn't belong to this"},
                             {"mkt/cos/ann_label/nick", "", "cy", "a trade changed nick"},
                             {"mkt/cos/ann_label/owner", "", "cy", "a trade changed owner"},
                             {"mkt/holders/ann_label/bob", "", nullptr, "a player writes only their own holding"},
                             {"mkt/tickers/CY", "", "cy_label", "a company is not deleted"},
                             {"profiles/cy", "", Json{{"name", "Bob"}}, "not the market"}})
        EXPECT_EQ(spoil(attack), attack.refusal) << attack.path << " " << attack.field;
    // Nothing refused above has touched the tree, so this purchase still fits. Written a second
    // time it fails, as the pool has moved.
    Update honest = trade("cy", "buy", 10'000);
    EXPECT_EQ(write("bob", honest), "a player writes only their own holding");
    EXPECT_EQ(write("cy", honest), "");
    EXPECT_NE(write("cy", honest), "") << "the same trade twice";
}

TEST_F(Market, SharesAreNeverCheaperThanTheCurve) {
    // Both copies come from one built trade, so both have the id t1.
    Update greedy = trade("cy", "buy", 10'000), fair = greedy;
    double more = 5;
    auto add = [](Json& value, double amount) { value = value.get<double>() + amount; };
    Json& pool = greedy["mkt/cos/ann_label/pool"];
    // The five extra shares are carried through the pool, holding, portfolio and trade record, and
    // the price and history are worked out again. All entries agree with each other, so the curve
    // itself has to catch it.
    add(pool["shares"], -more);
    add(greedy["mkt/holders/ann_label/cy"]["shares"], more);
    add(greedy["mkt/port/cy/ann_label"], more);
    add(greedy["mkt/trades/ann_label/t1"]["shares"], more);
    double price = (pool["cash"].get<double>() + pool["virtual"].get<double>()) / pool["shares"].get<double>();
    greedy["mkt/cos/ann_label/price"] = price;
    greedy["mkt/history/ann_label/" + std::to_string(now / 3'600'000)] = price;
    EXPECT_EQ(write("cy", greedy), "more shares than the curve gives");
    EXPECT_EQ(write("cy", fair), "");
}

// A cent is within what computers round, but not a thousand times.
TEST_F(Market, NobodyNibblesAtWhatOthersAreOwed) {
    ASSERT_EQ(write("bob", trade("bob", "buy", 200'000)), "");
    ASSERT_EQ(write("ann", report(50'000)), "");
    ASSERT_EQ(write("ann", dividend(50'000)), "");
    // Takes the update by value, so the original stays honest and can be used again. A missing
    // value counts as 0.
    auto more = [&](Update update, const std::string& path, const char* field, double amount) {
        Json& value = *field ? update[path][field] : update[path];
        value = (value.is_number() ? value.get<double>() : 0) + amount;
        return update;
    };
    const std::string company = "mkt/cos/ann_label/", mine = "mkt/holders/ann_label/cy";
    // Builds a new claim at each call, with an id of its own. Cy holds nothing, so any dividend in
    // it is more than is owed.
    auto claim = [&] { return trade("cy", "claim", 0); };
    // Each of these changes is less than a cent or a tiny fraction of a share. A tolerance meant
    // for rounding must not let them pass, since a claim can be repeated.
    EXPECT_EQ(write("cy", more(claim(), company + "divPool", "", -0.009)),
              "the dividend pool does not match the claim");
    EXPECT_EQ(write("cy", more(claim(), company + "pool", "cash", -0.009)), "a claim moves no shares");
    EXPECT_EQ(write("cy", more(more(claim(), mine, "shares", 5e-7), "mkt/port/cy/ann_label", "", 5e-7)),
              "a claim moves no shares");
    EXPECT_EQ(write("bob", more(trade("bob", "claim", 0), "mkt/holders/ann_label/bob", "div", -4e-11)),
              "the holding's dividend checkpoint must be the index");
    // The 500 extra dollars are entered in the trade, dividend pool, stats and counter alike, and
    // balanced by a field named rest in the holding.
    Update greedy = claim(); // more than is owed, by a rest below nothing
    greedy = more(more(greedy, "mkt/trades/ann_label/t" + std::to_string(trades), "div", 500), mine, "rest", -500);
    greedy = more(more(greedy, company + "divPool", "", -500), "mkt/stats/cy", "divs", 500);
    EXPECT_EQ(write("cy", more(greedy, "mkt/limits/cy", "received", 500)),
              "the dividend claimed is not what is owed");
    // A board of gains that nobody made.
    Update sale = trade("bob", "sell", 1000);
    EXPECT_EQ(write("bob", more(sale, "mkt/stats/bob", "gains", 1000)), "the stats' gains do not add up");
    EXPECT_EQ(write("bob", more(sale, "mkt/holders/ann_label/bob", "cost", -1000)),
              "the holding's cost does not add up");
    EXPECT_EQ(write("bob", sale), "");

    at(tree, company + "status") = "delisted";
    at(tree, company + "pool/virtual") = 0;
    // A thousandth of a share is worth about 0.0003 dollars here, so 0.009 more is many times its
    // value though it is under a cent. The pool and the trade record are changed together, so they
    // still match.
    Update out = trade("bob", "cashout", 1e-3);
    EXPECT_EQ(write("bob", more(more(out, company + "pool", "cash", -0.009),
                                "mkt/trades/ann_label/t" + std::to_string(trades), "cash", -0.009)),
              "a cash-out is the pool's cash pro rata");
}

// The newest sixty lines are read, by their names.
TEST_F(Market, NobodyFreezesTheNews) {
    // A trade with a news line under the same id.
    auto told = [&](const char* side, double amount, const std::string& tid) {
        Update update = trade("bob", side, amount, "ann_label", tid);
        update["mkt/feed/" + tid] = {{"kind", "trade"}, {"uid", "bob"},     {"nick", "bob"}, {"co", "ann_label"},
                                     {"ticker", "ANN"}, {"amount", amount}, {"side", side},  {"at", now}};
        return write("bob", update);
    };
    // An id with the time first, so that sorting by name is sorting by time. Adding 100 keeps the
    // counter at three digits. It hides the fixture's at.
    auto at = [&](int64_t later) {
        return "t" + std::to_string(now + later) + "bob001" + std::to_string(100 + ++trades);
    };
    // A name in z sorts after those that begin with t and a time, so it would stay among the
    // newest. Here the claim is already refused for having nothing to tell.
    EXPECT_EQ(told("claim", 0, "zzzz0001"), "no news of nothing");
    EXPECT_EQ(told("buy", 99'000, at(0)), "no news of nothing");
    EXPECT_EQ(told("buy", 150'000, "zzzz0001"), "the news are in the order of their time");
    // A day ahead is refused like a wrong first letter, since later news would sort below it.
    // Twenty seconds behind is accepted.
    EXPECT_EQ(told("buy", 150'000, at(DAY)), "the news are in the order of their time");
    EXPECT_EQ(told("buy", 150'000, 'z' + at(0).substr(1)), "the news are in the order of their time");
    EXPECT_EQ(told("buy", 150'000, at(-20'000)), "");
    EXPECT_EQ(write("ann", report(50'000)), "");
    Update paid = dividend(20'000);
    // Two lines for one dividend, a millisecond apart in name. With either one removed the update
    // would tell it once; the test drops the first.
    for (const std::string& id : {"d" + std::to_string(now), "d" + std::to_string(now + 1)}) {
        paid["mkt/feed/" + id] = {{"kind", "div"},   {"uid", "ann"},     {"nick", "ann"},
                                  {"ticker", "ANN"}, {"amount", 20'000}, {"at", now}};
    }
    EXPECT_EQ(write("ann", paid), "one line for each dividend");
    paid.erase("mkt/feed/d" + std::to_string(now));
    EXPECT_EQ(write("ann", paid), "");
}

// Every phone reads the companies, their holders and the board.
TEST_F(Market, NothingGathersInTheMarket) {
    for (const char* path :
         {"mkt/cos/ann_label/pool", "mkt/holders/ann_label/bob", "mkt/stats/bob", "mkt/limits/bob"}) {
        // The extra field goes into a record that the purchase writes anyway, so the path is
        // allowed and the field has to be refused.
        Update more = trade("bob", "buy", 1'000);
        more[path]["more"] = std::string(500, 'x');
        EXPECT_EQ(write("bob", more), "unknown field") << path;
    }
    // An unknown field that is already stored and comes back unchanged doesn't block the write;
    // otherwise this member could no longer update seen.
    Json& member = at(tree, "mkt/members/bob"); // an older one, which the game writes back as it was
    member["more"] = 5;
    Json seen = member;
    seen["seen"] = now;
    EXPECT_EQ(write("bob", {{"mkt/members/bob", seen}}), "");
}

TEST_F(Market, APortfolioHoldsWhatWasTraded) {
    // Refused for a company that doesn't exist, for a real one without a trade, and below as an
    // extra line in a real trade. With that line erased, the same update passes.
    EXPECT_NE(write("bob", {{"mkt/port/bob/anything", 5}}), "");
    EXPECT_NE(write("bob", {{"mkt/port/bob/ann_label", 5}}), "");
    Update more = trade("bob", "buy", 1'000);
    more["mkt/port/bob/anything"] = 5;
    EXPECT_NE(write("bob", more), "");
    more.erase("mkt/port/bob/anything");
    EXPECT_EQ(write("bob", more), "");
}

// An owner can report what they like. What they pay out of it must not make others rich.
TEST_F(Market, DividendsGrowOnWhatWasPaidIn) {
    // Each call moves ten minutes on, so that a new report is allowed, then reports and pays the
    // same amount. The report stops at 5e7; the dividend does not.
    auto pays = [&](double amount) {
        now += 600'000;
        EXPECT_EQ(write("ann", report(std::min(5e7, amount), "r" + std::to_string(now))), "");
        return write("ann", dividend(amount));
    };
    const char* TOO_MUCH = "more than a tenth of what shareholders have paid in";
    EXPECT_EQ(pays(5e7), TOO_MUCH) << "nobody has";
    ASSERT_EQ(write("bob", trade("bob", "buy", 500'000)), "");
    EXPECT_EQ(pays(5e7), TOO_MUCH);
    // Bob paid in 500,000, so the limit is 50,000. A quarter of the shares isn't the owner's:
    // 201,000 would give them 50,250, and 200,000 gives exactly 50,000.
    EXPECT_EQ(pays(201'000), TOO_MUCH); // a quarter of it isn't the owner's
    EXPECT_EQ(pays(200'000), "");
    EXPECT_EQ(pays(200'000), TOO_MUCH) << "ten minutes later";
    now += DAY;
    EXPECT_EQ(pays(200'000), "");
    double before = number("mkt/stats/bob/divs");
    EXPECT_EQ(write("bob", trade("bob", "claim", 0)), "");
    // Bob's 41,319 or so shares earn 0.2 dollars each from both dividends, about 16,500 in all.
    EXPECT_LT(number("mkt/stats/bob/divs") - before, 100'000);
    now += 600'000;
    // This report waits a day before it is paid from. The waiting earns no allowance, so the
    // payment is refused, while a new report right after it can pay the same amount.
    EXPECT_EQ(write("ann", report(1e6)), "");
    now += DAY;
    EXPECT_EQ(write("ann", dividend(200'000)), TOO_MUCH) << "a day that a report waits would count twice";
    EXPECT_EQ(pays(200'000), "");
}

TEST_F(Market, HoldsToItsLimits) {
    EXPECT_EQ(write("ann", trade("ann", "buy", 1'000)), "an owner cannot buy their own company");
    EXPECT_EQ(write("bob", trade("bob", "buy", 50)), "a trade is between $100 and $500,000");
    EXPECT_EQ(write("bob", trade("bob", "buy", 600'000)), "a trade is between $100 and $500,000");
    // Four purchases at the largest size bring the day's total to 2,000,000, which is still
    // accepted.
    for (int i = 0; i < 4; i++) EXPECT_EQ(write("bob", trade("bob", "buy", 500'000)), "");
    EXPECT_EQ(write("bob", trade("bob", "buy", 1'000)), "over the day's buying limit");
    EXPECT_EQ(write("ann", trade("ann", "sell", 1'000)), "the owner's shares are locked");
    // Both are built on the pool as it is now. Writing the first moves the pool, so the second no
    // longer matches.
    Update first = trade("bob", "sell", 100), second = trade("cy", "buy", 1'000); // on the same pool
    EXPECT_EQ(write("bob", first), "");
    EXPECT_NE(write("cy", second), "");
    now += DAY;
    EXPECT_EQ(write("bob", trade("bob", "buy", 1'000)), "");
    now += 7 * DAY;
    // Puts ann just above the line: 510,100 less 200 is 509,900, under 51% of a million.
    at(tree, "mkt/holders/ann_label/ann/shares") = 510'100;
    EXPECT_EQ(write("ann", trade("ann", "sell", 200)), "the owner keeps 51%");

    // A backdated joined would get round the waiting time, both on joining and, below, by joining
    // again.
    EXPECT_EQ(write("new", {{"mkt/members/new", {{"joined", now - 2 * DAY}, {"seen", now}}}}),
              "joined is the server's time");
    EXPECT_EQ(write("new", {{"mkt/members/new", {{"joined", now}, {"seen", now}}}}), "");
    now += DAY / 2;
    EXPECT_EQ(write("new", trade("new", "buy", 1'000)), "the account is too new to trade");
    EXPECT_EQ(write("new", {{"mkt/members/new", {{"joined", now - DAY}, {"seen", now}}}}), "an account joins once");
}

// With a slash in its name, which no rule of the paths sees.
TEST_F(Market, NoCompanyHidesWithinAnother) {
    Update listed = listing("bob", "label", "BOB");
    // The nested record looks like a delisted company when read by the path bob_label/bob: real
    // cash, no virtual reserve, and half the shares outside the pool, all in the nested holding.
    listed["mkt/cos/bob_label"]["bob"] = {
        {"owner", "x"}, {"status", "delisted"}, {"pool", {{"cash", 400'000}, {"virtual", 0}, {"shares", 500'000}}}};
    listed["mkt/holders/bob_label/bob"]["bob"] = {{"shares", 500'000}, {"cost", 0}, {"div", 0}};
    EXPECT_EQ(write("bob", listed), "unknown field");
    for (const auto& [path, value] : listed) at(tree, path) = value; // an older one
    // Cashing out 100,000 of the 500,000 shares outside would take 80,000 of the 400,000 dollars,
    // all of it booked as gain because the cost is 0.
    Update cashed = trade("bob", "cashout", 100'000, "bob_label/bob");
    cashed.erase("mkt/history/bob_label/bob/" + std::to_string(now / 3'600'000));
    cashed.erase("mkt/port/bob/bob_label/bob");
    Json record{{"profit", 1000}, {"at", now}};
    // A report that fits the outer company travels with it, so the batch also holds an ordinary
    // change to bob_label.
    cashed["mkt/cos/bob_label/report"] = cashed["mkt/reports/bob_label/r1"] = record;
    EXPECT_EQ(write("bob", cashed), "no such company");
    EXPECT_EQ(number("mkt/stats/bob/gains"), 0);
}

TEST_F(Market, ListingsReportsAndDividendsCantBeForged) {
    // Changes one entry of an otherwise valid listing, or adds one if the path isn't there.
    auto list = [&](const char* path, const char* field, const Json& value) {
        Update update = listing("bob", "label", "BOB");
        (*field ? update[path][field] : update[path]) = value;
        return write("bob", update);
    };
    const char* company = "mkt/cos/bob_label";
    EXPECT_EQ(list(company, "pool", {{"cash", 5}, {"virtual", 2.5e6}, {"shares", 250'000}}), "the float");
    // A virtual 2.5e9 over 250,000 shares is a price of 10,000, or 1e10 for a million shares, far
    // above the cap of 5e8.
    EXPECT_EQ(list(company, "pool", {{"cash", 0}, {"virtual", 2.5e9}, {"shares", 250'000}}), "the valuation");
    EXPECT_EQ(list(company, "owner", "cy"), "a company is listed by its owner, one of each kind");
    EXPECT_EQ(list(company, "divPool", 1000), "a listing starts fresh");
    // Size is judged before the names of fields: 500 characters elsewhere are refused as an
    // unknown field, 5000 here as too large.
    EXPECT_EQ(list(company, "more", std::string(5000, 'x')), "too large");
    for (const char* nick : {"ann", "?", "Player"}) EXPECT_EQ(list(company, "nick", nick), "no nickname") << nick;
    // The mute has one millisecond left, and since below is one millisecond short of a day, so
    // both test the very edge.
    tree["mutes"] = {{"bob", {{"until", now + 1}}}};
    EXPECT_EQ(write("bob", listing("bob", "label", "BOB")), "muted");
    tree.erase("mutes");
    tree["since"] = {{"bob", now - DAY + 1}};
    EXPECT_EQ(write("bob", listing("bob", "label", "BOB")), "the account is too new");
    tree.erase("since");
    // With the pool's 250,000 this would make 1,150,000 shares out of a million.
    EXPECT_EQ(list("mkt/holders/bob_label/bob", "shares", 900'000), "the owner holds the rest");
    EXPECT_EQ(list("mkt/tickers/ANN", "", "bob_label"), "the ticker is taken");
    EXPECT_EQ(write("ann", listing("ann", "label", "ANN2")),
              "a holding, trade or history needs its company's write");

    EXPECT_EQ(write("bob", report(1000)), "only the owner reports");
    Update padded = report(1000);
    padded["mkt/holders/ann_label/ann"] = {{"shares", 1e6}, {"cost", 0}, {"div", 0}};
    EXPECT_EQ(write("ann", padded), "mkt/holders/ann_label/ann doesn't belong to this");
    padded = report(1000);
    padded["mkt/cos/ann_label/pool"] = {{"cash", 1e6}, {"virtual", 2.5e6}, {"shares", 250'000}};
    EXPECT_EQ(write("ann", padded), "a report changed pool");
    // Dividends are limited by what shareholders have paid in, so without this purchase the honest
    // one at the end would be refused.
    ASSERT_EQ(write("cy", trade("cy", "buy", 10'000)), "");
    EXPECT_EQ(write("ann", report(1000)), "");
    now += 60'000;
    EXPECT_EQ(write("ann", report(1000, "r2")), "too soon for another report");
    // Eleven minutes after the first report the time is no longer the obstacle, so this one is
    // refused for its size. The company keeps its report of 1,000, which is what the 5,000
    // dividend is measured against.
    now += 600'000;
    EXPECT_EQ(write("ann", report(1e6, "r2")), "the profit is out of bounds");
    EXPECT_EQ(write("ann", dividend(5'000)), "at most the reported profit");
    padded = dividend(1000);
    // Would set the owner's daily buying total back to 0 under cover of a dividend.
    padded["mkt/limits/ann"] = {{"co", "ann_label"}, {"bought", 0}};
    EXPECT_EQ(write("ann", padded), "mkt/limits/ann doesn't belong to this");
    EXPECT_EQ(write("ann", dividend(1000)), "");
    EXPECT_EQ(write("ann", {{"mkt/cos/ann_label/status", "halted"}}), "only an admin changes a company like that");
    EXPECT_EQ(write("bob", {{"mkt/stats/bob", {{"co", "ann_label"}, {"gains", 1e9}}}}),
              "a holding, trade or history needs its company's write");
}
