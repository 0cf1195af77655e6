// A player with a calculator: the same fact is the same figure wherever a career shows it.
#include "core/db/connection.h"
#include "long_career.h"
#include "music/charts/data.h"
#include "music/streams/view.h"
#include "phone/home/store.h"
#include "progress/achievments/store.h"
#include "progress/goals/metrics.h"
#include "ui/statkit.h"
#include "week/home/overview.h"
#include "world/world/store.h"

#include <algorithm>
#include <gtest/gtest.h>
#include <numeric>

using namespace game;

namespace {

double ownRecord(const std::vector<achievments::store::Record>& records, std::string_view title) {
    auto found = std::ranges::find(records, title, &achievments::store::Record::title);
    return found == records.end() ? -1 : found->own;
}

} // namespace

TEST(LivedFigures, AreTheSameOnEveryScreen) {
    LongCareerPlayer player(":memory:", {.start = 2011, .years = 2, .covers = false});
    db::Connection& db = player.market().db;
    int who = player.market().who;
    db.exec("UPDATE listener_base SET fans = 2000000, casual = 20000000"); // a name on the charts
    db.exec("UPDATE data SET popularity = 70, subs = 300000, ig_followers = 2000000");
    player.play();

    // The week, as STATS, the albums' and the songs' pages tell it.
    ui::statkit::StatsPoint week = ui::statkit::history(db, who).back(), today = ui::statkit::today(db, who);
    EXPECT_EQ(week.cash, db.value<double>("SELECT cash FROM data"));
    EXPECT_EQ(week.cash, today.cash);
    EXPECT_EQ(week.followers(), today.followers());
    EXPECT_EQ(week.sales, db.value<double>("SELECT SUM(newSales) FROM albums WHERE released = 1"));
    EXPECT_EQ(week.streams, db.value<double>("SELECT SUM(newviews) FROM songs"));
    for (auto [song, streams] : db.rows<int64_t, int64_t>(
             "SELECT id, newviews FROM songs WHERE released = 1 AND album = 1 ORDER BY newviews DESC LIMIT 10"))
        EXPECT_EQ(streams::view::trend(db, who, {listeners::audience::Kind::SONG, song}, 1).weeks.back(), streams);

    // What an album sold is what it sold in all countries.
    for (auto [album, sales] :
         db.rows<int64_t, int64_t>("SELECT id, sales FROM albums WHERE released = 1 AND sales > 0")) {
        auto sold = world::store::sold(db, who, "albums", album);
        EXPECT_EQ(std::accumulate(sold.begin(), sold.end(), int64_t(0)), sales) << album;
    }

    // The career, in RECORDS, LEGACY, on the phone and on HOME.
    goals::metrics::CareerFigures career = goals::metrics::read(db, who);
    auto records = achievments::store::records(db, who);
    charts::data::History songs = charts::data::history(db, who, charts::data::Kind::SONGS);
    ASSERT_GT(songs.total, 0);
    EXPECT_EQ(ownRecord(records, "MOST HOT 100 ENTRIES (CAREER)"), songs.total);
    EXPECT_EQ(ownRecord(records, "MOST HOT 100 NO. 1 HITS"), songs.number1);
    EXPECT_EQ(career.hot100n1, songs.number1);
    EXPECT_EQ(career.hot100Best, songs.entries.front().peak);
    EXPECT_EQ(career.followers, double(phone::home::store::figures(db, who).followers()));
    EXPECT_EQ(career.followers, today.followers());
    EXPECT_EQ(ownRecord(records, "NET WORTH"),
              double(home::overview::load(db, who, week::state::load(db, who)).netWorth));
}
