// Music videos: what a plan is worth, how a shoot goes, and what the views bring.
#include "career/week/ledger.h"
#include "market.h"
#include "music/video/store.h"

#include <algorithm>
#include <gtest/gtest.h>

using namespace game;
using namespace game::video;

namespace {

struct Studio : Market {
    explicit Studio(int year = 2012) : Market(year) {
        db.exec("UPDATE data SET cash = 10000000, popularity = 60, subs = 500000, weekpoints = 100");
        open();
    }
    int64_t number(const std::string& select) { return db.value<int64_t>(select); }
    int64_t cash() { return number("SELECT cash FROM data"); }
    void rest() { db.exec("UPDATE data SET weekpoints = 100"); }
    bool told(const std::string& part) {
        return number("SELECT COUNT(*) FROM noti WHERE message LIKE '%" + part + "%'") > 0;
    }
    // A finished video that waits.
    int64_t cut(const std::string& title = "Night Bus") {
        int64_t song = release({.title = title});
        rest();
        store::startShoot(db, who, song, {.price = 1000, .dir = 2});
        for (int weeks = 0; weeks < 4 && number("SELECT COUNT(*) FROM video_prod WHERE done = 0"); weeks++) week();
        return song;
    }
};

} // namespace

TEST(Videos, APlanSaysWhatItWillBeWorth) {
    model::VideoPlan plain{.price = 1000, .dir = 1.5};
    EXPECT_EQ(model::quality(plain), 28);
    EXPECT_EQ(model::cost(plain), 16'000);
    EXPECT_EQ(model::cost(plain, 2), 32'000);
    EXPECT_EQ(model::weeks(plain), 1);
    EXPECT_EQ(model::hype(plain), 1);
    model::VideoPlan party{.concept_ = "dance",
                           .theme = "party",
                           .location = "beach",
                           .cast = "dancers",
                           .price = 775'000,
                           .dir = 3.15,
                           .budget = 2,
                           .split = 75};
    EXPECT_EQ(model::cost(party), 2'840'000);
    EXPECT_EQ(model::weeks(party), 2);
    EXPECT_EQ(model::quality(party), 65);
    party.events = 90;
    EXPECT_EQ(model::quality(party), 100);
    party.events = -200;
    EXPECT_EQ(model::quality(party), 1);
    for (double dir : {1.02, 1.5, 2.8, 6.4, 12.0})
        EXPECT_NEAR(model::dirFromQuality(model::qualityFromDir(dir)), dir, dir * 0.05);
    EXPECT_NEAR(listeners::audience::videoReach(model::directorForReach(0.25)), 0.25, 1e-9);
}

TEST(Videos, DearerDirectorsReachFurtherAndLabelsSaveMoney) {
    for (size_t i = 1; i < catalog::DIRECTORS.size(); i++) {
        const catalog::Director &one = catalog::DIRECTORS[i - 1], &next = catalog::DIRECTORS[i];
        EXPECT_GT(next.price, one.price) << next.name;
        EXPECT_GT(next.dir, one.dir) << next.name;
        EXPECT_LE(next.dir, model::TOP_DIRECTOR) << next.name;
    }
    Studio career;
    int64_t song = career.release({}), before = career.cash();
    career.db.exec("INSERT INTO labels (who, now, name, off) VALUES (1, 1, 'Harbour', 25)");
    ASSERT_TRUE(store::hire(career.db, 1, song, catalog::DIRECTORS[10]));
    EXPECT_EQ(before - career.cash(), 93'750); // of 125,000
    EXPECT_EQ(career.db.value<double>("SELECT dir FROM videos"), 1.94);
}

TEST(Videos, OnlyWhatFitsThePlanHappensOnTheSet) {
    model::VideoPlan studio, beach{.location = "beach"};
    EXPECT_EQ(model::event(studio, 0.9), nullptr);
    int rain = 0;
    for (int i = 0; i < 100; i++) {
        std::string_view key = model::event(studio, 0, i / 100.0)->key;
        EXPECT_TRUE(key != "rain" && key != "permit" && key != "controversy" && key != "injury") << key;
        rain += model::event(beach, 0, i / 100.0)->key == "rain";
    }
    EXPECT_GT(rain, 20);
    auto effect = model::applyChoice({.price = 100'000}, catalog::find(catalog::EVENTS, "reshoot"), 1);
    EXPECT_EQ(effect.cost, 15'000);
    EXPECT_EQ(effect.quality, 7);
    EXPECT_EQ(effect.weeks, 1);
    EXPECT_GT(model::shortChance("dance", 1, 1000, 0.01), model::shortChance("bts", 1, 1000, 0.01));
    EXPECT_EQ(model::shortChance("dance", 2, 1e9, 1), 0.6);
}

TEST(Videos, AShootIsPaidOnceAnsweredAndCut) {
    Studio career;
    db::Connection& db = career.db;
    int64_t song = career.release({});
    model::VideoPlan plan{.price = 100'000, .dir = 2};
    int64_t before = career.cash(), cost = store::planCost(db, 1, plan);
    auto shoot = store::startShoot(db, 1, song, plan);
    ASSERT_TRUE(shoot);
    EXPECT_EQ(before - career.cash(), cost);
    EXPECT_EQ(career.number("SELECT weekpoints FROM data"), 60);
    EXPECT_FALSE(store::startShoot(db, 1, song, plan));
    EXPECT_EQ(before - career.cash(), cost);

    db.exec("UPDATE video_prod SET eventKey = 'reshoot'");
    before = career.cash();
    ASSERT_TRUE(store::answer(db, 1, shoot.id, 1));
    EXPECT_FALSE(store::answer(db, 1, shoot.id, 1));
    auto work = store::prod(db, 1, shoot.id);
    EXPECT_EQ(work->plan.events, 7);
    EXPECT_EQ(work->weeksLeft, 2);
    EXPECT_EQ(before - career.cash(), int64_t(15'000 * store::prices(db, 1)));
    EXPECT_GE(store::diary(db, 1, shoot.id).size(), 2u);

    for (int week = 0; week < 6; week++) career.week();
    ASSERT_EQ(store::ready(db, 1).size(), 1u);
    EXPECT_TRUE(store::prod(db, 1, shoot.id)->done);
    EXPECT_NEAR(store::ready(db, 1)[0].dir, model::dirFromQuality(store::meta(db, 1, song)->quality), 1e-3);
}

TEST(Videos, AnUnansweredEventTakesTheFirstChoiceThroughTheBooks) {
    Studio career;
    int64_t song = career.release({});
    store::startShoot(career.db, 1, song, {.price = 100'000, .dir = 2});
    career.db.exec("UPDATE video_prod SET eventKey = 'overbudget'");
    career.week();
    EXPECT_EQ(week::ledger::spent(career.db, 1, "VIDEO SHOOTS"), int64_t(20'000 * store::prices(career.db, 1)));

    career.db.exec("UPDATE video_prod SET eventKey = 'overbudget', weeksLeft = 2, done = 0");
    career.db.exec("UPDATE data SET cash = 0"); // it can't be paid
    career.week();
    EXPECT_EQ(week::ledger::spent(career.db, 1, "VIDEO SHOOTS"), 0);
    EXPECT_EQ(career.number("SELECT events FROM video_prod"), -5);
}

TEST(Videos, APremiereIsHeldNextWeekAndTheVideoEarns) {
    Studio career;
    db::Connection& db = career.db;
    int64_t song = career.cut();
    ASSERT_TRUE(store::premiere(db, 1, song));
    EXPECT_FALSE(store::premiere(db, 1, song));
    EXPECT_GE(store::meta(db, 1, song)->hype, 3);
    EXPECT_TRUE(store::released(db, 1).empty());
    career.week();
    EXPECT_TRUE(career.told("Premiere tonight: \"Night Bus\""));
    EXPECT_FALSE(store::release(db, 1, song));
    for (int week = 0; week < 3; week++) career.week();
    auto meta = store::meta(db, 1, song);
    EXPECT_EQ(store::history(db, 1, "music", song).size(), 3u);
    EXPECT_GT(meta->likes, 0);
    EXPECT_GT(meta->ads, 0);
    EXPECT_GT(week::ledger::earned(db, 1, "VIDEOS (UTUBE ADS)"), 0);

    db.exec("UPDATE videos SET views = 99999999");
    career.week();
    meta = store::meta(db, 1, song);
    EXPECT_EQ(meta->plaque, 1);
    EXPECT_EQ(meta->milestone, 2);
    EXPECT_TRUE(career.told("SILVER PLAY"));
    EXPECT_EQ(store::plaques(db, 1).size(), 1u);
}

TEST(Videos, TheMostWatchedTopsTheHotVideos) {
    Studio career;
    int64_t song = career.cut();
    career.week();
    store::buildChart(career.db, 1, {{song, 900'000'000'000}});
    auto chart = store::chartEntries(career.db, 1);
    ASSERT_EQ(chart.size(), 50u);
    EXPECT_EQ(chart[0].title, "Night Bus");
    EXPECT_TRUE(chart[0].player);
    EXPECT_EQ(chart[0].peak, 1);
    EXPECT_GT(chart[1].artistId, 0);
    // It wears the same sleeve there as among the songs.
    auto songs = charts::data::chart(career.db, 1, charts::data::Kind::SONGS);
    auto same = std::ranges::find(songs, chart[1].title, &charts::data::ChartRow::title);
    ASSERT_NE(same, songs.end());
    EXPECT_EQ(std::tie(chart[1].genre, chart[1].year), std::tie(same->genre, same->year));
}

TEST(Videos, BeforeTheInternetTelevisionShowsThemWithoutAds) {
    Studio career(1985);
    db::Connection& db = career.db;
    int64_t song = career.cut();
    career.rest();
    ASSERT_TRUE(store::release(db, 1, song));
    int64_t subs = career.number("SELECT subs FROM data");
    career.week();
    career.week();
    EXPECT_EQ(store::meta(db, 1, song)->ads, 0);
    EXPECT_EQ(career.number("SELECT subs FROM data"), subs);
    EXPECT_EQ(career.number("SELECT COUNT(*) FROM tv_rotation WHERE videoId = " + std::to_string(song)), 1);
}

TEST(Videos, ExtrasComeOncePerSongAndClipsOnceAWeek) {
    Studio career;
    db::Connection& db = career.db;
    int64_t song = career.release({});
    ASSERT_TRUE(store::makeExtra(db, 1, song, "lyric"));
    int64_t before = career.cash();
    EXPECT_FALSE(store::makeExtra(db, 1, song, "lyric"));
    EXPECT_EQ(career.cash(), before);
    ASSERT_TRUE(store::makeExtra(db, 1, song, "live"));
    career.rest();
    ASSERT_TRUE(store::postShort(db, 1, song, Platform::TICTOK, "dance", 2));
    EXPECT_FALSE(store::postShort(db, 1, song, Platform::TICTOK, "dance", 2));
    career.week();
    EXPECT_EQ(store::extras(db, 1).size(), 2u);
    EXPECT_GE(store::shorts(db, 1)[0].viral, 0);
    db.exec("UPDATE short_clip SET viral = 1, boostLeft = 3, lift = 1.8");
    db.exec("INSERT INTO short_clip (who, song, viral, boostLeft, lift) VALUES (1, ?, 1, 3, 1.8)", song);
    EXPECT_EQ(store::boosts(db, 1).begin()->second, 2);
    career.week();
    EXPECT_GT(store::extras(db, 1)[1].views, 0);
    EXPECT_EQ(career.number("SELECT MAX(boostLeft) FROM short_clip"), 2);
}
