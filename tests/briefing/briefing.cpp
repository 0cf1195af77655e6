// What the briefing tells, in which order, and where it leads.
#include "career.h"
#include "career_player.h"
#include "core/game.h"
#include "core/i18n/i18n.h"
#include "music/releases/store.h"
#include "progress/briefing/store.h"
#include "progress/goals/catalog.h"

#include <map>
#include <set>

using namespace game;
using namespace briefing;

TEST(Briefing, TellsDangersThenDecisionsThenTriumphsThenTheRest) {
    using week::Weight;
    auto lines = [](const rules::BriefingFacts& facts) {
        std::string all;
        for (const rules::BriefingItem& item : rules::items(facts, 20)) all += item.line + "\n";
        return all;
    };
    rules::BriefingFacts busy{.week = 44,
                              .scandals = 1,
                              .bandEvent = true,
                              .waiting = {{"Last month's idea", "stocks", Weight::ROUTINE},
                                          {"An idea", "shop", Weight::ROUTINE},
                                          {"Your video shoot needs a decision", "videos"},
                                          {"You are in prison", "", Weight::DANGER}},
                              .notices = {{"Love cost you $30", Weight::RECEIPT},
                                          {"A song is on the radio"},
                                          {"Song two is going viral"},
                                          {"PLATINUM", Weight::TRIUMPH},
                                          {"2 songs on the Hot 100", Weight::NEWS}},
                              .stress = 80.6,
                              .red = "The bank sells your things",
                              .loanBalance = 151,
                              .loanLimit = 100,
                              .taxWeek = true,
                              .tourOffer = 4,
                              .beefHeat = 50,
                              .beefWith = "The Angry Florists"};
    EXPECT_EQ(lines(busy),
              "The bank sells your things\nA scandal is waiting for your answer\nYou are in prison\n"
              "Stress is 81 - burnout is near\nYour debt is too high - repay some of it\n"
              "Your band needs a decision\nYour video shoot needs a decision\n"
              "PLATINUM\nYour beef with The Angry Florists is at 50 heat\n"
              "Tax is due at the end of the year (4 weeks)\nA promoter offered you a tour - 4 weeks left\n"
              "2 songs on the Hot 100\n"
              "A song is on the radio\nAn idea\nSong two is going viral\nLove cost you $30\n");
    EXPECT_EQ(lines({.week = 43,
                     .stress = 60,
                     .loanBalance = 150,
                     .loanLimit = 100,
                     .taxWeek = true,
                     .beefHeat = 29.9,
                     .labelWeeks = 5}),
              "");
    EXPECT_EQ(lines({.week = 48,
                     .stress = 80,
                     .taxWeek = true,
                     .daily = rules::Challenge{"Practise", 0.5, 3},
                     .world = "#1 in Japan",
                     .goalRatio = 0.9,
                     .goalTitle = "50% off"}),
              "Stress is 80 - burnout is near\nTax is due this week\nAround the world: #1 in Japan\n"
              "Almost there: 50% off (90%)\nDaily challenge: Practise (50%, 3 day streak)\n");
    // One line is enough for a challenge.
    const rules::Challenge video{"Release a music video", 0, 3};
    std::string news = "A new challenge: Release a music video";
    EXPECT_EQ(lines({.notices = {{news}}, .challenge = video}), news + "\n");
    EXPECT_EQ(lines({.challenge = video, .daily = video}),
              "Daily challenge: Release a music video (0%, 3 day streak)\n");
}

// Stress and the next song are told for years to those who never chart: each leads every other week only, and there
// is a life beside the songs.
TEST(Briefing, LeavesRoomInALongCareerWithoutFame) {
    rules::BriefingFacts facts{.waiting = {{"Open a gym", "shop", week::Weight::ROUTINE}},
                               .notices = {{"A song is on the radio"}},
                               .stress = 61,
                               .openGoal = "Get married",
                               .beginning = rules::Beginning{.songs = true, .released = true, .quietWeeks = 5}};
    auto lines = [&](int week, bool settled) {
        facts.week = week;
        facts.beginning->settled = settled;
        std::string all;
        for (const rules::BriefingItem& item : rules::items(facts, 20)) all += item.line + "\n";
        return all;
    };
    const std::string stress = "Stress is 61 - it costs you pay and fans\n", radio = "A song is on the radio\n",
                      write = "5 quiet weeks - write your next song\n", goal = "Still open: Get married\n",
                      idea = "Open a gym\n";
    EXPECT_EQ(lines(5, false), stress + radio + write);
    EXPECT_EQ(lines(5, true), stress + radio + write + goal + idea);
    EXPECT_EQ(lines(6, true), radio + goal + write + stress + idea);
    facts.beginning = rules::Beginning{.songs = true,
                                       .released = true,
                                       .practised = true,
                                       .best = 9'000,
                                       .entry = 5'000'000,
                                       .plays = 12'000,
                                       .levelAt = 100'000};
    EXPECT_EQ(lines(5, false), stress + radio + "Fame level 1: from 100K plays a week - you have 12K\n");
}

// Who never buys a share reads of it for decades.
TEST(Briefing, RemindsAStarOfTheSameIdeaOnceAQuarter) {
    std::map<std::string, std::set<int>> months;
    for (int week = 1; week <= 48; week++) {
        rules::BriefingFacts facts{.week = week,
                                   .waiting = {{"Buy shares", "stocks", week::Weight::ROUTINE},
                                               {"Open a gym", "shop", week::Weight::ROUTINE}}};
        for (const rules::BriefingItem& item : rules::items(facts, 20)) months[item.line].insert((week - 1) / 4);
    }
    EXPECT_EQ(months["Buy shares"], (std::set{0, 3, 6, 9}));
    EXPECT_EQ(months["Open a gym"], (std::set{1, 4, 7, 10}));
}

// A star who releases nothing loses nearly all fans within a year, and hears of it while there is time.
TEST(Briefing, TellsAStarThatSilenceCostsFansAndFame) {
    rules::BriefingFacts facts{
        .openGoal = "Get married", .quietWeeks = 7, .fame = rules::Fame{11, 100'000'000, 75'200'000}};
    auto lines = [&](int week) {
        facts.week = week;
        std::string all;
        for (const rules::BriefingItem& item : rules::items(facts, 20)) all += item.line + "\n";
        return all;
    };
    const std::string fame = "Fame level 11: from 100M plays a week - you have 75.2M\n",
                      goal = "Still open: Get married\n";
    EXPECT_EQ(lines(2), goal);
    EXPECT_EQ(lines(6), fame);
    facts.quietWeeks = 8;
    EXPECT_EQ(lines(2), "8 quiet weeks - write your next song\n" + goal);
    facts.finished = "Night Bus";
    EXPECT_EQ(lines(2), "8 quiet weeks - release \"Night Bus\"\n" + goal);
    facts.quietWeeks = 20;
    EXPECT_EQ(lines(6), "Your fans are drifting away. Release something!\n" + fame);
    EXPECT_EQ(lines(7), "20 quiet weeks - release \"Night Bus\"\n" + fame);
}

// HOME has two lines, and cuts what is longer than they are.
TEST(Briefing, HomeBeginsWithWhatMattersAndShowsWhatCanBeRead) {
    using week::Weight, rules::NOTICE;
    const std::string longer = "a line that HOME can't show to its end";
    auto shown = [](std::vector<rules::BriefingItem> items) {
        rules::arrange(items, 2, [](const rules::BriefingItem& item) { return item.line.size() < 20; });
        return items[0].line + " | " + items[1].line;
    };
    EXPECT_EQ(shown({{"DEBT", Weight::DANGER, 0, "", longer}, {"TAX", Weight::NEWS, 0, "", "tax"}}),
              longer + " | tax");
    EXPECT_EQ(shown({{"DEBT", Weight::DANGER, 0, "", "debt"},
                     {NOTICE, Weight::NEWS, 0, "", longer},
                     {NOTICE, Weight::ROUTINE, 0, "", "a plaque"}}),
              "debt | a plaque");
    EXPECT_EQ(shown({{NOTICE, Weight::NEWS, 0, "", "a hit"},
                     {NOTICE, Weight::NEWS, 0, "", "another"},
                     {rules::NEXT, Weight::ROUTINE, 0, "", longer}}),
              "a hit | " + longer)
        << "a beginner's next step";
    EXPECT_EQ(shown({{rules::NEXT, Weight::ROUTINE, 0, "", "better gear"},
                     {"CHALLENGE", Weight::ROUTINE, 0, "", longer},
                     {NOTICE, Weight::RECEIPT, 0, "", "love cost $10"}}),
              "better gear | " + longer)
        << "a receipt isn't news";
}

TEST(Briefing, AGoalFollowsTheSuccessThatReachedIt) {
    rules::BriefingFacts facts;
    facts.notices = {{"Goal reached: Reach a fame level", week::Weight::TRIUMPH, "goals"},
                     {"You reached fame level 1: Starting Artist", week::Weight::TRIUMPH, "famerate"}};
    EXPECT_EQ(rules::items(facts, 9)[0].line, "You reached fame level 1: Starting Artist");
}

// The save keeps its notices in English, and what waits is told in the player's language.
TEST(Briefing, TellsNothingTwiceInAnyLanguage) {
    globals.L = 2;
    i18n::setDictionary(2, "msgid \"Your video shoot needs a decision\"\nmsgstr \"Teledysk czeka na decyzję\"\n");
    rules::BriefingFacts facts{.waiting = {{"Teledysk czeka na decyzję", "videos"}},
                               .notices = {{"Your video shoot needs a decision"}}};
    size_t told = rules::items(facts, 20).size();
    i18n::setDictionary(2, "");
    globals.L = 1;
    EXPECT_EQ(told, 1);
}

TEST(Briefing, CountsTheWeeksUntilTheBankSells) {
    CareerPlayer player(2015);
    player.save().exec("UPDATE data SET cash = -5000");
    player.save().exec("UPDATE solvency SET weeksRed = 1");
    const char* warning = "In debt: your things are sold in 3 weeks";
    player.enter("home").tap(warning).wait();
    EXPECT_EQ(player.scene(), "briefing");
    player.tap(warning).wait();
    EXPECT_EQ(player.scene(), "bank");
    EXPECT_TRUE(player.sees(warning));
}

TEST(Briefing, LeadsNobodyOnTourOrToANewSongFromPrison) {
    Career career(2015);
    career.open();
    career.db.exec("INSERT INTO tour_offer (who, area, shows, bonus, weeksLeft) VALUES (?, 1, 10, 0, 2)",
                   career.who);
    career.db.exec("INSERT INTO songs (who, title, released, album, year, month) VALUES (?, 'Bus', 1, 1, 2014, 1)",
                   career.who);
    career.db.exec("INSERT INTO chartsHistory VALUES (?, 1, 9, 9)", career.who);
    EXPECT_EQ(briefing::store::facts(career.db, career.who).tourOffer, 2);
    EXPECT_EQ(briefing::store::facts(career.db, career.who).quietWeeks, 48);
    career.db.exec("UPDATE data SET jail = 1");
    EXPECT_FALSE(briefing::store::facts(career.db, career.who).tourOffer);
    EXPECT_EQ(briefing::store::facts(career.db, career.who).quietWeeks, 0);
}

TEST(Timeline, KeepsTheFirstsOfALongCareer) {
    std::vector<timeline::TimelineEntry> entries{{1990, 1, "goal", "First song"},
                                                 {1991, 1, "award", "First award"}};
    for (int year = 1992; year < 2020; year++) entries.push_back({year, 1, "award", "One more"});
    std::vector<timeline::TimelineEntry> kept = timeline::merge(entries, 5);
    ASSERT_EQ(kept.size(), 5u);
    EXPECT_EQ(kept[0].year, 2019);
    EXPECT_EQ(kept[3].text, "First award");
    EXPECT_EQ(kept[4].text, "First song");
}

TEST(Briefing, TakesOverHomeAndLeadsToTheScandal) {
    CareerPlayer player(2015);
    EXPECT_FALSE(player.enter("home").sees("Stress is 86 - burnout is near"));
    player.save().exec("UPDATE wellbeing SET stress = 85.5");
    player.save().exec("INSERT INTO scandal VALUES (1, NULL, 'A LATE SHOW', 2, 2014, 48, 1)");
    player.enter("home").tap("A scandal is waiting for your answer").wait();
    EXPECT_EQ(player.scene(), "briefing");
    EXPECT_TRUE(player.sees("Stress is 86 - burnout is near"));
    player.tap("A scandal is waiting for your answer").wait();
    EXPECT_EQ(player.scene(), "wellbeing");
    player.scrollTo("STAY SILENT").tap("STAY SILENT").wait();
    EXPECT_TRUE(player.sees("YOU STAYED SILENT"));
    EXPECT_FALSE(player.sees("STAY SILENT"));
}

TEST(Briefing, LeadsASilentStarBackToTheStudio) {
    CareerPlayer player(2015);
    db::Connection& db = player.save();
    db.exec("INSERT INTO songs (who, title, released, album, feat1, year, month) VALUES (1, 'Old Hit', 1, 1, '-', "
            "2014, 20)");
    db.exec("INSERT INTO chartsHistory (who, id, best) VALUES (1, ?, 1)", db.lastId());
    player.enter("home").tap("29 quiet weeks - write your next song").wait();
    EXPECT_EQ(player.scene(), "briefing");
    player.tap("29 quiet weeks - write your next song").wait();
    EXPECT_EQ(player.scene(), "newsong");
}

TEST(Briefing, ASilentStarReadsOfTheBestThatLiesReady) {
    Career career(2015);
    career.open();
    auto song = [&](const char* title, int released, int64_t album, int year, double prod) {
        career.db.exec(
            "INSERT INTO songs (who, title, released, album, year, month, lyrics, flow, prod, voice, quality) "
            "VALUES (?, ?, ?, ?, ?, 40, 5, 5, ?, 5, 5)",
            career.who, title, released, album, year, prod);
    };
    auto ready = [&] {
        rules::BriefingFacts facts = briefing::store::facts(career.db, career.who);
        return facts.finished + " " + facts.finishedPlace;
    };
    song("Old Hit", 1, 1, 2013, 5);
    career.db.exec("INSERT INTO chartsHistory VALUES (?, 1, 9, 9)", career.who);
    song("Left Over", 0, 1, 2013, 20);
    EXPECT_EQ(ready(), " unreleased");
    song("Strong", 0, 1, 2014, 20);
    song("Weak", 0, 1, 2014, 5);
    EXPECT_EQ(ready(), "Strong unreleased");
    int64_t album = releases::store::create(career.db, career.who, "Barn Door", false);
    for (int track = 1; track <= 8; track++) song("Track", 0, album, 2014, 5);
    EXPECT_EQ(ready(), "Strong unreleased");
    song("Track", 0, album, 2014, 5);
    EXPECT_EQ(ready(), "Barn Door unr_albums");
}

TEST(Briefing, LeadsABeginnerStepByStep) {
    CareerPlayer player(2015);
    db::Connection& db = player.save();
    auto next = [&] {
        for (const rules::BriefingItem& item : store::items(db, 1, 12))
            if (item.key == "NEXT") return item.dest;
        return std::string();
    };
    EXPECT_EQ(next(), "newsong");
    db.exec("INSERT INTO songs (who, title, released, album, feat1, year, month, promo) "
            "VALUES (1, 'Night Bus', 0, 1, '-', 2015, 1, 0)");
    EXPECT_EQ(next(), "unreleased");
    player.enter("home").tap("Release your first song: \"Night Bus\"").wait();
    EXPECT_EQ(player.scene(), "briefing");
    db.exec("UPDATE songs SET released = 1");
    EXPECT_EQ(next(), "job");
    db.exec("UPDATE songs SET lyrics = 2, flow = 2, prod = 2, voice = 2, quality = 2");
    db.exec("UPDATE data SET cash = 6000"); // it pays for nobody who is much better
    EXPECT_NE(next(), "newsong");
    db.exec("UPDATE data SET cash = 1000000");
    EXPECT_EQ(next(), "newsong");
    player.enter("briefing").tap("Songs rated 2.0 rarely chart - pay for better help").wait();
    EXPECT_EQ(player.scene(), "newsong");
    EXPECT_EQ(player.tap("back").wait().scene(), "briefing"); // the other lines wait there
    db.exec("UPDATE songs SET lyrics = 8, prod = 8");
    EXPECT_EQ(next(), "studio2");
    db.exec("UPDATE studio SET micro = 8, monitors = 8, adapt = 10, laptop = 7");
    EXPECT_EQ(next(), "promo");
    db.exec("UPDATE songs SET promo = 1");
    EXPECT_EQ(next(), "socialmedia");
    db.exec("UPDATE data SET week = 2");
    EXPECT_NE(next(), "socialmedia") << "not every week";
    db.exec("UPDATE data SET week = 9");
    EXPECT_EQ(next(), "newsong");
    db.exec("UPDATE data SET cash = -1");
    EXPECT_EQ(next(), "job");
    EXPECT_FALSE(store::facts(db, 1).beginning->practised);
    db.exec("UPDATE data SET lyrics = 100, flow = 100, voice = 100, prod = 100");
    EXPECT_TRUE(store::facts(db, 1).beginning->practised) << "there is nothing left to learn";
    db.exec("INSERT INTO chartsHistory VALUES (1, 1, 99, 99)");
    EXPECT_EQ(next(), "");
}

TEST(Briefing, AnOpenGoalLeadsToWhereItIsReached) {
    CareerPlayer player;
    player.save().exec("INSERT INTO chartsHistory VALUES (?, 1, 90, 90)", globals.Who); // no beginner any more
    for (const goals::catalog::Goal& goal : goals::catalog::GOALS)
        if (goal.key != std::string("partner_60"))
            player.save().exec("INSERT INTO goal VALUES (?, ?, 1, 1, 2010, 1)", globals.Who, goal.key);
    player.enter("briefing").tap("Still open: A relationship at 60").wait();
    EXPECT_EQ(player.scene(), "relantionship");
}
