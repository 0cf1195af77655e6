#include "business/stocks/online.h"

#include "business/labelco/store.h"
#include "business/producer_career/store.h"
#include "business/stocks/store.h"
#include "business/stocks/strings.h"
#include "career/purse.h"
#include "career/record.h"
#include "career/week/notices.h"
#include "core/db/transaction.h"
#include "core/decimals.h"
#include "core/difficulty/effects.h"
#include "core/game.h"
#include "core/numbers.h"
#include "core/random.h"
#include "core/security/securefile.h"
#include "core/settings.h"
#include "engine/base/utf8.h"
#include "engine/time.h"
#include "online/config.h"
#include "online/moderation.h"
#include "online/net.h"
#include "online/read.h"

#include <algorithm>
#include <numeric>
#include <set>
#include <sstream>

namespace game::stocks::online {

namespace net = game::online::net;
namespace amm = game::online::amm;
using market::NO_ANSWER, market::Side;

namespace {

constexpr double PATIENCE = 60'000; // milliseconds after which what was sent can't arrive any more
constexpr double HAIR = 1e-6;       // by which sums of dollars miss a whole one
constexpr size_t LONGEST_NAME = 40; // bytes, on the market
constexpr int TICKER_TRIES = 8;

std::set<std::string> inFlight; // ids of this run that wait for their answer

// An answer may come after the save was closed and opened again, or replaced: a row of the journal is missing then.
db::Connection& save() { return *globals.db; }

std::string me() { return net::user ? net::user->uid : ""; }

int64_t wholeUp(double dollars) { return int64_t(std::ceil(std::clamp(dollars, 0.0, 1e15) - HAIR)); }
int64_t wholeDown(double dollars) { return int64_t(std::floor(std::clamp(dollars, 0.0, 1e15) + HAIR)); }

// ---- the journal

struct Sent {
    std::string tid, co, side;
    double factor = 1;
};

// Before anything is sent its row is kept for good; within a week that runs it could be undone.
void note(int who, const Sent& sent, const std::function<void()>& send) {
    net::betweenWeeks([=] {
        save().exec("INSERT INTO online_pending (who, tid, co, side, factor, state) "
                    "VALUES (?, ?, ?, ?, ?, 'sent')",
                    who, sent.tid, sent.co, sent.side, sent.factor);
        inFlight.insert(sent.tid);
        send();
    });
}
bool forget(int who, const std::string& tid) {
    return save().exec("DELETE FROM online_pending WHERE who = ? AND tid = ?", who, tid) > 0;
}

// Beside the save stands what each career has traded: a copy of the save that is put back knows nothing of what
// came after it, while the market still does. Lines of a career's number, an order and what it brought.
constexpr const char* BOOKS = "live-orders.txt";
constexpr size_t LINES = 2000;

struct Booked {
    int64_t career = 0;
    std::string tid;
    int64_t cash = 0;
};
std::vector<Booked> books() {
    std::vector<Booked> all;
    std::istringstream text(game::security::securefile::read(BOOKS).text.value_or(""));
    for (Booked line; text >> line.career >> line.tid >> line.cash;) all.push_back(line);
    return all;
}
int64_t careerNumber(db::Connection& db, int who) { return int64_t(store::kv(db, who, "career").value_or(0)); }

void keepBooked(int who, const std::string& tid, int64_t cash) {
    std::vector<Booked> all = books();
    all.push_back({careerNumber(save(), who), tid, cash});
    std::ostringstream text;
    for (size_t i = all.size() - std::min(all.size(), LINES); i < all.size(); i++)
        text << all[i].career << ' ' << all[i].tid << ' ' << all[i].cash << '\n';
    game::security::securefile::write(BOOKS, text.str());
}
void book(db::Connection& db, int who, const std::string& tid, int64_t paid, int64_t received) {
    db.exec("INSERT INTO online_booked (who, tid) VALUES (?, ?)", who, tid);
    purse::owe(db, who, paid);
    purse::earn(db, who, received);
}

// What is paid for shares there and hasn't come back yet: it was earned all the same.
void invest(db::Connection& db, int who, int64_t paid) {
    store::kv(db, who, store::LIVE, std::max(0.0, store::kv(db, who, store::LIVE).value_or(0) + double(paid)));
}

// Moves what the market's dollars are worth: the pool's cash grew by `cash`, and `claim` came with it. Whoever
// takes the row away does it, and nobody else. Answers what the career got.
int64_t settle(int who, const Sent& sent, double cash, double claim) {
    int64_t paid = wholeUp(std::max(0.0, cash) * sent.factor),
            received = wholeDown((std::max(0.0, -cash) + claim) * sent.factor);
    bool mine = db::transaction::run(save(), [&] {
        if (!forget(who, sent.tid)) return false;
        book(save(), who, sent.tid, paid, received);
        if (sent.side != "dividend") invest(save(), who, paid - wholeDown(std::max(0.0, -cash) * sent.factor));
        return true;
    });
    if (!mine) return 0;
    keepBooked(who, sent.tid, received - paid);
    return received - paid;
}

void keepListing(int who, const Sent& sent, const std::string& kind, const std::string& ticker,
                 const std::string& name) {
    db::transaction::run(save(), [&] {
        if (!forget(who, sent.tid)) return;
        save().exec("INSERT INTO online_listing (who, co, kind, ticker, name, listedAbs) "
                    "VALUES (?, ?, ?, ?, ?, ?)",
                    who, sent.co, kind, ticker, name, game::career::record(save(), who).abs());
    });
}

// What became of one row: whether the market has it, which is then booked. What was sent may not be what was made
// of it: the server works it out anew when others were faster.
void ask(int who, const Sent& sent, Got<std::optional<LiveTrade>> done) {
    if (sent.side == "dividend")
        return market::feedItem(sent.tid, [=](const Error& error, const std::optional<market::FeedItem>& item) {
            if (!error.empty() || !item || item->co != sent.co) return done(error, {});
            LiveTrade paid;
            paid.dollars = item->amount;
            paid.career = settle(who, sent, item->amount, 0);
            done("", paid);
        });
    if (sent.side == "list")
        return market::company(sent.co, [=](const Error& error, const market::LivePage& page) {
            const market::LiveCompany& there = page.company;
            bool mine = error.empty() && there.status != "delisted" &&
                        std::abs(there.createdAt - market::madeAt(sent.tid)) < 2 * PATIENCE;
            if (!mine) return done(error == "LIVE_NONE" ? "" : error, {});
            keepListing(who, sent, there.kind, there.ticker, there.name);
            done("", LiveTrade{});
        });
    market::tradeRecord(sent.co, sent.tid, [=](const Error& error, const std::optional<market::TradeRecord>& made) {
        if (!error.empty() || !made || !market::madeBy(sent.tid, made->uid)) return done(error, {});
        LiveTrade trade;
        trade.shares = std::abs(made->shares);
        trade.dollars = std::abs(made->cash);
        trade.claim = made->div;
        trade.price = made->price;
        trade.tid = sent.tid;
        trade.factor = sent.factor;
        trade.career = settle(who, sent, made->cash, made->div);
        done("", trade);
    });
}

void reconcileNext(int who, const std::shared_ptr<std::vector<Sent>>& rows, size_t at, int count,
                   const Got<int>& done) {
    while (at < rows->size() && inFlight.contains((*rows)[at].tid)) at++;
    if (at == rows->size()) return done("", count);
    const Sent& sent = (*rows)[at];
    ask(who, sent, [=](const Error& error, const std::optional<LiveTrade>& made) {
        if (!error.empty()) return done(error, count);
        // A moment ago it may still have been on its way.
        if (!made && market::serverNow() - market::madeAt(sent.tid) > PATIENCE) forget(who, sent.tid);
        reconcileNext(who, rows, at + 1, count + made.has_value(), done);
    });
}

// In, and a member of the market.
void enter(const net::Done& done) {
    if (!connected()) return net::later([=] { done(game::online::config::NOT_CONNECTED); });
    if (!net::user && !net::remembered()) return net::later([=] { done("LIVE_SIGN_IN"); });
    net::signIn([=](const Error& error) {
        if (!error.empty()) return done(error == "offline" ? "LIVE_OFFLINE" : "LIVE_SIGN_IN");
        market::join([=](const Error& error, const market::LiveMember&) { done(error); });
    });
}

template <class Type>
void refuseLater(const Got<Type>& done, const Error& why) {
    net::later([=] { done(why, Type{}); });
}

} // namespace

void ensure(db::Connection& db) {
    for (const char* table :
         {"online_pending (who INT, tid TEXT, co TEXT, side TEXT, factor REAL, state TEXT)",
          "online_listing (who INT, co TEXT, kind TEXT, ticker TEXT, name TEXT, listedAbs INT)",
          "online_outbox (who INT, id INTEGER PRIMARY KEY, kind TEXT, co TEXT, amount REAL, abs INT)",
          "online_booked (who INT, tid TEXT)"})
        db.exec(std::string("CREATE TABLE IF NOT EXISTS ") + table);
}

void catchUp(db::Connection& db, int who) {
    int64_t career = careerNumber(db, who), sum = 0;
    if (career == 0) // a number that no other career has, of this phone or another
        return store::kv(db, who, "career", db.value<double>("SELECT 1 + ABS(RANDOM() % 1000000000000)"));
    for (const Booked& each : books()) {
        if (each.career != career ||
            db.value<bool>("SELECT EXISTS (SELECT 1 FROM online_booked WHERE who = ?1 AND tid = ?2) OR EXISTS "
                           "(SELECT 1 FROM online_pending WHERE who = ?1 AND tid = ?2)",
                           who, each.tid))
            continue;
        book(db, who, each.tid, std::max<int64_t>(0, -each.cash), std::max<int64_t>(0, each.cash));
        invest(db, who, -each.cash);
        sum += each.cash;
    }
    if (sum == 0) return;
    std::string amount = functions::dollars(std::abs(sum));
    week::notify(db, who, sum < 0 ? strings::LIVE_PAID_SINCE(amount) : strings::LIVE_GOT_SINCE(amount),
                 week::Weight::DANGER, "vevedizir");
}

bool connected() { return !settings::get("DATABASE_URL").empty(); }
// As the journal keeps it.
double factor() { return std::max(1.0, decimals(difficulty::effects::inflation, 6)); }

// ---- companies of the career

std::vector<Listing> listings(db::Connection& db, int who) {
    return db.rows<Listing>(
        "SELECT co, kind, ticker, name, listedAbs FROM online_listing WHERE who = ? ORDER BY kind", who);
}
std::optional<Listing> listedKind(db::Connection& db, int who, const std::string& kind) {
    return db.row<Listing>(
        "SELECT co, kind, ticker, name, listedAbs FROM online_listing WHERE who = ? AND kind = ?", who, kind);
}

bool LiveCandidate::eligible() const { return std::ranges::all_of(needs, &ipo::Need::ok); }

static std::optional<LiveCandidate> label(db::Connection& db, int who) {
    auto status = ipo::status(db, who);
    if (!status) return {};
    LiveCandidate label{
        .kind = "label", .name = status->name, .profit48 = status->profit48, .needs = status->needs};
    label.needs.push_back({strings::LIVE_NEED_NOT_LOCAL, !status->listing});
    label.valuation = model::ipoValuation(status->profit48, status->prestige, status->growth).worth;
    return label;
}

static std::optional<LiveCandidate> studio(db::Connection& db, int who) {
    namespace producer = producer_career::store;
    if (!producer_career::schema::enabled) return {};
    auto career = producer::read(db, who);
    if (!career.active) return {};
    LiveCandidate studio{.kind = "studio", .name = game::career::record(db, who).name + " Studios"};
    for (const auto& each : producer::catalog(db, who))
        if (each.weeksOut <= model::WEEKS) studio.profit48 += double(each.fee);
    for (const auto& each : producer::staff(db, who)) studio.profit48 -= double(each.pay) * model::WEEKS;
    studio.needs = {{strings::LIVE_NEED_PRODUCTIONS, career.productions >= STUDIO_PRODUCTIONS,
                     double(std::min(career.productions, STUDIO_PRODUCTIONS)), STUDIO_PRODUCTIONS},
                    {strings::LIVE_NEED_PROFIT, studio.profit48 > 0}};
    studio.valuation = std::max(0.0, studio.profit48) * STUDIO_MULTIPLE;
    return studio;
}

std::vector<LiveCandidate> candidates(db::Connection& db, int who) {
    std::vector<LiveCandidate> all;
    for (auto find : {label, studio})
        if (auto found = find(db, who)) {
            found->valuation =
                std::clamp(amm::toOnline(found->valuation, factor()), amm::MIN_VALUATION, amm::MAX_VALUATION);
            found->listed = listedKind(db, who, found->kind);
            all.push_back(*found);
        }
    return all;
}

std::string tickerFor(const std::string& name) {
    std::string letters, initials;
    bool inside = false;
    for (char c : name) {
        bool letter = (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
        if (letter) {
            if (!inside) initials += c;
            letters += c;
        }
        inside = letter;
    }
    return market::ticker(initials.size() < 3 ? (letters + "XXX").substr(0, 3) : initials.substr(0, 4));
}

namespace {

struct Offer {
    int who;
    LiveCandidate company;
    double part;
    std::string ticker;
    bool chosen; // by the player
    Got<market::Listed> done;
};

void offer(const Offer& what, int triesLeft) {
    Sent sent{market::newTid(me()), market::coId(me(), what.company.kind), "list"};
    auto answered = [=](const Error& error, const market::Listed& listed) {
        inFlight.erase(sent.tid);
        if (error.empty()) {
            keepListing(what.who, sent, what.company.kind, listed.ticker, what.company.name);
            return what.done("", listed);
        }
        if (error == NO_ANSWER)
            return ask(what.who, sent, [=](const Error&, const std::optional<LiveTrade>& made) {
                what.done(made ? "" : NO_ANSWER, listed);
            });
        forget(what.who, sent.tid);
        if (error != "LIVE_TICKER_TAKEN" || what.chosen || triesLeft <= 1) return what.done(error, {});
        Offer next = what;
        int64_t number = TICKER_TRIES - triesLeft + 2;
        if (number > 5) number = chance().integer(10, 99); // a name that many have
        next.ticker = what.ticker.substr(0, 3) + std::to_string(number);
        offer(next, triesLeft - 1);
    };
    note(what.who, sent, [=] {
        market::list(what.company.kind, engine::utf8::cutBytes(what.company.name, LONGEST_NAME), what.ticker,
                     what.company.valuation, what.part, answered);
    });
}

} // namespace

void list(db::Connection&, int who, const std::string& kind, double part, const std::string& ticker,
          Got<market::Listed> done) {
    auto ready = [=](const Error& error, int) {
        if (!error.empty()) return done(error, {});
        std::vector<LiveCandidate> all = candidates(save(), who);
        auto found = std::ranges::find(all, kind, &LiveCandidate::kind);
        if (found == all.end()) return done("LIVE_NONE", {});
        if (found->listed) return done("LIVE_LISTED", {});
        if (!found->eligible()) return done("IPO_NOT_READY", {});
        offer({who, *found, part, ticker.empty() ? tickerFor(found->name) : ticker, !ticker.empty(), done},
              TICKER_TRIES);
    };
    enter([=](const Error& error) { error.empty() ? reconcile(save(), who, ready) : done(error, {}); });
}

// ---- trading

static void send(int who, const std::string& id, Side side, double amount, const Got<LiveTrade>& done,
                 int triesLeft = 3) {
    bool buys = side == Side::BUY;
    if (buys && double(game::career::record(save(), who).cash) < amount) return refuseLater(done, "NEED_CASH");
    Sent sent{market::newTid(net::user ? me() : "x"), id, market::key(side), factor()};
    auto answered = [=](const Error& error, const market::LiveTrade&) {
        constexpr double PAUSE = 1000; // milliseconds
        inFlight.erase(sent.tid);
        if (error.empty() || error == NO_ANSWER)
            return ask(who, sent, [=](const Error&, const std::optional<LiveTrade>& found) {
                done(found ? "" : NO_ANSWER, found.value_or(LiveTrade{}));
            });
        forget(who, sent.tid);
        if (error != market::BUSY || triesLeft <= 1) return done(error, {});
        auto again = [=](const Error& joined, const market::LiveMember&) {
            joined.empty() ? send(who, id, side, amount, done, triesLeft - 1) : done(error, {});
        };
        engine::after( // joining measures the clock, which may have been set since
            PAUSE, [=] { market::join(again); }, engine::Owner::NONE);
    };
    note(who, sent,
         [=] { market::trade(id, side, buys ? amm::toOnline(amount, sent.factor) : amount, sent.tid, answered); });
}

void trade(db::Connection& db, int who, const std::string& id, Side side, double amount, Got<LiveTrade> done) {
    // What an earlier order cost can't be spent again.
    reconcile(db, who, [=](const Error& error, int) {
        error.empty() ? send(who, id, side, amount, done) : done(error, {});
    });
}

void reconcile(db::Connection& db, int who, Got<int> done) {
    auto rows = std::make_shared<std::vector<Sent>>(db.rows<Sent>(
        "SELECT tid, co, side, COALESCE(factor, 1) FROM online_pending WHERE who = ? ORDER BY rowid", who));
    reconcileNext(who, rows, 0, 0, done);
}

static void claimNext(int who, const std::vector<std::string>& owing, size_t at, int64_t sum,
                      const Got<int64_t>& done) {
    if (at == owing.size()) return done("", sum);
    trade(save(), who, owing[at], Side::CLAIM, 0,
          [=](const Error&, const LiveTrade& got) { claimNext(who, owing, at + 1, sum + got.career, done); });
}

void claimAll(db::Connection&, int who, Got<int64_t> done) {
    market::portfolio([=](const Error& error, const std::vector<market::LivePosition>& all) {
        if (!error.empty()) return done(error, 0);
        std::vector<std::string> owing;
        for (const market::LivePosition& each : all)
            if (each.owed >= 1 && each.company.status != "halted") owing.push_back(each.company.id);
        claimNext(who, owing, 0, 0, done);
    });
}

// ---- what the companies tell

double recentProfit(db::Connection& db, int who, const std::string& kind) {
    if (kind == "label") {
        std::vector<double> profits = labelco::store::profits(db, who, 4);
        return std::accumulate(profits.begin(), profits.end(), 0.0);
    }
    auto found = studio(db, who);
    return found ? found->profit48 / 12 : 0;
}

void weekly(db::Connection& db, int who, int abs) {
    if (!db.has("online_listing")) return;
    for (const Listing& each : listings(db, who)) {
        double profit = amm::toOnline(recentProfit(db, who, each.kind), factor());
        auto tell = [&](const char* kind, double amount) {
            db.exec("INSERT INTO online_outbox (who, kind, co, amount, abs) VALUES (?, ?, ?, ?, ?)", who, kind,
                    each.co, decimals(amount, 2), abs);
        };
        tell("report", profit);
        if (profit > 0) tell("dividend", profit * PAYOUT);
    }
}

namespace {

struct News {
    std::string co;
    std::optional<double> report;
    double dividend = 0;
};

void tellNext(int who, const std::shared_ptr<std::vector<News>>& all, size_t at, int64_t sum,
              const Got<int64_t>& done) {
    if (at == all->size()) return done("", sum);
    const News& news = (*all)[at];
    auto told = [=](int64_t paid) {
        save().exec("DELETE FROM online_outbox WHERE who = ? AND co = ?", who, (*all)[at].co);
        tellNext(who, all, at + 1, sum + paid, done);
    };
    if (!news.report) return told(0);
    market::report(news.co, *news.report, [=](const Error& error) {
        if (error == "LIVE_OFFLINE" || error == NO_ANSWER) return done("LIVE_OFFLINE", sum);
        const News& news = (*all)[at];
        double worth = factor(), cash = double(std::max<int64_t>(0, game::career::record(save(), who).cash));
        double dividend = std::min(news.dividend, cash / worth);
        if (!error.empty() || dividend < 1) return told(0);
        Sent sent{market::newFeedId(), news.co, "dividend", worth};
        auto answered = [=](const Error& error, double) {
            inFlight.erase(sent.tid);
            if (error.empty() || error == NO_ANSWER)
                return ask(who, sent, [=](const Error&, const std::optional<LiveTrade>& found) {
                    told(found ? -found->career : 0);
                });
            forget(who, sent.tid);
            told(0);
        };
        note(who, sent, [=] { market::payDividend(sent.co, dividend, sent.tid, answered); });
    });
}

} // namespace

void flush(db::Connection& db, int who, Got<int64_t> done) {
    auto all = std::make_shared<std::vector<News>>();
    for (auto [kind, co, amount] : db.rows<std::string, std::string, double>(
             "SELECT kind, co, amount FROM online_outbox WHERE who = ? ORDER BY id", who)) {
        auto found = std::ranges::find(*all, co, &News::co);
        News& news = found == all->end() ? all->emplace_back(News{co}) : *found;
        if (kind == "report")
            news.report = amount;
        else
            news.dividend += amount;
    }
    tellNext(who, all, 0, 0, done);
}

// ---- the whole market

namespace {

struct Loading {
    int who;
    LiveSnapshot found;
    Got<LiveSnapshot> answer;
    void done(const Error& error) const { answer(error, found); }
};

// A save from before its company's listing knows nothing of it, and neither does one that came to another phone.
void findListings(int who, const std::vector<market::LiveCompany>& companies) {
    for (const LiveCandidate& mine : candidates(save(), who)) {
        auto found = std::ranges::find(companies, market::coId(me(), mine.kind), &market::LiveCompany::id);
        bool same = found != companies.end() && !found->name.empty() &&
                    found->name == game::online::read::text(net::Json(mine.name), LONGEST_NAME);
        if (mine.listed || !same) continue;
        save().exec("INSERT INTO online_listing (who, co, kind, ticker, name, listedAbs) "
                    "SELECT ?1, ?2, ?3, ?4, ?5, ?6 WHERE NOT EXISTS (SELECT 1 FROM "
                    "online_listing WHERE co = ?2)", // perhaps by another career of this player
                    who, found->id, mine.kind, found->ticker, mine.name, game::career::record(save(), who).abs());
    }
}

void read(const std::shared_ptr<Loading>& now) {
    market::companies([=](const Error& error, const std::vector<market::LiveCompany>& companies) {
        if (!error.empty()) return now->done(error);
        now->found.companies = companies;
        findListings(now->who, companies);
        for (const Listing& each : listings(save(), now->who))
            for (const market::LiveCompany& company : companies)
                if (company.id == each.co) now->found.mine.push_back(company);
        market::portfolio([=](const Error& error, const std::vector<market::LivePosition>& portfolio) {
            if (!error.empty()) return now->done(error);
            now->found.portfolio = portfolio;
            market::feed([=](const Error&, const std::vector<market::FeedItem>& feed) {
                now->found.feed = feed;
                game::online::admin::load([=](const Error&) {
                    now->found.admin = game::online::admin::amI();
                    now->done("");
                });
            });
        });
    });
}

void settleAll(const std::shared_ptr<Loading>& now) {
    reconcile(save(), now->who, [=](const Error&, int) {
        flush(save(), now->who, [=](const Error&, int64_t paid) {
            now->found.paid = paid;
            if (now->found.tooNew) return read(now);
            claimAll(save(), now->who, [=](const Error&, int64_t claimed) {
                now->found.claimed = claimed;
                read(now);
            });
        });
    });
}

} // namespace

void load(db::Connection&, int who, Got<LiveSnapshot> done) {
    auto now = std::make_shared<Loading>(Loading{who, {}, std::move(done)});
    enter([=](const Error& error) {
        if (!error.empty()) return now->done(error);
        now->found.tooNew = market::tooNew();
        settleAll(now);
    });
}

} // namespace game::stocks::online
