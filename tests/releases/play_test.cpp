// The way of a song to its listeners, as a player takes it.
#include "career_player.h"
#include "core/releases.h"
#include "engine/base/files.h"
#include "engine/widgets.h"
#include "music/releases/store.h"
#include "releases/studio.h"

using namespace game;

namespace {

// As an impatient finger does.
void hammer(const std::string& text) {
    auto seen = engine::script::find(text);
    ASSERT_TRUE(seen) << text;
    for (int i = 0; i < 4; i++) engine::script::tap(seen->x + seen->width / 2, seen->y + seen->height / 2);
}

void photos(const std::string& file) { engine::device::answerPhotos(file); }

} // namespace

TEST(ReleasePlayed, FromTheCoverToTheWeeksStreams) {
    const std::string TITLE = "Don't \"Stop\" 100% %s 夜";
    CareerPlayer player;
    player.save().exec("UPDATE data SET popularity = 30, cash = 5000, ig_followers = 100000");
    int64_t song = write(player.save(), globals.Who, {.title = TITLE});
    player.enter("createcover", {{"id", song}});
    hammer("USE THIS COVER");
    player.wait();
    EXPECT_EQ(player.scene(), "wantpromo");
    EXPECT_EQ(player.number("SELECT popularity * 100 FROM data"), 3021); // once
    player.tap("yes").wait();
    EXPECT_TRUE(player.sees(TITLE + " (Audio)"));
    hammer("$3,400");
    player.wait();
    EXPECT_EQ(player.number("SELECT cash FROM data"), 1600);
    EXPECT_EQ(player.number("SELECT promo FROM songs"), 1);
    player.tap("back").wait();
    EXPECT_EQ(player.scene(), "singles"); // where the release had led

    player.enter("home").tap("WEEK +1").wait().tap("OK").wait();
    player.enter("settings");
    EXPECT_TRUE(player.sees("POPULAR"));
    player.tap("SINGLES").wait().tap(TITLE).wait();
    EXPECT_TRUE(player.sees("STREAMS PER WEEK"));
    EXPECT_TRUE(player.sees("this week"));
    player.save().exec("UPDATE data SET cash = 5000"); // the streams' pay is still on its way
    player.tap("RELEASE STRATEGY").wait().tap("PITCH TO PLAYLISTS").wait();
    EXPECT_EQ(player.scene(), "strategy");
    EXPECT_TRUE(player.sees("WAIT 4 WEEKS"));
}

TEST(ReleasePlayed, ABeginnerFindsTheWay) {
    CareerPlayer player;
    player.tap("studio.png").wait().tap("SONGS").wait().tap("create.png").wait();
    player.type("enter a title...", "First Try").tap("NEXT").wait().tap("NEXT").wait().tap("OK").wait();
    player.tap("First Try").wait().tap("RELEASE").wait().tap("USE THIS COVER").wait();
    EXPECT_TRUE(player.sees("OUT NOW"));
    EXPECT_FALSE(player.sees("PROMOTE IT")); // it can't be paid, so nobody asks
    player.tap("OK").wait();
    EXPECT_EQ(player.scene(), "singles");
    player.enter("home").tap("WEEK +1").wait().tap("OK").wait().tap("music.png").wait();
    EXPECT_GT(player.number("SELECT views FROM songs"), 0);
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM noti WHERE message LIKE 'First Try was heard %'"), 1);
    player.tap("First Try").wait();
    EXPECT_TRUE(player.sees("STREAMS PER WEEK"));
}

TEST(ReleasePlayed, ACoverStaysUntilThereIsAWholeNewOne) {
    CareerPlayer player;
    player.save().exec("UPDATE data SET cash = 5000");
    int64_t song = write(player.save(), globals.Who);
    std::string file = covers::single(song);
    engine::files::write(file, "left by a career that is gone");
    photos("");
    player.enter("createcover", {{"id", song}}).tap("UPLOAD").wait(900);
    EXPECT_EQ(player.scene(), "wantpromo");
    EXPECT_EQ(engine::files::read(file).value_or("").substr(0, 2), "\xFF\xD8"); // its own sleeve

    Params page{{"singleId", song}, {"from", 1}};
    photos("resources:images/world/globe.png"); // 2048 x 1024
    player.enter("single", page).tap("cover").wait(900);
    EXPECT_EQ(player.scene(), "singles");
    std::optional<std::string> cover = engine::files::read(file);
    ASSERT_TRUE(cover);
    EXPECT_EQ(cover->substr(0, 2), "\xFF\xD8"); // a JPEG of a phone's size now

    engine::files::write("broken.jpg", "no picture");
    for (const char* choice : {"", "documents:broken.jpg", "documents:missing.jpg"}) {
        photos(choice);
        player.enter("single", page).tap("cover").wait(900);
        EXPECT_EQ(engine::files::read(file), cover) << choice;
    }
}

TEST(ReleasePlayed, AnAlbumFromItsTitleToItsPage) {
    CareerPlayer player;
    player.save().exec("UPDATE data SET cash = 5000");
    int64_t single = write(player.save(), globals.Who, {.title = "Old Friend"});
    releases::store::releaseSingle(player.save(), globals.Who, single);
    player.enter("unr_albums").tap("create.png").wait().tap("BEGIN IT").wait();
    EXPECT_EQ(player.scene(), "newalbum"); // nothing without a title
    player.type("enter an album title...", "It's 5 o'clock").tap("BEGIN IT").wait().tap("It's 5 o'clock").wait();
    int64_t album = player.number("SELECT MAX(id) FROM albums");
    player.tap("RELEASE (MIN. 3)").wait();
    EXPECT_EQ(player.scene(), "u_album");
    for (int i = 1; i <= 2; i++)
        write(player.save(), globals.Who, {.title = "Track " + std::to_string(i), .album = album, .track = i});
    player.tap("ADD SINGLES").wait().tap("Old Friend").wait();
    EXPECT_TRUE(player.sees("1 added")) << "there may be more to add";
    player.enter("u_album", {{"id", album}});
    player.tap("CHANGE TITLE").type("title", "Moons").tap("OK").wait();
    player.tap("TRACKLIST").wait().tap("up Old Friend").wait();
    EXPECT_EQ(player.number("SELECT track FROM songs WHERE title = 'Old Friend'"), 2);
    player.enter("u_album", {{"id", album}}).tap("RELEASE (EP)").wait().tap("USE THIS COVER").wait();
    EXPECT_TRUE(player.sees("SONGS OF THIS ALBUM ON UTUBE/SOUNDIFY?"));
    player.tap("yes").wait();
    EXPECT_TRUE(player.sees("Old Friend"));
    player.enter("albums").tap("Moons").wait().tap("MAKE DELUXE EDITION").wait();
    EXPECT_EQ(player.scene(), "u_album");
    EXPECT_TRUE(player.sees("Moons (Deluxe)"));
    player.tap("DELETE THIS ALBUM").wait(500).tap("FOR SURE?").wait();
    EXPECT_EQ(player.scene(), "unr_albums");
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM albums WHERE id > 1"), 1);
}

TEST(ReleasePlayed, SinglesKeepTheirPlacesWhileTheyAreAddedToAnAlbum) {
    CareerPlayer player;
    for (const char* title : {"First", "Second", "Third"})
        releases::store::releaseSingle(player.save(), globals.Who,
                                       write(player.save(), globals.Who, {.title = title}));
    player.enter("newalbum").type("enter an album title...", "Moons").tap("BEGIN IT").wait();
    player.enter("sta", {{"id", player.number("SELECT MAX(id) FROM albums")}}).wait();
    std::string shown = player.texts();
    player.tap("Second").wait().tap("First").wait().tap("Second").wait();
    EXPECT_TRUE(player.sees("1 added"));
    std::string now = player.texts();
    for (auto [above, below] : {std::pair("First", "Second"), std::pair("Second", "Third")})
        EXPECT_EQ(now.find(above) < now.find(below), shown.find(above) < shown.find(below));
}

TEST(ReleasePlayed, AThousandSongsAreAListLikeAnyOther) {
    CareerPlayer player;
    auto& db = player.save();
    write(db, globals.Who);
    db.exec("WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 999) INSERT INTO songs (who, "
            "title, "
            "album, album2, feat1, released, month, year, views, views2, track) SELECT ?, 'Song ' || i, 1, 0, '-', "
            "1, 1 + i % "
            "48, 1970 + i / 48, i, i, 0 FROM n",
            globals.Who);
    for (const char* list : {"singles", "allsongs"}) {
        player.enter(list);
        EXPECT_TRUE(player.sees("Song 999")) << list;
        player.scrollTo("Song 48");
    }
    player.tap("sort3.png").wait();
    EXPECT_TRUE(player.sees("Song 999"));
}

TEST(StatsPages, ShowWeeksOrSayThatThereAreNone) {
    CareerPlayer player;
    player.enter("stats_intro").tap("BUSINESS, MUSIC").wait();
    EXPECT_TRUE(player.sees("No data yet"));
    auto row = [&](int week, int cash, int fans) {
        player.save().exec(
            "INSERT INTO stats (who, week, year, money, streams, sales, yt, ig, twitter) VALUES (?, ?, 2010, "
            "?, 1000, 10, ?, 0, 0)",
            globals.Who, week, cash, fans);
    };
    row(1, 200, 5000);
    row(2, 250, 4000);
    player.save().exec("UPDATE data SET cash = 250, subs = 4000"); // since when nothing has changed
    player.enter("stats");
    EXPECT_TRUE(player.sees("+25%"));
    player.scrollTo("Week 2 · 2010");
    EXPECT_TRUE(player.sees("+$50"));
    player.enter("stats2");
    EXPECT_TRUE(player.sees("-1K"));
    player.scrollTo("UTube -1K · Insta +0 · X +0 · TicTok +0");
    player.enter("stats_intro");
    EXPECT_TRUE(player.sees("Cash $250 · +25%"));
    EXPECT_TRUE(player.sees("4K followers · -20%"));
}
