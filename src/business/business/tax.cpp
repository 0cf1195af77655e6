#include "business/business/tax.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <vector>

namespace game::business::tax {

namespace {

constexpr double NO_LIMIT = std::numeric_limits<double>::infinity(), TOP_FROM = 25'000'000;

struct Bracket {
    double upTo, rate;
};
constexpr Bracket BRACKETS[] = {{100'000, 0.1}, {1'000'000, 0.2}, {10'000'000, 0.3}, {NO_LIMIT, 0.4}};

} // namespace

int64_t tax(double profit, double factor, std::optional<double> topRate) {
    std::vector<Bracket> brackets(std::begin(BRACKETS), std::end(BRACKETS));
    if (topRate) {
        brackets.back().upTo = TOP_FROM;
        brackets.push_back({NO_LIMIT, *topRate});
    }
    double sum = 0, from = 0;
    for (const Bracket& bracket : brackets) {
        if (profit <= from) break;
        sum += (std::min(profit, bracket.upTo) - from) * bracket.rate;
        from = bracket.upTo;
    }
    return int64_t(std::floor(sum * factor));
}

} // namespace game::business::tax
