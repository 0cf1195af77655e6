// Radio, music television and records, by their rules and as a career of 1985 lives with them.
#include "career.h"
#include "career/week/advance.h"
#include "career/week/ledger.h"
#include "career/week/single_part.h"
#include "career/week/state.h"
#include "career_player.h"
#include "core/i18n/i18n.h"
#include "music/analog/model.h"
#include "music/analog/store.h"
#include "music/analog/switch.h"
#include "music/analog/week.h"
#include "music/era/model.h"
#include "music/releases/store.h"
#include "releases/studio.h"

using namespace game;
namespace model = analog::model;

TEST(Radio, PlaysSongsAsLongAsTheyAreFresh) {
    struct Case {
        double appeal;
        int age;
        double popularity, fit, lift;
        int spins;
    };
    for (const Case& c : std::initializer_list<Case>{{1.8, 0, 50, 1, 1, 12},
                                                     {1.8, 1, 50, 1, 1, 24},
                                                     {1.8, 6, 50, 1, 1, 36},
                                                     {1.8, 10, 50, 1, 1, 21},
                                                     {1.8, 26, 50, 1, 1, 2},
                                                     {1.8, 27, 50, 1, 1, 0},
                                                     {1.8, 2, 50, 1, 1.6, 57},
                                                     {3.6, 2, 100, 1, 1, 60},
                                                     {1.8, 2, 50, 0.55, 1, 19},
                                                     {1.8, 2, 100, 0, 1, 0}})
        EXPECT_EQ(model::spins(c.appeal, c.age, c.popularity, c.fit, c.lift), c.spins) << c.age << " " << c.fit;
    EXPECT_EQ(model::radioReach(12, 45'000, 0), 162'000);
    EXPECT_NEAR(model::lift(36, 0), 1.14, 1e-9);
    EXPECT_NEAR(model::lift(500, 0), 1.7, 1e-9);
}

TEST(Television, TurnsVideosByTheirScore) {
    EXPECT_EQ(model::tvLevel(5, 50, 0, 1985), 3);
    EXPECT_EQ(model::tvLevel(10, 50, 0, 1985), 4);
    EXPECT_EQ(model::tvLevel(5, 0, 0, 1985), 2);
    EXPECT_EQ(model::tvLevel(5, 50, 10, 1985), 2);
    EXPECT_EQ(model::tvLevel(10, 100, 0, 1980), 1);
    EXPECT_EQ(model::tvViewers(4, 100), 3'360'000);
    EXPECT_EQ(model::tvViewers(2, 0), 216'000);
}

TEST(Records, AreSplitPaidAndPressed) {
    std::array<double, 3> of1985 = era::model::formatShare(1985);
    EXPECT_EQ(model::splitFormats(1000, of1985).units, (model::Units{300, 600, 100}));
    EXPECT_EQ(model::splitFormats(1000, of1985, model::Formats{true, true, false}).units,
              (model::Units{316, 633, 0}));
    EXPECT_EQ(model::splitFormats(1000, of1985, model::Formats{false, true, false}).total, 800);
    EXPECT_EQ(model::splitFormats(1000, of1985, model::Formats{}).total, 0);
    EXPECT_EQ(model::pay({300, 600, 100}, false), 1540);
    EXPECT_EQ(model::pay({10, 20, 0}, true), 11);
    EXPECT_EQ(model::pressingCost({true, true, false}, 1.25), 5625);
}

TEST(AnalogCareer, IsHeardOnTheRadioAndSellsRecords) {
    CareerPlayer player(1985);
    db::Connection& db = player.save();
    db.exec("UPDATE data SET popularity = 60, cash = 20000, level = 0.6");
    db.exec("UPDATE listener_base SET casual = 3000000, fans = 200000");
    int64_t song = write(db, globals.Who, {.title = "Blue"});
    db.exec("INSERT OR REPLACE INTO item_genre (who, kind, id, genre) VALUES (?, 'song', ?, 'Rock')", globals.Who,
            song);
    releases::store::releaseSingle(db, globals.Who, song);
    player.enter("radio").tap("GO").wait();
    EXPECT_TRUE(player.sees("ON TOUR WITH Blue (4)"));
    EXPECT_EQ(player.number("SELECT cash FROM data"), 18'000);
    EXPECT_EQ(player.number("SELECT weekpoints FROM data"), 75);

    week::weeks(db, globals.Who, 1);
    EXPECT_GT(player.number("SELECT SUM(spins) FROM airplay"), 10);
    EXPECT_GT(player.number("SELECT singles FROM physical_week"), 0);
    EXPECT_GT(player.number("SELECT earned FROM physical_week"), 0);
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM noti WHERE message = 'First pressing paid for Blue (-$2,375)'"),
              1);
    week::weeks(db, globals.Who, 1);
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM noti WHERE message LIKE 'First pressing%'"), 0);

    db.exec("INSERT INTO labels (who, now, name, weeks) VALUES (?, 1, 'Velvet Anchor', 40)", globals.Who);
    releases::store::releaseSingle(db, globals.Who, write(db, globals.Who, {.title = "Green"}));
    week::weeks(db, globals.Who, 1);
    EXPECT_EQ(week::ledger::spent(db, globals.Who, "PRESSING OF RECORDS"), 2'375) << "labels advance nothing here";
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM release_format WHERE pressed = 1"), 2);
    player.enter("radio");
    EXPECT_TRUE(player.sees("Blue"));

    db.exec("UPDATE data SET popularity = 19");
    player.enter("tv");
    EXPECT_TRUE(player.sees("NEEDS POPULARITY 20"));
    player.tap("BOOK").wait();
    EXPECT_TRUE(player.sees("AGAIN IN 4 WEEKS"));
}

TEST(AnalogCareer, ToursTheStationsForFourWeeks) {
    Career career(1985);
    career.open();
    db::Connection& db = career.db;
    int who = career.who;
    db.exec("UPDATE data SET cash = 20000, popularity = 40 WHERE who = ?", who);
    int64_t song = write(db, who);
    db.exec("UPDATE songs SET released = 1, luck = 1, quality = 1 WHERE id = ?", song);
    ASSERT_TRUE(analog::store::radioTour(db, who));
    EXPECT_FALSE(analog::store::radioTour(db, who)); // a second tap
    EXPECT_EQ(db.value<int64_t>("SELECT cash FROM data WHERE who = ?", who), 18'000);
    EXPECT_EQ(analog::store::cooldown(db, who, analog::store::Action::TOUR), 6);
    for (int age = 0; age < 6; age++) {
        auto tour = analog::store::radio(db, who).tour;
        EXPECT_EQ(tour ? tour->weeksLeft : 0, std::max(4 - age, 0));
        double popularity = db.value<double>("SELECT popularity FROM data WHERE who = ?", who);
        week::weeks(db, who, 1);
        EXPECT_EQ(db.value<int>("SELECT spins FROM airplay WHERE who = ? AND station = 'top40'", who),
                  model::spins(0.8 + 0.04 * 6, age, popularity, 1, age < 4 ? 1.6 : 1))
            << age;
    }
    EXPECT_TRUE(analog::store::radioTour(db, who));
}

TEST(AnalogCareer, RefusesWithoutTakingAnything) {
    Career career(1985);
    career.open();
    db::Connection& db = career.db;
    int who = career.who;
    write(db, who);
    using Act = Outcome (*)(db::Connection&, int);
    struct Case {
        const char* state;
        Act act;
        const char* message;
    };
    constexpr Act TOUR = analog::store::radioTour, LIVE = analog::store::tvLive,
                  INTERVIEW = analog::store::tvInterview;
    for (const Case& c : std::initializer_list<Case>{
             {"UPDATE songs SET released = 2", TOUR, "RELEASE A SONG FIRST"}, // a guest verse is none
             {"UPDATE songs SET released = 1", TOUR, "NOT ENOUGH CASH"},
             {"UPDATE data SET cash = 9000, weekpoints = 14, popularity = 19", TOUR, "NOT ENOUGH ENERGY"},
             {"UPDATE data SET level = level", INTERVIEW, "NOT ENOUGH ENERGY"},
             {"UPDATE data SET weekpoints = 100", LIVE, "NEEDS POPULARITY 20"},
             {"UPDATE data SET popularity = 20, jail = 1", LIVE, "NOT POSSIBLE FROM PRISON"},
             {"UPDATE analog_meta SET lastLive = 1985 * 48 - 3", LIVE, "AGAIN IN 2 WEEKS"},
             {"UPDATE data SET year = 1980", LIVE, "MUZIKTV STARTS IN 1981"},
             {"UPDATE data SET year = 1980", INTERVIEW, "MUZIKTV STARTS IN 1981"}}) {
        db.exec(c.state);
        auto before = db.row<int64_t, int, double>("SELECT cash, weekpoints, popularity FROM data");
        Outcome outcome = c.act(db, who);
        EXPECT_FALSE(outcome);
        EXPECT_EQ(outcome.message, c.message);
        EXPECT_EQ(before, (db.row<int64_t, int, double>("SELECT cash, weekpoints, popularity FROM data")));
    }
}

TEST(AnalogCareer, AnswersInPolishToo) {
    CareerPlayer player(1985);
    globals.L = 2;
    EXPECT_EQ(i18n::tr(analog::store::radioTour(player.save(), globals.Who).message), "NAJPIERW WYDAJ PIOSENKĘ");
    EXPECT_EQ(i18n::tr(analog::store::tvLive(player.save(), globals.Who).message), "WYMAGA POPULARNOŚCI 20");
    globals.L = 5;
    i18n::setDictionary(globals.L, "msgid \"\"\n"); // a language without texts of its own
    EXPECT_EQ(analog::store::radioTour(player.save(), globals.Who).message, "RELEASE A SONG FIRST");
    i18n::setDictionary(globals.L, "");
    globals.L = 1;
}

TEST(AnalogCareer, IsPaidForRecordsAfterLabelAndWriter) {
    Career career(1985);
    career.open();
    db::Connection& db = career.db;
    int who = career.who;
    int64_t song = write(db, who);
    db.exec("UPDATE songs SET released = 1, newviews = 12000 WHERE id = ?", song);
    auto earn = [&](const char* change) {
        db.exec(change);
        week::ledger::open(db, who);
        WeekTotals totals{.db = &db, .who = who, .analog = true};
        week::pipeline::run("week.analog.revenue", db, who, week::state::load(db, who), totals);
        return week::ledger::earned(db, who, "RECORD SALES");
    };
    EXPECT_EQ(earn("UPDATE data SET week = 1"), 38);
    EXPECT_EQ(db.value<int64_t>("SELECT singles FROM physical_week"), 100);
    EXPECT_EQ(earn("UPDATE songs SET label = 3"), 7);
    EXPECT_EQ(earn("INSERT INTO label_rights (who, song, owner, labelId, revertAbs) "
                   "SELECT who, id, 'player', 0, 0 FROM songs"),
              38)
        << "bought back";
    db.exec("DELETE FROM label_rights");
    EXPECT_EQ(earn("INSERT INTO song_origin (who, songId, royalty) SELECT who, id, 0.5 FROM songs"), 3);
    EXPECT_EQ(earn("UPDATE songs SET label = 0"), 19);
    EXPECT_EQ(earn("UPDATE songs SET newviews = 119"), 0);
}

TEST(AnalogCareer, ChoosesFormatsUntilTheRecordIsPressed) {
    CareerPlayer player(1985);
    db::Connection& db = player.save();
    db.exec("UPDATE data SET cash = 20000, level = 0.4"); // where all costs a quarter more
    int64_t album = releases::store::create(db, globals.Who, "First Light", false);
    player.enter("records").scrollTo("VINYL $3,750").tap("VINYL $3,750").wait();
    EXPECT_EQ(analog::store::unreleased(db, globals.Who).front().on, (model::Formats{false, true, true}));
    EXPECT_TRUE(analog::store::toggleFormat(db, globals.Who, "album", album, 1));
    EXPECT_FALSE(analog::store::toggleFormat(db, globals.Who, "album", album, 2)); // the last one
    db.exec("UPDATE release_format SET pressed = 1");
    EXPECT_FALSE(analog::store::toggleFormat(db, globals.Who, "album", album, 0));

    db.exec("UPDATE data SET cash = 1000");
    int64_t single = write(db, globals.Who, {.title = "Blue"});
    player.enter("createcover", {{"id", single}});
    EXPECT_TRUE(player.sees("$468 this week")) << "the cheapest format, while the cash doesn't cover all";
    player.tap("VINYL $937").wait();
    EXPECT_TRUE(player.sees("$1,406 this week"));
    player.enter("records").scrollTo("CASSETTE $468").tap("CASSETTE $468").wait();
    releases::store::releaseSingle(db, globals.Who, single);
    week::weeks(db, globals.Who, 1);
    EXPECT_EQ(week::ledger::spent(db, globals.Who, "PRESSING OF RECORDS"), 937) << "on vinyl only";

    // What the screen says is what the week takes, on a label as well, and a poor artist isn't ruined unasked.
    db.exec("INSERT INTO labels (who, now, name, weeks) VALUES (?, 1, 'Loud', 90)", globals.Who);
    db.exec("UPDATE data SET cash = 600");
    int64_t second = write(db, globals.Who);
    player.enter("createcover", {{"id", second}});
    EXPECT_TRUE(player.sees("$468 this week"));
    player.tap("USE THIS COVER").wait();
    week::weeks(db, globals.Who, 1);
    EXPECT_EQ(week::ledger::spent(db, globals.Who, "PRESSING OF RECORDS"), 468);

    db.exec("UPDATE data SET cash = 2000");
    int64_t untouched = releases::store::create(db, globals.Who, "Second Light", false);
    player.enter("createcover2", {{"id", untouched}});
    EXPECT_TRUE(player.sees("$1,875 this week")) << player.texts();
    ASSERT_TRUE(releases::store::releaseAlbum(db, globals.Who, untouched));
    week::weeks(db, globals.Who, 1);
    EXPECT_EQ(week::ledger::spent(db, globals.Who, "PRESSING OF RECORDS"), 1875);
}

// What stands on an album's page is what went over the counter, and the shop's total never forgets a week.
TEST(AnalogCareer, CountsTheSameRecordsInTheShopAndOnTheAlbum) {
    Career career(1985);
    career.open();
    db::Connection& db = career.db;
    int who = career.who;
    db.exec("UPDATE listener_base SET casual = 3000000, fans = 200000");
    int64_t single = write(db, who);
    releases::store::releaseSingle(db, who, single);
    week::weeks(db, who, 3);
    int64_t album = releases::store::create(db, who, "First Light", false);
    releases::store::add(db, who, album, single); // whose listeners order the album
    for (size_t format : {0, 2, 1})               // on vinyl and CD, not on cassette
        ASSERT_TRUE(analog::store::toggleFormat(db, who, "album", album, format));
    releases::store::releaseAlbum(db, who, album);
    ASSERT_GT(db.value<int64_t>("SELECT sales FROM albums WHERE id = ?", album), 0);
    week::weeks(db, who, 1);
    auto store = [&] { return analog::store::records(db, who); };
    EXPECT_EQ(store().week.albums, store().albums.front().sales);
    EXPECT_LE(store().week.units[1], store().week.singles) << "no album on cassette";
    week::weeks(db, who, 110);
    EXPECT_EQ(store().allTime.albums, store().albums.front().sales);
}

TEST(AnalogCareer, TakesItsAudienceToTheInternet) {
    Career career(2000);
    career.open();
    db::Connection& db = career.db;
    int who = career.who;
    db.exec("UPDATE listener_base SET fans = 40000 WHERE who = ?", who);
    db.exec("INSERT INTO tv_rotation (who, videoId, level, viewers, weeks) VALUES (?, 1, 4, 2000000, 0)", who);
    analog::switch_::SocialCarryOver added = analog::switch_::run(db, who, 2001, 1);
    EXPECT_EQ(added.subs, 14'000);
    EXPECT_EQ(added.instagram, 10'000);
    EXPECT_EQ(added.twitter, 8'000);
}

TEST(AnalogCareer, EndsWithTheYear2000) {
    Career career(2000);
    career.open();
    db::Connection& db = career.db;
    int who = career.who;
    auto followers = [&] { return db.value<int64_t>("SELECT ig_followers FROM data WHERE who = ?", who); };
    db.exec("UPDATE data SET week = 47 WHERE who = ?", who);
    db.exec("UPDATE listener_base SET fans = 40000 WHERE who = ?", who);
    week::weeks(db, who, 1);
    int64_t before = followers();
    week::weeks(db, who, 1);
    int64_t carried = followers() - before;
    EXPECT_GT(carried, 1000);
    week::weeks(db, who, 2);
    EXPECT_LT(followers() - before - carried, carried / 2); // only once
    EXPECT_EQ(db.value<int64_t>("SELECT COUNT(*) FROM physical_week WHERE who = ?", who), 2);
    EXPECT_FALSE(analog::active(db, who));
}
