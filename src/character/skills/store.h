// Practice: moves that rise, coaches, and sessions on songs. The four music skills in the character's row always
// equal the sums of their moves.
#pragma once

#include "character/skills/model.h"
#include "core/outcome.h"

#include <cstdint>
#include <map>
#include <optional>
#include <set>
#include <string>

namespace game::db {
class Connection;
}

namespace game::skills::store {

using MoveLevels = std::map<std::string_view, model::Levels>; // by skill; every skill is there
MoveLevels moves(db::Connection&, int who);
model::Levels levels(db::Connection&, int who, std::string_view skill);

// The acting skill, which the character's row doesn't hold.
int acting(db::Connection&, int who);
int raiseActing(db::Connection&, int who, std::string_view move, int by = 1, int abs = 0); // the new level, or 0

// Brings character and moves in step after a skill was raised elsewhere: the raise goes into its first move.
void applyTotals(db::Connection&, int who);

struct SkillWeek {
    std::string focus; // skill of the week
    int sessions = 0;
    std::string last; // move
};
SkillWeek week(db::Connection&, int who, int abs);
void setWeek(db::Connection&, int who, int abs, const SkillWeek&);
void setFocus(db::Connection&, int who, int abs, std::string_view skill);
int sessionsLeft(db::Connection&, int who, int abs);
std::string streakMove(db::Connection&, int who, int abs); // the last one, of this week or the week before

struct SkillCoach {
    std::string id;
    int weeks = 0; // left
};
SkillCoach coach(db::Connection&, int who);
const model::CoachDef* coachOf(db::Connection&, int who,
                               std::string_view skill);        // under contract for it, or nullptr
Outcome engage(db::Connection&, int who, std::string_view id); // pays the fee and hires
const model::CoachDef* hireCoach(db::Connection&, int who, std::string_view id); // charges nothing
void letGoCoach(db::Connection&, int who);

struct PracticeResult : Outcome {
    int cost = 0;   // energy
    int levels = 0; // won, also beyond the highest
    int level = 0;  // of the move now
    const model::CoachDef* coach = nullptr;
};
PracticeResult practice(db::Connection&, int who, std::string_view skill, std::string_view move, int abs);

std::map<int64_t, std::set<std::string>> sessions(db::Connection&, int who); // spent on each song
// Once for each song and kind of session.
Outcome songSession(db::Connection&, int who, int64_t song, std::string_view style, int abs);

} // namespace game::skills::store
