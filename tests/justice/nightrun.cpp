// The yard at night: fair, always solvable, and played as it was proved.
#include "justice/prison/nightrun.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>

using namespace game::prison::nightrun;

TEST(NightRun, EveryYardCanBeLeftInTheStatedMoves) {
    NightRunRandom random(1);
    EXPECT_EQ(random.draw(2, 6), 6);
    EXPECT_EQ(random.draw(2, 6), 5);
    int all = 0, lessWatched = 0;
    for (double level : {1.0, 0.6, 0.25, 0.1})
        for (bool life : {false, true}) {
            NightRunSpec wanted = spec(level, life);
            int detours = 0;
            for (int i = 1; i <= 60; i++, all++) {
                NightRunBoard board = generate(7919 * i + life, wanted);
                ASSERT_TRUE(board.key && board.tile(*board.key) == KEY);
                ASSERT_EQ(board.moves, board.best + wanted.slack);
                ASSERT_EQ(solve(board, board.moves), board.best);
                ASSERT_EQ(int(board.lights.size()), wanted.lights);
                ASSERT_GE(int(board.guards.size()), std::max(1, wanted.guards - 2));
                lessWatched += int(board.guards.size()) < wanted.guards;
                detours += board.best > std::abs(board.exit.x - board.start.x) + board.start.y - 1;
            }
            EXPECT_GE(detours, 54) << level; // the cutters are worth a walk
        }
    EXPECT_LT(lessWatched, all * 0.15);
}

// A yard from a sketch, with its cutters where the K stands.
static NightRunBoard yard(std::vector<std::string> tiles, Cell start, int moves) {
    NightRunBoard board{.width = int(tiles[0].size()), .height = int(tiles.size()), .tiles = std::move(tiles)};
    board.start = start;
    board.moves = moves;
    for (int y = 1; y <= board.height; y++)
        for (int x = 1; x <= board.width; x++) {
            if (board.tile({x, y}) == GAP) board.exit = {x, y};
            if (board.tile({x, y}) == KEY) board.key = Cell{x, y};
        }
    return board;
}
static constexpr Cell UP{0, -1}, DOWN{0, 1}, RIGHT{1, 0}, WAIT{};

TEST(NightRun, WallsCostNothingAndTheGapNeedsTheCutters) {
    NightRunState run = new_(yard({"##E##", "#...#", "#.#.#", "#..K#", "#...#", "#####"}, {3, 5}, 12));
    EXPECT_FALSE(step(run, DOWN));
    EXPECT_TRUE(step(run, UP));
    EXPECT_FALSE(step(run, UP));
    EXPECT_EQ(run.left, 11);
    EXPECT_TRUE(step(run, RIGHT));
    EXPECT_TRUE(run.event.picked);

    run = new_(yard({"##E##", "#...#", "#...#", "#..K#", "#...#", "#####"}, {3, 5}, 12));
    for (int i = 0; i < 3; i++) step(run, UP);
    EXPECT_FALSE(step(run, UP));
    EXPECT_TRUE(run.event.locked);

    run = new_(yard({"##E##", "#...#", "#...#", "#...#", "#...#", "#####"}, {3, 5}, 2));
    step(run, WAIT);
    step(run, WAIT);
    EXPECT_EQ(run.reason, NightRunState::DAWN);
    EXPECT_FALSE(step(run, UP));
}

TEST(NightRun, GuardsSeeTwoStepsAheadButNotIntoBushes) {
    NightRunBoard board = yard({"#E#####", "#.....#", "#.S...#", "#.....#", "#.....#", "#######"}, {4, 5}, 20);
    board.guards = {{{{2, 2}, {3, 2}, {4, 2}, {3, 2}}}};
    VisionMap map = vision(board, 0);
    EXPECT_EQ(map.at({4, 2}), VisionMap::GUARD);
    EXPECT_EQ(map.at({2, 3}), VisionMap::NOBODY);
    EXPECT_EQ(board.guards[0].heading(2), (Cell{-1, 0}));
    board.guards = {{{{3, 4}, {3, 3}}}}; // looks at the bush
    EXPECT_EQ(vision(board, 0).at({3, 3}), VisionMap::NOBODY);
    EXPECT_EQ(vision(board, 0).at({3, 2}), VisionMap::NOBODY);
    board.guards.clear();
    board.lights = {{{{3, 3}, {4, 3}}}};
    EXPECT_EQ(vision(board, 0).at({3, 3}), VisionMap::NOBODY);
    EXPECT_EQ(vision(board, 0).at({4, 3}), VisionMap::LIGHT);

    board = yard({"##E####", "#.....#", "#.....#", "#.....#", "#.....#", "#######"}, {4, 5}, 20);
    board.guards = {{{{6, 2}, {6, 3}}}};
    NightRunState run = new_(board);
    step(run, RIGHT);
    EXPECT_FALSE(run.event.near);
    step(run, UP);
    EXPECT_TRUE(run.event.near);
    step(run, RIGHT);
    EXPECT_EQ(run.reason, NightRunState::SEEN);
}

TEST(NightRun, StarsCountTheMoves) {
    NightRunState run{.status = NightRunState::ESCAPED};
    run.level.best = 4;
    run.level.slack = 8;
    const std::pair<int, int> cases[] = {{5, 3}, {6, 2}, {9, 2}, {10, 1}};
    for (auto [moves, earned] : cases) {
        run.t = moves;
        EXPECT_EQ(stars(run), earned) << moves;
    }
}
