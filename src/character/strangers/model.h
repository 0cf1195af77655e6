// The people one can meet. All there is to a person follows from a number or a name, so that everybody stays who
// they are.
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

namespace game::strangers {

enum class Gender { WOMAN, MAN, NONBINARY };

struct InterestDef {
    std::string_view key, label;
    std::array<bool, 3> genders; // shown, in the order of Gender
};
inline constexpr std::array<InterestDef, 5> INTERESTS{{{"everyone", "Everyone", {true, true, true}},
                                                       {"women", "Women", {true, false, false}},
                                                       {"men", "Men", {false, true, false}},
                                                       {"queer", "Women & nonbinary", {true, false, true}},
                                                       {"queerm", "Men & nonbinary", {false, true, true}}}};
const InterestDef& interestOf(std::string_view key);

struct AgeRangeDef {
    std::string_view label;
    int min, max;
};
inline constexpr std::array<AgeRangeDef, 5> AGE_RANGES{
    {{"Any age", 18, 62}, {"18-25", 18, 25}, {"26-35", 26, 35}, {"36-49", 36, 49}, {"50+", 50, 62}}}; // from 1
const AgeRangeDef& rangeOf(int index);

int64_t hash(std::string_view text);
Gender genderOf(std::string_view name);
Gender playerGender(int sex);
std::string_view pronouns(Gender gender);
std::string_view orientation(std::string_view name, Gender player); // towards the player
std::string_view lookingFor(std::string_view name);
int age(int64_t seed, const AgeRangeDef& range = AGE_RANGES[0], bool celebrity = false);
std::string pickName(int64_t seed, const InterestDef& interest = INTERESTS[0], bool celebrity = false);
bool canConceive(Gender a, Gender b);

int tasteOf(std::string_view name, bool celebrity = false); // 1 to 3
int compat(std::string_view a, std::string_view b);         // how well two people go together, 40 to 95

struct Person {
    std::string name, job, trait;
    int age = 18;
    bool celebrity = false;
    int64_t price = 0;
    std::string std; // an infection that they carry
};
Person pickPerson(int64_t seed, const InterestDef& interest, const AgeRangeDef& range); // met somewhere
Person onlinePerson(int64_t seed, bool celebrity, const InterestDef& interest, const AgeRangeDef& range);
Person beforeTheInternet(Person person); // does what people did then

} // namespace game::strangers
