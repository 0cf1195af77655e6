// From the first club to the stadiums: what opens a tour, what it brings, and what ends it.
#include "career.h"
#include "career/week/advance.h"
#include "career/week/waiting.h"
#include "career_player.h"
#include "character/death/store.h"
#include "core/db/transaction.h"
#include "core/difficulty/profiles.h"
#include "week/info/store.h"
#include "world/tours/catalog.h"
#include "world/tours/model.h"
#include "world/tours/store.h"
#include "world/tours/strings.h"

using namespace game;
using namespace tours;

namespace {

const difficulty::profiles::DifficultyProfile &EASY = difficulty::profiles::get(1),
                                              &MEDIUM = difficulty::profiles::get(0.6);

// Known enough for every tour, with cash for one.
void becomeAStar(db::Connection& db, int who) {
    db.exec("DELETE FROM listener_base WHERE who = ?", who);
    db.exec("INSERT INTO listener_base (who, fans, casual, loyalty, scale, lastTotal) VALUES (?, 3000000, 5000000, "
            "0.8, 1, 200000000)",
            who);
    db.exec("INSERT INTO stats (who, streams) VALUES (?, 200000000)", who);
    db.exec("UPDATE data SET ig_followers = 2000000, cash = 1000000 WHERE who = ?", who);
    for (int song = 0; song < 40; song++)
        db.exec("INSERT INTO songs (who, title, released) VALUES (?, 'S', 1)", who);
    for (int album = 2; album < 8; album++)
        db.exec("INSERT INTO albums (who, id, released) VALUES (?, ?, 1)", who, album);
    db.exec("INSERT INTO chartsHistory (who, id, best, last) VALUES (?, 1, 3, 3)", who);
    db.exec("INSERT INTO staff (who, role, level) VALUES (?, 'manager', 3)", who);
    db.exec("DELETE FROM scandal WHERE who = ?", who);
}

struct Star : Career {
    Star() : Career(2010) {
        open();
        becomeAStar(db, who);
    }
    int64_t number(const std::string& select) { return db.value<int64_t>(select); }
    // With the summary's OK at its end.
    void week() {
        WeekState state = week::state::load(db, who);
        for (const auto& step : week::pipeline::new_(db, who, state).steps) step.run();
        info::store::finish(db, who, info::store::job(db, who, state.fameTier));
    }
};

} // namespace

TEST(TourRules, AreasAskForMoreOnHarderLevels) {
    EXPECT_EQ(access::needs(1, MEDIUM).songs, 4);
    EXPECT_EQ(access::needs(1, MEDIUM).tier, 8);
    EXPECT_EQ(access::needs(3, MEDIUM).fans, 104'000);
    EXPECT_EQ(access::needs(1, EASY).tier, 9);
    EXPECT_EQ(access::needs(2, EASY).albums, 1);
    EXPECT_EQ(access::deposit(4, difficulty::profiles::get(0.1)), 400'000);
    access::TourFacts facts{.tier = 1,
                            .songs = 99,
                            .albums = 9,
                            .fans = 1e9,
                            .followers = 1'000'000'000,
                            .manager = 3,
                            .beef = 60,
                            .stress = 59.9};
    EXPECT_EQ(access::openAreas(facts, MEDIUM), std::vector{1}); // never charted
    facts.rank = 10;
    EXPECT_EQ(access::openAreas(facts, MEDIUM), (std::vector{1, 2, 3, 4}));
    EXPECT_EQ(access::check(4, facts, MEDIUM).items.size(), 11u);
    facts.stress = 60;
    EXPECT_TRUE(access::openAreas(facts, MEDIUM).empty());
}

TEST(TourRules, EachStageOfACareerOpensATour) {
    using access::TourFacts;
    TourFacts stages[] = {
        {.tier = 8, .songs = 5, .fans = 1'500, .followers = 3'000},
        {.tier = 6, .songs = 12, .albums = 1, .rank = 70, .fans = 25'000, .followers = 50'000, .credit = 35},
        {4, 25, 3, 25, 130'000, 250'000, 1, 45},
        {2, 40, 4, 8, 500'000, 1'000'000, 2, 60}};
    for (int area = 1; area <= 4; area++) {
        TourFacts facts = stages[area - 1];
        std::vector<int> open = access::openAreas(facts, MEDIUM);
        EXPECT_EQ(int(open.size()), area);
        // Nothing of it may be missing.
        auto lacks = [&](const char* what, auto change) {
            TourFacts less = facts;
            change(less);
            EXPECT_FALSE(access::check(area, less, MEDIUM).open) << area << " without " << what;
        };
        lacks("fame", [](TourFacts& less) { less.tier++; });
        lacks("songs", [](TourFacts& less) { less.songs = less.songs * 2 / 3; });
        lacks("fans", [](TourFacts& less) { less.fans *= 0.7; });
        lacks("followers", [](TourFacts& less) { *less.followers = *less.followers * 2 / 3; });
        if (area == catalog::REGIONAL) continue;
        lacks("albums", [](TourFacts& less) { less.albums--; });
        lacks("a hit", [](TourFacts& less) { *less.rank = *less.rank * 3 / 2; });
        lacks("credit", [](TourFacts& less) { less.credit *= 0.7; });
        if (area >= catalog::CONTINENTAL) lacks("a manager", [](TourFacts& less) { less.manager--; });
    }
}

TEST(TourRules, NobodyNeedsFollowersBeforeTheInternet) {
    Career early(1985), late(2010);
    early.open();
    EXPECT_FALSE(store::facts(early.db, early.who).followers);
    late.open();
    EXPECT_EQ(store::facts(late.db, late.who).followers, 0);
}

TEST(TourRules, AShowBringsWhatItsTicketsBring) {
    EXPECT_EQ(model::showRevenue(1, 30, 196), 5'800);
    EXPECT_EQ(model::showRevenue(1, 25, 3), 75);
    EXPECT_EQ(model::tickets(1, 2000.7), 1'500);
    EXPECT_EQ(model::tickets(1, -3), 0);
    EXPECT_EQ(model::fillWord(1, 1470), "SOLD OUT");
    EXPECT_EQ(model::fillWord(1, 1469), "97% FULL");
    EXPECT_DOUBLE_EQ(model::cancelChance(85, 1), 0.25);
    EXPECT_DOUBLE_EQ(model::cancelChance(100, 2), 0.5);
    EXPECT_EQ(model::firstTiredWeek(4, 11), 6); // after five weeks of 16 points
    EXPECT_EQ(model::firstTiredWeek(4, 5), 0);
    EXPECT_EQ(model::firstTiredWeek(2, 22), 0);
    scriptChance({0.1, 0.9, 0.3, 0.9, 0.5});
    model::TourWeekResult week = model::week(chance(), 4, 1000, 500, 100, 1);
    EXPECT_EQ(week.cancelled, 2);
    EXPECT_EQ(week.sold, 1'000);
    EXPECT_DOUBLE_EQ(week.multiplier, 0.25);
    EXPECT_EQ(access::creditAfter(60, 0, true, 0), 70);
    EXPECT_EQ(access::creditAfter(60, 2, true, 3), 53);
}

TEST(Tour, IsBookedPlayedPaidAndFollowedByARest) {
    CareerPlayer player(2010);
    db::Connection& db = player.save();
    becomeAStar(db, globals.Who);
    player.enter("tours1").tap("NATIONAL").wait().tap("take 12").wait().tap("take 4").wait();
    EXPECT_EQ(player.scene(), "tours4");
    db.exec("UPDATE data SET cash = 100");
    player.type("name the tour...", "Don't Stop").tapThrice("start");
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM tours"), 0);
    EXPECT_EQ(player.number("SELECT cash FROM data"), 100);
    db.exec("UPDATE data SET cash = 20000");
    player.tapThrice("start");
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM tours WHERE name = 'Don''t Stop'"), 1);
    EXPECT_LT(player.number("SELECT cash FROM data"), 20000);
    EXPECT_EQ(player.number("SELECT jobWP FROM data"), 100); // of energy a week, for four shows
    player.enter("studio");
    EXPECT_TRUE(player.sees("0/3"));
    player.tap("Don't Stop").wait();
    EXPECT_TRUE(player.sees("0 / 3 weeks"));
    EXPECT_FALSE(player.sees("REGIONAL")); // one at a time
}

TEST(Tour, EndsWithItsLastWeek) {
    Star star;
    store::Booking booking{.name = "One", .area = 2, .shows = 12, .showsAWeek = 4, .revenue = 300'000};
    ASSERT_TRUE(store::book(star.db, star.who, booking));
    EXPECT_FALSE(store::book(star.db, star.who, booking));
    int64_t cash = star.number("SELECT cash FROM data");
    double fans = star.db.value<double>("SELECT fans FROM listener_base");
    for (int week = 0; week < 3; week++) star.week();
    EXPECT_EQ(star.number("SELECT jobID + jobWeeks FROM data"), 0);
    EXPECT_EQ(star.number("SELECT sold FROM tour_state"), 12 * 8'000);
    EXPECT_EQ(store::credit(star.db, star.who), 70);
    EXPECT_EQ(store::restLeft(star.db, star.who), 24);
    EXPECT_GT(star.number("SELECT cash FROM data"), cash + star.number("SELECT profit FROM tours") / 2);
    EXPECT_GT(star.number("SELECT profit FROM tours"), 2'000'000);
    EXPECT_GT(star.db.value<double>("SELECT fans FROM listener_base"), 0.9 * fans);
    EXPECT_FALSE(store::book(star.db, star.who, booking)) << "rested";
    star.week();
    EXPECT_EQ(store::restLeft(star.db, star.who), 23);
}

TEST(Tour, SellsAbroadWhatItsPlanCounts) {
    Star star;
    std::vector<std::string> countries{"us", "br", "ca", "mx"};
    store::Booking booking{.name = "One", .area = 4, .shows = 36, .showsAWeek = 2, .revenue = 300'000};
    booking.countries = countries;
    ASSERT_TRUE(store::book(star.db, star.who, booking));
    double part = store::ticketsAbroad(star.db, star.who, countries);
    EXPECT_LT(part, 0.9);
    star.week();
    EXPECT_NEAR(star.number("SELECT sold FROM tour_state"), 2 * 70'000 * part, 5'000); // they get known there
}

TEST(Tour, PlaysAWeekForEachSummary) {
    Star star;
    ASSERT_TRUE(
        store::book(star.db, star.who, {.name = "A", .area = 1, .shows = 4, .showsAWeek = 4, .revenue = 30'000}));
    for (int week = 0; week < 3; week++) // of a month
        for (const auto& step : week::pipeline::new_(star.db, star.who, week::state::load(star.db, star.who)).steps)
            step.run();
    star.week();
    EXPECT_EQ(star.number("SELECT sold FROM tour_state"), 4 * 1'500);
    EXPECT_EQ(store::credit(star.db, star.who), 70);
    EXPECT_EQ(star.number("SELECT COUNT(*) FROM news WHERE headline IN ('Test announced a tour: \"A\"', 'Test came "
                          "home from \"A\": 6,000 people were there')"),
              2);
}

TEST(Tour, GoesOnWithinAMonth) {
    Star star;
    ASSERT_TRUE(
        store::book(star.db, star.who, {.name = "A", .area = 1, .shows = 12, .showsAWeek = 4, .revenue = 30'000}));
    int64_t cash = star.number("SELECT cash FROM data");
    for (week::Advance month(star.db, star.who, time::advance::MONTH); !month.done();) month.step();
    EXPECT_EQ(star.number("SELECT sold FROM tour_state"), 12 * 1'500);
    EXPECT_EQ(star.number("SELECT jobID FROM data"), 0);
    EXPECT_EQ(store::restLeft(star.db, star.who), 11) << "a week of it has passed";
    EXPECT_GT(star.number("SELECT cash FROM data"), cash + star.number("SELECT profit FROM tours") / 2);
    auto told = week::ledger::revenue(star.db, star.who);
    auto tour = std::ranges::find(told, "A", &week::ledger::Line::label);
    ASSERT_NE(tour, told.end());
    EXPECT_EQ(tour->amount, star.number("SELECT profit FROM tours"));
}

// A game that is killed within a month comes back to the SUMMARY of its last whole week, whose OK pays the tour.
TEST(Tour, IsPaidOnceForAWeekThatEndedAKilledMonth) {
    Star star;
    ASSERT_TRUE(
        store::book(star.db, star.who, {.name = "A", .area = 1, .shows = 40, .showsAWeek = 4, .revenue = 30'000}));
    const double whole = star.number("SELECT COUNT(*) FROM stats") + 1;
    {
        week::Advance month(star.db, star.who, time::advance::MONTH);
        while (star.number("SELECT COUNT(*) FROM stats") <= whole) month.step(); // in its second week
    }
    EXPECT_TRUE(week::summaryIsOpen(star.db, star.who));
    EXPECT_EQ(star.number("SELECT profit FROM tours"), 0);
    EXPECT_EQ(star.number("SELECT jobWeeks FROM data"), 10);
}

TEST(Tour, IsCutShortOnce) {
    Star star;
    store::cutShort(star.db, star.who);
    EXPECT_EQ(store::credit(star.db, star.who), 60); // no tour, no broken promise
    ASSERT_TRUE(store::book(star.db, star.who, {.name = "A", .area = 1, .shows = 8, .revenue = 30'000}));
    death::store::die(star.db, star.who);
    EXPECT_EQ(store::credit(star.db, star.who), 45);
    store::cutShort(star.db, star.who);
    EXPECT_EQ(store::credit(star.db, star.who), 45);
    EXPECT_EQ(star.number("SELECT finished FROM tours"), 1);
}

TEST(Tour, PromotersOfferForFourWeeks) {
    Star star;
    WeekState state = week::state::load(star.db, star.who);
    scriptChance({0, 0});
    store::weekly(star.db, star.who, state, chance());
    std::vector<store::TourOffer> offers = store::offers(star.db, star.who);
    ASSERT_EQ(offers.size(), 1u);
    EXPECT_EQ(offers[0].area, 4);
    EXPECT_EQ(offers[0].weeksLeft, 4);
    EXPECT_EQ(store::offeredRevenue(star.db, star.who, offers[0]), 12'650'000);
    int64_t cash = star.number("SELECT cash FROM data");
    store::Booking booking{
        .name = "B", .area = 4, .shows = 44, .showsAWeek = 4, .revenue = 900'000, .offer = offers[0].id};
    {
        db::Transaction undone(star.db, db::Transaction::Kind::WHOLE);
        EXPECT_TRUE(store::book(star.db, star.who, booking));
        EXPECT_EQ(star.number("SELECT cash FROM data"), cash); // without a deposit
        EXPECT_TRUE(store::offers(star.db, star.who).empty());
    }
    scriptChance({0.99, 0.99, 0.99, 0.99, 0.99});
    for (int week = 0; week < 4; week++) store::weekly(star.db, star.who, state, chance());
    EXPECT_EQ(star.number("SELECT COUNT(*) FROM noti WHERE message = 'A tour offer ran out'"), 1);
    EXPECT_EQ(store::book(star.db, star.who, booking).message, "The promoter withdrew the offer");
}
