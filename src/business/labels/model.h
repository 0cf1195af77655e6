// What labels offer to whom, and until when a contract runs.
#pragma once

#include "business/contracts/terms.h"

#include <optional>
#include <vector>

namespace game {
class Random;
}

namespace game::labels::model {

using Offer = contracts::terms::LabelOffer;

std::vector<int> eligible(int fameTier); // ids of the labels that would sign this artist
int64_t roundAdvance(int64_t money);     // to its first two digits
// Nothing when the advance isn't worth a contract.
std::optional<Offer> draw(Random& random, int label, double popularity, int fameTier);

struct Date {
    int week = 1, year = 0;
};
Date end(Date now, int weeks);

} // namespace game::labels::model
