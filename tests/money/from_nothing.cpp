// Ways to more money than music makes, without luck or work, that are closed.
#include "business/labelco/rights.h"
#include "business/labelco/store.h"
#include "business/labels/store.h"
#include "business/stocks/ipo.h"
#include "business/stocks/store.h"
#include "career/fee.h"
#include "career/job.h"
#include "career/week/ledger.h"
#include "market.h"
#include "music/releases/store.h"
#include "phone/social2/model.h"
#include "week/studio/jobs.h"

#include <gtest/gtest.h>

using namespace game;

namespace {

struct Star {
    Market career;
    db::Connection& db = career.db;
    int who = career.who;
    explicit Star(int year, double level = 0.6) : career(year, level) {
        career::boot::ensureAll(db, who);
        db.exec("UPDATE data SET cash = 10000000, popularity = 90, week = 8");
        db.exec("UPDATE listener_base SET fans = 10000000, casual = 1000000, loyalty = 0.9");
    }
    int64_t number(const std::string& select) { return db.value<int64_t>(select); }
    int64_t earned(const char* line) { return week::ledger::earned(db, who, line); }
    int now() { return week::state::stored(db, who).abs(); }
};

} // namespace

TEST(FromNothing, TenAlbumsSellNoMoreThanTwo) {
    for (int year : {1985, 2010}) {
        auto sales = [&](int albums) {
            Star star(year);
            int64_t sum = 0;
            for (int week = 0; week < 6; week++) {
                for (int i = 0; i < albums; i++)
                    releases::store::releaseAlbum(star.db, star.who,
                                                  releases::store::create(star.db, star.who, "Again", false));
                star.career.week();
                sum += star.earned("RECORD SALES");
            }
            return double(sum);
        };
        double one = sales(1);
        EXPECT_GT(one, 100'000) << year;
        EXPECT_LT(sales(10), 2.2 * one) << year;
    }
}

TEST(FromNothing, WhoHasJustBoughtAnAlbumWaitsBeforeTheNext) {
    auto sales = [&](int every) {
        Star star(1985);
        double sum = 0;
        for (int week = 0; week < 24; week++) {
            if (week % every == 0)
                releases::store::releaseAlbum(star.db, star.who,
                                              releases::store::create(star.db, star.who, "Again", false));
            star.career.week();
            sum += double(star.earned("RECORD SALES"));
        }
        return sum;
    };
    double usual = sales(6);
    EXPECT_LT(sales(1), 1.3 * usual);
    EXPECT_GT(usual, 1.5 * sales(12));
}

TEST(FromNothing, ALabelPaysForTheTimeBetweenTwoContracts) {
    struct Case {
        int weeks, lp, ep; // since the last signing, and what that contract asked for
        int64_t advance;
    };
    for (const Case& each : std::vector<Case>{{0, 1, 0, 0},
                                              {12, 1, 0, 500'000},
                                              {12, 2, 0, 250'000},
                                              {12, 1, 1, 250'000},
                                              {24, 1, 0, 1'000'000},
                                              {400, 2, 2, 1'000'000}}) {
        Star star(2010);
        star.db.exec("DELETE FROM contracts");
        star.db.exec(
            "INSERT INTO contracts (who, lid, lp, ep, si, money, weeks) VALUES (1, 3, ?, ?, 2, 1000000, 90)",
            each.lp, each.ep);
        auto offer = [&] { return labels::store::board(star.db, star.who, 1).at(0).offer; };
        EXPECT_EQ(offer().money, 1'000'000) << "the first contract";
        ASSERT_TRUE(labels::store::sign(star.db, star.who, offer(), nullptr));
        star.db.exec("UPDATE labels SET now = 0");
        star.db.exec("UPDATE data SET year = year + ?1 / 48, week = week + ?1 % 48", each.weeks);
        EXPECT_EQ(offer().money, each.advance) << each.weeks << " weeks";
        if (each.weeks == 0) continue;
        // A small contract in between, of which the time is over, doesn't make up for a large one.
        star.db.exec(
            "INSERT INTO labels (who, now, lp, ep, year, week) SELECT who, 0, 1, 0, year, week - 24 FROM data");
        EXPECT_EQ(offer().money, each.advance) << each.weeks << " weeks";
    }
}

TEST(FromNothing, ALabelIsWorthWhatItsArtistsMake) {
    Star star(2010);
    star.db.exec("INSERT INTO label_co (who, id, name, owner, prestige, founded, genre, share) "
                 "VALUES (1, 100, 'Own', 'player', 72, 2005, 'Pop', 0.05)");
    int64_t song = star.career.release({.luck = 2.2, .quality = 15});
    star.career.week();
    star.career.week();
    EXPECT_GT(star.number("SELECT newviews FROM songs WHERE id = " + std::to_string(song)), 100'000);
    EXPECT_GT(star.number("SELECT MAX(income) FROM label_week"), 0);
    EXPECT_LE(stocks::ipo::status(star.db, star.who)->profit48, 0);

    // Who has sold a part of it gives that part of the profit away, and pays for it what it is worth by now.
    star.db.exec("DELETE FROM label_week");
    for (int week = 0; week < 48; week++)
        star.db.exec("INSERT INTO label_week (who, abs, income, costs, own) "
                     "VALUES (1, ?, 1500000, 0, 500000)",
                     star.now() - 1 - week);
    star.db.exec("INSERT INTO stock_ipo (who, ticker, labelId, totalShares, floatShares, ipoAbs, ipoPrice, "
                 "lockupAbs, state) "
                 "VALUES (1, 'OWN', 100, 10000000, 4000000, 0, 1, 0, 'listed')");
    star.db.exec("INSERT INTO stock_listing (who, ticker, listedAbs, delistedAbs, fair, shares, kind, name, "
                 "labelId) "
                 "VALUES (1, 'OWN', 0, NULL, 1, 10000000, 'stock', 'Own', 100)");
    star.db.exec("INSERT INTO stock_quote (who, ticker, abs, close) VALUES (1, 'OWN', ?, 1)", star.now());
    star.db.exec("INSERT INTO stock_holding (who, ticker, shares, cost, firstAbs) "
                 "VALUES (1, 'OWN', 6000000, 0, 0)");
    EXPECT_DOUBLE_EQ(labelco::store::stake(star.db, star.who), 0.6);
    auto label = stocks::ipo::status(star.db, star.who);
    double worth = stocks::ipo::quote(star.db, star.who, *label, 0.4).valuation;
    EXPECT_GT(worth, 48'000'000 * 12);
    EXPECT_NEAR(label->buyback(), worth * 0.4 * 1.2, 1);
    EXPECT_FALSE(stocks::store::buy(star.db, star.who, "OWN", 1000, stocks::store::Unit::SHARES))
        << "the market asks less";
}

TEST(FromNothing, NobodyLeavesATourForASideJob) {
    Star star(2010);
    career::Job tour{career::Job::TOUR + 1, 20, 100'000, 5};
    career::setJob(star.db, star.who, tour);
    EXPECT_FALSE(studio::jobs::take(star.db, star.who, 1).empty()) << "there would be no rest after it";
    EXPECT_EQ(career::job(star.db, star.who).id, tour.id);
    career::setJob(star.db, star.who, {2, 20, 100, 5});
    EXPECT_TRUE(studio::jobs::take(star.db, star.who, 1).empty());
}

TEST(FromNothing, FiftyOptionContractsAreTheMostOfAPaper) {
    using namespace stocks;
    Star star(2010);
    auto buy = [&](const char* ticker, int contracts) {
        double spot = store::price(star.db, star.who, ticker)->now;
        return bool(store::buyOption(star.db, star.who, ticker, model::Option::PUT, spot, 8, contracts));
    };
    EXPECT_FALSE(buy("STAR", 51));
    EXPECT_TRUE(buy("STAR", 30));
    EXPECT_FALSE(buy("STAR", 21));
    EXPECT_TRUE(buy("PEAR", 50));
    store::sellOption(star.db, star.who, store::options(star.db, star.who).at(0).id);
    EXPECT_TRUE(buy("STAR", 50));
}

TEST(FromNothing, AFeeFollowsTheMusicAndNoFactory) {
    Star star(2010);
    for (auto [line, amount, fee] : {std::tuple{"MERCH", 900'000, 250'000}, {"VIEWS", 100'000, 400'000}}) {
        week::ledger::earn(star.db, star.who, line, amount);
        EXPECT_EQ(career::fairFee(star.db, star.who, 1e9), fee) << line;
    }
}

TEST(FromNothing, UploadsAllDayLongDoNotPayMoreThanTours) {
    EXPECT_EQ(social2::model::adMoney(500e6, 0, 1'000'000), 1'000'000);
    EXPECT_EQ(social2::model::adMoney(20e9, 20e9, 1'000'000), 1'000'000);
}

TEST(FromNothing, AMasterHasNoPriceBeforeItsFirstWeek) {
    Star star(2010);
    ASSERT_TRUE(labels::store::sign(star.db, star.who, {12, 1'000'000, 1, 0, 1, 90}, nullptr));
    int64_t song = star.career.release({});
    star.db.exec("UPDATE songs SET label = (SELECT id FROM labels)");
    star.db.exec("UPDATE labels SET now = 0");
    EXPECT_FALSE(labelco::rights::buyMaster(star.db, star.who, song));
    star.career.week();
    EXPECT_GT(labelco::rights::masters(star.db, star.who).at(0).price, 5'000);
    star.db.exec("UPDATE data SET cash = 1000000000");
    EXPECT_TRUE(labelco::rights::buyMaster(star.db, star.who, song));
}
