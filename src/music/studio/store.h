// The home studio of a career: its equipment, its colours, and what it is worth to a song.
#pragma once

#include "core/outcome.h"
#include "music/studio/catalog.h"

namespace game::db {
class Connection;
}

namespace game::studio::store {

struct Studio { // levels and styles, from 1
    int micro = 1, monitors = 1, adapt = 1, laptop = 1;
    int walls = 1, desk = 1;
    bool analog = false; // a tape machine stands where the laptop will be

    int level(catalog::Equipment equipment) const;
    double rating() const; // the mean of its equipment, cut to one decimal
};

Studio load(db::Connection&, int who);

// From the level that the player saw to the next.
Outcome upgrade(db::Connection&, int who, catalog::Equipment equipment, int level);
void setStyle(db::Connection&, int who, int walls, int desk);

} // namespace game::studio::store
