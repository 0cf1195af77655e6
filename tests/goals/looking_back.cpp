// The timeline, the year in review, and the world's records.
#include "career.h"
#include "career/record.h"
#include "career_player.h"
#include "core/time/calendar.h"
#include "engine/base/utf8.h"
#include "music/awards/catalog.h"
#include "music/listeners/history.h"
#include "phone/news/sites.h"
#include "progress/achievments/store.h"
#include "progress/briefing/store.h"
#include "progress/year/review.h"
#include "week_rules.h"

#include <algorithm>

using namespace game;

TEST(LookingBack, TellsTheCareerNewestFirst) {
    Career career(2015);
    career.open();
    db::Connection& db = career.db;
    db.exec("DELETE FROM news");
    db.exec("INSERT INTO news (who, id, year, week, kind, headline, ref) "
            "VALUES (1, NULL, 2016, 3, 'tour', 'The Barn Tour is booked', 0), "
            "(1, NULL, 2016, 3, 'release', 'Somebody has a song, too', 1000328)");
    db.exec("INSERT INTO awards (who, awardID, year, what, win) "
            "VALUES (1, 7, 2015, 'Night Bus', 1), (1, 101, 2016, 'Night Bus', 0)");
    db.exec("UPDATE data SET year = 2017");
    db.exec("INSERT INTO tours (who, name, finished, profit, year) VALUES (1, 'The Barn Tour', 1, 5, 2016), "
            "(1, '', 1, -1200, 2015)");
    db.exec("INSERT INTO scandal (who, kind, severity, year, week, open) VALUES (1, 'A LATE SHOW', 2, 2016, 3, 0)");
    auto told = [&](size_t most) {
        std::string all;
        for (const auto& year : briefing::timeline::group(briefing::store::timeline(db, 1, most)))
            for (const auto& entry : year.entries)
                all += std::to_string(year.year) + "/" + std::to_string(entry.week) + " " + entry.text + "\n";
        return all;
    };
    std::string gramophones = std::to_string(awards::catalog::ceremony(1)->week);
    EXPECT_TRUE(told(200).starts_with("2016/" + gramophones + " Nominated: ")) << told(200);
    EXPECT_TRUE(told(200).ends_with("2016/3 Scandal: A LATE SHOW\n2016/3 Somebody has a song, too\n"
                                    "2016/3 The Barn Tour is booked\n2016/1 Won: Night Bus\n"
                                    "2015/48 Tour finished - Tour (loss $1,200)\n"))
        << told(200);
    EXPECT_TRUE(told(2).ends_with("2016/3 Scandal: A LATE SHOW\n"));

    db.exec("UPDATE data SET year = 2016, week = 4"); // the night of the awards is still to come
    EXPECT_EQ(briefing::store::timeline(db, 1, 200).front().week, 4);
}

TEST(LookingBack, CallsEveryKindOfNewsInThePlayersLanguage) {
    constexpr int RUSSIAN = 11; // has other letters
    CareerPlayer player;
    player.save().exec("DELETE FROM news");
    player.save().exec("INSERT INTO news (who, year, week, headline) VALUES (1, 2010, 1, '1')");
    globals.L = RUSSIAN;
    for (const news::sites::NewsSite& site : news::sites::LIST)
        for (std::string_view kind : site.kinds) {
            player.save().exec("UPDATE news SET kind = ?", std::string(kind));
            player.enter("timeline");
            EXPECT_EQ(player.texts().find(engine::utf8::upper(std::string(kind))), std::string::npos) << kind;
        }
    globals.L = i18n::ENGLISH;
}

TEST(LookingBack, ReviewsTheYearThatIsOver) {
    CareerPlayer player(2015);
    db::Connection& db = player.save();
    EXPECT_FALSE(year::review::read(db, 1, 2015));
    player.save().exec("UPDATE data SET year = 2016, week = 1");
    EXPECT_TRUE(player.enter("yearreview").sees("A quiet year."));

    db.exec("INSERT INTO songs (who, id, title, released, album) VALUES (1, 5, 'Night Bus', 1, 1)");
    for (auto [year, week, streams] : {std::tuple(2014, 48, 1000), {2015, 12, 600}, {2015, 28, 600}})
        listeners::history::write(db, 1, time::calendar::absWeek(year, week), {{5, streams}});
    db.exec(
        "INSERT INTO stats (who, year, week, streams, money) VALUES (1, 2014, 48, 1000, 5000), (1, 2015, 1, 45, "
        "0), (1, 2015, 12, 600, 0), (1, 2015, 28, 600, 3800)");
    db.exec("DELETE FROM listener_year");
    db.exec("INSERT INTO listener_year (who, year, week, fans, casual, subs, cash) "
            "VALUES (1, 2014, 48, 100, 0, 0, 5000), (1, 2015, 48, 400, 0, 0, 3800)");
    db.exec(
        "INSERT INTO stream_event (who, year, kind, text) VALUES (1, 2015, 'playlist', 'A playlist'), "
        "(1, 2015, 'resurgence', 'Back again'), (1, 2015, 'viral', 'Viral'), (1, 2015, 'viral', 'Viral again'), "
        "(1, 2015, 'drift', 'Nothing')");
    auto review = year::review::read(db, 1, 2015);
    ASSERT_TRUE(review);
    EXPECT_EQ(review->moments, (std::vector<std::string>{"Viral again", "Viral", "A playlist"}));
    EXPECT_EQ(review->months[2], 600);
    EXPECT_EQ(review->streams, 1245);
    EXPECT_EQ(review->fansGained, 300);
    player.enter("yearreview");
    EXPECT_TRUE(player.sees("▲ 25%") && player.sees("March") && player.sees("-$1.2K"));
    EXPECT_EQ(player.tap("Continue").wait().scene(), "home");
}

TEST(LookingBack, ARecordIsBrokenByItsEqual) {
    Career career(2015);
    career.open();
    career.db.exec("UPDATE records SET on100 = 42");
    career.db.exec("UPDATE data SET cash = -500");
    auto records = achievments::store::records(career.db, 1);
    EXPECT_TRUE(records[4].broken());
    EXPECT_EQ(std::ranges::count_if(records, &achievments::store::Record::broken), 1);
    EXPECT_EQ(records[5].progress(), 0);
}

TEST(LookingBack, ABrokenRecordIsToldOnce) {
    const char* told = "SELECT COUNT(*) FROM noti WHERE scene = 'achievments'";
    check("week.achievments.update", {{"it falls", "UPDATE records SET on100 = 42", told, 1},
                                      {"it fell before",
                                       "UPDATE records SET on100 = 43;INSERT INTO world_record (who, name) "
                                       "VALUES (1, '42 Willa Windowsill')",
                                       told, 0},
                                      {"not yet", "UPDATE records SET on100 = 41", told, 0}});
    Market career(2016);
    career.open();
    career.db.exec("UPDATE records SET on100 = 42");
    career.open(); // the game was closed before the week that tells it
    WeekTotals totals{&career.db, career.who};
    week::pipeline::run("week.achievments.update", career.db, career.who, career.state(), totals);
    EXPECT_EQ(career.db.value<int>(told), 1);
}
