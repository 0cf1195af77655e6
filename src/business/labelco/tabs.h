// Three tabs of the headquarters on which the label acts: A&R, staff and deals.
#pragma once

#include "core/outcome.h"
#include "ui/theme.h"

#include <functional>

namespace game::db {
class Connection;
}

namespace game::labelco::tabs {

struct Desk {
    db::Connection& db;
    int who;
    Group& content;
    double width;
    std::function<void(const Outcome&)> answer; // of what was tapped
};
// Each answers its height.
double scout(const Desk&);
double staff(const Desk&);
double deals(const Desk&, bool labelsFirst = false); // where HOME told of one that is for sale

} // namespace game::labelco::tabs
