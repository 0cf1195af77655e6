#include "business/business/sync.h"

#include "core/random.h"

#include <algorithm>

namespace game::business::sync {

double chance(size_t songs) { return songs == 0 ? 0 : 0.06; }

bool eligible(int age, int64_t streams) { return age >= 2 && streams >= 5000; }

int64_t offer(Random& random, const Kind& kind, double baseStreams, double pay) {
    double fee = std::max(500.0, baseStreams * kind.mult * (0.8 + 0.4 * random.fraction()) * pay);
    return int64_t(std::floor(fee / 100 + 0.5)) * 100;
}

} // namespace game::business::sync
