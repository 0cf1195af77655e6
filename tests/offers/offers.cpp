// Offers, side jobs, the fight and the two tabs around them, as their player sees them.
#include "career/boot.h"
#include "career/week/advance.h"
#include "career_player.h"
#include "lived.h"
#include "week/internet/store.h"
#include "week/studio/jobs.h"
#include "week/studio/store.h"
#include "world/world/store.h"

using namespace game;

static const Lived festival({.rows = "INSERT INTO ava_actions (who, type, x1, x2, x3) "
                                     "VALUES (1, 21, 6480, 0, 30)"});

namespace {

struct Offers : testing::Test {
    CareerPlayer player{2010};
    db::Connection& db = player.save();
    int who = globals.Who;

    Offers() {
        db.exec("DELETE FROM ava_actions");
        db.exec("UPDATE data SET cash = 50000, popularity = 40, weekpoints = 50");
    }
    void offer(int type, int64_t money, int number, int energy, int day = 0) {
        db.exec("INSERT INTO ava_actions (who, type, x1, x2, x3) "
                "VALUES (?, ?, ?, ?, ?)",
                who, type, money, number, energy);
        if (day > 0) db.exec("INSERT INTO action_slot (who, type, day) VALUES (?, ?, ?)", who, type, day);
    }
    // Quicker than any change of screen.
    void tapTwice(const std::string& text) {
        auto seen = engine::script::find(text);
        ASSERT_TRUE(seen) << text;
        for (int i = 0; i < 2; i++) {
            engine::script::down(seen->x + seen->width / 2, seen->y + seen->height / 2);
            engine::script::up(seen->x + seen->width / 2, seen->y + seen->height / 2);
        }
        player.wait();
    }
    std::string state() { // cash, energy, popularity
        return db.value<std::string>("SELECT cash || ' ' || weekpoints || ' ' || popularity FROM data");
    }
    bool before(const std::string& first, const std::string& second) {
        std::string all = player.texts();
        size_t a = all.find(first), b = all.find(second);
        return a != std::string::npos && b != std::string::npos && a < b;
    }
};

} // namespace

TEST_F(Offers, AreListedByKindAndDay) {
    EXPECT_TRUE(player.enter("ava_actions").sees("No actions this week"));
    EXPECT_FALSE(player.sees("available this week"));

    offer(22, 600, 6, 20, 7);
    offer(6, 1000, 4, 25, 3);
    offer(37, 2500, 55, 15, 4);
    offer(33, 0, 20, 5, 2);
    offer(11, 15'000, 6, 0, 6);
    player.enter("ava_actions");
    EXPECT_TRUE(player.sees("5 available this week"));
    EXPECT_TRUE(before("CONCERT", "CLUB DJ SET") && before("MEME CHALLENGE", "BILLBOARD"));
    for (const char* text :
         {"Wed · 25 energy", "Sun · 20 energy · 6% risk", "Stake $2,500", "-$15,000", "Tue · 5 energy"})
        EXPECT_TRUE(player.sees(text)) << text;

    career::boot::ensureFeatures(db, who); // the career is opened again
    player.enter("ava_actions");
    EXPECT_FALSE(player.sees("Wed"));
    EXPECT_TRUE(player.sees("25 energy"));

    offer(18, 0, 0, 0, 1);
    player.enter("ava_actions").tap("PAROLE HEARING");
    EXPECT_EQ(player.scene(), "parole");
}

TEST_F(Offers, PayOnceHoweverOftenTheyAreTapped) {
    offer(21, 6480, 0, 30);
    player.enter("ava_actions").tap("FESTIVAL SLOT").wait();
    tapTwice("DO IT");
    EXPECT_EQ(player.scene(), "ava_actions");
    EXPECT_TRUE(player.sees("Done: +$6,480, popularity +3%."));
    EXPECT_EQ(state(), "56480 20 41.2");
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM noti WHERE message LIKE 'Done: %'"), 1);

    offer(7, 30'000, 0, 15);
    player.enter("action", {{"type", 7}});
    tapTwice("DO IT");
    EXPECT_EQ(player.scene(), "home");
    EXPECT_EQ(state(), "86480 5 46.2");

    EXPECT_EQ(player.enter("action", {{"type", 7}}).scene(), "ava_actions"); // it is gone
}

TEST_F(Offers, SayOnHomeWhatTheyBrought) {
    offer(5, 1500, 0, 15);
    player.enter("action", {{"type", 5}}).tap("DO IT").wait(700);
    EXPECT_EQ(player.scene(), "home");
    EXPECT_TRUE(player.sees("+$1,500"));
}

TEST_F(Offers, BailIsToldOfOnHome) {
    for (bool paid : {false, true}) {
        db.exec("UPDATE data SET jail = 1, out = 205");
        offer(9, 30'000, 0, 20);
        scriptChance({paid ? 0.3 : 0.2}); // a quarter are refused
        player.enter("action", {{"type", 9}}).tap("DO IT").wait();
        EXPECT_EQ(player.scene(), "home");
        EXPECT_TRUE(player.sees(paid ? "Bail is paid. You are free next week" : "The judge has refused your bail"));
        EXPECT_EQ(player.sees("You are in prison (weeks left: 205)"), !paid);
    }
}

TEST_F(Offers, RefuseWithoutEnergyOrCashAndCanBeSkipped) {
    struct {
        int type;
        int64_t money;
        int energy;
    } cases[] = {{21, 6480, 60}, {39, 60'000, 0}, {4, 900, 55}, {13, 75'000, 0}};
    for (auto& each : cases) {
        offer(each.type, each.money, 0, each.energy);
        player.enter("action", {{"type", each.type}}).tap("DO IT").wait();
        EXPECT_EQ(player.scene(), "action") << each.type;
        EXPECT_EQ(state(), "50000 50 40") << each.type;
        player.tap("SKIP THIS OFFER").wait();
        EXPECT_TRUE(player.sees("No actions this week")) << each.type;
    }
    offer(8, 30'000, 0, 85); // the training begins next week
    player.enter("action", {{"type", 8}}).tap("DO IT").wait();
    EXPECT_EQ(db.value<std::string>("SELECT jobID || ' ' || jobCash || ' ' || jobWP || ' ' || jobWeeks FROM data"),
              "88 30000 85 12");
    EXPECT_EQ(state(), "50000 50 48");
    EXPECT_TRUE(player.enter("studio").sees("Weeks to fight: 12"));
}

TEST_F(Offers, AskForATargetWhereOneIsNeeded) {
    db.exec("UPDATE criminal_career SET active = 1, xp = 700");
    offer(19, 4'000'000, 0, 20);
    db.exec("DELETE FROM rappers");
    player.enter("action", {{"type", 19}}).tap("DO IT");
    EXPECT_TRUE(player.sees("No artists available to target") && player.sees("98%"));
    db.exec("INSERT INTO rappers (who, name) VALUES (?, 'K. Strand'), (?, 'Mona Vale')", who, who);
    player.wait().tap("DO IT").tap("close.png");
    EXPECT_EQ(state(), "50000 50 40");
    scriptChance({0.999}); // luck, for once
    player.tap("DO IT").tap("Mona Vale").wait();
    EXPECT_EQ(state(), "4050000 30 40");
    EXPECT_EQ(db.value<std::string>("SELECT group_concat(name) FROM rappers"), "K. Strand");
}

TEST(SideJobs, AskForWhatTheySay) {
    using namespace studio::jobs;
    struct {
        int id;
        JobFacts facts;
        const char* refusal;
    } cases[] = {{1, {.jail = 1}, "Not from prison"},
                 {1, {}, ""},
                 {26, {.popularity = 50}, "YOU NEED A VEHICLE"},
                 {26, {.popularity = 9, .vehicles = 1}, "Needs popularity 10"},
                 {36, {.popularity = 85}, ""},
                 {32, {.prod = 39}, "Needs production 40"},
                 {38, {.instagramFollowers = 4999}, "Needs 5,000 InstaGraph followers"}};
    for (auto& each : cases) EXPECT_EQ(check(each.id, each.facts), each.refusal) << each.id;
    EXPECT_EQ(needsText(26), "a vehicle, popularity 10");
    EXPECT_EQ(needsText(37), "1,000 UTube subscribers");
    EXPECT_EQ(needsText(1), "");
}

TEST_F(Offers, SideJobsAreFilteredTakenAndShown) {
    player.enter("studio").tap("WORK").wait();
    EXPECT_TRUE(before("BRAND AMBASSADOR", "TALENT SHOW JUDGE")); // by pay, also those that can't be taken yet
    player.tap("On the road").wait();
    EXPECT_TRUE(before("TOUR BUS DRIVER", "MECHANIC") && player.sees("YOU NEED A VEHICLE"));
    player.tap("Only jobs I can take").wait();
    EXPECT_TRUE(player.sees("No job you can take here yet."));
    player.tap("Everyday").wait().scrollTo("Scrub pots in a busy kitchen.");
    auto card = engine::script::find("Scrub pots in a busy kitchen.", 1, false);
    player.tap(160, card->y + 76).wait();
    EXPECT_EQ(player.scene(), "studio");
    EXPECT_TRUE(player.sees("DISHWASHER") && player.sees("$200/week · 0/2"));
    EXPECT_EQ(state(), "50000 50 40"); // pay and energy come with the weeks
    EXPECT_TRUE(player.enter("job").sees("0/2 weeks"));

    db.exec("UPDATE data SET jobID = 0, jail = 1");
    player.enter("studio");
    EXPECT_FALSE(engine::script::find("START")); // no tours from prison
    EXPECT_TRUE(player.tap("WORK").wait().sees("0 you can take") && player.sees("NOT FROM PRISON"));
}

TEST_F(Offers, TheMoneyTabCountsPossessionsAndDeliveredReleases) {
    db.exec("UPDATE vehicles SET bought = 1 WHERE id = 1");
    db.exec("INSERT INTO labels (who, id, now, name, lp, ep, singles, weeks) VALUES (?, 7, 1, 'Loud', 2, 1, 3, 42)",
            who);
    db.exec("INSERT INTO albums (who, id, type, label) VALUES (?1, 5, 2, 7), (?1, 6, 3, 7), (?1, 8, 1, 6)", who);
    db.exec("INSERT INTO songs (who, album, label) VALUES (?1, 1, 7), (?1, 5, 7)", who);
    auto contract = studio::store::contract(db, who).value();
    EXPECT_EQ(contract.lpDone * 100 + contract.epDone * 10 + contract.singlesDone, 101);
    player.enter("studio");
    EXPECT_TRUE(player.sees("Loud · 42 weeks") && player.sees("1/2") && player.sees("0/1") && player.sees("1/3"));
    EXPECT_EQ(studio::store::possessions(db, who, "vehicles").owned, 1);

    db.exec("INSERT INTO tours (who, id, name, weeksLeft) VALUES (?, 4, 'Far Away', 106)", who);
    db.exec("UPDATE data SET jobID = 104, jobWeeks = 4");
    EXPECT_EQ(studio::store::work(db, who)->progress, "2/6");
    db.exec("DELETE FROM tours");
    EXPECT_EQ(studio::store::work(db, who)->progress, "4 weeks");
}

TEST_F(Offers, TheInternetTabShowsTheBestPlaces) {
    using charts::data::Kind;
    EXPECT_FALSE(internet::store::best(db, who, Kind::SONGS));
    db.exec("DELETE FROM hot");
    for (int place = 1; place <= 100; place++)
        db.exec("INSERT INTO hot (who, id, score) "
                "VALUES (?, ?, ?)",
                who, 1'000'000 + place, 1'000'000 - 9000 * place);
    db.exec("INSERT INTO songs (who, id, title, feat1, feat2, feat3, released, album) VALUES "
            "(?1, 900, 'Night Bus', 'Mona Vale', '-', '-', 2, 1), (?1, 901, 'Low', '-', '-', '-', 1, 1)",
            who);
    db.exec("INSERT INTO hot (who, id, score) VALUES (?1, 901, 50), (?1, 900, 675500)", who);
    auto best = internet::store::best(db, who, Kind::SONGS).value();
    EXPECT_EQ(best.position, 37);
    EXPECT_EQ(best.artist, "Mona Vale, " + career::record(db, who).name); // a guest on another's song
    EXPECT_EQ(best.cover, "single900.jpg");
    EXPECT_TRUE(player.enter("actions").sees("Night Bus") && player.sees("37"));
    db.exec("DELETE FROM hot WHERE id = 900");
    EXPECT_FALSE(internet::store::best(db, who, Kind::SONGS)); // the other stands below the hundred

    world::store::setHome(db, who, "gb");
    db.exec("DELETE FROM world_chart");
    db.exec("INSERT INTO world_chart (who, country, kind, rank, id, score, last) "
            "VALUES (?1, 'fr', 'songs', 2, 901, 50, 0), (?1, 'gb', 'songs', 7, 901, 50, 0)",
            who);
    best = internet::store::best(db, who, Kind::SONGS).value();
    EXPECT_EQ(best.position, 7);
    EXPECT_TRUE(player.enter("actions").sees("UNITED KINGDOM TOP 50") &&
                player.sees("UNITED KINGDOM TOP 20 ALBUMS"));
}

TEST_F(Offers, TwelveWeeksOfTrainingEndInTheFight) {
    offer(8, 30'000, 0, 85);
    player.enter("action", {{"type", 8}}).tap("DO IT").wait();
    int weeks = 0;
    while (player.scene() == "home" && weeks < 20) {
        player.tap("WEEK +1").wait();
        if (player.sees("Not now")) player.tap("Not now").wait(); // asked for a rating
        while (engine::scenes::overlayOpen()) {                   // shows and ceremonies lie over the summary
            engine::scenes::closeOverlay();
            player.wait();
        }
        player.tap("OK").wait();
        weeks++;
    }
    EXPECT_EQ(player.scene(), "fight");
    EXPECT_EQ(weeks, 12);
}

TEST_F(Offers, AFightRunsItsTimeAndPaysOnce) {
    EXPECT_EQ(player.enter("fight").scene(), "home"); // without a training
    struct {
        double won, method, seconds;
        const char *result, *line;
    } cases[] = {{0, 0.5, 0.35, "YOU WON THE FIGHT", "KO · ROUND 2, 00:00"},
                 {0.9, 0.9, 0.99, "YOU LOST THE FIGHT", "SUBMISSION · ROUND 3,  3:20"},
                 {0.9, 0.1, 0, "YOU LOST THE FIGHT", "DECISION · ROUND 3,  5:00"}};
    for (auto& each : cases) {
        db.exec("UPDATE data SET cash = 0, jobID = 88, jobCash = 30000, jobWP = 85, jobWeeks = 1");
        scriptChance({each.won, each.method, each.seconds});
        player.enter("fight").tap("START").wait(1000);
        EXPECT_TRUE(player.sees(" 4:10")) << player.texts();
        EXPECT_EQ(player.number("SELECT cash FROM data"), 0);
        player.wait(21'000);
        EXPECT_TRUE(player.sees(each.result) && player.sees(each.line)) << player.texts();
        EXPECT_TRUE(player.sees("$30,000"));
        EXPECT_EQ(player.number("SELECT cash + jobID + jobWeeks FROM data"), 30'000);
        tapTwice("TAKE THE PAYOUT");
        EXPECT_NE(player.scene(), "fight");
        EXPECT_EQ(player.number("SELECT cash FROM data"), 30'000);
    }
}
