// The tattoo parlour: what is paid, what stays under the skin, and what the laser takes.
#include "career_player.h"
#include "character/tattoos/store.h"
#include "engine/app.h"
#include "engine/base/files.h"
#include "engine/widgets.h"

using namespace game;

namespace {

void setCash(CareerPlayer& player, int64_t cash) { player.save().exec("UPDATE data SET cash = ?", cash); }

std::string rows(CareerPlayer& player) {
    std::string all;
    for (const auto& row : player.save().look("SELECT id, type, image, size, x, y, rotation, opacity, laser FROM "
                                              "tattoos ORDER BY id")) {
        for (const std::string& value : row) all += value + " ";
        all += "| ";
    }
    return all;
}

} // namespace

TEST(Tattoos, OpenTheirDoorsToThoseWhoCanPay) {
    CareerPlayer player;
    setCash(player, tattoos::store::DESIGN_PRICE - 1);
    player.enter("look_tat").tap("Our Designs").wait();
    EXPECT_EQ(player.scene(), "look_tat");
    EXPECT_FALSE(player.sees("LASER TATTOO REMOVAL"));
    setCash(player, tattoos::store::DESIGN_PRICE);
    player.tap("Our Designs").wait();
    EXPECT_EQ(player.scene(), "look_tat_choose");
}

TEST(Tattoos, AreChosenPlacedAndPaidOnce) {
    CareerPlayer player;
    setCash(player, 20'000);
    player.enter("look_tat_choose").tap("previous").wait();
    EXPECT_TRUE(player.sees("158 / 158"));
    player.tap("next").tap("next").wait();
    EXPECT_TRUE(player.sees("2 / 158"));
    player.tap("accept.png").wait();
    ASSERT_EQ(player.scene(), "look_tat_make");
    EXPECT_TRUE(player.sees("SIZE 100") && player.sees("X 50") && player.sees("Y 28"));
    double skin = engine::app::contentHeight() - 60;
    player.drag(160, skin, 130, skin, 300).wait(); // to the other one
    EXPECT_FALSE(player.sees("X 50"));
    auto price = engine::script::find("$5,000", 1, false);
    ASSERT_TRUE(price);
    double x = price->x + price->width / 2, y = price->y + price->height / 2;
    player.tap(x, y).tap(x, y).tap(x, y).wait(); // a nervous finger
    EXPECT_EQ(player.scene(), "home");
    EXPECT_EQ(rows(player), "1 0 2 100 25 28 50 100 0 | ");
    EXPECT_EQ(player.number("SELECT cash FROM data"), 15'000);
}

TEST(Tattoos, CostNothingWhereTheCashIsGone) {
    CareerPlayer player;
    setCash(player, 5'000);
    player.enter("look_tat_make", {{"tat", 7}});
    setCash(player, 4'999);
    player.tap("$5,000").wait();
    EXPECT_EQ(player.scene(), "look_tat_make");
    EXPECT_EQ(rows(player), "");
    EXPECT_EQ(player.number("SELECT cash FROM data"), 4'999);
}

TEST(Tattoos, TakeThePlayersOwnPictureAndItsFileGoesWithIt) {
    CareerPlayer player;
    setCash(player, 50'000);
    player.save().exec("INSERT INTO tattoos (who, id, type, image, x, y, size, rotation, opacity, laser) "
                       "VALUES (99, 4, 0, 3, 50, 20, 100, 50, 100, 0)"); // another career's
    player.enter("look_tat");
    engine::device::answerPhotos(""); // cancelled
    player.tap("Upload").wait();
    EXPECT_EQ(player.scene(), "look_tat");
    engine::device::answerPhotos(engine::files::path("resources:nophoto.jpg"));
    player.tap("Upload").wait();
    ASSERT_EQ(player.scene(), "look_tat_make");
    player.tap("$10,000").wait();
    EXPECT_EQ(rows(player), "4 0 3 100 50 20 50 100 0 | 5 1 5 100 50 28 50 100 0 | ");
    EXPECT_TRUE(engine::files::exists("tattoo5.png"));

    player.enter("look_tat").tap("Remove").wait(300);
    EXPECT_TRUE(player.sees("1 / 1"));
    player.tap("$9,900").wait();
    EXPECT_EQ(player.scene(), "home");
    EXPECT_FALSE(engine::files::exists("tattoo5.png"));
    EXPECT_EQ(player.number("SELECT cash FROM data"), 50'000 - 10'000 - 9'900);
    EXPECT_EQ(player.number("SELECT COUNT(*) FROM tattoos"), 1);
}

TEST(Tattoos, LeaveByTheLaserOneByOne) {
    CareerPlayer player;
    setCash(player, 20'000);
    player.save().exec("INSERT INTO tattoos (who, id, type, image, x, y, size, rotation, opacity, laser) "
                       "SELECT who, 1, 0, 5, 50, 20, 100, 50, 100, 0 FROM data");
    player.save().exec("INSERT INTO tattoos (who, id, type, image, x, y, size, rotation, opacity, laser) "
                       "SELECT who, 2, 0, 6, 50, 20, 100, 50, 100, 0 FROM data");
    player.save().exec("INSERT INTO tattoos (who, id, type, image, x, y, size, rotation, opacity, laser) "
                       "SELECT who, 3, 0, 7, 50, 20, 100, 50, 100, 0 FROM data");
    player.enter("look_tat_rem");
    EXPECT_TRUE(player.sees("1 / 3"));
    player.tap("previous").wait(300);
    EXPECT_TRUE(player.sees("3 / 3"));
    player.tap("previous").wait(300).tap("$9,900").wait();
    EXPECT_EQ(player.number("SELECT SUM(image) FROM tattoos"), 5 + 7);
}
