#include "business/labelco/dev.h"

#include "core/random.h"

#include <algorithm>
#include <cmath>

namespace game::labelco::dev {

ProspectDraft prospect(Random& random, int arLevel) {
    ProspectDraft draft;
    draft.power = int(random.integer(40, 250));
    double u = random.fraction();
    draft.potential = std::max(int(std::floor(300 + 700 * std::pow(u, 1.6 - 0.12 * arLevel))), draft.power + 60);
    draft.age = int(random.integer(18, 26));
    draft.buzz = 0.6 + 0.4 * random.fraction();
    return draft;
}

Range reveal(int potential, double known, Random& random) {
    double width = (1 - 0.8 * std::clamp(known, 0.0, 1.0)) * 360;
    double shift = (random.fraction() - 0.5) * width * 0.6;
    auto end = [&](double at, double up) {
        return int(std::floor(std::clamp(potential + at + shift, 100.0, 1000.0) / 10 + up)) * 10;
    };
    return {std::min(end(-width / 2, 0), potential), std::max(end(width / 2, 0.999), potential)};
}

ProspectDeal prospectDeal(int power) { return {.advance = int64_t(5000 + power * 60) / 1000 * 1000}; }

const Plan* plan(std::string_view key) {
    auto found = std::ranges::find(PLANS, key, &Plan::key);
    return found == PLANS.end() ? nullptr : &*found;
}

Talent grow(const Talent& talent, const Plan& plan, double morale, double develop) {
    double pace = (0.5 + std::clamp(morale, 0.0, 100.0) / 100) * develop;
    Talent grown = talent;
    if (plan.key == "camp")
        grown.power =
            std::max(talent.power,
                     std::min(talent.potential, talent.power + (talent.potential - talent.power) * 0.035 * pace));
    if (plan.key == "image") grown.image = std::max(talent.image, std::min(1.3, talent.image + 0.012 * pace));
    if (plan.key == "social") grown.buzz = std::min(1.0, talent.buzz + 0.08 * pace);
    grown.buzz = std::max(0.0, grown.buzz - 0.01);
    return grown;
}

int potentialOf(int power, int64_t seed) {
    double f = double(std::abs(seed) % 1000) / 1000;
    return int(std::floor(std::clamp(std::max(power + 80.0, power * (1.15 + 0.35 * f)), 150.0, 1000.0)));
}

const Kind* kind(std::string_view key) {
    auto found = std::ranges::find(KINDS, key, &Kind::key);
    return found == KINDS.end() ? nullptr : &*found;
}

int64_t releaseStrength(double base, int budget, const Kind& kind, const Talent& talent,
                        const staff::Effects& effects, double lift) {
    return int64_t(std::floor(base * dev::budget(budget).strength * kind.strength * talent.image *
                              effects.strength * lift * (1 + 0.15 * talent.buzz)));
}

Verdict verdict(int position) {
    if (position >= 1 && position <= 10) return Verdict::HIT;
    return position < 1 || position > 40 ? Verdict::FLOP : Verdict::DONE;
}

} // namespace game::labelco::dev
