// How an offer presents itself, in the list of the week's offers and on its own screen.
#pragma once

#include "week/actions/catalog.h"
#include "world/world/catalog.h"

namespace game::actions {

struct Description {
    std::string name, title; // in the list, and on the offer's own screen
    std::string text;
    const char *thing = "", *place = ""; // its pictures
    std::string reward;
    std::string costs; // "-$5,000" of a classic offer that has a price; the list shows it in place of the reward
    catalog::Summary::Tone tone = catalog::Summary::GOOD; // of the reward
    std::vector<std::string> lines;
    bool needsCash = false;
    std::optional<int> risk; // percent, where one is shown
    catalog::Group group = catalog::Group::GIG;
};

// Money, number and energy are the three values of its row; `analog` before the internet. What is offered in most
// weeks is told in other words each week. Clubs are in the country that is home.
Description describe(int type, int64_t money, int number, int energy, bool analog = false, int week = 0,
                     size_t home = world::catalog::US);

} // namespace game::actions
