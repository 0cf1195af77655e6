// The streaming services and the distributors: shares, pay, listeners, editors, offers and delays.
#include "career/fee.h"
#include "career/week/ledger.h"
#include "career/week/waiting.h"
#include "core/difficulty/profiles.h"
#include "market.h"
#include "music/distribution/store.h"
#include "music/distribution/week.h"
#include "music/platforms/heard.h"
#include "music/platforms/schema.h"
#include "music/platforms/store.h"
#include "music/platforms/week.h"
#include "music/streams/state.h"

#include <algorithm>
#include <gtest/gtest.h>

using namespace game;
using namespace platforms;
using catalog::AMAZONE, catalog::PEAR, catalog::SOUNDIFY;

TEST(Services, ShareStreamsAndPayForThem) {
    model::Shares shares = model::shares();
    EXPECT_NEAR(shares[SOUNDIFY], 0.5635, 1e-4);
    EXPECT_NEAR(shares[AMAZONE], 0.1782, 1e-4);
    auto split = model::split(1001, shares);
    EXPECT_EQ(split, (catalog::PerService<int64_t>{565, 178, 258}));
    EXPECT_EQ(model::pay(split, model::rates(5, {})), (catalog::PerService<int64_t>{2, 0, 1}));
    EXPECT_EQ(model::split(7, {0.5, 0.5, 0})[SOUNDIFY], 4);
    EXPECT_EQ(model::itemShares(shares, {.exclusive = PEAR})[PEAR], 1);
    EXPECT_EQ(model::rates(5, {}, 1500, 1499)[SOUNDIFY], 0);
    EXPECT_GT(model::rates(5, {}, 1500, 1500)[SOUNDIFY], 0);
}

TEST(Services, CountListeners) {
    int64_t weeks[] = {100, 90, 80, 70};
    EXPECT_EQ(model::monthly(weeks), 208);
    EXPECT_EQ(model::uniques(6000, 0, 0, 0.5), 1500);
    EXPECT_EQ(model::uniques(6000, 500, 300, 0.5), 800);
    EXPECT_EQ(model::capMonthly(100'000'001), 100'000'000);
    EXPECT_NEAR(double(model::capMonthly(300e6)), 143.5e6, 1e5);
    EXPECT_DOUBLE_EQ(model::followers(0, 1000), 21.6);
    EXPECT_DOUBLE_EQ(model::followers(500, 1000), 495);
    EXPECT_EQ(model::worldRank(1'000'000, {}).rank, 1996);
    int64_t last = model::worldRank(0, {}).rank;
    EXPECT_NEAR(double(last), 12e6, 1e4) << "no more than there are artists";
    EXPECT_LT(model::worldRank(100, {}).rank, last);
    auto cities = model::cities(1000, "");
    EXPECT_EQ(cities[0].city, "New York");
    EXPECT_EQ(cities[0].listeners, 97);
    EXPECT_EQ(cities[4].listeners, 48);
}

TEST(Services, JudgeSongs) {
    EXPECT_EQ(model::algorithmScore({}, 0), 62);
    EXPECT_EQ(model::algorithmScore({}, 0, {.canvas = true, .lyrics = true}), 69);
    EXPECT_EQ(model::algorithmScore({}, 42), 31);
    EXPECT_EQ(model::grade(85), "A+");
    EXPECT_EQ(model::algorithmLift(100, 1, false).names.size(), 2u);
    EXPECT_EQ(model::exclusiveAdvance(400, 0, 5, 0.5), 525);
    EXPECT_EQ(platforms::followGain({9'999}), 0);
    EXPECT_EQ(platforms::followGain(std::vector<int64_t>(9, 1'000'000)), 40);
}

namespace {

struct ServicesCareer : testing::Test {
    Market career{2016};
    db::Connection& db = career.db;
    ServicesCareer() {
        career.open();
        db.exec("UPDATE data SET cash = 100000, popularity = 40");
    }
    int64_t draft() {
        int64_t song = career.release({});
        db.exec("UPDATE songs SET released = 0 WHERE id = ?", song);
        return song;
    }
    // A week whose end finds what `prepare` has left.
    void week(const std::function<void()>& prepare) {
        auto run = week::pipeline::new_(db, 1, career.state());
        for (const auto& step : run.steps) {
            if (step.name == "end of week") prepare();
            db::transaction::run(db, step.run);
        }
    }
    int number(const std::string& select) { return db.value<int>(select); }
};

} // namespace

TEST_F(ServicesCareer, LiftASongUpToALimit) {
    int64_t song = career.release({.luck = 3, .quality = 8});
    auto lift = [&] {
        auto items = streams::state::items(db, 1, career.state().week, 2016);
        auto context = platforms::context(db, 1, career.state(), items, {});
        return context->boosts[{listeners::audience::Kind::SONG, song}];
    };
    double algorithm = lift();
    EXPECT_GT(algorithm, 1);
    EXPECT_LT(algorithm, 1.1);
    EXPECT_TRUE(store::setPick(db, 1, song));
    EXPECT_GT(lift(), algorithm);
    EXPECT_TRUE(store::marquee(db, 1));
    double paid = lift();
    EXPECT_GT(paid, algorithm * 1.15);
    EXPECT_TRUE(store::interview(db, 1));
    EXPECT_DOUBLE_EQ(lift(), std::min(paid * 1.25, 1.6));
    db.exec("INSERT INTO platform_deal (who, id, platform, kind, songId, advance, weeks, startAbs, endAbs, state) "
            "SELECT 1, NULL, 'pear', 'upnext', 0, 0, 6, year * 48 + week, year * 48 + week, "
            "'active' FROM data");
    EXPECT_DOUBLE_EQ(lift(), 1.6);
    career.week();
    EXPECT_LT(lift(), 1.5) << "the interview and the spotlight are over";
}

TEST_F(ServicesCareer, TheStoreSellsAlbumsToFans) {
    auto fans = [&] { db.exec("UPDATE listener_base SET fans = 100000, loyalty = 0.5"); };
    db.exec("UPDATE distribution SET key = 'distrokidd'");
    auto album = [&](int id, int type, int weeks) {
        db.exec(
            "INSERT INTO albums (who, id, name, released, type, month, year, size, sales, time, firstWeek, "
            "firstMonth, promo, newSales, cert, label) VALUES (1, ?, 'X', 1, ?, 1, 2010, 9, 0, ?, 0, 0, 0, 0, 0, "
            "0)",
            id, type, weeks - 1); // the week counts, too
    };
    album(2, 2, 3);
    album(3, 3, 3); // a mixtape
    week(fans);
    EXPECT_EQ(number("SELECT storeUnits FROM platform_meta"), 70);
    EXPECT_EQ(number("SELECT storeCash FROM platform_meta"), 140);
    db.exec("UPDATE albums SET time = 7 WHERE id = 2");
    week(fans);
    EXPECT_EQ(number("SELECT storeUnits FROM platform_meta"), 21);
    db.exec("UPDATE albums SET time = 2 WHERE id = 2");
    db.exec("UPDATE data SET week = 28"); // Prime Day
    week(fans);
    EXPECT_EQ(number("SELECT storeUnits FROM platform_meta"), 210);
}

TEST_F(ServicesCareer, PearInvitesWhoeverGrowsFastOnce) {
    auto grown = [&](int now) {
        return [this, now] {
            db.exec(
                "UPDATE platform_profile SET monthly = 2000, u3 = 1000, u0 = ?, editorRel = 50 WHERE platform = "
                "'pear'",
                now);
        };
    };
    auto offers = [&] { return number("SELECT COUNT(*) FROM platform_deal WHERE kind = 'upnext'"); };
    week(grown(1299));
    EXPECT_EQ(offers(), 0);
    EXPECT_DOUBLE_EQ(db.value<double>("SELECT editorRel FROM platform_profile WHERE platform = 'pear'"), 49.1);
    week(grown(1300));
    EXPECT_EQ(offers(), 1);
    for (int i = 0; i < 4; i++) week(grown(5000));
    EXPECT_EQ(offers(), 1);
    EXPECT_TRUE(store::offers(db, 1).empty()) << "it waits for three weeks";
}

TEST_F(ServicesCareer, EditorsAnswerAPitchWhenTheSongIsOut) {
    int64_t song = draft(), other = draft();
    EXPECT_TRUE(store::pitch(db, 1, PEAR, song));
    EXPECT_FALSE(store::pitch(db, 1, PEAR, other));
    EXPECT_TRUE(store::pitch(db, 1, AMAZONE, other));
    career.week();
    EXPECT_TRUE(store::answered(db, 1, PEAR).empty());
    db.exec("UPDATE songs SET released = 1 WHERE id = ?", song);
    career.week();
    EXPECT_EQ(store::answered(db, 1, PEAR).size(), 1u);
    EXPECT_TRUE(store::answered(db, 1, AMAZONE).empty());
}

TEST_F(ServicesCareer, AnExclusiveBeginsWithItsRelease) {
    int64_t song = draft();
    db.exec("INSERT INTO platform_deal (who, id, platform, kind, songId, advance, weeks, startAbs, endAbs, state) "
            "VALUES (1, 5, 'pear', 'exclusive', ?1, 700, 2, 0, 99999, 'offer'), (1, 6, "
            "'amazone', "
            "'exclusive', ?1, 800, 2, 0, 99999, 'offer')",
            song);
    EXPECT_TRUE(store::answer(db, 1, 5, true));
    EXPECT_FALSE(store::answer(db, 1, 6, true)) << "the other one is off the table";
    EXPECT_EQ(db.value<int>("SELECT cash FROM data"), 100'000) << "nothing before the song is out";
    career.week();
    db.exec("UPDATE songs SET released = 1, month = (SELECT week FROM data), year = (SELECT year FROM data)");
    career.week();
    EXPECT_EQ(week::ledger::earned(db, 1, "EXCLUSIVE"), 700);
    EXPECT_EQ(heard::songs(db, 1)->at(0).on[SOUNDIFY].total, 0);
    EXPECT_GT(heard::songs(db, 1)->at(0).on[PEAR].total, 0);
    career.week();
    career.week();
    EXPECT_GT(heard::songs(db, 1)->at(0).on[SOUNDIFY].total, 0);
    EXPECT_EQ(db.value<std::string>("SELECT state FROM platform_deal WHERE id = 5"), "done");
}

TEST_F(ServicesCareer, NobodyIsOfferedASongThatIsOutAlready) {
    db.exec("INSERT INTO platform_deal (who, id, platform, kind, songId, advance, weeks, startAbs, endAbs, state) "
            "VALUES (1, 5, 'pear', 'exclusive', ?, 700, 2, 0, 99999, 'offer')",
            draft());
    EXPECT_EQ(store::offers(db, 1).size(), 1u);
    db.exec("UPDATE songs SET released = 1");
    EXPECT_TRUE(store::offers(db, 1).empty());
    EXPECT_FALSE(store::answer(db, 1, 5, true));
}

// Saves of before tell by their columns.
TEST_F(ServicesCareer, AnExclusiveThatWasPaidOnceIsNotPaidAgain) {
    int64_t song = draft();
    db.exec("INSERT INTO platform_deal (who, id, platform, kind, songId, advance, weeks, startAbs, endAbs, state) "
            "VALUES (1, 5, 'pear', 'exclusive', ?, 7000000, 2, 0, 0, 'active')",
            song);
    db.exec("ALTER TABLE platform_week DROP COLUMN arrived");
    schema::ensure(db, 1);
    db.exec("UPDATE songs SET released = 1, month = (SELECT week FROM data), year = (SELECT year FROM data)");
    career.week();
    EXPECT_EQ(week::ledger::earned(db, 1, "EXCLUSIVE"), 0);
    EXPECT_GT(db.value<int>("SELECT startAbs FROM platform_deal"), 0);
}

TEST_F(ServicesCareer, WhatAServicePaysIsMoreThanWhatArrives) {
    career.release({.luck = 3, .quality = 9, .promo = 7});
    career.week();
    int64_t arrived = 0;
    for (const store::Summary& service : store::overview(db, 1)) arrived += service.earned;
    EXPECT_GT(arrived, 0);
    EXPECT_NEAR(db.value<double>("SELECT SUM(earned) FROM platform_week") * 0.75, double(arrived),
                0.2 * double(arrived))
        << "on Medium, less foreign taxes";
}

TEST_F(ServicesCareer, OneDealDoesNotRaiseTheNext) {
    week::ledger::earn(db, 1, "VIEWS", 1000);
    week::ledger::earn(db, 1, "EXCLUSIVE", 4000);
    EXPECT_EQ(career::fairFee(db, 1, 1'000'000), 250'000);
    EXPECT_EQ(career::fairFee(db, 1, 12'250.9), 12'250);
}

TEST_F(ServicesCareer, InterviewsAndLivestreamsNeedTheirTime) {
    EXPECT_FALSE(store::interview(db, 1)) << "nothing is out";
    career.release({});
    EXPECT_TRUE(store::interview(db, 1));
    EXPECT_EQ(store::cooldown(db, 1, false), 8);
    EXPECT_TRUE(store::live(db, 1));
    EXPECT_FALSE(store::live(db, 1));
    for (int week = 0; week < 4; week++) career.week();
    EXPECT_TRUE(store::live(db, 1));
    EXPECT_EQ(store::cooldown(db, 1, false), 4);
}

TEST_F(ServicesCareer, ADistributorKeepsItsCutAndPaysLater) {
    namespace distribution = game::distribution;
    EXPECT_TRUE(distribution::store::change(db, 1, "amuze"));
    EXPECT_FALSE(distribution::store::change(db, 1, "levl")) << "it opens in 2019";
    auto collected = distribution::collect(db, 1, career.state(), 10'000);
    EXPECT_EQ(collected.paidNow, 0);
    EXPECT_EQ(collected.net, 8500);
    for (int week = 1; week <= 5; week++) {
        career.week();
        EXPECT_EQ(week::ledger::earned(db, 1, "VIEWS"), week == 5 ? 8500 : 0) << week;
    }
    db.exec("DELETE FROM dist_advance"); // they may have offered one already
    db.exec("INSERT INTO dist_advance (who, key, amount, left, state) VALUES (1, 'amuze', 3000, 3000, 'offer')");
    EXPECT_TRUE(distribution::store::answer(db, 1, true));
    EXPECT_FALSE(distribution::store::change(db, 1, "distrokidd")) << "first the advance";
    distribution::collect(db, 1, career.state(), 10'000);
    EXPECT_EQ(distribution::store::pending(db, 1), 5500);
    EXPECT_TRUE(distribution::store::change(db, 1, "distrokidd"));
}
