// An idea becomes a song, as a player takes it there.
#include "career/week/advance.h"
#include "career_player.h"
#include "music/songs/model.h"
#include "music/songs/store.h"
#include "music/studio/store.h"
#include "world/band/schema.h"

using namespace game;

namespace {

// As far as the choice of who makes it.
CareerPlayer& writeSong(CareerPlayer& player, const std::string& title) {
    // Leaves the player on the form where the people are chosen. The NEXT tapped here confirms the
    // title, and a test's own NEXT leads on from the people to the bill. The same player is
    // returned, so calls can be chained.
    player.enter("third").tap("SONGS").wait().tap("create.png").wait();
    player.type("enter a title...", title).tap("NEXT").wait();
    return player;
}

} // namespace

TEST(Songwriting, AWrittenSongCostsEnergyAndWaitsUnreleased) {
    // Quotes, percent signs, a format mark and a letter outside ASCII: the title must come through
    // the database and the drawing of text unchanged.
    const std::string TITLE = "Don't \"Stop\" 100% %s 夜";
    CareerPlayer player;
    writeSong(player, TITLE).tap("NEXT").wait();
    EXPECT_EQ(player.scene(), "songsummary");
    player.tap("OK").wait();
    EXPECT_EQ(player.scene(), "unreleased");
    EXPECT_TRUE(player.sees(TITLE));
    // Writing costs 10 of the 100 energy, taken when the bill is confirmed.
    EXPECT_EQ(player.number("SELECT weekpoints FROM data"), 90);
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM item_genre WHERE kind = 'song'"), 1);
    // No part of a song scores below 0.1, even for a beginner.
    EXPECT_EQ(player.number("SELECT flow >= 0.1 AND lyrics >= 0.1 AND prod >= 0.1 FROM songs"), 1);
}

TEST(Songwriting, NobodyWritesInACell) {
    CareerPlayer player;
    writeSong(player, "Bail Money").tap("NEXT").wait();
    // The arrest comes while the bill is already open, so the check has to happen at OK and not
    // just on the way into the form.
    player.save().exec("UPDATE data SET jail = 1, out = 20");
    player.tap("OK").wait();
    EXPECT_EQ(player.scene(), "songsummary");
    player.enter("settings").tap("WRITE A SONG").wait();
    EXPECT_EQ(player.scene(), "unreleased");
    EXPECT_TRUE(player.sees("You're in prison now. You can't create new songs."));
    // Songs being written are kept under who 99 until they are confirmed. The draft may stay, but
    // no song of a real player may have appeared.
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM songs WHERE who != 99"), 0);
}

TEST(Songwriting, GuestsOfASongThatWasLeftDontJoinTheNext) {
    CareerPlayer player;
    // The choice of guests is a flag on the rappers themselves, so it outlives the form. Opening a
    // new song has to clear it, or the guest would be on the next bill.
    player.save().exec("UPDATE rappers SET selected = 1 WHERE id = (SELECT MIN(id) FROM rappers)");
    writeSong(player, "Alone");
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM rappers WHERE selected > 0"), 0);
}

TEST(Songwriting, HiredHandsAndFriendsArePaidTogetherOrNotAtAll) {
    CareerPlayer player;
    // One dollar less than the bill of 2850: 2500 for the guest, which is half of 5000 at a
    // relationship of 95, and 350 for the producer.
    player.save().exec("UPDATE data SET cash = 2849");
    player.save().exec(
        "INSERT INTO rappers (who, name, minBuzz, price, relationship, songs, selected, reach) VALUES "
        "(?, 'Zz Top-Shelf', 13, 5000, 95, 0, 0, 0)",
        globals.Who);
    writeSong(player, "Two Voices").tap("PRODUCER +").tap("FEATS").wait().tap("add 1").wait();
    player.tap("Zz Top-Shelf ($2,500)").wait(); // half for a good friend: one whom the player can afford
    EXPECT_TRUE(player.sees("$2,500"));
    player.enter("newsong").tap("NEXT").wait().tap("OK").wait();
    EXPECT_EQ(player.scene(), "songsummary"); // not enough
    EXPECT_EQ(player.number("SELECT weekpoints FROM data"), 100);
    // Now the money is enough and the energy is one short. Both must be checked before either is
    // taken, so the cash has to be untouched afterwards.
    player.save().exec("UPDATE data SET cash = 2850, weekpoints = 9");
    player.tap("OK").wait();
    EXPECT_EQ(player.number("SELECT cash FROM data"), 2850);
    player.save().exec("UPDATE data SET weekpoints = 10");
    // Three quick taps must pay one bill. A second payment would find no money, but the cash and
    // energy of exactly 0 show that the first one was complete.
    player.tapThrice("OK");
    EXPECT_EQ(player.scene(), "unreleased");
    EXPECT_EQ(player.number("SELECT cash FROM data"), 0);
    EXPECT_EQ(player.number("SELECT weekpoints FROM data"), 0);
    EXPECT_EQ(player.number("SELECT relationship FROM rappers WHERE name = 'Zz Top-Shelf'"), 100);
    // The song keeps the guest's full price and not the 2500 that was paid. The power of 1.125
    // follows the rule of one plus a tenth of the price tier, here a tier of 1.25.
    EXPECT_EQ(player.number("SELECT feat1price FROM songs"), 5000);
    EXPECT_EQ(player.number("SELECT feat1power * 1000 FROM songs"), 1125);
    // Once the song is made the guests are released, so they don't carry over to the next one.
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM rappers WHERE selected > 0"), 0);
}

TEST(Songwriting, GoingBackFromTheBillLeavesNothingBehind) {
    CareerPlayer player;
    writeSong(player, "Second Thoughts").tap("NEXT").wait();
    // Each round goes back to the form and on to the bill again. The draft has to be taken up and
    // written over, or three visits to the bill would leave three drafts.
    for (int i = 0; i < 2; i++) {
        player.enter("newsong");
        EXPECT_TRUE(player.sees("Second Thoughts")); // as it was left
        player.tap("NEXT").wait();
    }
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM songs WHERE who = 99"), 1);
    player.tap("OK").wait();
    // OK turns the draft into the song instead of copying it, so one row is left in all, with one
    // genre row beside it.
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM songs"), 1);
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM item_genre WHERE kind = 'song'"), 1);
}

TEST(Songwriting, ABandWritesWithItsBest) {
    CareerPlayer player;
    db::Connection& db = player.save();
    int who = globals.Who;
    db.exec("INSERT INTO band_meta (who, mode, name, chemistry, formedAbs, lastEventAbs) "
            "VALUES (?, 'band', 'The Ferries', 50, 0, 0)",
            who);
    struct {
        const char *name, *status;
        // Di has the best voice but has left the band, so 34 must not win. Bo and Cy are level at
        // 30, which tests how a tie is settled.
        int id, voice;
    } members[]{{"Ada", "active", 1, 0}, {"Bo", "active", 2, 30}, {"Cy", "active", 3, 30}, {"Di", "left", 4, 34}};
    for (auto& [name, status, id, voice] : members) {
        // The first member is the player, whose skills come from data and not from band_move.
        db.exec("INSERT INTO band_member (who, id, name, status, isPlayer) VALUES (?, ?, ?, ?, ?)", who, id, name,
                status, id == 1);
        db.exec("INSERT INTO band_move (who, member, skill, move, level, touched) "
                "VALUES (?, ?, 'voice', 'RANGE', ?, 0)",
                who, id, voice);
    }
    // Ada gets the best lyrics and flow, and a voice of 2 that is far behind Bo and Cy, so the
    // roles must go to different people.
    db.exec("UPDATE data SET lyrics = 100, flow = 100, prod = 40, voice = 2");
    band::schema::ensure(db, who);

    writeSong(player, "Four Lifeboats");
    // Skills are shown as a tenth of their level: 100 as 10.0, 30 as 3.0. Di's 34 would show as
    // 3.4, which must not be seen.
    EXPECT_TRUE(player.sees("Ada") && player.sees("10.0"));
    EXPECT_TRUE(player.sees("Bo") && player.sees("3.0"));
    EXPECT_FALSE(player.sees("Di") || player.sees("3.4"));
    player.scrollTo("PRODUCER").tap("PRODUCER -").tap("PRODUCER +"); // round the list's end and back
    scriptChance({0.5, 0.5, 0.5, 0.5, 0.5});                         // both played as usual
    player.tap("NEXT").wait();
    auto number = [&](const std::string& column) { return db.value<double>("SELECT " + column + " FROM songs"); };
    // The scores are already in the draft once the bill is open. All four carry the same factor of
    // 1.06. The voice of 3 comes from a level of 30, so neither the player's 2 nor the 34 of the
    // one who left was used.
    EXPECT_DOUBLE_EQ(number("lyrics"), 5 * 1.06);
    EXPECT_DOUBLE_EQ(number("flow"), 5 * 1.06);
    EXPECT_DOUBLE_EQ(number("prod"), 4 * 1.06);
    EXPECT_DOUBLE_EQ(number("voice"), 3 * 1.06);
    // Four member ids in one number, read digit by digit: writer 1, vocal 2, rapper 1, producer 1.
    // Of the two with equal voices the one with the lower id sings.
    EXPECT_EQ(player.number("SELECT writer * 1000 + vocal * 100 + rapper * 10 + producer FROM band_song"), 1211);
    player.tap(32, 26).wait(); // back to the form
    EXPECT_EQ(player.scene(), "newsong");
    // Going back undoes who was credited, so a changed choice on the form doesn't meet the old
    // one.
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM band_song"), 0);
}

TEST(Songwriting, ADissNamesItsTarget) {
    CareerPlayer player;
    int64_t target = player.number("SELECT MIN(id) FROM rappers");
    std::string name = player.save().value<std::string>("SELECT name FROM rappers WHERE id = ?", target);
    // The form learns from its parameters that this is a diss and whom it is aimed at. The title
    // that is stored gets the target's name added at the end, after what the player typed.
    player.enter("newsong", {{"diss", 1}, {"id", target}})
        .type("enter a title...", "Sorry (Not)")
        .tap("NEXT")
        .wait();
    player.tap("NEXT").wait().tap("OK").wait();
    EXPECT_EQ(player.save().value<std::string>("SELECT title FROM songs WHERE who = 1"),
              "Sorry (Not) (" + name + " Diss)");
}

TEST(SongPage, IsWorkedOnRenamedMovedAndDeleted) {
    CareerPlayer player;
    db::Connection& db = player.save();
    writeSong(player, "Rough Cut").tap("NEXT").wait().tap("OK").wait();
    // At 9.5 a boost costs 20 energy, which is exactly what is left. A lyrics skill of 60 adds
    // 0.6, and the 10.1 that would give stops at 10, where the page shows MAX.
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
    // The album was empty, so the song becomes its first track.
    EXPECT_EQ(player.number("SELECT track FROM songs"), 1);
    player.scrollTo("DELETE THIS SONG");
    // The first tap turns the button into a question with another label. Quick taps on the old
    // place must not answer it, so the song is still there.
    player.tapThrice("DELETE THIS SONG");
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM songs"), 1);
    player.tap("FOR SURE?").wait();
    EXPECT_EQ(player.scene(), "unreleased");
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM songs"), 0);
    // The genre row has to go with the song, or it would stay behind without an owner.
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM item_genre WHERE kind = 'song'"), 0);
}

TEST(SongPage, EveryTapIsOneBoost) {
    CareerPlayer player;
    writeSong(player, "Rough Cut").tap("NEXT").wait().tap("OK").wait().tap("Rough Cut").wait();
    // At 2.5 a boost costs 6 energy, and still 6 at 2.6 and 2.7. Three of them take the 90 left
    // after writing down to 72 and add 0.1 each, up to 2.8.
    player.save().exec("UPDATE songs SET flow = 2.5");
    // The page is opened anew because the score was changed behind its back.
    player.enter("song", {{"id", player.number("SELECT id FROM songs")}});
    // Unlike paying a bill, where three taps count once, each of these taps has to count.
    player.tapThrice("boost flow");
    EXPECT_EQ(player.number("SELECT weekpoints FROM data"), 72);
    EXPECT_EQ(player.number("SELECT ROUND(flow * 10) FROM songs"), 28);
}

TEST(SongPage, NewFeaturesArePaidAndOldOnesStay) {
    CareerPlayer player;
    db::Connection& db = player.save();
    writeSong(player, "Crowded Room").tap("NEXT").wait().tap("OK").wait();
    // This guest has no row among the rappers, so the page has to keep the name, power and price
    // stored with the song instead of looking them up.
    db.exec("UPDATE songs SET feat1 = 'Gone Since', feat1power = 1.4, feat1price = 450000");
    // At a relationship of 91 the guest takes a tenth off the 1000, so 899 is one dollar short.
    db.exec("UPDATE data SET cash = 899");
    db.exec("INSERT INTO rappers (who, name, minBuzz, price, relationship, songs, selected, reach) VALUES "
            "(?, 'Zoë \"Z\" O''Hara', 13, 1000, 91, 0, 0, 0)",
            globals.Who);
    player.tap("Crowded Room").wait();
    auto choose = [&] {
        player.scrollTo("ADD FEATURES").tap("ADD FEATURES").wait();
        // The first place is taken by the old guest, so the new one goes into the second.
        player.tap("add 2").wait().tap("Zz").wait().tap("Zoë \"Z\" O'Hara ($900)").wait();
    };
    choose();
    // Leaving without OK must drop the choice, which is made anew below.
    EXPECT_EQ(player.back().wait().scene(), "song");
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM rappers WHERE selected > 0"), 0)
        << "nobody is paid on the way out";
    choose();
    player.tap("OK - $900").wait();
    EXPECT_EQ(player.scene(), "addfeat"); // a dollar is missing
    db.exec("UPDATE data SET cash = 900");
    player.tapThrice("OK - $900");
    EXPECT_EQ(player.scene(), "song");
    EXPECT_EQ(player.number("SELECT cash FROM data"), 0);
    // The old guest's price of 450000 is untouched, the new one is stored with the full 1000 and
    // not the 900 paid, and a dash marks the place that is still empty.
    EXPECT_EQ(db.value<std::string>("SELECT feat1 || feat1price || '/' || feat2 || feat2price || '/' || feat3 FROM "
                                    "songs"),
              "Gone Since450000/Zoë \"Z\" O'Hara1000/-");
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM rappers WHERE selected > 0"), 0);
}

TEST(SongPage, AMoveLeavesNoGapBetweenTracks) {
    CareerPlayer player;
    db::Connection& db = player.save();
    // Two albums with the same tracks a to d, numbered 1 to 4, so a change that touched the wrong
    // album would show.
    for (int album : {7, 8})
        for (int track = 1; track <= 4; track++)
            db.exec("INSERT INTO songs (who, title, album, album2, track, released) VALUES (?, ?, ?, 0, ?, 0)",
                    globals.Who, std::string(1, char('a' + track - 1)), album, track);
    songs::store::moveTo(db, globals.Who, player.number("SELECT id FROM songs WHERE album = 7 AND track = 2"), 8);
    auto tracks = [&](int album) {
        return db.value<std::string>(
            "SELECT GROUP_CONCAT(title || track, '') FROM (SELECT * FROM songs WHERE album "
            "= ? ORDER BY track)",
            album);
    };
    // With b gone, c and d move up by one. In the other album b joins at the end as the fifth,
    // behind the b that was there.
    EXPECT_EQ(tracks(7), "a1c2d3");
    EXPECT_EQ(tracks(8), "a1b2c3d4b5");
}

TEST(HomeStudio, GrowsByWhatIsPaid) {
    CareerPlayer player;
    EXPECT_DOUBLE_EQ((studio::store::Studio{3, 3, 3, 3}).rating(), 3.2);
    EXPECT_DOUBLE_EQ((studio::store::Studio{.micro = 2}).rating(), 1.2);
    // After the first purchase of 200 exactly 750 is left, the price of the next step. If the
    // second or third tap reached the new button, the money would be gone and micro would be 3.
    player.save().exec("UPDATE data SET cash = 950");
    player.enter("studio2");
    player.tapThrice("BUY · $200");
    EXPECT_EQ(player.number("SELECT micro FROM studio"), 2);
    EXPECT_EQ(player.number("SELECT cash FROM data"), 750);
    // One dollar less than the next step costs: nothing may be bought.
    player.save().exec("UPDATE data SET cash = 749");
    player.tap("BUY · $750").wait();
    EXPECT_EQ(player.number("SELECT micro FROM studio"), 2);
    player.tap("STYLE").wait().tap("WALLS -").tap("EQUIPMENT").wait();
    EXPECT_EQ(player.number("SELECT walls FROM studio"), 12);
}

TEST(Songwriting, SpeaksPolish) {
    CareerPlayer player;
    // The language is a global that outlives the test, so it is set back to 1 at the end.
    // Otherwise later tests would look for labels that are now in Polish.
    globals.L = 2;
    player.enter("studio2");
    EXPECT_TRUE(player.sees("GŁOŚNIKI"));
    player.enter("third").tap("UTWORY").wait().tap("create.png").wait();
    player.type("wpisz tytuł...", "Żółć").tap("DALEJ").wait();
    EXPECT_TRUE(player.sees("MOJE STUDIO"));
    globals.L = 1;
}

TEST(Craft, FriendsGrowCloserAndUnreleasedSongsAge) {
    CareerPlayer player;
    db::Connection& db = player.save();
    // Three songs with the same guest, all released in the first week of 2010, count as three
    // towards the chemistry but bring a single message.
    for (int i = 0; i < 3; i++)
        db.exec("INSERT INTO songs (who, title, album, released, year, month, feat1, feat2, feat3, luck) VALUES "
                "(?, 'x', 1, 1, "
                "2010, 1, 'Nia Vale', '-', '-', 1)",
                globals.Who);
    // This one was finished in 2009 and never released. The week that passes takes its luck from 1
    // to 0.99.
    db.exec("INSERT INTO songs (who, title, album, released, year, month, feat1, feat2, feat3, luck) VALUES (?, "
            "'old', 1, 0, "
            "2009, 40, '-', '-', '-', 1)",
            globals.Who);
    week::weeks(db, globals.Who, 1);
    EXPECT_EQ(player.number("SELECT chem FROM craft_chem"), 3);
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM noti WHERE message LIKE 'Nia Vale and you have real chemistry%'"),
              1);
    EXPECT_EQ(player.number("SELECT ROUND(luck * 100) FROM songs WHERE title = 'old'"), 99);
    EXPECT_STREQ(songs::model::word(7.99), "HIT");
}

TEST(FeatureRequests, AVerseForAFairPriceIsHeardLater) {
    CareerPlayer player;
    db::Connection& db = player.save();
    db.exec("DELETE FROM daily_challenge"); // a guest would complete it
    // Nobody else is a friend now, so the second guest can only be one of the two added below.
    db.exec("UPDATE rappers SET relationship = 0");
    for (const char* name : {"Ada Loop", "Bo Cheap"}) {
        db.exec("INSERT INTO rappers (who, name, minBuzz, price, relationship, songs, selected, reach) VALUES (?, "
                "?, 13, "
                "20000, 60, 0, 0, 0)",
                globals.Who, name);
        db.exec("INSERT INTO requests (who, name, weeks, canPay) VALUES (?, ?, 1, 10000)", globals.Who, name);
    }
    // One dollar above what can be paid. The refusal ends the request for good, so of two one is
    // left.
    player.enter("requests").tap("Bo Cheap").wait().type("fee", "10001").tap("OK").wait();
    EXPECT_TRUE(player.sees("we can't accept this price."));
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM requests"), 1);

    // Luck, quality, flow, lyrics, production, and a second guest: the first friend who isn't the one who asks.
    scriptChance({0.5, 0.5, 0.5, 0.5, 0.5, 0.5, 0});
    player.enter("requests").tap("Ada Loop").wait();
    // Exactly what can be paid is accepted. The fee is fixed from here on, before the song has a
    // title, so coming back leads to the title and not to the price.
    player.type("fee", "10000").tap("OK").wait();
    player.tap("back").tap("Ada Loop").wait();
    EXPECT_FALSE(player.sees("YOUR PRICE FOR A FEAT")) << "what is agreed stays";
    player.type("title", "Guest Room").tap("OK").wait();
    EXPECT_EQ(player.scene(), "createcover3");
    // The one who asked stands first. The last scripted chance of 0 picks the first friend, and
    // Ada Loop is passed over because she is on the song already.
    EXPECT_EQ(player.save().value<std::string>("SELECT feat1 || feat2 FROM songs ORDER BY id DESC"),
              "Ada LoopBo Cheap");
    player.tap("USE THIS COVER").wait();
    // The fee of 10'000 on top of 50. Guest work takes 10 energy, like a song of one's own, and
    // lifts the relationship by 5.
    EXPECT_EQ(player.number("SELECT cash FROM data"), 10050);
    EXPECT_EQ(player.number("SELECT weekpoints FROM data"), 90);
    EXPECT_EQ(player.number("SELECT relationship FROM rappers WHERE name = 'Ada Loop'"), 65);
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM requests"), 0);
    player.enter("feat");
    EXPECT_TRUE(player.sees("No features yet"));
    // The verse is agreed and paid but not out yet. Within six weeks it has to appear in the list
    // that was empty before.
    week::weeks(db, globals.Who, 6);
    player.enter("feat");
    EXPECT_TRUE(player.sees("Guest Room"));
}
