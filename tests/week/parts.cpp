// The week's own parts: offers, contracts, requests, prison, upkeep and the summary's OK.
#include "business/wealth/lifestyle.h"
#include "career.h"
#include "career/week/advance.h"
#include "career/week/pipeline.h"
#include "career/week/waiting.h"
#include "core/difficulty/effects.h"
#include "core/scattered.h"
#include "core/time/calendar.h"
#include "music/artist/newcomers.h"
#include "music/artist/store.h"
#include "week/actions/catalog.h"
#include "week/actions/classic.h"
#include "week/actions/describe.h"
#include "week/fight/model.h"
#include "week/info/store.h"

#include <gtest/gtest.h>
#include <set>

using namespace game;
using difficulty::profiles::DifficultyProfile;

struct Parts : testing::Test {
    Career career{2024};
    db::Connection& db = career.db;
    Parts() {
        career.open();
        difficulty::effects::enabled = true;
        career.db.exec("UPDATE data SET cash = 50000, popularity = 40");
    }
    ~Parts() override { difficulty::effects::enabled = false; }
    void week() { week::weeks(db, 1, 1); }
    int64_t number(const std::string& sql) { return db.value<int64_t>(sql); }
    std::string notices() { return db.value<std::string>("SELECT group_concat(message, '|') FROM noti"); }
};

TEST_F(Parts, OffersReplayForTheirWeek) {
    WeekState state = week::state::load(db, 1);
    state.week = 10;
    state.fameTier = 10;
    auto text = [](const std::vector<actions::WeeklyOffer>& offers) {
        std::string text;
        for (const auto& o : offers)
            text += std::to_string(o.type) + ":" + std::to_string(o.cash) + ":" + std::to_string(o.risk) + ":" +
                    std::to_string(o.energy) + ":" + std::to_string(o.day) + " ";
        return text;
    };
    ChartRandom first(97'912), second(97'912), third(97'913);
    EXPECT_EQ(text(actions::catalog::offers(state, 10, first)), "24:3600:0:10:6 ");
    EXPECT_EQ(text(actions::catalog::offers(state, 60, second)), "24:3600:0:10:6 43:20000:0:30:7 37:2500:55:15:7 ");
    EXPECT_EQ(text(actions::catalog::offers(state, 10, third)), "23:3240:0:25:3 35:0:30:10:4 ");
    EXPECT_EQ(text(actions::catalog::forWeek(db, 1, state)), text(actions::catalog::forWeek(db, 1, state)));
    state.jail = 1;
    EXPECT_TRUE(actions::catalog::forWeek(db, 1, state).empty());
}

// Seeds of neighbouring weeks give nearly the same first number: what rests on it would come in streaks of years.
TEST_F(Parts, ChanceIsSpreadOverFiftyYears) {
    constexpr int WEEKS = 50 * 48;
    auto longest = [](auto happens) { // weeks in a row in which it does, or doesn't
        int most = 0, run = 0;
        bool last = false;
        for (int week = 0; week < WEEKS; week++) {
            bool now = happens(week);
            run = now == last ? run + 1 : 1;
            last = now;
            most = std::max(most, run);
        }
        return most;
    };
    for (int step : {1, 17, 31, 59, 97, 7919, 104'729}) // a week, as features count it into their seeds
        EXPECT_LT(longest([&](int week) { return scattered(95'000 + week * step).fraction() < 0.5; }), 24) << step;

    WeekState state = week::state::load(db, 1);
    state.fameTier = 10;
    EXPECT_LT(longest([&](int week) {
                  state.year = 1980 + week / 48;
                  state.week = week % 48 + 1;
                  auto offers = actions::catalog::forWeek(db, 1, state);
                  return offers.size() > 1;
              }),
              48);

    std::set<int> gaps; // of newcomers, which once came like clockwork
    int before = 0;
    for (int week = 0; week < WEEKS; week++) {
        db.exec("DELETE FROM artist_origin");
        db.exec("UPDATE data SET year = ?, week = ?", 1980 + week / 48, week % 48 + 1);
        if (artist::newcomers::weekly(db, 1) == 0) continue;
        gaps.insert(week - before);
        before = week;
    }
    EXPECT_GT(gaps.size(), 6u);
}

TEST_F(Parts, AWeekBringsOffersOfEachTypeOnce) {
    for (int i = 0; i < 30; i++) {
        week();
        EXPECT_EQ(number("SELECT COUNT(*) FROM ava_actions"),
                  number("SELECT COUNT(DISTINCT type) FROM ava_actions"));
        EXPECT_EQ(number("SELECT COUNT(*) FROM ava_actions"),
                  number("SELECT COUNT(*) FROM action_slot WHERE day BETWEEN 1 AND 7"));
    }
    db.exec("UPDATE data SET jail = 1, out = 13");
    week();
    EXPECT_EQ(db.value<std::string>("SELECT group_concat(type || ':' || x1) FROM ava_actions"), "9:160000,20:0");
}

TEST_F(Parts, TakenOffersPayOnceOrNotAtAll) {
    using namespace actions;
    auto offer = [&](int type, int64_t money, int risk, int energy) {
        db.exec("DELETE FROM ava_actions");
        db.exec("UPDATE data SET cash = 50000, popularity = 40, weekpoints = 50");
        db.exec("INSERT INTO ava_actions (who, type, x1, x2, x3) "
                "VALUES (1, ?, ?, ?, ?)",
                type, money, risk, energy);
    };
    offer(38, 100'000, 30, 10);
    EXPECT_EQ(catalog::run(db, 1, 38, 0.05).message, "It went wrong: popularity -10%, -$50,000.");
    EXPECT_EQ(number("SELECT cash FROM data"), 100'000);
    EXPECT_FALSE(catalog::run(db, 1, 38, 0.05));

    offer(21, 6480, 0, 60);
    EXPECT_EQ(catalog::run(db, 1, 21).lack, Outcome::Lack::ENERGY);
    offer(21, 6480, 0, 30);
    EXPECT_EQ(catalog::run(db, 1, 21).message, "Done: +$6,480, popularity +3%.");
    EXPECT_EQ(db.value<double>("SELECT popularity FROM data"), 41.2);
    offer(33, 0, 20, 5);
    EXPECT_EQ(catalog::run(db, 1, 33, 0.1).message, "It went viral! popularity +8%.");
    offer(39, 60'000, 0, 0);
    EXPECT_EQ(catalog::run(db, 1, 39).lack, Outcome::Lack::CASH);
    offer(39, 15'000, 0, 0);
    EXPECT_EQ(catalog::run(db, 1, 39).message, "Done: popularity -1%, energy +40, stress -30.");
    EXPECT_EQ(number("SELECT weekpoints FROM data"), 90);
    offer(32, 0, 0, 45);
    catalog::run(db, 1, 32);
    EXPECT_EQ(number("SELECT subs FROM data"), 2000);
    offer(37, 10'000, 55, 15);
    EXPECT_EQ(catalog::run(db, 1, 37, 0.1).message, "The house won. -$10,000.");

    offer(6, 30'000, 3, 25);
    EXPECT_EQ(classic::take(db, 1, 6).scene, "home");
    EXPECT_FALSE(classic::take(db, 1, 6));
    EXPECT_EQ(number("SELECT cash + popularity + weekpoints FROM data"), 80'000 + 45 + 25);
    offer(2, 500, 50, 5);
    EXPECT_EQ(classic::take(db, 1, 2).scene, "criminalcareer"); // for those who have one
    offer(2, 500, 50, 5);
    db.exec("UPDATE criminal_career SET active = 1, xp = 700");
    scriptChance({0.1, 0.1});
    classic::Taken arrest = classic::take(db, 1, 2);
    EXPECT_EQ(arrest.scene, "court");
    EXPECT_EQ(arrest.risk, 50);
    EXPECT_EQ(number("SELECT cash + weekpoints FROM data"), 50'045);
    offer(19, 4'000'000, 98, 20);
    EXPECT_TRUE(classic::take(db, 1, 19).needsTarget);
}

TEST(OfferTexts, SayWhatTheyBring) {
    using actions::describe;
    EXPECT_EQ(describe(37, 2500, 55, 15).reward, "Stake $2,500");
    EXPECT_EQ(describe(37, 2500, 55, 15).lines[0], "45% to win $5,000");
    EXPECT_EQ(describe(33, 0, 20, 5).risk, std::nullopt); // a chance, not a risk
    EXPECT_EQ(describe(33, 0, 20, 5).lines[0], "20% chance it goes viral");
    EXPECT_TRUE(describe(6, 1000, 4, 25).text.ends_with(" London."));
    size_t germany = size_t(world::catalog::indexOf("de"));
    EXPECT_TRUE(describe(6, 1000, 4, 25, false, 0, germany).text.ends_with(" Cologne.")); // home's clubs
    EXPECT_EQ(describe(9, 160'000, 0, 20).reward, "-$160,000");
    EXPECT_EQ(describe(8, 9000, 0, 85).lines[0], "Training takes 12 weeks (85 energy / week)");
    for (int type = 2; type <= 43; type++) {
        auto card = describe(type, 1, 1, 1);
        EXPECT_TRUE(card.name.size() > 2 && card.title.size() > 2 && !card.reward.empty()) << type;
    }
}

TEST_F(Parts, ALabelContractEndsWithItsFine) {
    db.exec("INSERT INTO labels (who, now, name, lp, ep, singles, weeks, fine) VALUES (1, 1, 'Loud', 0, 0, 1, 2, "
            "10000)");
    week();
    EXPECT_NE(notices().find("contract: 1"), std::string::npos);
    week();
    EXPECT_NE(notices().find("Fine of $10K"), std::string::npos);
    EXPECT_EQ(number("SELECT amount FROM week_money WHERE line = 'LABEL FINE'"), 10'000);
    EXPECT_EQ(number("SELECT now + weeks FROM labels"), 0);

    db.exec("INSERT INTO labels (who, now, name, lp, ep, singles, weeks, fine) VALUES (1, 1, 'Kept', 0, 0, 0, 1, "
            "10000)");
    week();
    EXPECT_NE(notices().find("You've fulfilled your contract"), std::string::npos) << notices();
    EXPECT_EQ(notices().find("terminated"), std::string::npos);
}

TEST_F(Parts, GuestVersesPremiereAndPrisonersAreReleased) {
    db.exec("INSERT INTO songs (who, title, released) VALUES (1, 'Far', 7), (1, 'Near', 3), (1, 'Soon', 4)");
    db.exec("UPDATE data SET jail = 1, out = 1, popularity = 95");
    week();
    EXPECT_NE(
        notices().find(
            "Out now, with a verse of yours: \"Near\"|Weeks until your verses come out: Soon (1), Far (4)|You are free again"),
        std::string::npos)
        << notices();
    EXPECT_EQ(db.value<std::string>("SELECT group_concat(released) FROM (SELECT released FROM songs ORDER BY id)"),
              "6,2,3");
    EXPECT_EQ(number("SELECT jail FROM data"), 0);
    EXPECT_LE(number("SELECT popularity FROM data"), 100);
}

TEST_F(Parts, ActiveArtistsAskForVersesBeforeThoseToCome) {
    Career early(1975);
    db::Connection& db = early.db;
    for (const char* name : {"Ivy Penrose", "Otis Vance"})
        db.exec("INSERT INTO rappers (who, name, minBuzz, price, relationship, songs, selected, reach) VALUES (1, "
                "?, 13, "
                "1000, 60, 1, 0, 1)",
                name);
    early.open();
    db.exec("UPDATE npc_era SET debut = 1999 WHERE artist IN (SELECT id FROM npc_artist WHERE rapper > 0)");
    auto artist = db.value<int64_t>("SELECT id FROM npc_artist WHERE name = 'Otis Vance'");
    WeekState state = week::state::load(db, 1);
    state.fameTier = 1;
    auto asks = [&] {
        db.exec("DELETE FROM requests");
        for (int i = 0; i < 5; i++)
            for (week::pipeline::Step& step : week::pipeline::new_(db, 1, state).steps)
                if (step.name == "requests and premieres") step.run();
        return db.value<std::string>("SELECT group_concat(DISTINCT name) FROM requests");
    };
    EXPECT_NE(asks(), "") << "where nobody has begun yet, those to come ask";
    db.exec("UPDATE npc_era SET debut = 1970 WHERE artist = ?", artist);
    EXPECT_EQ(asks(), "Otis Vance");
    db.exec("UPDATE rappers SET relationship = 12 WHERE name = 'Otis Vance'");
    EXPECT_NE(asks().find("Otis Vance"), std::string::npos) << "who hardly knows the player, but is there";
    db.exec("UPDATE npc_era SET retire = 1975 WHERE artist = ?", artist);
    db.exec("UPDATE rappers SET relationship = 60 WHERE name = 'Otis Vance'");
    db.exec("UPDATE data SET year = 1976, week = 1"); // the week that begins, while the state is the last one's
    EXPECT_EQ(asks().find("Otis Vance"), std::string::npos) << "has just left the stage";

    db.exec("UPDATE artist_profile SET debut = 1970 WHERE artist = ?", artist);
    EXPECT_FALSE(artist::store::view(db, 1, artist)->newcomer);
    db.exec("UPDATE artist_profile SET debut = 1999, bio = 'Since 1999.' WHERE artist = ?", artist);
    EXPECT_EQ(artist::store::view(db, 1, artist)->bio.find("1999"), std::string::npos) << "that year is to come";
}

TEST_F(Parts, RichPeoplePayForIt) {
    EXPECT_EQ(wealth::lifestyle::bill(900'000, 1), 0);
    EXPECT_EQ(wealth::lifestyle::bill(11'000'000, 1), 10'000);
    EXPECT_EQ(wealth::lifestyle::assetTax(30'000'000, 1), 200'000);
    db.exec("UPDATE merch SET bought = 1 WHERE id = 1"); // gain 100, costs 6,400
    db.exec("UPDATE data SET week = 48, cash = 0");
    db.exec("UPDATE houses SET bought = 1, price = 30000000, faxes = 1000 WHERE id = 1");
    week::Advance run(db, 1);
    while (!run.done()) run.step();
    EXPECT_EQ(week::ledger::earned(db, 1, "MERCH"), 520);
    EXPECT_EQ(week::ledger::spent(db, 1, "REAL ESTATE"), 1200);
    EXPECT_EQ(week::ledger::spent(db, 1, "MERCH"), 7680);
    // Worth 30,098,100 less what was paid a moment before; the tax is on the possessions.
    EXPECT_EQ(week::ledger::spent(db, 1, "LIFESTYLE"), 29'089 + 200'981);
    EXPECT_NE(notices().find("ASSET TAX: $200,981"), std::string::npos) << notices();
}

TEST_F(Parts, TheSummaryAppliesTheJobOnce) {
    using namespace info::store;
    db.exec("UPDATE data SET cash = 0, weekpoints = 100, jobID = 5, jobCash = 300, jobWP = 40, jobWeeks = 1");
    Job job = info::store::job(db, 1, 13);
    EXPECT_EQ(week::ledger::total(revenue(db, 1, job)), 300);
    for (int tap = 0; tap < 2; tap++) finish(db, 1, job);
    EXPECT_EQ(db.value<std::string>("SELECT cash || '/' || weekpoints || '/' || jobID FROM data"), "300/60/0");
    EXPECT_NE(notices().find("Your side job is over"), std::string::npos);

    db.exec("UPDATE data SET jobID = 88, jobCash = 9000, jobWP = 85, jobWeeks = 1");
    EXPECT_EQ(finish(db, 1, info::store::job(db, 1, 13)), "fight");
    EXPECT_EQ(number("SELECT weekpoints FROM data"), 0); // 60 were left, the training takes 85
    EXPECT_TRUE(fight::model::pay(db, 1));
    EXPECT_FALSE(fight::model::pay(db, 1));
    EXPECT_EQ(number("SELECT cash FROM data"), 9300);

    db.exec("INSERT INTO tours (who, id, name, weeksLeft, tickets, finished, profit) VALUES (1, 4, 'Far Away', "
            "108, 3, 0, 0)");
    db.exec("UPDATE data SET jobID = 104, jobCash = 1000, jobWP = 10, jobWeeks = 1, popularity = 50");
    scriptChance({0.5}); // 10 of 7 to 13
    job = info::store::job(db, 1, 12);
    EXPECT_EQ(revenue(db, 1, job)[0].label, "Far Away");
    EXPECT_EQ(job.cash, 1000 + 156); // 65% of 400 x 40 x 3% x 50%
    EXPECT_EQ(finish(db, 1, job), "home");
    EXPECT_EQ(db.value<std::string>("SELECT finished || '/' || weeksLeft || '/' || profit FROM tours"),
              "1/24/1156");
}

TEST(Calendar, CountsDaysWeeksAndMonths) {
    using namespace time::calendar;
    EXPECT_EQ(dateText(2015, 5, 3), "3.2.2015");
    EXPECT_EQ(dateText(2020, 48, 7), "28.12.2020");
}

TEST(Fight, EndsWhenItsSecondsAreOver) {
    using namespace fight::model;
    auto end = [](int seconds, Method method) {
        Clock clock;
        for (int tick = 0; tick < seconds * 10; tick++) clock.tick();
        return std::to_string(clock.round) + endText({true, method, seconds}, clock);
    };
    EXPECT_EQ(end(5, Method::KO), "1 4:10");
    EXPECT_EQ(end(6, Method::KO), "200:00");
    EXPECT_EQ(end(16, Method::SUBMISSION), "3 3:20");
    EXPECT_EQ(end(18, Method::DECISION), "3 5:00");
}
