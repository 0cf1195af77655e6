// The actor's career: the audition board, offers, contracts and the work on the set.
#pragma once

#include "business/actor_career/model.h"
#include "core/outcome.h"

#include <vector>

namespace game::db {
class Connection;
}

namespace game::actor_career {

namespace schema {
inline bool enabled = false;
void ensure(db::Connection&, int who);
} // namespace schema

namespace store {

struct CareerRecord {
    bool active = false; // or not begun, or on a break
    int xp = 0, reputation = 0, agent = 0;
    int credits = 0, auditions = 0, booked = 0, fired = 0, nominations = 0, awards = 0;
    int64_t earned = 0;
    std::string lastEvent;
};
CareerRecord read(db::Connection&, int who);
model::Profile player(db::Connection&, int who);

Outcome join(db::Connection&, int who);
Outcome leave(db::Connection&, int who);
void endCareer(db::Connection&, int who, const std::string& reason);
Outcome hireAgent(db::Connection&, int who, int agent);
void fireAgent(db::Connection&, int who);

// ---- the audition board

struct Audition : model::Listing {
    int slot = 0;
    std::string stage; // "open", "callback", "offer" or "failed"
    bool prepared = false;
    int pushes = 0; // for more money
    int last = 0;   // week in which an offer or a callback can be answered
    int weeksLeft(int now) const { return last - now + 1; }
};
std::vector<Audition> board(db::Connection&, int who); // offers first; the same for the whole week
std::optional<Audition> audition(db::Connection&, int who, int slot);
int odds(const Audition&, const model::Profile&); // per cent
Outcome prepare(db::Connection&, int who, int slot);
struct Tried : Outcome {
    std::string stage;
};
Tried tryAudition(db::Connection&, int who, int slot);
Outcome push(db::Connection&, int who, int slot);
void decline(db::Connection&, int who, int slot);
struct Signed : Outcome {
    int64_t contract = 0;
};
Signed accept(db::Connection&, int who, int slot);

// ---- contracts

struct Contract {
    int64_t id = 0;
    std::string type, kind, title, maker, director, genre, size, costar;
    int64_t fee = 0, perEpisode = 0;
    int episodes = 0, backend = 0, options = 0;
    bool exclusive = false;
    int season = 1;
    double commission = 0;
    std::string phase; // "rehearsal", "shooting", "post", "release", "airing", "done" or "fired"
    int scenes = 0, scenesDone = 0, perWeek = 1, weekDone = 0;
    int prep = 0, rehearsed = 0;
    int performanceSum = 0, takes = 0;
    int projectQuality = 50, mood = 60, reviews = 0;
    int signedAbs = 0, release = 0; // absolute weeks
    int weeksOut = 0;
    int64_t opening = 0, gross = 0;
    double ratingSum = 0;
    int aired = 0;
    int64_t paid = 0;
    bool renewed = false, nominated = false, won = false;

    int performance() const { return takes > 0 ? performanceSum / takes : 0; }
    int scenesLeft() const; // to shoot this week
    bool wrapsThisWeek() const { return phase == "shooting" && scenesDone + scenesLeft() >= scenes; }
    bool running() const { return phase != "done" && phase != "fired"; }
};
std::optional<Contract> contract(db::Connection&, int who, int64_t id);
std::vector<Contract> contracts(db::Connection&, int who, bool running = false); // newest first
std::optional<Contract> onSet(db::Connection&, int who); // what fills the player's days; adverts don't
std::optional<Contract> exclusive(db::Connection&, int who);

Outcome rehearse(db::Connection&, int who, int64_t contract);
struct Taken : Outcome {
    int quality = 0;
    std::string learned; // the move that it trained
    bool wrapped = false;
};
Taken take(db::Connection&, int who, int64_t contract, std::string_view approach);
struct Take {
    int number = 0;
    std::string approach; // "MISSED" when it was shot without the player
    int quality = 0;
};
std::vector<Take> takes(db::Connection&, int who, int64_t contract, size_t count); // newest first

struct SetEvent {
    const catalog::Event* event = nullptr;
    Contract contract;
};
std::optional<SetEvent> currentEvent(db::Connection&, int who);
Outcome answer(db::Connection&, int who, int choice); // 0 or 1

} // namespace store
} // namespace game::actor_career
