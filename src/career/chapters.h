// What a year brought besides music, for YEAR IN REVIEW. A feature enters itself:
//
//     static const career::Chapters entry([](db::Connection& db, int who, int year) -> std::vector<career::Chapter>
//     {
//         return {{"video", "ACTING", "Three roles came out."}};
//     });
#pragma once

#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::career {

struct Chapter {
    const char* icon;
    std::string title, text; // whole sentences, in the player's language
};

struct Chapters {
    using Of = std::vector<Chapter> (*)(db::Connection&, int who, int year);
    explicit Chapters(Of);
};

std::vector<Chapter> chapters(db::Connection&, int who, int year);

// Who acts, produces, robs or owns a label and has never written a song needn't hear that it all starts with one.
bool livesOtherwise(db::Connection&, int who);

} // namespace game::career
