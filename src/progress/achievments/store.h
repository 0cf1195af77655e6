// The world's records in music, and how close this career has come to them.
#pragma once

#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::achievments::store {

struct Record {
    std::string title;
    std::string record, holder;
    double target = 0;
    double own = 0;
    std::string shown, item; // the player's best as a text, and what holds it

    bool broken() const { return own > 0 && own >= target; }
    double progress() const; // 0 to 1
};
std::vector<Record> records(db::Connection&, int who);

} // namespace game::achievments::store
