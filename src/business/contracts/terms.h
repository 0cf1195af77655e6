// The terms among which an artist chooses when a label offers a contract.
#pragma once

#include "core/numbers.h"
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace game::contracts::terms {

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
    // Deals about rights say who owns the masters of the songs that come out under them.
    enum class Masters { UNSAID, LABEL, ARTIST } masters = Masters::UNSAID;
    double cut360 = 0;    // the label's part of tours and brand deals
    int licenseWeeks = 0; // after which the artist gets the masters
};

// `tierScore` is 0 without fame to 12 at the top, `pay` the difficulty's factor: both lift the shares.
std::vector<TermOption> options(int tierScore = 0, double pay = 1);
std::vector<TermOption> rightsOptions(int tierScore = 0, double pay = 1);
const TermOption* rights(std::string_view key); // nullptr for a classic deal
LabelOffer apply(const LabelOffer& offer, const TermOption& term);
using functions::percent;

} // namespace game::contracts::terms
