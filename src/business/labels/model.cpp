#include "business/labels/model.h"

#include "business/contracts/catalog.h"
#include "core/random.h"
#include "core/time/calendar.h"

#include <cmath>

namespace game::labels::model {

std::vector<int> eligible(int fameTier) {
    std::vector<int> ids;
    for (int id = 1; id <= int(contracts::catalog::LABELS.size()); id++)
        if (contracts::catalog::label(id).rank >= fameTier) ids.push_back(id);
    return ids;
}

int64_t roundAdvance(int64_t money) {
    int64_t unit = 1;
    while (money / unit >= 100) unit *= 10;
    return money / unit * unit;
}

std::optional<Offer> draw(Random& random, int label, double popularity, int fameTier) {
    constexpr int64_t LEAST = 500;
    Offer offer;
    offer.id = label;
    offer.lp = int(random.integer(1, 4));
    offer.ep = int(random.integer(0, 2));
    offer.singles = int(random.integer(1, 2));
    for (int album = 0; album < offer.lp; album++) offer.singles += int(random.integer(1, 3));

    double price = contracts::catalog::label(offer.id).price;
    double mood = double(random.integer(80, 110));
    offer.money = roundAdvance(
        int64_t(std::floor((offer.lp * price * 0.2 + offer.ep * price * 0.04) *
                           contracts::catalog::FAME.at(size_t(fameTier - 1)) * popularity * 0.01 * (mood * 0.01))));

    int64_t perAlbum = random.integer(16, 24), perEp = random.integer(8, 16);
    int64_t perSingle = random.integer(2, 4), spare = random.integer(1, 3);
    offer.weeks = int((perAlbum * offer.lp + perEp * offer.ep + perSingle * offer.singles + 4 * spare) * 2);
    if (offer.money <= LEAST) return std::nullopt;
    return offer;
}

Date end(Date now, int weeks) {
    int end = time::calendar::absWeek(now.year, now.week) + weeks;
    return {time::calendar::weekOf(end), time::calendar::yearOf(end)};
}

} // namespace game::labels::model
