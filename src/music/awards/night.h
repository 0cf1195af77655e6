// What a ceremony night shows of its edition: the categories on stage, and what it has come to in the end.
#pragma once

#include "music/awards/store.h"

namespace game::awards::night {

// The player's categories and the general ones, at most eight; filled up to four with the others.
std::vector<store::EditionCategory> runningOrder(const store::EditionView&);

struct Results { // of all categories
    struct Win {
        const store::AwardCategory* category = nullptr;
        std::string title;
    };
    std::vector<Win> mine;
    int nominations = 0;          // the player's
    int popularity = 0, fans = 0; // points, and per cent, that the trophies have brought
    struct Winner {
        std::string name;
        int wins = 0;
    };
    std::vector<Winner> others; // the scene's artists, most trophies first
};
Results results(const store::EditionView&);

} // namespace game::awards::night
