// Prices, positions and trades of a career. What is paid is rounded up to whole dollars, what is received down; the
// activity list keeps the exact amounts.
#pragma once

#include "business/stocks/model.h"
#include "career/week/state.h"
#include "core/outcome.h"

#include <map>

namespace game::stocks::store {

using model::Side;

// ---- the market

std::map<std::string, Instrument> listed(db::Connection&, int who);       // by ticker
Instrument instrument(db::Connection&, int who, std::string_view ticker); // also one that has left the market
void listNew(db::Connection&, int who, int abs, int year, int backfill, bool tell = false); // whose year has come

struct Price {
    double now = 0;
    std::optional<double> before; // a week ago
    double change() const { return model::change(now, before); }
};
std::optional<Price> price(db::Connection&, int who, std::string_view ticker);

struct Point {
    int abs = 0;
    double value = 0;
};
std::vector<Point> history(db::Connection&, int who, std::string_view ticker, std::optional<int> weeks = {});

struct Quote {
    Instrument inst;
    Price price;
    double held = 0; // shares
};
std::vector<Quote> quotes(db::Connection&, int who); // by ticker

struct News {
    int abs = 0;
    std::string ticker, headline; // no ticker: the whole market
};
std::vector<News> news(db::Connection&, int who, std::string_view ticker = {}, int most = 20); // newest first
void report(db::Connection&, int who, int abs, std::string_view ticker, const std::string& headline,
            bool everywhere);

// Numbers that the market remembers by name.
std::optional<double> kv(db::Connection&, int who, std::string_view key);
void kv(db::Connection&, int who, std::string_view key, double value);
inline constexpr std::string_view LIVE = "live"; // dollars that lie in shares of the live market

// ---- what the player holds

struct Holding {
    Instrument inst;
    double shares = 0, cost = 0;
    Price price;
    double value() const { return shares * price.now; }
    double gain() const { return value() - cost; }
};
struct Bond {
    int64_t id = 0;
    std::string ticker;
    double face = 0, rate = 0;
    int maturity = 0;
    double value = 0;
};
struct OptionHeld {
    int64_t id = 0;
    std::string ticker;
    model::Option kind = model::Option::CALL;
    double strike = 0;
    int expiry = 0;
    int64_t contracts = 0;
    double premium = 0; // a share
    double value = 0, spot = 0;
    int weeksLeft = 0;
};
struct Portfolio {
    int64_t cash = 0;
    std::vector<Holding> holdings; // the most valuable first
    std::vector<Bond> bonds;       // the next to be due first
    std::vector<OptionHeld> options;
    std::vector<Point> history; // its worth at each week's end
    double value = 0;           // without the cash
    bool empty() const { return holdings.empty() && bonds.empty() && options.empty(); }
};
struct Invested { // what was paid for the papers that are still held
    double shares = 0, bonds = 0;
    double all() const { return shares + bonds; }
};
inline constexpr int EVER = 1'000'000;
Invested invested(db::Connection&, int who, int before = EVER); // bought before that week
std::vector<Holding> holdings(db::Connection&, int who);
std::vector<Bond> bonds(db::Connection&, int who);
std::vector<OptionHeld> options(db::Connection&, int who);
Portfolio held(db::Connection&, int who); // without cash and history
Portfolio portfolio(db::Connection&, int who);

struct Position {
    double shares = 0, cost = 0;
    int since = 0; // week
};
std::optional<Position> position(db::Connection&, int who, std::string_view ticker);
void setPosition(db::Connection&, int who, std::string_view ticker, const Position&); // none without shares
void addShares(db::Connection&, int who, std::string_view ticker, double shares, double cost, int abs);

// What went into the portfolio, or out of it below 0, by the first week whose value counts it.
std::vector<Point> paidIn(db::Connection&, int who);
struct Gain {
    double amount = 0, percent = 0; // of the most that was at stake
};
Gain gain(const Point& from, const Point& to, const std::vector<Point>& paidIn = {});

struct WrappedStats {
    double ret = 0, star = 0; // per cent, of the portfolio and of the market
    struct Mover {
        std::string name;
        double move = 0; // per cent
    };
    std::optional<Mover> winner, loser; // of what is held now
    double income = 0;
    int trades = 0;
};
WrappedStats wrapped(db::Connection&, int who, int year);

// ---- trading

struct Line { // of the activity list
    int abs = 0;
    std::string ticker; // none on income
    std::string side;   // "buy", "sell", "in" or "out"
    double shares = 0, price = 0, fee = 0, amount = 0;
    std::string kind;
};
void log(db::Connection&, int who, const Line&);
std::vector<Line> activity(db::Connection&, int who, int most = 60); // newest first

enum class Unit { DOLLARS, SHARES };
struct TradePreview {
    double shares = 0, price = 0; // a share, with the spread
    double fee = 0, total = 0;
};
std::optional<TradePreview> preview(db::Connection&, int who, std::string_view ticker, Side, double amount, Unit);
Outcome buy(db::Connection&, int who, std::string_view ticker, double amount, Unit = Unit::DOLLARS);
Outcome sell(db::Connection&, int who, std::string_view ticker, double amount, Unit = Unit::SHARES);
Outcome buyBond(db::Connection&, int who, std::string_view ticker, double dollars);
Outcome sellBond(db::Connection&, int who, int64_t id);

struct OptionChain {
    Instrument inst;
    double spot = 0;
    struct Row {
        double strike = 0, call = 0, put = 0; // a share
        double price(model::Option kind) const { return kind == model::Option::CALL ? call : put; }
    };
    std::array<Row, 5> rows;
};
std::optional<OptionChain> chain(db::Connection&, int who, std::string_view ticker, int weeks);
Outcome buyOption(db::Connection&, int who, std::string_view ticker, model::Option, double strike, int weeks,
                  int contracts);
Outcome sellOption(db::Connection&, int who, int64_t id);

// What a bank may sell, in its order; never the player's own label.
struct Seizable {
    enum Paper { NONE, OPTION, SHARES, BOND } paper = NONE;
    int64_t id = 0;
    std::string ticker, label;
    double value = 0;
};
std::vector<Seizable> seizable(db::Connection&, int who);
int64_t seize(db::Connection&, int who,
              const Seizable&); // answers what it brought, which stands in the week's books

// ---- the week

struct WeekOptions {
    std::optional<double> drift; // the difficulty's factor of growth
    bool quiet = false;          // no notices
};
// Answers the moves of this week.
std::map<std::string, double> weekly(db::Connection&, int who, int abs, const WeekOptions& = {});

} // namespace game::stocks::store
