#include "phone/reputation/model.h"

#include "engine/base/utf8.h"

#include <algorithm>
#include <cctype>
#include <cmath>

namespace game::reputation::model {

namespace utf8 = engine::utf8;

bool mentions(std::string_view headline, std::string_view name) {
    std::string all = utf8::lower(headline), wanted = utf8::lower(name);
    auto inWord = [&](size_t at) {
        return at < all.size() && (std::isalnum(uint8_t(all[at])) || (all[at] & 0x80));
    };
    if (wanted.empty()) return false;
    for (size_t at = all.find(wanted); at != std::string::npos; at = all.find(wanted, at + 1))
        if ((at == 0 || !inWord(at - 1)) && !inWord(at + wanted.size())) return true;
    return false;
}

int weight(std::string_view kind) {
    static constexpr std::pair<std::string_view, int> WEIGHTS[] = {
        {"release", 3}, {"chart", 4}, {"goal", 3}, {"trend", 1}, {"life", 1}, {"scandal", -8}, {"beef", -4}};
    for (auto [each, weight] : WEIGHTS)
        if (each == kind) return weight;
    return 0;
}

int reputation(std::span<const Story> stories, int now, int openScandals, std::optional<int> prUntil) {
    constexpr double HALF_LIFE = 16, OPEN_SCANDAL = -10, PR_FACTOR = 0.5, SPREAD = 25;
    double bad = prUntil && now < *prUntil ? PR_FACTOR : 1;
    double sum = 0;
    for (const Story& story : stories) {
        int age = now - story.abs;
        if (age < 0 || age > REPUTATION_WEEKS) continue;
        double counts = weight(story.kind);
        sum += (counts < 0 ? counts * bad : counts) * std::pow(0.5, age / HALF_LIFE);
    }
    sum += openScandals * OPEN_SCANDAL * bad;
    return std::clamp(int(std::round(std::tanh(sum / SPREAD) * 100)), -100, 100);
}

double offerFactor(int reputation) { return 1 + 0.3 * reputation / 100; }
bool moralsAllowed(int reputation) { return reputation >= -40; }
double buzzShift(int reputation) { return 0.05 * reputation / 100; }

int64_t prCost(double popularity, double prices) {
    double p = std::clamp(popularity, 0.0, 100.0);
    return int64_t(std::floor((3000 + 25 * p * p) * prices / 100 + 0.5)) * 100;
}

} // namespace game::reputation::model
