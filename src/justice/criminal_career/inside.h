// What the career's operations and its week share.
#pragma once

#include "justice/criminal_career/store.h"

namespace game::criminal_career::store {

// Tells the player, and stays on the career's page.
void tell(db::Connection&, int who, const std::string& text);

struct Change { // of values from 0 to 100
    int heat = 0, investigations = 0, reputation = 0;
};
void change(db::Connection&, int who, const Change&);

// Who has none left goes.
void changeLoyalty(db::Connection&, int who, int by, bool onlyWorking);

} // namespace game::criminal_career::store
