// The love page under the finger.
#include "career_player.h"
#include "character/relationship/store.h"

using namespace game;

TEST(LovePage, MeetsOnePersonAndBrowsesOnceForNervousFingers) {
    CareerPlayer player;
    player.enter("relantionship").tapThrice("MEET SOMEONE · 10 energy").wait(3000);
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM partners"), 1);
    EXPECT_EQ(player.number("SELECT weekpoints FROM data"), 90);
    player.enter("relantionship", {{"tab", "dating"}});
    player.scrollTo("BROWSE  (1 energy)").tapThrice("BROWSE  (1 energy)").wait(3000);
    EXPECT_EQ(player.number("SELECT weekpoints FROM data"), 89);
    EXPECT_TRUE(player.sees("PEOPLE THIS WEEK") && player.sees("MATCH"));
}

TEST(LovePage, WhoeverAnsweredIsToldOnHomeAndMetFromThere) {
    CareerPlayer player;
    db::Connection& db = player.save();
    db.exec(
        "INSERT INTO dating_profiles (who, key, name, age, job, trait, celebrity, price, std, createdAbs) SELECT "
        "who, 'p1', 'Mika Lindholm', 30, 'Teacher', 'Night owl', 0, 0, '', year * 48 + week FROM data");
    db.exec("INSERT INTO dating_matches (who, profileKey, status, messaged, matchedAbs, partnerId, lastAbs) "
            "SELECT who, 'p1', 'matched', 0, year * 48 + week, 0, year * 48 + week FROM data");
    db.exec("UPDATE data SET jail = 1, out = 9");
    EXPECT_FALSE(player.enter("briefing").sees("Mika Lindholm would like to meet you"))
        << "only visitors come there";
    db.exec("UPDATE data SET jail = 0, out = 0");
    player.enter("briefing").tap("Mika Lindholm would like to meet you").wait();
    EXPECT_EQ(player.scene(), "relantionship");
    EXPECT_TRUE(player.sees("KEEP AS CONNECTION")) << "without a search";
}

TEST(LovePage, NamesAChild) {
    CareerPlayer player;
    player.save().exec("INSERT INTO partner_children (who, partnerId, name, sex, bornAbs, dueAbs, named) "
                       "VALUES (?, 0, 'Ava', 'girl', 5, 5, 0)",
                       globals.Who);
    player.enter("child_name", {{"id", player.number("SELECT id FROM partner_children")}});
    player.type("Write a name", "").tap("GIVE THIS NAME").wait(400);
    EXPECT_TRUE(player.sees("Write a name first."));
    player.type("Write a name", "Nova Felicity Anastasia");
    EXPECT_FALSE(player.sees("Anastasia")) << "twenty letters are kept";
    player.type("Write a name", "Zoe O'Hara").tap("GIVE THIS NAME").wait();
    EXPECT_EQ(player.scene(), "relantionship");
    EXPECT_EQ(player.save().value<std::string>("SELECT name FROM partner_children"), "Zoe O'Hara");
}
