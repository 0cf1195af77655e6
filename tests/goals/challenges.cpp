// Seasons, and the challenges of a month and of a real day.
#include "career.h"
#include "career/week/advance.h"
#include "career_player.h"
#include "core/numbers.h"
#include "progress/liveops/daily.h"
#include "progress/liveops/store.h"

using namespace game;
using namespace liveops;

TEST(Challenges, FollowEachOtherInTheirOrder) {
    std::string weekly, before, daily;
    for (int k = 0; k < 7; k++) {
        auto offline = [](const model::Challenge& challenge) { return !challenge.online; };
        weekly += model::pick(4 * k + 1)->key + std::string(" ");
        before += model::pick(4 * k + 1, offline)->key + std::string(" ");
        daily += k < 5 ? model::pickDaily(k)->key + std::string(" ") : "";
    }
    EXPECT_EQ(weekly, "followers video album streams fans song cash ");
    EXPECT_EQ(before, "streams video album streams fans song cash ");
    EXPECT_EQ(daily, "record single video feat album ");

    const model::Challenge &song = *model::weekly("song"), &cash = *model::weekly("cash");
    EXPECT_EQ(model::progress(song, 3, 4), 1);
    EXPECT_EQ(model::progress(cash, -50, 1), 1);
    EXPECT_EQ(model::progress(cash, -50, -1), 0);
    EXPECT_NEAR(model::progress(cash, 1000, 1025), 0.5, 1e-9);
}

TEST(Challenges, SeasonsLiftTheirGenres) {
    Career career(2015);
    career.open();
    auto trends = [&](int week) {
        career.db.exec("UPDATE data SET week = ?", week);
        std::string all;
        for (const auto& trend : store::trends(career.db, career.who))
            all += trend.genre + functions::plain(trend.mult) + " ";
        return all;
    };
    EXPECT_EQ(trends(4), "");
    EXPECT_EQ(trends(17), "Pop1.08 Hip-Hop1.05 ");
    EXPECT_EQ(trends(48), "Hip-Hop1.07 Pop1.07 Rock1.07 Country1.07 Metal1.07 Jazz1.07 ");
}

TEST(Challenges, OfAMonthAreDoneOrMissed) {
    Career career(2015);
    career.open();
    auto weeks = [&](int count) { week::weeks(career.db, career.who, count); };
    auto states = [&] {
        std::string all;
        for (const std::string& state :
             career.db.rows<std::string>("SELECT state FROM weekly_challenge ORDER BY id"))
            all += state + " ";
        return all;
    };
    weeks(1);
    auto first = store::current(career.db, career.who);
    ASSERT_TRUE(first);
    EXPECT_EQ(first->weeksLeft, 3);
    weeks(3);
    EXPECT_EQ(states(), "open ");
    weeks(1);
    EXPECT_EQ(states(), "missed open ");

    career.db.exec("UPDATE weekly_challenge SET key = 'cash', startValue = 1 WHERE state = 'open'");
    career.db.exec("UPDATE data SET cash = 90000");
    weeks(1);
    EXPECT_EQ(states(), "missed done ");
    EXPECT_FALSE(store::current(career.db, career.who));
    EXPECT_EQ(career.db.value<int>("SELECT COUNT(*) FROM noti WHERE message LIKE 'Challenge complete:%'"), 1);
    for (auto [told, times] :
         {std::pair("A new challenge: %", 2), {"Challenge missed: %", 1}, {"Challenge complete: %", 1}})
        EXPECT_EQ(career.db.value<int>("SELECT COUNT(*) FROM news WHERE kind = 'goal' AND headline LIKE ?", told),
                  times)
            << told;
}

TEST(Challenges, SkipOnlyWhatCannotBeDoneAtAll) {
    Career career(2015);
    career.open();
    db::Connection& db = career.db;
    auto possible = [&] {
        std::string all;
        for (const char* key : {"song", "followers", "cash"})
            if (store::possible(db, career.who, *model::weekly(key))) all += key + std::string(" ");
        return all;
    };
    EXPECT_EQ(possible(), "song followers cash ");
    db.exec("UPDATE data SET year = 1980");
    EXPECT_EQ(possible(), "song cash ");
    db.exec("UPDATE data SET year = 2015, jail = 1");
    EXPECT_EQ(possible(), "followers cash ");
    daily::tick(db, career.who);
    EXPECT_FALSE(store::daily(db, career.who));
    db.exec("UPDATE data SET jail = 2");
    EXPECT_EQ(possible(), "");
}

TEST(Challenges, OfADayPayAtOnceAndMakeAStreak) {
    CareerPlayer player(2015);
    db::Connection& db = player.save();
    int64_t today = model::today();
    auto cash = [&] { return player.number("SELECT cash FROM data"); };
    // Yesterday was the sixth day in a row.
    db.exec("DELETE FROM daily_challenge");
    db.exec("INSERT INTO daily_challenge (who, id, key, irlDay, startValue, streak, state) "
            "VALUES (1, NULL, 'album', ?, 0, 6, 'done')",
            today - 1);
    player.enter("home");
    auto challenge = store::daily(db, 1);
    ASSERT_TRUE(challenge);
    EXPECT_EQ(challenge->streak, 7);

    db.exec("UPDATE daily_challenge SET key = 'single' WHERE state = 'open'");
    int64_t before = cash();
    daily::award(db, 1);
    EXPECT_EQ(cash(), before);
    db.exec("INSERT INTO songs (who, title, released, album, feat1) VALUES (1, 'A', 1, 1, '-')");
    daily::award(db, 1);
    daily::award(db, 1);
    EXPECT_EQ(cash(), before + 500 + 3500);
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM noti WHERE message = 'Day streak: 7 day streak! Bonus: $3500'"),
              1);

    db.exec("UPDATE daily_challenge SET irlDay = irlDay - 2, state = 'open'"); // a day without a look at HOME
    player.enter("home");
    EXPECT_EQ(store::daily(db, 1)->streak, 1);
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM daily_challenge WHERE state = 'missed'"), 2);
}
