#include "music/video/model.h"

#include "music/listeners/audience.h"

#include <algorithm>
#include <cmath>

namespace game::video::model {

using catalog::When;

namespace {

template <class List>
const auto& entry(const List& list, std::string_view key, size_t otherwise = 0) {
    auto found = catalog::find(list, key);
    return found ? *found : list[otherwise];
}

double part(double quality) { return std::clamp(quality, 0.0, 100.0) / 100; }
int rounded(double value) { return int(std::floor(value + 0.5)); }

constexpr double LEAST_PRODUCTION = 10'000;
double production(const VideoPlan& plan) { return std::max(LEAST_PRODUCTION, double(plan.price) * plan.budget); }

} // namespace

const catalog::Concept& concept_(std::string_view key) { return entry(catalog::CONCEPTS, key); }
const catalog::Location& location(std::string_view key) { return entry(catalog::LOCATIONS, key); }
const catalog::Cast& cast(std::string_view key) { return entry(catalog::CASTS, key); }
const catalog::Hook& hook(std::string_view key) {
    constexpr size_t SNIPPET = 3;
    return entry(catalog::HOOKS, key, SNIPPET);
}

Stars stars(std::string_view genre, std::string_view concept_, std::string_view theme) {
    int index = genres::indexOf(genre);
    Stars stars;
    if (index < 0) return stars;
    if (auto found = catalog::find(catalog::CONCEPTS, concept_)) stars.concept_ = found->fit[size_t(index)];
    if (auto found = catalog::find(catalog::THEMES, theme)) stars.theme = found->fit[size_t(index)];
    return stars;
}

int quality(const VideoPlan& plan) {
    double director = std::clamp(std::log(std::max(1.0, plan.dir)) / std::log(TOP_DIRECTOR), 0.0, 1.0) * 40;
    Stars fit = stars(plan.genre, plan.concept_, plan.theme);
    double money = std::min(14.0, 7 * std::log2(1 + plan.budget * plan.split / 100));
    double raw = 12 + director + (concept_(plan.concept_).base - 50) * 0.6 + (fit.concept_ - 2) * 8 +
                 (fit.theme - 2) * 6 + money + location(plan.location).flair + cast(plan.cast).quality +
                 plan.events;
    return rounded(std::clamp(raw, 1.0, 100.0));
}

int64_t cost(const VideoPlan& plan, double prices) {
    double sum = double(plan.price) + production(plan) * concept_(plan.concept_).cost +
                 double(location(plan.location).cost) + double(cast(plan.cast).cost);
    return int64_t(std::floor(sum * prices));
}

int weeks(const VideoPlan& plan) {
    return std::clamp(concept_(plan.concept_).weeks + location(plan.location).weeks, 1, 4);
}

int64_t discounted(int64_t price, int off) { return int64_t(std::floor(double(price) * (1 - off * 0.01))); }

int hype(const VideoPlan& plan) {
    return std::clamp(rounded((plan.budget * (100 - plan.split) / 100 + plan.marketing) * 2), 0, 6);
}

double dirFromQuality(double quality) { return std::pow(REACH_TOP, part(quality)); }
int qualityFromDir(double dir) {
    return rounded(std::clamp(std::log(std::max(1.0, dir)) / std::log(REACH_TOP) * 100, 0.0, 100.0));
}

int extraQuality(std::string_view kind, double skill) {
    return kind == "live" ? rounded(std::clamp(20 + skill * 7, 1.0, 100.0)) : 40;
}

double extraReach(std::string_view kind, double quality) {
    if (kind == "live") return 0.15 + 0.25 * part(quality);
    if (kind == "lyric") return 0.08 + 0.07 * part(quality);
    return 0;
}

double directorForReach(double ratio) {
    constexpr auto REACH = listeners::audience::VIDEO_RATIO;
    if (ratio <= REACH.low) return 1;
    return std::pow(REACH.top, std::min(1.0, std::pow((ratio - REACH.low) / REACH.span, 1 / REACH.power)));
}

int64_t adRevenue(double views, double scale) { return int64_t(std::floor(views * AD_RATE * scale)); }
int64_t subscribers(double views, double quality) {
    return int64_t(std::floor(views * 0.0004 * (0.5 + part(quality))));
}

Engagement engagement(double views, double quality) {
    double likes = std::floor(views * (0.02 + 0.03 * part(quality)));
    return {int64_t(likes), int64_t(std::floor(likes * 0.04))};
}

int plaque(int64_t views) {
    return int(std::ranges::count_if(catalog::PLAQUES, [=](const auto& each) { return views >= each.views; }));
}
int milestone(int64_t views) {
    return int(std::ranges::count_if(catalog::MILESTONES, [=](int64_t each) { return views >= each; }));
}

double songFactor(double luck, double quality) { return std::clamp(luck * quality / 5, 0.3, 2.0); }

double shortChance(std::string_view key, double song, double followers, double viral) {
    double reach = 0.5 + std::log10(1 + std::max(0.0, followers)) / 8;
    double chance = 0.06 * hook(key).viral * std::clamp(song, 0.3, 2.0) * reach * (viral / 0.01);
    return std::clamp(chance, 0.005, 0.6);
}

Boost shortBoost(std::string_view key, double roll) {
    return {1.2 + 0.6 * std::clamp(roll, 0.0, 1.0), hook(key).weeks};
}

const catalog::Event* event(const VideoPlan& plan, double roll, double pick) {
    if (roll >= catalog::EVENT_CHANCE) return nullptr;
    double weather = location(plan.location).weather;
    auto theme = catalog::find(catalog::THEMES, plan.theme);
    auto weight = [&](When when) -> double {
        switch (when) {
        case When::ANY: return 1;
        case When::WEATHER: return weather > 0 ? 1 + 6 * weather : 0;
        case When::OUTSIDE: return plan.location != "studio" && plan.location != "club";
        case When::DANCERS: return plan.cast == "dancers" || plan.concept_ == "dance";
        case When::DARK: return plan.theme == "dark" ? 1 + 4 * theme->risk : 0;
        }
        return 0;
    };
    double sum = 0;
    for (const catalog::Event& each : catalog::EVENTS) sum += weight(each.when);
    const catalog::Event* last = nullptr;
    double rest = pick * sum;
    for (const catalog::Event& each : catalog::EVENTS) {
        double own = weight(each.when);
        if (own <= 0) continue;
        last = &each;
        rest -= own;
        if (rest <= 0) break;
    }
    return last;
}

ChoiceEffect applyChoice(const VideoPlan& plan, const catalog::Event* event, int choice) {
    if (!event) return {};
    const catalog::Choice& chosen = event->choices[choice == 2 ? 1 : 0];
    return {int64_t(std::floor(production(plan) * chosen.cost)), chosen.quality, chosen.weeks, chosen.marketing,
            chosen.scandal};
}

} // namespace game::video::model
