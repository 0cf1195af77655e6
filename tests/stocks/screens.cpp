// An investor's way: a paper at breakfast, later an app, and a slider that buys once.
#include "business/stocks/store.h"
#include "career/week/state.h"
#include "career_player.h"
#include "lived.h"

using namespace game;

static const Lived review({.screens = {"stock_wrapped"}}); // has four pages

namespace {

struct Investor : CareerPlayer {
    explicit Investor(int year) : CareerPlayer(year) { save().exec("UPDATE data SET cash = 100000"); }
    int64_t cash() const { return number("SELECT cash FROM data WHERE who = 1"); }
    Investor& slide() {
        auto knob = engine::script::find("slider");
        EXPECT_TRUE(knob);
        if (knob) drag(knob->x + knob->width / 2, knob->y + 20, knob->x + 400, knob->y + 20, 200);
        return *this;
    }
};

} // namespace

TEST(Investing, BeginsWithANewspaper) {
    Investor player(1985);
    game::stocks::store::report(player.save(), 1, 1984 * 48 + 40, "PEAR", "Pear soars", false);
    player.enter("business").tap("INVESTMENTS").wait();
    EXPECT_EQ(player.scene(), "broker");
    EXPECT_TRUE(player.sees("WEEK 40, 1984")); // not "today"
    EXPECT_TRUE(player.sees("The Daily Ticker"));
    EXPECT_TRUE(player.sees("JANUARY 1985"));
    player.scrollTo("PEAR").tap("PEAR").wait();
    EXPECT_EQ(player.scene(), "stock");
    player.tap("Trade").wait().tap("Buy").wait();
    for (const char* key : {"1", "0", "0", "0"}) player.tap(key);
    EXPECT_TRUE(player.sees("$1,000"));
    player.slide().wait();
    EXPECT_EQ(player.cash(), 99'000);
    EXPECT_EQ(player.scene(), "stock");
    EXPECT_TRUE(player.sees("Your position"));
    player.tap("back").wait().tap("back").wait();
    EXPECT_EQ(player.scene(), "business");
}

TEST(Investing, ANervousFingerBuysOnce) {
    Investor player(2015);
    player.enter("stock", {{"ticker", "PEAR"}}).tap("Trade").wait().tap("Buy").wait();
    player.slide(); // nothing is typed
    EXPECT_EQ(player.cash(), 100'000);
    player.tap("25%").wait();
    for (int i = 0; i < 4; i++) player.slide();
    player.wait();
    EXPECT_EQ(player.cash(), 75'000);
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM stock_trade"), 1);

    player.tap("Trade").wait().tap("Sell").wait().tap("Max").wait();
    player.slide().wait();
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM stock_holding"), 0);
    EXPECT_GT(player.cash(), 99'800);
}

TEST(Investing, TheTicketKnowsItsLimits) {
    Investor player(2015);
    player.enter("stock", {{"ticker", "PEAR"}}).tap("Trade").wait().tap("Buy").wait();
    for (const char* key : {".", "5", "0", "5"}) player.tap(key);
    EXPECT_TRUE(player.sees("$0.50"));
    for (int i = 0; i < 3; i++) player.tap("erase");
    for (int i = 0; i < 7; i++) player.tap("9");
    EXPECT_TRUE(player.sees("Not enough cash."));
    player.slide();
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM stock_trade"), 0);
    player.tap(195, 20).wait(); // beside the ticket
    EXPECT_FALSE(player.sees("Slide to buy"));
    EXPECT_EQ(player.scene(), "stock");
    player.tap("Trade").wait().tap("Buy").wait().back().wait(); // the device's key, too
    EXPECT_FALSE(player.sees("Slide to buy"));
    EXPECT_EQ(player.scene(), "stock");
    player.back().wait();
    EXPECT_NE(player.scene(), "stock");
}

TEST(Investing, AllOfTheCashBuysABondAndItsCommission) {
    Investor player(1990);
    player.enter("trade", {{"ticker", "TB1"}}).tap("Max");
    player.slide();
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM stock_bond"), 1);
    EXPECT_GE(player.cash(), 0);
}

TEST(Investing, AnOptionIsBoughtFromItsChain) {
    Investor player(2015);
    player.enter("stock", {{"ticker", "PEAR"}}).tap("Trade").wait().tap("Options").wait();
    player.tap("Put").wait().tap("16 weeks").wait().tap("+").wait();
    for (const engine::script::Seen& seen : engine::script::texts())
        if (seen.text.starts_with("Buy $")) {
            player.tapThrice(seen.text);
            break;
        }
    player.wait();
    EXPECT_EQ(player.scene(), "stock");
    EXPECT_EQ(
        player.number("SELECT SUM(contracts) FROM stock_option WHERE kind = 'put' AND expiryAbs = boughtAbs + 16"),
        2);
}

TEST(Investing, TheYearPassesInFourPictures) {
    Investor player(2015);
    player.save().exec("UPDATE data SET week = 48");
    stocks::store::buy(player.save(), 1, "PEAR", 5000);
    stocks::store::kv(player.save(), 1, "wrapped", 2015);
    player.enter("vevedizir").tap("Your 2015 on Vevedizir").wait();
    for (const char* text :
         {"Your year on the market is in", "Your portfolio this year", "Your best idea", "Trades"}) {
        EXPECT_EQ(player.scene(), "stock_wrapped");
        EXPECT_TRUE(player.sees(text)) << player.texts();
        player.tap(195, 400).wait();
    }
    EXPECT_EQ(player.scene(), "vevedizir");
}

TEST(Investing, ALabelGoesPublicAndComesBack) {
    Investor player(2015);
    db::Connection& db = player.save();
    db.exec("INSERT INTO label_co (who, id, name, owner, prestige, founded, genre, share) "
            "VALUES (1, 100, 'Night Owl Records', 'player', 72, 2010, 'Pop', 0.05)");
    for (int i = 0; i < 3; i++)
        db.exec("INSERT INTO label_roster (who, labelId, artist, state) VALUES (1, 100, ?, 'active')", 9000 + i);
    int now = week::state::stored(db, 1).abs();
    for (int i = 1; i <= 48; i++)
        db.exec("INSERT INTO label_week (who, abs, income, costs, own) "
                "VALUES (1, ?, 250000, 120000, 0)",
                now - i);
    player.enter("vevedizir").tap("Your label · Night Owl Records").wait().tap("Go public").wait();
    EXPECT_TRUE(player.sees("NOR")) << player.texts();
    // 48 weeks of profit, 20.32 times, a quarter of it, less seven per cent
    EXPECT_EQ(player.cash() - 100'000, int64_t(48 * 130'000 * 20.32 * 0.25 * 0.93));
    player.tap("Done").wait();
    EXPECT_TRUE(player.sees("75%"));
    EXPECT_EQ(stocks::store::sell(db, 1, "NOR", 1000).message, "Your shares are locked until week 25.");
    db.exec("UPDATE stock_ipo SET lockupAbs = ?", now);
    EXPECT_FALSE(stocks::store::sell(db, 1, "NOR", 5'000'000));
    EXPECT_TRUE(stocks::store::sell(db, 1, "NOR", 500'000));

    player.enter("stock_ipo");
    db.exec("UPDATE data SET cash = 0");
    for (const engine::script::Seen& seen : engine::script::texts())
        if (seen.text.starts_with("Buy it all back")) {
            player.tap(seen.text).wait(1000).tap("FOR SURE?").wait(300);
            EXPECT_TRUE(player.sees("Not enough cash."));
            db.exec("UPDATE data SET cash = 900000000");
            player.enter("stock_ipo").tap(seen.text).wait(1000);
            EXPECT_EQ(player.number("SELECT COUNT(*) FROM stock_holding"), 1);
            player.tap("FOR SURE?").wait();
            break;
        }
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM stock_holding"), 0);
    EXPECT_TRUE(player.sees("To go public"));
}

TEST(Investing, AFingerOnTheChartGoesBackInTime) {
    Investor player(2015);
    player.save().exec("UPDATE data SET week = 20");
    player.enter("stock", {{"ticker", "STAR"}, {"range", "1Y"}});
    auto closes = stocks::store::history(player.save(), 1, "STAR", 48);
    std::string today = player.texts();
    engine::script::down(16, 250);
    EXPECT_TRUE(player.sees("Week " + std::to_string((closes[0].abs - 1) % 48 + 1) + ", 2014")) << player.texts();
    EXPECT_TRUE(player.sees("$0.00 (0.0%)"));
    EXPECT_FALSE(player.sees("Past Year"));
    engine::script::moveTo(304, 250);
    EXPECT_TRUE(player.sees("Week 1, 2015")) << player.texts();
    engine::script::up(304, 250);
    EXPECT_EQ(player.texts(), today);
}
