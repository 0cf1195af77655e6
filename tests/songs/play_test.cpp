// An idea becomes a song, as a player takes it there.
#include "career_player.h"
#include "music/craft/model.h"
#include "music/songs/store.h"
#include "music/studio/store.h"
#include "week/advance.h"

using namespace game;

namespace {

CareerPlayer& writeSong(CareerPlayer& player, const std::string& title) {
    return player.enter("third")
               .tap("SONGS")
               .wait()
               .tap("create.png")
               .wait()
               .type("enter a title...", title)
               .tap("NEXT")
               .wait(),
           player;
}

} // namespace

TEST(Songwriting, AWrittenSongCostsEnergyAndWaitsUnreleased) {
    const std::string TITLE = "Don't \"Stop\" 100% %s 夜";
    CareerPlayer player;
    writeSong(player, TITLE).tap("NEXT").wait();
    EXPECT_EQ(player.scene(), "songsummary");
    player.tap("OK").wait();
    EXPECT_EQ(player.scene(), "unreleased");
    EXPECT_TRUE(player.sees(TITLE));
    EXPECT_EQ(player.number("SELECT weekpoints FROM data"), 90);
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM item_genre WHERE kind = 'song'"), 1);
    EXPECT_EQ(player.number("SELECT flow >= 0.1 AND lyrics >= 0.1 AND prod >= 0.1 FROM songs"), 1);
}

TEST(Songwriting, HiredHandsAndFriendsArePaidTogetherOrNotAtAll) {
    CareerPlayer player;
    player.save().exec("UPDATE data SET cash = 2849");
    player.save().exec(
        "INSERT INTO rappers (who, name, minBuzz, price, relationship, songs, selected, reach) VALUES "
        "(?, 'Zz Top-Shelf', 13, 5000, 95, 0, 0, 0)",
        globals.Who);
    writeSong(player, "Two Voices").tap("PRODUCER +").tap("FEATS").wait().tap("add 1").wait().tap("Zz").wait();
    player.tap("Zz Top-Shelf ($5,000)").wait();
    EXPECT_TRUE(player.sees("$2,500")); // half for a good friend
    player.enter("newsong").tap("NEXT").wait().tap("OK").wait();
    EXPECT_EQ(player.scene(), "songsummary"); // not enough
    EXPECT_EQ(player.number("SELECT weekpoints FROM data"), 100);
    player.save().exec("UPDATE data SET cash = 2850, weekpoints = 9");
    player.tap("OK").wait();
    EXPECT_EQ(player.number("SELECT cash FROM data"), 2850);
    player.save().exec("UPDATE data SET weekpoints = 10");
    auto ok = engine::script::find("OK");
    for (int i = 0; i < 3; i++) player.tap(ok->x + ok->width / 2, ok->y + ok->height / 2);
    player.wait();
    EXPECT_EQ(player.scene(), "unreleased");
    EXPECT_EQ(player.number("SELECT cash FROM data"), 0);
    EXPECT_EQ(player.number("SELECT weekpoints FROM data"), 0);
    EXPECT_EQ(player.number("SELECT relationship FROM rappers WHERE name = 'Zz Top-Shelf'"), 100);
    EXPECT_EQ(player.number("SELECT feat1price FROM songs"), 5000);
    EXPECT_EQ(player.number("SELECT feat1power * 1000 FROM songs"), 1125);
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM rappers WHERE selected > 0"), 0);
}

TEST(Songwriting, GoingBackFromTheBillLeavesNothingBehind) {
    CareerPlayer player;
    writeSong(player, "Second Thoughts").tap("NEXT").wait();
    for (int i = 0; i < 2; i++) {
        player.enter("newsong");
        EXPECT_TRUE(player.sees("Second Thoughts")); // as it was left
        player.tap("NEXT").wait();
    }
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM songs WHERE who = 99"), 1);
    player.tap("OK").wait();
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM songs"), 1);
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM item_genre WHERE kind = 'song'"), 1);
}

TEST(SongPage, IsWorkedOnRenamedMovedAndDeleted) {
    CareerPlayer player;
    db::Connection& db = player.save();
    writeSong(player, "Rough Cut").tap("NEXT").wait().tap("OK").wait();
    db.exec("UPDATE songs SET lyrics = 9.5");
    db.exec("UPDATE data SET lyrics = 60, weekpoints = 20");
    db.exec("INSERT INTO albums (who, id, name, released, type) VALUES (?, 7, 'First Light', 0, 1)", globals.Who);
    int64_t id = player.number("SELECT id FROM songs");
    player.enter("song", {{"id", id}}).tap("boost lyrics").wait();
    EXPECT_TRUE(player.sees("MAX"));
    EXPECT_EQ(player.number("SELECT lyrics * 10 FROM songs"), 100);
    EXPECT_EQ(player.number("SELECT weekpoints FROM data"), 0);
    player.scrollTo("CHANGE TITLE").tap("CHANGE TITLE").wait().type("title", "It's Done").tap("OK").wait();
    EXPECT_TRUE(player.sees("It's Done"));
    player.scrollTo("CHANGE ALBUM").tap("CHANGE ALBUM").wait().tap("First Light").wait();
    EXPECT_TRUE(player.sees("RELEASE (SINGLES ONLY)"));
    EXPECT_EQ(player.number("SELECT track FROM songs"), 1);
    player.scrollTo("DELETE THIS SONG").tap("DELETE THIS SONG").wait().tap("FOR SURE?").wait();
    EXPECT_EQ(player.scene(), "unreleased");
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM songs"), 0);
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM item_genre WHERE kind = 'song'"), 0);
}

TEST(HomeStudio, GrowsByWhatIsPaid) {
    CareerPlayer player;
    EXPECT_DOUBLE_EQ((studio::store::Studio{3, 3, 3, 3}).rating(), 3.2);
    EXPECT_DOUBLE_EQ((studio::store::Studio{.micro = 2}).rating(), 1.2);
    player.save().exec("UPDATE data SET cash = 200");
    player.enter("studio2").tap("$200").wait();
    EXPECT_TRUE(player.sees("$750"));
    player.tap("$750").wait();
    EXPECT_EQ(player.number("SELECT micro FROM studio"), 2);
    EXPECT_EQ(player.number("SELECT cash FROM data"), 0);
    player.tap("STYLE").wait().tap("WALLS -").tap("EQUIPMENT").wait();
    EXPECT_EQ(player.number("SELECT walls FROM studio"), 12);
}

TEST(Craft, FriendsGrowCloserAndUnreleasedSongsAge) {
    CareerPlayer player;
    db::Connection& db = player.save();
    for (int i = 0; i < 3; i++)
        db.exec("INSERT INTO songs (who, title, album, released, year, month, feat1, feat2, feat3, luck) VALUES "
                "(?, 'x', 1, 1, "
                "2010, 1, 'Nia Vale', '-', '-', 1)",
                globals.Who);
    db.exec("INSERT INTO songs (who, title, album, released, year, month, feat1, feat2, feat3, luck) VALUES (?, "
            "'old', 1, 0, "
            "2009, 40, '-', '-', '-', 1)",
            globals.Who);
    week::weeks(db, globals.Who, 1);
    EXPECT_EQ(player.number("SELECT chem FROM craft_chem"), 3);
    EXPECT_EQ(
        player.number("SELECT COUNT(*) FROM news WHERE headline LIKE 'Nia Vale and you have real chemistry%'"), 1);
    EXPECT_EQ(player.number("SELECT ROUND(luck * 100) FROM songs WHERE title = 'old'"), 99);
    EXPECT_EQ(craft::model::plateauGain(3, 71), 2);
    EXPECT_EQ(craft::model::plateauGain(3, 130), 1);
    EXPECT_EQ(craft::model::tier(7.99).word, "HIT");
}

TEST(FeatureRequests, AVerseForAFairPriceIsHeardLater) {
    CareerPlayer player;
    db::Connection& db = player.save();
    for (const char* name : {"Ada Loop", "Bo Cheap"}) {
        db.exec("INSERT INTO rappers (who, name, minBuzz, price, relationship, songs, selected, reach) VALUES (?, "
                "?, 13, "
                "20000, 60, 0, 0, 0)",
                globals.Who, name);
        db.exec("INSERT INTO requests (who, name, weeks, canPay) VALUES (?, ?, 1, 10000)", globals.Who, name);
    }
    player.enter("requests").tap("Bo Cheap").wait().type("fee", "10001").tap("OK").wait();
    EXPECT_TRUE(player.sees("we can't accept this price."));
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM requests"), 1);

    scriptChance({0.5, 0.5, 0.5, 0.5, 0.5, 0}); // luck, quality, flow, lyrics, production, and nobody else
    player.enter("requests").tap("Ada Loop").wait().type("fee", "10000").tap("OK").wait();
    player.type("title", "Guest Room").tap("OK").wait();
    EXPECT_EQ(player.scene(), "createcover3");
    player.tap("nophoto.jpg").wait();
    EXPECT_EQ(player.number("SELECT cash FROM data"), 10050);
    EXPECT_EQ(player.number("SELECT weekpoints FROM data"), 90);
    EXPECT_EQ(player.number("SELECT relationship FROM rappers WHERE name = 'Ada Loop'"), 65);
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM requests"), 0);
    player.enter("feat");
    EXPECT_TRUE(player.sees("No features yet"));
    week::weeks(db, globals.Who, 6);
    player.enter("feat");
    EXPECT_TRUE(player.sees("Guest Room"));
}
