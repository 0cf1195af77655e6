// What lands on the screen, pixel by pixel.
#include "engine/app.h"
#include "engine/inside.h"
#include "engine/paint/frame.h"
#include "engine/paint/threads.h"
#include "engine/shapes.h"
#include "engine/text.h"

#include <cmath>
#include <gtest/gtest.h>
#include <random>

using namespace engine;

namespace {

constexpr Color RED{1, 0, 0}, GREEN{0, 1, 0}, BLUE{0, 0, 1};

// A screen of 320 x 640 pixels, one for each content unit.
class Painting : public testing::Test {
protected:
    void SetUp() override {
        app::start({.window = false, .width = 320, .height = 640, .documents = testing::TempDir() + "documents"});
    }
    void TearDown() override { setThreads(0); }

    template <class T, class... Args>
    Ref<T> add(Group& in, double x, double y, Args&&... args) {
        Ref<T> object = in.add<T>(std::forward<Args>(args)...);
        object->anchorX = object->anchorY = 0;
        object->x = x;
        object->y = y;
        return object;
    }
    Ref<Rect> box(Group& in, double x, double y, double w, double h, Paint fill, double radius = 0) {
        Ref<Rect> rect = add<Rect>(in, x, y, w, h, radius);
        rect->fill = fill;
        return rect;
    }
    uint32_t at(int x, int y) {
        inside::drawFrame();
        return frame::picture().row(y)[x] & 0xFFFFFF;
    }
    static void near(uint32_t seen, uint32_t wanted, int by = 2) {
        for (int shift : {0, 8, 16})
            EXPECT_NEAR(int(seen >> shift & 255), int(wanted >> shift & 255), by)
                << std::hex << seen << " " << wanted;
    }
};

TEST_F(Painting, ShapesCoverWhatTheyShouldAndNoMore) {
    box(stage(), 10, 10, 20, 20, RED);
    EXPECT_EQ(at(10, 10), 0xFF0000u);
    EXPECT_EQ(at(29, 29), 0xFF0000u);
    EXPECT_EQ(at(9, 10), 0u);
    EXPECT_EQ(at(30, 29), 0u);

    Ref<Circle> circle = stage().add<Circle>(20);
    circle->x = 100;
    circle->y = 100;
    circle->fill = GREEN;
    EXPECT_EQ(at(100, 81), 0x00FF00u);
    EXPECT_EQ(at(86, 86), 0x00FF00u); // 20 away along the diagonal is at 85.9
    EXPECT_EQ(at(84, 84), 0u);

    Ref<Arc> arc = stage().add<Arc>(10, 20, 0, 90); // the upper right quarter of a ring
    arc->x = 200;
    arc->y = 100;
    arc->fill = BLUE;
    EXPECT_EQ(at(211, 89), 0x0000FFu);
    EXPECT_EQ(at(189, 89), 0u);
    EXPECT_EQ(at(203, 97), 0u);

    Ref<Rect> frame = box(stage(), 20, 200, 40, 30, {}, 8);
    frame->stroke = Stroke{.paint = WHITE, .width = 2};
    EXPECT_EQ(at(40, 199), 0xFFFFFFu);
    EXPECT_EQ(at(40, 200), 0xFFFFFFu);
    EXPECT_EQ(at(40, 202), 0u);
    EXPECT_EQ(at(20, 200), 0u); // cut off by the corner

    Ref<Area> area = stage().add<Area>(std::vector<Point>{{0, 0}, {50, 0}}, 40);
    area->x = 100;
    area->y = 200;
    area->fill = Gradient{RED, RED.withAlpha(0)};
    near(at(120, 200), 0xFC0000);
    near(at(120, 220), 0x7C0000, 4);
    EXPECT_EQ(at(120, 241), 0u);
}

TEST_F(Painting, OpacityBlendsAndClipsNest) {
    Ref<Group> outer = stage().add<Group>();
    outer->alpha = 0.5;
    outer->clip = Box{0, 0, 50, 50};
    Ref<Group> inner = outer->add<Group>();
    inner->alpha = 0.5;
    inner->x = 30;
    inner->clip = Box{0, 0, 100, 100};
    inner->clipRadius = 10;
    box(*inner, -50, -50, 400, 400, WHITE);
    near(at(40, 20), 0x404040);
    EXPECT_EQ(at(55, 20), 0u); // outside the outer clip
    EXPECT_EQ(at(25, 20), 0u); // outside the inner one
    EXPECT_EQ(at(31, 1), 0u);  // in its round corner

    box(stage(), 100, 100, 50, 50, Color{0.5, 0.5, 0.5});
    box(stage(), 100, 100, 10, 50, Color{0.25, 0, 0})->blend = Blend::ADD;
    box(stage(), 110, 100, 10, 50, Color{1, 0.5, 0})->blend = Blend::MULTIPLY;
    Ref<Circle> round = stage().add<Circle>(5); // through the other way of painting
    round->x = 135;
    round->y = 125;
    round->xScale = 2;
    round->fill = Color{1, 0.5, 0};
    round->blend = Blend::MULTIPLY;
    near(at(105, 120), 0xC08080);
    near(at(115, 120), 0x804000);
    near(at(135, 125), 0x804000);
}

TEST_F(Painting, AGroupAsAPictureLooksLikeTheGroup) {
    auto draw = [&](double x, bool kept) {
        Ref<Group> group = stage().add<Group>();
        group->x = x;
        group->y = 50;
        group->kept = kept;
        box(*group, 0, 0, 40, 40, Gradient{RED, BLUE}, 9);
        add<Label>(*group, 5, 10, "Abc", TextStyle{.font = "fonts/Inter-Bold.ttf", .size = 14});
    };
    draw(20, false);
    draw(120, true);
    for (int y = 45; y < 95; y++)
        for (int x = 15; x < 65; x++) near(at(x + 100, y), at(x, y));
    EXPECT_GT(at(28, 73) & 255, 0u);

    Ref<Group> soft = stage().add<Group>();
    soft->x = 200;
    soft->y = 300;
    soft->blur = 5;
    box(*soft, -20, -20, 40, 40, WHITE);
    near(at(200, 300), 0xFFFFFF, 3);
    near(at(220, 300), 0x7F7F7F, 12); // half way down at the edge
    EXPECT_LT(at(234, 300) & 255, 8u);
}

// Whatever changed before, and however many threads paint: the screen is the same to the last bit.
TEST_F(Painting, TheSameBytesForAnyHistoryAndAnyNumberOfThreads) {
    std::mt19937 random(5);
    auto number = [&](double from, double to) { return from + (to - from) * double(random() % 10007) / 10006; };
    auto paint = [&]() -> Paint {
        Color color{number(0, 1), number(0, 1), number(0, 1), number(0.2, 1)};
        return random() % 2 ? Paint(color) : Paint(Gradient{color, BLUE, Toward(random() % 3)});
    };
    std::vector<Ref<Shape>> shapes;
    for (int i = 0; i < 150; i++) {
        Ref<Shape> shape;
        if (i % 3 == 0) shape = stage().add<Rect>(number(1, 200), number(1, 200), number(0, 30));
        if (i % 3 == 1) shape = stage().add<Circle>(number(1, 90));
        if (i % 3 == 2) shape = stage().add<Polygon>(std::vector<Point>{{0, 0}, {90, 20}, {30, 40}, {50, 90}});
        shape->fill = paint();
        if (i % 4 == 0) shape->stroke = Stroke{.paint = paint(), .width = number(0.5, 6)};
        if (i % 5 == 0) shape->rotation = number(0, 360);
        shapes.push_back(shape);
    }
    Pixels::Data grown;
    for (int threads : {1, 3, 8}) {
        setThreads(threads);
        random.seed(9);
        for (int round = 0; round < 20; round++) {
            for (int i = 0; i < 4; i++) {
                Ref<Shape> shape = shapes[random() % shapes.size()];
                shape->x = number(0, 320);
                shape->y = number(0, 640);
            }
            inside::drawFrame();
        }
        for (size_t i = 0; i < shapes.size(); i++) shapes[i]->x = double(i * 2), shapes[i]->y = double(i * 4);
        inside::drawFrame();
        if (grown.empty()) grown = frame::picture().data;
        ASSERT_EQ(frame::picture().data, grown) << threads << " threads";
    }
    app::setBackground(WHITE); // everything anew
    app::setBackground(BLACK);
    inside::drawFrame();
    EXPECT_EQ(frame::picture().data, grown);
}

TEST_F(Painting, OnlyWhatChangedIsPainted) {
    Ref<Rect> still = box(stage(), 0, 0, 300, 600, RED);
    Ref<Rect> moving = box(stage(), 10, 300, 20, 20, BLUE);
    EXPECT_TRUE(inside::drawFrame());
    EXPECT_FALSE(inside::drawFrame());
    still->fill = RED; // no change
    EXPECT_FALSE(inside::drawFrame());
    moving->x = 12;
    EXPECT_TRUE(inside::drawFrame());
    ASSERT_EQ(frame::changedRows().size(), 1u);
    EXPECT_GT(frame::changedRows()[0].top, 200);
    EXPECT_LT(frame::changedRows()[0].bottom, 400);
    moving->remove();
    EXPECT_EQ(at(15, 305), 0xFF0000u);
}

// While something grows its text is stretched; at rest it is as sharp as if it had never moved.
TEST_F(Painting, TextIsSharpAgainWhenItsSizeRests) {
    auto write = [&](double scale) {
        Ref<Label> label =
            add<Label>(stage(), 20, 20, "Sharp", TextStyle{.font = "fonts/Inter-Bold.ttf", .size = 30});
        label->xScale = label->yScale = scale;
        inside::drawFrame();
        return label;
    };
    Ref<Label> label = write(1);
    for (int i = 1; i <= 5; i++) {
        label->xScale = label->yScale = 1 + i * 0.1;
        inside::drawFrame();
    }
    Pixels::Data moving = frame::picture().data;
    EXPECT_TRUE(inside::drawFrame());
    Pixels::Data resting = frame::picture().data;
    EXPECT_FALSE(inside::drawFrame());
    stage().clear();
    inside::drawFrame();
    write(1.5);
    EXPECT_EQ(frame::picture().data, resting);
    EXPECT_NE(moving, resting);
}

} // namespace
