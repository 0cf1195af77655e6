/*
 * Decides how a person of a story looks and which face pictures they wear for a moment. Both the
 * fixed table of roles and the looks derived from a name are first written as Parts, which made()
 * turns into a CastLook, so tints are treated alike. A name is hashed, and the hash picks from
 * fixed lists in a fixed order, with nothing stored. Moods give numbers for mouth, eyes and brows;
 * mouthPicture turns a mouth number into a picture name that suits the person's own lips.
 */
#include "saga/film/looks.h"

#include "core/numbers.h"

#include <algorithm>
#include <cstdint>
#include <map>

namespace game::saga::looks {

namespace {

constexpr Color LIGHT{0.96, 0.8, 0.69}, TAN{0.85, 0.64, 0.5}, MEDIUM{0.76, 0.55, 0.45}, BROWN{0.6, 0.41, 0.31},
    DARK{0.44, 0.29, 0.21}, DEEP{0.33, 0.22, 0.16};

namespace hair {
constexpr Color BLACK{0.08, 0.06, 0.05}, DARKBROWN{0.2, 0.11, 0.06}, BROWN{0.42, 0.26, 0.13},
    BLOND{0.86, 0.72, 0.38}, RED{0.62, 0.22, 0.12}, GREY{0.66, 0.66, 0.68}, WHITE{0.92, 0.92, 0.92},
    PINK{0.95, 0.4, 0.65}, BLUE{0.25, 0.45, 0.95};
}

constexpr Color TEAL{0, 0.74, 0.63}, BLUE{0.4, 0.6, 0.98}, PURPLE{0.72, 0.36, 0.98}, YELLOW{0.98, 0.78, 0.18};

// The table in people() fills these fields by position, so a new field belongs at the end, or
// every row has to change. A sex of 2 goes with the women's lists in forName().
struct Parts {
    int sex = 1, style = 1;
    Color hair, skin;
    std::string clothes = "1";
    int eyes = 1, brows = 2, mouth = 1, nose = 1, beard = 1, chest = 1;
    std::vector<std::string> jewelry;
    // This is the PINK of the header, not hair::PINK; it stays for rows that name no accent, such
    // as "exec".
    Color accent = PINK;
    double scale = 1;
    std::optional<Color> brow; // and beard, where they aren't as the hair
};

// The layers are tinted: pure black would swallow their lines.
Color dyed(Color c) { return {0.1 + c.r * 0.9, 0.08 + c.g * 0.92, 0.1 + c.b * 0.9}; }

// Hair, brows and beard all pass through dyed(): hair::BLACK, with a red of 0.08, becomes 0.1 +
// 0.072 = 0.172. Brows and beard share one tint, and the iris is the same for everybody.
CastLook made(const Parts& p) {
    Color brow = dyed(p.brow.value_or(p.hair));
    return {.sex = p.sex,
            .figure = {.look = {.skin = p.skin,
                                .eyes = p.eyes,
                                .nose = p.nose,
                                .mouth = p.mouth,
                                .hair = p.style,
                                .hairTint = dyed(p.hair),
                                .brows = p.brows,
                                .browsTint = brow,
                                .beard = p.beard,
                                .beardTint = brow,
                                .iris = {0.24, 0.13, 0.06},
                                .chest = p.chest},
                       .clothesId = p.clothes,
                       .jewelry = p.jewelry},
            .accent = p.accent,
            .scale = p.scale};
}

// Built once, at the first call, and kept until the program ends, so pointers into it stay good.
// std::less<> lets a string_view be looked up without making a string of it.
const std::map<std::string, CastLook, std::less<>>& people() {
    static const std::map<std::string, CastLook, std::less<>> all = [] {
        std::map<std::string, Parts> parts{
            {"mom", {2, 30, hair::BLACK, BROWN, "78", 1, 10, 10, 3, 1, 2, {"2"}, TEAL}},
            {"sibling", {1, 33, hair::BLACK, BROWN, "3", 1, 1, 1, 4, 1, 1, {}, BLUE, 0.8}},
            {"bestie", {1, 16, hair::BLACK, DARK, "47", 1, 3, 3, 2, 2, 1, {"7"}, TEAL}},
            {"boss", {1, 38, hair::BROWN, TAN, "8", 1, 9, 5, 5, 8, 1, {}, YELLOW}},
            {"landlord", {1, 38, hair::WHITE, LIGHT, "34", 12, 11, 7, 8, 3, 1, {}, YELLOW}},
            {"stranger", {1, 2, hair::BLACK, DARK, "12", 2, 4, 5, 6, 1, 1, {"6"}, PURPLE}},
            {"cop", {1, 31, hair::BLACK, MEDIUM, "police1", 1, 8, 6, 5, 1, 1, {"6"}, BLUE}},
            {"mentor", {1, 1, hair::GREY, BROWN, "16", 12, 9, 16, 3, 7, 1, {"4"}, YELLOW}},
            {"cellmate", {1, 3, hair::BROWN, TAN, "jail1", 1, 6, 5, 5, 4, 1, {}, BLUE}},
            {"parole", {2, 18, hair::DARKBROWN, TAN, "80", 1, 10, 15, 7, 1, 1, {"4"}, PURPLE}},
            {"manager", {2, 9, hair::BLACK, TAN, "70", 1, 6, 18, 9, 1, 3, {"12"}, PURPLE}},
            {"exec", {1, 1, hair::GREY, LIGHT, "13", 1, 11, 7, 1, 5, 1, {"9"}}},
            {"ar", {2, 26, hair::RED, LIGHT, "59", 1, 3, 17, 8, 1, 2, {}, TEAL}},
            {"journalist", {2, 12, hair::BLACK, DARK, "107", 1, 3, 12, 2, 1, 3, {"13"}, BLUE}},
            {"love", {2, 6, hair::DARKBROWN, BROWN, "98", 1, 10, 9, 3, 1, 2, {"2"}}}};
        std::map<std::string, CastLook, std::less<>> looks;
        for (const auto& [role, part] : parts) looks[role] = made(part);
        return looks;
    }();
    return all;
}

// Choices that depend on nothing but the name's bytes and on how many were made before. Adding,
// removing or reordering a call to from(), or changing a list's length or order, gives existing
// names another look.
class Picks {
public:
    explicit Picks(std::string_view name) {
        // Bytes are read as unsigned and the remainder stays below 2^31, so the hash is never
        // negative and the product fits easily in 64 bits. "A" gives 7 * 31 + 65 = 282.
        for (unsigned char byte : name) hash = (hash * 31 + byte) % 2147483647;
    }
    template <class T>
    const T& from(const std::vector<T>& list) {
        count++;
        // The count changes both divisor and offset, so calls in a row don't land on the same
        // index. For "A" the first call gives 282 / 8 + 13 = 48, and in a list of 11 that is index
        // 4. The list must not be empty.
        return list[size_t((hash / (7 * count + 1) + 13 * count) % std::ssize(list))];
    }
    int64_t hash = 7;

private:
    int64_t count = 0;
};

} // namespace

// The pointer belongs to the table and must not be freed.
const CastLook* invented(std::string_view role) {
    auto found = people().find(role);
    return found == people().end() ? nullptr : &found->second;
}

CastLook forName(std::string_view name) {
    // Repeated entries weigh more: black is 3 of the 11 hair colours, dark brown 2.
    static const std::vector<Color> HAIRS{hair::BLACK,     hair::BLACK, hair::BLACK, hair::DARKBROWN,
                                          hair::DARKBROWN, hair::BROWN, hair::BLOND, hair::RED,
                                          hair::GREY,      hair::BLUE,  hair::PINK},
        SKINS{LIGHT, TAN, MEDIUM, BROWN, DARK, DEEP}, ACCENTS{PINK, TEAL, BLUE, PURPLE, YELLOW};
    static const std::vector<int> HIS_HAIR{3,  4,  1,  2,  8,  9,  10, 11, 12, 13,
                                           15, 16, 26, 31, 33, 34, 42, 55, 56, 57},
        HER_HAIR{4, 5, 6, 7, 17, 18, 20, 21, 22, 23, 25, 27, 28, 30, 35, 36},
        HIS_CLOTHES{1, 2, 3, 4, 5, 6, 9, 10, 41, 42, 43, 45, 47, 48, 51, 55, 11, 12, 26, 34, 35, 7, 8, 44, 54},
        HER_CLOTHES{61, 62, 88, 89, 91, 92, 93, 95, 96, 98, 101, 104, 108, 110},
        HIS_MOUTHS{1, 3, 5, 7, 2, 4, 11, 6, 16}, HER_MOUTHS{10, 12, 13, 14, 17, 18},
        EYES{1, 2, 6, 4, 8, 9, 5, 11, 12}, BROWS{2, 3, 4, 6, 9, 10, 11}, NOSES{1, 2, 3, 4, 5, 6, 7, 8, 9, 10},
        BEARDS{2, 3, 4, 5, 6, 7, 9, 10, 11, 12, 13, 14, 15}, CHESTS{1, 2, 3, 4};
    static const std::vector<std::string> CHAINS{"1", "5", "7", "8", "11", "12"}, GLASSES{"3", "4", "9", "10"},
        RARE{"6", "15"};

    Picks pick(name);
    Parts p;
    // About one name in seven. An empty name leaves the hash at 7 and so counts as a woman.
    const bool woman = pick.hash % 7 == 0;
    p.sex = woman ? 2 : 1;
    p.hair = pick.from(HAIRS);
    p.clothes = std::to_string(pick.from(woman ? HER_CLOTHES : HIS_CLOTHES));
    p.eyes = pick.from(EYES);
    p.brows = pick.from(BROWS);
    p.nose = pick.from(NOSES);
    p.mouth = pick.from(woman ? HER_MOUTHS : HIS_MOUTHS);
    p.accent = pick.from(ACCENTS);
    // Chest, beard and jewelry are picked only for some, so the count that style and skin see
    // below differs from person to person. Who gets no pick keeps the value from Parts.
    if (woman) p.chest = pick.from(CHESTS);
    if (!woman && pick.hash % 5 < 2) p.beard = pick.from(BEARDS);
    // Pink or blue hair is taken as dyed: brows and beard stay black.
    if (p.hair == hair::PINK || p.hair == hair::BLUE) p.brow = hair::BLACK;
    // The last digit of the hash decides: 0 to 3 a chain, 4 glasses, 5 something rare, 6 to 9
    // nothing. "A", with 282, wears a chain.
    const int64_t worn = pick.hash % 10;
    if (worn < 6) p.jewelry = {pick.from(worn < 4 ? CHAINS : worn == 4 ? GLASSES : RARE)};
    p.style = pick.from(woman ? HER_HAIR : HIS_HAIR);
    p.skin = pick.from(SKINS);
    return made(p);
}

// Somebody whose own lips are "lips/10" gets "lips/27red" for mouth 27, but plain "lips/5" for
// mouth 5, as numbers below 21 carry no lipstick. Lips that aren't in the list give plain
// "lips/27". A new mouth from 21 on therefore needs a picture for each lipstick as well as the
// plain one.
std::string mouthPicture(const ui::avatar::AvatarLook::Features& own, int sex, int mouth) {
    constexpr int WORN_IN_FILMS = 21;
    const std::string lips = ui::avatar::facePictures(own, sex).lips;
    if (!mouth) return lips;
    const std::string picture = "lips/" + std::to_string(mouth);
    if (mouth < WORN_IN_FILMS) return picture;
    static const std::map<std::string, std::string> LIPSTICKS{
        {"lips/9", "rose"}, {"lips/12", "rose"}, {"lips/19", "rose"},  {"lips/10", "red"},  {"lips/13", "red"},
        {"lips/18", "red"}, {"lips/14", "plum"}, {"lips/15", "coral"}, {"lips/20", "black"}};
    auto stick = LIPSTICKS.find(lips);
    return stick == LIPSTICKS.end() ? picture : picture + stick->second;
}

// Rows hold mouth, eyes, brows and then the talking mouths: "tired" keeps the person's own mouth
// but changes eyes to 14 and brows to 12. Each talk list begins with the mood's resting mouth.
const Mood& moodOf(std::string_view name) {
    static const std::vector<Mood> MOODS{
        {"neutral", 0, 0, 0, {0, 21, 22, 21, 0, 21}}, {"happy", 27, 0, 0, {27, 21, 27, 22, 27}},
        {"sad", 23, 18, 12, {23, 26, 23, 26}},        {"angry", 24, 19, 13, {24, 26, 24, 22}},
        {"shocked", 25, 17, 14, {25, 21, 25}},        {"tired", 0, 14, 12, {0, 21, 0, 21}},
        {"worried", 23, 0, 12, {23, 26, 23, 21}}};
    // "neutral" has to stay first, because an unknown name falls back to the front row.
    auto found = std::ranges::find(MOODS, name, &Mood::name);
    return found == MOODS.end() ? MOODS.front() : *found;
}

} // namespace game::saga::looks
