// STREAMING and SOUNDIFY FOR ARTISTS, as a player uses them.
#include "career/week/advance.h"
#include "career_player.h"
#include "music/platforms/store.h"
#include "releases/studio.h"

#include <gtest/gtest.h>

#include <numeric>

using namespace game;
namespace store = platforms::store;
using platforms::catalog::PEAR, platforms::catalog::SOUNDIFY;

namespace {

// Two songs are out for six weeks, a third one waits.
struct Streaming : testing::Test {
    CareerPlayer player{2016};
    db::Connection& db = player.save();
    int64_t first = write(db, 1, {.title = "Night Bus"}), second = write(db, 1, {.title = "Day Bus"}),
            draft = write(db, 1, {.title = "Last Bus"});
    Streaming() {
        db.exec("UPDATE data SET cash = 100000, popularity = 40");
        db.exec("UPDATE listener_base SET fans = 200000, casual = 400000");
        db.exec("UPDATE songs SET released = 1 WHERE id != ?", draft);
        week::weeks(db, 1, 6);
        db.exec("DELETE FROM platform_deal"); // they may have offered something already
        player.enter("home");
    }
};

} // namespace

TEST_F(Streaming, ReadsAlikeInAllItsFigures) {
    auto songs = store::songs(db, 1, SOUNDIFY);
    ASSERT_EQ(songs.size(), 2u);
    EXPECT_GE(songs[0].month, songs[1].month);
    EXPECT_GT(songs[1].week, 0);
    store::History history = store::history(db, 1, SOUNDIFY, 4);
    EXPECT_EQ(history.streams.size(), 4u);
    EXPECT_EQ(history.lastStreams(), double(songs[0].week + songs[1].week));
    EXPECT_NEAR(history.monthly.back(), double(store::profile(db, 1, SOUNDIFY).monthly), 2); // rounded once more
    auto overview = store::overview(db, 1);
    EXPECT_EQ(double(overview[SOUNDIFY].streams), history.lastStreams());
    EXPECT_NEAR(overview[0].share + overview[1].share + overview[2].share, 1, 1e-9);
    double parts = 0;
    for (const store::Source& source : store::sources(db, 1, SOUNDIFY)) parts += source.part;
    EXPECT_NEAR(parts, 1, 1e-9);
}

TEST_F(Streaming, AnOfferIsAnsweredWhereItIsSeen) {
    db.exec("INSERT INTO platform_deal (who, id, platform, kind, songId, advance, weeks, startAbs, endAbs, state) "
            "VALUES (1, 70, 'pear', 'exclusive', ?, 24500, 5, 0, 999999, 'offer')",
            draft);
    player.enter("platforms");
    EXPECT_TRUE(player.sees("Exclusive: Last Bus"));
    player.tapThrice("Accept");
    EXPECT_TRUE(player.scrollTo("EXCLUSIVE").sees("Last Bus"));
}

TEST_F(Streaming, ChartsAnswerTheFinger) {
    player.enter("platforms", {{"tab", 2}});
    namespace script = engine::script;
    for (const char* chart : {"STREAMS PER WEEK", "EARNED PER WEEK"}) {
        script::Seen title = script::find(chart, 1, false).value();
        script::down(30, title.y + 60);
        player.Player::wait(100);
        script::moveTo(160, title.y + 60);
        player.Player::wait(100);
        EXPECT_NE(player.texts().find("weeks ago"), std::string::npos) << chart;
        script::up(160, title.y + 60);
        player.Player::wait(100);
        EXPECT_EQ(player.texts().find("weeks ago"), std::string::npos);
    }
}

TEST_F(Streaming, ArtistsSteerTheirSongs) {
    player.enter("soundify_artists", {{"tab", 2}}).tap("Discovery mode off").Player::wait();
    EXPECT_TRUE(player.sees("Discovery mode on"));
    player.tapThrice("Canvas $2,800");
    EXPECT_EQ(player.number("SELECT SUM(canvas) FROM platform_opt"), 1);
    player.tap("PITCH").Player::wait();
    player.tap("PITCH").Player::wait(); // of the song
    EXPECT_TRUE(player.sees("Pending"));
    player.tap("CAMPAIGNS").Player::wait();
    int64_t cash = player.number("SELECT cash FROM data"), price = store::price(db, 1, "marquee");
    player.tapThrice("Book");
    EXPECT_TRUE(player.sees("Running: Day Bus"));
    EXPECT_EQ(player.number("SELECT cash FROM data"), cash - price);
    player.tap("Pin").Player::wait();
    EXPECT_TRUE(player.sees("Pinned"));
}

TEST_F(Streaming, TheYearIsSummedUpWhereTheNoticeSendsThePlayer) {
    player.enter("soundify_home");
    EXPECT_EQ(player.texts().find("Wrapped"), std::string::npos);
    week::weeks(db, 1, 42);
    auto year = store::wrapped(db, 1);
    ASSERT_TRUE(year);
    EXPECT_EQ(year->year, 2016);
    EXPECT_TRUE(year->song == "Night Bus" || year->song == "Day Bus");
    player.enter("soundify_home");
    EXPECT_TRUE(player.sees("Your 2016 Wrapped · Most played: " + year->song));
}
