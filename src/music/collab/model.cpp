/*
 * The rules of a joint album as plain arithmetic without state: who may take part, the shares on
 * offer, and the partner's streams with the pay and units they bring.
 */
#include "music/collab/model.h"

#include "career/pay.h"
#include "career/week/state.h"

#include <cmath>

namespace game::collab::model {

static int64_t whole(double amount) { return int64_t(std::floor(amount)); }

bool eligible(int relationship, Rival rival) {
    return rival == Rival::OVER || (rival == Rival::NEVER && relationship >= MIN_RELATIONSHIP);
}

std::vector<int> splits(int relationship, Rival rival) {
    std::vector<int> percents{50};
    // A relationship of 75 without a rivalry gives 50 and 60; a settled rivalry opens all three.
    if (relationship >= 70 || rival == Rival::OVER) percents.push_back(60);
    if (relationship >= 80 || rival == Rival::OVER) percents.push_back(70);
    return percents;
}

int64_t shareOf(int64_t amount, double part) { return whole(double(amount) * part); }

int64_t partnerStreams(int64_t price, int age, double roll) {
    constexpr double DECAY = 0.9;
    if (age < 0 || age > MAX_AGE || price <= 0) return 0;
    // A price of 10000 at age 0 and roll 0 gives 10000 * 0.5 * 0.8 = 4000.
    return whole(double(price) * 0.5 * std::pow(DECAY, age) * (0.8 + 0.4 * roll));
}

int64_t payFor(int64_t streams, int64_t label) {
    int64_t pay = whole(double(streams) * career::STREAM_PAY);
    return label > 0 ? whole(double(pay) * career::LABEL_SHARE) : pay;
}

int64_t unitsFor(int64_t streams) {
    constexpr int64_t UNIT_VIEWS = 1500;
    return streams / UNIT_VIEWS;
}

double offerChance(int fameTier, std::optional<int> weeksSinceLast) {
    if (fameTier >= week::state::NO_FAME_TIER) return 0;
    // No earlier offer counts as a finished cooldown.
    return weeksSinceLast && *weeksSinceLast < OFFER_COOLDOWN ? 0 : OFFER_CHANCE;
}

} // namespace game::collab::model
