#include "character/look/somebody.h"

#include "character/look/catalog.h"
#include "core/random.h"
#include "ui/avatar.h"

namespace game::look::somebody {

using namespace ui;

namespace {

using Styles = std::vector<int>;

// What people wear to work on, and who has seen the decades that the game tells of.
const Styles HIS_HAIR{1, 1, 2, 3, 4, 8, 9, 10, 11, 12, 13, 15, 16, 26, 31, 33, 34, 42, 55, 56, 57, 60, 61, 66},
    HIS_LATE_HAIR{1, 2, 11, 12, 33, 37, 38, 38, 42, 62},
    HER_HAIR{4,  5,  6,  7,  17, 18, 20, 21, 22, 23, 25, 27, 28, 29, 30, 35,
             36, 41, 42, 43, 44, 45, 47, 49, 50, 51, 54, 55, 59, 63, 64, 68},
    HER_LATE_HAIR{5, 6, 18, 25, 27, 28, 41, 42, 43, 49, 51, 55, 63, 64};
const Styles HIS_EYES{1, 2, 4, 5, 6, 7, 8, 9, 14}, HER_EYES{1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 13, 14, 15},
    LATE_EYES{1, 6, 8, 11, 12, 12};
const Styles NOSES{1, 2, 3, 4, 5, 6, 7, 8, 9}, LATE_NOSES{2, 3, 5, 8, 10, 10, 10};
const Styles BEARDS{2, 2, 3, 3, 4, 5, 6, 7, 9, 10, 12, 13, 13, 14, 15}, LATE_BEARDS{2, 3, 3, 5, 7, 8, 11, 13, 13};
const Styles HIS_GLASSES{4, 30, 30, 6}, HER_GLASSES{4, 30, 10, 9}, EARRINGS{24, 24, 23};
const Styles HIS_LATE_MOUTHS{1, 2, 4, 5, 7, 16, 16, 16, 16}, HER_LATE_MOUTHS{9, 10, 12, 13, 15, 17, 18, 19};

constexpr int LATE = 50; // from then on people are grey

// Of the tones that go with a skin; a few are dyed, and later all are grey.
Color hairOf(Random& random, size_t skin, int age) {
    constexpr size_t BROWN_SKIN = 7, BROWN = 2, BLOND = 5, GREY = 6, WHITE = 7, FIRST_DYE = 8;
    const size_t dyes = std::size(catalog::HAIR_COLOURS) - FIRST_DYE;
    double natural = random.fraction(), dyed = random.fraction();
    if (age > 64) return catalog::HAIR_COLOURS[WHITE];
    if (age > LATE) return catalog::HAIR_COLOURS[GREY];
    if (dyed < 0.1) return catalog::HAIR_COLOURS[FIRST_DYE + size_t(dyed * 10 * double(dyes))];
    size_t last = skin < BROWN_SKIN ? BLOND : BROWN;
    return catalog::HAIR_COLOURS[size_t(natural * double(last + 1))];
}

SeededRandom randomOf(const std::string& name, int sex) {
    int64_t seed = sex;
    for (unsigned char c : name) seed = (seed * 31 + c) % 2147483647;
    return SeededRandom(seed);
}

int drawAge(Random& random) {
    const double years = random.fraction(); // most are young
    return 20 + int(58 * years * years * years);
}

} // namespace

bool isGrey(const std::string& name, int sex) {
    SeededRandom random = randomOf(name, sex);
    return drawAge(random) > LATE;
}

avatar::AvatarLook portrait(const std::string& name, int sex, int known) {
    SeededRandom random = randomOf(name, sex);
    constexpr size_t BROWN_SKIN = 7;
    constexpr int BROWN_EYES = 4, NATURAL_EYES = 9;
    const bool woman = sex == 2;
    const int drawn = drawAge(random), age = known > 0 ? known : drawn;
    const bool late = age > LATE;
    avatar::AvatarLook look;
    avatar::AvatarLook::Features& face = look.look;
    const size_t skin = size_t(random.integer(0, std::ssize(avatar::SKIN_TONES) - 1));
    face.skin = avatar::SKIN_TONES[skin].stored;
    face.hairTint = hairOf(random, skin, age);
    const Color& tint = face.hairTint;
    face.browsTint = face.beardTint = late ? tint : Color{tint.r * 0.72, tint.g * 0.68, tint.b * 0.7};
    face.iris = catalog::EYE_COLOURS[random.integer(0, (skin < BROWN_SKIN ? NATURAL_EYES : BROWN_EYES) - 1)];
    face.eyes = random.pick(late ? LATE_EYES : woman ? HER_EYES : HIS_EYES);
    face.nose = random.pick(late ? LATE_NOSES : NOSES);
    face.brows = int(random.integer(1, catalog::BROWS));
    const Styles mouths = !late ? catalog::mouths(sex) : woman ? HER_LATE_MOUTHS : HIS_LATE_MOUTHS;
    face.mouth = random.pick(mouths);
    face.hair = random.pick(woman ? late ? HER_LATE_HAIR : HER_HAIR : late ? HIS_LATE_HAIR : HIS_HAIR);
    constexpr int HIS_LAST = 56, HER_LAST = 110;
    look.clothesId = std::to_string(woman ? random.integer(HIS_LAST + 1, HER_LAST) : random.integer(1, HIS_LAST));
    if (!woman && random.fraction() < 0.5) face.beard = random.pick(late ? LATE_BEARDS : BEARDS);
    if (random.fraction() < (late ? 0.4 : 0.16))
        look.jewelry.push_back(std::to_string(random.pick(woman ? HER_GLASSES : HIS_GLASSES)));
    if (woman && random.fraction() < 0.25) look.jewelry.push_back(std::to_string(random.pick(EARRINGS)));
    return look;
}

void face(Group& parent, const std::string& name, int sex, double x, double y, double size, const Paint& ground,
          int age) {
    avatar::face(parent, portrait(name, sex, age), sex, x, y, size, ground);
}

} // namespace game::look::somebody
