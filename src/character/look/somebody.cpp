#include "character/look/somebody.h"

#include "character/look/catalog.h"
#include "core/random.h"
#include "ui/avatar.h"

namespace game::look::somebody {

using namespace ui;

namespace {

constexpr std::array HIS_HAIR{1, 2, 3, 4, 11, 12, 13, 14, 15, 16, 26, 27, 31, 33, 34, 42},
    HER_HAIR{3, 4, 5, 6, 7, 21, 22, 23, 24, 25, 26, 35, 36, 43, 44, 45};
constexpr std::array HIS_EYES{1, 2, 4, 5, 6, 7, 8, 9, 11, 12, 14}; // without paint
constexpr std::array HIS_CLOTHES{2, 3, 4, 5, 6, 11, 12, 14, 21, 23, 24, 26, 31, 32, 33, 34},
    HER_CLOTHES{58, 59, 60, 61, 62, 67, 68, 72, 78, 79, 80, 82, 88, 89, 90, 92};

avatar::AvatarLook portrait(const std::string& name, int sex) {
    int64_t seed = sex;
    for (unsigned char c : name) seed = (seed * 31 + c) % 2147483647;
    SeededRandom random(seed);
    bool woman = sex == 2;
    namespace all = catalog;
    constexpr int NATURAL = 6; // hair colours, from black to blond
    avatar::AvatarLook look;
    look.look.skin = random.pick(avatar::SKIN_TONES).stored;
    look.look.hairTint = all::HAIR_COLOURS[random.integer(0, NATURAL - 1)];
    if (random.fraction() < 0.2)
        look.look.hairTint = all::HAIR_COLOURS[random.integer(0, std::ssize(all::HAIR_COLOURS) - 1)];
    look.look.browsTint = look.look.beardTint = all::HAIR_COLOURS[random.integer(0, 2)];
    look.look.iris = all::EYE_COLOURS[random.integer(0, 7)];
    look.look.eyes = woman ? int(random.integer(1, all::EYES)) : random.pick(HIS_EYES);
    look.look.nose = int(random.integer(1, all::NOSES));
    look.look.brows = int(random.integer(1, all::BROWS));
    std::vector<int> mouths = all::mouths(sex);
    look.look.mouth = random.pick(mouths);
    look.look.hair = woman ? random.pick(HER_HAIR) : random.pick(HIS_HAIR);
    look.clothesId = std::to_string(woman ? random.pick(HER_CLOTHES) : random.pick(HIS_CLOTHES));
    if (!woman && random.fraction() < 0.5) look.look.beard = int(random.integer(2, all::BEARDS));
    return look;
}

} // namespace

void face(Group& parent, const std::string& name, int sex, double x, double y, double size, const Paint& ground) {
    avatar::face(parent, portrait(name, sex), sex, x, y, size, ground);
}

} // namespace game::look::somebody
