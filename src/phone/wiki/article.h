// What the encyclopedia knows of the player: the facts, and how it puts them into words.
#pragma once

#include "career/record.h"
#include "character/relationship/family.h"

#include <string>
#include <utility>
#include <vector>

namespace game::wiki::article {

struct Facts {
    career::Record me;
    int died = 0;      // year; 0 while alive
    std::string label; // the present one, or empty
    std::string own;   // the player's own one
    const std::string& home() const { return label.empty() ? own : label; }
    bool elsewhere = false;         // where some of the songs came out
    int roles = 0, productions = 0; // on film and television; for others
    int first = 0;                  // year of the first released song; 0 without one
    int albums = 0, singles = 0, songs = 0;
    int64_t worth = 0; // dollars, with all that was bought
    relationship::family::FamilySummary family;
    std::string leader, members; // of a band
};
Facts facts(db::Connection&, int who);

std::string lead(const Facts&); // the first sentence

using Rows = std::vector<std::pair<std::string, std::string>>; // label and value
Rows background(const Facts&);
Rows family(const relationship::family::FamilySummary&);
std::vector<std::string> categories(const Facts&);

} // namespace game::wiki::article
