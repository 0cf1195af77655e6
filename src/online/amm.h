// The arithmetic of the live market: every company has a pool of shares and cash, and whoever buys or sells trades
// with it along a curve. Money is in the market's own dollars. Nothing here keeps or changes anything.
#pragma once

#include <cstdint>
#include <optional>

namespace game::online::amm {

inline constexpr double SHARES = 1'000'000; // of every company
inline constexpr double FEE = 0.01;         // stays in the pool
inline constexpr double MIN_FLOAT = 0.1, MAX_FLOAT = 0.49;
inline constexpr double OWNER_FLOOR = 510'000; // shares that an owner keeps after any sale
inline constexpr double MIN_VALUATION = 1e6, MAX_VALUATION = 5e8;
inline constexpr double TOLERANCE = 0.01; // dollars, where amounts are compared

struct AmmPool {
    double cash = 0;     // what buyers have paid in; sales are paid out of it
    double virtual_ = 0; // makes the opening price without any money
    double shares = 0;
};
double price(const AmmPool&);
double k(const AmmPool&); // never falls by a trade

struct Bought {
    double shares = 0;
    AmmPool pool;      // afterwards
    double price = 0;  // of a share, on average
    double impact = 0; // on the pool's price, as a part of it
    double fee = 0;
};
Bought buy(const AmmPool&, double dollars);

struct Sold {
    double dollars = 0; // after the fee
    AmmPool pool;
    double price = 0, impact = 0, fee = 0;
    bool short_ = false; // the pool can't pay it
};
Sold sell(const AmmPool&, double shares);

struct CashedOut {
    double dollars = 0;
    AmmPool pool;
};
CashedOut cashOut(const AmmPool&, double shares, double held); // `held`: by everybody, outside the pool

struct AmmListing {
    AmmPool pool;
    double owner = 0; // shares that stay with them
    double price = 0, valuation = 0;
};
AmmListing listing(std::optional<double> valuation, std::optional<double> float_);

struct Dividend {
    double index = 0; // dollars for each share
    AmmPool pool;
    double held = 0; // the part of those who hold shares
};
Dividend dividend(const AmmPool&, double amount);
double owed(double shares, double index, double checkpoint);

// `factor`: career dollars for one of the market; below 1 it counts as 1.
double toOnline(double career, double factor);

} // namespace game::online::amm
