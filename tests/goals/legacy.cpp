// What a career leaves behind, and the decisions of a story career.
#include "career.h"
#include "career/chapters.h"
#include "career/week/advance.h"
#include "career_player.h"
#include "phone/wiki/article.h"
#include "progress/sandbox/schema.h"
#include "progress/story/ending.h"
#include "progress/story/schema.h"
#include "progress/story/store.h"
#include "saga/schema.h"

using namespace game;
using namespace story;

TEST(Legacy, WeighsACareer) {
    model::Figures career;
    EXPECT_EQ(model::score(career), 0);
    career.cash = -5e6;
    EXPECT_EQ(model::score(career), 0);
    career.streams = career.fans = 1e6, career.followers = 3e6, career.cash = 5e5, career.bestWeek = 1e5;
    career.awards = career.hot100n1 = career.albums = 1, career.certs = career.videos = career.years = 2;
    career.goalsDone = 5, career.tierScore = 4, career.songs = 10, career.features = career.assets = 3;
    career.hot100 = 100, career.hot200 = 196;
    EXPECT_EQ(model::score(career), 139);
    std::string tiers;
    for (int64_t score : {-5, 49, 50, 149, 150, 799, 800}) tiers += std::to_string(model::tier(score));
    EXPECT_EQ(tiers, "0011245");
}

TEST(Legacy, EndsInTheHallOfFame) {
    CareerPlayer player(2015);
    db::Connection& db = player.save();
    EXPECT_FALSE(ending::deleteSave(db, 1));
    player.enter("legacy").scrollTo("RETIRE FROM MUSIC").tap("RETIRE FROM MUSIC").wait(1000);
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM hall"), 0);
    player.tap("FOR SURE? TAP AGAIN").wait();
    player.tap("TAKE A BOW").wait();
    EXPECT_EQ(player.scene(), "legacy");
    EXPECT_FALSE(player.sees("RETIRE FROM MUSIC"));
    EXPECT_EQ(player.tap("back").wait().scene(), "halloffame");
    EXPECT_EQ(player.tap("back").wait().scene(), "menu") << "nothing leads back into the career";
    EXPECT_EQ(player.tap("RETIRED").wait().scene(), "halloffame");
    std::string uid = db.value<std::string>("SELECT uid FROM hall");
    db.exec("UPDATE data SET cash = -1500");
    ASSERT_TRUE(store::retire(db, 1));
    EXPECT_EQ(store::hall(db).size(), 1u);
    EXPECT_EQ(store::hall(db)[0].uid, uid);
    EXPECT_NE(store::hall(db)[0].figures.find(";CASH=-1500;"), std::string::npos);
    EXPECT_NE(store::epilogue(store::hall(db)[0]).find("$1,500 are still to be paid back"), std::string::npos);

    db.exec("INSERT INTO hall (who, name, score, tier, year, week, uid, submitted) VALUES "
            "(0, 'Old Star', 300, 'STAR', 1999, 1, 'a', 0), (0, 'Older Star', 300, 'STAR', 1989, 1, 'b', 0)");
    EXPECT_EQ(store::hall(db)[0].name, "Older Star");
    EXPECT_EQ(ending::pending(db)[0].name, "Old Star");
    ending::settle(db, 299);
    EXPECT_EQ(ending::pending(db).size(), 2u);
    ending::settle(db, 300);
    EXPECT_TRUE(ending::pending(db).empty());

    EXPECT_TRUE(ending::deleteSave(db, 1));
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM hall WHERE who = 0"), 3);
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM data"), 0);
}

TEST(Legacy, TellsALifeWithoutMusicByWhatItWas) {
    CareerPlayer player(2015);
    db::Connection& db = player.save();
    db.exec("UPDATE data SET year = 2026, week = 1, cash = 275373");
    db.exec("UPDATE actor_career SET credits = 17, active = 1");
    db.exec("INSERT INTO actor_contract (who, kind, size, title, phase, release, reviews) VALUES "
            "(1, 'film', 'LEAD', 'Paper Storm', 'done', 2025 * 48 + 9, 71), "
            "(1, 'film', 'CAMEO', 'Mild Weather', 'done', 2025 * 48 + 48, 60)");
    EXPECT_NE(wiki::article::lead(wiki::article::facts(db, 1)).find("played 17 roles"), std::string::npos);
    db.exec("UPDATE criminal_career SET crimes = 30, arrests = 2");
    db.exec("INSERT OR REPLACE INTO criminal_year (who, year, crimes, arrests) "
            "VALUES (1, 2024, 23, 2), (1, 2025, 30, 2)");
    player.enter("yearreview");
    EXPECT_TRUE(player.sees("Rank: Street Rookie. 7 jobs went well, and 0 arrests followed."));
    EXPECT_TRUE(player.sees("2 roles came out. The critics liked \"Paper Storm\" best."));
    player.enter("legacy");
    EXPECT_TRUE(player.sees("FILM AND TV ROLES") && !player.sees("STREAMS"));
    ASSERT_TRUE(store::retire(db, 1));
    std::string told = store::epilogue(store::hall(db)[0]);
    EXPECT_NE(told.find("17 roles are on film"), std::string::npos) << told;
    EXPECT_EQ(told.find("song came out"), std::string::npos) << told;
    db.exec("UPDATE data SET jail = 2, deathyear = 2025");
    ASSERT_TRUE(store::retire(db, 1));
    EXPECT_NE(store::epilogue(store::hall(db)[0])
                  .find("at the age of " + std::to_string(player.number("SELECT 2025 - birth FROM data"))),
              std::string::npos);
    EXPECT_EQ(career::chapters(db, 1, 2025).size(), 3u) << "the roles, the jobs, and the farewell";
}

TEST(Legacy, OfTheSandboxNeverWaitsForTheLeaderboard) {
    Career career(2015);
    career.open();
    sandbox::schema::mark(career.db, career.who);
    ASSERT_TRUE(store::retire(career.db, career.who));
    EXPECT_TRUE(ending::pending(career.db).empty());
}

TEST(Chapters, BeginWithAReasonAndGoOnWithoutAnAnswer) {
    EXPECT_TRUE(model::eligible({.weeksPlayed = 23}).empty());
    EXPECT_EQ(model::eligible({.fameTier = 9, .weeksPlayed = 24, .peakOverLast = 2}),
              (std::vector<std::string>{"underdog", "comeback"}));
    EXPECT_EQ(model::eligible({.fameTier = 13, .weeksPlayed = 24, .peakOverLast = 9}).size(), 1u);
    EXPECT_EQ(model::describe({.popularity = 2, .cash = -1, .stress = -3}), "+2 POPULARITY, -CASH, -3 STRESS");

    Career career(2015);
    career.open();
    db::Connection& db = career.db;
    saga::schema::enabled = true;
    int now = week::state::stored(db, 1).abs();
    db.exec("INSERT INTO arc (who, id, kind, beat, state, startedAbs, openedAbs, answeredAbs, choices) "
            "VALUES (1, NULL, 'rising', 2, 'open', ?1, ?1, 0, '1')",
            now);
    week::weeks(db, 1, 4);
    EXPECT_TRUE(store::arc(db, 1)->open);
    week::weeks(db, 1, 1);
    EXPECT_FALSE(store::arc(db, 1)->open);
    EXPECT_EQ(db.value<int>("SELECT COUNT(*) FROM noti WHERE message = 'You let it slide: STAY HUMBLE (THE RISE)'"),
              1);
    week::weeks(db, 1, 4);
    EXPECT_EQ(store::arc(db, 1)->beat, 3);
    EXPECT_EQ(store::arc(db, 1)->past, (std::vector<std::string>{"DO THE COVER", "STAY HUMBLE"}));

    db.exec("UPDATE data SET cash = 700");
    store::apply(db, 1, {.cash = -1});
    EXPECT_EQ(career::record(db, 1).cash, 0);
    EXPECT_TRUE(store::choose(db, 1, 1));
    EXPECT_FALSE(store::choose(db, 1, 1));
    week::weeks(db, 1, 4);
    EXPECT_FALSE(store::arc(db, 1));
    saga::schema::enabled = false;
}
