// The portrait: what it is put together from, and where tattoos go.
#include "career_player.h"
#include "character/look/catalog.h"
#include "character/look/somebody.h"
#include "engine/base/files.h"
#include "engine/shapes.h"
#include "ui/avatar.h"

#include <set>

using namespace game;
namespace avatar = ui::avatar;

namespace {

void collect(const Group& group, std::vector<const Image*>& images) {
    for (size_t i = 0; i < group.count(); i++) {
        if (auto* inner = dynamic_cast<const Group*>(&group.child(i))) collect(*inner, images);
        if (auto* image = dynamic_cast<const Image*>(&group.child(i))) images.push_back(image);
    }
}

struct Drawn {
    std::set<std::string> files, grey;
    avatar::AvatarParts parts;
};
Drawn draw(const avatar::AvatarLook& look, const avatar::Options& options) {
    Drawn drawn;
    Ref<Group> group = engine::stage().add<Group>();
    drawn.parts = avatar::draw(group, look, options);
    std::vector<const Image*> images;
    collect(group, images);
    for (const Image* image : images) {
        drawn.files.insert(image->file);
        if (image->filter == Image::Filter::GREY) drawn.grey.insert(image->file);
    }
    return drawn;
}

} // namespace

TEST(Portrait, ShowsAPrisonerInPrisonClothesAndADeadCharacterGrey) {
    CareerPlayer player;
    player.save().exec("UPDATE jew SET now = 1 WHERE id = 24");
    player.save().exec("INSERT INTO tattoos (who, id, type, image, x, y, size, rotation, opacity, laser) "
                       "SELECT who, 7, 0, 9999, 50, 20, 100, 50, 100, 0 FROM data");
    avatar::AvatarLook look = avatar::load(player.save(), globals.Who).value();

    Drawn free = draw(look, {.sex = 1});
    EXPECT_TRUE(free.files.contains("look/cloth/54.png") && free.files.contains("look/jew/24.png"));
    EXPECT_TRUE(free.grey.empty());
    EXPECT_TRUE(free.parts.head);
    ASSERT_EQ(free.parts.tattoos.size(), 1u); // its picture is missing, its place isn't
    EXPECT_FALSE(free.parts.tattoos[0]->visible);

    Drawn prisoner = draw(look, {.sex = 1, .jail = 1});
    EXPECT_TRUE(prisoner.files.contains("look/cloth/jail1.png"));
    EXPECT_FALSE(prisoner.files.contains("look/cloth/54.png") || prisoner.files.contains("look/jew/24.png"));

    Drawn dead = draw(look, {.sex = 1, .jail = 2, .shadow = false});
    for (const char* file : {"body/headC", "body/neckC", "body/bodyC1", "hair/1cb", "hair/1cf", "eyebrows/1c",
                             "eyes/1c", "lips/1", "beard/1c", "cloth/54", "jew/24"})
        EXPECT_TRUE(dead.grey.contains("look/" + std::string(file) + ".png")) << file;
    for (const char* file : {"body/headB", "eyes/1w", "eyes/1b", "nose/1", "chest/11", "hair/1bf"})
        EXPECT_FALSE(dead.grey.contains("look/" + std::string(file) + ".png")) << file;
}

TEST(Portrait, HasAPictureForEveryPartOfEveryFace) {
    namespace catalog = game::look::catalog;
    for (int sex : {1, 2}) {
        std::vector<int> mouths = catalog::mouths(sex);
        mouths.push_back(1); // a new woman's too
        for (int mouth : mouths)
            for (int n = 1; n <= 15; n++) {
                avatar::FacePictures face = avatar::facePictures({.eyes = n,
                                                                  .nose = std::min(n, catalog::NOSES),
                                                                  .mouth = mouth,
                                                                  .brows = std::min(n, catalog::BROWS),
                                                                  .beard = n},
                                                                 sex);
                for (const std::string& file :
                     {face.head + "C", face.head + "B", face.brows + "c", face.brows + "b", face.eyes + "w",
                      face.eyes + "c", face.eyes + "b", face.nose, face.lips, face.beard + "c", face.beard + "b"})
                    EXPECT_TRUE(engine::files::find("look/" + file + ".png")) << file;
            }
    }
    EXPECT_EQ(avatar::facePictures({.mouth = 1}, 2).lips, "lips/9");
}

TEST(Portrait, GivesEverybodyAFaceOfTheirOwnWithNothingMissing) {
    CareerPlayer player;
    auto layers = [](const std::string& name, int sex) {
        Ref<Group> place = engine::stage().add<Group>();
        game::look::somebody::face(place, name, sex, 50, 50, 60, engine::BLACK);
        std::vector<const Image*> images;
        collect(place, images);
        std::vector<std::string> files;
        for (const Image* image : images) files.push_back(image->file);
        return files;
    };
    constexpr size_t LEAST = 21; // without jewellery
    std::set<std::vector<std::string>> faces;
    for (int i = 0; i < 60; i++) {
        std::string name = "Agent " + std::to_string(i);
        faces.insert(layers(name, 1 + i % 2));
        EXPECT_GE(layers(name, 1 + i % 2).size(), LEAST) << name;
    }
    EXPECT_EQ(faces.size(), 60u);
}

TEST(Portrait, PlacesATattooFromItsOwnSizeEachTime) {
    CareerPlayer player;
    engine::files::copy("resources:nophoto.jpg", "tattoo3.png");
    avatar::AvatarLook look = avatar::load(player.save(), globals.Who).value();
    look.draft = avatar::Tattoo{.type = avatar::Tattoo::OWN_PICTURE, .id = 3, .image = 3};
    avatar::AvatarParts parts = draw(look, {.x = 100, .baseY = 500, .scale = 0.4, .sex = 2}).parts;
    EXPECT_TRUE(parts.tattoos.empty());
    ASSERT_TRUE(parts.draft);
    double width = parts.draft->width() * parts.draft->xScale;
    EXPECT_DOUBLE_EQ(parts.draft->x, 100);
    EXPECT_NEAR(parts.draft->y, 500 - 0.4 * (320 + 30 * 8), 1e-9); // canvas rows above the foot
    EXPECT_DOUBLE_EQ(parts.draft->rotation, 0);

    avatar::Tattoo moved = *look.draft;
    moved.size = 50;
    moved.rotation = 0;
    moved.opacity = 25;
    for (int i = 0; i < 3; i++) avatar::placeTattoo(parts.draft, moved, parts.x, parts.baseY, parts.scale);
    EXPECT_DOUBLE_EQ(parts.draft->width() * parts.draft->xScale, width / 2);
    EXPECT_DOUBLE_EQ(parts.draft->rotation, -180);
    EXPECT_DOUBLE_EQ(parts.draft->alpha, 0.25);
}

TEST(Portrait, HoldsItsHeadInItsOwnWayButNeverTurnsATattooedFace) {
    CareerPlayer player;
    avatar::AvatarLook look = avatar::load(player.save(), globals.Who).value();
    auto tilt = [&](int mouth, std::vector<avatar::Tattoo> tattoos) {
        look.look.mouth = mouth;
        look.tattoos = std::move(tattoos);
        double sum = 0;
        for (Group* around = draw(look, {.scale = 0.4}).parts.head->parent(); around; around = around->parent())
            sum += around->rotation;
        return sum;
    };
    const avatar::Tattoo cheek{.image = 1, .y = 30}, arm{.image = 1, .y = 80};
    EXPECT_NE(tilt(3, {}), tilt(4, {}));
    EXPECT_EQ(tilt(3, {arm}), tilt(3, {}));
    EXPECT_EQ(tilt(3, {arm, cheek}), 0);
}

TEST(Portrait, IsNothingForASlotWithoutALook) {
    CareerPlayer player;
    player.save().exec("DELETE FROM look");
    EXPECT_FALSE(avatar::load(player.save(), globals.Who));
    for (const char* scene : {"home", "look", "look_body", "look_face", "look_hair"})
        EXPECT_EQ(player.enter(scene).scene(), scene);
}
