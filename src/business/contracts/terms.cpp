#include "business/contracts/terms.h"

#include "career/pay.h"

#include <algorithm>
#include <cmath>

namespace game::contracts::terms {

static const TermOption PRESETS[] = {
    {"standard", "STANDARD", 1, career::LABEL_SHARE, 1, 1, "THE LABEL'S OFFER"},
    {"advance", "BIG ADVANCE", 1.6, 0.12, 1, 1, "MORE CASH NOW, A SMALLER SHARE"},
    {"friendly", "ARTIST FRIENDLY", 0.5, 0.35, 1, 1, "LESS CASH, YOU KEEP MORE"},
    {"short", "SHORT DEAL", 0.7, career::LABEL_SHARE, 0.6, 0.6, "A SHORTER CONTRACT AND LESS TO DELIVER"}};

using Masters = TermOption::Masters;
static const TermOption RIGHTS[] = {
    {"deal360", "360 DEAL", 1.8, 0.22, 1, 1, "LABEL TAKES 20% OF TOURS AND BRANDS", Masters::LABEL, 0.2},
    {"license", "LICENSING DEAL", 0.6, 0.45, 1, 1, "YOUR MASTERS ARE YOURS AFTER 5 YEARS", Masters::ARTIST, 0, 240},
    {"distribution", "DISTRIBUTION ONLY", 0, 0.8, 1, 1, "NO ADVANCE, YOU OWN YOUR MASTERS", Masters::ARTIST}};

static double lift(int tierScore, double pay) { return std::min(0.1, 0.01 * tierScore) + (pay - 1) * 0.1; }

std::vector<TermOption> options(int tierScore, double pay) {
    double bonus = lift(tierScore, pay);
    std::vector<TermOption> all(std::begin(PRESETS), std::end(PRESETS));
    for (TermOption& option : all) option.share = std::clamp(option.share + bonus, 0.05, 0.6);
    return all;
}

std::vector<TermOption> rightsOptions(int tierScore, double pay) {
    double bonus = std::min(0.05, lift(tierScore, pay));
    std::vector<TermOption> all(std::begin(RIGHTS), std::end(RIGHTS));
    for (TermOption& option : all) option.share = std::max(0.05, option.share + bonus);
    return all;
}

const TermOption* rights(std::string_view key) {
    auto found = std::ranges::find(RIGHTS, key, &TermOption::key);
    return found == std::end(RIGHTS) ? nullptr : found;
}

// A product that is whole but for its last binary digits, such as 10 * 0.6, stays that number.
static int up(double x) { return int(std::ceil(x - 0.000000001)); }
static int64_t down(double x) { return int64_t(std::floor(x + 0.000001)); }

LabelOffer apply(const LabelOffer& offer, const TermOption& term) {
    auto quota = [&](int asked) { return asked > 0 ? std::max(1, up(asked * term.quota)) : 0; };
    constexpr int SHORTEST = 8; // weeks
    return {.id = offer.id,
            .money = down(double(offer.money) * term.advance),
            .lp = quota(offer.lp),
            .ep = quota(offer.ep),
            .singles = quota(offer.singles),
            .weeks = std::max(SHORTEST, up(offer.weeks * term.weeks))};
}

} // namespace game::contracts::terms
