// The band of a career: who plays in it, how they get better, what they are paid, who comes and who goes.
#pragma once

#include "character/skills/store.h"
#include "core/outcome.h"
#include "world/band/events.h"
#include "world/band/model.h"

#include <optional>

namespace game::db {
class Connection;
}

namespace game::band::store {

using model::BandMember;
using model::SkillPoints;

std::vector<BandMember> members(db::Connection&, int who, bool all = false); // else only the active ones
std::optional<BandMember> member(db::Connection&, int who, int id);          // an active one
std::string person(db::Connection&, int who); // the player's own name, where the career's is that of a band
std::string billed(db::Connection&, int who); // the same for headlines, with the band
double chemistry(db::Connection&, int who);   // 0 to 100
void changeChemistry(db::Connection&, int who, double by);

struct SongCredit {
    int member = 0;
    const char* work; // "LYRICS"
};
std::vector<SongCredit> credits(db::Connection&, int who, int64_t song);

// ---- founding

struct BandSpec {
    struct Member {
        std::string name;
        int sex = 1, age = 18;
        std::string role, trait;
        SkillPoints points;
        bool isPlayer = false;
    };
    std::string name;
    std::vector<Member> members;
};
Outcome createBand(db::Connection&, int who, const BandSpec&);

// ---- practice. The player's own is the one of the skills; sessions are shared by all.

skills::store::MoveLevels moves(db::Connection&, int who, const BandMember&);
skills::store::PracticeResult practice(db::Connection&, int who, int id, std::string_view skill,
                                       std::string_view move, int abs);
skills::store::SkillCoach coach(db::Connection&, int who, const BandMember&);
Outcome hireCoach(db::Connection&, int who, int id, std::string_view coach); // pays the fee

// ---- who plays in it

struct PoolMusician {
    int64_t id = 0;
    std::string name;
    int sex = 1;
    std::string role, trait;
    SkillPoints points;
};
std::vector<PoolMusician> pool(db::Connection&, int who);
void refreshPool(db::Connection&, int who, int tierScore, Random&);
Outcome hire(db::Connection&, int who, int64_t musician);
Outcome release(db::Connection&, int who, int id);
Outcome setShare(db::Connection&, int who, int id, int percent); // 5 to 20
Outcome setWage(db::Connection&, int who, int id);               // in place of a share
Outcome talk(db::Connection&, int who, int id, int abs);         // once a week

// ---- what happens between them

struct OpenBandEvent {
    int64_t id = 0;
    int abs = 0, member = 0;
    int second = 0; // 0 for nobody
    const events::BandEventDef* event = nullptr;
    const events::BandEventDef::Wording* wording = nullptr; // of the event
};
std::optional<OpenBandEvent> openEvent(db::Connection&, int who);
void addEvent(db::Connection&, int who, int abs, int member, std::string_view event, int second);
Outcome resolve(db::Connection&, int who, int choice); // 1 or 2
// The same without the wages, which the week books itself; nullptr when nothing waits for an answer.
const events::BandEffects* settle(db::Connection&, int who, int choice);

} // namespace game::band::store
