// The labels' offers to a career, and its contract from the signature to its end.
#pragma once

#include "business/business/terms.h"
#include "business/labelco/store.h"

#include <optional>
#include <vector>

namespace game::labels::store {

using business::terms::LabelOffer;
using business::terms::TermOption;

struct Listed {
    LabelOffer offer;
    std::optional<labelco::store::Label> market; // what the label market tells of the label
};
// Without any offer in the save, labels make new ones first.
std::vector<Listed> board(db::Connection& db, int who, int fameTier);

std::vector<TermOption> options(db::Connection& db, int who); // none while the business is off

// Signs the offer under the chosen term and pays the advance. False while another contract runs.
bool sign(db::Connection& db, int who, const LabelOffer& offer, const TermOption* term);

// Ends a contract of which all is delivered. False when it isn't so.
bool terminate(db::Connection& db, int who);
// Pays the fine and leaves. False without the cash for it, or without a contract.
bool breakDeal(db::Connection& db, int who);

} // namespace game::labels::store
