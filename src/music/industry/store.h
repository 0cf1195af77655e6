// Award campaigns: what can be booked this year, and booking one.
#pragma once

#include "career/genres.h"
#include "core/outcome.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::industry::store {

struct CampaignOption {
    int level = 0;
    std::string label;
    int64_t cost = 0;
    int energy = 0;
    double factor = 1;
    std::string blocked; // why it can't be booked; empty when it can
};
struct CampaignView {
    int week = 0, year = 0;
    bool open = false;
    int bought = 0; // level booked for this year
    int64_t cash = 0, energy = 0;
    std::vector<CampaignOption> options;
};
std::optional<CampaignView> view(db::Connection&, int who);

Outcome buy(db::Connection&, int who, int level);

double factorFor(db::Connection&, int who, int year); // of the campaign booked in that year

std::vector<genres::Trend> eras(db::Connection&, int who); // that run now

} // namespace game::industry::store
