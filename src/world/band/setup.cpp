/*
 * Builds and changes the draft of a band in memory, with the player at index 0 and chance supplied
 * by the caller. New members get role, name, trait and points together, and their names are drawn
 * again while they seem related to someone else's. Later edits keep the points within their
 * limits, and ready() checks the whole draft before it is used.
 */
#include "world/band/setup.h"

#include "world/band/strings.h"

#include <numeric>

namespace game::band::setup {

using namespace model;

namespace {

constexpr int YOUNGEST = 18, OLDEST = 24;

int offset(size_t position) { return int(position + 1) * 7; }

// Roles go round by position, so a band as long as ROLES has each once. The points depend on the
// role and the sex on the name, so those two come first.
DraftMember newMember(size_t position, Random& random) {
    DraftMember member;
    member.role = ROLES[position % ROLES.size()].name;
    member.name = memberName(random, offset(position));
    member.trait = random.pick(TRAITS).name;
    member.points = randomAllocation(member.role, random);
    member.sex = sexOf(member.name);
    member.age = int(random.integer(YOUNGEST, OLDEST));
    return member;
}

// Nobody in a band is taken for another one's brother or sister.
void rename(BandDraft& draft, size_t position, int further, Random& random) {
    constexpr int TRIES = 20;
    DraftMember& member = draft.members[position];
    // Gives up after 20 tries and keeps the last name drawn, so a small stock of names cannot hang
    // the game.
    for (int i = 0; i < TRIES; i++) {
        if (std::ranges::none_of(draft.members, [&](const DraftMember& other) {
                return &other != &member && related(other.name, member.name);
            }))
            break;
        member.name = memberName(random, offset(position) + further + i);
    }
    member.sex = sexOf(member.name);
}

} // namespace

int DraftMember::remaining() const {
    return std::accumulate(points.begin(), points.end(), BUDGET,
                           [](int left, const auto& skill) { return left - skill.second; });
}

BandDraft new_(const std::string& player, int count, Random& random) {
    BandDraft draft;
    // The player goes in before setCount(), so the others' names are compared with the player's.
    draft.members.push_back(newMember(0, random));
    draft.members[0].name = player;
    draft.members[0].isPlayer = true;
    setCount(draft, count, random);
    return draft;
}

void setCount(BandDraft& draft, int count, Random& random) {
    // Negative counts become 0 before the cast; as a size_t, -1 would be huge and end up as MOST
    // instead of LEAST.
    size_t wanted = std::clamp(size_t(std::max(0, count)), LEAST, MOST);
    // Cuts from the end, so the player stays.
    if (draft.members.size() > wanted) draft.members.resize(wanted);
    while (draft.members.size() < wanted) {
        draft.members.push_back(newMember(draft.members.size(), random));
        rename(draft, draft.members.size() - 1, 0, random);
    }
}

void setRole(DraftMember& member, std::string_view role) {
    member.role = role;
    member.points = suggest(role);
}

bool addPoint(DraftMember& member, std::string_view skill, int step) {
    int value = pointsOf(member.points, skill) + step;
    // Only a step up needs points left; a step down works with the budget spent. The test for more
    // than 0 suits steps of one.
    if (value < 0 || value > MAX_START || (step > 0 && member.remaining() <= 0)) return false;
    member.points[std::string(skill)] = value;
    return true;
}

void cycleTrait(DraftMember& member, int step) {
    auto found = std::ranges::find(TRAITS, member.trait, &Trait::name);
    int count = int(TRAITS.size()), index = found == TRAITS.end() ? 0 : int(found - TRAITS.begin());
    // Adding count keeps the index from going negative: with 6 traits, -1 from index 0 gives (0 -
    // 1 + 6) % 6 = 5.
    member.trait = TRAITS[size_t((index + step % count + count) % count)].name;
}

void reroll(BandDraft& draft, size_t position, Random& random) {
    DraftMember& member = draft.members[position];
    // The player keeps the name; everyone keeps role and age.
    if (!member.isPlayer) {
        int further = int(random.integer(0, 49));
        member.name = memberName(random, offset(position) + further);
        rename(draft, position, further, random);
    }
    member.trait = random.pick(TRAITS).name;
    member.points = randomAllocation(member.role, random);
}

Outcome ready(const BandDraft& draft) {
    if (draft.name.empty()) return refuse(strings::NAME_BAND);
    for (size_t i = 0; i < draft.members.size(); i++) {
        if (draft.members[i].name.empty()) return refuse(strings::NAME_MEMBER(int(i + 1)));
        if (Outcome fits = allocate(draft.members[i].points); !fits) return fits;
    }
    return done();
}

} // namespace game::band::setup
