#include "business/labelco/model.h"

#include "business/labelco/catalog.h"
#include "career/pay.h"
#include "core/random.h"

#include <algorithm>
#include <cmath>

namespace game::labelco::model {

ArtistAsk ask(int power) {
    constexpr auto WEEKS = catalog::CONTRACT_WEEKS;
    double p = std::clamp(power / 1000.0, 0.0, 1.0);
    return {.advance = int64_t(std::floor((20'000 + std::pow(p, 1.5) * 3'000'000) / 1000)) * 1000,
            .royalty = std::floor((0.18 + 0.2 * p) * 100 + 0.5) / 100,
            .weeks = int(std::floor(WEEKS.shortest + (WEEKS.longest - WEEKS.shortest) * p))};
}

static double pull(double prestige, double share) {
    return 0.75 + 0.5 * std::clamp(prestige / 100, 0.0, 1.0) + 0.6 * std::clamp(share, 0.0, 0.3);
}

double offerValue(int64_t advance, double royalty, const ArtistAsk& ask, double prestige, double share) {
    return double(advance) / double(std::max<int64_t>(ask.advance, 1)) * (1 + (royalty - ask.royalty) * 4) *
           pull(prestige, share);
}

double rivalBid(double prestige, double share, Random& random) {
    return (0.8 + 0.35 * random.fraction()) * pull(prestige, share);
}

int64_t revenue(int64_t streams, int64_t units) {
    return int64_t(std::floor(double(streams) * career::STREAM_PAY + double(units) * catalog::UNIT_PAY));
}

int64_t labelTake(int64_t revenue, double royalty) {
    constexpr double MARGIN = 0.5;
    return int64_t(std::floor(double(revenue) * (1 - royalty) * MARGIN));
}

std::map<int, double> shares(const std::map<int, int64_t>& money) {
    double total = 0;
    for (auto [label, amount] : money) total += double(amount);
    std::map<int, double> shares;
    for (auto [label, amount] : money) shares[label] = total > 0 ? double(amount) / total : 0;
    return shares;
}

double morale(double morale, bool releasedRecently, int marketing) {
    double change = -1 + (releasedRecently ? 1.5 : 0) + (marketing >= 2 ? (marketing - 1) * 0.8 : 0);
    return std::clamp(morale + change, 0.0, 100.0);
}

double prestige(double prestige, double share, int rank, int count) {
    double due = std::clamp(100 - (rank - 1) * 90.0 / std::max(count - 1, 1), 10.0, 100.0); // at that rank
    return std::clamp(prestige + (due - prestige) * 0.02 + share * 2, 0.0, 100.0);
}

} // namespace game::labelco::model
