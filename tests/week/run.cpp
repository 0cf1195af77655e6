// The weekly run as a whole: what one week changes, and what is left when a step fails or the program is killed.
#include "business/solvency/store.h"
#include "business/solvency/strings.h"
#include "career/job.h"
#include "career/week/advance.h"
#include "career/week/notices.h"
#include "character/shop/store.h"
#include "character/skills/store.h"
#include "core/difficulty/effects.h"
#include "core/time/store.h"
#include "market.h"
#include "week/info/store.h"

#include <algorithm>
#include <csignal>
#include <filesystem>
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>
#include <utility>

using namespace game;

TEST(Week, IsPlayedInItsOrder) {
    auto at = [](std::string_view part) {
        return std::ranges::find(week::pipeline::WEEK, part, &week::pipeline::Place::part) - week::pipeline::WEEK;
    };
    EXPECT_EQ(at("week.upkeep.start"), 0);
    EXPECT_LT(at("week.ranking.albums"), at("week.expenses.charge"));
    EXPECT_LT(at("week.calendar.advanceWeek"), at("week.calendar.endOfWeek"));
    EXPECT_LT(at("week.calendar.endOfWeek"), at("week.solvency.update"));
}

TEST(Week, ItsSpendingStandsInItsOwnOrder) {
    Career career;
    career.open();
    for (const char* line : {"STAFF", "YOUR LABEL", "MERCH", "REAL ESTATE"})
        week::ledger::spend(career.db, career.who, line, 1);
    std::string lines;
    for (const auto& line : week::ledger::spending(career.db, career.who)) lines += line.label + ", ";
    EXPECT_EQ(lines, "REAL ESTATE, MERCH, YOUR LABEL, STAFF, ");
}

TEST(Week, MovesTheCalendarAndWritesItsRow) {
    Career career(1999);
    career.open();
    week::weeks(career.db, career.who, 49);
    StoredWeek now = week::state::stored(career.db, career.who);
    EXPECT_EQ(now.year, 2000);
    EXPECT_EQ(now.week, 2);
    EXPECT_EQ((career.db.value<int>("SELECT COUNT(*) FROM stats")), 49);
    EXPECT_EQ(career.db.value<std::string>("SELECT year || '/' || week FROM stats ORDER BY id DESC LIMIT 1"),
              "2000/1");
    EXPECT_EQ(career.db.value<int>("SELECT weekpoints FROM data"), 100);
}

// Every dollar that a week brings or takes stands on SUMMARY.
TEST(Week, ItsBooksHoldWhatItCost) {
    for (int year : {1985, 2010}) {
        Market career(year, 0.6);
        career.open();
        db::Connection& db = career.db;
        db.exec("UPDATE data SET cash = 3000000, popularity = 60");
        ASSERT_TRUE(skills::store::engage(db, career.who, "voice"));
        for (shop::store::Goods goods : {shop::store::Goods::VEHICLES, shop::store::Goods::FACTORIES}) {
            shop::store::stock(db, career.who, goods);
            ASSERT_TRUE(shop::store::buy(db, career.who, goods, 1));
        }
        int64_t moved = 0;
        for (int week = 0; week < 60; week++) {
            if (week % 5 == 0) career.release({.title = "Song " + std::to_string(week)});
            int64_t before = career::record(db, career.who).cash;
            week::weeks(db, career.who, 1);
            int64_t change = career::record(db, career.who).cash - before;
            auto revenue = week::ledger::revenue(db, career.who), spending = week::ledger::spending(db, career.who);
            ASSERT_EQ(change, week::ledger::total(revenue) - week::ledger::total(spending)) << year << " " << week;
            moved += std::abs(change);
        }
        EXPECT_GT(moved, 0);

        int64_t before = career::record(db, career.who).cash;
        for (week::Advance month(db, career.who, time::advance::MONTH); !month.done();) month.step();
        EXPECT_EQ(career::record(db, career.who).cash - before,
                  week::ledger::total(week::ledger::revenue(db, career.who)) -
                      week::ledger::total(week::ledger::spending(db, career.who)));
        week::weeks(db, career.who, 1);
        EXPECT_FALSE(week::ledger::carried(db, career.who));
    }
}

TEST(Week, AMonthIsFourWeeksAndADayOnlyADay) {
    Career career;
    career.open();
    auto advance = [&](int days) {
        week::Advance run(career.db, career.who, days);
        double progress = 0;
        while (!run.done()) {
            run.step();
            EXPECT_GE(run.progress(), progress);
            progress = run.progress();
        }
        StoredWeek now = week::state::stored(career.db, career.who);
        return std::pair(now.week, time::store::day(career.db, career.who));
    };
    EXPECT_EQ(advance(time::advance::DAY), std::pair(1, 2));
    EXPECT_EQ(advance(time::advance::MONTH), std::pair(5, 1));
    time::store::setDay(career.db, career.who, 7);
    EXPECT_EQ(advance(time::advance::DAY), std::pair(6, 1));
}

TEST(Week, WhatMattersInAMonthIsToldAtItsEnd) {
    Career career;
    career.open();
    auto told = [&](const char* text) {
        return career.db.value<int>("SELECT COUNT(*) FROM noti WHERE message = ?", text);
    };
    bool happened = false;
    for (week::Advance month(career.db, career.who, time::advance::MONTH); !month.done(); month.step()) {
        if (happened || week::state::stored(career.db, career.who).week != 2) continue;
        week::notify(career.db, career.who, "a trophy", week::Weight::TRIUMPH);
        week::notify(career.db, career.who, "somebody quit", week::Weight::NEWS);
        week::notify(career.db, career.who, "a birthday this week", week::Weight::MOMENT);
        week::notify(career.db, career.who, "a playlist");
        happened = true;
    }
    EXPECT_EQ(told("a trophy") + told("somebody quit"), 2);
    EXPECT_EQ(told("a playlist") + told("a birthday this week"), 0);
    week::weeks(career.db, career.who, 1);
    EXPECT_EQ(told("a trophy"), 0);
}

TEST(Week, AMonthSaysTheSameThingOnce) {
    Career career(2010);
    career.open();
    int last = 0;
    for (week::Advance month(career.db, career.who, time::advance::MONTH); !month.done(); month.step())
        if (int now = week::state::stored(career.db, career.who).week; std::exchange(last, now) != now)
            week::notify(career.db, career.who, "Your label is at risk", week::Weight::DANGER);
    EXPECT_EQ(career.db.value<int>("SELECT COUNT(*) FROM noti WHERE message = 'Your label is at risk'"), 1);
}

TEST(Week, AMonthTellsHowLongABrandStillWaits) {
    Career career(2010);
    career.open();
    career.db.exec(
        "INSERT INTO brand_offer (who, brand, pay, weeks, morals, weeksLeft) VALUES (1, 'HUSH', 900, 12, 0, 5)");
    for (week::Advance month(career.db, career.who, time::advance::MONTH); !month.done();) month.step();
    EXPECT_EQ(career.db.rows<std::string>("SELECT message FROM noti WHERE message LIKE '%HUSH'").size(), 1);
    EXPECT_EQ(career.db.value<int>("SELECT COUNT(*) FROM noti WHERE message LIKE '1 week to answer: %HUSH'"), 1);
}

TEST(Week, AMonthTellsWhatItsFirstWeeksEndedAndOffered) {
    Career career(2010);
    career.open();
    db::Connection& db = career.db;
    db.exec("INSERT INTO brand_deal (who, brand, pay, weeksLeft, morals) VALUES (1, 'HUSH', 900, 1, 0)");
    db.exec("INSERT INTO stock_option (who, ticker, kind, strike, expiryAbs, contracts, premium, boughtAbs, state) "
            "SELECT who, (SELECT ticker FROM stock_listing WHERE delistedAbs IS NULL LIMIT 1), 'call', 1000000, "
            "year * 48 + week, 1, 0, 0, 'open' FROM data");
    db.exec("INSERT INTO songs (who, id, title, released, album) VALUES (1, 900, 'Bus', 1, 1)");
    db.exec(
        "INSERT INTO offer (who, kind, song, pay, weeksLeft, year, week) VALUES (1, 1, 900, 5000000, 5, 2010, 1)");
    for (week::Advance month(db, career.who, time::advance::MONTH); !month.done();) month.step();
    for (const char* end : {"HUSH deal is over", "% expired worthless", "OFFER: FILM WANTS Bus - $5,000,000"})
        EXPECT_EQ(db.value<int>("SELECT COUNT(*) FROM noti WHERE message LIKE ?", end), 1) << end;
}

TEST(Week, AMonthCountsOneWeekOfWork) {
    for (int left : {10, 1}) {
        Career career;
        career.open();
        career::setJob(career.db, career.who, {3, 20, 500, left});
        for (week::Advance month(career.db, career.who, time::advance::MONTH); !month.done();) month.step();
        auto job = info::store::job(career.db, career.who, 13);
        EXPECT_EQ(job.weeks, left);
        auto lines = info::store::revenue(career.db, career.who, job);
        auto wage = std::ranges::find(lines, "JOB", &week::ledger::Line::label);
        ASSERT_NE(wage, lines.end());
        EXPECT_EQ(wage->amount, 500);
        int64_t cash = career::record(career.db, career.who).cash;
        info::store::finish(career.db, career.who, job);
        EXPECT_EQ(career::record(career.db, career.who).cash, cash) << "it was paid in its week";
        EXPECT_EQ(career::job(career.db, career.who).weeks, left - 1);
    }
}

// What nobody could read in time.
TEST(Week, AMonthTellsItsFineAndLeavesItsWarnings) {
    Career career(2010, 0.6);
    career.open();
    career.db.exec("UPDATE data SET cash = 5000, label = 1");
    career.db.exec(
        "INSERT INTO labels (who, now, name, lp, ep, singles, weeks, fine) VALUES (1, 1, 'Loud', 1, 0, 0, 1, "
        "200000)");
    for (week::Advance month(career.db, career.who, time::advance::MONTH); !month.done();) month.step();
    int64_t fine = 0;
    for (const auto& line : week::ledger::spending(career.db, career.who))
        if (line.label == "LABEL FINE") fine = line.amount;
    EXPECT_GT(fine, 100'000);
    EXPECT_LT(career::record(career.db, career.who).cash, 0);
    EXPECT_EQ(career.db.value<int>("SELECT COUNT(*) FROM noti WHERE message LIKE '%Fine of $%' AND weight = ?",
                                   week::Weight::DANGER),
              1);
    EXPECT_EQ(solvency::store::warning(career.db, career.who), std::string(solvency::strings::BANK_LAST));
    EXPECT_EQ(career.db.value<int>("SELECT weeksRed FROM solvency"), 3); // nothing is sold yet
}

TEST(Week, AJobEndsAlsoWhereNobodyReadsTheSummaries) {
    Career career;
    career.open();
    career::setJob(career.db, career.who, {5, 30, 900, 3});
    week::weeks(career.db, career.who, 2);
    EXPECT_EQ(career::job(career.db, career.who).weeks, 1);
    week::weeks(career.db, career.who, 1);
    EXPECT_EQ(career::job(career.db, career.who).id, 0);
}

TEST(Week, AFailingStepUndoesItsWeek) {
    Career career;
    career.open();
    career.db.exec("CREATE TRIGGER rain BEFORE UPDATE OF week ON data BEGIN SELECT RAISE(ABORT, 'rain'); END");
    week::Advance run(career.db, career.who);
    EXPECT_THROW(while (!run.done()) run.step(), db::Error);
    EXPECT_TRUE(run.done());
    EXPECT_EQ(career.db.value<int>("SELECT COUNT(*) FROM stats"), 0);
    EXPECT_EQ(week::state::stored(career.db, career.who).week, 1);
    career.db.exec("DROP TRIGGER rain");
    week::weeks(career.db, career.who, 1);
    EXPECT_EQ(career.db.value<int>("SELECT COUNT(*) FROM stats"), 1);
}

TEST(Week, FameFollowsTheStreams) {
    EXPECT_EQ(week::state::fameTierForStreams(100'000), 13);
    EXPECT_EQ(week::state::fameTierForStreams(100'001), 12);
    EXPECT_EQ(week::state::fameTierForStreams(1'000'000'000), 2);
    EXPECT_EQ(week::state::fameTierForStreams(1'000'000'001), 1);
}

TEST(Week, LeftHalfwayItHasNotBegun) {
    Career career;
    career.open();
    auto stored = [&] { return career.db.value<int>("SELECT COUNT(*) FROM stats"); };
    {
        week::Advance month(career.db, career.who, time::advance::MONTH);
        while (stored() < 2) month.step(); // in its second week
    }
    EXPECT_EQ(stored(), 1);
    EXPECT_EQ(week::state::stored(career.db, career.who).week, 2);
    auto closed = std::make_unique<db::Connection>(":memory:");
    db::Transaction late(*closed, db::Transaction::Kind::WHOLE);
    closed.reset(); // which undoes it; `late` has nothing left to do
}

// Steps that write in pairs tell whether a week happened by half or twice: each offer comes with its day, the label
// counts down with the calendar, and each week leaves its figures once.
TEST(Week, AKilledProgramLeavesWholeWeeksOnly) {
    std::string folder = testing::TempDir() + "killed-test", path = folder + "/data.db";
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
    constexpr int CONTRACT = 1'000'000; // weeks
    {
        Career career(2010, 0.6, path);
        career.open();
        career.db.exec("INSERT INTO labels (who, now, weeks) VALUES (1, 1, ?)", CONTRACT);
    }
    auto play = [&](int number) {
        db::Connection db(path);
        time::schema::ensure(db, 1);
        week::weeks(db, 1, number);
    };
    using Clock = std::chrono::steady_clock;
    Clock::time_point start = Clock::now();
    play(2);
    Clock::duration week = (Clock::now() - start) / 2; // on this machine
    int weeks = 0;
    for (int round = 0; round < 60 || weeks < 10; round++) {
        pid_t child = fork();
        if (child == 0) {
            play(CONTRACT);
            _exit(0);
        }
        Clock::duration time = week * (round % 60) / 17;
        std::this_thread::sleep_for(time);
        kill(child, SIGKILL);
        int status = 0;
        waitpid(child, &status, 0);
        ASSERT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL);

        db::Connection db(path);
        EXPECT_EQ(db.value<std::string>("PRAGMA integrity_check"), "ok");
        EXPECT_EQ(db.value<int>("SELECT COUNT(*) FROM ava_actions"),
                  db.value<int>("SELECT COUNT(*) FROM action_slot"));
        int before = std::exchange(weeks, week::state::stored(db, 1).abs() - StoredWeek{1, 2010}.abs());
        if (weeks == before && time > 2 * week) week *= 2; // others use the machine too
        EXPECT_EQ(db.value<int>("SELECT weeks FROM labels"), CONTRACT - weeks);
        EXPECT_EQ(db.value<int>("SELECT COUNT(*) FROM stats"), weeks);
    }
    std::filesystem::remove_all(folder);
}
