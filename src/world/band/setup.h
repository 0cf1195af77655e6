// The band as it is put together before a career begins. Nothing of it is saved until the band is founded.
#pragma once

#include "world/band/model.h"

namespace game::band::setup {

struct DraftMember {
    std::string name, role, trait;
    model::SkillPoints points;
    int sex = 1, age = 18;
    bool isPlayer = false;

    int remaining() const; // points
};

struct BandDraft {
    std::string name;
    std::vector<DraftMember> members; // the player first
};

BandDraft new_(const std::string& player, int count, Random&);
void setCount(BandDraft&, int count, Random&);
void setRole(DraftMember&, std::string_view role); // with the points that suit it
bool addPoint(DraftMember&, std::string_view skill, int step);
void cycleTrait(DraftMember&, int step);
void reroll(BandDraft&, size_t position, Random&); // the player keeps the name
Outcome ready(const BandDraft&);

} // namespace game::band::setup
