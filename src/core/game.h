// The values that the whole game shares. Screens read them; stores, models and weekly steps get the connection and
// the slot as arguments instead, so that they run without a screen.
#pragma once

namespace game {
namespace db {
class Connection;
}

struct Globals {
    db::Connection* db = nullptr; // the open save
    int L = 1;                    // language number, 1 English
    int Who = 3;                  // slot of the current career
    int fr = 3;                   // its fame tier: 1 most famous to 13 none

    bool haptics = true; // the career's phone may vibrate

    // The usable area: centred in the content area, smaller than it when the player has made it so. 0 before the
    // start.
    double w = 0, h = 0, oX = 0, oY = 0;
};

inline Globals globals;

} // namespace game
