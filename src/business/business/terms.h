// The terms among which an artist chooses when a label offers a contract.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace game::business::terms {

struct LabelOffer {
    int id = 0;        // of the label
    int64_t money = 0; // the advance
    int lp = 0, ep = 0, singles = 0;
    int weeks = 0;
};

struct TermOption {
    std::string_view key, name;
    double advance = 1; // factor of the offer's money
    double share = 0;   // of the label songs' revenue, for the artist
    double weeks = 1, quota = 1;
    std::string_view note;
};

// `tierScore` is 0 without fame to 12 at the top, `pay` the difficulty's factor: both lift the shares.
std::vector<TermOption> options(int tierScore = 0, double pay = 1);
LabelOffer apply(const LabelOffer& offer, const TermOption& term);
std::string percent(double x); // "20%"

} // namespace game::business::terms
