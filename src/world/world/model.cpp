#include "world/world/model.h"

#include "engine/base/utf8.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace game::world::model {

using catalog::CITIES, catalog::COUNT, catalog::LIST;

namespace {

constexpr double HOME_FLOOR = 0.8, NEAR_FLOOR = 0.06, FAR_FLOOR = 0.02, FADE = 0.02;
constexpr double CHART_LIFT = 0.012, TOP10_LIFT = 0.03, NUMBER1_LIFT = 0.006, CONTINENTAL_LIFT = 0.012,
                 WORLD_LIFT = 0.016, COLLAB_LIFT = 0.01, POPULARITY_LIFT = 0.002, HOME_BIAS = 4;

bool near(size_t a, size_t b) { return LIST[a].continent == LIST[b].continent; }

} // namespace

double floor(size_t home, size_t country) {
    return country == home ? HOME_FLOOR : near(home, country) ? NEAR_FLOOR : FAR_FLOOR;
}

PerCountry<double> weights(const Reach& reach, int genre, std::optional<size_t> home) {
    PerCountry<double> weights;
    for (size_t c = 0; c < COUNT; c++)
        weights[c] = LIST[c].market * reach[c] * (genre < 0 ? 1 : LIST[c].taste[size_t(genre)]) *
                     (home == c ? HOME_BIAS : 1);
    return weights;
}

PerCountry<int64_t> split(int64_t amount, const PerCountry<double>& weights) {
    PerCountry<int64_t> parts{};
    double sum = std::accumulate(weights.begin(), weights.end(), 0.0);
    if (amount <= 0 || sum <= 0) return parts;
    int64_t left = amount;
    for (size_t c = 0; c < COUNT; c++) left -= parts[c] = int64_t(std::floor(double(amount) * weights[c] / sum));
    parts[size_t(std::ranges::max_element(weights) - weights.begin())] += left;
    return parts;
}

double exportAppeal(double power) {
    double p = std::clamp(power, 0.0, 1000.0) / 1000;
    return 0.03 + 0.6 * p * p;
}

Reach seedReach(size_t home, double popularity) {
    Reach reach;
    double p = std::clamp(popularity, 0.0, 100.0) / 100;
    for (size_t c = 0; c < COUNT; c++) reach[c] = c == home ? 1 : floor(home, c) + p * (near(home, c) ? 0.45 : 0.3);
    return reach;
}

Reach stepReach(const Reach& before, size_t home, const ReachContext& week) {
    double spill[3] = {};
    for (size_t c = 0; c < COUNT; c++)
        if (week.positions[c] > 0 && week.positions[c] <= 10) spill[size_t(LIST[c].continent)] += TOP10_LIFT / 3;
    Reach reach;
    for (size_t c = 0; c < COUNT; c++) {
        double r = before[c], least = floor(home, c);
        int place = week.positions[c];
        if (place == 0) r += (least - r) * FADE;
        double lift = spill[size_t(LIST[c].continent)];
        if (place > 0) lift += CHART_LIFT;
        if (place > 0 && place <= 10) lift += TOP10_LIFT;
        if (week.number1) lift += NUMBER1_LIFT;
        if (week.tourCountries)
            lift += week.tourCountries->contains(c) ? WORLD_LIFT : 0;
        else if (week.tourArea == 4)
            lift += WORLD_LIFT;
        else if (week.tourArea == 3 && near(home, c))
            lift += CONTINENTAL_LIFT;
        if (week.collabs.contains(c)) lift += COLLAB_LIFT;
        lift += POPULARITY_LIFT * std::clamp(week.popularity, 0.0, 100.0) / 100;
        reach[c] = std::clamp(r + lift * (1 - r), least, 1.0);
    }
    return reach;
}

std::vector<CityShare> cities(const Reach& reach, size_t home, int64_t total) {
    constexpr int64_t WHOLE = 1'000'000;
    constexpr int POP = 1;
    PerCountry<int64_t> parts = split(WHOLE, weights(reach, POP, home));
    PerCountry<double> sums{};
    for (const catalog::City& city : CITIES) sums[size_t(catalog::indexOf(city.country))] += city.weight;
    std::vector<CityShare> shares;
    int64_t left = total;
    for (const catalog::City& city : CITIES) {
        size_t c = size_t(catalog::indexOf(city.country));
        double share = double(parts[c]) / WHOLE * city.weight / sums[c];
        shares.push_back({&city, int64_t(std::floor(double(total) * share))});
        left -= shares.back().listeners;
    }
    std::ranges::sort(shares, {},
                      [](const CityShare& share) { return std::pair(-share.listeners, share.city->name); });
    shares[0].listeners += left;
    return shares;
}

std::vector<PlaceHit> search(std::string_view text, int language) {
    using engine::utf8::lower;
    std::string query = lower(engine::utf8::trim(text));
    std::vector<PlaceHit> hits;
    if (query.empty()) return hits;
    auto matches = [&](std::string_view name) { return lower(name).find(query) != std::string::npos; };
    for (const catalog::Country& country : LIST)
        if (matches(catalog::name(std::string(country.code), language)) || matches(country.name.english) ||
            query == country.code || (query == "usa" && country.code == "us"))
            hits.push_back({&country});
    for (const catalog::City& city : CITIES)
        if (matches(city.name) || matches(i18n::tr(std::string(city.name), language)))
            hits.push_back({catalog::get(city.country), &city});
    return hits;
}

} // namespace game::world::model
