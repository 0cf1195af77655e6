// The figures of a channel over some weeks, against as many weeks before.
#pragma once

#include "phone/social2/store.h"

#include <optional>

namespace game::utube::analytics {

namespace store = social2::store;

enum class Metric { VIEWS, SUBSCRIBERS, REVENUE };

struct Figures {
    std::vector<double> weeks; // oldest first
    double total = 0;
    std::optional<double> before; // the total of the weeks before, where all of them are known
    double largest() const;
    // How much more than before, in per cent: nothing where it can't be said or hasn't changed.
    std::optional<double> change() const;
};
// `history` holds the newest weeks, oldest first: twice the period and one more tell all there is to tell.
Figures figures(const std::vector<store::Week>& history, Metric, int period);

} // namespace game::utube::analytics
