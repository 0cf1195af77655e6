// Golden eras, dry spells and award campaigns.
#include "market.h"

#include "music/industry/model.h"
#include "music/industry/store.h"

#include <gtest/gtest.h>

using namespace game;

TEST(Industry, FeaturedArtistsBringListenersOnce) {
    EXPECT_EQ(industry::model::crossover(std::array{1.5, 1.4, 1.0}), 0.4);
    auto listeners = [](Market& career) { return career.db.value<double>("SELECT casual FROM listener_base"); };
    Market alone(2024);
    alone.open();
    alone.release({});
    alone.week();
    Market career(2024);
    career.open();
    int64_t song = career.release({});
    career.db.exec("UPDATE songs SET feat1 = 'A', feat1power = 1.4 WHERE id = ?", song);
    career.week();
    EXPECT_NEAR(listeners(career), 1.2 * listeners(alone), 0.01); // a fifth more
    career.week();
    EXPECT_EQ(career.db.value<int>("SELECT COUNT(*) FROM crossover"), 1);
}

TEST(Industry, ACampaignIsBookedOnceAYear) {
    using namespace industry;
    EXPECT_EQ(model::cost(1), 20'000);
    EXPECT_EQ(model::cost(1, 12, 1.4), 196'000);
    EXPECT_EQ(model::cost(3, 12, 1.4), 3'920'000);
    EXPECT_EQ(model::cost(2, 0, 0.9), 90'000);

    Market career(2030);
    career.open();
    auto buy = [&] { return store::buy(career.db, 1, 1).message; };
    career.db.exec("UPDATE data SET week = 35, cash = 19999, weekpoints = 9");
    EXPECT_EQ(buy(), "OPEN IN WEEKS 36 - 48");
    career.db.exec("UPDATE data SET week = 36");
    EXPECT_EQ(buy(), "NOT ENOUGH CASH");
    career.db.exec("UPDATE data SET cash = 20000");
    EXPECT_EQ(buy(), "NOT ENOUGH ENERGY");
    career.db.exec("UPDATE data SET weekpoints = 10");
    EXPECT_EQ(buy(), "CAMPAIGN BOOKED");
    EXPECT_EQ(buy(), "YOU ALREADY BOOKED ONE THIS YEAR");
    EXPECT_EQ(career.db.value<int>("SELECT cash + weekpoints FROM data"), 0);
    EXPECT_EQ(store::factorFor(career.db, 1, 2030), 0.92);
    EXPECT_EQ(store::factorFor(career.db, 1, 2031), 1);
}

TEST(Industry, LargerCampaignsTakeAndBringMore) {
    struct {
        int level, energy;
        double factor;
    } cases[] = {{1, 10, 0.92}, {2, 20, 0.85}, {3, 40, 0.75}};
    for (auto [level, energy, factor] : cases) {
        Market career(2030);
        career.open();
        career.db.exec("UPDATE data SET week = 40, cash = 1e9, weekpoints = 100");
        ASSERT_TRUE(industry::store::buy(career.db, 1, level));
        EXPECT_EQ(career.state().energy, 100 - energy);
        EXPECT_EQ(industry::store::factorFor(career.db, 1, 2030), factor);
    }
}

TEST(Industry, AnEraEndsAfterItsWeeks) {
    Market career(2030);
    career.open();
    career.db.exec("INSERT INTO era (who, id, genre, mult, weeksLeft, startedYear, startedWeek) "
                   "VALUES (1, NULL, 'Jazz', 1.2, 2, 2030, 1)");
    EXPECT_EQ(industry::store::eras(career.db, 1)[0].mult, 1.2);
    career.week();
    EXPECT_EQ(industry::store::eras(career.db, 1).size(), 1u);
    career.week();
    for (const auto& era : industry::store::eras(career.db, 1)) EXPECT_NE(era.mult, 1.2);
}
