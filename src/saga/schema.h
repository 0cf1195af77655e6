// Story careers: the slots that they live in, their tables, and the switch that says whether the open career is
// one.
#pragma once

#include <array>
#include <string>

namespace game::db {
class Connection;
}

namespace game::saga::schema {

inline constexpr std::array SLOTS{21, 22, 23};
inline constexpr int CHAPTERS = 12;

inline bool enabled = false; // only while the open career is one

void ensureTables(db::Connection&);
bool isStory(db::Connection&, int who);
bool activate(db::Connection&, int who); // as a career opens; answers the switch

enum class State { INTRO, PLAY, OUTRO };
struct Progress {
    int chapter = 1;
    State state = State::INTRO;
};
Progress progress(db::Connection&, int who);
void setProgress(db::Connection&, int who, const Progress&, int abs); // the week in which it began

} // namespace game::saga::schema
