/*
 * Computes the starting skills, names, wages and trait values of band members from the arguments
 * alone, without a database or kept state. Chance comes in through the `Random` passed along.
 * `suggest` spends exactly BUDGET and `randomAllocation` merely moves those points about, so
 * `allocate` accepts what either gives.
 */
#include "world/band/model.h"

#include "world/band/strings.h"

#include <cmath>

namespace game::band::model {

namespace {

// His and hers by turns.
constexpr const char* FIRST_NAMES[] = {"Jay",   "Nia",  "Marco", "Lena", "Dev",   "Rosa", "Kofi",
                                       "Ines",  "Theo", "Yuki",  "Omar", "Sasha", "Remy", "Aria",
                                       "Lucas", "Mina", "Idris", "Tess", "Bruno", "Nadia"};
// `sexOf` cuts a name at its first space and `related` at its last, so the entries of both lists
// must be single words.
constexpr const char* SURNAMES[] = {"Vale",   "Okafor", "Cruz",  "Hart",  "Sen",    "Duarte", "Lindqvist",
                                    "Moreau", "Kwan",   "Reyes", "Abara", "Frost",  "Mendez", "Quill",
                                    "Rahman", "Stone",  "Varga", "Ito",   "Brandt", "Holm"};

// An unknown trait gets middling values instead of an error, so callers needn't check.
const Trait& traitOf(std::string_view name) {
    static constexpr Trait OTHER{"", 0.25, 3, ""};
    auto found = std::ranges::find(TRAITS, name, &Trait::name);
    return found == TRAITS.end() ? OTHER : *found;
}

} // namespace

// A missing skill counts as 0, and keys outside SKILLS aren't looked at.
Outcome allocate(const SkillPoints& points) {
    int sum = 0;
    for (std::string_view skill : SKILLS) {
        int value = pointsOf(points, skill);
        if (value < 0) return refuse("NEGATIVE");
        if (value > MAX_START) return refuse("TOO MUCH IN ONE SKILL");
        sum += value;
    }
    return sum == BUDGET ? done() : refuse(strings::SPEND_ALL);
}

// 8 + 3 * 2 = 14 is the whole BUDGET; the 2 has to follow when BUDGET or MAX_START changes. An
// unknown role favours the first skill.
SkillPoints suggest(std::string_view role) {
    auto found = std::ranges::find(ROLES, role, &Role::name);
    std::string_view best = found == ROLES.end() ? SKILLS.front() : found->skill;
    SkillPoints points;
    for (std::string_view skill : SKILLS) points.emplace(skill, skill == best ? MAX_START : 2);
    return points;
}

SkillPoints randomAllocation(std::string_view role, Random& random) {
    SkillPoints points = suggest(role);
    for (int i = 0; i < 3; i++) {
        int& from = points.find(random.pick(SKILLS))->second;
        int& to = points.find(random.pick(SKILLS))->second;
        // A skipped turn isn't repeated, so fewer than three points may move. The sum stays 14 and
        // each skill within 0 to MAX_START.
        if (&from == &to || from == 0 || to == MAX_START) continue;
        from--;
        to++;
    }
    return points;
}

std::string memberName(Random& random, int offset) {
    size_t first = size_t(random.integer(0, std::ssize(FIRST_NAMES) - 1));
    // The remainder wraps past the end: a draw of 18 with offset 3 gives 21 % 20 = 1, "Okafor".
    size_t surname = size_t(random.integer(0, std::ssize(SURNAMES) - 1) + offset) % std::size(SURNAMES);
    return std::string(FIRST_NAMES[first]) + " " + SURNAMES[surname];
}

// Without a space, `rfind` gives npos, npos + 1 is 0, and the whole name is compared.
bool related(const std::string& name, const std::string& other) {
    auto surname = [](const std::string& of) { return of.substr(of.rfind(' ') + 1); };
    return surname(name) == surname(other);
}

// Even positions give 1, odd ones 2: "Jay" is 1, "Nia" 2. A name put into the middle of the list
// would flip those after it.
int sexOf(const std::string& name) {
    auto found = std::ranges::find(FIRST_NAMES, name.substr(0, name.find(' ')));
    return 1 + int(found - std::begin(FIRST_NAMES)) % 2;
}

// Rounded to the nearest hundred: score 1 gives 405, so 400; score 12 gives 1560, so 1600.
int wage(int tierScore) {
    double raw = 300 * (1 + 0.35 * tierScore);
    return std::max(100, int(std::floor(raw / 100 + 0.5)) * 100);
}

// Rounds down: 10 percent of 999 is 99.
int64_t shareOf(int64_t amount, int percent) { return int64_t(std::floor(double(amount) * percent / 100)); }

double improveChance(std::string_view trait) { return traitOf(trait).improves; }
int leaveWeeks(std::string_view trait) { return traitOf(trait).patience; }

// The id settles a tie, so the order of the vector doesn't matter. The answer points into that
// vector and lasts no longer than its elements.
const BandMember* bestOf(const std::vector<BandMember>& members, std::string_view skill) {
    const BandMember* best = nullptr;
    for (const BandMember& member : members)
        if (!best || member.skill(skill) > best->skill(skill) ||
            (member.skill(skill) == best->skill(skill) && member.id < best->id))
            best = &member;
    return best;
}

} // namespace game::band::model
