// How the music world is seen: charts, plaques, listeners, popularity, the genre market, articles on artists.
#include "career_player.h"
#include "core/db/transaction.h"
#include "music/charts/look.h"
#include "music/listeners/history.h"
#include "music/scene/schema.h"
#include "music/streams/look.h"
#include "ui/fame.h"

using namespace game;

namespace {

struct Charts : CareerPlayer {
    using CareerPlayer::CareerPlayer;

    int64_t song(const std::string& title, const std::string& feat1 = "-", int released = 1, int64_t streams = 0) {
        save().exec(
            "INSERT INTO songs (who, title, album, album2, power, newviews, views, views2, cert, luck, quality, "
            "feat1, feat1power, feat2, feat2power, feat3, feat3power, released, month, year, promo, label) "
            "SELECT who, ?, 1, 0, 100, ?, ?, ?, 0, 1, 5, ?, 1, '-', 1, '-', 1, ?, 11, year, 0, 0 FROM data",
            title, streams, streams, streams, feat1, released);
        return save().lastId();
    }
    std::string numberOne() {
        return save().value<std::string>("SELECT title FROM npc_songs s JOIN hot ON hot.id = s.id + ? ORDER BY "
                                         "hot.score DESC",
                                         scene::schema::NPC_OFFSET);
    }
};

} // namespace

TEST(ChartScreens, ShowTheWholeChartAndLeadToItsArtists) {
    Charts player(2010);
    player.enter("billboard");
    EXPECT_TRUE(player.sees("THE HOT 100"));
    EXPECT_TRUE(player.sees("Week of January 1, 2010"));
    EXPECT_TRUE(player.sees(player.numberOne()));
    player.scrollTo("100"); // its rows are built on the way
    EXPECT_FALSE(player.sees("99") && player.sees("THE HOT 100"));

    player.tap("Hot 200").wait();
    EXPECT_TRUE(player.sees("THE HOT 200"));
    std::string artist =
        player.save().value<std::string>("SELECT a.name FROM npc_albums r JOIN hot200 ON hot200.id = r.id + ? JOIN "
                                         "npc_artist a ON a.id = r.artist ORDER "
                                         "BY hot200.score DESC",
                                         scene::schema::NPC_OFFSET);
    player.tap(artist).wait();
    EXPECT_EQ(player.scene(), "artist_profile");
    EXPECT_TRUE(player.sees("Background information"));
    std::string act = player.save().value<std::string>("SELECT name FROM npc_artist WHERE genre = (SELECT genre "
                                                       "FROM npc_artist WHERE name = ?1) AND name <> ?1 ORDER "
                                                       "BY power DESC, id",
                                                       artist);
    player.scrollTo(act).tap(act).wait(); // from article to article
    EXPECT_EQ(player.scene(), "artist_profile");
    player.tap(20, 28).wait();
    EXPECT_EQ(player.scene(), "billboard");
    EXPECT_TRUE(player.sees("THE HOT 200")); // as it was left
}

TEST(ChartScreens, GenresHaveTheirOwnCharts) {
    Charts player(2010);
    player.enter("billboard").tap("Genres").wait();
    for (const char* genre : {"HIP-HOP", "POP", "ROCK", "COUNTRY", "METAL", "JAZZ"}) player.scrollTo(genre);
    player.tap("JAZZ").wait();
    EXPECT_TRUE(player.sees("Top 100 · Week of January 1, 2010"));
    player.tap("Albums").wait();
    EXPECT_TRUE(player.sees("JAZZ"));
    player.tap(24, 24).wait();
    EXPECT_TRUE(player.sees("GENRE CHARTS"));
    player.tap(24, 24).wait();
    EXPECT_EQ(player.scene(), "billboard");
}

TEST(ChartScreens, HistoryRemembersThePlayersPlaces) {
    Charts player(2010);
    player.enter("billboard", {{"tab", "history"}});
    EXPECT_TRUE(player.sees("Nothing has charted yet"));

    int64_t single = player.song("Night Bus", "Mara"), verse = player.song("Their Song", "The Host", 2);
    for (auto [id, best] : {std::pair(single, 1), {verse, 7}, {int64_t(999), 50}}) // the last one was deleted since
        player.save().exec("INSERT INTO chartsHistory (who, id, best, last) VALUES (1, ?, ?, 0)", id, best);
    player.enter("billboard", {{"tab", "history"}});
    EXPECT_TRUE(player.sees("3")); // all count
    EXPECT_TRUE(player.sees("Featuring Mara"));
    EXPECT_TRUE(player.sees("The Host"));
    EXPECT_TRUE(player.sees("Featuring Young Glowmont"));
    EXPECT_TRUE(player.sees("Released MARCH 2010"));
    player.tap("ALBUMS").wait();
    EXPECT_TRUE(player.sees("No. 1 Albums"));
    EXPECT_FALSE(player.sees("Night Bus"));
}

TEST(ChartScreens, TheWallCountsThePlaques) {
    Charts player(2010);
    player.enter("cert");
    EXPECT_TRUE(player.sees("Nothing certified yet"));
    player.song("Almost", "-", 1, 74'999'999);
    player.song("Golden", "Ann", 1, 75'000'000);
    player.song("Double", "-", 1, 300'000'000);
    player.enter("cert");
    EXPECT_TRUE(player.sees("2x PLATINUM"));
    EXPECT_TRUE(player.sees("“Golden” by Young Glowmont featuring Ann"));
    EXPECT_EQ(player.texts().find("Almost"), std::string::npos);
    player.tap("ALBUMS").wait();
    EXPECT_TRUE(player.sees("Nothing certified yet"));
}

TEST(ChartScreens, ACampaignIsBookedOnceAYearInAutumn) {
    Charts player(2010);
    player.save().exec("UPDATE data SET cash = 10000000, week = 35");
    player.enter("campaign");
    EXPECT_TRUE(player.sees("OPEN IN WEEKS 36 - 48"));
    player.save().exec("UPDATE data SET week = 36");
    int64_t energy = player.number("SELECT weekpoints FROM data");
    player.enter("campaign").tap("BOOK").wait();
    EXPECT_LT(player.number("SELECT cash FROM data"), 10'000'000);
    EXPECT_EQ(player.number("SELECT weekpoints FROM data"), energy - 10);
    EXPECT_TRUE(player.sees("BOOKED FOR THE NEXT AWARDS"));
    EXPECT_TRUE(player.sees("YOU ALREADY BOOKED ONE THIS YEAR"));
    EXPECT_EQ(player.texts().find("BOOK\n"), std::string::npos);
}

TEST(ChartScreens, TheGenreMarketKnowsItsDecades) {
    Charts player(1975);
    player.enter("genremarket", {{"back", "home"}});
    EXPECT_TRUE(player.sees("Analog era · 1975"));
    EXPECT_TRUE(player.sees("The history starts filling after a few weeks."));
    player.scrollTo("1970s");
    EXPECT_EQ(player.texts().find("1980s"), std::string::npos);
    player.tap(24, 24).wait();
    EXPECT_EQ(player.scene(), "home");
}

TEST(ChartScreens, PopularityIsExplained) {
    Charts player(2010);
    player.save().exec("UPDATE pop_state SET live = 0");
    player.enter("popularity_detail");
    EXPECT_TRUE(player.sees("HOW IT WORKS"));
    EXPECT_EQ(player.texts().find("Fame"), std::string::npos);

    player.save().exec("UPDATE pop_state SET live = 1, fame = 50, heat = 20, rep = 30");
    player.save().exec("UPDATE data SET popularity = 41.96");
    player.enter("popularity_detail");
    EXPECT_TRUE(player.sees("42"));
    EXPECT_TRUE(player.sees("Popularity = 55% of Fame + 35% of Heat + 10% of Reputation = 37.5."));
    player.scrollTo("Fame Status").tap("Fame Status").wait();
    EXPECT_EQ(player.scene(), "famerate");
    globals.fr = ui::fame::NO_TIER;
    player.enter("famerate");
    EXPECT_TRUE(player.sees("YOU")); // the list opens at the player's tier
}

TEST(ChartScreens, ListenersAndTrendsFollowTheStreams) {
    Charts player(2010);
    int64_t song = player.song("Night Bus");
    Group page;
    listeners::audience::ItemKey key{listeners::audience::Kind::SONG, song};
    EXPECT_EQ(streams::look::trendCard(page, 0, 288, player.save(), 1, key, 0), 0);
    EXPECT_EQ(page.count(), 0u);
    listeners::history::write(player.save(), 1, 2010 * 48 + 1, {{song, 12000}});
    EXPECT_EQ(streams::look::trendCard(page, 0, 288, player.save(), 1, key, 0), 118);

    player.save().exec("UPDATE listener_base SET fans = 2500, casual = 1200000, loyalty = 0.255");
    player.enter("listeners");
    for (const char* text : {"2.5K", "1.2M", "26%", "12K this week"}) EXPECT_TRUE(player.sees(text)) << text;
    player.save().exec("DELETE FROM listener_base");
    player.enter("listeners").tap("ALL").wait();
    EXPECT_TRUE(player.sees("0%"));
}
