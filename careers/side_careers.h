// Who acts and produces beside the music: takes what is offered, shows up, and decides at once.
#pragma once

#include "business/actor_career/store.h"
#include "business/producer_career/store.h"
#include "character/skills/store.h"

namespace game::side_careers {

inline void begin(db::Connection& db, int who) {
    for (int level = 0; level < 14; level++)
        for (std::string_view move : skills::model::ACTING.moves) skills::store::raiseActing(db, who, move);
    actor_career::store::join(db, who);
    actor_career::store::hireAgent(db, who, 1);
    producer_career::store::join(db, who, "beatmaker");
}

inline void act(db::Connection& db, int who) {
    namespace acting = actor_career::store;
    for (const acting::Contract& work : acting::contracts(db, who, true)) {
        acting::rehearse(db, who, work.id);
        while (acting::take(db, who, work.id, "SAFE")) {
        }
    }
    for (const acting::Audition& row : acting::board(db, who)) {
        if (row.stage == "offer") acting::accept(db, who, row.slot);
        acting::tryAudition(db, who, row.slot);
    }
    acting::answer(db, who, 1);
}

inline void produce(db::Connection& db, int who) {
    namespace producing = producer_career::store;
    for (int member : {1, 2, 3}) producing::recruit(db, who, member);
    for (const producing::Commission& work : producing::board(db, who)) producing::takeJob(db, who, work.slot);
    if (const auto* event = producing::currentEvent(db, who))
        for (const auto& choice : event->choices) producing::resolveEvent(db, who, choice.id);
}

} // namespace game::side_careers
