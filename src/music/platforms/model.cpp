#include "music/platforms/model.h"

#include "music/listeners/audience.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace game::platforms::model {

using namespace catalog;

namespace {

Shares normal(Shares weights) {
    double sum = std::accumulate(weights.begin(), weights.end(), 0.0);
    for (double& weight : weights) weight /= sum;
    return weights;
}

double ratio(std::optional<double> appeal) {
    return appeal ? *appeal / listeners::audience::CONSTANTS.REFERENCE : 1;
}

int64_t whole(double x) { return int64_t(std::floor(x)); }

} // namespace

Shares shares(const Audience& a) {
    return normal({DATA[SOUNDIFY].share * (1 + 0.25 * (1 - a.loyalty) + (a.viral ? 0.1 : 0)),
                   DATA[AMAZONE].share * (1 + 0.3 * a.catalogue + (a.primeDay ? 0.5 : 0)),
                   DATA[PEAR].share * (1 + 0.4 * a.loyalty + 0.003 * a.popularity + (a.upNext ? 0.15 : 0))});
}

Shares itemShares(const Shares& artist, const Song& song) {
    if (song.exclusive) {
        Shares only{};
        only[size_t(*song.exclusive)] = 1;
        return only;
    }
    Shares shares = artist;
    if (song.evergreen || (song.age && *song.age >= 26)) shares[AMAZONE] *= 1.25;
    if (song.options.spatial) shares[PEAR] *= 1.15;
    if (song.hype > 0 && song.age && *song.age <= 0) shares[PEAR] *= 1 + 0.1 * song.hype;
    return normal(shares);
}

PerService<int64_t> split(int64_t streams, const Shares& shares) {
    streams = std::max<int64_t>(0, streams);
    PerService<int64_t> parts{};
    for (size_t i = 0; i < parts.size(); i++) parts[i] = whole(double(streams) * shares[i]);
    size_t largest = size_t(std::ranges::max_element(shares) - shares.begin());
    parts[largest] += streams - std::accumulate(parts.begin(), parts.end(), int64_t(0));
    return parts;
}

PerService<double> rates(double quality, const Options& options, double minimum, double soundifyYear) {
    PerService<double> rates{DATA[SOUNDIFY].rate, DATA[AMAZONE].rate, DATA[PEAR].rate};
    if (options.discovery) rates[SOUNDIFY] *= 0.7;
    if (quality >= 8) rates[AMAZONE] *= 1.1;
    if (options.spatial) rates[PEAR] *= 1.1;
    if (minimum > 0 && soundifyYear < minimum) rates[SOUNDIFY] = 0;
    return rates;
}

PerService<int64_t> pay(const PerService<int64_t>& streams, const PerService<double>& rates) {
    PerService<int64_t> pay{};
    for (size_t i = 0; i < pay.size(); i++) pay[i] = whole(double(streams[i]) * rates[i]);
    return pay;
}

int64_t uniques(double streams, double fans, double casual, double loyalty) {
    double listeners = streams / (2 + 4 * loyalty);
    if (fans + casual > 0) listeners = std::min(listeners, fans + casual);
    return whole(listeners);
}

int64_t capMonthly(double monthly) {
    constexpr double SOFT = 100'000'000, CEILING = 150'000'000, STRETCH = 3;
    if (!(monthly > SOFT)) return monthly > 0 ? whole(monthly) : 0;
    double room = CEILING - SOFT;
    return whole(std::min(SOFT + room * std::tanh((monthly - SOFT) / (room * STRETCH)), CEILING - 1));
}

int64_t monthly(std::span<const int64_t> weeks, double loyalty) {
    if (weeks.empty()) return 0;
    double sum = double(std::accumulate(weeks.begin(), weeks.end(), int64_t(0)));
    double most = double(*std::ranges::max_element(weeks));
    return capMonthly(most + (sum - most) * (1 - (0.35 + 0.5 * loyalty)));
}

double followers(double now, double monthly, double loyalty) {
    double target = monthly * (0.08 + 0.25 * loyalty);
    return target > now ? now + (target - now) * 0.12 : now - std::min(now - target, now * 0.01);
}

int64_t npcMonthly(double power) { return whole((2'500'000 + std::pow(power / 1000, 0.6) * 15'000'000) * 2.2); }

Rank worldRank(double monthly, const std::vector<int64_t>& others) {
    int64_t above = std::ranges::count_if(others, [&](int64_t other) { return double(other) > monthly; });
    if (monthly >= 40'000'000) return {above + 1, above};
    double unseen = std::pow(10, 13.2 - 1.65 * std::log10(std::max(monthly, 1.0) + 1));
    // There are only so many artists: among those whom hardly anybody knows, the curve bends towards their number.
    constexpr double KNOWN = 1'000'000, ALL = 12'000'000, ROOM = ALL - KNOWN;
    if (double more = unseen - KNOWN; more > 0) unseen = KNOWN + ROOM * more / (ROOM + more);
    return {above + whole(unseen) + 1, above};
}

// ---- Soundify's algorithm

double saveRate(std::optional<double> appeal, const Options& options) {
    return std::clamp(0.04 + 0.08 * (ratio(appeal) - 0.5) + (options.canvas ? 0.01 : 0) +
                          (options.lyrics ? 0.005 : 0),
                      0.01, 0.3);
}

double skipRate(std::optional<double> appeal, const Options& options) {
    return std::clamp(0.45 - 0.15 * ratio(appeal) - (options.canvas ? 0.02 : 0), 0.1, 0.7);
}

int algorithmScore(std::optional<double> appeal, int age, const Options& options) {
    double fresh = age <= 12 ? 1 : std::clamp(1 - (age - 12) / 60.0, 0.5, 1.0);
    double score =
        100 * std::sqrt(saveRate(appeal, options) / 0.16) * (1 - skipRate(appeal, options)) * fresh * 1.25;
    return int(std::floor(std::clamp(score, 0.0, 100.0) + 0.5));
}

std::string_view grade(int score) {
    return score >= 85 ? "A+" : score >= 72 ? "A" : score >= 60 ? "B" : score >= 45 ? "C" : "D";
}

Lift algorithmLift(int score, int age, bool discovery) {
    Lift lift;
    auto add = [&](std::string_view name, double factor) {
        lift.names.push_back(name);
        lift.lift *= factor;
    };
    if (age <= 1 && score >= 40) add("Release Rush", 1.1);
    if (age >= 2 && age <= 10 && score >= 60) add("Weekly Finds", 1.15);
    if (score >= 75) add("Soundify Radio", 1.05);
    if (discovery && age >= 2) lift.lift *= 1.12;
    return lift;
}

// ---- editors and exclusives

double pitchChance(const Pitch& pitch) {
    double base = 0.15 + 0.25 * (ratio(pitch.appeal) - 1) + 0.003 * pitch.popularity + (pitch.label ? 0.1 : 0) +
                  0.002 * pitch.editors;
    return std::clamp(base * std::sqrt(pitch.playlist / 0.02), 0.05, 0.85);
}

int64_t exclusiveAdvance(double fans, double popularity, int weeks, double pay) {
    return whole((fans * 0.01 * weeks * 2.5 + popularity * 500 + 1000) * pay);
}

double exclusiveKeep(double share) { return std::clamp(share + 0.5 * (1 - share), 0.0, 1.0); }

std::vector<CityListeners> cities(int64_t monthly, std::string_view name) {
    int64_t hash = 7;
    for (unsigned char byte : name.empty() ? std::string_view("artist") : name)
        hash = (hash * 31 + byte) % 2'147'483'647;
    std::vector<std::pair<double, std::string_view>> weighted;
    double sum = 0;
    for (size_t i = 0; i < CITIES.size(); i++) {
        double factor = 0.4 + double(hash * int64_t(i + 1) * 7919 % 1000) / 1000 * 1.2;
        weighted.emplace_back(CITIES[i].weight * factor, CITIES[i].name);
        sum += weighted.back().first;
    }
    std::ranges::stable_sort(weighted, std::greater(), [](const auto& city) { return city.first; });
    std::vector<CityListeners> best;
    for (size_t i = 0; i < 5; i++)
        best.push_back({weighted[i].second, whole(double(monthly) * 0.6 * weighted[i].first / sum)});
    return best;
}

} // namespace game::platforms::model
