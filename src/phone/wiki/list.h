// The full lists behind the player's article, on the encyclopedia's white paper: a year, a name, and a figure that
// is good or bad.
#pragma once

#include "ui/kit.h"

#include <string>
#include <vector>

namespace game::wiki::list {

struct Row {
    int year = 0;
    std::string title, subtitle, value;
    bool good = true;
};
struct List {
    std::string title, artist;
    std::string caption; // heads the values
    std::string empty;   // in place of no rows
};
void show(Group& view, const List&, std::vector<Row> rows, ui::kit::Handler onBack);

} // namespace game::wiki::list
