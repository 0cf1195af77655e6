#include "business/stocks/career.h"

#include "business/stocks/schema.h"
#include "business/stocks/store.h"
#include "business/stocks/strings.h"
#include "career/record.h"
#include "career/week/ledger.h"
#include "career/week/notices.h"
#include "core/decimals.h"
#include "core/numbers.h"
#include "justice/prison/schema.h"
#include "justice/prison/store.h"
#include "phone/x/schema.h"
#include "phone/x/store.h"

#include <algorithm>

namespace game::stocks::career {

using model::Side;

namespace {

constexpr int SECURITIES = 40;        // what the court calls it
constexpr double LEAST_TIPPED = 0.04; // move that a friend would mention
constexpr double STOCK_SHARE = 0.5;   // of a brand's pay

struct Account {
    const char *handle, *name;
};
constexpr Account GOSSIP{"@StonksDaily", "Stonks Daily"}, BROKER{"@VevedizirApp", "Vevedizir"};

std::string offerKey(int64_t offer) { return "offer:" + std::to_string(offer); }

std::string nameOf(db::Connection& db, int who, const std::string& ticker) {
    return store::instrument(db, who, ticker).name;
}

void post(db::Connection& db, int who, int abs, const Account& account, const std::string& text,
          MarketRandom& random) {
    if (!x::schema::enabled || time::calendar::yearOf(abs) < catalog::APP_YEAR) return; // nobody could read it
    auto some = [&](double low, double high) { return int64_t(std::floor(random.between(low, high))); };
    x::store::Tweet post{.account = x::store::newsDesk(db, who, account.handle, account.name),
                         .text = text,
                         .abs = abs,
                         .kind = "news"};
    post.likes = some(200, 9000);
    post.retweets = some(20, 900);
    post.replies = some(5, 300);
    post.views = some(20'000, 400'000);
    x::store::tweet(db, who, post);
}

void addTip(db::Connection& db, int who, int abs, const std::string& ticker, bool up, const std::string& source,
            bool insider) {
    db.exec("INSERT INTO stock_tip (who, id, abs, ticker, direction, source, insider, untilAbs, state, profit) "
            "VALUES (?, NULL, ?, ?, ?, ?, ?, ?, 'new', 0)",
            who, abs, ticker, up ? 1 : -1, source, insider, abs + 1);
}

void spreadRumour(db::Connection& db, int who, int abs, MarketRandom& random) {
    if (random.fraction() >= 0.05) return;
    std::vector<Instrument> shares;
    for (auto& [ticker, instrument] : store::listed(db, who))
        if (instrument.kind == Kind::STOCK) shares.push_back(instrument);
    if (shares.empty()) return;
    const Instrument& about = shares[size_t(random.fraction() * double(shares.size()))];
    bool up = random.fraction() < 0.5;
    addTip(db, who, abs, about.ticker, up, GOSSIP.handle, false);
    post(db, who, abs, GOSSIP, up ? strings::RUMOR_UP(about.name) : strings::RUMOR_DOWN(about.name), random);
    if (random.fraction() >= 0.5) return;
    double shock = 0.04 + 0.06 * random.fraction();
    db.exec("INSERT INTO stock_event (who, id, abs, ticker, shock, key) "
            "VALUES (?, NULL, ?, ?, ?, ?)",
            who, abs + 1, about.ticker, decimals(up ? shock : -shock, 4), up ? "rumor" : "lawsuit");
}

} // namespace

void onWeekEvents(db::Connection& db, int who, int abs) {
    MarketRandom random = model::luck(who, abs, "tips");
    auto friends =
        db.row<std::string, double>("SELECT name, relationship FROM rappers WHERE who = ? AND relationship > "
                                    "40 ORDER BY relationship DESC, rowid LIMIT 1",
                                    who);
    double chance = friends ? std::min(0.45, 0.1 + (std::get<1>(*friends) - 40) / 150) : 0.05;
    std::string source = friends ? std::get<0>(*friends) : std::string(strings::A_FRIEND);
    if (!game::career::record(db, who).alive()) chance = 0; // nobody tells the dead
    for (auto& [ticker, shock] : db.rows<std::string, double>(
             "SELECT ticker, shock FROM stock_event WHERE who = ? AND abs = ? ORDER BY id", who, abs + 1)) {
        if (std::abs(shock) < LEAST_TIPPED || random.fraction() >= chance) continue;
        if (db.row<int>("SELECT 1 FROM stock_ipo WHERE who = ? AND ticker = ?", who, ticker))
            continue; // nobody tells the owner of a label how it is doing
        addTip(db, who, abs, ticker, shock > 0, source, true);
        // Who has no app yet hears all of it at once.
        strings::Text note = time::calendar::yearOf(abs) >= catalog::APP_YEAR ? strings::TIP_NOTE
                             : shock > 0                                      ? strings::TIP_UP
                                                                              : strings::TIP_DOWN;
        week::notify(db, who, note(source, nameOf(db, who, ticker)), week::Weight::MOMENT,
                     catalog::place(time::calendar::yearOf(abs)));
    }
    spreadRumour(db, who, abs, random);
}

void onTrade(db::Connection& db, int who, std::string_view ticker, Side side, double total) {
    db.exec("UPDATE stock_tip SET state = 'traded', profit = profit + ? WHERE who = ? AND ticker = ? AND insider = "
            "1 AND untilAbs > ? AND state IN ('new', 'seen', 'traded') AND direction = ?",
            decimals(total, 2), who, ticker, week::state::stored(db, who).abs(), side == Side::BUY ? 1 : -1);
}

namespace {

struct Moved {
    std::string ticker;
    double move = 0;
};

// What the options have gained that were bought on a tip, in the one week in which that is possible.
double gainOfOptions(db::Connection& db, int who, const std::string& ticker, int bought, bool up) {
    double sum = 0;
    for (const store::OptionHeld& each : store::options(db, who))
        if (each.ticker == ticker && (each.kind == model::Option::CALL) == up &&
            db.value<int>("SELECT boughtAbs FROM stock_option WHERE id = ?", each.id) == bought)
            sum += each.value - each.premium * model::CONTRACT * double(each.contracts);
    return std::max(0.0, sum);
}

void settleTips(db::Connection& db, int who, int abs, const std::vector<Moved>& moves, MarketRandom& random) {
    struct Due {
        int64_t id;
        std::string ticker, state;
        bool insider, up;
        int since;
        double traded; // in shares
    };
    for (const Due& tip : db.rows<Due>(
             "SELECT id, ticker, state, insider, direction > 0, abs, profit FROM stock_tip WHERE who = ? AND "
             "untilAbs <= ? AND state IN ('new', 'seen', 'traded') ORDER BY id",
             who, abs)) {
        if (tip.state != "traded" || !tip.insider) {
            db.exec("UPDATE stock_tip SET state = 'expired' WHERE id = ?", tip.id);
            continue;
        }
        auto moved = std::ranges::find(moves, tip.ticker, &Moved::ticker);
        double profit = tip.traded * (moved == moves.end() ? 0.05 : std::abs(moved->move)) +
                        gainOfOptions(db, who, tip.ticker, tip.since, tip.up);
        db.exec("UPDATE stock_tip SET state = 'done', profit = ? WHERE id = ?", decimals(profit, 2), tip.id);
        int fame = week::state::NO_FAME_TIER - week::state::load(db, who).fameTier;
        if (random.fraction() >= model::insiderChance(profit, fame)) continue;
        int length = 6 + int(std::floor(random.fraction() * 7));
        db.exec("INSERT INTO stock_probe (who, id, startAbs, endAbs, ticker, profit, state, outcome, amount) "
                "VALUES (?, NULL, ?, ?, ?, ?, 'open', NULL, 0)",
                who, abs, abs + length, tip.ticker, decimals(profit, 2));
        std::string name = nameOf(db, who, tip.ticker);
        week::notify(db, who, strings::PROBE_OPEN(name), week::Weight::NEWS);
        store::report(db, who, abs, tip.ticker, strings::PROBE_NEWS(name), false);
    }
}

void closeProbes(db::Connection& db, int who, int abs, MarketRandom& random) {
    for (auto [id, profit] :
         db.rows<int64_t, double>("SELECT id, profit FROM stock_probe WHERE who = ? AND state = "
                                  "'open' AND endAbs <= ? ORDER BY id",
                                  who, abs)) {
        double fate = random.fraction(), court = std::min(0.45, 0.1 + profit / 400'000), fine = 0;
        std::string outcome = fate < court ? "case" : fate < court + 0.5 ? "fine" : "cleared";
        if (outcome == "fine") fine = std::floor(profit * model::INSIDER_FINE);
        if (outcome == "case" && !prison::schema::enabled) {
            outcome = "fine";
            fine = std::floor(profit * model::INSIDER_FINE * 1.5);
        }
        db.exec("UPDATE stock_probe SET state = 'closed', outcome = ?, amount = ? WHERE id = ?", outcome, fine, id);
        if (outcome == "cleared") {
            week::notify(db, who, strings::PROBE_CLEARED, week::Weight::NEWS);
            continue;
        }
        bool sued = outcome == "case";
        if (sued) {
            prison::store::openCase(db, who, SECURITIES, int(std::floor(std::min(95.0, 35 + profit / 8000))));
            week::notify(db, who, strings::PROBE_CASE, week::Weight::DANGER);
        } else {
            week::ledger::spend(db, who, "SECURITIES FINE", int64_t(fine));
            week::notify(db, who, strings::PROBE_FINE(functions::dollars(fine)), week::Weight::DANGER);
        }
        if (db.has("scandal"))
            db.exec(
                "INSERT INTO scandal (who, kind, severity, year, week, open) VALUES (?, 'A SUSPICIOUS TRADE', ?, ?, ?, 1)",
                who, sued ? 3 : 2, time::calendar::yearOf(abs), time::calendar::weekOf(abs));
    }
}

void vest(db::Connection& db, int who, int abs) {
    struct Vest {
        int64_t id;
        std::string ticker;
        double left, perWeek;
        bool runs; // its deal does
    };
    if (!db.has("brand_deal")) return;
    for (const Vest& vest :
         db.rows<Vest>("SELECT id, ticker, sharesLeft, perWeek, EXISTS (SELECT 1 FROM brand_deal d "
                       "WHERE d.who = v.who AND d.brand = v.brand AND weeksLeft > 0) FROM stock_vest "
                       "v WHERE who = ? ORDER BY id",
                       who)) {
        double shares = std::min(vest.perWeek, vest.left);
        if (vest.runs) {
            double price = store::price(db, who, vest.ticker).value_or(store::Price{}).now;
            store::addShares(db, who, vest.ticker, shares, 0, abs);
            store::log(db, who, {abs, vest.ticker, "in", shares, price, 0, shares * price, "vest"});
        }
        if (!vest.runs || vest.left - shares <= 1e-9)
            db.exec("DELETE FROM stock_vest WHERE id = ?", vest.id);
        else
            db.exec("UPDATE stock_vest SET sharesLeft = ? WHERE id = ?", decimals(vest.left - shares, 8), vest.id);
    }
}

std::string tickerOf(db::Connection& db, int who, std::string_view brand) {
    for (auto& [ticker, instrument] : store::listed(db, who))
        if (!instrument.brand.empty() && instrument.brand == brand) return ticker;
    return "";
}

void decideOffers(db::Connection& db, int who, MarketRandom& random) {
    if (!db.has("brand_offer")) return;
    for (auto& [id, brand] :
         db.rows<int64_t, std::string>("SELECT id, brand FROM brand_offer WHERE who = ? ORDER BY id", who)) {
        if (store::kv(db, who, offerKey(id))) continue;
        bool shares = !tickerOf(db, who, brand).empty() && random.fraction() < 0.5;
        store::kv(db, who, offerKey(id), shares ? STOCK_SHARE : 0);
    }
}

} // namespace

void onWeekEnd(db::Connection& db, int who, int abs, bool quiet) {
    MarketRandom random = model::luck(who, abs, "career");
    std::vector<Moved> moves;
    for (const std::string& ticker : db.rows<std::string>(
             "SELECT ticker FROM stock_listing WHERE who = ? AND COALESCE(delistedAbs, ?2) = ?2 ORDER BY "
             "ticker",
             who, abs))
        if (auto price = store::price(db, who, ticker))
            moves.push_back({ticker, price->before && *price->before > 0 ? price->now / *price->before - 1 : 0});

    settleTips(db, who, abs, moves, random);
    closeProbes(db, who, abs, random);
    vest(db, who, abs);
    decideOffers(db, who, random);

    auto most = std::ranges::max_element(moves, {}, [](const Moved& moved) { return std::abs(moved.move); });
    if (most != moves.end() && std::abs(most->move) >= 0.08) {
        std::string name = nameOf(db, who, most->ticker);
        int percent = int(std::floor(std::abs(most->move) * 100 + 0.5));
        post(db, who, abs, BROKER, most->move > 0 ? strings::X_UP(name, percent) : strings::X_DOWN(name, percent),
             random);
    }

    int year = time::calendar::yearOf(abs);
    if (time::calendar::weekOf(abs) != model::WEEKS || year < catalog::APP_YEAR || quiet) return;
    if (!db.value<bool>("SELECT EXISTS (SELECT 1 FROM stock_trade WHERE who = ? AND abs > ?)", who,
                        year * model::WEEKS))
        return;
    store::kv(db, who, "wrapped", year);
    week::notify(db, who, strings::WRAPPED_READY, week::Weight::NEWS, "vevedizir");
}

// ---- brands

std::optional<StockOffer> offerStock(db::Connection& db, int who, int64_t offer, std::string_view brand) {
    if (!schema::enabled) return {};
    double share = store::kv(db, who, offerKey(offer)).value_or(0);
    std::string ticker = share > 0 ? tickerOf(db, who, brand) : "";
    return ticker.empty() ? std::nullopt : std::optional(StockOffer{share, ticker});
}

std::optional<StockOffer> runningStock(db::Connection& db, int who, std::string_view brand) {
    if (!schema::enabled) return {};
    auto ticker = db.row<std::string>("SELECT ticker FROM stock_vest WHERE who = ? AND brand = ?", who, brand);
    return ticker ? std::optional(StockOffer{STOCK_SHARE, *ticker}) : std::nullopt;
}

int64_t onSign(db::Connection& db, int who, int64_t offer, const std::string& brand, int64_t pay, int weeks) {
    auto part = offerStock(db, who, offer, brand);
    auto price = part ? store::price(db, who, part->ticker) : std::nullopt;
    if (!price || price->now <= 0) return pay;
    double shares = part->worth(pay) * weeks / price->now;
    db.exec("INSERT INTO stock_vest (who, id, ticker, sharesLeft, perWeek, brand) "
            "VALUES (?, NULL, ?, ?, ?, ?)",
            who, part->ticker, decimals(shares, 8), decimals(shares / weeks, 8), brand);
    return int64_t(std::floor(double(pay) * (1 - part->share)));
}

void newOffer(db::Connection& db, int who, int64_t offer) {
    if (schema::enabled) db.exec("DELETE FROM stock_kv WHERE who = ? AND key = ?", who, offerKey(offer));
}

// ---- the inbox

MarketInbox inbox(db::Connection& db, int who) {
    return {
        db.rows<Tip>("SELECT id, ticker, direction, source, insider, untilAbs, state FROM stock_tip WHERE who = ? "
                     "ORDER BY id DESC LIMIT 20",
                     who),
        db.rows<Probe>("SELECT id, ticker, endAbs, state = 'open', outcome, amount FROM stock_probe WHERE who = ? "
                       "ORDER BY id DESC LIMIT 10",
                       who)};
}

int unread(db::Connection& db, int who) {
    if (!db.has("stock_tip")) return 0;
    return db.value<int>(
        "SELECT (SELECT COUNT(*) FROM stock_tip WHERE who = ?1 AND state = 'new') + (SELECT COUNT(*) FROM "
        "stock_probe WHERE who = ?1 AND state = 'open')",
        who);
}

void markSeen(db::Connection& db, int who) {
    db.exec("UPDATE stock_tip SET state = 'seen' WHERE who = ? AND state = 'new'", who);
}

} // namespace game::stocks::career
