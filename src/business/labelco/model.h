// How the label market works: what artists ask for, whom they choose, what a label earns, and how its name grows.
#pragma once

#include <cstdint>
#include <map>

namespace game {
class Random;
}

namespace game::labelco::model {

struct ArtistAsk {
    int64_t advance = 0;
    double royalty = 0; // the artist's part of the revenue
    int weeks = 0;
};
ArtistAsk ask(int power);

// How much an artist makes of an offer: 1 for what was asked, from a label that nobody loves or hates.
double offerValue(int64_t advance, double royalty, const ArtistAsk& ask, double prestige, double share);
double rivalBid(double prestige, double share, Random& random); // on the same scale

int64_t revenue(int64_t streams, int64_t units);
int64_t labelTake(int64_t revenue, double royalty); // what is left to the label, after its costs

std::map<int, double> shares(const std::map<int, int64_t>& money); // of the whole, by label

// The mood in which an artist renews a contract.
inline constexpr double CONTENT = 40;
double morale(double morale, bool releasedRecently, int marketing);  // a week later
double prestige(double prestige, double share, int rank, int count); // a week later

} // namespace game::labelco::model
