// An investor's way: a paper at breakfast, later an app, and a slider that buys once.
#include "business/stocks/online.h"
#include "business/stocks/store.h"
#include "career/state.h"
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
    player.enter("business").tap("INVESTMENTS").wait();
    EXPECT_EQ(player.scene(), "broker");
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
    db.exec("INSERT INTO label_co VALUES (1, 100, 'Night Owl Records', 'player', 72, 2012, 'Pop', 0.05)");
    for (int i = 0; i < 3; i++)
        db.exec("INSERT INTO label_roster (who, labelId, artist, state) VALUES (1, 100, ?, 'active')", 9000 + i);
    int now = week::state::stored(db, 1).abs();
    for (int i = 1; i <= 48; i++) db.exec("INSERT INTO label_week VALUES (1, ?, 250000, 120000)", now - i);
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
            player.tap(seen.text).wait(300);
            EXPECT_TRUE(player.sees("Not enough cash."));
            db.exec("UPDATE data SET cash = 900000000");
            player.tap(seen.text).wait();
            break;
        }
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM stock_holding"), 0);
    EXPECT_TRUE(player.sees("To go public"));
}

TEST(Investing, TheLiveMarketWaitsForItsPlayers) {
    namespace online = stocks::online;
    Investor player(2015);
    online::Load unconnected = online::load;
    player.enter("vevedizir", {{"tab", "live"}});
    EXPECT_TRUE(player.sees("On Vevedizir Live, players list"));
    EXPECT_EQ(player.sees("Open RIZIDI"), engine::scenes::defined("rizidi")); // no button that leads nowhere
    online::load = [](db::Connection&, int, const std::function<void(const online::Loaded&)>& answer) {
        answer({.answer = online::Loaded::OFFLINE});
    };
    player.enter("vevedizir", {{"tab", "live"}});
    EXPECT_TRUE(player.sees("Try again"));
    std::function<void(const online::Loaded&)> late;
    online::load = [&](db::Connection&, int, const std::function<void(const online::Loaded&)>& answer) {
        late = answer;
    };
    player.enter("vevedizir", {{"tab", "live"}});
    EXPECT_TRUE(player.sees("Connecting to Vevedizir Live"));
    online::Company mine{"1", "NOR", "Night Owl Records", "kim", false, false, true, 4.2, 4'200'000};
    online::Company other{"2", "LMP", "Lamp Pictures", "", true, true, false, 12, 12'000'000};
    online::Loaded market{online::Loaded::MARKET,
                          {.claimed = 1200,
                           .mine = {mine},
                           .companies = {other, mine},
                           .portfolio = {{other, 50, 600}, {mine, 9, 40}},
                           .feed = {{"list", "", "kim", "NOR", 4'200'000}}}};
    late(market);
    player.wait();
    for (const char* text :
         {"$1,200.00 in dividends", "worth $4.2M", "Go public on Vevedizir Live", "50.00 shares"})
        EXPECT_TRUE(player.sees(text)) << player.texts();
    player.scrollTo("@kim listed NOR at $4.2M").scrollTo("@? · $12.0M · halted");
    EXPECT_FALSE(player.sees("9.00 shares"));

    player.enter("home");
    EXPECT_ANY_THROW(late(market)); // nobody is there any more, and HOME stays as it is
    online::load = unconnected;
}

TEST(Investing, AStudioGoesToTheLiveMarketOnce) {
    namespace online = stocks::online;
    Investor player(2015);
    auto unconnected = std::tuple(online::open, online::candidates, online::list);
    online::open = true;
    player.enter("stock_ipo", {{"market", "live"}});
    EXPECT_TRUE(player.sees("Other players buy into labels and producers' studios. You have neither yet."));
    online::Candidate studio{true, "Lamp Pictures", "LMP", 12e6, {{stocks::strings::IPO_NEED_WEEKS, true, 90, 48}},
                             ""};
    online::candidates = [&](db::Connection&, int) { return std::vector{studio}; };
    std::function<void(const Outcome&, const std::string&)> answer;
    int sent = 0;
    online::list = [&](db::Connection&, int, bool isStudio, double part, auto then) {
        EXPECT_TRUE(isStudio);
        EXPECT_DOUBLE_EQ(part, 0.3);
        answer = then;
        sent++;
    };
    player.enter("stock_ipo", {{"market", "live"}}).tap("+").wait().tap("Go public").tap("Go public");
    EXPECT_EQ(sent, 1);
    answer(refuse("Somebody was faster"), "");
    player.wait(400);
    EXPECT_TRUE(player.sees("Somebody was faster"));
    player.wait().tap("Go public");
    EXPECT_EQ(sent, 2);
    studio.listed = "7";
    player.enter("stock_ipo", {{"market", "live"}}).tap("See how it does");
    std::tie(online::open, online::candidates, online::list) = unconnected;
}

TEST(Investing, ALiveOrderIsPaidInCareerDollars) {
    namespace online = stocks::online;
    Investor player(2015);
    auto unconnected = std::tuple(online::factor, online::quote, online::trade);
    online::factor = [] { return 1.8; };
    online::quote = [](const std::string&, stocks::model::Side, double amount) -> std::optional<online::LiveQuote> {
        if (amount < 100) return {};
        return online::LiveQuote{.shares = amount / 10, .dollars = amount, .fee = amount / 100, .impact = 0.05};
    };
    std::vector<double> orders;
    std::function<void(const Outcome&)> answer;
    online::trade = [&](db::Connection&, int, const std::string&, stocks::model::Side, double amount, auto done) {
        orders.push_back(amount);
        answer = done;
    };
    Params company{{"id", "7"}, {"company", Params{{"ticker", "LMP"}, {"price", 10}}}};
    player.enter("trade", {{"online", company}}).tap("9").tap("0");
    EXPECT_FALSE(player.sees("+5.0%")); // too little for the market
    for (int i = 0; i < 3; i++) player.tap("0");
    for (const char* text :
         {"Buy LMP", "$18.00", "+5.0%", "5,000.0000", "$900.00", "$90,000.00  ($50,000.00 there)"})
        EXPECT_TRUE(player.sees(text)) << text << "\n" << player.texts();
    player.slide().slide();
    EXPECT_TRUE(player.sees("Sending it to the market"));
    answer(refuse("No buyers"));
    player.wait();
    player.slide();
    EXPECT_EQ(orders, (std::vector<double>{90'000, 90'000}));
    player.enter("home");
    answer(done()); // comes too late for the ticket, which is closed
    EXPECT_EQ(player.scene(), "home");
    std::tie(online::factor, online::quote, online::trade) = unconnected;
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
