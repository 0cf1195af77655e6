// Makes a new career that of a band of four.
#pragma once

#include "world/band/setup.h"
#include "world/band/store.h"

namespace game {

inline void foundBand(db::Connection& db, int who) {
    band::setup::BandDraft draft = band::setup::new_("Test", 4, chance());
    band::store::BandSpec spec{"The Long Run", {}};
    for (const band::setup::DraftMember& member : draft.members)
        spec.members.push_back(
            {member.name, member.sex, member.age, member.role, member.trait, member.points, member.isPlayer});
    band::store::createBand(db, who, spec);
}

} // namespace game
