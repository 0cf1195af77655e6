// The classic yearly awards, held while the ceremonies are off: ten categories, each with a bar for the year's
// figure.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace game::db {
class Connection;
}

namespace game::awards::classic {

struct Verdict {
    int id = 0;           // of the award
    const char* category; // in English
    std::string work;     // what competed
    bool nominated = false, won = false;
};
// Judges the year that has ended, anew at every call.
std::vector<Verdict> judge(db::Connection&, int who);

void nominate(db::Connection&, int who, const Verdict&);
void win(db::Connection&, int who, const Verdict&); // with its reward

} // namespace game::awards::classic
