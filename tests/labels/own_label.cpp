// The player's own label, from its founding to a hit.
#include "business/labelco/catalog.h"
#include "business/labelco/deals.h"
#include "business/labelco/empire.h"
#include "career/chapters.h"
#include "career/week/ledger.h"
#include "career/week/notices.h"
#include "career/week/waiting.h"
#include "core/difficulty/profiles.h"
#include "market.h"
#include "week/studio/store.h"

#include <gtest/gtest.h>

using namespace game;
using namespace game::labelco;
using staff::Dept;

namespace {

struct OwnLabel : testing::Test {
    Market career{2010, 0.6};
    db::Connection& db = career.db;
    int who = career.who;
    void SetUp() override {
        career.open();
        db.exec("UPDATE data SET popularity = 60, cash = 100000000");
        ASSERT_TRUE(store::found(db, who, 3, "Pop"));
    }
    int64_t number(const std::string& select) { return db.value<int64_t>(select); }
    int64_t cash() { return number("SELECT cash FROM data"); }
    // One of the strongest artists of the scene, who simply comes along.
    int64_t star(int place = 0) {
        int64_t artist =
            db.value<int64_t>("SELECT id FROM npc_artist ORDER BY power DESC, id LIMIT 1 OFFSET ?", place);
        int now = empire::nowAbs(db, who);
        store::sign(db, who, {catalog::PLAYER_ID, artist, now, now + 96, 0.3, 0});
        return artist;
    }
    double morale(int64_t artist) { return empire::rosterRow(db, who, artist)->morale; }
};

} // namespace

TEST_F(OwnLabel, IsFoundedOnceByAFamousArtistForItsPrice) {
    EXPECT_EQ(store::mine(db, who)->name, "House of Test");
    EXPECT_EQ(cash(), 99'500'000);
    EXPECT_FALSE(store::found(db, who, 0, "Pop"));
    db.exec("DELETE FROM label_co WHERE id = 100");
    db.exec("UPDATE data SET popularity = 39");
    EXPECT_EQ(store::found(db, who, 0, "Pop").message, "NEEDS POPULARITY 40");
    db.exec("UPDATE data SET popularity = 40, cash = 499999");
    EXPECT_EQ(store::found(db, who, 0, "Pop").lack, Outcome::Lack::CASH);
    EXPECT_EQ(cash(), 499'999);
}

TEST_F(OwnLabel, TellsOfAYearWhatItsArtistsEarned) {
    db.exec("INSERT INTO label_week (who, abs, income, costs, own) VALUES (?, 2010 * 48 + 9, 9000, 1000, 5000)",
            who);
    std::string told;
    for (const career::Chapter& chapter : career::chapters(db, who, 2010)) told += chapter.text;
    EXPECT_EQ(told, "House of Test earned $3,000 with 0 artists.") << "the owner's songs aren't theirs";
}

TEST_F(OwnLabel, IsClosedWithAllItsBills) {
    int64_t artist = star();
    empire::hire(db, who, Dept::AR);
    empire::signDistribution(db, who, empire::majors(db, who)[0].id);
    db.exec("INSERT INTO stock_ipo (who, state) VALUES (?, 'listed')", who);
    EXPECT_FALSE(store::close(db, who)); // part of it is somebody else's
    db.exec("DELETE FROM stock_ipo");
    ASSERT_TRUE(store::close(db, who));
    EXPECT_FALSE(store::mine(db, who));
    EXPECT_FALSE(empire::rosterRow(db, who, artist));
    career.week();
    EXPECT_EQ(week::ledger::spent(db, who, "YOUR LABEL"), 0);
    db.exec("UPDATE data SET popularity = 60");
    ASSERT_TRUE(store::found(db, who, 0, "Rock")); // and starts from nothing
    EXPECT_FALSE(empire::distribution(db, who));
    EXPECT_EQ(empire::salaries(db, who), 0);
}

TEST_F(OwnLabel, HiresUpgradesAndLosesItsStaffWhenItIsBroke) {
    for (int level = 1; level <= 5; level++) EXPECT_TRUE(empire::hire(db, who, Dept::FINANCE));
    int64_t before = cash();
    EXPECT_FALSE(empire::hire(db, who, Dept::FINANCE));
    EXPECT_EQ(cash(), before);
    EXPECT_EQ(before, 99'500'000 - 40'000 - 121'000 - 232'000 - 368'000 - 525'000);
    EXPECT_TRUE(empire::staffMorale(db, who).empty());
    db.exec("UPDATE data SET cash = -1");
    int lost = 0;
    for (int week = 1; week < 40; week++) {
        db.exec("UPDATE data SET week = ?", week);
        lost += int(empire::staffMorale(db, who).size());
    }
    EXPECT_EQ(empire::levels(db, who)[size_t(Dept::FINANCE)], std::max(0, 5 - lost));
    EXPECT_GT(lost, 1);
}

TEST_F(OwnLabel, HearsTheSameNoUntilTheWeekIsOver) {
    // An artist under contract elsewhere stays there when the bid is lost, so it could be tried again and again.
    int64_t artist = number("SELECT artist FROM label_roster WHERE state = 'active' LIMIT 1");
    db.exec("UPDATE label_roster SET untilAbs = ? WHERE artist = ?", empire::nowAbs(db, who) + 8, artist);
    int64_t before = cash();
    for (int attempt = 0; attempt < 30; attempt++) EXPECT_FALSE(store::offer(db, who, artist, "low").good);
    EXPECT_EQ(cash(), before);
    EXPECT_FALSE(empire::rosterRow(db, who, artist));
    for (int i = 0; i < 5; i++) empire::hire(db, who, Dept::LEGAL);
    // Who has left the stage has left the label, too.
    int64_t retired = empire::poachable(db, who)[0].artist;
    db.exec("UPDATE npc_era SET retire = 1900 WHERE artist = ?", retired);
    store::letRetired(db, who);
    auto open = empire::poachable(db, who);
    EXPECT_TRUE(std::ranges::none_of(open, [&](const auto& each) { return each.artist == retired; }));
    for (size_t i = 0; i < 6; i++) {
        bool came = empire::poach(db, who, open[i].artist).good;
        if (!came) {
            EXPECT_FALSE(empire::poach(db, who, open[i].artist).good);
        }
        EXPECT_EQ(empire::rosterRow(db, who, open[i].artist).has_value(), came);
    }
    EXPECT_GE(empire::kv(db, who, "poached"), 6);
}

TEST_F(OwnLabel, SignsNewTalentWhoJoinsTheScene) {
    for (int i = 0; i < 5; i++) empire::hire(db, who, Dept::AR);
    for (int week = 0; week < 3; week++) career.week();
    auto talents = empire::prospects(db, who);
    ASSERT_GE(talents.size(), 4);
    int64_t before = cash();
    ASSERT_TRUE(empire::signProspect(db, who, talents[0].id));
    EXPECT_EQ(cash(), before - talents[0].deal.advance);
    EXPECT_FALSE(empire::signProspect(db, who, talents[0].id));
    auto artist = empire::roster(db, who)[0];
    EXPECT_EQ(artist.name, talents[0].name);
    EXPECT_EQ(db.value<int>("SELECT COUNT(*) FROM npc_songs WHERE artist = ?", artist.artist), 1);
    ASSERT_TRUE(empire::setPlan(db, who, artist.artist, "camp"));
    for (int week = 0; week < 10; week++) career.week();
    auto later = *empire::rosterRow(db, who, artist.artist);
    EXPECT_TRUE(later.power > artist.power + 50 && later.power <= later.potential);
}

TEST_F(OwnLabel, ReleasesOnTheRealChartsAndIsJudgedThere) {
    int64_t artist = star(), forgotten = star(1);
    auto songs = [&] { return db.value<int>("SELECT COUNT(*) FROM npc_songs WHERE artist = ?", artist); };
    int before = songs();
    int64_t money = cash();
    ASSERT_TRUE(empire::planRelease(db, who, artist, "single", 1, 3, 4)); // two weeks at least
    EXPECT_EQ(cash(), money - 45'000 - 150'000);
    EXPECT_FALSE(empire::planRelease(db, who, artist, "album", 4, 1, 1));
    for (int week = 0; week < 3; week++) career.week();
    EXPECT_EQ(songs(), before + 1);
    int64_t song = number("SELECT ref FROM label_release WHERE state = 'out'");
    int place = db.value<int>("SELECT COUNT(*) FROM hot WHERE score >= (SELECT score FROM hot WHERE id = ?)",
                              1'000'000 + song);
    EXPECT_TRUE(place >= 1 && place <= 40) << place;
    double mood = morale(artist);
    career.week();
    EXPECT_EQ(songs(), before + 1);
    EXPECT_EQ(db.value<std::string>("SELECT state FROM label_release"), place <= 10 ? "hit" : "done");
    EXPECT_GT(morale(artist), mood);

    ASSERT_TRUE(empire::planRelease(db, who, forgotten, "album", 4, 1, 1));
    ASSERT_TRUE(store::drop(db, who, forgotten));
    for (int week = 0; week < 5; week++) career.week();
    EXPECT_EQ(db.value<std::string>("SELECT state FROM label_release WHERE kind = 'album'"), "cancelled");
}

TEST_F(OwnLabel, KeepsBooksThatAgreeWithTheMoney) {
    career.week();
    EXPECT_EQ(week::ledger::spent(db, who, "YOUR LABEL"), 10'000);
    for (int place = 0; place < 5; place++) store::setMarketing(db, who, star(place), 1);
    career.week();
    auto books = store::finances(db, who).back();
    EXPECT_EQ(books.costs, 10'000 + 5 * 5000);
    EXPECT_GT(books.income, 0);
    double kept = difficulty::profiles::get(0.6).incomeScale; // of a profit
    EXPECT_NEAR(double(week::ledger::earned(db, who, "YOUR LABEL")), double(books.profit()) * kept, 0.5);
}

TEST_F(OwnLabel, BooksWhatTheAutopilotSpendsOnAFirstRecord) {
    ASSERT_TRUE(empire::setAutopilot(db, who, star(), true));
    for (int week = 0; week < 16; week++) {
        int64_t before = cash();
        career.week();
        ASSERT_EQ(cash() - before, number("SELECT SUM(side * amount) FROM week_money"));
    }
    EXPECT_GT(number("SELECT COUNT(*) FROM label_release"), 0);
}

TEST_F(OwnLabel, BuysTheCataloguesOfArtistsWithoutAContract) {
    db.exec("DELETE FROM label_roster");
    auto offers = empire::catalogs(db, who);
    ASSERT_EQ(offers.size(), 20u);
    EXPECT_TRUE(std::ranges::is_sorted(offers, std::greater(), &empire::CatalogOffer::weekly));
    int64_t artist = offers[0].artist;
    auto offered = [&] {
        auto offers = empire::catalogs(db, who);
        return std::ranges::find(offers, artist, &empire::CatalogOffer::artist) != offers.end();
    };
    int now = empire::nowAbs(db, who);
    store::sign(db, who, {empire::majors(db, who)[0].id, artist, now, now + 96});
    EXPECT_FALSE(offered());
    store::leave(db, who, artist, now);
    EXPECT_TRUE(offered());
    EXPECT_TRUE(empire::buyCatalog(db, who, artist));
    EXPECT_FALSE(offered());
    EXPECT_GT(empire::dealsWeek(db, who, store::revenues(db, who)).income, 0);
}

TEST_F(OwnLabel, MakesDealsWithTheRestOfTheMarket) {
    int major = empire::majors(db, who)[0].id;
    EXPECT_TRUE(empire::signDistribution(db, who, major));
    EXPECT_EQ(empire::reach(db, who), 1.1);
    EXPECT_FALSE(empire::endDistribution(db, who));

    EXPECT_FALSE(empire::foundImprint(db, who, " X ", "Rock"));
    EXPECT_TRUE(empire::foundImprint(db, who, "Ночной Дом Звукозаписи Рок", "Rock"));
    EXPECT_EQ(empire::appeal(db, who, "Rock"), 1.08);
    EXPECT_EQ(empire::appeal(db, who, "Jazz"), 1);

    EXPECT_FALSE(empire::acquire(db, who, 1));
    for (int i = 0; i < 3; i++) empire::hire(db, who, Dept::LEGAL);
    db.exec("UPDATE label_co SET share = 0 WHERE id = ?", major);
    int artists = store::label(db, who, major)->artists;
    ASSERT_GT(artists, 0);
    db.exec("UPDATE data SET cash = 100000000000");
    db.exec("INSERT INTO labels (who, now, name, lp, weeks, fine) VALUES (?, 1, ?, 4, 9, 1000)", who,
            store::label(db, who, major)->name);
    EXPECT_TRUE(empire::acquire(db, who, major));
    EXPECT_FALSE(studio::store::contract(db, who)) << "nobody owes records to a label of their own";
    EXPECT_EQ(int(empire::roster(db, who).size()), artists);
    EXPECT_EQ(empire::reach(db, who), 1); // nobody distributes for its owner
    EXPECT_FALSE(empire::acquire(db, who, major));

    // The part in an artist's tours ends with the contract that gave it.
    int64_t artist = empire::roster(db, who)[0].artist;
    db.exec("INSERT INTO label_deal (who, artist, kind, cut, sinceAbs) VALUES (?, ?, '360', 0.2, 0)", who, artist);
    EXPECT_TRUE(empire::rosterRow(db, who, artist)->deal360);
    store::drop(db, who, artist);
    int now = empire::nowAbs(db, who);
    store::sign(db, who, {catalog::PLAYER_ID, artist, now, now + 96});
    EXPECT_FALSE(empire::rosterRow(db, who, artist)->deal360);
}

TEST_F(OwnLabel, NobodyRetiresUnderContract) {
    auto artist = db.value<int64_t>("SELECT MIN(id) FROM npc_artist WHERE power > 500");
    auto last = [&] { return db.value<int>("SELECT retire FROM npc_era WHERE artist = ?", artist); };
    int now = career::record(db, who).abs(), year = career::record(db, who).year;
    db.exec("UPDATE npc_era SET retire = ? WHERE artist = ?", year, artist);
    store::sign(db, who, {.label = 2, .artist = artist, .since = now, .until = now + 96});
    EXPECT_EQ(last(), year);
    store::sign(db, who, {.label = catalog::PLAYER_ID, .artist = artist, .since = now, .until = now + 96});
    EXPECT_EQ(last(), year + 2);
}

TEST_F(OwnLabel, CelebratesOnceThatItIsTheLargest) {
    auto news = [&] {
        return db.value<std::string>(
            "SELECT message || IIF(weight = ?, '!', '') FROM noti WHERE message LIKE '%No. 1%'",
            week::Weight::TRIUMPH);
    };
    career.week();
    EXPECT_EQ(news(), "");
    db.exec("UPDATE label_roster SET labelId = 100 WHERE state = 'active'");
    career.week();
    EXPECT_EQ(news(), "House of Test · No. 1 of 15 labels!");
    career.week();
    EXPECT_EQ(news(), "");
    db.exec("UPDATE label_co SET share = 0 WHERE id = 100"); // another one led for a while
    career.week();
    EXPECT_EQ(news(), "House of Test · No. 1 of 15 labels");
}
