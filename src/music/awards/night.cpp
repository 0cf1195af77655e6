#include "music/awards/night.h"

#include <algorithm>
#include <cmath>

namespace game::awards::night {

std::vector<store::EditionCategory> runningOrder(const store::EditionView& edition) {
    constexpr size_t MOST = 8, LEAST = 4;
    std::vector<store::EditionCategory> order;
    auto add = [&](size_t most, auto fits) {
        for (const store::EditionCategory& one : edition.categories)
            if (order.size() < most && fits(one) &&
                std::ranges::find(order, one.category, &store::EditionCategory::category) == order.end())
                order.push_back(one);
    };
    add(MOST, [](const store::EditionCategory& one) { return one.mine; });
    add(MOST, [](const store::EditionCategory& one) { return one.category->general; });
    add(LEAST, [](const store::EditionCategory&) { return true; });
    return order;
}

Results results(const store::EditionView& edition) {
    Results results;
    double growth = 1;
    std::map<std::string, Results::Winner> others; // by artist
    for (const store::EditionCategory& held : edition.categories)
        for (const model::Nominee& one : held.nominees) {
            results.nominations += !one.npc;
            if (!one.won) continue;
            if (one.npc) {
                others[one.artist].name = one.artistName;
                others[one.artist].wins++;
                continue;
            }
            results.mine.push_back({held.category, one.title});
            model::WinEffect effect = model::winEffect(*edition.ceremony, *held.category);
            results.popularity += effect.popularity;
            growth *= 1 + effect.fans;
        }
    results.popularity = std::min(results.popularity, model::MOST_POPULARITY);
    results.fans = int(std::floor((std::min(growth, model::MOST_GROWTH) - 1) * 100 + 0.5));
    for (auto& [artist, winner] : others) results.others.push_back(std::move(winner));
    std::ranges::stable_sort(results.others, std::greater(), &Results::Winner::wins); // the first is in the news
    return results;
}

} // namespace game::awards::night
