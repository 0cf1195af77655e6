// Picture files: where they land, how they are coloured, and what becomes of photos.
#include "engine/paint/pictures.h"
#include "engine/app.h"
#include "engine/base/files.h"
#include "engine/inside.h"
#include "engine/layers.h"
#include "engine/pace.h"
#include "engine/paint/cache.h"
#include "engine/paint/frame.h"
#include "engine/photo.h"
#include "engine/script.h"
#include "engine/shapes.h"

#include <gtest/gtest.h>
#include <png.h>

using namespace engine;

namespace {

constexpr uint32_t RED = 0xFFFF0000, GREEN = 0xFF00FF00, BLUE = 0xFF0000FF, WHITE_PIXEL = 0xFFFFFFFF, CLEAR = 0;

std::string big(uint32_t number) {
    return {char(number >> 24), char(number >> 16), char(number >> 8), char(number)};
}

std::string chunk(const std::string& kind, const std::string& data) {
    uint32_t sum = ~0u;
    for (char byte : kind + data) {
        sum ^= uint8_t(byte);
        for (int i = 0; i < 8; i++) sum = sum >> 1 ^ (sum & 1 ? 0xEDB88320 : 0);
    }
    return big(uint32_t(data.size())) + kind + data + big(~sum);
}

std::string png(int width, int height, std::function<uint32_t(int x, int y)> color, const std::string& more = "") {
    std::vector<uint32_t> pixels;
    for (int y = 0; y < height; y++)
        for (int x = 0; x < width; x++) pixels.push_back(color(x, y));
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = png_uint_32(width);
    image.height = png_uint_32(height);
    image.format = PNG_FORMAT_BGRA;
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string bytes(size, 0);
    png_image_write_to_memory(&image, bytes.data(), &size, 0, pixels.data(), 0, nullptr);
    bytes.resize(size);
    return bytes.insert(33, more); // behind the head
}

class Pictures : public testing::Test {
protected:
    void SetUp() override {
        app::start({.window = false, .width = 320, .height = 640, .documents = testing::TempDir() + "documents"});
        cache::clear();
    }
    Ref<Image> show(const std::string& file, double x, double y, double scale = 1) {
        Ref<Image> image = addImage(stage(), file, scale);
        if (!image) return image;
        image->anchorX = image->anchorY = 0;
        image->x = x;
        image->y = y;
        return image;
    }
    uint32_t at(int x, int y) {
        inside::drawFrame();
        return frame::picture().row(y)[x] & 0xFFFFFF;
    }
    static void near(uint32_t seen, uint32_t wanted, int by) {
        for (int shift : {0, 8, 16})
            EXPECT_NEAR(int(seen >> shift & 255), int(wanted >> shift & 255), by)
                << std::hex << seen << " " << wanted;
    }
};

TEST_F(Pictures, ATrimmedOneLiesWhereItsWholeCanvasWould) {
    auto figure = [](int x, int y) { return (x / 10 + y / 10) % 2 ? RED : GREEN; };
    auto whole = [&](int x, int y) { return x >= 20 && x < 80 && y >= 50 && y < 90 ? figure(x, y) : CLEAR; };
    auto part = [&](int x, int y) { return figure(x + 20, y + 50); };
    files::write("whole.png", png(100, 200, whole));
    files::write("part.png", png(60, 40, part,
                                 chunk("oFFs", big(20) + big(50) + '\0') +
                                     chunk("tEXt", std::string("canvas\0", 7) + "100x200")));
    for (double scale : {1.0, 0.4, 1.3}) {
        stage().clear();
        Ref<Image> trimmed = show("part.png", 150, 10, scale);
        EXPECT_EQ(trimmed->width(), 100 * scale);
        show("whole.png", 10, 10, scale);
        for (int y = 0; y < 290; y++)
            for (int x = 0; x < 140; x++) near(at(x + 140, y), at(x, y), 1);
        EXPECT_NE(at(int(10 + 50 * scale), int(10 + 70 * scale)), 0u);
    }
}

// Turned pictures have a painter of their own, but for those that add their light to what lies below. On black both
// look alike.
TEST_F(Pictures, TurnedOnesLieWhereTheyShould) {
    auto figure = [](int x, int y) { return (x / 8 + y / 8) % 3 ? x > 30 ? 0x80000080 : GREEN : CLEAR; };
    files::write("turned.png", png(60, 90, figure));
    for (double angle : {3.0, -5.5, 90.0, -127.0}) {
        stage().clear();
        for (double x : {80.0, 240.0}) {
            Ref<Image> image = addImage(stage(), "turned.png", 1.1);
            image->x = x;
            image->y = 200;
            image->rotation = angle;
            image->alpha = 0.7;
            image->tint = Color{1, 0.8, 0.5};
            image->yScale = 1.2;
            if (x > 160) image->blend = Blend::ADD;
        }
        for (int y = 100; y < 300; y++)
            for (int x = 0; x < 160; x++) near(at(x, y), at(x + 160, y), 4);
        EXPECT_NE(at(80, 200) | at(84, 206), 0u);
    }
}

TEST_F(Pictures, DenseScreensShowTheFinerFile) {
    files::write("icon.png", png(10, 10, [](int, int) { return RED; }));
    files::write("icon@2x.png", png(20, 20, [](int, int) { return GREEN; }));
    for (double scale : {1, 2, 4}) {
        app::start({.window = false, .width = 320, .height = 640, .scale = scale});
        Ref<Image> icon = show("icon.png", 0, 0);
        EXPECT_EQ(icon->width(), 10);
        EXPECT_EQ(at(5, 5), scale < 1.8 ? 0xFF0000u : 0x00FF00u);
    }
}

TEST_F(Pictures, TakeTintsFiltersAndMasks) {
    files::write("white.png", png(40, 40, [](int, int) { return WHITE_PIXEL; }));
    files::write("left.png", png(40, 40, [](int x, int) { return x < 20 ? WHITE_PIXEL : CLEAR; }));
    Ref<Image> image = show("white.png", 10, 10);
    image->tint = Color{1, 0.5, 0};
    near(at(30, 30), 0xFF8000, 1);
    image->filter = Image::Filter::GREY; // after the tint
    near(at(30, 30), 0x919191, 3);
    image->filter = Image::Filter::INVERTED;
    near(at(30, 30), 0x007FFF, 1);
    image->filter = Image::Filter::NONE;
    image->tint = WHITE;
    image->xScale = -1; // turned over about its left edge
    EXPECT_EQ(at(30, 30), 0u);
    image->x = 50;
    EXPECT_EQ(at(11, 30), 0xFFFFFFu);

    Ref<Group> masked = stage().add<Group>();
    masked->x = 100;
    masked->y = 100;
    masked->mask = Group::Mask{.file = "left.png", .x = 0, .y = 0, .xScale = 2, .yScale = 2};
    masked->add<Rect>(200, 200)->fill = Color{0, 0, 1};
    EXPECT_EQ(at(101, 101), 0x0000FFu);
    EXPECT_EQ(at(138, 178), 0x0000FFu);
    EXPECT_EQ(at(142, 101), 0u);
    EXPECT_EQ(at(101, 182), 0u);
    EXPECT_EQ(at(98, 101), 0u);
}

TEST_F(Pictures, FillShapesCroppedOrRepeated) {
    files::write("wide.png", png(80, 20, [](int x, int) { return x < 20 ? RED : x < 60 ? GREEN : BLUE; }));
    files::write("tile.png", png(8, 8, [](int x, int y) { return x < 4 && y < 4 ? WHITE_PIXEL : BLUE; }));
    Ref<Rect> square = stage().add<Rect>(40, 40);
    square->x = square->y = 50;
    square->fill = PictureFill{.file = "wide.png"}; // twice as large, and only its middle quarter is seen
    EXPECT_EQ(at(31, 50), 0x00FF00u);
    EXPECT_EQ(at(68, 50), 0x00FF00u);
    square->fill = PictureFill{.file = "wide.png", .offsetX = 1.2};
    EXPECT_EQ(at(50, 50), 0xFF0000u);
    square->fill = PictureFill{.file = "tile.png", .tile = 8};
    EXPECT_EQ(at(31, 31), 0xFFFFFFu);
    EXPECT_EQ(at(36, 31), 0x0000FFu);
    EXPECT_EQ(at(55, 47), 0xFFFFFFu);
    square->fill = PictureFill{.file = "tile.png", .offsetX = 0.5, .tile = 8};
    EXPECT_EQ(at(31, 31), 0x0000FFu);
    EXPECT_EQ(at(36, 31), 0xFFFFFFu);

    Ref<Group> list = stage().add<Group>(); // a cover that is half scrolled away
    list->clip = Box{0, 100, 100, 100};
    Ref<Rect> cover = list->add<Rect>(40, 40);
    cover->x = 50;
    cover->y = 100;
    cover->fill = PictureFill{.file = "wide.png"};
    EXPECT_EQ(at(50, 105), 0x00FF00u);
    EXPECT_EQ(at(50, 95), 0u);
}

TEST_F(Pictures, AShapeThatGrowsStretchesItsPictureUntilItRests) {
    files::write("wide.png", png(80, 20, [](int x, int) { return x < 40 ? RED : GREEN; }));
    Ref<Rect> card = stage().add<Rect>(40, 40);
    card->fill = PictureFill{.file = "wide.png"};
    inside::drawFrame();
    size_t made = cache::bytes();
    for (double scale : {1.1, 1.23, 1.4}) {
        card->xScale = card->yScale = scale;
        inside::drawFrame();
        EXPECT_EQ(cache::bytes(), made) << scale;
    }
    inside::drawFrame();
    EXPECT_GT(cache::bytes(), made);
}

TEST_F(Pictures, ACameraThatComesCloserNeedsNoNewOnes) {
    const Smooth smooth;
    files::write("wide.png", png(80, 20, [](int x, int) { return x < 40 ? RED : GREEN; }));
    Ref<Group> lens = stage().add<LensGroup>();
    ASSERT_TRUE(addImage(lens, "wide.png", 40, 10));
    inside::drawFrame();
    size_t made = cache::bytes();
    for (double zoom : {1.1, 1.36, 1.36, 1.36, 1.0}) { // it also rests there
        lens->xScale = lens->yScale = zoom;
        inside::drawFrame();
        EXPECT_EQ(cache::bytes(), made) << zoom;
    }
}

TEST_F(Pictures, SheetsPlayTheirCellsOverSeveralFiles) {
    files::write("one.png", png(20, 10, [](int x, int) { return x < 10 ? RED : GREEN; }));
    files::write("two.png", png(20, 10, [](int x, int) { return x < 10 ? BLUE : WHITE_PIXEL; }));
    Ref<Sheet> sheet = stage().add<Sheet>(
        Sheet::Frames{.files = {"one.png", "two.png"}, .columns = 2, .rows = 1, .count = 3, .loop = false}, 40, 20);
    sheet->x = sheet->y = 50;
    int ends = 0;
    sheet->onEnd = [&] { ends++; };
    EXPECT_EQ(at(50, 50), 0xFF0000u);
    sheet->play();
    script::wait(110);
    EXPECT_EQ(at(50, 50), 0x00FF00u);
    EXPECT_EQ(ends, 0);
    script::wait(1000);
    EXPECT_EQ(at(50, 50), 0x0000FFu); // stands on the last of its three frames
    EXPECT_EQ(ends, 1);
    sheet->play();
    script::wait(110);
    EXPECT_EQ(sheet->frame(), 0);
}

TEST_F(Pictures, AFileReplacedUnderItsNameShowsAtOnce) {
    EXPECT_FALSE(show("cover.png", 0, 0));
    EXPECT_FALSE(show("../secret.png", 0, 0));
    files::write("cover.png", png(10, 10, [](int, int) { return RED; }));
    ASSERT_TRUE(show("cover.png", 0, 0));
    EXPECT_EQ(at(5, 5), 0xFF0000u);
    files::write("cover.png", png(10, 10, [](int, int) { return BLUE; }));
    EXPECT_EQ(at(5, 5), 0x0000FFu);
    files::remove("cover.png");
    EXPECT_EQ(at(5, 5), 0u);
    files::write("cover.png", "no picture at all");
    EXPECT_FALSE(show("cover.png", 0, 0));
    std::string huge = png(10, 10, [](int, int) { return RED; });
    huge.replace(16, 8, big(60000) + big(60000)); // says it is larger than any memory
    files::write("cover.png", huge);
    EXPECT_FALSE(show("cover.png", 0, 0));
    EXPECT_EQ(at(5, 5), 0u);
}

TEST_F(Pictures, PhotosAreTurnedUprightAndMadeSmaller) {
    Group group;
    Ref<Rect> ground = group.add<Rect>(2000, 1000);
    ground->x = 1000;
    ground->y = 500;
    ground->fill = Color{0, 0, 1};
    Ref<Rect> top = group.add<Rect>(2000, 200);
    top->x = 1000;
    top->y = 100;
    top->fill = Color{1, 0, 0};
    ASSERT_TRUE(photo::snapshot(group, {0, 0, 2000, 1000}, 1, "photo.jpg", 0.9));
    // The camera was held on its side: what is the picture's top belongs on the right.
    std::string bytes = *files::read("photo.jpg");
    std::string notes = std::string("Exif\0\0MM\0*\0\0\0\10\0\1\1\x12\0\3\0\0\0\1\0\6\0\0\0\0\0\0", 32);
    const std::string more = "notes of another kind, as many phones add them";
    for (const std::string& each : {more, notes})
        bytes.insert(2, "\xFF\xE1" + std::string{0, char(each.size() + 2)} + each);
    files::write("photo.jpg", bytes);
    EXPECT_EQ(pictures::naturalSize("photo.jpg"), (Point{1000, 2000}));

    files::write("broken.jpg", bytes.substr(0, 300));
    EXPECT_FALSE(photo::shrink("broken.jpg"));
    EXPECT_FALSE(photo::shrink("missing.jpg"));
    ASSERT_TRUE(photo::snapshot(group, {0, 0, 2000, 1000}, 0.1, "small.jpg", 0.9));
    std::string head = files::read("small.jpg")->substr(0, 300); // with its size, which needn't change
    files::write("small.jpg", head);
    EXPECT_FALSE(photo::shrink("small.jpg"));

    ASSERT_TRUE(photo::shrink("photo.jpg"));
    bytes = *files::read("photo.jpg");
    std::shared_ptr<Pixels> small = pictures::decode(bytes);
    ASSERT_TRUE(small);
    EXPECT_EQ(small->width, 640);
    EXPECT_EQ(small->height, 1280);
    near(small->row(600)[600], 0xFF0000, 12);
    near(small->row(600)[100], 0x0000FF, 12);
    EXPECT_TRUE(photo::shrink("photo.jpg"));
    EXPECT_EQ(*files::read("photo.jpg"), bytes); // small and upright: untouched

    files::write("tattoo.png", png(1400, 100, [](int x, int) { return x < 700 ? 0x80FF0000 : CLEAR; }));
    ASSERT_TRUE(photo::shrink("tattoo.png"));
    std::shared_ptr<Pixels> tattoo = pictures::decode(*files::read("tattoo.png"));
    EXPECT_EQ(tattoo->width, 1280);
    EXPECT_EQ(tattoo->row(40)[100], 0x80800000u); // still see-through
    EXPECT_EQ(tattoo->row(40)[1000], 0u);
}

} // namespace
