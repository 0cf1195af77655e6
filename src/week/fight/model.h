// The freak fight: who wins, how and when. Luck decides alone, and the purse is paid either way.
#pragma once

#include <string>

namespace game::db {
class Connection;
}

namespace game::fight::model {

enum class Method { DECISION, KO, TKO, SUBMISSION };

struct Bout {
    bool won = false;
    Method method = Method::DECISION;
    int seconds = 18; // that it lasts on the screen
};
Bout draw();

// The fight clock runs down from 5:00 in each of three rounds, 50 of its seconds in one of ours.
struct Clock {
    int left = 300, round = 1;
    void tick(); // ten times a second
};
std::string clockText(int seconds);                        // " 4:10", "00:00"
std::string endText(const Bout& bout, const Clock& clock); // the time shown behind the result

bool pay(db::Connection& db, int who); // ends the training with its purse; false when there is none

} // namespace game::fight::model
