// What labels offer, and a contract from the board to its end.
#include "business/labelco/catalog.h"
#include "business/labelco/empire.h"
#include "business/labels/model.h"
#include "business/labels/store.h"
#include "career/week/advance.h"
#include "career/week/notices.h"
#include "career/week/waiting.h"
#include "career_player.h"
#include "music/releases/store.h"
#include "releases/studio.h"

#include <algorithm>

using namespace game;
namespace model = labels::model;
namespace terms = contracts::terms;

static std::string text(const model::Offer& o) {
    return std::to_string(o.id) + ": $" + std::to_string(o.money) + " " + std::to_string(o.lp) + "/" +
           std::to_string(o.ep) + "/" + std::to_string(o.singles) + " " + std::to_string(o.weeks);
}

TEST(LabelOffers, ComeFromTheLabelsThatSignSuchAnArtist) {
    EXPECT_EQ(model::eligible(13), std::vector<int>{1});
    EXPECT_EQ(model::eligible(1).size(), 14);
    EXPECT_EQ(model::eligible(2), (std::vector<int>{1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 13, 14}));
    for (auto [money, rounded] : {std::pair{505, 500}, {523, 520}, {99, 99}, {100, 100}, {1'234'567, 1'200'000}})
        EXPECT_EQ(model::roundAdvance(money), rounded);
    // 2 LP, 1 EP, 2 + 1 + 3 singles, mood 95; 20, 12 and 3 weeks each, 2 spare months.
    scriptChance({0.25, 0.5, 0.5, 0, 0.9, 0.5, 0.5, 0.5, 0.5, 0.5});
    EXPECT_EQ(text(model::draw(chance(), 2, 50, 12).value()), "2: $15000 2/1/6 156");
    EXPECT_FALSE(model::draw(chance(), 1, 0, 1));

    // The first twelve grow; the last two are homes of a genre.
    for (int id = 2; id <= 12; id++) {
        const contracts::catalog::Label &one = contracts::catalog::label(id - 1),
                                        &next = contracts::catalog::label(id);
        EXPECT_GT(next.price, one.price) << next.name;
        EXPECT_GT(next.off, one.off) << next.name;
        EXPECT_LE(next.off, 50) << next.name;
        EXPECT_TRUE(next.studio >= one.studio && next.promo >= one.promo) << next.name;
    }
}

TEST(LabelOffers, ChangeWithTheChosenTerms) {
    std::vector<terms::TermOption> options = terms::options();
    EXPECT_EQ(text(terms::apply({1, 100'000, 3, 0, 5, 100}, options[3])), "1: $70000 2/0/3 60");
    EXPECT_EQ(text(terms::apply({1, 1000, 1, 1, 2, 10}, options[3])), "1: $700 1/1/2 8");
    EXPECT_EQ(terms::apply({1, 180'000, 1, 1, 2, 10}, options[3]).money, 126'000) << "not a dollar less";
    EXPECT_EQ(text(terms::apply({1, 1001, 1, 1, 2, 10}, options[1])), "1: $1601 1/1/2 10");
    EXPECT_EQ(terms::percent(terms::options(12, 1.25)[0].share), "33%");
    EXPECT_EQ(terms::percent(terms::options(0, 0.5)[1].share), "7%");
}

namespace {

struct LabelCareer : testing::Test {
    CareerPlayer player{2010};
    db::Connection& db = player.save();
    void SetUp() override {
        db.exec("UPDATE data SET cash = 1000, popularity = 50, week = 40, level = 0.6");
        db.exec("INSERT INTO contracts (who, lid, lp, ep, si, money, weeks) VALUES (?, 3, 1, 0, 2, 20000, 20)",
                globals.Who);
    }
    int64_t number(const std::string& select) const { return player.number(select); }
};

} // namespace

TEST_F(LabelCareer, SignsOnceUnderTheChosenTerms) {
    player.enter("labels");
    EXPECT_TRUE(player.sees("1 offer"));
    player.tap("$20,000").wait();
    player.scrollTo("20 weeks (to March 2011)").scrollTo("ARTIST FRIENDLY");
    player.tap("ARTIST FRIENDLY").wait();
    EXPECT_TRUE(player.sees("$10,000"));
    player.tapThrice("SIGN").wait(2500);
    EXPECT_EQ(player.scene(), "studio");
    EXPECT_EQ(number("SELECT COUNT(*) FROM labels"), 1);
    EXPECT_EQ(number("SELECT cash FROM data"), 11'000);
    EXPECT_EQ(number("SELECT fine + fee FROM labels WHERE now = 1 AND weeks = 20 AND promo = 2 AND off = 6"),
              20'000);
    EXPECT_EQ(db.value<std::string>("SELECT key || share FROM label_terms JOIN labels ON labelId = id"),
              "friendly0.35");
    EXPECT_FALSE(labels::store::sign(db, globals.Who, {1, 900, 1, 0, 1, 10}, nullptr));
    EXPECT_EQ(number("SELECT cash FROM data"), 11'000);
}

TEST_F(LabelCareer, TellsANewcomerOfTheFirstOffersAndThenOfWhatIsOwed) {
    auto wanted = [&] {
        return number("SELECT COUNT(*) FROM noti WHERE message = '1 record label wants to sign you'");
    };
    auto owed = [&] {
        for (const week::Decision& each : week::waiting(db, globals.Who))
            if (each.scene == "labelcontract") return each.line;
        return std::string();
    };
    db.exec("UPDATE data SET popularity = 60");
    week::weeks(db, globals.Who, 1);
    EXPECT_EQ(wanted(), 0) << "nobody has heard anything yet";
    db.exec(
        "INSERT INTO songs (who, title, released, album, year, month) SELECT who, 'First', 1, 1, year, week FROM "
        "data WHERE who = ?",
        globals.Who);
    week::weeks(db, globals.Who, 1);
    EXPECT_EQ(wanted(), 1);
    labels::store::sign(db, globals.Who, {1, 900, 1, 0, 1, 10}, nullptr);
    EXPECT_EQ(owed(), "You owe your label 2 records in 10 weeks, or $900");
    db.exec("UPDATE labels SET weeks = 17, lp = 0, singles = 2 WHERE now = 1");
    EXPECT_EQ(owed(), "") << "there is time";
    auto told = [&] { return number("SELECT COUNT(*) FROM noti WHERE message LIKE '%can leave it'"); };
    for (int expected : {0, 1, 0}) { // of two singles the last one, and none after it
        db.exec(
            "INSERT INTO songs (who, title, released, album, year, month, label) SELECT data.who, 'Owed', 1, 1, "
            "data.year, data.week, id FROM data JOIN labels ON now = 1 WHERE data.who = ?",
            globals.Who);
        week::weeks(db, globals.Who, 1);
        EXPECT_EQ(told(), expected);
    }
    EXPECT_EQ(owed(), "You owe your label nothing more and can leave it");
    db.exec("UPDATE labels SET ep = 1 WHERE now = 1");
    db.exec("INSERT INTO albums (who, name, released, type, year, month, label) SELECT data.who, 'Singles', 1, 1, "
            "data.year, data.week, id FROM data JOIN labels ON now = 1 WHERE data.who = ?",
            globals.Who);
    week::weeks(db, globals.Who, 1);
    EXPECT_EQ(told(), 1) << "an album without a new song";
}

TEST_F(LabelCareer, AMonthsEndTellsOfFirstOffersThatStillWait) {
    for (int month = 0; month < 8; month++) {
        db.exec("DELETE FROM songs");
        db.exec(
            "INSERT INTO songs (who, title, released, album, year, month) SELECT who, 'First', 1, 1, year, week FROM "
            "data WHERE who = ?",
            globals.Who);
        db.exec("UPDATE data SET popularity = 60");
        for (week::Advance all(db, globals.Who, time::advance::MONTH); !all.done();) all.step();
        EXPECT_EQ(number("SELECT COUNT(*) FROM noti WHERE message LIKE '%to sign you'"),
                  number("SELECT EXISTS (SELECT 1 FROM contracts)"))
            << month;
    }
}

TEST_F(LabelCareer, BreaksADealForItsFineAfterASecondTap) {
    labels::store::sign(db, globals.Who, {3, 20'000, 1, 0, 2, 20}, nullptr);
    db.exec("UPDATE data SET cash = 19999");
    player.enter("labelcontract");
    EXPECT_TRUE(player.sees("before 22.3.2011"));
    player.scrollTo("BREAK THE DEAL").tap("BREAK THE DEAL · $20,000").wait();
    EXPECT_TRUE(player.sees("YOU CAN'T AFFORD THIS"));
    db.exec("UPDATE data SET cash = 20000");
    player.enter("labelcontract").scrollTo("BREAK THE DEAL").tap("BREAK THE DEAL · $20,000");
    EXPECT_EQ(number("SELECT now FROM labels"), 1);
    player.wait(1000).tap("ARE YOU SURE?").wait();
    EXPECT_EQ(player.scene(), "studio");
    EXPECT_EQ(number("SELECT cash FROM data"), 0);
    EXPECT_EQ(number("SELECT fee FROM labels WHERE now = 0 AND weeks = 0"), -20'000);
}

TEST_F(LabelCareer, LeavesAFulfilledContractForNothing) {
    labels::store::sign(db, globals.Who, {3, 20'000, 1, 0, 1, 20}, nullptr);
    db.exec("INSERT INTO albums (who, type, label) SELECT who, 2, id FROM labels");
    EXPECT_FALSE(labels::store::terminate(db, globals.Who));
    player.enter("labelcontract");
    EXPECT_FALSE(player.sees("BREAK THE DEAL"));
    db.exec("INSERT INTO songs (who, album, label) SELECT who, 1, id FROM labels");
    player.enter("labelcontract").scrollTo("END THE CONTRACT");
    EXPECT_TRUE(player.sees("You can terminate it now"));
    EXPECT_TRUE(labels::store::terminate(db, globals.Who));
    EXPECT_EQ(number("SELECT cash FROM data"), 21'000);
    EXPECT_EQ(number("SELECT fee FROM labels WHERE now = 0 AND weeks = 0"), 20'000);
}

TEST_F(LabelCareer, HasNoOldOffersWhenAContractEnds) {
    labels::store::sign(db, globals.Who, {3, 900, 1, 0, 2, 2}, nullptr);
    week::weeks(db, globals.Who, 1);
    EXPECT_EQ(number("SELECT COUNT(*) FROM contracts"), 1);
    week::weeks(db, globals.Who, 1);
    EXPECT_EQ(number("SELECT COUNT(*) FROM contracts"), 0);
}

TEST_F(LabelCareer, OwnersAreWarnedOfArtistsWhoWontRenew) {
    db.exec("UPDATE data SET popularity = 60, cash = 100000000");
    ASSERT_TRUE(labelco::store::found(db, globals.Who, 3, "Pop"));
    auto [artist, name] = *db.row<int64_t, std::string>("SELECT id, name FROM npc_artist ORDER BY power DESC, id");
    int now = labelco::empire::nowAbs(db, globals.Who);
    labelco::store::sign(db, globals.Who, {labelco::catalog::PLAYER_ID, artist, now, now + 2, 0.3, 0});
    auto warned = [&](int mood) {
        db.exec("UPDATE label_roster SET morale = ? WHERE artist = ?", mood, artist);
        return player.enter("label_hq").sees(name + " may leave in 2 weeks: the mood is low");
    };
    EXPECT_TRUE(warned(42));
    EXPECT_FALSE(warned(43));
    week::weeks(db, globals.Who, 3);
    EXPECT_EQ(number("SELECT COUNT(*) FROM noti WHERE message LIKE '% renewed the deal with your label'"), 1);
}

TEST(LabelSongs, PayTheirArtistTheAgreedShare) {
    auto cashAfterAWeek = [](double share) {
        CareerPlayer player(2010);
        db::Connection& db = player.save();
        db.exec("UPDATE data SET popularity = 60, level = 0.6");
        db.exec("UPDATE listener_base SET casual = 3000000, fans = 200000");
        terms::TermOption term{.key = "standard", .share = share};
        labels::store::sign(db, globals.Who, {1, 20'000, 1, 0, 1, 20}, &term);
        releases::store::releaseSingle(db, globals.Who, write(db, globals.Who));
        week::weeks(db, globals.Who, 2);
        return player.number("SELECT cash FROM data");
    };
    int64_t none = cashAfterAWeek(0), half = cashAfterAWeek(0.5) - none, all = cashAfterAWeek(1) - none;
    EXPECT_GT(half, 100);
    EXPECT_NEAR(double(all), double(2 * half), 4);
}
