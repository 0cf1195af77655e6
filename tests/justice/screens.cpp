// A life of crime as its player sees it: the court, the cell, and the way out at night.
#include "career_player.h"
#include "justice/prison/convict.h"
#include "justice/prison/nightrun.h"

#include <cstdlib>
#include <map>
#include <tuple>

using namespace game;
using namespace game::prison;
using nightrun::Cell, nightrun::NightRunState;

// The shortest way out, found by playing.
static std::vector<Cell> wayOut(const nightrun::NightRunBoard& board) {
    struct Run {
        NightRunState state;
        std::vector<Cell> moves;
    };
    std::vector<Run> layer{{nightrun::new_(board), {}}};
    while (!layer.empty()) {
        std::map<std::tuple<int, int, bool>, Run> next;
        for (const Run& run : layer)
            for (Cell move : nightrun::MOVES) {
                Run tried = run;
                if (!nightrun::step(tried.state, move) || tried.state.status == NightRunState::CAUGHT) continue;
                tried.moves.push_back(move);
                if (tried.state.status == NightRunState::ESCAPED) return tried.moves;
                next.try_emplace({tried.state.at.x, tried.state.at.y, tried.state.key}, tried);
            }
        layer.clear();
        for (auto& [place, run] : next) layer.push_back(std::move(run));
    }
    return {};
}

struct Behind : testing::Test {
    CareerPlayer player{2015};
    db::Connection& db = player.save();
    const int who = globals.Who;
    int64_t number(const std::string& sql) { return player.number(sql); }
};

TEST_F(Behind, TheCourtIsMetAgainUntilItHasDecided) {
    store::openCase(db, who, 30, 50);
    EXPECT_EQ(player.enter("home").scene(), "court");
    for (const char* text : {"ORGANIZED CRIME", "THE PROSECUTION ASKS FOR", "PRIOR CONVICTIONS: 0"})
        EXPECT_TRUE(player.sees(text)) << text;
    EXPECT_EQ(player.enter("home").scene(), "court"); // the game was closed and opened again
    player.tapThrice("ACCEPT THE SENTENCE");
    EXPECT_EQ(number("SELECT convictions FROM prison_record"), 1);
    EXPECT_EQ(player.tap("CONTINUE").wait().scene(), "jail");
    EXPECT_EQ(player.tap("OK").wait().scene(), "home");

    store::openCase(db, who, 19, 100);
    player.enter("court");
    scriptChance({0.5});
    player.tap("TAKE IT TO TRIAL");
    EXPECT_TRUE(player.sees("THE JURY IS OUT"));
    EXPECT_FALSE(store::pendingCase(db, who));
    player.wait(2000).tap("CONTINUE").wait();
    EXPECT_EQ(player.scene(), "lifesentence");
}

TEST(Court, SaysEverythingAboveItsButtonsOnATablet) {
    CareerPlayer player(2015, {.width = 768, .height = 1024});
    player.save().exec("INSERT INTO prison_case (who, crime, risk, revoked, fugitive) VALUES (1, 30, 50, 1, 1)");
    player.enter("court");
    auto note = engine::script::find("You were on the run", 1, false),
         button = engine::script::find("ACCEPT THE SENTENCE", 1, false);
    ASSERT_TRUE(note && button);
    EXPECT_LT(note->y + note->height, button->y);
}

TEST_F(Behind, TheNightRunIsWonByTapsAndSwipes) {
    convict::writeSentence(db, who, 40, 2, false);
    seedChance(7);
    auto seed = chance().integer(1, (1 << 30) - 1);
    nightrun::NightRunBoard board =
        nightrun::generate(seed, nightrun::spec(db.value<double>("SELECT level FROM data"), false));
    seedChance(7);
    player.enter("escape").tap("START THE RUN").wait(500);
    EXPECT_TRUE(player.sees("DAWN IN " + std::to_string(board.moves)));
    EXPECT_EQ(number("SELECT weekpoints FROM data"), 70);
    std::vector<Cell> moves = wayOut(board);
    ASSERT_EQ(int(moves.size()), board.best);
    for (size_t i = 0; i < moves.size(); i++) {
        Cell move = moves[i];
        if (i % 2 == 0 && move != Cell{})
            player.drag(160, 300, 160 + 40 * move.x, 300 + 40 * move.y, 60);
        else
            player.tap(move == Cell{} ? "WAIT"
                       : move.x > 0   ? "right"
                       : move.x < 0   ? "left"
                       : move.y > 0   ? "down"
                                      : "up");
        player.wait(200);
        if (const char* to = std::getenv("PICTURES"))
            engine::script::picture(to + std::string("/run") + std::to_string(i) + ".png");
    }
    player.wait(2500);
    if (const char* to = std::getenv("PICTURES")) engine::script::picture(to + std::string("/out.png"));
    EXPECT_TRUE(player.sees("YOU'RE OUT"));
    EXPECT_EQ(number("SELECT jail + out FROM data"), 0);
    EXPECT_EQ(number("SELECT fugitiveLeft * 100 + escapes FROM prison_record"), 4001);
    EXPECT_EQ(player.tap("CONTINUE").wait().scene(), "home");
}

TEST_F(Behind, DawnCatchesWhoWaits) {
    convict::writeSentence(db, who, 40, 2, false);
    db.exec("UPDATE data SET weekpoints = 25");
    player.enter("escape").tap("START THE RUN").wait();
    EXPECT_TRUE(player.sees("-30 / 25") && player.sees("START THE RUN"));
    db.exec("UPDATE data SET weekpoints = 100");
    player.enter("escape").tap("START THE RUN").wait(500);
    for (int i = 0; i < 60 && player.sees("WAIT"); i++) player.tap("WAIT").wait(50);
    player.wait(1500);
    if (const char* to = std::getenv("PICTURES")) engine::script::picture(to + std::string("/caught.png"));
    EXPECT_GT(number("SELECT out FROM data"), 40);
    player.tap("CONTINUE").wait();
    EXPECT_TRUE(player.enter("escape").sees("No escape now"));
}
