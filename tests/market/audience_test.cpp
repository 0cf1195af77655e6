// What the player's releases stream, sell, earn and do to popularity.
#include "career/week/single_part.h"
#include "market.h"

#include "career/week/notices.h"
#include "core/difficulty/profiles.h"
#include "music/certifications/store.h"
#include "music/certifications/week.h"
#include "music/listeners/history.h"
#include "music/platforms/heard.h"
#include "music/popularity/store.h"
#include "music/songs/record.h"
#include "music/streams/album.h"
#include "music/streams/state.h"
#include "music/streams/view.h"
#include "music/streams/week.h"
#include "world/world/store.h"

#include <gtest/gtest.h>

using namespace game;

namespace {

void addAlbum(Market& career, int id, int type, bool released) {
    career.db.exec(
        "INSERT INTO albums (who, id, name, released, type, month, year, coverx, covery, size, sales, time, "
        "firstWeek, firstMonth, promo, newSales, cert, label) "
        "SELECT who, ?, 'Album', ?, ?, week, year, 0, 0, 0, 100, 0, 0, 0, 0, 0, 0, 0 FROM data",
        id, released, type);
}

} // namespace

TEST(Streams, ANewAudienceFitsWhatTheCareerEarned) {
    Market career(2024);
    career.db.exec("UPDATE data SET popularity = 30, subs = 1000");
    career.db.exec("CREATE TABLE item_genre (who INT, kind, id INT, genre)");
    career.release({});
    career.db.exec("UPDATE songs SET newviews = 40000, power = 50");
    career.open();
    auto [fans, scale, total] =
        *career.db.row<double, double, int64_t>("SELECT fans, scale, lastTotal FROM listener_base");
    EXPECT_GT(scale, 0.25);
    EXPECT_LT(scale, 4);
    EXPECT_GT(fans, 0);
    EXPECT_EQ(total, 40000);
    EXPECT_EQ(career.db.value<int64_t>("SELECT peak FROM song_state"), 80000);
    career.week();
    EXPECT_NEAR(double(career.db.value<int64_t>("SELECT newviews FROM songs")), 40000, 15000);
}

TEST(Streams, WhatOthersDoToASongBetweenTwoWeeksCounts) {
    Market career(2024, 1);
    career.open();
    int64_t first = career.release({}), second = career.release({});
    career.week();
    constexpr auto CHANGE = "UPDATE song_state SET heat = ?, plWeeks = ?, plMult = ? WHERE id = ?";
    career.db.exec(CHANGE, 0, 5, 1.5, first);
    career.week();
    career.db.exec(CHANGE, 0, 0, 1, first);
    career.db.exec(CHANGE, 2, 7, 2.5, second);
    auto items = streams::state::items(career.db, 1, 3, 2024);
    ASSERT_EQ(items.size(), 2);
    EXPECT_EQ(items[0].playlistWeeks, 0);
    EXPECT_EQ(items[0].playlistMult, 1);
    EXPECT_EQ(items[1].playlistWeeks, 7);
    EXPECT_EQ(items[1].playlistMult, 2.5);
    EXPECT_GE(items[1].heat, 2);
    EXPECT_EQ(items[1].peak, career.db.value<int64_t>("SELECT peak FROM song_state WHERE id = ?", second));
}

TEST(Streams, WhatTheWeekChangesOfAFewSongsIsKnown) {
    Market career(2024, 1);
    career.open();
    int64_t song = career.release({}), verse = career.release({});
    career.db.exec("UPDATE songs SET released = 4 WHERE id = ?", verse);
    songs::certify(career.db, 1, song, 3);
    for (int wait : {3, 2, 2}) {
        songs::countDown(career.db, 1);
        EXPECT_EQ((career.db.rows<int, int>("SELECT released, cert FROM songs ORDER BY id")),
                  (std::vector<std::tuple<int, int>>{{1, 3}, {wait, 0}}));
        auto weeks = songs::played(career.db, 1);
        EXPECT_EQ(weeks->at(0).cert, 3);
        EXPECT_EQ(weeks->at(1).released, wait);
        EXPECT_EQ(songs::all(career.db, 1)->at(1).released, wait);
    }
}

TEST(Streams, AWeekPaysAndIsRemembered) {
    seedChance(3);
    Market career(2024, 1);
    career.db.exec("UPDATE data SET popularity = 50, subs = 100000");
    career.open();
    career.db.exec("UPDATE data SET week = 3");
    int64_t song = career.release({.title = "It's \"On\"; DROP TABLE songs"});
    addAlbum(career, 2, 1, true);
    addAlbum(career, 3, 3, true);  // a mixtape
    addAlbum(career, 4, 1, false); // in preparation
    career.release({.title = "Track", .album = 2});
    career.release({.title = "Free", .album = 3});
    career.db.exec("UPDATE songs SET album2 = 4 WHERE id = ?", song);
    WeekTotals totals = career.week();

    int64_t streams = career.db.value<int64_t>("SELECT SUM(newviews) FROM songs");
    EXPECT_GT(streams, 100'000);
    EXPECT_EQ(totals.songViews, streams);
    EXPECT_EQ(totals.viewsTotal, streams);
    EXPECT_EQ(career.db.value<int64_t>("SELECT SUM(streams) FROM platform_week"), streams);
    // The pay is on its way from the distributor.
    EXPECT_EQ(week::ledger::earned(career.db, 1, "VIEWS"), 0);
    EXPECT_NEAR(career.db.value<double>("SELECT amount FROM dist_pending"), double(streams) * 0.005,
                double(streams) * 0.0005);
    EXPECT_EQ(career.db.value<int64_t>("SELECT SUM(total) FROM stream_past"), streams);
    EXPECT_EQ(career.db.value<int>("SELECT COUNT(*) FROM song_state"), 3);

    auto sold = career.db.rows<int64_t>("SELECT newSales FROM albums WHERE id > 1 ORDER BY id");
    EXPECT_GT(sold[0], 100); // with what was ordered before
    EXPECT_EQ(sold[1], 100);
    EXPECT_EQ(sold[2], 0);
    int64_t store = career.db.value<int64_t>("SELECT storeUnits FROM platform_meta");
    EXPECT_GT(store, 0);
    EXPECT_EQ(totals.albumSales, sold[0] + sold[1] - store);
    EXPECT_EQ(career.db.value<int64_t>("SELECT firstWeek FROM albums WHERE id = 2"), sold[0] - store);
}

TEST(Streams, HeatCoolsFromWeekToWeek) {
    seedChance(3);
    Market career(2024);
    career.open();
    career.release({});
    career.week();
    auto heat = [&] { return streams::state::items(career.db, 1, 4, 2024).at(0).heat; };
    double before = heat();
    career.db.exec("UPDATE song_state SET heat = heat + 2"); // as a film does that plays it
    EXPECT_DOUBLE_EQ(heat(), before + 2);
    for (int week = 0; week < 3; week++) {
        before = heat();
        career.week();
        EXPECT_NEAR(heat(), before * 0.55, 1e-4);
    }
}

TEST(Streams, GathersWhatIsOut) {
    Market career(2024);
    career.open();
    int64_t own = career.release({.genre = "Jazz"});
    int64_t verse = career.release({}), waiting = career.release({}), early = career.release({});
    career.db.exec("UPDATE songs SET released = 2 WHERE id = ?", verse);
    career.db.exec("UPDATE songs SET released = 4 WHERE id = ?", waiting);
    career.db.exec("UPDATE songs SET month = 9, lyrics = 9, flow = 7 WHERE id = ?", early);
    career.db.exec("DELETE FROM item_genre WHERE id = ?", verse);
    for (int64_t song : {own, waiting})
        career.db.exec("INSERT INTO videos (who, id, title, luck, quality, released, week, year, dir, album) "
                       "VALUES (1, ?, 'V', 2, 3, "
                       "1, 3, 2024, 4, 1)",
                       song);

    auto items = streams::state::items(career.db, 1, 5, 2024);
    ASSERT_EQ(items.size(), 5u);
    EXPECT_EQ(items[0].age, 4);
    EXPECT_EQ(items[1].genre, "Hip-Hop");
    EXPECT_EQ(items[2].age, 0); // comes out after the week
    EXPECT_EQ(items[2].appeal.skill, 6.5);
    EXPECT_EQ(items[3].genre, "Jazz"); // the video of a song
    EXPECT_EQ(items[3].director, 4);
    EXPECT_EQ(items[4].appeal.skill, 5);
    EXPECT_EQ(streams::state::quietWeeks(items), 0);
}

TEST(Streams, LabelsTakeTheirPart) {
    Market career(2024, 0.6);
    career.open();
    int64_t song = career.release({});
    career.db.exec("UPDATE songs SET newviews = 1000000, label = 7");
    WeekTotals totals{&career.db, 1};
    totals.model = std::make_shared<streams::Model>();
    totals.model->profile = &difficulty::profiles::get(0.6);
    week::pipeline::run("week.royalties.pay", career.db, 1, career.state(), totals);
    EXPECT_EQ(week::ledger::earned(career.db, 1, "VIEWS"),
              745); // a fifth of three quarters of 5,000, as the world pays
    career.db.exec("UPDATE songs SET released = 2 WHERE id = ?", song);
    week::ledger::open(career.db, 1);
    week::pipeline::run("week.royalties.pay", career.db, 1, career.state(), totals);
    EXPECT_EQ(week::ledger::earned(career.db, 1, "VIEWS"), 0); // a verse on somebody else's song isn't paid
}

TEST(Streams, HistoryHasAWindow) {
    Market career(2024);
    career.open();
    constexpr int NOW = 2024 * 48 + 1;
    for (int age : {104, 105}) listeners::history::write(career.db, 1, NOW - age, {{7, 5}});
    career.week();
    EXPECT_EQ(listeners::history::weeks(career.db, 1), std::vector{NOW - 104});
}

TEST(Streams, HistoryOfAnOlderSaveIsKept) {
    Market career(2024);
    db::Connection& db = career.db;
    db.exec("CREATE TABLE stream_week (who INT, kind, id INT, year INT, week INT, streams INT)");
    db.exec(
        "INSERT INTO stream_week VALUES (1, 'song', 9, 2023, 48, 4), (1, 'video', 7, 2023, 48, 3), (1, 'song', 7, "
        "2023, 48, 2), (1, 'song', 7, 2024, 1, 1), (2, 'song', 7, 2024, 1, 8)");
    for (int opened = 0; opened < 2; opened++) career.open();
    using listeners::audience::Kind;
    EXPECT_EQ(streams::view::history(db, 1, {Kind::SONG, 7}), (std::vector<int64_t>{2, 1}));
    EXPECT_EQ(streams::view::history(db, 1, {Kind::VIDEO, 7}), std::vector<int64_t>{3});
    EXPECT_EQ(streams::view::totals(db, 1), (std::vector<int64_t>{9, 1}));
    EXPECT_EQ(streams::view::totals(db, 2), std::vector<int64_t>{8});
}

TEST(Streams, WhereAnOlderSaveWasHeardIsKept) {
    Market career(2024);
    career.open();
    db::Connection& db = career.db;
    db.exec("DROP TABLE platform_known");
    db.exec(
        "CREATE TABLE platform_song (who INT, platform, songId INT, w0 INT, w1 INT, w2 INT, w3 INT, total INT, y48 "
        "REAL, saves REAL)");
    db.exec(
        "INSERT INTO platform_song VALUES (1, 'pear', 8, 4, 3, 2, 1, 99, 7.25, 1.5), (1, 'soundify', 7, 1, 0, 0, "
        "0, 1, 1, 0)");
    db.exec("DROP TABLE world_part");
    for (std::string table : {"world_song", "world_total"}) {
        db.exec("CREATE TABLE " + table +
                " (who INT, kind, id INT, us INT, jp INT, gb INT, de INT, fr INT, kr INT, br "
                "INT, ca INT, au INT, mx INT, es INT, it INT, PRIMARY KEY (who, kind, id)) WITHOUT ROWID");
        db.exec("INSERT INTO " + table + " VALUES (1, 'songs', 7, 12, 11, 10, 9, 8, 7, 6, 5, 4, 3, 2, 1)");
    }
    for (int opened = 0; opened < 2; opened++) career.open();

    std::vector<platforms::heard::Song> songs = *platforms::heard::songs(db, 1);
    ASSERT_EQ(songs.size(), 2u);
    const auto& pear = platforms::heard::find(songs, 8)->on[platforms::catalog::PEAR];
    EXPECT_EQ(std::tuple(pear.weeks[0], pear.month(), pear.total, pear.year, pear.saves),
              std::tuple(4, 10, 99, 725, 150));
    EXPECT_EQ(world::store::sold(db, 1, "songs", 7),
              (world::model::PerCountry<int64_t>{12, 11, 10, 9, 8, 7, 6, 5, 4, 3, 2, 1}));
}

TEST(Streams, TheHistoryOfARelease) {
    Market career(2024);
    career.open();
    for (auto [item, year, week, streams] : {std::tuple(7, 2022, 47, 1),
                                             {7, 2022, 48, 2},
                                             {-7, 2023, 1, 9}, // its video
                                             {7, 2023, 2, 3},
                                             {8, 2023, 40, 9}}) // the newest week is another song's
        listeners::history::write(career.db, 1, time::calendar::absWeek(year, week), {{item, streams}});
    using listeners::audience::Kind;
    EXPECT_EQ(streams::view::history(career.db, 1, {Kind::SONG, 7}), (std::vector<int64_t>{1, 2, 3}));
    EXPECT_EQ(streams::view::history(career.db, 1, {Kind::SONG, 7}, 2), (std::vector<int64_t>{2, 3}));
    EXPECT_TRUE(streams::view::history(career.db, 1, {Kind::SONG, 9}).empty());
}

TEST(Streams, ASlotWithoutAudienceGoesByTheOlderSales) {
    Market career(2024, 1);
    career.open();
    career.db.exec("DELETE FROM listener_base");
    career.db.exec("UPDATE data SET popularity = 40");
    career.release({});
    WeekTotals totals = career.week();
    EXPECT_FALSE(totals.model);
    EXPECT_GT(totals.songViews, 0);
    EXPECT_LE(totals.songViews, (200 * 100'000 + 9000) * 0.4);
    int power = career.db.value<int>("SELECT power FROM songs");
    EXPECT_TRUE(power >= 90 && power <= 96) << power;
    career.db.exec("UPDATE data SET popularity = 0");
    EXPECT_EQ(career.week().songViews, 0);
}

TEST(AlbumUnits, OrdersAndFollowers) {
    Market career(2024, 1);
    career.open();
    int64_t song = career.release({});
    career.db.exec("UPDATE songs SET album2 = 5");
    for (int week = 1; week <= 10; week++)
        listeners::history::write(career.db, 1, 2023 * 48 + week, {{song, 12500}});
    EXPECT_EQ(streams::album::preSales(career.db, 1, 5), 8 * 10 * 2); // eight weeks, doubled by full power

    career.db.exec("UPDATE tiktok_account SET followers = 1000000");
    career.db.exec("UPDATE data SET ig_followers = 200000, popularity = 100, level = 1");
    double albums = difficulty::profiles::get(1).albums;
    EXPECT_EQ(streams::album::fanFloor(career.db, 1, 2), int64_t(1575 * albums));
    EXPECT_EQ(streams::album::fanFloor(career.db, 1, 1), int64_t(1575 * albums / 2));
    EXPECT_EQ(streams::album::fanShare(6), 0);
    EXPECT_EQ(streams::album::fanShare(-1), 0);
}

TEST(WeeklyCertifications, HangThePlaquesAndSaySo) {
    Market career(2024);
    career.open();
    career.release({.title = "Don't"});
    career.release({.title = "Track", .album = 2});
    career.db.exec("UPDATE songs SET views2 = 160000000");
    certifications::update(career.db, 1);
    certifications::update(career.db, 1);
    EXPECT_EQ(career.db.rows<std::string>("SELECT message FROM noti"),
              std::vector<std::string>{"1x PLATINUM: Don't"});
    EXPECT_EQ(career.db.rows<int>("SELECT cert FROM songs ORDER BY id"), (std::vector{2, 0}));

    // The first plaque of a level is a triumph, and the next one of it routine.
    career.release({.title = "Again"});
    career.db.exec("UPDATE songs SET views2 = 160000000 WHERE title = 'Again'");
    certifications::update(career.db, 1);
    EXPECT_EQ(career.db.rows<week::Weight>("SELECT weight FROM noti ORDER BY id"),
              (std::vector{week::Weight::TRIUMPH, week::Weight::ROUTINE}));
    career.db.exec("DELETE FROM songs WHERE title = 'Again'");

    using namespace certifications::store;
    career.db.exec("UPDATE songs SET feat1 = 'A', feat2 = 'B', released = 1 + (title = 'Track')");
    auto wall = plaques(career.db, 1, Kind::SONGS);
    ASSERT_EQ(wall.size(), 2u);
    EXPECT_EQ(wall[0].label, "1x PLATINUM");
    EXPECT_EQ(wall[0].line, "“Don't” by Test featuring A & B");
    EXPECT_EQ(wall[1].line, "“Track” by A featuring Test & B");
    EXPECT_EQ(wall[1].coverFile, "album2.jpg");
}

TEST(WeeklyPopularity, KeepsWhatACareerHadAndLivesOnFromThere) {
    Market career(2024, 0.6);
    career.open();
    auto [fame, heat, live] = *career.db.row<double, double, int>("SELECT fame, heat, live FROM pop_state");
    EXPECT_EQ(fame, 0);
    EXPECT_NEAR(heat, 2.857, 0.001);
    EXPECT_EQ(live, 1);

    career.week();
    double quiet = career.db.value<double>("SELECT popularity FROM data");
    EXPECT_LT(quiet, 1);
    career.db.exec("DELETE FROM weekly_challenge"); // a release may complete one, which is popular too
    career.release({});
    career.db.exec("UPDATE data SET popularity = popularity + 9"); // and 1 for the goal of a first song
    career.week();
    auto [release, activity, released] =
        *career.db.row<double, double, int>("SELECT release, activity, released FROM pop_parts");
    EXPECT_EQ(release, 10);
    EXPECT_NEAR(activity, 15, 0.01);
    EXPECT_EQ(released, 1);
    EXPECT_NEAR(career.db.value<double>("SELECT popularity FROM data"), 9.2, 0.2);
    EXPECT_EQ(career.db.value<int>("SELECT COUNT(*) FROM pop_shadow"), 3);

    auto detail = popularity::store::detail(career.db, 1);
    EXPECT_TRUE(detail.live);
    EXPECT_EQ(detail.history.size(), 3u);
    EXPECT_EQ(detail.lastWeek->heat.release, 10);
    EXPECT_NEAR(detail.history.back(), detail.popularity, 0.01);
    using popularity::model::Trend;
    std::vector<double> history(24, 1);
    history[19] = 40; // four weeks ago
    EXPECT_EQ(popularity::model::trend(41, history).way, Trend::STEADY);
    EXPECT_EQ(popularity::model::trend(41.2, history).way, Trend::HEATING);
    EXPECT_EQ(popularity::model::trend(37, history).change, -3);

    // A computation that fails half-way leaves the parts as they were and the week goes on.
    double before = career.db.value<double>("SELECT heat FROM pop_state");
    career.db.exec("DROP TABLE pop_parts");
    career.week();
    EXPECT_EQ(career.db.value<double>("SELECT heat FROM pop_state"), before);
}
