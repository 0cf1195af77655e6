// The catalogue's offers: which of them a week brings, what they pay, and what happens when the player takes one.
#pragma once

#include "career/week/state.h"
#include "core/outcome.h"
#include "core/random.h"
#include "week/actions/catalog.h"

#include <optional>
#include <string>
#include <vector>

namespace game::actions {

struct WeeklyOffer {
    int type = 0;
    int64_t cash = 0;
    int risk = 0; // percent; with some types a popularity gain or the number of a city
    int energy = 0;
    int day = 1; // of the week on which it falls due
};

namespace extra {

std::vector<WeeklyOffer> forWeek(db::Connection& db, int who, const WeekState& state); // always the same for a week
std::vector<WeeklyOffer> offers(const WeekState& state, double stress, Random& random);

bool fits(const catalog::OfferTemplate& offer, const WeekState& state);
int64_t money(const catalog::OfferTemplate& offer, const WeekState& state);

struct Summary {
    enum Tone { GOOD, BAD, FAME } tone = FAME;
    std::string reward;
    std::vector<std::string> lines;
};
Summary summary(const catalog::OfferTemplate& offer, int64_t cash, int risk);

Outcome run(db::Connection& db, int who, int type, std::optional<double> roll = {});

} // namespace extra
} // namespace game::actions
