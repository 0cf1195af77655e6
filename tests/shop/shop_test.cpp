// What is bought can be worn, sold and shown off, each at its price.
#include "career_player.h"
#include "character/shop/economy.h"
#include "character/shop/store.h"
#include "core/difficulty/effects.h"
#include "core/i18n/i18n.h"
#include "engine/base/files.h"
#include "ui/jewelry_slots.h"

using namespace game;
using namespace shop;
using store::Goods;

TEST(Shop, ValuesWhatIsSoldAgain) {
    for (auto [price, worth] : std::initializer_list<std::pair<int64_t, int64_t>>{
             {360, 251}, {5'180, 3'625}, {45'000, 31'499}, {85'880, 60'115}})
        EXPECT_EQ(store::worth(price, Goods::JEWELRY), worth);
    EXPECT_EQ(store::worth(48'000, Goods::HOUSES), 38'400);
    EXPECT_EQ(store::flexGain(1'650'000, true), 16.5);
    EXPECT_EQ(store::flexGain(250'000, false), 25);
    EXPECT_EQ(store::flexGain(18'700'000, true), 100);
}

TEST(Shop, SellsClothesThatAreWornAndShownOff) {
    CareerPlayer player;
    db::Connection& db = player.save();
    db.exec("UPDATE data SET cash = 6000, popularity = 10");
    player.enter("clothes");
    EXPECT_TRUE(player.sees("prestige 0 / 9"));
    player.tapThrice("buy 1"); // and not sold again
    EXPECT_EQ(player.number("SELECT cash FROM data"), 5880);
    player.enter("look_cloth").tap("outfit 1").wait();
    EXPECT_EQ(player.number("SELECT SUM(now) FROM clothes"), 1);
    EXPECT_EQ(player.number("SELECT id FROM clothes WHERE now = 1"), 1);
    EXPECT_FALSE(store::sell(db, globals.Who, Goods::CLOTHES, 1)); // it is worn

    db.exec("UPDATE data SET cash = 6000");
    player.enter("clothes").scrollTo("buy 12").tap("buy 12").wait();
    EXPECT_EQ(player.number("SELECT cash FROM data"), 0);
    player.tap("flex 12").wait();
    EXPECT_TRUE(player.sees("+0.6"));
    EXPECT_EQ(player.number("SELECT ROUND(popularity * 10) FROM data"), 106) << "also if the game is closed now";
    player.tap("OK").wait();
    EXPECT_EQ(player.scene(), "clothes");
    EXPECT_EQ(player.number("SELECT ROUND(popularity * 10) FROM data"), 106);
    player.tap("sell 12").wait().tap("sell 12").wait();
    EXPECT_EQ(player.number("SELECT cash FROM data"), 4200);
    EXPECT_EQ(player.number("SELECT flex FROM clothes WHERE id = 12"), 1);
}

TEST(Shop, JewelsOfOnePlaceTakeTurns) {
    CareerPlayer player;
    db::Connection& db = player.save();
    db.exec("UPDATE jew SET bought = 1");
    for (int id : {3, 1, 23, 4}) store::wearJewel(db, globals.Who, id);
    EXPECT_EQ(player.number("SELECT SUM(now) FROM jew"), 3);
    EXPECT_EQ(player.number("SELECT now FROM jew WHERE id = 3"), 0);
    player.enter("look_jew").scrollTo("jewel 1").tap("jewel 1").wait();
    EXPECT_EQ(player.number("SELECT now FROM jew WHERE id = 1"), 0);
    EXPECT_EQ(jewelry_slots::of(29), "brow");
    EXPECT_EQ(jewelry_slots::of(34), "neck");
}

TEST(Shop, SellsVehiclesThatAreShownOff) {
    CareerPlayer player;
    db::Connection& db = player.save();
    db.exec("UPDATE data SET cash = 549, popularity = 50");
    db.exec("DELETE FROM vehicles WHERE id = 1");
    player.enter("vehicles");
    EXPECT_TRUE(player.sees("prestige 0 / 731,958"));
    EXPECT_TRUE(player.sees("$1,700")); // added again
    player.tap("buy 27").wait();
    EXPECT_EQ(player.number("SELECT cash FROM data"), 549);
    db.exec("UPDATE data SET cash = 1650000");
    player.enter("vehicles").scrollTo("buy 21").tapThrice("buy 21");
    EXPECT_EQ(player.number("SELECT cash FROM data"), 0);
    EXPECT_TRUE(player.sees("$14,600/week"));
    player.tap("flex 21").wait();
    EXPECT_TRUE(player.sees("+16.5"));
    player.tap("OK").wait();
    EXPECT_EQ(player.number("SELECT ROUND(popularity * 10) FROM data"), 665);
    player.tap("sell 21").wait();
    EXPECT_EQ(player.number("SELECT cash FROM data"), 0) << "it asks first";
    player.tap("sell 21").wait();
    EXPECT_EQ(player.number("SELECT cash FROM data"), 990'000);
    db.exec("UPDATE data SET cash = 1650000");
    player.enter("vehicles").scrollTo("buy 21").tap("buy 21").wait();
    EXPECT_FALSE(player.sees("FLEX")); // once for each thing
}

// On the hardest level, where all that is kept costs twice as much.
TEST(Shop, SellsRealEstateWithUpkeepInEachLanguage) {
    CareerPlayer player;
    player.save().exec("UPDATE data SET cash = 48000");
    player.enter("houses");
    EXPECT_TRUE(player.sees("prestige 0 / 47,354,742"));
    EXPECT_TRUE(player.sees("$100/week"));
    player.tap("buy 1").wait().tap("sell 1").wait().tap("sell 1").wait();
    EXPECT_EQ(player.number("SELECT cash FROM data"), 38'400);
    constexpr int POLISH = 2;
    globals.L = POLISH;
    EXPECT_TRUE(player.enter("houses").sees("$100/tydz."));
    EXPECT_TRUE(player.enter("vehicles").sees("$10/tydz."));
    globals.L = i18n::ENGLISH;
}

TEST(Shop, FactoriesTakeOnTodaysPrices) {
    CareerPlayer player;
    db::Connection& db = player.save();
    db.exec("UPDATE data SET cash = 98000, popularity = 50");
    db.exec("UPDATE merch SET price = 1, taxes = 2, gain = 3, name = 'MINE' WHERE id = 1");
    db.exec("DELETE FROM merch WHERE id = 7");
    player.enter("merch");
    EXPECT_TRUE(player.sees("Income: $450 / week"));
    EXPECT_TRUE(player.sees("Spending: -$12,800 / week"));
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM merch WHERE name = 'MINE' AND taxes = 6400 AND gain = 100"), 1);
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM merch WHERE id = 7 AND name = '' AND bought = 0"), 1);
    player.tapThrice("buy 1");
    EXPECT_EQ(player.number("SELECT cash FROM data"), 0);
    player.tap("sell 1").wait().tap("sell 1").wait();
    EXPECT_EQ(player.number("SELECT cash FROM data"), 58'800);
    EXPECT_EQ(store::worth(14'000'000, Goods::FACTORIES), 8'400'000);
}

TEST(Shop, ShowsAPictureOfAllThatIsForSale) {
    CareerPlayer player;
    for (auto [scene, folder] : {std::pair{"vehicles", "veh"}, {"houses", "houses"}, {"merch", "merch"}}) {
        player.enter(scene);
        EXPECT_FALSE(player.sees("PHOTO UNAVAILABLE")) << scene;
        for (int64_t id = 1; id <= player.number("SELECT MAX(id) FROM " + std::string(scene)); id++) {
            std::string file = "images/" + std::string(folder) + "/" + std::to_string(id) + ".jpg";
            EXPECT_TRUE(engine::files::find(file)) << file;
        }
    }
}
