/*
 * Checks how descriptions written as text become entries, and how layers and solids end up as
 * pixels. The solid tests follow one path: bodies are added to a Sculpture, painted on a Layer
 * through a Camera, and judged by single pixels or by the painted area. Expected places are worked
 * out by hand from the camera's lens and middle, so a change to the shared camera moves them all.
 */
#include "paint/description.h"
#include "paint/layer.h"
#include "paint/solid.h"

#include <cmath>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <iterator>
#include <stdexcept>

using namespace paint;

TEST(Descriptions, KeepSettingsPointsAndWhatIsIndented) {
    // Indented lines belong to the entry above them. Bare coordinates go on with its points, so
    // 6,7 becomes the third point of the coat, while a line that begins with a word becomes a
    // part. That leaves two entries, coat and hat.
    auto entries = parseDescription("# a note\n"
                                    "coat 7 warm colour=ff8000/.5 wave=3/1.5  1,2:3! -4,5\n"
                                    "    6,7   # more points of the coat\n"
                                    "    pocket left\n"
                                    "hat\n",
                                    "x.txt");
    ASSERT_EQ(entries.size(), 2u);
    const Entry& coat = entries[0];
    ASSERT_EQ(coat.points.size(), 3u);
    // In 1,2:3! the number after the colon is the width, and the exclamation mark makes the point
    // a corner.
    EXPECT_EQ(coat.points[0].width, 3);
    EXPECT_TRUE(coat.points[0].corner);
    EXPECT_EQ(coat.points[2].y, 7);
    EXPECT_EQ(coat.colour("colour", INK).a, .5);
    EXPECT_EQ(coat.numbers("wave"), (std::vector<double>{3, 1.5}));
    ASSERT_EQ(coat.parts.size(), 1u);
    EXPECT_TRUE(coat.parts[0].has("left"));
}

TEST(Descriptions, NameFileAndLineOfAMistake) {
    // Gives back the message of the error, or an empty text when nothing was thrown, in which no
    // search succeeds. The callback is needed because some mistakes only show when an entry is
    // read, after parsing went well.
    auto complaint = [](const std::string& text, const std::function<void(const Entry&)>& read) -> std::string {
        try {
            for (const Entry& entry : parseDescription(text, "x.txt")) read(entry);
        } catch (const std::runtime_error& error) {
            return error.what();
        }
        return "";
    };
    auto nothing = [](const Entry&) {};
    EXPECT_NE(complaint("a\nb 1,2,3", nothing).find("x.txt:2:"), std::string::npos);
    EXPECT_NE(complaint("1,2", nothing).find("x.txt:1:"), std::string::npos);
    EXPECT_NE(complaint("a size=big", [](const Entry& e) { e.number("size", 1); }).find("size=big"),
              std::string::npos);
    // No setting was asked for before this call, so the misspelt one is left over and gets named.
    EXPECT_NE(complaint("a colur=ff0000", [](const Entry& e) { e.expectAllRead(); }).find("colur"),
              std::string::npos);
}

TEST(Layers, AreSavedWithoutMarginsButKnowWhereTheyBelong) {
    Layer layer(90, 70);
    layer.fill(box(20, 30, 8, 6), hex(0xff0000));
    std::string file = std::filesystem::temp_directory_path() / "trimmed_layer_test.png";
    layer.saveTrimmed(file);
    std::ifstream in(file, std::ios::binary);
    std::string png{std::istreambuf_iterator<char>(in), {}};
    std::filesystem::remove(file);
    // PNG stores its numbers with the highest byte first: the bytes 0, 0, 0, 8 give 8. A file that
    // is too short makes at() throw.
    auto number = [&](size_t at) {
        uint32_t n = 0;
        for (size_t i = 0; i < 4; i++) n = n << 8 | uint8_t(png.at(at + i));
        return n;
    };
    EXPECT_EQ(number(16), 8u); // width and height in the header
    EXPECT_EQ(number(20), 6u);
    size_t place = png.find("oFFs");
    ASSERT_NE(place, std::string::npos);
    // The four letters of the chunk's type come first, then x and y with four bytes each.
    EXPECT_EQ(number(place + 4), 20u);
    EXPECT_EQ(number(place + 8), 30u);
    EXPECT_NE(png.find(std::string("canvas") + '\0' + "90x70"), std::string::npos);
}

namespace {

// A box of one colour, added to what stands already.
void addBox(Sculpture& model, unsigned colour, Metres low, Metres high) {
    model.begin({.pose = {}, .paint = material(colour), .lines = false});
    std::vector<Metres> near = {
        {low.x, low.y, low.z}, {high.x, low.y, low.z}, {high.x, high.y, low.z}, {low.x, high.y, low.z}};
    std::vector<Metres> far = near;
    for (Metres& p : far) p.z = high.z;
    model.flat(near);
    model.flat(far);
    // The sides join corner i to the next one; the modulo leads the fourth back to corner 0.
    for (size_t i = 0; i < 4; i++) model.flat({near[i], near[(i + 1) % 4], far[(i + 1) % 4], far[i]});
}

// From ten metres before the middle of the world; a metre is ten pixels there.
const Camera AHEAD{.middle = 50, .horizon = 50, .lens = 100, .eye = 0};

// Cairo may hold back drawing until the flush. The bytes lie as blue, green, red, alpha, and a row
// may be longer than its pixels, hence the stride.
Colour pixel(const Layer& layer, int x, int y) {
    cairo_surface_flush(layer.surface());
    const uint8_t* p = cairo_image_surface_get_data(layer.surface()) +
                       size_t(y) * size_t(cairo_image_surface_get_stride(layer.surface())) + size_t(x) * 4;
    return {p[2] / 255., p[1] / 255., p[0] / 255., p[3] / 255.};
}

} // namespace

TEST(Solids, TheNearerHidesTheFartherInAnyOrder) {
    for (bool nearFirst : {true, false}) {
        Sculpture model;
        if (nearFirst) addBox(model, 0xff0000, {-1, -1, 10}, {1, 1, 11});
        addBox(model, 0x0000ff, {-3, -3, 12}, {3, 3, 13});
        if (!nearFirst) addBox(model, 0xff0000, {-1, -1, 10}, {1, 1, 11});
        Layer layer(100, 100);
        model.paint(layer, AHEAD, {.thin = 0, .thick = 0});
        EXPECT_GT(pixel(layer, 50, 50).r, pixel(layer, 50, 50).b);
        // At a depth of 10 the red box covers columns 40 to 60; at 12 the blue one covers 25 to
        // 75. So 30 is blue only, and 5 lies outside both.
        EXPECT_GT(pixel(layer, 30, 30).b, pixel(layer, 30, 30).r);
        EXPECT_EQ(pixel(layer, 5, 5).a, 0);
    }
}

TEST(Solids, ThrowTheirShadowToTheLowerRight) {
    Sculpture model;
    addBox(model, 0xffffff, {-4, -4, 12}, {4, 4, 13}); // a wall
    addBox(model, 0xffffff, {-1, 0, 10}, {0, 1, 12});  // what sticks out of it
    Layer layer(100, 100);
    model.paint(layer, AHEAD, {.thin = 0, .thick = 0});
    // On the wall, 12 metres away, column 54 is 0.48 metres right of the middle, just beyond the
    // box's right edge at x = 0. The lit pixel lies to the upper left, where no shadow falls.
    Colour lit = pixel(layer, 30, 30), covered = pixel(layer, 54, 56);
    EXPECT_LT(covered.g, lit.g * .8);
}

TEST(Solids, FitIntoTheirPartOfTheSheet) {
    Sculpture model;
    addBox(model, 0xffffff, {-2, 0, 10}, {2, 1, 11});
    Layer layer(100, 100);
    // The box is four wide and one high, so the width decides: it fills columns 10 to 90 and
    // stands on the lower edge at 80.
    model.paint(layer, model.fitted(AHEAD, 10, 20, 90, 80), {.thin = 0, .thick = 0});
    Layer::Area area = layer.painted();
    EXPECT_NEAR(area.x, 10, 1);
    EXPECT_NEAR(area.width, 80, 2);
    EXPECT_NEAR(area.y + area.height, 80, 1);
}

TEST(Solids, SliversStayInTheirPlace) {
    Sculpture model;
    model.begin({.pose = {}, .paint = material(0xffffff), .lines = false});
    for (int i = 0; i < 500; i++) {
        // The two outer corners are nearly one point, so each triangle has almost no area. The 500
        // steps go once round the circle.
        double angle = i * M_PI / 250, near = angle + 1e-9;
        model.flat({{0, 0, 10},
                    {3 * std::cos(angle), 3 * std::sin(angle), 10},
                    {3 * std::cos(near), 3 * std::sin(near), 10}});
    }
    Layer layer(100, 100);
    model.paint(layer, AHEAD, {.thin = 0, .thick = 0});
    Layer::Area area = layer.painted();
    // A radius of 3 metres at a depth of 10 is 30 pixels, so 60 across, and one more on either
    // side for soft edges.
    EXPECT_LE(area.width, 62);
    EXPECT_LE(area.height, 62);
}
