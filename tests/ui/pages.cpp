// Pages that lie on each other: they come, go and keep their places.
#include "ui/pages.h"

#include "engine/shapes.h"
#include "engine/touch.h"
#include "player.h"
#include "ui/page.h"

using namespace game;
using ui::Pages;

TEST(Pages, KeepTheirPlacesAndGoWithWhatTheyShow) {
    struct Empty : Scene {};
    static const engine::scenes::Entry<Empty> empty("empty", engine::scenes::NO_SCREEN);
    Player player("empty");
    Ref<Group> view = engine::scenes::view("empty");
    auto pages = std::make_unique<Pages>(*view);
    bool there = true;
    auto page = [](const std::string& name) {
        return [=](Group& layer) {
            ui::page::scroll(layer, 0, [&](Group& content, double) {
                ui::kit::label(content, name, 0, 600);
                return 3000.0;
            });
            return true;
        };
    };
    auto place = [&] { return ui::page::list(*view)->position(); };

    pages->start(page("first"));
    ui::page::list(*view)->scrollTo(500);
    pages->push([&](Group& layer) { return there && page("second")(layer); });
    pages->push(page("third"), Pages::Way::RISE);
    pages->pop(); // the finger is quicker than the motion
    pages->redraw();
    player.wait();
    EXPECT_EQ(player.texts(), "second\n");
    EXPECT_EQ(place(), 0);
    EXPECT_EQ(pages->depth(), 2u);

    there = false;
    pages->redraw();
    player.wait();
    EXPECT_EQ(player.texts(), "first\n");
    EXPECT_EQ(place(), 500);
    EXPECT_EQ(pages->depth(), 1u);
    pages->pop();
    EXPECT_TRUE(player.sees("first"));
}

TEST(Pages, LetNothingPassBelowTheWayBackButAPicture) {
    struct Pictured : Scene {};
    static const engine::scenes::Entry<Pictured> pictured("pictured", engine::scenes::NO_SCREEN);
    Player player("pictured");
    Ref<Group> view = engine::scenes::view("pictured");
    int taps = 0, backs = 0;
    Ref<ScrollView> list = ui::page::scroll(*view, 0, [&](Group& content, double width) {
        ui::kit::tapArea(content, 0, 0, width, 3000, [&] { taps++; });
        return 3000.0;
    });
    ui::page::backOverPicture(*view, list, 300, engine::BLACK, [&] { backs++; });
    player.tap(200, 20);
    EXPECT_EQ(taps, 1);
    list->scrollTo(1000);
    player.tap(200, 20).tap("back");
    EXPECT_EQ(taps, 1);
    EXPECT_EQ(backs, 1);
}
