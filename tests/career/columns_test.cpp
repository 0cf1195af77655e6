// A feature may give any table another column.
#include "long_career.h"

#include <gtest/gtest.h>

using namespace game;

TEST(Columns, OneMoreInEachTableStopsNothing) {
    LongCareerPlayer player(":memory:", {.start = 2011, .years = 1, .covers = false, .band = true, .phone = true});
    db::Connection& db = player.market().db;
    for (const auto& table :
         db.rows<std::string>("SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT "
                              "LIKE 'sqlite_%'"))
        db.column(table, "more INT");
    testing::internal::CaptureStderr(); // what may fail without stopping the week says so there
    player.play();
    std::string said = testing::internal::GetCapturedStderr();
    EXPECT_EQ(said.find("columns but"), std::string::npos) << said;
    EXPECT_GT(db.value<int>("SELECT COUNT(*) FROM songs WHERE released = 1"), 0);
}
