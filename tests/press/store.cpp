// What the browser does with a career's rows.
#include "phone/goggle/store.h"
#include "career.h"
#include "career/record.h"
#include "music/listeners/history.h"
#include "phone/goggle/cards.h"
#include "phone/goggle/webdata.h"
#include "phone/reputation/store.h"
#include "releases/studio.h"

#include <gtest/gtest.h>

using namespace game;
namespace store = goggle::store;

namespace {

struct Browser : testing::Test {
    Career career{2024};
    db::Connection& db = career.db;
    const int who = career.who;
    Browser() {
        career.open();
        db.exec("UPDATE data SET popularity = 50, level = 0.6, cash = 1000000");
    }
    int64_t cash() { return career::record(db, who).cash; }
    void advance(int weeks) {
        int abs = store::now(db, who) + weeks;
        db.exec("UPDATE data SET year = ?, week = ?", time::calendar::yearOf(abs), time::calendar::weekOf(abs));
    }
    int64_t release(const std::string& title) {
        int64_t song = write(db, who, {.title = title});
        db.exec("UPDATE songs SET released = 1, year = 2024 WHERE id = ?", song);
        return song;
    }
    void news(const std::string& kind, const std::string& headline, int64_t ref = 0) {
        db.exec("INSERT INTO news (who, id, year, week, kind, headline, ref) "
                "SELECT ?, NULL, year, week, ?, ?, ? FROM data",
                who, kind, headline, ref);
    }
    std::vector<std::string> week() {
        ChartRandom random(1);
        return store::week(db, who, random);
    }
};

} // namespace

TEST_F(Browser, APrTeamWorksRestsAndIsPaidOnce) {
    int64_t cost = reputation::store::pr(db, who).cost, before = cash();
    EXPECT_TRUE(reputation::store::hirePR(db, who));
    EXPECT_EQ(reputation::store::hirePR(db, who).message, "Your PR team is already on it.");
    EXPECT_EQ(before - cash(), cost);
    advance(8);
    EXPECT_EQ(reputation::store::hirePR(db, who).message, "Your PR team needs a break first.");
    advance(4);
    db.exec("UPDATE data SET cash = ?", cost - 1);
    EXPECT_EQ(reputation::store::hirePR(db, who).message, "Not enough cash.");
    db.exec("UPDATE data SET cash = ?", cost);
    EXPECT_TRUE(reputation::store::hirePR(db, who));
    EXPECT_EQ(cash(), 0);
}

TEST_F(Browser, OnlyNewsAboutThePlayerMakesAReputation) {
    news("chart", "New on top: The Rust Kings", 1'000'007);
    news("release", "Out now from The Rust Kings", 1'000'008);
    news("trend", "The dry weeks of Pop are over");
    news("release", "Nia Vale is your closest studio partner now");
    EXPECT_EQ(reputation::store::reputation(db, who).score, 0);
    news("chart", "You are number one", 7);
    EXPECT_EQ(reputation::store::reputation(db, who).score, 16);
}

TEST_F(Browser, AnAdRunsOnYoungReleasedSongs) {
    int64_t song = release("Night Bus");
    EXPECT_EQ(store::buyAd(db, who, song + 1, 1, 2).message, "Only a released song can be promoted.");
    EXPECT_EQ(store::buyAd(db, who, song, 4, 2).message, "Pick a budget.");
    EXPECT_EQ(store::buyAd(db, who, song, 1, 3).message, "Pick how long it runs.");
    int64_t before = cash();
    EXPECT_EQ(store::buyAd(db, who, song, 3, 8).message, "Your ad is live for 8 weeks.");
    EXPECT_EQ(before - cash(), 200'000);
    EXPECT_EQ(store::buyAd(db, who, song, 1, 2).message, "An ad is already running on this song.");
    EXPECT_EQ((store::boosts(db, who)[{listeners::audience::Kind::SONG, song}]), 0.25);
    week();
    EXPECT_GT(store::ads(db, who)[0].clicks, 0);
    advance(8);
    EXPECT_TRUE(store::boosts(db, who).empty());
    EXPECT_EQ(store::ads(db, who)[0].weeksLeft, 0);
    listeners::history::write(db, who, career::record(db, who).abs(), {{song, 9}});
    advance(30);
    EXPECT_TRUE(store::adCheck(db, who, song));
    advance(1);
    EXPECT_EQ(store::adCheck(db, who, song).message, "Ads push new music: this song is more than 30 weeks old.");
}

TEST_F(Browser, TellsOfFollowedNamesOnce) {
    news("life", "Test slept well");
    store::follow(db, who, {"me", 0, "Test"});
    EXPECT_TRUE(week().empty());
    news("life", "TESTING times");
    news("life", "A quiet week for TEST");
    news("tour", "Nobody in particular");
    EXPECT_EQ(week(), std::vector<std::string>{"Goggle Alert: 1 new story about Test"});
    EXPECT_TRUE(week().empty());
}

TEST_F(Browser, ASharpRiseIsNews) {
    db.exec("DELETE FROM npc_artist"); // nobody else is searched for
    week();
    db.exec("UPDATE goggle_interest SET value = 81 WHERE kind = 'me'");
    advance(1);
    EXPECT_TRUE(week().empty());
    db.exec("UPDATE goggle_interest SET value = 80 WHERE kind = 'me'");
    advance(1);
    std::vector<std::string> told = week();
    ASSERT_EQ(told.size(), 1u);
    EXPECT_NE(told[0].find("Test"), std::string::npos);
    EXPECT_NE(told[0].find("20 points"), std::string::npos);
    EXPECT_EQ(db.value<std::string>("SELECT headline FROM news WHERE kind = 'trend' ORDER BY id DESC"), told[0]);
}

TEST_F(Browser, RemembersThirtySearches) {
    for (int i = 0; i < 31; i++) store::remember(db, who, "search " + std::to_string(i));
    store::remember(db, who, "  ");
    store::remember(db, who, " SEARCH 5 ");
    std::vector<std::string> all = store::history(db, who);
    ASSERT_EQ(all.size(), 30u);
    EXPECT_EQ(all[0], "SEARCH 5");
    EXPECT_EQ(all[1], "search 30");
    EXPECT_EQ(all[29], "search 1");
    EXPECT_TRUE(store::bookmark(db, who, {0, "site", 0, "Billbored"}));
    EXPECT_FALSE(store::bookmark(db, who, {0, "site", 0, "Billbored"}));
}

TEST_F(Browser, KnowsTheNewestChart) {
    int64_t song = release("Night Bus");
    auto charts = [&] {
        auto card = store::card::song(db, who, {true, song});
        return std::pair(card->peak, card->weeks);
    };
    EXPECT_EQ(charts(), std::pair(0, 0));
    db.exec("INSERT INTO hot (who, id, score) SELECT who, ?, MAX(score) + 1 FROM hot", song);
    EXPECT_EQ(charts(), std::pair(1, 1));
    db.exec("INSERT INTO chart_stat (who, kind, ref, peak, weeks) VALUES (?, 'songs', ?, 3, 5)", who, song);
    EXPECT_EQ(charts(), std::pair(1, 6));
    db.exec("DELETE FROM hot WHERE id = ?", song);
    EXPECT_EQ(charts(), std::pair(3, 5));
}

TEST_F(Browser, FindsTheExactTitleFirst) {
    release("Wild Money Blues");
    db.exec("INSERT INTO npc_songs (who, id, artist, title, genre, t0, strength) "
            "SELECT who, NULL, id, 'Wild Money', genre, 97152, 1 FROM npc_artist "
            "LIMIT 1");
    store::FindResult found = store::find(db, who, " wild money ");
    ASSERT_GE(found.songs.size(), 2u);
    EXPECT_EQ(found.songs[0].title, "Wild Money");
    EXPECT_TRUE(store::find(db, who, " ").empty());
    EXPECT_EQ(store::find(db, who, "awards").ceremonies.size(), 3u);
    std::optional<store::SongCard> card = store::card::song(db, who, found.songs[0].work);
    ASSERT_TRUE(card);
    EXPECT_EQ(card->year, 2023); // the last week of a year belongs to it
    EXPECT_EQ(store::suggest(db, who, "wild m")[0].text, "Wild Money Blues");
}

TEST_F(Browser, NobodyToursBeforeTheirDebut) {
    int64_t star = goggle::webdata::events(db, who).front().ref;
    db.exec("UPDATE npc_era SET debut = 2999 WHERE artist = ?", star);
    for (const auto& event : goggle::webdata::events(db, who)) EXPECT_NE(event.ref, star);
}

TEST_F(Browser, TicketsAreSoldWhileTheTourRuns) {
    EXPECT_FALSE(goggle::webdata::event(db, who, 0));
    db.exec("INSERT INTO tours (who, id, name, finished, weeksLeft) VALUES (?, 7, 'Wet Shoes', 0, 108)", who);
    db.exec("INSERT INTO tour_state (who, tourId, area) VALUES (?, 7, 3)", who);
    db.exec("UPDATE data SET jobID = 107, jobWeeks = 8, year = 2024, week = 45");
    std::optional<goggle::webdata::TicketEvent> tour = goggle::webdata::event(db, who, 0);
    ASSERT_TRUE(tour);
    EXPECT_EQ(tour->title, "Wet Shoes");
    EXPECT_EQ(tour->price, 85);
    ASSERT_EQ(tour->dates.size(), 6u);
    EXPECT_NE(tour->dates[2].date.find("Dec 24"), std::string::npos);
    EXPECT_NE(tour->dates[3].date.find("Jan 3"), std::string::npos);
    db.exec("UPDATE tour_state SET freq = 2");
    tour = goggle::webdata::event(db, who, 0);
    EXPECT_EQ(tour->shows, 16);
    EXPECT_NE(tour->dates[1].date.find("Dec 11"), std::string::npos); // the week's second
    EXPECT_NE(tour->dates[2].date.find("Dec 17"), std::string::npos);
}
