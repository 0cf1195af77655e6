// The labels' offers to a career, and its contract from the signature to its end.
#pragma once

#include "business/contracts/terms.h"
#include "business/labelco/store.h"
#include "core/outcome.h"

#include <optional>
#include <vector>

namespace game::labels::store {

using contracts::terms::LabelOffer;
using contracts::terms::TermOption;

struct Listed {
    LabelOffer offer;
    std::optional<labelco::store::Label> market; // what the label market tells of the label
    bool soon = false;                           // after the last contract, so that it pays less than it will
};
// Without any offer in the save, labels make new ones first.
std::vector<Listed> board(db::Connection& db, int who, int fameTier);

std::vector<TermOption> options(db::Connection& db, int who); // none while the business is off

// Signs the offer under the chosen term and pays the advance, unless another contract runs.
Outcome sign(db::Connection& db, int who, const LabelOffer& offer, const TermOption* term);

Outcome terminate(db::Connection& db, int who); // a contract of which all is delivered
Outcome breakDeal(db::Connection& db, int who); // pays the fine and leaves

} // namespace game::labels::store
