#include "core/difficulty/profiles.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace game::difficulty::profiles;

TEST(Difficulty, TheNearestLevelCounts) {
    EXPECT_EQ(get(0.425).name, "Medium");
    EXPECT_EQ(get(0.8).name, "Easy");
    EXPECT_EQ(get(-3).name, "Legend");
    EXPECT_EQ(get(NAN).name, "Easy");
    EXPECT_EQ(position(0.1), 4);
}
