#include "business/solvency/model.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace game::solvency::model {

namespace {
constexpr std::array<std::string_view, 6> KEYS{"stock", "merch", "vehicle", "house", "wearable", "home"};
}

int64_t loanLimit(int tierScore, double pay) {
    return int64_t(std::floor(50'000 * (1 + 3.0 * tierScore) * pay / 1000 + 0.5)) * 1000;
}

int64_t weeklyInterest(double balance, double upkeep) {
    return balance <= 0 ? 0 : int64_t(std::floor(balance * 0.005 * upkeep + 0.5));
}

Week week(int weeksRed, int64_t cash) {
    if (cash >= 0) return {0, weeksRed > 0 ? Verdict::RECOVERED : Verdict::NONE};
    int count = weeksRed + 1;
    if (count >= GRACE_WEEKS) return {count, Verdict::SELL};
    return {count, Verdict::WARN, GRACE_WEEKS - count};
}

std::string_view key(Kind kind) { return KEYS.at(size_t(kind)); }

Plan plan(int64_t cash, const std::vector<Asset>& assets) {
    Plan plan{{}, cash};
    for (size_t kind = 0; kind < KEYS.size() && plan.cash < 0; kind++) {
        std::vector<Asset> left;
        for (const Asset& asset : assets)
            if (asset.kind == Kind(kind) && asset.value > 0) left.push_back(asset);
        while (plan.cash < 0 && !left.empty()) {
            int64_t debt = -plan.cash;
            auto best = std::ranges::min_element(left, [&](const Asset& a, const Asset& b) {
                bool coversA = a.value >= debt, coversB = b.value >= debt;
                if (coversA != coversB) return coversA;
                if (a.value != b.value) return coversA ? a.value < b.value : a.value > b.value;
                return a.id < b.id;
            });
            plan.cash += best->value;
            plan.sales.push_back(*best);
            left.erase(best);
        }
    }
    return plan;
}

bool bankrupt(int64_t cash, double loan, int64_t limit) {
    return cash < 0 && loan - double(cash) > 2 * double(limit);
}

double popularityAfter(double popularity) { return std::floor(popularity * 0.8 * 10) / 10; }

} // namespace game::solvency::model
