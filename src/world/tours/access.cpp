/*
 * Turns the catalog's demands on an area into answers for one artist: what is asked after
 * difficulty scaling, which demands are met, which areas are open, and whether an offer comes this
 * week. check builds on needs, and openAreas runs check on the areas in ascending order, an order
 * rollOffer depends on. Nothing is stored here; the facts, the profile and the random source come
 * from the caller.
 */
#include "world/tours/access.h"

#include "core/difficulty/profiles.h"
#include "world/tours/catalog.h"

#include <algorithm>
#include <cmath>

namespace game::tours::access {

AreaNeeds needs(int area, const DifficultyProfile& profile) {
    const catalog::Area& asked = catalog::area(area);
    auto gated = [&](int value) { return int(std::floor(value * profile.gate + 0.5)); };
    // Lower tiers mean more fame, so a positive slack loosens the demand: tier 6 with a slack of 1
    // accepts 7. Rank, manager and credit are passed on without the gate factor.
    return {asked.tier + int(profile.tourSlack),
            gated(asked.songs),
            gated(asked.albums),
            asked.rank,
            gated(asked.fans),
            gated(asked.followers),
            asked.manager,
            asked.credit};
}

AccessCheck check(int area, const TourFacts& facts, const DifficultyProfile& profile) {
    AreaNeeds asked = needs(area, profile);
    AccessCheck check;
    auto item = [&](std::string_view key, std::optional<double> have, int64_t need, bool ok) {
        std::optional<int64_t> whole;
        if (have) whole = int64_t(std::floor(*have));
        check.items.push_back({key, whole, need, ok});
        check.open = check.open && ok;
    };
    auto atLeast = [&](std::string_view key, double have, int need) { item(key, have, need, have >= need); };
    item("tier", facts.tier, asked.tier, facts.tier <= asked.tier);
    atLeast("songs", facts.songs, asked.songs);
    if (asked.albums > 0) atLeast("albums", facts.albums, asked.albums);
    // Without a rank the item stays in the list and fails, whereas missing followers leave their
    // item out and so cannot close the area.
    if (asked.rank) item("rank", facts.rank, *asked.rank, facts.rank && *facts.rank <= *asked.rank);
    atLeast("fans", facts.fans, asked.fans);
    if (facts.followers) atLeast("followers", double(*facts.followers), asked.followers);
    if (asked.manager > 0) atLeast("manager", facts.manager, asked.manager);
    if (asked.credit > 0) atLeast("credit", facts.credit, asked.credit);
    item("beef", facts.beef, int64_t(BEEF_HEAT), facts.beef <= BEEF_HEAT);
    item("scandal", facts.scandals, 0, facts.scandals == 0);
    // Rounded, as everywhere else.
    if (facts.stress) item("stress", *facts.stress + 0.5, int64_t(STRESS_LIMIT), *facts.stress < STRESS_LIMIT);
    return check;
}

std::vector<int> openAreas(const TourFacts& facts, const DifficultyProfile& profile) {
    std::vector<int> open;
    for (int area = catalog::REGIONAL; area <= catalog::WORLD; area++)
        if (check(area, facts, profile).open) open.push_back(area);
    return open;
}

int64_t deposit(int area, const DifficultyProfile& profile) {
    return int64_t(std::floor(catalog::area(area).deposit * profile.upkeep + 0.5));
}

double creditAfter(double credit, int cancelled, bool last, int all) {
    // With credit 60, two shows cancelled in the last week and all = 2, this gives 60 - 10 + 3 =
    // 53.
    return std::clamp(credit - 5 * cancelled + (last ? (all == 0 ? 10 : 3) : 0), 0.0, 100.0);
}

double offerChance(const TourFacts& facts, const DifficultyProfile& profile) {
    constexpr int HIT = 20;
    return (0.03 + 0.02 * facts.manager + (facts.rank && *facts.rank <= HIT ? 0.03 : 0)) / profile.gate;
}

std::optional<NewOffer> rollOffer(Random& random, const TourFacts& facts, const std::vector<int>& openAreas,
                                  const DifficultyProfile& profile) {
    if (openAreas.empty() || random.fraction() >= offerChance(facts, profile)) return std::nullopt;
    // The list ascends, so back() is the largest open area; it is chosen 60% of the time, the next
    // smaller one otherwise.
    int area = openAreas.back();
    if (openAreas.size() > 1 && random.fraction() >= 0.6) area = openAreas[openAreas.size() - 2];
    return NewOffer{area, catalog::area(area).offered.shows};
}

} // namespace game::tours::access
