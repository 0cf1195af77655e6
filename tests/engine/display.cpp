// The display tree: handles, places and sizes.
#include "engine/inside.h"
#include "engine/shapes.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

TEST(Handles, NeverFindAnotherObject) {
    Group root;
    Ref<Group> card = root.add<Group>();
    Ref<Rect> ground = card->add<Rect>(10, 10);
    Ref<Rect> none;
    EXPECT_FALSE(none);
    Rect& kept = *ground; // a handler that removes its own object goes on using it until it returns
    card->remove();
    EXPECT_FALSE(card);
    EXPECT_FALSE(ground); // gone with its group
    EXPECT_THROW(ground->x = 5, Gone);
    kept.x = 5;
    inside::sweep();
    for (int i = 0; i < 100; i++) root.add<Rect>(1, 1); // takes the places of those that are gone
    EXPECT_FALSE(card);
    EXPECT_FALSE(ground);
    EXPECT_EQ(root.count(), 100u);
    root.clear();
    EXPECT_EQ(root.count(), 0u);
}

TEST(Groups, KnowTheSizeOfTheirContent) {
    Group root;
    Ref<Group> list = root.add<Group>();
    Ref<Rect> row = list->add<Rect>(100, 20);
    row->anchorX = row->anchorY = 0;
    EXPECT_EQ(list->bounds(), (Box{0, 0, 100, 20}));
    Ref<Rect> spacer = list->add<Rect>(10, 30);
    spacer->anchorX = spacer->anchorY = 0;
    spacer->y = 20;
    spacer->alpha = 0; // can't be seen, but takes its room
    EXPECT_EQ(root.height(), 50);
    spacer->visible = false;
    EXPECT_EQ(root.height(), 20);
    list->yScale = 2;
    EXPECT_EQ(root.height(), 40);
    list->clip = Box{0, 0, 50, 10};
    EXPECT_EQ(root.bounds(), (Box{0, 0, 50, 20}));
    list->clip = Box{};
    row->setSize(60, 30);
    EXPECT_EQ(root.bounds(), (Box{0, 0, 60, 60}));
    row->remove();
    EXPECT_EQ(root.bounds(), Box{});

    Ref<Group> badge = root.add<Group>();
    Ref<Rect> ground = badge->add<Rect>(40, 20);
    ground->x = 100;
    badge->anchored = true; // lies with its middle on its place, wherever its content is
    badge->x = badge->y = 50;
    EXPECT_EQ(badge->screenBounds(), (Box{30, 40, 40, 20}));
}

TEST(Groups, AChildMovesToAnotherAndStaysWhereItIsSeen) {
    Group root;
    Ref<Group> page = root.add<Group>(), drawer = root.add<Group>();
    page->x = 30;
    page->rotation = 90;
    page->xScale = page->yScale = 2;
    drawer->y = -70;
    drawer->xScale = 0.5;
    drawer->yScale = 0.5;
    Ref<Rect> icon = page->add<Rect>(10, 4);
    icon->x = 7;
    icon->xScale = -1; // turned over
    Point corner = icon->toScreen({5, 2}), middle = icon->toScreen({0, 0});
    uint64_t id = icon.id();
    icon->moveTo(*drawer, true);
    EXPECT_EQ(icon->parent(), drawer.get());
    EXPECT_EQ(icon.id(), id);
    EXPECT_NEAR(icon->toScreen({5, 2}).x, corner.x, 1e-9);
    EXPECT_NEAR(icon->toScreen({5, 2}).y, corner.y, 1e-9);
    EXPECT_NEAR(icon->fromScreen(middle).x, 0, 1e-9);
    EXPECT_EQ(page->count(), 0u);
    EXPECT_THROW(page->moveTo(*page), std::logic_error);
    page->toFront();
    EXPECT_EQ(root.indexOf(*page), 1u);
    page->toBack();
    EXPECT_EQ(root.indexOf(*page), 0u);
}

} // namespace
