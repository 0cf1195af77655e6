#include "online/amm.h"

#include <algorithm>
#include <cmath>

namespace game::online::amm {

static double reserve(const AmmPool& pool) { return pool.cash + pool.virtual_; }
static double change(double before, double after) { return before > 0 ? after / before - 1 : 0; }

double price(const AmmPool& pool) { return pool.shares > 0 ? reserve(pool) / pool.shares : 0; }
double k(const AmmPool& pool) { return reserve(pool) * pool.shares; }

Bought buy(const AmmPool& pool, double dollars) {
    dollars = std::max(0.0, dollars);
    double fee = dollars * FEE, before = price(pool);
    double fed = reserve(pool) + dollars - fee;
    double left = fed > 0 ? reserve(pool) * pool.shares / fed : pool.shares;
    double shares = pool.shares - left;
    AmmPool after{pool.cash + dollars, pool.virtual_, left};
    return {shares, after, shares > 0 ? dollars / shares : before, change(before, price(after)), fee};
}

Sold sell(const AmmPool& pool, double shares) {
    shares = std::max(0.0, shares);
    double before = price(pool), there = pool.shares + shares;
    double gross = there > 0 ? reserve(pool) - reserve(pool) * pool.shares / there : 0;
    double fee = gross * FEE, dollars = gross - fee;
    AmmPool after{pool.cash - dollars, pool.virtual_, there};
    return {.dollars = dollars,
            .pool = after,
            .price = shares > 0 ? dollars / shares : before,
            .impact = change(before, price(after)),
            .fee = fee,
            .short_ = pool.cash + 1e-9 < dollars};
}

CashedOut cashOut(const AmmPool& pool, double shares, double held) {
    if (held <= 0) return {0, pool};
    double dollars = pool.cash * shares / held;
    return {dollars, {pool.cash - dollars, 0, pool.shares + shares}};
}

AmmListing listing(std::optional<double> valuation, std::optional<double> float_) {
    double worth = std::clamp(valuation.value_or(0), MIN_VALUATION, MAX_VALUATION);
    double shares = std::floor(SHARES * std::clamp(float_.value_or(0.25), MIN_FLOAT, MAX_FLOAT) + 0.5);
    double opening = worth / SHARES;
    return {{0, opening * shares, shares}, SHARES - shares, opening, worth};
}

Dividend dividend(const AmmPool& pool, double amount) {
    double index = amount / SHARES, part = index * pool.shares;
    return {index, {pool.cash + part, pool.virtual_, pool.shares}, amount - part};
}

double owed(double shares, double index, double checkpoint) { return std::max(0.0, shares * (index - checkpoint)); }

double toOnline(double career, double factor) { return career / std::max(1.0, factor); }

} // namespace game::online::amm
