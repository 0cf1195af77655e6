// The look editors as their player uses them.
#include "career_player.h"
#include "ui/avatar.h"

using namespace game;

namespace {

bool shows(const std::string& name) {
    auto seen = engine::script::find(name, 1, false); // "hair 1" finds "hair 10" too
    return seen && seen->text == name;
}

std::string look(CareerPlayer& player, const std::string& columns) {
    std::string all;
    auto rows = player.save().look("SELECT " + columns + " FROM look");
    for (const std::string& value : rows.at(0)) all += (all.empty() ? "" : " ") + value;
    return all;
}

} // namespace

TEST(LookEditor, OpensFromTheHeadOnHomeAndLeadsBack) {
    CareerPlayer player;
    player.wait(1000).tap(100, 200).wait();
    ASSERT_EQ(player.scene(), "look");
    for (const char* row : {"Body", "Face", "Hair"}) {
        player.tap(row).wait().tap(30, 30).wait();
        EXPECT_EQ(player.scene(), "look") << row;
    }
    player.tap(30, 30).wait();
    EXPECT_EQ(player.scene(), "home");
}

TEST(LookEditor, WritesWhatIsChosen) {
    CareerPlayer player;
    player.enter("look_body").tap("skin 15").wait().tap("chest 3").wait();
    EXPECT_EQ(look(player, "skin_r, skin_g, skin_b, chest"), "0.11 0.07 0.051 3");
    player.enter("look_face", {{"from", 2}}).tap("nose 10").wait();
    EXPECT_TRUE(shows("nose 1")); // still on its tab
    player.enter("look_face", {{"from", 3}}).scrollTo("mouth 16").tap("mouth 16").wait();
    player.enter("look_hair", {{"from", 2}}).scrollTo("brows 11").tap("brows 11").wait();
    player.enter("look_hair", {{"from", 3}}).tap("beard 2").wait();
    EXPECT_EQ(look(player, "nose, mouth, eyeb, beard"), "10 16 11 2");
}

TEST(LookEditor, OffersTheMouthsOfTheCharactersSex) {
    CareerPlayer player;
    player.enter("look_face", {{"from", 3}});
    EXPECT_TRUE(shows("mouth 11") && !shows("mouth 9"));
    player.save().exec("UPDATE data SET sex = 2");
    player.enter("look_face", {{"from", 3}});
    EXPECT_TRUE(shows("mouth 9") && !shows("mouth 11"));
}

TEST(LookEditor, SavesAnEyeShapeOnlyWithItsColour) {
    CareerPlayer player;
    player.enter("look_face", {{"from", 1}}).tap("eyes 7").wait();
    EXPECT_TRUE(player.sees("EYE COLOR"));
    player.tap(20, 150).wait(); // the editor beneath takes no taps
    EXPECT_TRUE(player.sees("EYE COLOR"));
    player.tap("×").wait();
    EXPECT_FALSE(player.sees("EYE COLOR"));
    EXPECT_EQ(look(player, "eyes, eyes_r"), "1 0.24");
    player.tap("eyes 7").wait().tap("colour 12").wait();
    EXPECT_FALSE(player.sees("EYE COLOR"));
    EXPECT_EQ(player.scene(), "look_face");
    EXPECT_EQ(look(player, "eyes, eyes_r, eyes_g, eyes_b"), "7 0.72 0.1 0.45");
}

TEST(LookEditor, KeepsItsPlaceInTheListOfHairstyles) {
    CareerPlayer player;
    player.enter("look_hair", {{"from", 1}}).scrollTo("hair 33");
    EXPECT_TRUE(shows("hair 31") && !shows("hair 32"));
    player.tap("hair 33").wait();
    EXPECT_EQ(look(player, "hair"), "33");
    EXPECT_TRUE(shows("hair 33") && !shows("hair 1"));
}

TEST(LookEditor, DyesBrowsAndBeardWithTheHairUntilTheyAreDyedApart) {
    CareerPlayer player;
    player.enter("look_hair", {{"from", 1}}).tap("dye 1").wait();
    EXPECT_EQ(look(player, "hair_r, eyeb_r, beard_r, beard_b"), "0.17 0.17 0.17 0.2");
    player.enter("look_hair", {{"from", 3}}).tap("dye 8").wait();
    player.enter("look_hair", {{"from", 1}}).tap("dye 9").wait();
    EXPECT_EQ(look(player, "hair_r, eyeb_r, beard_r"), "0.78 0.78 0.92");
}

TEST(LookEditor, TakesAColourWhenTheFingerLifts) {
    CareerPlayer player;
    player.enter("look_hair", {{"from", 3}}).scrollTo("GREEN 59%");
    auto label = engine::script::find("GREEN 59%", 1, false);
    ASSERT_TRUE(label);
    double left = label->x, y = label->y + label->height / 2 + 22, width = engine::app::contentWidth() - 2 * left;
    engine::script::down(left + width / 2, y);
    engine::script::moveTo(left + width / 4, y + 30);
    EXPECT_TRUE(player.sees("GREEN 25%"));
    EXPECT_EQ(look(player, "beard_g"), "0.59");
    engine::script::moveTo(-500, y);
    engine::script::up(-500, y);
    player.wait();
    EXPECT_EQ(look(player, "beard_r, beard_g, beard_b, hair_g"), "0.72 0 0.47 0.59");
    player.tap(left + width, y).wait();
    EXPECT_TRUE(player.sees("GREEN 100%"));
}
