#include "phone/classic/model.h"

#include "phone/following/ceiling.h"

#include <algorithm>
#include <cmath>
#include <span>

namespace game::classic::model {

namespace {

int64_t whole(double value) { return int64_t(std::floor(value)); }

struct Tier {
    double above; // followers
    double gainLow, gainHigh;
    double likesLow1, likesHigh1, likesLow100, likesHigh100; // at popularity 1 and 100
};
constexpr Tier PHOTOS[] = {{700e6, 0.005, 0.1, 0.003, 0.03, 0.8, 3}, {400e6, 0.02, 0.5, 0.02, 0.1, 3, 8},
                           {200e6, 0.05, 1, 0.025, 0.15, 4, 11},     {150e6, 0.15, 1.4, 0.03, 0.2, 5, 13},
                           {100e6, 0.4, 1.7, 0.035, 0.25, 6, 16},    {50e6, 0.5, 2, 0.04, 0.3, 7, 20},
                           {30e6, 0.5, 3, 0.045, 0.35, 15, 40},      {20e6, 0.5, 4, 0.05, 0.45, 30, 90},
                           {10e6, 1, 5, 0.06, 0.5, 45, 125},         {5e6, 2, 9, 0.07, 0.6, 50, 140},
                           {1e6, 3, 12, 0.09, 0.8, 70, 150},         {100e3, 10, 45, 0.15, 1.5, 95, 190},
                           {10e3, 20, 70, 0.3, 2.5, 95, 230},        {0, 50, 200, 0.8, 6, 95, 300}};

// The bounds are cut to whole numbers first: from 0.5 to 2 means 0, 1 or 2.
double draw(Random& random, double low, double high) { return double(random.integer(int64_t(low), int64_t(high))); }

Reach post(const Standing& standing, const Tier& tier, double likes, double gain, Random& random) {
    double followers = double(standing.followers);
    double keenness = draw(random, tier.gainLow, tier.gainHigh) * 0.01 * standing.popularity;
    auto rate = [&](double at1, double at100) {
        return ((at100 - at1) / 99 * (standing.popularity - 1) + at1) * 100;
    };
    double liked = draw(random, rate(tier.likesLow1, tier.likesLow100), rate(tier.likesHigh1, tier.likesHigh100));
    return {.likes = whole(liked * followers * 0.0001 * likes),
            .followers = following::ceiling::damp(
                followers, whole(followers * keenness * 0.01 / standing.buzz * gain), standing.level)};
}

const Tier& tierOf(int64_t followers) {
    auto found = std::ranges::find_if(PHOTOS, [&](const Tier& tier) { return double(followers) > tier.above; });
    return found == std::end(PHOTOS) ? PHOTOS[std::size(PHOTOS) - 1] : *found;
}

} // namespace

Reach photo(const Standing& standing, Random& random) {
    return post(standing, tierOf(standing.followers), 0.25, 0.25, random);
}

Reach tweet(const Standing& standing, Random& random) {
    Tier tier = tierOf(standing.followers);
    if (tier.above >= 150e6) // the largest accounts still win somebody here
        tier.gainLow = 0.3, tier.gainHigh = 2;
    else if (tier.above >= 50e6)
        tier.gainLow = 0.5, tier.gainHigh = 2;
    Reach reach = post(standing, tier, 0.1, 0.12, random);
    reach.comments = whole(double(reach.likes) * draw(random, 4, 10) * 0.01);
    return reach;
}

Reach video(const Standing& standing, Random& random) {
    auto part = [&](int64_t of, int low, int high) { return whole(double(of) * draw(random, low, high) * 0.01); };
    Reach reach;
    reach.views =
        whole(double(standing.followers) * draw(random, 30, 90) * 0.01 * (0.5 + standing.popularity * 0.01));
    reach.views += random.integer(100, 400);
    reach.likes = part(reach.views, 8, 16);
    reach.comments = part(reach.likes, 2, 6);
    reach.shares = part(reach.likes, 1, 4);
    double gain = double(reach.views) * draw(random, 1, 4) * 0.01 * standing.popularity * 0.01 / standing.buzz;
    reach.followers = following::ceiling::damp(double(standing.followers), std::floor(gain), standing.level);
    return reach;
}

double popularity(double most, double buzz) { return std::floor(most / buzz * 10) * 0.1; }

} // namespace game::classic::model
