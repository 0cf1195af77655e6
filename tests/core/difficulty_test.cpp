#include "core/difficulty/effects.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace game::difficulty;
using profiles::DifficultyProfile;

TEST(Difficulty, TheNearestLevelCounts) {
    EXPECT_EQ(profiles::get(0.425).name, "Medium");
    EXPECT_EQ(profiles::get(0.8).name, "Easy");
    EXPECT_EQ(profiles::get(-3).name, "Legend");
    EXPECT_EQ(profiles::get(NAN).name, "Easy");
    EXPECT_EQ(profiles::position(0.1), 4);
}

TEST(Difficulty, BendsMoneyAndSentences) {
    effects::enabled = true;
    EXPECT_EQ(effects::pay(0.6, 1000), 1000);
    EXPECT_EQ(effects::pay(1, 999), 1249);
    effects::staff.manager = 1.1;
    EXPECT_EQ(effects::pay(1, 1000), 1375);
    effects::staff.manager = 1;
    EXPECT_EQ(effects::prices(0.6, 333.3), 333.3);
    EXPECT_EQ(effects::prices(1, 333), 300);
    EXPECT_EQ(effects::risk(0.1, 60), 99);
    EXPECT_EQ(effects::risk(0.6, 150), 150);
    EXPECT_EQ(effects::sentence(1, 1), 1);
    EXPECT_EQ(effects::income(0.6, &DifficultyProfile::incomeScale, 1000), 650);
    EXPECT_EQ(effects::bars(0.25), 1.5);

    effects::enabled = false;
    EXPECT_EQ(effects::income(0.6, &DifficultyProfile::incomeScale, 1000), 1000);
    EXPECT_EQ(effects::factor(0.6, &DifficultyProfile::lifestyle, 0), 0);
    EXPECT_EQ(effects::sentence(0.6, 0), 1);
    effects::staff.accountant = 0.8;
    EXPECT_EQ(effects::tax(1000), 800);
    effects::staff.accountant = 1;
}
