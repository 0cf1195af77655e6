// How the character copes: care against stress, and answers to scandals.
#pragma once

#include "character/life/model.h"
#include "core/outcome.h"

#include <vector>

namespace game::db {
class Connection;
}

namespace game::life::store {

// For whatever strains or calms the character; reaches the pay at once. Nothing while the feature is off.
void strain(db::Connection&, int who, double stress);
void apply(db::Connection&, int who, const model::ScandalEffect&);

struct WellbeingView {
    double stress = 0, payFactor = 1;
    std::string word;
    int64_t cash = 0, energy = 0;
    int now = 0; // the week, counted from the year 0
    struct Care {
        int64_t cost = 0;
        int energy = 0, left = 0; // weeks until it can be had again
        Outcome able;             // or why not
    } rehab, interview, therapy, off;
    struct Scandal {
        int64_t id = 0;
        std::string kind;
        int severity = 0, weeksOpen = 0;
        std::string story;
    };
    std::vector<Scandal> scandals; // without an answer yet
};
std::optional<WellbeingView> view(db::Connection&, int who); // nothing without a character

Outcome rehab(db::Connection&, int who);
Outcome interview(db::Connection&, int who);
Outcome therapy(db::Connection&, int who);
Outcome switchOff(db::Connection&, int who);
Outcome respond(db::Connection&, int who, int64_t scandal, std::string_view answer);

} // namespace game::life::store
